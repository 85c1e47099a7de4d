#include "Classes/cipher/Base64.h"
#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "engine/system/Http.h"
#include "shop/MyShop.h"
#include "tests/play/Cook.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

class WhalePlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  static const Whale& whale(int kind) { return *Whale::of(m_kelpmoor->myShop, kind); }
  std::vector<std::string> belongings() const {
    std::vector<std::string> all;
    for (const char* name :
         {"level", "exp", "cash", "diamond", "giftCard", "cookingMasterCoupon", "specialPoint"})
      all.push_back(state(name));
    all.push_back(std::to_string(Cook::gold()));
    return all;
  }
};

TEST_P(WhalePlayTest, ThreeWhalesComeAreFedAndGiveAndStay) {
  startGame(GetParam());
  playFile("new_player.play");
  const std::string dishes = "<fi><o c='0' i='1' q='900'/><o c='1' i='1' q='900'/></fi>";
  changeRecord(playersFile(), player().userId,
               {{"bestScore", "3500"},
                {"giftCard", "30"},
                {"cash", "500"},
                {"foodStorageInfo", cipher::base64_encode(dishes)}});
  startGame(GetParam());
  playFile("whales.play");
  host->enterBackground();
  host->http().waitForAnswer(std::chrono::minutes(1));

  const Whale& baby = whale(rules::BABY_WHALE);
  EXPECT_EQ(baby.getTouchCnt(), 2);
  EXPECT_EQ(baby.getWhaleLevel(), 1);
  EXPECT_EQ(whale(rules::MOMMY_WHALE).getTouchCnt(), 1);
  EXPECT_EQ(state("diamond"), "20");  // 10 and 5 are gifts
  EXPECT_EQ(state("cash"), "62");     // 300 for the baby, 138 for its second meal
  const std::vector<std::string> left = belongings();
  const std::tuple order(baby.chefId, baby.foodId, baby.foodCnt);
  const auto counted = Cook::counts();
  EXPECT_EQ(counted.at(-CHALLENGE_WHALE), 2);

  now = host->clock().now();
  startGame(GetParam());
  play("wait btnMain 20");
  EXPECT_EQ(belongings(), left);
  EXPECT_EQ(Cook::counts(), counted);
  EXPECT_TRUE(whale(rules::BABY_WHALE).getName().ends_with(" 2"));
  EXPECT_EQ(std::tuple(whale(rules::BABY_WHALE).chefId, whale(rules::BABY_WHALE).foodId,
                       whale(rules::BABY_WHALE).foodCnt),
            order);
  EXPECT_FALSE(whale(rules::BABY_WHALE).isDue());
}

INSTANTIATE_TEST_SUITE_P(Languages, WhalePlayTest, testing::Values("en", "ko"));

}  // namespace
