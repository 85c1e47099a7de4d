#include "engine/system/Sound.h"

#include <cstdlib>

#include "engine/system/Files.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

// A tenth of a second of silence.
std::string wave() {
  std::string sound(
      "RIFF\x44\x03\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0data\x20\x03\0\0",
      44);
  return sound.append(800, '\x80');
}

TEST(SoundTest, PlaysWhatItCanAndRecordsAll) {
  TestFolder folder;
  ASSERT_TRUE(writeWhole(folder.path + "good.wav", wave()));
  ASSERT_TRUE(writeWhole(folder.path + "bad.wav", "This is no sound at all."));
  const Files files({folder.path}, "");
  for (const char* driver : {"dummy", "no such driver"}) {
    setenv("SDL_AUDIODRIVER", driver, 1);
    for (const bool device : {false, true}) {
      Sound sound(files, device);
      for (const char* name : {"good.wav", "bad.wav", "missing.wav"}) {
        sound.playEffect(name, false);
        sound.playMusic(name, true);
      }
      sound.playMusic("good.wav", false);
      sound.pauseMusic();
      EXPECT_TRUE(sound.isMusicPaused());
      sound.resumeMusic();
      EXPECT_FALSE(sound.isMusicPaused());
      sound.stopMusic();
      EXPECT_EQ(sound.played(), (std::vector<std::string>{"good.wav", "good.wav", "bad.wav", "bad.wav",
                                                          "missing.wav", "missing.wav", "good.wav"}));
    }
  }
}

}  // namespace
}  // namespace engine
