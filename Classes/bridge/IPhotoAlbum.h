#pragma once

#include "engine/system/Java.h"

// Gets the picture that the player chose in the phone's album.
class IPhotoAlbum {
 public:
  virtual ~IPhotoAlbum() = default;
  // An encoded picture, as the album has it; an empty one where there is no album.
  virtual void photoAlbumSelected(const engine::JavaBytes& image) = 0;
};
