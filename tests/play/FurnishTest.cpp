#include "Kelpmoor.h"
#include "deco/ChairInfo.h"
#include "deco/TableInfo.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/UserManager.h"

namespace {

class FurnishPlayTest : public PlayTest, public testing::WithParamInterface<const char*> {
 protected:
  // All that the player sees and owns of it.
  struct Restaurant {
    std::string layout, storage, gold, exp;
    friend bool operator==(const Restaurant&, const Restaurant&) = default;
  };
  Restaurant restaurant() const {
    return {m_kelpmoor->shopInfoManager->decoInfoToXml2(m_kelpmoor->myShop),
            m_kelpmoor->storageManager->storageInfoToXml2(), state("gold"), state("exp")};
  }
};

TEST_P(FurnishPlayTest, EverythingStandsAsItWasLeft) {
  startGame(GetParam());
  playFile("new_player.play");
  changeRecord(playersFile(), m_kelpmoor->userManager->userInfo->userId, {{"gold", "20000"}, {"level", "3"}});
  startGame(GetParam());
  playFile("furnish.play");
  const Restaurant left = restaurant();
  EXPECT_EQ(m_kelpmoor->myShop->sizeH, 9);

  startGame(GetParam());
  play("wait btnMain 20");
  EXPECT_EQ(restaurant().layout, left.layout);
  EXPECT_EQ(restaurant().storage, left.storage);
  EXPECT_EQ(restaurant().gold, left.gold);
}

INSTANTIATE_TEST_SUITE_P(Languages, FurnishPlayTest, testing::Values("en", "ko"));

}  // namespace
