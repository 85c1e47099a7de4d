/*
 * Checks which piece of clothing the manager finds for a kind of character, chef number, gender
 * and floor, and what a figure then shows in its slots. Some tests put their own XML in place
 * before they call Init, since that is when the manager reads its files; others go through the
 * whole catalogue as it is. Pieces are fetched in two ways: by id, where an unknown id gets the
 * first piece, and by position, where the end of the list is a null pointer that ends the loops.
 * The last tests need no catalogue, as they work on what a character wears or owns.
 */
#include "character/CostumeManager.h"

#include <algorithm>
#include <set>
#include <string>

#include "character/CharacterInfo.h"
#include "character/server/ServerInfo.h"
#include "engine/skeleton/Skeleton.h"
#include "tests/game/CatalogueFixture.h"

namespace {

// Gives the tests characters to dress and the list of wardrobes to walk through. A picture is
// judged by the name of the attachment in a slot, and an empty name means that the slot shows
// nothing.
class CostumeTest : public CatalogueTest {
 protected:
  // What a character of that kind shows in a slot when dressed like that.
  std::string slot(const CharacterInfo& who, const Costume& worn, bool isFront, const char* name) {
    // The figure is new for each call, so nothing that an earlier costume put into a slot can pass
    // for a result of this one.
    const auto figure =
        engine::create<engine::Skeleton>(isFront ? "char_f.json" : "char_b.json", "char.atlas");
    who.dress(*figure, worn, who.gender, isFront);
    return std::string(figure->attachment(name));
  }
  static CharacterInfo* somebody(CharacterKind kind, int gender, int id = 0) {
    auto* who = engine::make<CharacterInfo>(kind);
    who->gender = gender;
    who->id = id;
    return who;
  }

  // One combination to look clothes up by. The chef number tells chefs of the ground floor apart;
  // the other entries have 0.
  struct Wardrobe {
    CharacterKind kind;
    int id, gender, floor;
  };
  // Gives 17 entries: nine chefs on floor 0, all male, and then for each gender the chef of floor
  // 1, a cashier, a server and a manager.
  static std::vector<Wardrobe> wardrobes() {
    std::vector<Wardrobe> all;
    for (int chef = 0; chef < 9; ++chef) all.push_back({KIND_CHEF, chef, MALE, 0});
    for (const int gender : {MALE, FEMALE}) {
      all.push_back({KIND_CHEF, 0, gender, 1});
      for (const CharacterKind kind : {KIND_CASHIER, KIND_SERVER, KIND_MANAGER})
        all.push_back({kind, 0, gender, 0});
    }
    return all;
  }

  // Bound while the fixture is constructed, so the base class must have its game by then.
  CostumeManager& costumes = *game->costumeManager;
};

TEST_F(CostumeTest, EverybodyFindsTheirWardrobe) {
  // Id 5 is there twice, and the pieces are deliberately not in order of level, so the lookups
  // below show both which of two wins and how the list is sorted.
  put("character/server_w_info.xml",
      "<serverInfo><bustList><bustInfo id='5' lv='9' gold='50' version='3'><name2>Late</name2></bustInfo>"
      "<bustInfo id='5' lv='2' gold='20'/><bustInfo id='1' lv='1' cash='10'/></bustList>"
      "<faceList><faceInfo id='0' version='3'/></faceList></serverInfo>");
  ASSERT_TRUE(costumes.Init());
  // A missing costume gives -1, which can't be mistaken for a piece that costs no gold.
  const auto gold = [&](int kind, int who, int id, int gender, int floor) {
    const CostumeInfo* costume = costumes.getCostumeInfo(kind, who, PART_BUST, id, gender, floor);
    return costume ? costume->gold : -1;
  };
  EXPECT_EQ(gold(KIND_SERVER, 0, 5, FEMALE, 0), 50) << "of two the higher level";
  EXPECT_EQ(gold(KIND_SERVER, 0, 5, FEMALE, 1), 50) << "servers have one wardrobe for both floors";
  // The first piece is the one of level 1, which has no gold price. Were it the first in the file,
  // this would be 50.
  EXPECT_EQ(gold(KIND_SERVER, 0, 77, FEMALE, 0), 0) << "the first piece stands for an unknown one";
  EXPECT_EQ(costumes.getPriceGold(KIND_SERVER, 0, PART_BUST, 5, FEMALE), 50);
  EXPECT_EQ(costumes.getPriceCash(KIND_SERVER, 0, PART_BUST, 1, FEMALE), 10);
  EXPECT_EQ(costumes.getPriceDiamond(KIND_PET, 0, PART_BUST, 1, FEMALE), 0);
  EXPECT_EQ(gold(KIND_PET, 0, 0, MALE, 0), -1);
  // Chefs of floor 0 are numbered 0 to 8, so 9 finds nothing there. On floor 1 the same number
  // still gets the baker's clothes, as the next check shows.
  EXPECT_EQ(gold(KIND_CHEF, 9, 0, MALE, 0), -1);
  EXPECT_EQ(costumes.getCostumeInfo(KIND_CHEF, 9, PART_BUST, 0, MALE, 1)->png, "02bust_f/baker_m_bust000_00");

  // By position the pieces are sorted by level: 1, 2, 9. Position 2 is therefore the one named
  // Late, although it comes first in the file, and 3 and -1 are outside the list.
  EXPECT_EQ(costumes.getCostumeInfo2(KIND_SERVER, 0, PART_BUST, 2, FEMALE, 0)->getName(), "Late");
  EXPECT_FALSE(costumes.getCostumeInfo2(KIND_SERVER, 0, PART_BUST, 3, FEMALE, 0));
  EXPECT_FALSE(costumes.getCostumeInfo2(KIND_SERVER, 0, PART_BUST, -1, FEMALE, 0));
  EXPECT_EQ(costumes.getPriceCash(KIND_SERVER, 0, PART_BUST, 1, FEMALE), 10);
  EXPECT_EQ(costumes.getVersion(KIND_SERVER, 0, PART_BUST, 5, FEMALE), 3);
  // The file gives this face version 3 too, but the expected answer is 0, unlike that of the bust
  // above.
  EXPECT_EQ(costumes.getVersion(KIND_SERVER, 0, PART_FACE, 0, FEMALE), 0);
  EXPECT_EQ(costumes.getExp(KIND_PET, 0, PART_FACE, 0, FEMALE), 0);
}

TEST_F(CostumeTest, ABrokenFileIsReportedAndCostsNobodyElseTheirClothes) {
  put("character/chef_04_info.xml", "<chefInfo><bustList>");
  // Init returns false for the one unreadable file but still loads the others, those of chef 3 and
  // of the other kinds among them.
  EXPECT_FALSE(costumes.Init());
  const auto isDressed = [&](int kind, int id) {
    return costumes.getCostumeInfo(kind, id, PART_BUST, 0, MALE, 0) != nullptr;
  };
  EXPECT_TRUE(isDressed(KIND_CHEF, 3));
  EXPECT_FALSE(isDressed(KIND_CHEF, 4));
  EXPECT_TRUE(isDressed(KIND_CASHIER, 0));
  EXPECT_TRUE(isDressed(KIND_SERVER, 0));
  EXPECT_TRUE(isDressed(KIND_MANAGER, 0));
}

// Each piece as drawn from both sides, with its arms.
TEST_F(CostumeTest, EveryPieceHasItsPictures) {
  ASSERT_TRUE(costumes.Init());
  // Slots that a part doesn't use are null pointers, which the innermost loop skips. The rows must
  // stay in the order of the part numbers.
  constexpr const char* slots[COSTUME_PARTS][3] = {
      {"bust", "arm_left_1", "arm_right_2"}, {"face"}, {"hair"}, {"acc"}};
  for (const auto& [kind, id, gender, floor] : wardrobes()) {
    CharacterInfo* who = somebody(kind, gender, id);
    who->floor = floor;
    for (int part = 0; part < COSTUME_PARTS; ++part) {
      for (int i = 0; const auto* piece = costumes.getCostumeInfo2(kind, id, part, i, gender, floor); ++i) {
        // Accessories 14 to 17 are left out because a mask goes into a slot of its own and leaves
        // "acc" empty; ACostumeBringsWhatBelongsToIt checks that with id 14.
        const bool isMask = part == PART_ACC && piece->id >= 14 && piece->id <= 17;
        if (piece->png.empty() || isMask) continue;
        // Only the part under test is set, the others keep their defaults. The chain of conditions
        // yields the member itself, so the id is assigned to it.
        Costume worn;
        (part == PART_BUST   ? worn.bust
         : part == PART_FACE ? worn.face
         : part == PART_HAIR ? worn.hair
                             : worn.acc) = piece->id;
        for (const bool isFront : {true, false}) {
          for (const char* name : slots[part]) {
            if (!name) continue;
            EXPECT_NE(slot(*who, worn, isFront, name), "") << piece->png << (isFront ? "" : " from behind");
          }
        }
      }
    }
    // Legs are no part of the wardrobe, so they are checked once for each character, in default
    // clothes.
    EXPECT_NE(slot(*who, {}, true, "leg_left_1"), "") << kind << " " << id;
  }
}

TEST_F(CostumeTest, EachTrainingOpensSomethingToBuy) {
  ASSERT_TRUE(catalogue.Init() && costumes.Init());
  // The fewest pieces for each part, in the order bust, face, hair, accessory.
  constexpr int fewest[COSTUME_PARTS] = {5, 3, 5, 10};
  for (const auto& [kind, id, gender, floor] : wardrobes()) {
    const std::string whose =
        "kind " + std::to_string(kind) + ", chef " + std::to_string(id) + ", floor " + std::to_string(floor);
    // Levels are gathered over all four parts, because a training is worth its money if it opens a
    // piece of any of them.
    std::set<int> levels;
    for (int part = 0; part < COSTUME_PARTS; ++part) {
      std::set<int> ids;
      for (int i = 0; const auto* piece = costumes.getCostumeInfo2(kind, id, part, i, gender, floor); ++i) {
        // Inserting fails for an id that is already in the set, which is how a duplicate is found.
        EXPECT_TRUE(ids.insert(piece->id).second)
            << whose << ": " << piece->name2 << " has the id of another";
        const auto prices = {piece->gold, piece->cash, piece->diamond};
        EXPECT_EQ(std::ranges::count_if(prices, [](int price) { return price > 0; }), i == 0 ? 0 : 1)
            << whose << ": the first is everybody's, the others have one price, but not " << piece->name2;
        if (i > 0) levels.insert(piece->lv);
        // A change of gender keeps the clothes on.
        const auto* other = costumes.getCostumeInfo(kind, id, part, piece->id, MALE + FEMALE - gender, floor);
        // The id is compared as well, since a lookup by an unknown id gives the first piece: a
        // piece without a counterpart shows up here as a different id.
        EXPECT_EQ(std::tuple(piece->id, piece->lv, piece->gold, piece->cash, piece->diamond),
                  std::tuple(other->id, other->lv, other->gold, other->cash, other->diamond))
            << whose << ": " << piece->name2;
      }
      EXPECT_GE(static_cast<int>(ids.size()), fewest[part]) << whose << ", part " << part;
    }
    std::set<int> trainings;
    for (int i = 0; catalogue.getCharacterUpgradeInfo(floor, kind, i); ++i) trainings.insert(i);
    // The sets must be equal, so it fails both for a training that opens nothing and for a piece
    // whose level no training reaches. With three trainings the levels must be exactly 0, 1 and 2.
    EXPECT_EQ(levels, trainings) << whose;
  }
}

TEST_F(CostumeTest, ACostumeBringsWhatBelongsToIt) {
  // Pieces that only this test has, with pictures that are there.
  const std::string busts =
      "<bustList><bustInfo id='0'><png>02bust_f/wait_w_bust000_00</png></bustInfo>"
      "<bustInfo id='7'><png>02bust_f/wait_w_bust001_00</png></bustInfo>"
      "<bustInfo id='8'><png>02bust_f/wait_w_bust001_00</png></bustInfo>"
      "<bustInfo id='1003'><png>02bust_f/wait_w_bust002_00</png></bustInfo>"
      "<bustInfo id='1007'><png>02bust_f/wait_w_bust002_00</png></bustInfo></bustList>";
  const std::string rest =
      "<hairList><hairInfo><png>04hair_f/wait_w_hair000</png></hairInfo></hairList><accList><accInfo/>"
      "<accInfo id='14'><png>05acc_f/mask</png></accInfo>"
      "<accInfo id='1000'><png>05acc_f/straw</png></accInfo></accList>";
  // The three files have the same content, so a difference between these characters comes from who
  // they are and not from their pieces.
  for (const char* file : {"server_w_info", "cashier_w_info", "chef_06_info"}) {
    put(std::string("character/") + file + ".xml", "<root>" + busts + rest + "</root>");
  }
  ASSERT_TRUE(costumes.Init());
  // Extras go by the id and not by the picture. Busts 7 and 8 share one, but the server has
  // something on the back only with 8, while chef 6 has it with 7; likewise 1003 brings a third
  // arm and 1007 doesn't. Accessory 1000 takes the hair away, accessory 0 leaves it.
  const struct {
    CharacterKind kind;
    int id;
    Costume worn;
    bool isFront;
    const char* slot;
    const char* picture;
  } cases[] = {
      {KIND_SERVER, 0, {}, true, "arm_left_3", "02bust_f/wait_x_bust000_03"},
      {KIND_SERVER, 0, {.bust = 1003}, true, "arm_left_3", "02bust_f/wait_x_bust006_03"},
      {KIND_SERVER, 0, {.bust = 1007}, true, "arm_left_3", ""},
      {KIND_CASHIER, 0, {}, true, "arm_left_3", ""},
      {KIND_SERVER, 0, {}, false, "bust", "02bust_b/wait_w_bust000_00"},
      {KIND_SERVER, 0, {.bust = 8}, false, "acc_back", "02bust_b/wait_w_bust009_01"},
      {KIND_CHEF, 6, {.bust = 7}, false, "acc_back", "02bust_b/chef00_bust009_01"},
      {KIND_SERVER, 0, {.bust = 7}, false, "acc_back", ""},
      {KIND_SERVER, 0, {}, true, "leg_right_2", "01leg_f/wait_w_leg000_02"},
      {KIND_CASHIER, 0, {}, true, "leg_right_2", "01leg_f/cash_leg000_02"},
      {KIND_CHEF, 6, {}, true, "leg_left_1", "01leg_f/chef06_leg000_01"},
      {KIND_CHEF, 6, {.bust = 7}, true, "leg_left_1", "01leg_f/cash_leg001_01"},
      {KIND_SERVER, 0, {.bust = 1003}, true, "leg_left_1", "01leg_f/wait_m_leg000_01"},
      {KIND_SERVER, 0, {.acc = 14}, true, "mask", "05acc_f/mask"},
      {KIND_SERVER, 0, {.acc = 14}, true, "acc", ""},
      {KIND_SERVER, 0, {.acc = 1000}, false, "acc", "05acc_b/straw"},
      {KIND_SERVER, 0, {.acc = 1000}, true, "hair", ""},
      {KIND_SERVER, 0, {.acc = 0}, true, "hair", "04hair_f/wait_w_hair000"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(slot(*somebody(each.kind, FEMALE, each.id), each.worn, each.isFront, each.slot), each.picture)
        << each.kind << " " << each.worn.bust << " " << each.worn.acc << " " << each.slot;
  }
}

TEST_F(CostumeTest, WhatIsPutOnIsTheirs) {
  ASSERT_TRUE(costumes.Init());
  CharacterInfo* who = somebody(KIND_SERVER, FEMALE);
  // The result tells whether the clothes changed: the defaults are already on here, but count as a
  // change after other clothes were worn.
  EXPECT_FALSE(who->setCostume({}, FEMALE));
  EXPECT_TRUE(who->setCostume({.bust = 2, .hair = 1}, FEMALE));
  EXPECT_TRUE(who->setCostume({}, FEMALE));
  // Pieces stay owned after they are taken off, and putting the default on again doesn't list 0
  // twice.
  EXPECT_EQ(who->ownedBust, (std::vector{0, 2}));
  EXPECT_EQ(who->ownedHair, (std::vector{0, 1}));
  EXPECT_EQ(who->ownedFace, std::vector{0});
}

TEST_F(CostumeTest, SetsCountWhileTheirSeasonLasts) {
  CharacterInfo* who = somebody(KIND_CASHIER, FEMALE);
  // Both pieces must match. Set 3 accepts either hair or accessory 100 beside its bust, whereas
  // set 4 takes accessory 300 but not hair 300.
  const struct {
    Costume worn;
    int set;
  } cases[] = {{{.bust = 7, .acc = 8}, 1},      {{.bust = 8, .acc = 9}, 2},
               {{.bust = 100, .hair = 100}, 3}, {{.bust = 100, .acc = 100}, 3},
               {{.bust = 300, .acc = 300}, 4},  {{.bust = 3, .acc = 10}, 5},
               {{.bust = 300, .hair = 300}, 0}, {{}, 0}};
  for (const auto& each : cases) {
    who->costume = each.worn;
    EXPECT_EQ(who->checkSpecialCostume(), each.set) << each.worn.bust;
  }
  // The same clothes counted as set 4 above without any season; as theme clothes they count only
  // once the flag for Christmas is on, and then for that theme alone.
  who->costume = {.bust = 300, .acc = 300};
  EXPECT_FALSE(who->checkThemeClothes());
  game->userManager->theme.xmas = true;
  EXPECT_TRUE(who->checkXmasClothes());
  EXPECT_FALSE(who->checkGhostClothes());
}

TEST_F(CostumeTest, OneOfTheStaffOwnsTheChristmasClothes) {
  auto* server = engine::make<ServerInfo>();
  shop->serverList.emplace_back(server);
  EXPECT_FALSE(costumes.checkXmasCostume());
  // Owning the accessory is enough, nobody has to wear it.
  server->ownedAcc = {0, 300};
  EXPECT_TRUE(costumes.checkXmasCostume());
}

}  // namespace
