/*
 * Plays a restaurant with three pets through two rounds of gifts, one feeding of the stray and a
 * restart, and checks touches, levels and experience on the way. The constructor runs the game
 * once to get a player, writes the pets into the stored layout and starts the game again so that
 * it loads them. The helpers press buttons through play scripts, while the checks read the running
 * game's own objects. The whole test runs once for each language.
 */
#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/PetHouse.h"
#include "foodStorage/FoodStorageManager.h"
#include "shop/MyShop.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

// A player with a puppy inside, and a cat and a rabbit along the street.
class PetPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  PetPlayTest() {
    startGame(GetParam());
    playFile("new_player.play");
    const std::int64_t user = player().userId;
    // The layout is kept as base64 of XML, so it is decoded, extended just before its closing tag
    // and encoded again. If that tag were missing, find would give npos and insert would throw.
    std::string layout = cipher::base64_decode(server::Store(playersFile()).load(user).text("decoInfo"));
    layout.insert(layout.find("</di>"),
                  "<ph i='0' h='2' v='4' d='3'/><ph i='1' h='-1' v='6' d='3'/><ph i='2' h='2' v='8' d='3'/>");
    changeRecord(playersFile(), user, {{"decoInfo", cipher::base64_encode(layout)}, {"level", "12"}});
    startGame(GetParam());
  }

  // Each waits beside its house when the restaurant opens.
  void takeGifts() {
    play(R"(
      press btnAnimalBalloon
      frames 2
      press btnAnimalBalloon
      frames 2
      press btnAnimalBalloon
      frames 100)");
  }
  // It stops now and then on its way.
  void feedStray() {
    playWhenPossible("press btnAnimalBalloon");
    play("frames 100");
  }

  // Comparison and PrintTo are there for EXPECT_EQ, which compares whole vectors of pets and
  // prints them when they differ.
  struct Pet {
    int touches = 0, level = 0;
    friend bool operator==(const Pet&, const Pet&) = default;
    friend void PrintTo(const Pet& pet, std::ostream* out) {
      *out << pet.touches << " gifts, level " << pet.level;
    }
  };
  static std::vector<Pet> pets() {
    std::vector<Pet> all;
    for (const auto& house : m_kelpmoor->myShop->petHouseList)
      all.push_back({house->pet->getTouchCnt(), house->pet->getUpgradeLevel()});
    return all;
  }
  int number(const char* name) const { return std::stoi(state(name)); }
};

TEST_P(PetPlayTest, GiveOneGiftADayGrowAndStayAsTheyAre) {
  play("wait btnMain 20\nframes 2");
  takeGifts();
  EXPECT_EQ(pets(), std::vector<Pet>(3, {1, 0}));
  EXPECT_EQ(number("exp"), 3 * 50);

  // Nobody has to wait for the stray.
  play(R"(
    drag 400 300 850 500 10
    press btnDogPlate
    press btnCash
    press btnConfirm
    frames 2
    press btnConfirm
    drag 850 500 400 300 10)");
  feedStray();
  EXPECT_EQ(number("exp"), 3 * 50 + 3);

  play("away 83000\nwait btnConfirm 20\npress btnConfirm");
  closeCalendar();
  takeGifts();
  const std::vector<Pet> grown(3, {2, 1});
  EXPECT_EQ(pets(), grown);
  const int exp = number("exp");
  // Six gifts at 50 make 300, the stray adds 3, and the second round brings another 40 for each
  // pet that reached level 1: 423 in all.
  EXPECT_EQ(exp, 2 * 3 * 50 + 3 + 3 * 40);

  startGame(GetParam());
  play("wait btnMain 20");
  EXPECT_EQ(pets(), grown);
  EXPECT_EQ(number("exp"), exp);
  // What the puppy and the cat do for the restaurant grows with them.
  EXPECT_EQ(m_kelpmoor->myShop->getTipBonus(), 40);
  const FoodInfo* ramen = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0);
  EXPECT_EQ(ramen->getAddedQuantity(), 33);
  const FoodStorageManager& storage = *m_kelpmoor->foodStorageManager;
  EXPECT_EQ(storage.sizeOf(0).slots, storage.getFoodStorageUpgradeInfo(0, 0)->slot + 6);
}

INSTANTIATE_TEST_SUITE_P(Languages, PetPlayTest, testing::Values("en", "ko"));

}  // namespace
