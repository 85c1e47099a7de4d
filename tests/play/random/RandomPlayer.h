#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <map>
#include <random>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "app/Sight.h"
#include "app/Text.h"
#include "cafe/CafeManager.h"
#include "character/guest/GuestInfo.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/Option.h"
#include "deco/CashierDeco.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/SocialOvenDeco.h"
#include "deco/TogoTable.h"
#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodTruck/FoodTruck.h"
#include "pantry/PantryManager.h"
#include "parts/PartTrade.h"
#include "setting/Setting.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "tests/engine/LogLines.h"
#include "tests/play/Fixture.h"
#include "tests/server/Record.h"
#include "treasure/Treasure.h"
#include "user/UserManager.h"

inline int setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : usual;
}

// Somebody who presses anything, all evening long. What they do follows from a seed:
//
//   SEED=17 ACTIONS=2000 ./test -R RandomPlayer
//
// plays that evening again, and longer.
class RandomPlayer : public PlayTest, public testing::WithParamInterface<int> {
 protected:
  RandomPlayer() : m_random(static_cast<unsigned>(setting("SEED", GetParam()))) {}

  int draw(int most) { return std::uniform_int_distribution(0, most)(m_random); }
  // What somebody does, and how often; together the weights are 100.
  template <class Player>
  struct Habit {
    int weight;
    std::function<void(Player&)> act;
  };
  template <class Player, std::size_t N>
  void follow(const Habit<Player> (&habits)[N], Player& player) {
    int left = draw(99);
    for (const auto& habit : habits)
      if ((left -= habit.weight) < 0) return habit.act(player);
  }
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
    std::vector<std::vector<Tile>> kinds;
    const auto add = [&kinds](const auto& things, auto tileOf) {
      if (things.empty()) return;
      kinds.emplace_back();
      for (const auto& thing : things) kinds.back().push_back(tileOf(*thing));
    };
    const auto ofItem = [](const ItemInfo& item) { return item.getTile(); };
    const auto ofPerson = [](const CharacterInfo& person) { return Tile{person.tileX, person.tileY}; };
    add(shop.foodTableList, ofItem);
    add(shop.ovenList, ofItem);
    add(shop.ovenList, [](const OvenDeco& oven) { return oven.getChefPos(); });
    add(shop.treasureList, [](const Treasure& pile) { return pile.tile(); });
    add(shop.cashierList, ofItem);
    add(shop.serverList, ofPerson);
    add(shop.petHouseList, ofItem);
    add(shop.togoTableList, ofItem);
    for (const ItemInfo* item : {static_cast<const ItemInfo*>(shop.foodStorage.get()),
                                 static_cast<const ItemInfo*>(shop.lotteryMachine.get()),
                                 static_cast<const ItemInfo*>(shop.pantry.get())})
      if (item) kinds.push_back({item->getTile()});
    if (shop.manager) kinds.push_back({ofPerson(*shop.manager)});
    return kinds.empty() ? anywhere() : placeOf(anyOf(anyOf(kinds)));
  }

  void comeHome() {
    for (int i = 0; i < 5 && m_kelpmoor->isBackKeyObject(); ++i) can("back\nframes 3");
  }
  std::vector<engine::Button*> buttons() const {
    std::vector<engine::Button*> all = app::buttonsNamed(*host, "");
    // Nobody gives up their restaurant.
    if (openedPopup<Setting>())
      std::erase_if(all, [](const engine::Button* button) {
        return button->selector() == "deleteClicked" || button->selector() == "logoutClicked";
      });
    return all;
  }
  virtual void press(const engine::Button& button) {
    m_played += "# " + button.name() + " " + button.selector() + "\n";
    can("tap " + at(*app::middleInSight(button)));
  }
  void pressButton() {
    const std::vector<engine::Button*> all = buttons();
    if (all.empty()) return;
    // What is in front catches the eye.
    const int last = static_cast<int>(all.size()) - 1;
    press(*all[static_cast<std::size_t>(std::min(draw(last), draw(last)))]);
  }
  // Some of all these come to mind, and of those the one that was pressed least so far.
  engine::Button* newestOf(std::vector<engine::Button*> all) {
    std::ranges::shuffle(all, m_random);
    all.resize(std::min<std::size_t>(all.size(), 4));
    return *std::ranges::min_element(all, {},
                                     [this](const auto* button) { return m_pressed[keyOf(*button)]; });
  }
  void pressNewest(std::vector<engine::Button*> all) {
    if (all.empty()) return;
    const engine::Button& button = *newestOf(std::move(all));
    ++m_pressed[keyOf(button)];
    press(button);
  }
  static std::string keyOf(const engine::Button& button) {
    const std::string screen = openPopups().empty() ? "" : typeid(*openPopups().back()).name();
    return screen + " " + button.name() + " " + button.selector();
  }
  // Opens something, and tries all that is there.
  void lookAround() {
    static const std::set<std::string> leading{"btnClose", "btnCancel", "btnMainClose", "btnUi"};
    comeHome();
    if (draw(2) == 0) can("press btnMain\nframes 10");
    if (draw(2) == 0) followBalloon();
    if (draw(3) == 0) tapThing();
    for (int i = draw(15); i >= 0; --i) {
      std::vector<engine::Button*> all = buttons();
      std::erase_if(all, [&](const engine::Button* button) { return leading.contains(button->name()); });
      if (all.empty()) return;
      pressNewest(std::move(all));
      can("frames 5");
      if (draw(2) == 0) fillIn();
    }
  }
  // Wherever something can be written.
  void fillIn() {
    std::vector<engine::Vec2> places;
    for (const engine::Node* node : app::nodesInSight(*host))
      if (dynamic_cast<const engine::EditBox*>(node)) places.push_back(*app::middleInSight(*node));
    for (const engine::Vec2 place : places)
      can(app::fill("tap {}\ntype \"Mina {}\\n\"", at(place), draw(99)));
  }
  // Wherever on the map one calls.
  void followBalloon() {
    if (!ownRestaurant()) return;
    std::vector<engine::Button*> balloons;
    const std::function<void(const engine::Node&)> collect = [&](const engine::Node& node) {
      for (const auto& child : node.children()) {
        if (!child->isVisible()) continue;
        if (auto* button = dynamic_cast<engine::Button*>(child.get())) balloons.push_back(button);
        collect(*child);
      }
    };
    collect(*ownRestaurant()->shown()->shopLayer());
    if (balloons.empty()) return;
    const engine::Ref<engine::Button> balloon(newestOf(std::move(balloons)));
    for (int pans = 0; pans < 6 && balloon->isShown(); ++pans) {
      const std::vector<engine::Button*> inSight = buttons();
      if (std::ranges::find(inSight, balloon.get()) != inSight.end()) return pressNewest({balloon.get()});
      panTo(*balloon);
    }
  }
  void panTo(const engine::Node& thing) {
    const engine::Vec2 middle{540, 360};
    const engine::Vec2 way = middle - thing.toScreen({});
    const engine::Vec2 end{std::clamp(middle.x + way.x, 100.0F, 980.0F),
                           std::clamp(middle.y + way.y, 100.0F, 620.0F)};
    can("drag " + at(middle) + " " + at(end) + " 5");
  }
  // In the settings, only `buttons` knows what nobody presses.
  void tap(engine::Vec2 place) {
    if (!openedPopup<Setting>()) can("tap " + at(place) + "\nframes 3");
  }
  void tapThing() { tap(anyThing()); }
  void tapAnywhere() { tap(anywhere()); }
  void cook() {
    if (!can("press balloon01Clicked#" + std::to_string(1 + draw(1)))) return dragDish();
    can("frames 10");
    if (can("press btnBuyAll\nframes 5")) can("press btnConfirm\nframes 5");
    for (int dishes = draw(3); dishes >= 0; --dishes) can("press btnCook\nframes 3");
  }
  void dragDish() {
    const std::vector<engine::Button*> dishes = app::buttonsNamed(*host, "balloon02Clicked");
    if (dishes.empty()) return waitAWhile();
    can("drag " + at(*app::middleInSight(*anyOf(dishes))) + " " + at(placeForDish()));
  }
  // A food table or the storage, or anything.
  engine::Vec2 placeForDish() {
    if (!ownRestaurant() || draw(4) == 0) return anyThing();
    const Shop& shop = *ownRestaurant()->shown();
    std::vector<Tile> tiles;
    for (const auto& table : shop.foodTableList) tiles.push_back(table->getTile());
    if (shop.foodStorage) tiles.push_back(shop.foodStorage->getTile());
    return tiles.empty() ? anyThing() : placeOf(anyOf(tiles));
  }
  // What stands on a table, or in the storage.
  void rearrange() {
    tap(placeForDish());
    constexpr const char* ways[] = {"btnMove",   "btnMove",   "btnSellFirst", "btnRemove",
                                    "btnBack#1", "btnBack#2", "btnFillup",    "btnUpgrade"};
    for (int i = draw(1); i >= 0; --i) pressAny(ways);
    if (!can("press btnConfirm\nframes 3") || draw(1)) tap(placeForDish());
  }
  // From the ovens to the tables and the storage, and from there to others.
  void serve() {
    constexpr void (RandomPlayer::*ways[])() = {&RandomPlayer::cook, &RandomPlayer::dragDish,
                                                &RandomPlayer::rearrange, &RandomPlayer::rearrange};
    (this->*anyOf(ways))();
    if (draw(5) == 0) comeHome();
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
    using Player = RandomPlayer;
    static const Habit<Player> HABITS[] = {
        {40, &Player::pressButton},  {6, &Player::tapThing},  {3, &Player::tapAnywhere},
        {12, &Player::cook},         {12, &Player::dragDish}, {5, &Player::rearrange},
        {2, &Player::raiseRecipe},   {3, &Player::pan},       {1, &Player::zoom},
        {11, &Player::waitAWhile},   {3, &Player::goBack},    {1, &Player::minimise},
        {1, &Player::closeAndReopen}};
    if (m_hasCafe && draw(2) == 0) return runTheCafe();
    follow(HABITS, *this);
  }

  // --- The program ---

  void openAfter(double seconds) {
    m_played += app::fill("# starts after {} s\n", seconds);
    now = host->clock().now() + seconds;
    startGame();
    host->random().seed(m_random());
    goOn();
  }
  // A refusal has started the game again, or ended it; the next one may come while it starts.
  void goOn() {
    for (int tries = 0; tries < 200; ++tries) {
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
    static const std::set<std::string> passing{"duration",     "loginCnt",
                                               "treasureTime", "treasureCnt",
                                               "petTime",      "attendanceCheck",
                                               "lastEventId",  "changeNameTime",
                                               "friendCnt"};  // whoever was asked may have agreed
    std::map<std::string, std::string> all = host->application()->state();
    // An emblem that wasn't confirmed stays here.
    const auto& [background, emblem] = player().savedLogo;
    all["iconBg"] = app::fill("{}", background);
    all["icon"] = app::fill("{}", emblem);
    std::erase_if(all, [](const auto& value) {
      return passing.contains(value.first) || value.first.starts_with("togoGuestTime");
    });
    // The game only keeps a size for other layouts.
    if (player().storageCnt[0] == 0) all.erase("sizeIndex");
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
    all["gold"] = std::to_string(gold);
    all[name + "tables"] = withSortedLines(m_kelpmoor->shopInfoManager->foodInfoToXml2(&shop));
    all[name + "storage"] =
        withSortedLines(m_kelpmoor->foodStorageManager->foodStorageInfoToXml2(shop.number()));
    for (const auto& oven : shop.ovenList) {
      std::string& dishes = all[name + app::fill("oven {}", oven->itemId)];
      for (const auto& cooking : oven->cookings)
        dishes += app::fill("{}x{} ", cooking->foodId, cooking->quantity);
    }
  }

  // The player may look at the storage in another order, which isn't kept before the next save, and so may
  // tables have changed their places.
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
                                          "onUserEarnedReward", "MobileAd::",          "Only a phone has",
                                          "GoogleSignIn::"};
    return std::ranges::none_of(usual, [&](std::string_view start) { return line.starts_with(start); });
  }
  // 7105 is a test's own, and a report that was sent again because its answer came too late has been counted.
  // Other players may meanwhile have no room, want nobody, or have bought the last of a dish that is thrown
  // away, and the code of a coupon or an account may be none: of that the game tells.
  virtual std::string usualRefusals() const {
    return "refused with 710(2|5)|^(1026|11050|2003|2004|6039|70[0-9][0-9]) .*refused with 7103";
  }
  // What else the server refused.
  std::string trouble() {
    const std::regex usual(usualRefusals());
    const std::string log = serverLog();
    std::istringstream news(log.substr(std::exchange(m_logRead, log.size())));
    std::string last;
    for (std::string line; std::getline(news, line); last = line) {
      // The player hears of a purchase that was refused during a pause when they close the shelf, and what
      // they buy until then doesn't fit, either.
      if (line.starts_with("11095 buy ingredients: refused with 7105")) m_isOutOfStep = true;
      if (line.starts_with("1075 login")) m_isOutOfStep = false;
      if (m_isOutOfStep && line.starts_with("11095")) continue;
      if (line.find("refused") != line.npos && !std::regex_search(line, usual)) return last + "\n" + line;
    }
    return "";
  }

  // A dish that is ready while the game starts counts by then.
  static bool isDishAlmostReady() {
    constexpr double start = 5;  // seconds that it may take
    std::vector<const Stove*> stoves{ownFloor()->thing<FoodTruck>(), ownFloor()->socialOven.get()};
    for (const int floor : {0, 1})
      if (const Shop* shop = ownFloor(floor))
        for (const auto& oven : shop->ovenList) stoves.push_back(oven.get());
    const double now = m_kelpmoor->userManager->getServerTimeSecs();
    return std::ranges::any_of(stoves, [now](const Stove* stove) {
      for (int place = 0; stove && place < stove->slotCount(); ++place) {
        const Cooking* dish = stove->getCookingInfo(place);
        if (dish && dish->endTime > now && dish->endTime < now + start) return true;
      }
      return false;
    });
  }
  // The next start finds all of it.
  void expectKept() {
    can("frames 100");  // what the player has just got is still flying
    for (int second = 0; second < 600 && isDishAlmostReady(); ++second) can("frames 20");
    // An absence begins with the last request, and guests come in it. The menus may be put away.
    for (int i = 0; i < 2 && tryToPlay("expect btnNews"); ++i) can("press btnUi\nframes 10");
    can("press btnNews\nframes 10\nback\nframes 5");
    leave();
    const std::map<std::string, std::string> before = belongings();
    openAfter(0);
    const std::map<std::string, std::string> after = belongings();
    for (const auto& [name, value] : before) {
      if (name == "piles") continue;
      EXPECT_EQ(after.at(name), value) << name << "\n" << m_played;
    }
    // One more, where a pile went within a minute of the moment in which the next one found no room.
    const int piles = std::stoi(after.at("piles")) - std::stoi(before.at("piles"));
    // One whose answer was lost is there with the next start.
    const bool hasFailed = serverLog().find("a treasure appears: ") != std::string::npos;
    EXPECT_TRUE(piles == 0 || piles == 1 || (hasFailed && piles > 0)) << piles << "\n" << m_played;
  }

  // --- An evening ---

  // A new player, and then what hours of play would have brought.
  void begin(std::map<std::string, std::string> riches) {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    riches.insert({{"cash", "5000"}, {"diamond", "500"}, {"cookingMasterCoupon", "90"}});
    changeRecord(playersFile(), 1, riches);
  }
  void haveAnEvening(const std::map<std::string, std::string>& riches,
                     const std::vector<std::string>& faults = {}) {
    const engine::LogLines log;
    begin(riches);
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
    expectKept();
    for (const std::string& line : engine::LogLines::lines()) EXPECT_FALSE(isComplaint(line)) << line;
  }

  std::string m_played;
  bool m_hasCafe = false;  // where the player is then most of the time

  std::map<std::string, int> m_pressed;  // each button of each screen, so often

 private:
  std::size_t m_logRead = 0;
  bool m_isOutOfStep = false;
  std::mt19937 m_random;
};
