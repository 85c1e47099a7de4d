#include <algorithm>
#include <cstdlib>
#include <random>
#include <set>
#include <sstream>

#include "Kelpmoor.h"
#include "app/Sight.h"
#include "app/Text.h"
#include "cafe/CafeManager.h"
#include "character/guest/GuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "cipher/Base64.h"
#include "common/Option.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/Furnishing.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TableInfo.h"
#include "deco/TogoTable.h"
#include "engine/input/Button.h"
#include "engine/system/Http.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodTruck/FoodTruck.h"
#include "fooddeco/FoodDeco.h"
#include "pantry/PantryManager.h"
#include "parts/PartTrade.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/FriendShop.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/Folders.h"
#include "tests/engine/LogLines.h"
#include "tests/play/Cook.h"
#include "tests/play/Deliveries.h"
#include "tests/play/Fixture.h"
#include "tests/server/LargeFloor.h"
#include "tests/server/Record.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

namespace {

int setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : usual;
}

// With pets, a cleaner and a takeout stand.
constexpr const char* LARGE_RESTAURANT =
    "<di h='13' v='13'><fc i='0' h='7' v='6' d='0'/><fc i='1' h='1' v='0' d='1'/><cl i='1' h='2' v='4' "
    "d='3'/>"
    "<tg i='0' h='4' v='4' d='3'/><ta i='0' h='2' v='2' d='1'/><ta i='0' h='5' v='5' d='1'/>"
    "<ti i='0' h='0' v='4' d='2'/><ch i='0' h='1' v='2' d='2'/><ch i='0' h='3' v='2' d='0'/>"
    "<ch i='0' h='4' v='5' d='2'/><ch i='0' h='6' v='5' d='0'/><ov i='0' h='3' v='6' d='3'/>"
    "<ov i='1' h='1' v='6' d='3'/><so i='0' h='5' v='7' d='3'/><ca i='0' h='7' v='1' d='3'/>"
    "<ft i='0' h='7' v='3' d='0' f='1'/><ft i='0' h='7' v='4' d='0' f='2'/><ph i='0' h='9' v='9' d='3'/>"
    "<ph i='1' h='10' v='6' d='3'/><ph i='2' h='9' v='11' d='3'/></di>";

// Somebody who presses anything, all evening long. What they do follows from a seed:
//
//   SEED=17 ACTIONS=2000 ./test -R RandomPlayer
//
// plays that evening again, and longer.
class RandomPlayerTest : public PlayTest, public testing::WithParamInterface<int> {
 protected:
  RandomPlayerTest() : m_random(static_cast<unsigned>(setting("SEED", GetParam()))) {}

  int draw(int most) { return std::uniform_int_distribution(0, most)(m_random); }
  template <class List>
  const auto& anyOf(const List& list) {
    return list[static_cast<std::size_t>(draw(static_cast<int>(std::size(list)) - 1))];
  }

  // Keeps what was done as a play script.
  bool can(const std::string& line) {
    m_played += line + "\n";
    const std::optional<std::string> failure = tryToPlay(line);
    if (failure) m_played += "# " + *failure + "\n";
    return !failure;
  }

  template <std::size_t N>
  bool pressAny(const char* const (&buttons)[N]) {
    return can(std::string("press ") + anyOf(buttons) + "\nframes 3");
  }
  bool pressOneOf(const char* button, int count) {
    return can(app::fill("press {}{}\nframes 3", button, 1 + draw(count - 1)));
  }
  void answer() { can(draw(5) > 0 ? "press btnConfirm\nframes 10" : "press btnCancel\nframes 3"); }

  // --- What somebody thinks of ---

  static std::string at(engine::Vec2 point) { return app::fill("{} {}", point.x, point.y); }
  engine::Vec2 anywhere() {
    const engine::Size screen = host->visibleSize();
    return {static_cast<float>(draw(static_cast<int>(screen.width))),
            static_cast<float>(draw(static_cast<int>(screen.height)))};
  }
  static engine::Vec2 placeOf(Tile tile) {
    const Shop& shop = *ownRestaurant()->shown();
    return shop.shopLayer()->toScreen(shop.getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, 0});
  }
  // Of something that stands in the restaurant.
  engine::Vec2 anyThing() {
    if (!ownRestaurant()) return anywhere();
    const Shop& shop = *ownRestaurant()->shown();
    std::vector<Tile> tiles;
    for (const auto& table : shop.foodTableList) tiles.push_back(table->getTile());
    for (const auto& oven : shop.ovenList) tiles.push_back(oven->getTile());
    for (const auto& treasure : shop.treasureList) tiles.push_back(treasure->tile());
    for (const auto& counter : shop.cashierList) tiles.push_back(counter->getTile());
    for (const auto& waiter : shop.serverList) tiles.push_back({waiter->tileX, waiter->tileY});
    for (const auto& oven : shop.ovenList) tiles.push_back(oven->getChefPos());
    for (const auto& house : shop.petHouseList) tiles.push_back(house->getTile());
    for (const auto& stand : shop.togoTableList) tiles.push_back(stand->getTile());
    if (shop.foodStorage) tiles.push_back(shop.foodStorage->getTile());
    if (shop.lotteryMachine) tiles.push_back(shop.lotteryMachine->getTile());
    if (shop.pantry) tiles.push_back(shop.pantry->getTile());
    if (shop.manager) tiles.push_back({shop.manager->tileX, shop.manager->tileY});
    return tiles.empty() ? anywhere() : placeOf(anyOf(tiles));
  }

  void pressButton() {
    const std::vector<engine::Button*> buttons = app::buttonsNamed(*host, "");
    if (buttons.empty()) return;
    // What is in front catches the eye.
    const int last = static_cast<int>(buttons.size()) - 1;
    const engine::Button& button = *buttons[static_cast<std::size_t>(std::min(draw(last), draw(last)))];
    m_played += "# " + button.name() + " " + button.selector() + "\n";
    can("tap " + at(*app::middleInSight(button)));
  }
  void tapThing() { can("tap " + at(anyThing())); }
  void tapAnywhere() { can("tap " + at(anywhere())); }
  void cook() {
    if (!can("press balloon01Clicked#" + std::to_string(1 + draw(1)))) return dragDish();
    can("frames 10");
    if (can("press btnBuyAll\nframes 5")) can("press btnConfirm\nframes 5");
    for (int dishes = draw(3); dishes >= 0; --dishes) can("press btnCook\nframes 3");
  }
  void dragDish() {
    const std::vector<engine::Button*> dishes = app::buttonsNamed(*host, "balloon02Clicked");
    if (dishes.empty()) return waitAWhile();
    can("drag " + at(*app::middleInSight(*anyOf(dishes))) + " " + at(anyThing()));
  }
  void rearrange() {
    // All tables may have been sold.
    if (!ownRestaurant() || ownRestaurant()->shown()->foodTableList.empty()) return;
    can("tap " + at(placeOf(anyOf(ownRestaurant()->shown()->foodTableList)->getTile())) + "\nframes 3");
    constexpr const char* ways[] = {"btnMove", "btnMove", "btnSellFirst", "btnRemove"};
    if (can(std::string("press ") + anyOf(ways)) && !can("press btnConfirm")) tapThing();
  }
  void raiseRecipe() {
    constexpr const char* ways[] = {"btnUp", "btnDown"};
    constexpr const char* prices[] = {"btnCash", "btnDiamond", "btnGold"};
    cook();
    can("press btnUpgrade\nframes 3");
    can(std::string("press ") + anyOf(ways));
    can(std::string("press ") + anyOf(prices) + "\nframes 3\npress btnConfirm");
  }
  // What a cafe needs.
  void runTheCafe() {
    if (!ownRestaurant()) return;
    for (int i = 0; ownRestaurant()->shownFloor == 0 && i < 5 && !can("press btnStair\nframes 5"); ++i)
      if (!can("press btnClose\nframes 3")) can("press btnCancel\nframes 3");
    const Shop& shown = *ownRestaurant()->shown();
    if (shown.number() == 0) return;
    constexpr const char* errands[] = {
        "press btnMove\nframes 3\npress btnGold#1\npress btnGold#2\npress btnRight\npress btnGold#1",
        "press btnMove\nframes 3\npress btnSkill\npress btnGiftcard\npress btnConfirm",
        "press btnMove\nframes 3\npress btnUpgrade\npress btnGold\npress btnCash\npress btnConfirm\n"
        "frames 30\npress btnGold\npress btnConfirm",
        "press btnBuyAll\npress btnConfirm"};
    if (draw(3) == 0) can("away 700");
    if (draw(3) == 0 && shown.pantry) {
      can("tap " + at(placeOf(shown.pantry->getTile())) + "\nframes 3");
      can("press btnBack#1\npress btnRemove\npress btnConfirm");
      return;
    }
    if (!can("press balloon01Clicked")) dragDish();
    can(anyOf(errands));
    can("frames 10\npress btnCook");
  }
  void pan() { can("drag " + at(anywhere()) + " " + at(anywhere())); }
  void zoom() { can(app::fill("pinch 540 360 {} {}", 50 + draw(400), 50 + draw(400))); }
  void waitAWhile() { can(app::fill("frames {}", draw(draw(4) == 0 ? 1500 : 100))); }
  void goBack() { can("back"); }
  void minimise() { can(app::fill("away {}", draw(draw(5) == 0 ? 20'000 : 55))); }
  void closeAndReopen() {
    leave();
    openAfter(draw(draw(1) == 0 ? 20'000 : 30));
  }

  virtual void act() {
    using Player = RandomPlayerTest;
    static constexpr struct {
      int weight;
      void (Player::*act)();
    } HABITS[] = {{40, &Player::pressButton},  {6, &Player::tapThing},  {3, &Player::tapAnywhere},
                  {12, &Player::cook},         {12, &Player::dragDish}, {5, &Player::rearrange},
                  {2, &Player::raiseRecipe},   {3, &Player::pan},       {1, &Player::zoom},
                  {11, &Player::waitAWhile},   {3, &Player::goBack},    {1, &Player::minimise},
                  {1, &Player::closeAndReopen}};
    if (m_hasCafe && draw(2) == 0) return runTheCafe();
    int left = draw(99);
    for (const auto& habit : HABITS) {
      if ((left -= habit.weight) >= 0) continue;
      return (this->*habit.act)();
    }
  }

  // --- The program ---

  static constexpr const char* OVENS_IN_SIGHT = "drag 540 250 540 100";

  void openAfter(double seconds) {
    m_played += app::fill("# starts after {} s\n", seconds);
    now = host->clock().now() + seconds;
    startGame();
    host->random().seed(m_random());
    goOn();
    can(OVENS_IN_SIGHT);
  }
  // A refusal has started the game again, or ended it; the next one may come while it starts.
  void goOn() {
    for (int tries = 0; tries < 30; ++tries) {
      if (host->hasEnded()) {
        now = host->clock().now() + 1;
        startGame();
      }
      const bool isOpen = m_kelpmoor->myShop && m_kelpmoor->myShop->isReady();
      if (isOpen && !m_kelpmoor->m_bExit) return;
      if (!can("press btnConfirm\nframes 5")) can("wait btnMain 5\nframes 5");
    }
    const std::string log = serverLog();
    FAIL() << "no way on after\n" << log.substr(log.size() - std::min<std::size_t>(log.size(), 600));
  }

  // The back key closes one thing after the other, until the game asks whether to end.
  void closeAll() {
    m_kelpmoor->option->lang = 1;  // the player may have changed it
    const std::string asks = "expect \"Do you want to quit the game?\"";
    for (int i = 0; i < 20 && tryToPlay(asks); ++i) {
      can("back\nframes 3");
      for (const char* question :
           {"Do you want to cancel the test?", "Do you want to cancel buying the new items installed?"})
        if (!tryToPlay("expect \"" + std::string(question) + "\"")) can("press btnConfirm\nframes 3");
    }
    ASSERT_FALSE(tryToPlay(asks)) << "no way out";
    ASSERT_TRUE(can("press btnCancel\nframes 3"));
    // The player may have put the menus away; then there is the button that brings them back.
    ASSERT_TRUE(!tryToPlay("expect btnGold") || !tryToPlay("expect btnUi"));
  }

  // --- What the player has ---

  virtual std::map<std::string, std::string> belongings() const {
    static const std::set<std::string> passing{"duration",    "loginCnt",      "treasureTime",
                                               "treasureCnt", "petTime",       "attendanceCheck",
                                               "lastEventId", "changeNameTime"};
    std::map<std::string, std::string> all = host->application()->state();
    // An emblem that wasn't confirmed stays here.
    const auto& [background, emblem] = m_kelpmoor->userManager->userInfo->savedLogo;
    all["iconBg"] = app::fill("{}", background);
    all["icon"] = app::fill("{}", emblem);
    std::erase_if(all, [](const auto& value) {
      return passing.contains(value.first) || value.first.starts_with("togoGuestTime");
    });
    all["piles"] = app::fill("{}", ownFloor()->treasureList.size());
    all["pantry"] = m_kelpmoor->pantryManager->pantryInfoToXml2();
    all["skill"] = app::fill("{}", m_kelpmoor->cafeManager->getSkill());
    for (const rules::Good part : {rules::STORE_PART, rules::PANTRY_PART})
      for (int kind = 0; kind < 3; ++kind)
        all[rules::balanceOf(part + kind)] = app::fill("{}", partsOwned(part + kind));
    for (const int floor : {0, 1})
      if (ownFloor(floor)) addFloor(*ownFloor(floor), all);
    return all;
  }
  static void addFloor(const Shop& shop, std::map<std::string, std::string>& all) {
    const std::string name = app::fill("floor {}, ", shop.number());
    // Guests who have been served are about to pay.
    double gold = std::stod(all["gold"]);
    for (const auto& guest : shop.guestList) gold += guest->payment;
    all["gold"] = app::fill("{}", gold);
    all[name + "tables"] = m_kelpmoor->shopInfoManager->foodInfoToXml2(&shop);
    all[name + "storage"] =
        withSortedLines(m_kelpmoor->foodStorageManager->foodStorageInfoToXml2(shop.number()));
    for (const auto& oven : shop.ovenList) {
      std::string& dishes = all[name + app::fill("oven {}", oven->itemId)];
      for (const auto& cooking : oven->cookings)
        dishes += app::fill("{}x{} ", cooking->foodId, cooking->quantity);
    }
  }

  // The player may look at the storage in another order, which isn't kept before the next save.
  static std::string withSortedLines(const std::string& text) {
    std::istringstream lines(text);
    std::multiset<std::string> sorted;
    for (std::string line; std::getline(lines, line);) sorted.insert(line);
    std::string all;
    for (const std::string& line : sorted) all += line + '\n';
    return all;
  }

  static bool isComplaint(std::string_view line) {
    constexpr std::string_view usual[] = {"yoskakelpmoor2",     "CookBook::adClicked", "onAd",
                                          "onUserEarnedReward", "MobileAd::",          "GoogleSignIn::",
                                          "Only a phone has"};
    return std::ranges::none_of(usual, [&](std::string_view start) { return line.starts_with(start); });
  }
  std::string trouble() const {
    const std::string log = serverLog();
    std::size_t refused = log.find("refused");
    // A report that was sent again because its answer came too late has been counted. 7105 is a test's own.
    while (refused != log.npos &&
           (log.substr(refused, 17) == "refused with 7102" || log.substr(refused, 17) == "refused with 7105"))
      refused = log.find("refused", refused + 1);
    return refused == log.npos ? "" : log.substr(log.rfind('\n', refused) + 1, 120);
  }

  // The next start finds all of it.
  template <class Owned>
  void expectKept(Owned owned) {
    can("frames 100");  // what the player has just got is still flying
    leave();
    const std::map<std::string, std::string> before = owned();
    openAfter(0);
    const std::map<std::string, std::string> after = owned();
    for (const auto& [name, value] : before) EXPECT_EQ(after.at(name), value) << name << "\n" << m_played;
  }

  // --- An evening ---

  void haveAnEvening(std::map<std::string, std::string> riches, const std::vector<std::string>& faults = {}) {
    const engine::LogLines log;
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    riches.insert({{"cash", "5000"}, {"diamond", "500"}, {"cookingMasterCoupon", "90"}});
    changeRecord(playersFile(), 1, riches);
    restartServer(faults);
    openAfter(0);
    for (int action = 0; action < setting("ACTIONS", 400) && !HasFatalFailure(); ++action) {
      goOn();
      act();
      if (faults.empty() && action % 50 == 49 && !host->hasEnded()) closeAll();
      ASSERT_EQ(trouble(), "") << m_played;
    }
    ASSERT_FALSE(HasFatalFailure()) << m_played;
    restartServer({});
    goOn();
    closeAll();
    expectKept([this] { return belongings(); });
    for (const std::string& line : engine::LogLines::lines()) EXPECT_FALSE(isComplaint(line)) << line;
  }

  std::string m_played;
  bool m_hasCafe = false;  // where the player is then most of the time

 private:
  std::mt19937 m_random;
};

// With pets, whales, a takeout stand and a cleaner.
TEST_P(RandomPlayerTest, HasAnEveningWithoutARefusal) {
  std::string layout = app::readNamedFile(serverFiles() + "/starter/decoInfo.xml");
  layout.insert(layout.find("</di>"),
                "<ph i='0' h='2' v='4' d='3'/><ph i='1' h='-1' v='6' d='3'/><ph i='2' h='2' v='8' d='3'/>"
                "<cl i='0' h='6' v='1' d='3'/><tg i='0' h='1' v='1' d='3'/>");
  const std::string whales =
      "<whaleInfo><whale><whaleId>0</whaleId><chefId>0</chefId><foodId>0</foodId><foodCnt>15</foodCnt></"
      "whale>"
      "<whale><whaleId>1</whaleId><maxTouchCnt>30</maxTouchCnt></whale></whaleInfo>";
  haveAnEvening({{"level", "12"},
                 {"giftCard", "30"},
                 {"treasureCnt", "3"},
                 {"decoInfo", cipher::base64_encode(layout)},
                 {"whaleInfo", cipher::base64_encode(whales)}});
}

TEST_P(RandomPlayerTest, HasAnEveningInALargeRestaurant) {
  const std::string dishes =
      "<fi><o c='0' i='0' q='900'/><o c='1' i='0' q='900'/><o c='0' i='1' q='900'/></fi>";
  haveAnEvening({{"giftCard", "60"},
                 {"gold", "60000000"},
                 {"level", "100"},
                 {"bestScore", "3500"},
                 {"sizeIndex", "26"},
                 {"foodStorageInfo", cipher::base64_encode(dishes)},
                 {"decoInfo", cipher::base64_encode(LARGE_RESTAURANT)}});
}

// While one request in ten is refused.
TEST_P(RandomPlayerTest, HasAnEveningInTheCafe) {
  m_hasCafe = true;
  haveAnEvening(
      {{"level", "100"},
       {"gold", "9000000"},
       {"giftCard", "90"},
       {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0"
                                             "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                             "</upgradeInfo>")}},
      {"refuse any 7105 /10"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlayerTest, testing::Values(1, 2));

// Somebody with a large restaurant who can't decide how it should look: buys, places, stores, sells and
// raises things in two layouts of it, while one request in ten is refused.
class RandomFurnisherTest : public RandomPlayerTest {
 protected:
  // --- What somebody who furnishes does ---

  static bool isFurnishing() { return m_kelpmoor->myShop && ownRestaurant()->mode<Furnishing>(); }
  bool open(const char* fromMenu, const char* fromBar) {
    if (isFurnishing()) return can(std::string("press ") + fromBar + "\nframes 5");
    can("press btnMain\nframes 10");
    return can(std::string("press ") + fromMenu + "\nframes 5");
  }
  engine::Vec2 anyPiece() {
    if (!m_kelpmoor->myShop) return anywhere();
    const Shop& shop = *m_kelpmoor->myShop;
    std::vector<Tile> tiles;
    for (const auto& chair : shop.chairList) tiles.push_back(chair->getTile());
    for (const auto& table : shop.tableList) tiles.push_back(table->getTile());
    for (const auto& accessory : shop.floorAccList) tiles.push_back(accessory->getTile());
    for (const auto& table : shop.foodTableList) tiles.push_back(table->getTile());
    return tiles.empty() ? anywhere() : placeOf(anyOf(tiles));
  }
  engine::Vec2 anyTile() {
    if (!m_kelpmoor->myShop) return anywhere();
    const Shop& shop = *m_kelpmoor->myShop;
    return placeOf({draw(shop.sizeH - 1), draw(shop.sizeV - 1)});
  }

  void choosePiece() {
    pressOneOf("btnTab", 3);
    pressOneOf("btnShelf", 7);
    pressOneOf("btnBack#", 3);
  }
  // It appears in the middle of the screen, and the next one beside it.
  void putDown() {
    for (int pieces = draw(3); pieces >= 0; --pieces) {
      if (draw(2) == 0) can("drag 540 380 " + at(anyTile()) + " 5");
      can("press btnBuy\nframes 2");
    }
    can("press btnCancel\nframes 2");
  }
  void buyThings() {
    if (!open("btnDeco", "btnRelocateShop")) return;
    choosePiece();
    putDown();
  }
  void takeFromStorage() {
    if (!open("btnStorage", "btnRelocateStorage")) return;
    choosePiece();
    if (draw(1) == 0 && can("press btnInstall\nframes 3")) return putDown();
    can("press btnSell\nframes 3");
    can("press btnSale\nframes 3");
    answer();
    goBack();
  }
  void changePiece() {
    can("tap " + at(anyPiece()) + "\nframes 5");
    if (can("press btnRaise\nframes 3\npress btnUpgrade\nframes 3")) return answer();
    constexpr const char* ways[] = {"btnSell", "btnStorage", "btnRotate", "btnPlus", "btnCheck"};
    pressAny(ways);
    answer();
  }
  void storeKind() {
    constexpr const char* kinds[] = {"btnStoreFoodtable", "btnStoreChair", "btnStoreTable",
                                     "btnStoreFloorAcc",  "btnStoreTile",  "btnStoreWallAcc"};
    if (pressAny(kinds)) answer();
  }
  void payForAll() {
    if (can("press btnItemBuy\nframes 3")) answer();
  }
  void raisePiece() {
    if (isFurnishing() || !open("btnInterior", "")) return;
    choosePiece();
    can("press btnUpgrade\nframes 3");
    answer();
    goBack();
    goBack();
  }
  void changeLayout() {
    if (isFurnishing()) {
      can("press btnBack\nframes 3");
      return answer();
    }
    if (!open("btnRelocate", "")) return;
    if (draw(2) > 0 && (can("press btnEdit1") || can("press btnEdit2"))) return;
    constexpr const char* ways[] = {"btnLoad1", "btnLoad2", "btnPrimary1", "btnPrimary2"};
    if (pressAny(ways)) answer();
    waitAWhile();
    goBack();
  }

  void furnish() {
    m_kelpmoor->option->interiorTouch = 1;
    for (int i = 0; i < 5 && m_kelpmoor->isBackKeyObject(); ++i) can("back\nframes 3");
    using Player = RandomFurnisherTest;
    static constexpr struct {
      int weight;
      void (Player::*act)();
    } HABITS[] = {{20, &Player::buyThings},    {14, &Player::takeFromStorage}, {18, &Player::changePiece},
                  {3, &Player::storeKind},     {12, &Player::payForAll},       {8, &Player::raisePiece},
                  {10, &Player::changeLayout}, {7, &Player::pressButton},      {3, &Player::waitAWhile},
                  {3, &Player::minimise},      {2, &Player::closeAndReopen}};
    int left = draw(99);
    for (const auto& habit : HABITS) {
      if ((left -= habit.weight) >= 0) continue;
      return (this->*habit.act)();
    }
  }

  // One request in ten is refused, until the last minutes.
  template <class Act>
  void spendAnHour(Act act) {
    for (const bool isRefused : {true, false}) {
      if (isRefused) {
        restartServer({"refuse any 7105 /10"});
      } else {
        restartServer({});
      }
      closeAndReopen();
      const int actions = isRefused ? setting("ACTIONS", 150) : 40;
      for (int action = 0; action < actions && !HasFatalFailure(); ++action) {
        goOn();
        act();
        ASSERT_EQ(trouble(), "") << m_played;
      }
    }
    goOn();
  }

  // Back to the restaurant as it is saved.
  void endFurnishing() {
    for (int i = 0; i < 10 && isFurnishing(); ++i) {
      can("back\nframes 3");
      can("press btnConfirm\nframes 10");
    }
    closeAll();
  }

  std::map<std::string, std::string> furniture() const {
    std::map<std::string, std::string> all = belongings();
    all["floor"] = m_kelpmoor->shopInfoManager->decoInfoToXml2(m_kelpmoor->myShop);
    all["storage"] = m_kelpmoor->storageManager->storageInfoToXml2();
    return all;
  }
};

TEST_P(RandomFurnisherTest, AgreesWithTheServerOnEveryPieceAndCoin) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20");
  leave();
  changeRecord(playersFile(), 1,
               {{"decoInfo", largeFloor()},
                {"sizeIndex", "24"},
                {"gold", "3000000"},
                {"cash", "5000"},
                {"diamond", "500"},
                {"level", "20"}});
  startGame();
  playFile("second_layout.play");
  spendAnHour([this] { furnish(); });
  endFurnishing();
  ASSERT_FALSE(HasFatalFailure()) << m_played;
  // The next start shows the primary layout.
  open("btnRelocate", "");
  if (can("press btnPrimary1") || can("press btnPrimary2")) can("press btnConfirm\nframes 10");
  closeAll();
  expectKept([this] { return furniture(); });
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomFurnisherTest, testing::Values(1));

// Somebody who can't decide how the ramen should look: buys, places, compounds, raises and sells side dishes,
// while one request in ten is refused.
class RandomDecoratorTest : public RandomFurnisherTest {
 protected:
  static bool isAtPlate() {
    return !openPopups().empty() && dynamic_cast<FoodDeco*>(openPopups().back().get());
  }
  bool goToPlate() {
    for (int tries = 0; tries < 8 && !isAtPlate(); ++tries) {
      if (can("press btnConfirm\nframes 5")) continue;
      if (openPopups().empty()) can("press balloon01Clicked\nframes 10");
      if (openedPopup<FoodDeco>() || !can("press btnDeco\nframes 5")) can("back\nframes 3");
    }
    return isAtPlate();
  }
  engine::Vec2 anyPlaceOnPlate() {
    return {static_cast<float>(300 + draw(480)), static_cast<float>(200 + draw(300))};
  }
  // From whichever list is open.
  bool chooseSideDish() {
    pressOneOf("btnTab", 8);
    pressOneOf("btnShelf", 3);
    return pressOneOf("btnBack#", 3);
  }
  // What lies chosen on the plate.
  void arrange() {
    can("drag 540 340 " + at(anyPlaceOnPlate()) + " 5");
    constexpr const char* ways[] = {"btnFlip", "btnRotate\npress btnRotateLeft",
                                    "btnScale\npress btnScaleUp"};
    pressAny(ways);
    constexpr const char* ends[] = {"btnCheck", "btnCheck", "btnCheck", "btnGold", "btnCancel"};
    if (!pressAny(ends)) return;
    answer();  // from the storage, or a new one
    answer();
  }

  void buyOne() {
    can("press btnDeco\nframes 5");
    if (chooseSideDish()) arrange();
  }
  void useStored() {
    can("press btnStorage\nframes 5");
    if (draw(5) == 0) {
      can("press btnCompoundAll\nframes 3");
    } else {
      chooseSideDish();
      if (draw(1) == 0 && can("press btnInstall\nframes 5")) return arrange();
      if (draw(1) == 0) can("press btnCompound\nframes 3\npress btnCompoundOk\nframes 3");
      if (can("press btnSell\nframes 3\npress btnPlus")) can("press btnSale\nframes 3");
    }
    answer();
    answer();
  }
  void changeOne() {
    can("tap " + at(anyPlaceOnPlate()) + "\nframes 3");
    arrange();
  }
  void raiseSome() {
    can("press btnUpgrade\nframes 5");
    for (int dishes = draw(2); dishes >= 0; --dishes) {
      pressOneOf("btnBack#", 3);
      constexpr const char* ways[] = {"btnGold", "btnCash"};
      if (pressAny(ways)) answer();
    }
    if (draw(2) > 0 && can("press btnSave\nframes 5")) answer();
  }
  void leavePlate() { can("press btnBack\nframes 5"); }

  void decorate() {
    if (!goToPlate()) return;
    using Player = RandomDecoratorTest;
    static constexpr struct {
      int weight;
      void (Player::*act)();
    } HABITS[] = {{25, &Player::buyOne},    {30, &Player::useStored}, {15, &Player::changeOne},
                  {12, &Player::raiseSome}, {6, &Player::leavePlate}, {5, &Player::pressButton},
                  {3, &Player::waitAWhile}, {2, &Player::minimise},   {2, &Player::closeAndReopen}};
    int left = draw(99);
    for (const auto& habit : HABITS) {
      if ((left -= habit.weight) >= 0) continue;
      return (this->*habit.act)();
    }
  }

  std::map<std::string, std::string> sideDishes() const {
    std::map<std::string, std::string> all = belongings();
    all["side dishes"] = m_kelpmoor->foodstuffStorageManager->storageInfoToXml2();
    all["plate"] = CookBookInfoManager::foodDecoInfoToXml2(
        m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0));
    return all;
  }
};

TEST_P(RandomDecoratorTest, AgreesWithTheServerOnEverySideDishAndCoin) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20");
  leave();
  std::string stored = "<si>";
  for (int category = 0; category < 8; ++category)
    for (int list = 0; list < 3; ++list)
      stored += app::fill("<o a='{}' b='{}' i='0' c='{}'/>", category, list, 3 + 4 * list);
  changeRecord(playersFile(), 1,
               {{"foodstuffStorageInfo", cipher::base64_encode(stored + "</si>")},
                {"foodBaseInfo", cipher::base64_encode("<foodInfo><food><chefId>0</chefId><foodId>0</foodId>"
                                                       "<cookingCnt>300</cookingCnt></food></foodInfo>")},
                {"gold", "300000"},
                {"cash", "3000"}});
  startGame();
  play("wait btnMain 20");
  spendAnHour([this] { decorate(); });
  goToPlate();
  closeAll();
  ASSERT_FALSE(HasFatalFailure()) << m_played;
  expectKept([this] { return sideDishes(); });
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDecoratorTest, testing::Values(1));

// Somebody who wants everything to be delivered, and at once.
class RandomDelivererTest : public RandomPlayerTest {
 protected:
  // On the whole map: all vehicles, boards and balloons.
  void visit() {
    constexpr const char* places[] = {"843 317", "797 340", "385 217", "438 240", "543 145",
                                      "543 210", "333 163", "368 180", "325 92"};
    can("pinch 540 360 600 60\nframes 5");
    can(std::string("tap ") + anyOf(places) + "\nframes 5");
  }
  void pack() {
    for (int box = 1; box <= 4; ++box)
      if (can(app::fill("press btnBox{}\nframes 3", box)) && pressOneOf("btnBack#", 2)) answer();
  }
  void load() {
    if (draw(1) == 0 ? can("press btnLoadAll") : pressOneOf("btnBox2", 4)) can("press btnLoad\nframes 10");
  }
  void goOut() {
    constexpr const char* ways[] = {"btnDeliver", "btnComplete", "btnConfirm"};
    if (pressAny(ways)) can("frames 20");
  }
  // The next level and its parts, or the way back.
  void pay() {
    constexpr const char* prices[] = {"btnGold", "btnCash", "btnFinish", "btnArrive", "btnBook"};
    if (pressAny(prices)) answer();
  }

  void act() override {
    using Player = RandomDelivererTest;
    constexpr void (Player::*ways[])() = {&Player::pack, &Player::pack, &Player::load,
                                          &Player::pay,  &Player::pay,  &Player::goOut};
    const int fate = draw(19);
    if (fate < 2) return closeAndReopen();
    if (fate < 3) return minimise();
    if (fate < 5) return pressButton();
    if (fate < 8) return waitAWhile();
    if (draw(2) > 0) {
      for (int i = 0; i < 5 && m_kelpmoor->isBackKeyObject(); ++i) can("back\nframes 3");
      visit();
    }
    for (int i = draw(5); i >= 0; --i) (this->*anyOf(ways))();
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayerTest::belongings();
    all.merge(deliveries());
    // The server may have been asked a moment later.
    for (const char* end : {"bikeTime", "droneTime"}) all.erase(end);
    return all;
  }
};

TEST_P(RandomDelivererTest, AgreesWithTheServerOnEveryTripAndCoin) {
  // A start of the game asks for ten things: to refuse every tenth would hit the same one again and again.
  std::vector<std::string> faults;
  for (const int opcode : {1036, 1039, 1040, 1056, 1061, 1064, 1066, 1085,  1086,  1294,  3900,
                           3901, 3902, 3903, 4016, 4021, 4042, 4043, 14009, 14017, 14019, 14020})
    faults.push_back(app::fill("refuse {} 7105 /3", opcode));
  faults.emplace_back("refuse any 7105 /13");
  haveAnEvening(richesForDeliveries(), faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDelivererTest, testing::Values(1, 2));

// Somebody with a food truck and the stand for friends, who changes their mind about each dish.
class RandomVendorTest : public RandomPlayerTest {
 protected:
  void visitStall() {
    for (int i = 0; i < 5 && m_kelpmoor->isBackKeyObject(); ++i) can("back\nframes 3");
    can("pinch 540 360 600 60\nframes 5");
    if (!ownRestaurant() || (draw(3) == 0 && can("press btnStand\nframes 5"))) return;
    const engine::Vec2 place = draw(2) == 0 ? engine::Vec2{0, 75} : engine::Vec2{-180, 190};
    can("tap " + at(ownFloor()->shopLayer()->toScreen(FoodTruck::PLACE + place)) + "\nframes 5");
  }
  void act() override {
    constexpr const char* ways[] = {"btnCook", "btnCook",   "btnBack#2", "btnSlot1",  "btnSlot2",
                                    "btnLeft", "btnRight",  "btnMenu",   "btnBoost",  "btnGold",
                                    "btnCash", "btnCoupon", "btnBook",   "btnViroru", "btnDiamond"};
    const int fate = draw(19);
    if (fate < 2) return closeAndReopen();
    if (fate < 3) return minimise();
    if (fate < 5) return pressButton();
    if (fate < 9) return waitAWhile();
    visitStall();
    for (int i = draw(7); i >= 0; --i)
      if (pressAny(ways)) answer();
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayerTest::belongings();
    const auto& truck = *ownFloor()->thing<FoodTruck>();
    all["truck"] =
        app::fill("level {}{}, boosted until {}", truck.upgradeLevel,
                  truck.upgrading ? " and more to come" : "", static_cast<std::int64_t>(truck.boostEndTime));
    for (const Stall* stall :
         {static_cast<const Stall*>(&truck), static_cast<const Stall*>(ownFloor()->socialOven.get())})
      for (const auto& dish : stall->cookings)
        all[stall == &truck ? "truck" : "stand"] +=
            app::fill(", {}/{} of {} for {}", dish->touch, dish->quantity, dish->foodId, dish->cost);
    return all;
  }
};

TEST_P(RandomVendorTest, AgreesWithTheServerOnEveryPortionAndCoin) {
  std::vector<std::string> faults;
  for (const int opcode : {3025, 6034, 6037, 6038, 6039, 6040, 6051, 6052, 6053, 6054, 6055, 6056, 6057, 6058,
                           6060, 14017, 14020})
    faults.push_back(app::fill("refuse {} 7105 /4", opcode));
  faults.emplace_back("refuse any 7105 /13");
  haveAnEvening({{"bestScore", "100"},
                 {"gold", "3000000"},
                 {"potion", "5"},
                 {"book", "5"},
                 {"truckItem1", "4"},
                 {"foodInfo", cipher::base64_encode("<fi></fi>")},
                 {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>7</category><itemId>0"
                                                       "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                       "</upgradeInfo>")}},
                faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomVendorTest, testing::Values(1));

// Somebody who can't decide how others should see them, and how the game should look and sound.
class RandomPoserTest : public RandomPlayerTest {
 protected:
  void typeAnything() {
    constexpr const char* places[] = {"438 330", "540 400"};
    constexpr const char* texts[] = {"Mina", " ", "요리왕", "\\n", "<&>"};
    can(std::string("tap ") + anyOf(places));
    can(std::string("type \"") + anyOf(texts) + "\"");
  }
  void act() override {
    constexpr const char* ways[] = {
        "btnProfile", "btnSettings", "btnHelp",          "btnPhoto",          "btnLogo",
        "btnName",    "btnSave",     "btnVip",           "btnPhotoChange",    "btnLogoChange",
        "btnBgLeft",  "btnBgRight",  "btnLogoLeft",      "btnLogoRight",      "btnTitle",
        "btnCheck3",  "btnView6",    "btnWinter",        "btnSnow",           "btnFall",
        "btnKorean",  "btnMusic",    "btnFriendRequest", "btnFoodtableAlert", "btnAttendance",
        "btnView",    "btnClose",    "btnConfirm",       "btnConfirm"};
    const int fate = draw(29);
    if (fate == 0) return closeAndReopen();
    if (fate == 1) return minimise();
    if (fate < 4) return pressButton();
    if (fate == 4) return comeBackTomorrow();
    if (!m_kelpmoor->isBackKeyObject()) can("press btnLevel\nframes 5");
    if (fate < 10) typeAnything();
    pressAny(ways);
  }
  void comeBackTomorrow() {
    leave();
    openAfter(86'400);
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayerTest::belongings();
    const Option& option = *m_kelpmoor->option;
    for (const int value : {option.music, option.soundEffect, option.season, option.snow, option.title})
      all["options"] += app::fill("{} ", value);
    return all;
  }
};

TEST_P(RandomPoserTest, IsFoundAsTheyWantedToBe) {
  haveAnEvening({{"level", "30"}, {"cash", "9000"}}, {"refuse any 7105 /10"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPoserTest, testing::Values(1));

// Somebody who wants presents: looks into the mailbox, the events and the shops of parts and videos, presses
// what is there, and comes back on other days, while one request in ten is refused.
class RandomCollectorTest : public RandomPlayerTest {
 protected:
  void openScreen() {
    constexpr const char* screens[] = {"btnNews", "btnEvent", "btnCoupon", "btnFreeViroru"};
    for (int i = draw(2); i >= 0; --i) can("back\nframes 2");
    pressAny(screens);
  }
  void lookAround() {
    constexpr const char* ways[] = {"btnMailbox",  "btnView",       "btnInfo",       "btnTruckItem",
                                    "btnBoatItem", "btnPotionItem", "btnPantryItem", "btnCoupon"};
    pressAny(ways);
  }
  void take() {
    constexpr const char* ways[] = {"btnGet",     "btnBuy",   "btnEnter", "btnCash",
                                    "btnDiamond", "btnClaim", "btnBack#"};
    const std::string button = anyOf(ways);
    can("press " + button + (button.ends_with('#') ? "" : "#") + std::to_string(1 + draw(1)));
    if (draw(1)) answer();
  }
  void typeCode() {
    if (!can("press btnEnter#2\nframes 2\ntap 615 275")) return;
    can(draw(3) > 0 ? "type \"pancake23\"" : "type \"noodle\"");
    answer();
  }
  // The phone tells what it likes, also twice or too late.
  void hearPhone() {
    constexpr const char* events[] = {"AdLoaded", "AdShowedFullScreenContent", "UserEarnedReward viroru 1",
                                      "AdDismissedFullScreenContent"};
    can(std::string("java MobileAd ") + anyOf(events));
  }
  void comeBackLater() {
    leave();
    openAfter(draw(100'000));
  }

  void act() override {
    using Player = RandomCollectorTest;
    static constexpr struct {
      int weight;
      void (Player::*act)();
    } HABITS[] = {{15, &Player::openScreen}, {12, &Player::lookAround},  {35, &Player::take},
                  {5, &Player::typeCode},    {16, &Player::hearPhone},   {8, &Player::pressButton},
                  {7, &Player::waitAWhile},  {2, &Player::comeBackLater}};
    int left = draw(99);
    for (const auto& habit : HABITS) {
      if ((left -= habit.weight) >= 0) continue;
      return (this->*habit.act)();
    }
  }
};

TEST_P(RandomCollectorTest, GetsEachPresentOnce) {
  now = 1'800'705'600;  // the Saturday of a coupon
  std::string repaired;
  for (const char* category : {"5", "7", "9", "20"})
    repaired += std::string("<upgrade><category>") + category +
                "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>";
  haveAnEvening({{"level", "12"},
                 {"giftCard", "30"},
                 {"scroll", "9"},
                 {"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + repaired + "</upgradeInfo>")}},
                {"refuse any 7105 /10"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomCollectorTest, testing::Values(1));

// Somebody who is at their friends' more than at home: makes friends and parts with them, looks after their
// restaurants, writes and deletes notes.
class RandomVisitorTest : public RandomPlayerTest {
 protected:
  void goOut() {
    for (int i = 0; i < 5 && m_kelpmoor->isBackKeyObject(); ++i) can("back\nframes 3");
    can("press btnSocial\nframes 20");
    constexpr const char* ways[] = {"btnFriends", "btnFriends", "btnRecommend", "btnMessage"};
    pressAny(ways);
    if (draw(3) == 0) meetPeople();
    constexpr const char* doors[] = {"btnZipA", "btnZipB", "btnZipC", "btnVisit"};
    for (int i = 0; i < 6 && !m_kelpmoor->friendShop; ++i) pressAny(doors);
    can("frames 10\npinch 540 360 600 60\nframes 3");
  }
  // On the map of friends, where some wait for an answer.
  void meetPeople() {
    constexpr const char* answers[] = {"btnAccept", "btnAccept", "btnAccept", "btnDecline"};
    constexpr const char* partings[] = {"btnZipA\npress btnConfirm",
                                        "btnZipB\npress btnCheck\npress btnConfirm"};
    if (draw(3) == 0) {
      can("press btnEdit\nframes 3");
      pressAny(partings);
      can("press btnEdit\nframes 3");
    } else if (can("press btnRequest\nframes 5")) {
      for (int i = draw(4); i >= 0; --i)
        if (pressAny(answers) && draw(1)) answer();
      can("press btnClose\nframes 5");
    }
  }
  void lookAfterFriend() {
    constexpr const char* ways[] = {"btnBalloon", "btnBalloon",      "btnStand",      "btnStand",
                                    "btnLike",    "btnLikeWithCash", "btnNextFriend", "btnNextFriend",
                                    "btnHeart",   "btnGift",         "btnPrevFriend", "btnInvite"};
    const Shop* shop = m_kelpmoor->getShop();
    if (draw(2) == 0 && shop && !shop->treasureList.empty())
      can("tap " + Cook::placeOfPile() + "\nframes 20");
    if (pressAny(ways)) {
      answer();
    } else if (draw(1)) {
      can("press btnClose\nframes 3");
    }
  }
  void write() {
    if (!can("press btnMessage\nframes 5")) return;
    for (int i = draw(2); i >= 0; --i)
      if (can("tap 264 398\ntype \"Soup & <bread>\"\npress btnWrite\nframes 5")) can("press btnConfirm");
    if (draw(1) && pressOneOf("btnCheck#", 3) && can("press btnDelete\nframes 3")) answer();
    can("press btnClose\nframes 3");
  }

  void act() override {
    using Player = RandomVisitorTest;
    static constexpr struct {
      int weight;
      void (Player::*act)();
    } HABITS[] = {{45, &Player::lookAfterFriend}, {12, &Player::write},      {10, &Player::pressButton},
                  {8, &Player::waitAWhile},       {3, &Player::minimise},    {2, &Player::closeAndReopen},
                  {10, &Player::meetPeople},      {10, &Player::tapAnywhere}};
    if (!m_kelpmoor->friendShop && draw(1)) return goOut();
    int left = draw(99);
    for (const auto& habit : HABITS) {
      if ((left -= habit.weight) >= 0) continue;
      return (this->*habit.act)();
    }
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayerTest::belongings();
    // Friends come by meanwhile, and new ones say yes.
    for (const char* theirs : {"cashierGold1", "likeCnt", "friendCnt"}) all.erase(theirs);
    return all;
  }
};

// A month of neighbours has asked for friendship.
TEST_P(RandomVisitorTest, AgreesWithTheServerOnEveryTipAndHeart) {
  // A start asks for ten things, so one refusal in ten would end the evening again and again.
  std::vector<std::string> faults;
  for (const int opcode : {2003, 2004, 2007, 2008, 2016, 2017, 2029, 3002, 3003, 3010, 3020, 3028, 1012})
    faults.push_back(app::fill("refuse {} 7105 /10", opcode));
  faults.emplace_back("refuse any 7105 /31");
  const std::string monthAgo = std::to_string(static_cast<std::int64_t>(now) - 30 * 86'400);
  haveAnEvening(
      {{"socialLevel", "5"}, {"giftCard", "30"}, {"neighboursSince", monthAgo}, {"neighboursAt", monthAgo}},
      faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomVisitorTest, testing::Values(1, 2));

}  // namespace
