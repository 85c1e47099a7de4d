/*
 * Sends purchases and other requests from the game's managers to the test server and checks that
 * both sides end with the same balances. agreesTo hands the manager's callback to an Outcome,
 * sends the request and steps the game until no answer is outstanding. What a purchase costs and
 * brings is booked on the client by the test itself. At the end the game is started again, and
 * what it loads is compared with the balances noted just before.
 */
#include "Kelpmoor.h"
#include "cookbook/FoodInfo.h"
#include "deco/FoodTable.h"
#include "engine/system/Http.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "user/SaveReason.h"
#include "user/UpgradeManager.h"
#include "user/UserManager.h"

namespace {

// A player who earns and spends. Screens change the balances here as they will in the game; the next login
// tells what the server has made of it.
class PurchaseTest : public PlayTest {
 protected:
  class Outcome : public engine::Object {
   public:
    void hear(bool ok) { agreed = ok; }
    bool agreed = false;
  };

  // The callback is set before the request goes out. If it is never called, agreed keeps its
  // false, so silence counts as a refusal.
  template <class Request>
  bool agreesTo(QtHttpClient& manager, Request request) {
    engine::Ref<Outcome> outcome = engine::make<Outcome>();
    manager.setHttpRequestCallback(outcome.get(), &Outcome::hear);
    request();
    while (host->http().pending() > 0) {
      host->http().waitForAnswer(std::chrono::seconds(1));
      host->step();
    }
    return outcome->agreed;
  }
  template <class Request>
  bool agreesTo(Request request) {
    return agreesTo(*m_kelpmoor->userManager, request);
  }

  std::map<std::string, std::string> balances() const {
    std::map<std::string, std::string> values;
    for (const char* name : {"gold", "cash", "diamond", "gacha", "exp", "nickName", "accountCode"}) {
      values[name] = state(name);
    }
    return values;
  }
};

TEST_F(PurchaseTest, GameAndServerCountTheSame) {
  startGame();
  playFile("new_player.play");
  changeRecord(playersFile(), player().userId, {{"cash", "2000"}});
  startGame();
  play("wait btnGold 20");
  UserManager& user = *m_kelpmoor->userManager;
  UserInfo& player = *user.userInfo;

  // Three portions are sold.
  FoodInfo& dish = *m_kelpmoor->myShop->foodTableList.front()->food;
  dish.quantity -= 3;
  player.earnGold(EARN_FOOD, 3 * dish.price);
  user.addGold(3 * dish.price);
  EXPECT_TRUE(agreesTo([&] { user.updateShop(SaveReason::IN_PLAY); }));

  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  Gold* gold = catalogue.goldPacks().front();
  EXPECT_TRUE(agreesTo([&] { user.buyGold(gold, true); }));
  user.addGold(gold->gold + gold->bonus);
  user.minusCash(gold->cash);

  GachaInfo* tickets = catalogue.gachaPacks().front();
  EXPECT_TRUE(agreesTo([&] { user.buyGacha(tickets, false); }));
  user.addGacha(tickets->gacha + tickets->bonus);
  user.minusDiamond(tickets->diamond);

  // The name has a '<' in it, so the comparison of nickName at the end also covers a character
  // that means something in markup.
  EXPECT_TRUE(agreesTo([&] { user.changeName("Jun <3"); }));
  player.nickName = "Jun <3";
  user.minusCash(1000);

  EXPECT_TRUE(agreesTo([&] { user.exportAccount(); }));
  EXPECT_FALSE(player.accountCode.empty());

  // More than there is.
  EXPECT_FALSE(agreesTo([&] { user.buyGacha(catalogue.gachaPacks().back(), false); }));
  // The refused purchase is not booked here, so the balances at the end would differ if the server
  // had charged for it anyway.
  EXPECT_NE(user.getResult(), 0);
  EXPECT_FALSE(user.getErrMsg().empty());

  changeRecord(playersFile(), player.userId, {{"bestScore", "200000"}});
  // This manager has a callback of its own, so the request goes through the overload that is told
  // which manager to listen to.
  auto upgrades = engine::Ref<UpgradeManager>(engine::make<UpgradeManager>());
  EXPECT_TRUE(agreesTo(*upgrades, [&] { upgrades->upgradeBike(); }));
  user.minusGold(10000);
  user.addExpAndCheckLevleUp(32);

  const auto here = balances();
  startGame();
  play("wait myShop 3");
  EXPECT_EQ(balances(), here);
}

}  // namespace
