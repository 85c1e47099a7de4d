#pragma once

#include "bridge/IPhotoAlbum.h"
#include "common/IShowsOffers.h"
#include "common/Popup.h"
#include "setting/ChangeLogo.h"

class ProfilePage;

// How others see the player: with a photo from the phone's album, or with the restaurant's emblem.
class ChangeProfile : public Popup, public IPhotoAlbum, public IShowsOffers {
 public:
  bool init(ProfilePage* page);
  void closeClicked() override;
  // A new level opens the photo.
  void offersChanged() override;
  void photoAlbumSelected(const engine::JavaBytes& image) override;

 private:
  enum Kind { PHOTO = 1, LOGO = 2 };

  void choose(Kind kind);
  void drawLogo() const;
  void drawPhoto();
  void onPhotoDownloadCompleted(const engine::Picture& photo);

  void photoClicked();
  void logoClicked() { choose(LOGO); }
  void photoChangeClicked();
  void logoChangeClicked();
  void emblemChosen(ChangeLogo::Logo logo);
  void confirmClicked();
  void onChangeProfileCompleted();

  engine::Weak<ProfilePage> m_page;
  int m_kind = LOGO;
};
