#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

class Files;

// Every picture in use, loaded once. Its pixels are read when it is first drawn.
//
// A sheet is a text file beside its PNG, under the name that the game asks for ("number.plist"): the PNG's
// name in the first line, then a frame a line as `NAME X Y WIDTH HEIGHT`. Frames are called as the game asks
// for them, wherever the sheet lies. Where the first line names a folder ("char/"), each frame is a picture
// of its own in there.
//
// "hud/2x/star.png" is "hud/star.png" with twice as many texels each way, for frames in which a design unit
// has more than one pixel.
class Pictures {
 public:
  explicit Pictures(const Files& files) : m_files(files) {}

  // A picture file, or else a frame of a loaded sheet; none (and one line in the log) when neither is there.
  Picture get(std::string_view name);
  bool has(std::string_view name) const;

  // Loading again costs a look-up. False when the sheet can't be read; it then adds no frame.
  bool loadSheet(std::string_view name);
  Picture frame(std::string_view name);

  // The files of all textures that have been drawn, not only read. Who asks for their pixels early the next
  // time has a first frame without delay.
  std::vector<std::string> drawn() const;

  // Forgets textures that nothing but this cache holds. A frame that is asked for later loads its own again.
  void dropUnused();
  std::size_t textures() const { return m_textures.size(); }

 private:
  struct Frame {
    std::string texture;
    Rect rect;
  };
  using Frames = std::map<std::string, Frame, std::less<>>;

  Ref<Texture> load(std::string_view file);
  Texture* sharper(std::string_view file, const std::string& path, Size size);
  bool readSheet(std::string_view name, Frames& frames) const;
  void reportOnce(std::string_view name, const char* fault);

  const Files& m_files;
  std::map<std::string, Ref<Texture>, std::less<>> m_textures;  // none for a file that is no picture
  Frames m_frames;
  std::set<std::string, std::less<>> m_sheets;
  std::set<std::string, std::less<>> m_reported;
};

}  // namespace engine
