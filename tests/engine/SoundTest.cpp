/*
 * Checks what is played, what is heard at once and what is logged, with and without a sound
 * device. The tests write short silent files, hand them to a Sound through Files, and move a Clock
 * by hand where time matters. played() records what was asked for, while soundingEffects() counts
 * what can really be heard, so the two may differ. Music has to follow the same rules in either
 * mode, so some tests run once for each.
 */
#include "engine/system/Sound.h"

#include <cstdlib>
#include <filesystem>

#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace engine {
namespace {

// Silence, 8,000 bytes a second.
std::string wave(unsigned char seconds) {
  const int size = seconds * 8000;
  // The length with its lowest byte first: 20 seconds are 160,000 bytes, or 00 71 02 00. An
  // unsigned char allows at most 2,040,000, so the fourth byte is zero for each length.
  const std::string length{static_cast<char>(size), static_cast<char>(size >> 8),
                           static_cast<char>(size >> 16), '\0'};
  return "RIFF" + length +
         std::string("WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0data", 32) + length +
         std::string(static_cast<std::size_t>(size), '\x80');
}

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    // SDL's dummy driver needs no hardware. It has to be chosen before a Sound opens the device.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    clock.set(1'700'000'000);
    for (const char* name : {"day.wav", "night.wav", "coin.wav"}) writeWhole(folder.path + name, wave(20));
  }

  const LogLines log;
  TestFolder folder;
  // Takes the folder's path, so folder must be declared before it.
  Files files{{folder.path}, ""};
  Clock clock;
};

TEST_F(SoundTest, PlaysWhatItCanAndRecordsAll) {
  ASSERT_TRUE(writeWhole(folder.path + "bad.wav", "This is no sound at all."));
  for (const char* driver : {"dummy", "no such driver"}) {
    // With an unknown driver the device can't be opened; playing must still do no harm and be
    // recorded.
    setenv("SDL_AUDIODRIVER", driver, 1);
    for (const bool device : {false, true}) {
      Sound sound(files, clock, device);
      for (const char* name : {"day.wav", "bad.wav", "missing.wav"}) {
        sound.playEffect(name, false);
        sound.playMusic(name, true);
      }
      sound.stopMusic();
      EXPECT_EQ(sound.played(), (std::vector<std::string>{"day.wav", "day.wav", "bad.wav", "bad.wav",
                                                          "missing.wav", "missing.wav"}));
    }
  }
}

TEST_F(SoundTest, ManyCoinsAtOnceAreHeardAsOne) {
  Sound sound(files, clock, true);
  // All twelve come at the same moment of the clock, so only one sounds, though each is recorded.
  for (int coin = 0; coin < 12; ++coin) sound.playEffect("coin.wav", false);
  EXPECT_EQ(sound.soundingEffects(), 1);
  sound.playEffect("day.wav", false);
  EXPECT_EQ(sound.soundingEffects(), 2);
  clock.advance(0.05);
  sound.playEffect("coin.wav", false);
  EXPECT_EQ(sound.soundingEffects(), 2);
  // 0.11 s after the first coin another one may sound, while 0.05 s was too soon. The files last
  // 20 seconds, so the earlier sounds still count.
  clock.advance(0.06);
  sound.playEffect("coin.wav", false);
  EXPECT_EQ(sound.soundingEffects(), 3);
  EXPECT_EQ(sound.played().size(), 15U);
}

TEST_F(SoundTest, ARunningTuneGoesOnAndTheLastChosenOneFollowsAPause) {
  for (const bool device : {false, true}) {
    Sound sound(files, clock, device);
    sound.playMusic("day.wav", true);
    // With the file out of reach, starting the tune again would leave a line in the log. The empty
    // log below shows that it simply went on, also after the pause.
    std::filesystem::rename(folder.path + "day.wav", folder.path + "moved.wav");
    sound.playMusic("day.wav", true);
    sound.pauseMusic();
    EXPECT_EQ(sound.music(), "");
    sound.playMusic("night.wav", true);
    sound.playMusic("day.wav", true);
    sound.resumeMusic();
    EXPECT_EQ(sound.music(), "day.wav");
    EXPECT_TRUE(LogLines::lines().empty()) << "begun again: " << LogLines::lines().back();

    sound.pauseMusic();
    sound.playMusic("night.wav", true);
    sound.resumeMusic();
    EXPECT_EQ(sound.music(), "night.wav");
    sound.stopMusic();
    sound.resumeMusic();
    EXPECT_EQ(sound.music(), "");
    // The next round needs the file under its old name.
    std::filesystem::rename(folder.path + "moved.wav", folder.path + "day.wav");
  }
}

TEST_F(SoundTest, AMissingSoundIsNamedOnceAlsoWithoutADevice) {
  Sound sound(files, clock, false);
  for (int second = 0; second < 3; ++second) {
    sound.playEffect("mp3/quack.mp3", false);
    sound.playMusic("mp3/waltz.mp3", false);
    // A whole second apart, so the second and third effects aren't left out as repeats; the log
    // stays short because each name is reported once.
    clock.advance(1);
  }
  EXPECT_EQ(LogLines::lines(), (std::vector<std::string>{"[Sound] mp3/quack.mp3: there is no such sound",
                                                         "[Sound] mp3/waltz.mp3: there is no such sound"}));
}

}  // namespace
}  // namespace engine
