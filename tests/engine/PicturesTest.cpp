/*
 * Writes pictures and sheets into the test's folder and checks how `Pictures` finds, shares, draws
 * and drops them. A name may mean a file of its own or a frame that a loaded sheet describes, and
 * files win. Some tests look at the pixels drawn, others count textures or logged lines. Every
 * line logged during a test lands in one list, which the fixture empties before each test.
 */
#include "engine/draw/Pictures.h"

#include <filesystem>

#include "engine/draw/PictureFile.h"
#include "engine/node/Sprite.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"
#include "tests/engine/Drawing.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

std::vector<std::string> logged;

class PicturesTest : public HostTest {
 protected:
  PicturesTest() {
    std::filesystem::create_directory(files + "deco");
    logged.clear();
    setLogListener([](std::string_view line) { logged.emplace_back(line); });
  }
  // Otherwise lines from later tests elsewhere would still be put into this list.
  ~PicturesTest() override { setLogListener(nullptr); }

  const std::string& files = folder.path;
  Pictures& pictures = host.pictures();
};

TEST_F(PicturesTest, PngKeepsEveryPixel) {
  const Picture flag = drawn({"rgb.", "whwh"});
  ASSERT_TRUE(writePng(flag.texture->pixels(), files + "flag.png"));
  const Picture read = pictures.get("flag.png");
  ASSERT_TRUE(read);
  EXPECT_EQ(read.texture->pixels().data, flag.texture->pixels().data);
  EXPECT_EQ(read.rect, (Rect{0, 0, 4, 2}));
  // The folder isn't there and isn't made, so writing reports failure.
  EXPECT_FALSE(writePng(flag.texture->pixels(), files + "no/such/folder/flag.png"));
}

TEST_F(PicturesTest, FilesComeBeforeFramesOfASheet) {
  writePng(drawn({"rg", "bw"}).texture->pixels(), files + "deco/plants.png");
  // The first line names the picture, relative to the sheet's own folder. Each further line is a
  // frame with x, y, width and height, counted from the top left, and empty lines are skipped.
  writeWhole(files + "deco/plants.plist", "plants.png\nfern.png 1 0 1 2\n\npot.png 0 1 1 1\n");
  EXPECT_FALSE(pictures.has("fern.png"));
  ASSERT_TRUE(pictures.loadSheet("deco/plants.plist"));
  // Loading a sheet again is no failure.
  EXPECT_TRUE(pictures.loadSheet("deco/plants.plist"));
  EXPECT_TRUE(pictures.has("fern.png"));
  EXPECT_EQ(pictures.get("fern.png").rect, (Rect{1, 0, 1, 2}));
  Sprite* pot = create<Sprite>("pot.png");
  pot->setAnchor(0, 0);
  // The pot is the one pixel at column 0, row 1 of "rg" over "bw", so a blue one. The second
  // column stays empty.
  EXPECT_EQ(draw(pot, 2, 1), (Drawing{"b."}));

  writePng(drawn({"www"}).texture->pixels(), files + "fern.png");
  // The file was written after the sheet was loaded and still wins in `get`. `frame` goes on
  // giving the sheet's version.
  EXPECT_EQ(pictures.get("fern.png").rect, (Rect{0, 0, 3, 1}));
  EXPECT_EQ(pictures.frame("fern.png").rect, (Rect{1, 0, 1, 2}));
}

TEST_F(PicturesTest, FramesInAFolderAreReadOneByOne) {
  std::filesystem::create_directories(files + "deco/people/hat");
  writePng(drawn({"rg", "bw"}).texture->pixels(), files + "deco/people/hat/red.png");
  // A first line that ends in a slash names a folder, where each frame is a file of its own. The
  // sheet loads although "lost.png" doesn't exist; that shows when the frame is asked for.
  writeWhole(files + "deco/people.atlas", "people/\nhat/red.png 0 0 2 2\nhat/lost.png 0 0 2 2\n");
  ASSERT_TRUE(pictures.loadSheet("deco/people.atlas"));
  EXPECT_TRUE(pictures.get("hat/red.png"));
  EXPECT_EQ(pictures.textures(), 1U);
  EXPECT_FALSE(pictures.get("hat/lost.png"));
}

TEST_F(PicturesTest, WhereAUnitHasTwoPixelsTheSharperVersionShows) {
  std::filesystem::create_directory(files + "deco/2x");
  writePng(drawn({"rg", "rg"}).texture->pixels(), files + "deco/pair.png");
  writePng(drawn({"rrbw", "rrwb", "rrbw", "rrwb"}).texture->pixels(), files + "deco/2x/pair.png");
  // The sheet counts in pixels of the small picture. In the one under "2x" the same frame covers
  // twice as much each way: columns 2 and 3 of all four rows, which are "bw" and "wb" in turn.
  writeWhole(files + "deco/pair.plist", "pair.png\nright 1 0 1 2\n");
  pictures.loadSheet("deco/pair.plist");
  Sprite* sprite = create<Sprite>("right");
  sprite->setAnchor(0, 0);
  scene->addChild(sprite);
  const auto shown = [&] {
    const std::unique_ptr<Canvas> frame = host.picture();
    Canvas corner(2, 4);
    // Cuts out the lowest four rows at the left edge, where a sprite with its anchor and position
    // at 0 stands.
    const Picture whole{make<Texture>(frame->pixels()), {0, host.frameSize().height - 4, 2, 4}, ""};
    corner.picture(*whole.texture, whole.rect, {2, 4}, upright(corner), {});
    return read(corner);
  };

  sprite->setScale(2);
  // The sprite fills the same 2 by 4 pixels here as later, but it is the scale that doubles it.
  // The sharper version is chosen by the size of the frame, not by the scale, so the small
  // picture's green is stretched.
  EXPECT_EQ(shown(), (Drawing{"gg", "gg", "gg", "gg"}));
  EXPECT_EQ(pictures.drawn(), std::vector<std::string>{"deco/pair.png"});
  sprite->setScale(1);
  host.setFrameSize({2160, 1440});
  EXPECT_EQ(shown(), (Drawing{"bw", "wb", "bw", "wb"}));
  // The sharper picture changes what is drawn, not the size in units.
  EXPECT_EQ(sprite->size(), (Size{1, 2}));
  EXPECT_EQ(pictures.drawn(), (std::vector<std::string>{"deco/2x/pair.png", "deco/pair.png"}));

  // The sprite holds its texture, so it has to be gone before unused ones are dropped.
  sprite->removeFromParent();
  Pool::drain();
  pictures.dropUnused();
  EXPECT_EQ(pictures.textures(), 0U);
}

// Only when it is drawn does the game notice what lies behind a whole file's head.
TEST_F(PicturesTest, ADamagedPictureKeepsItsPlaceAndShowsNothing) {
  writePng(drawn(Drawing(20, std::string(30, 'r'))).texture->pixels(), files + "spoiled.png");
  std::string bytes = host.files().read("spoiled.png");
  // Turns one bit near the end, in the picture's data. The head, which gives the size of 30 by 20,
  // stays whole, so the sprite is made and nothing is logged until it is drawn.
  bytes[bytes.size() - 20] ^= 1;
  writeWhole(files + "spoiled.png", bytes);
  Sprite* sprite = create<Sprite>("spoiled.png");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->size(), (Size{30, 20}));
  EXPECT_TRUE(logged.empty());
  // At this scale it measures 6 by 4 units, more than the 2 by 1 that are drawn.
  sprite->setScale(0.2F);
  EXPECT_EQ(draw(sprite, 2, 1), (Drawing{".."}));
  EXPECT_EQ(logged.size(), 1U);
}

TEST_F(PicturesTest, UnusedTexturesGoAndFramesComeBack) {
  writePng(drawn({"rg"}).texture->pixels(), files + "pair.png");
  writeWhole(files + "pair.plist", "pair.png\nleft 0 0 1 1\nright 1 0 1 1\n");
  pictures.loadSheet("pair.plist");
  {
    const Ref<Sprite> sprite = create<Sprite>("left");
    pictures.dropUnused();
    EXPECT_EQ(pictures.textures(), 1U);
    // Both frames lie in one picture and share its texture, so the sprite showing "left" keeps
    // "right" loaded too.
    EXPECT_EQ(pictures.frame("right").texture, sprite->picture().texture);
  }
  Pool::drain();
  pictures.dropUnused();
  EXPECT_EQ(pictures.textures(), 0U);
  // Dropping a texture doesn't forget the sheet's frames: asking for one reads the picture again.
  EXPECT_TRUE(pictures.frame("right"));
}

TEST_F(PicturesTest, EachFaultIsToldOnce) {
  writeWhole(files + "text.png", "no picture at all");
  writePng(drawn(Drawing(20, std::string(20, 'r'))).texture->pixels(), files + "whole.png");
  const std::string whole = host.files().read("whole.png");
  writeWhole(files + "torn.png", std::string_view(whole).substr(0, whole.size() / 2));
  for (int i = 0; i < 3; ++i) {
    EXPECT_FALSE(pictures.get("text.png"));
    EXPECT_FALSE(pictures.get("torn.png"));
    EXPECT_FALSE(pictures.get("missing.png"));
  }
  // Nine failed calls, but one line for each of the three files.
  EXPECT_EQ(logged.size(), 3U);
}

TEST_F(PicturesTest, SheetWithABrokenLineAddsNothing) {
  writeWhole(files + "broken.plist", "whole.png\ngood 0 0 1 1\nbad 0 0 wide 1\n");
  EXPECT_FALSE(pictures.loadSheet("broken.plist"));
  // The good line comes before the broken one and still isn't kept: a sheet is added whole or not
  // at all.
  EXPECT_FALSE(pictures.has("good"));
  ASSERT_EQ(logged.size(), 1U);
  // The line with "wide" for a number is the third, counting the picture's name as the first.
  EXPECT_NE(logged[0].find("broken.plist:3"), std::string::npos) << logged[0];
  EXPECT_FALSE(pictures.loadSheet("missing.plist"));
}

}  // namespace
}  // namespace engine
