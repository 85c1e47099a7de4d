#include "Kelpmoor.h"
#include "engine/system/Http.h"
#include "shop/CatalogueRecords.h"
#include "tests/play/Fixture.h"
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
  UserManager& user = *m_kelpmoor->userManager;
  UserInfo& player = *user.userInfo;

  // A dish is sold, and a takeout guest leaves gold and viroru.
  player.earnGold(EARN_FOOD, 300);
  user.addGold(300);
  EXPECT_TRUE(agreesTo([&] { user.updateShop(0); }));
  EXPECT_TRUE(agreesTo([&] { user.togoConfirm(0, 1500, 250, 5, 0, false); }));
  user.addGold(250);
  user.addCash(1500);
  user.addExpAndCheckLevleUp(5);

  auto gold = engine::Ref<Gold>(engine::make<Gold>());
  gold->cash = 20;
  gold->gold = 5000;
  gold->bonus = 500;
  EXPECT_TRUE(agreesTo([&] { user.buyGold(gold, true); }));
  user.addGold(5500);
  user.minusCash(20);

  auto tickets = engine::Ref<GachaInfo>(engine::make<GachaInfo>());
  tickets->diamond = 2;
  tickets->gacha = 3;
  EXPECT_TRUE(agreesTo([&] { user.buyGacha(tickets, false); }));
  user.addGacha(3);
  user.minusDiamond(2);

  EXPECT_TRUE(agreesTo([&] { user.changeName("Jun <3"); }));
  player.nickName = "Jun <3";
  user.minusCash(1000);

  EXPECT_TRUE(agreesTo([&] { user.exportAccount(); }));
  EXPECT_FALSE(player.accountCode.empty());

  // More than there is.
  tickets->diamond = 50;
  EXPECT_FALSE(agreesTo([&] { user.buyGacha(tickets, false); }));
  EXPECT_NE(user.getResult(), 0);
  EXPECT_FALSE(user.getErrMsg().empty());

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
