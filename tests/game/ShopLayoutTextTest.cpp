/*
 * Reads floor layouts and writes them again, to show that nothing is lost, moved or invented on
 * the way. Most tests give a text to readLayout and compare what written or objects makes of the
 * floor, character by character, so the expected texts keep the writer's order of elements and its
 * spaces. Others look at older forms of the text, at texts that must be refused, and at what is
 * left out on saving.
 */
#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FloorTile.h"
#include "deco/OvenDeco.h"
#include "deco/SocialOvenDeco.h"
#include "tests/Folders.h"
#include "tests/game/ShopTextFixture.h"

namespace {

class ShopLayoutTextTest : public ShopTextTest {
 protected:
  // The layout as the game writes it after the floor has been drawn.
  std::string written() {
    Shop& floor = *shop;
    // The writer saves the paid background and coverings, not the ones that are shown. Nothing
    // draws the floor here, so they are made equal by hand.
    floor.paidBgId = floor.bgId;
    for (Covering* covering : {&floor.wall, &floor.floorCovering, &floor.fence}) {
      covering->paidId = covering->id;
      covering->paidGrade = covering->grade;
    }
    return texts.decoInfoToXml2(shop);
  }

  // What stands on the floor, without what covers it.
  std::string objects() {
    const std::string text = written();
    // The first line holds the size and the coverings; the last "</di>" ends the objects.
    const std::size_t first = text.find('\n') + 1;
    return text.substr(first, text.rfind("</di>") - first);
  }
};

// The same document without what only a person reads.
std::string plain(const std::string& xml) {
  // Loading drops comments and the blanks between elements, and saving raw adds none. The order of
  // attributes still counts.
  pugi::xml_document document;
  EXPECT_TRUE(document.load_string(xml.c_str()));
  std::ostringstream text;
  document.save(text, "", pugi::format_raw);
  return text.str();
}

TEST_F(ShopLayoutTextTest, ComesBackAsItWas) {
  // Kinds differ in what they have: ovens and counters are written without a grade, wall pieces
  // with neither row nor direction.
  const std::string firstFloor =
      "<di h=\"9\" v=\"10\" bg=\"2\" wa=\"3\" wag=\"1\" fl=\"2\" flg=\"2\" fe=\"1\" feg=\"3\" >\n"
      "\t<wc i=\"1\" h=\"12\" g=\"2\" />\n"
      "\t<fc i=\"0\" h=\"4\" v=\"2\" d=\"3\" g=\"1\" />\n"
      "\t<fc i=\"1\" h=\"40\" v=\"-3\" d=\"0\" g=\"0\" />\n"  // outside the grid
      "\t<cl i=\"0\" h=\"1\" v=\"2\" d=\"0\" g=\"0\" />\n"
      "\t<tg i=\"0\" h=\"2\" v=\"2\" d=\"1\" g=\"1\" />\n"
      "\t<ph i=\"0\" h=\"-1\" v=\"2\" d=\"1\" g=\"0\" />\n"
      "\t<ta i=\"1\" h=\"3\" v=\"3\" d=\"1\" g=\"0\" />\n"
      "\t<ti i=\"0\" h=\"0\" v=\"4\" d=\"2\" g=\"0\" />\n"
      "\t<ch i=\"1\" h=\"2\" v=\"3\" d=\"2\" g=\"4\" />\n"
      "\t<ov i=\"0\" h=\"1\" v=\"5\" d=\"1\" />\n"
      "\t<so i=\"0\" h=\"1\" v=\"7\" d=\"3\" g=\"0\" />\n"
      "\t<ca i=\"0\" h=\"7\" v=\"1\" d=\"2\" />\n"
      "\t<ft i=\"1\" h=\"7\" v=\"3\" d=\"0\" f=\"5\" g=\"2\" />\n"
      "</di>\n";
  ASSERT_TRUE(readLayout(firstFloor));
  EXPECT_EQ(written(), firstFloor);

  // From here the shop counts as the second floor, whose first line has st, ow and do with their
  // grades but no bg.
  shop->restaurant->setFloor(1, shop);
  const std::string secondFloor =
      "<di h=\"8\" v=\"8\" wa=\"1\" wag=\"1\" fl=\"1\" flg=\"2\" fe=\"0\" feg=\"0\" st=\"1\" stg=\"1\" "
      "ow=\"1\" owg=\"2\" do=\"1\" dog=\"3\" >\n"
      "\t<oc i=\"0\" h=\"3\" g=\"1\" />\n"
      "\t<fc i=\"20000\" h=\"4\" v=\"2\" d=\"3\" g=\"0\" />\n"
      "\t<ov i=\"0\" h=\"1\" v=\"5\" d=\"1\" />\n"
      "\t<ca i=\"0\" h=\"7\" v=\"1\" d=\"2\" />\n"
      "</di>\n";
  ASSERT_TRUE(readLayout(secondFloor));
  EXPECT_EQ(written(), secondFloor);
  // The pantry is the thing with the id 20000, at h="4".
  EXPECT_EQ(shop->pantry->tileX, 4);
}

// What the server gives a new player.
std::string starter(const char* name) {
  std::ostringstream text;
  // A missing file gives an empty text, which readLayout refuses, so the test fails instead of
  // comparing nothing with nothing.
  text << std::ifstream(serverFiles() + "/starter/" + name + ".xml").rdbuf();
  return text.str();
}

TEST_F(ShopLayoutTextTest, ANewPlayersRestaurantComesBackAsItWas) {
  ASSERT_TRUE(readLayout(starter("decoInfo")));
  EXPECT_EQ(plain(written()), plain(starter("decoInfo")));
  // The dishes need the tables of the layout, so this can't be read before it.
  ASSERT_TRUE(texts.foodInfoToObj(shop, sent(starter("foodInfo")), 0));
  EXPECT_EQ(plain(texts.foodInfoToXml2(shop)), plain(starter("foodInfo")));
  EXPECT_TRUE(texts.serverInfoToObj(shop, sent(starter("serverInfo"))));
  EXPECT_TRUE(texts.chefInfoToObj(shop, sent(starter("chefInfo"))));
  EXPECT_TRUE(texts.cashierInfoToObj(shop, sent(starter("cashierInfo"))));
  EXPECT_TRUE(texts.foodBaseInfoToObj(shop, sent(starter("foodBaseInfo")), 0));
  EXPECT_TRUE(texts.processUpgradeInfo(shop, sent(starter("upgradeInfo"))));
}

TEST_F(ShopLayoutTextTest, OlderLayoutsMeanTheSameFloor) {
  // In the first case row 1 of 9 becomes 9 - 1 - 1 = 7. In the second, directions without the
  // newer ver turn by two: 1 becomes 3, and 2 becomes (2 + 2) % 4 = 0, while the oven with ver="1"
  // keeps its 1. In the third, a missing value is 0, but the chair's empty dir gives 3. In the
  // last, the first of two stands wins.
  const struct {
    const char* old;
    const char* today;
  } cases[] = {
      // Rows were counted from the other side; walls have none.
      {R"(<di h="8" v="9" ver="2"><ch i="0" h="1" v="1"/><wc i="0" h="3"/></di>)",
       "\t<wc i=\"0\" h=\"3\" g=\"0\" />\n\t<ch i=\"0\" h=\"1\" v=\"7\" d=\"0\" g=\"0\" />\n"},
      // Ovens and counters counted their directions otherwise.
      {R"(<decoInfo sizeH="8" sizeV="8"><ovenDeco id="0" h="1" v="2" dir="1"/>)"
       R"(<ovenDeco id="1" h="3" v="2" dir="1" ver="1"/><cashierDeco id="0" h="5" v="2" dir="2" ver="0"/></decoInfo>)",
       "\t<ov i=\"0\" h=\"1\" v=\"2\" d=\"3\" />\n\t<ov i=\"1\" h=\"3\" v=\"2\" d=\"1\" />\n"
       "\t<ca i=\"0\" h=\"5\" v=\"2\" d=\"0\" />\n"},
      // What isn't said.
      {R"(<decoInfo sizeH="8" sizeV="8"><cleaner id="0"/><chair id="0" dir=""/></decoInfo>)",
       "\t<cl i=\"0\" h=\"0\" v=\"0\" d=\"0\" g=\"0\" />\n\t<ch i=\"0\" h=\"0\" v=\"0\" d=\"3\" g=\"0\" "
       "/>\n"},
      // A grade where nothing has one.
      {R"(<di h="8" v="8"><ph i="0" g="2"/><so i="0" g="4"/><ch i="0" g="1"/></di>)",
       "\t<ph i=\"0\" h=\"0\" v=\"0\" d=\"0\" g=\"0\" />\n\t<ch i=\"0\" h=\"0\" v=\"0\" d=\"0\" g=\"1\" />\n"
       "\t<so i=\"0\" h=\"0\" v=\"0\" d=\"0\" g=\"0\" />\n"},
      // What the catalogue doesn't know isn't lost, as a second stand is.
      {R"(<di h="8" v="8"><fc i="999" h="3" g="1"/><so i="0" h="1"/><so i="0" h="2"/></di>)",
       "\t<so i=\"0\" h=\"1\" v=\"0\" d=\"0\" g=\"0\" />\n"
       "\t<fc i=\"999\" h=\"3\" v=\"0\" d=\"0\" g=\"1\" />\n"},
  };
  for (const auto& one : cases) {
    ASSERT_TRUE(readLayout(one.old)) << one.old;
    EXPECT_EQ(objects(), one.today) << one.old;
  }
}

TEST_F(ShopLayoutTextTest, WhatIsNoFloorLeavesTheOldOne) {
  // The floor needs something that could be lost, so that a reader which clears before it checks
  // would show.
  ASSERT_TRUE(readLayout(R"(<di h="8" v="9" wa="1"><ch i="0" h="1" v="1"/></di>)"));
  const std::string before = written();
  // In turn: nothing, no XML, XML cut short, another root, no size, and sizes that are too large,
  // negative or beyond what an int holds.
  for (const char* text :
       {"", "no layout", R"(<di h="8" v="9"><ch i="0")", R"(<fi h="8" v="9"></fi>)", "<di></di>",
        R"(<di h="17" v="9"/>)", R"(<di h="8" v="-1"/>)", R"(<di h="8" v="99999999999999"/>)"}) {
    EXPECT_FALSE(readLayout(text)) << text;
    EXPECT_EQ(written(), before) << text;
  }
  // Cut short on its way.
  const std::string whole = sent(before);
  // The cut has to come after the encoding, so the text goes to decoInfoToObj directly.
  EXPECT_FALSE(texts.decoInfoToObj(shop, 0, whole.substr(0, whole.size() / 2)));
  EXPECT_EQ(written(), before);
}

// Everything happens in one frame, in which the old objects still live.
TEST_F(ShopLayoutTextTest, NothingOfTheOldFloorHasAPartInTheNewOne) {
  ASSERT_TRUE(readLayout(R"(<di h="8" v="8"><fc i="0" h="2"/><fc i="1" h="3"/><so i="0"/></di>)"));
  // The map has to be rebuilt after each layout, as it says which tile is the door.
  shop->resetMap();  // makes an entrance, as there is none
  EXPECT_TRUE(shop->lotteryMachine && shop->foodStorage && shop->socialOven);

  ASSERT_TRUE(readLayout(R"(<di h="8" v="8"><ti i="0" h="0" v="5"/><fc i="1" h="6"/></di>)"));
  shop->resetMap();
  // The row comes first here: the entrance at h="0" v="5" is tile (5, 0). It must be the new one,
  // not the one that was made for the old floor.
  EXPECT_EQ(shop->getMap(5, 0), Shop::DOOR_TILE);
  EXPECT_FALSE(shop->lotteryMachine);
  EXPECT_FALSE(shop->socialOven);
  // The storage comes from the item with i="1", which has moved from column 3 to 6. The lottery
  // machine and the stand have no item in the new text, so their pointers must be empty.
  EXPECT_EQ(shop->foodStorage->tileX, 6);
}

TEST_F(ShopLayoutTextTest, OnlyWhatIsPaidForIsSaved) {
  ASSERT_TRUE(readLayout(R"(<di h="8" v="8"><ch i="0" h="1"/><ch i="1" h="2"/></di>)"));
  // Only the mark decides; the chair still stands on the floor while it is left out of the text.
  shop->chairList.front()->isUnpaid = true;
  EXPECT_EQ(objects(), "\t<ch i=\"1\" h=\"2\" v=\"0\" d=\"0\" g=\"0\" />\n");
}

TEST_F(ShopLayoutTextTest, ANewPlaceForLayoutsBeginsWithWhatARestaurantNeeds) {
  ASSERT_TRUE(readLayout(
      R"(<di h="8" v="9" bg="1" wa="1"><wc i="0"/><fc i="1" h="3" g="1"/><fc i="2"/><ch i="0"/>)"
      R"(<ti i="1"/><ti i="0" v="5" d="2" g="3"/><ti i="0" v="6"/><ov i="0" h="2"/><ft i="0" f="1"/></di>)"));
  // The size stays, but the coverings go back to 0. Of the objects remain the item with i="1", the
  // oven, and the first entrance with i="0", the one at v="5". That entrance loses its grade of 3,
  // while the item keeps its 1.
  EXPECT_EQ(texts.decoInfoToXmlForStorage2(shop),
            "<di h=\"8\" v=\"9\" bg=\"0\" wa=\"0\" wag=\"0\" fl=\"0\" flg=\"0\" fe=\"0\" feg=\"0\" >\n"
            "\t<fc i=\"1\" h=\"3\" v=\"0\" d=\"0\" g=\"1\" />\n"
            "\t<ti i=\"0\" h=\"0\" v=\"5\" d=\"2\" g=\"0\" />\n"
            "\t<ov i=\"0\" h=\"2\" v=\"0\" d=\"0\" />\n</di>\n");
}

}  // namespace
