#pragma once

#include <tuple>

#include "engine/input/Input.h"
#include "engine/input/ListView.h"
#include "franchise/FrWarList.h"
#include "shop/StatusBar.h"
#include "social/FriendMap.h"
#include "social/PlayerList.h"
#include "tests/play/Regular.h"
#include "tests/play/random/Look.h"
#include "tests/play/random/WholeGame.h"

// The server is far away: frames pass before some answers come.
class LateAnswers : public app::FrameLoop {
 public:
  LateAnswers(engine::Host& host, const bool& isFarAway) : FrameLoop(host), m_isFarAway(isFarAway) {}

 private:
  void pause() override {
    static const int most = setting("LATE", 0);
    if (m_isFarAway && most > 0 && m_pauses++ % 4 == 0) {
      host().http().hold(true);
      for (int i = m_pauses * 7 % most; i > 0 && !host().hasEnded(); --i) frame();
      host().http().hold(false);
    }
    FrameLoop::pause();
  }
  const bool& m_isFarAway;
  int m_pauses = 0;
};

// Somebody who has come for months and never stays long with anything: does a few things anywhere in the
// game, leaves by whatever way shows, has something end meanwhile, and looks whether all is as it was.
//
//   SEED=17 DAY=60 ACTIONS=5000 ./test -R Regular
//
// goes on for long. LATE=100 has answers come up to so many frames late, FAULT="cut any /12" loses some.
class RandomRegular : public WholeGame {
 protected:
  static const engine::Node* front() {
    return openPopups().empty() ? frontScreen() : openPopups().back().get();
  }

  // --- Where they begin ---

  void comeOnDay(int day) {
    startGame();
    playFile("new_player.play");
    play("wait btnGold 20");
    leave();
    now = becomeRegular(playersFile(), day);
    m_isFarAway = true;
    startGame();
    goOn();
  }

  // --- Ways out ---

  // On either floor, with nothing open.
  static bool isAtHome() {
    return m_kelpmoor->myShop && !m_kelpmoor->friendShop && ownRestaurant() && !ownRestaurant()->mode() &&
           openPopups().empty() && !m_kelpmoor->isBackKeyObject() && !statusBar()->isMenuOpen() &&
           statusBar()->uiMode() == StatusBar::UI_ALL;
  }
  // By any of the ways that show.
  bool leaveAll() {
    static const std::set<std::string> ways{"btnConfirm",   "btnClose",       "btnCheck",
                                            "btnCancel",    "btnBack",        "btnDecline",
                                            "btnMainClose", "btnSocialClose", "btnHome"};
    for (int i = 0; i < 300 && !HasFatalFailure(); ++i) {
      goOn();
      std::vector<engine::Button*> all = buttons();
      std::erase_if(all, [&](const engine::Button* button) { return !ways.contains(button->name()); });
      if (isAtHome() && all.empty() && !tryToPlay("expect btnUi")) return true;
      if (!all.empty() && draw(5) > 0) {
        press(*anyOf(all));
      } else if (openPopups().empty() && draw(1)) {
        can("press btnUi");
      } else {
        draw(5) > 0 ? goBack() : tapAnywhere();
      }
      can("frames 10");
    }
    complain("no way home", {{typeid(*front()).name(), "stays"}});
    return false;
  }
  bool goHome() {
    for (int i = 0; i < 20; ++i) {
      if (!leaveAll()) return false;
      if (ownRestaurant()->shownFloor == 0) return true;
      changeFloor();
    }
    complain("no way home", {{"btnStair", "does nothing"}});
    return false;
  }

  // --- What they do beside what everybody does ---

  void changeFloor() { can("press btnStair\nframes 10"); }
  // One thing of the many that stand there.
  void changeOneThing() {
    for (int i = 0; i < 4 && !isFurnishing(); ++i) {
      goHome();
      if (draw(1)) changeFloor();
      open("btnRelocate", "");
      can("press btnEdit1\nframes 10");
    }
    can("tap " + at(anyPiece()) + "\nframes 5");
    pressNewest(buttons());
  }
  // While answers are under way.
  void hurry() {
    host->http().hold(true);
    for (int i = 2 + draw(5); i > 0 && !host->hasEnded() && !openedPopup<Setting>(); --i) {
      const std::vector<engine::Button*> all = buttons();
      const engine::Vec2 place = all.empty() || draw(5) == 0 ? anywhere() : *app::middleInSight(*anyOf(all));
      m_played += "# at once " + at(place) + "\n";
      host->input().fingerDown(1, place);
      tryToPlay("rush 1");
      host->input().fingerUp(1, place);
      tryToPlay(app::fill("rush {}", 1 + draw(40)));
    }
    host->http().hold(false);
    can("frames 5");
  }
  void switchOff() {
    m_played += "# switched off\n";
    now = host->clock().now() + 1;
    startGame();
    goOn();
  }

  // --- What ends meanwhile ---

  // Everything that the player's record, or the club's, gives a time for.
  std::vector<double> endsAhead() const {
    std::string all;
    const server::Player record = server::Store(playersFile()).load(1);
    for (const auto& [name, value] : record.values())
      all += value + " " + (value.starts_with("P") ? cipher::base64_decode(value) : "") + " ";
    for (const auto& [name, value] : host->application()->state()) all += value + " ";
    if (const auto club = server::Store(playersFile()).clubOf(1)) {
      for (const auto& run : club->missions) all += std::to_string(run.ends) + " ";
      for (const auto& run : club->sales) all += std::to_string(run.ends) + " ";
    }
    std::vector<double> ends;
    static const std::regex time(R"(\b1[89]\d{8}\b)");
    const double soon = m_kelpmoor->userManager->getServerTimeSecs() + 5;
    for (std::sregex_iterator found(all.begin(), all.end(), time), none; found != none; ++found)
      if (const double end = std::stod(found->str()); end > soon && end < soon + 40 * 86'400)
        ends.push_back(end);
    if (const double midnight = player().tomorrow; midnight > soon) ends.push_back(midnight);
    // Whatever waits for an oven has its time only once it cooks.
    for (const int floor : {0, 1}) {
      if (!ownFloor(floor)) continue;
      for (const auto& oven : ownFloor(floor)->ovenList)
        for (const auto& cooking : oven->cookings)
          if (cooking->endTime > soon) ends.push_back(cooking->endTime);
    }
    std::ranges::sort(ends);
    return ends;
  }
  void letSomethingEnd() {
    const std::vector<double> ends = endsAhead();
    if (ends.empty()) return;
    const int last = static_cast<int>(ends.size()) - 1;
    const double end = ends[static_cast<std::size_t>(std::min(draw(last), draw(last)))];
    const int wait = static_cast<int>(end - m_kelpmoor->userManager->getServerTimeSecs()) - 2;
    m_played += app::fill("# {} s pass\n", wait);
    host->clock().set(host->clock().now() + wait);
    can("frames 600");
  }

  // When the answer to a pile of trash is lost, the game may ask once more for what the server has counted.
  std::string usualRefusals() const override {
    return WholeGame::usualRefusals() + (std::getenv("FAULT") ? "|^(910|1201) .*refused with 7103" : "");
  }

  // --- What they see ---

  using Changes = std::set<Look::Thing>;

  // Of each thing once.
  void complain(const std::string& what, const Changes& changes) {
    std::string all;
    for (const Look::Thing& change : changes)
      if (!m_usual.contains(change) && m_told.insert(what + change.first + change.second[0]).second)
        all += app::fill("  {}: {}\n", change.first, change.second);
    if (all.empty()) return;
    all = what + "\n" + all;
    std::istringstream played(m_played.substr(m_begun));
    for (std::string line; std::getline(played, line);)
      if (!line.starts_with("frames") && !line.starts_with("# line")) all += line + "\n";
    ADD_FAILURE() << all;
  }

  // A list may open at another place than the player left it at.
  void scrollTo(std::vector<engine::Vec2>& places) {
    std::vector<engine::ListView*> lists;
    for (engine::Node* node : app::nodesInSight(*host))
      if (auto* list = dynamic_cast<engine::ListView*>(node)) lists.push_back(list);
    // From its first row on: somebody may have joined the club meanwhile.
    const auto start = [](const engine::ListView* list) {
      return list->isHorizontal() ? engine::Vec2() : list->minOffset();
    };
    for (std::size_t i = 0; i < std::min(lists.size(), places.size()); ++i)
      lists[i]->setOffset(places[i] + start(lists[i]));
    for (std::size_t i = places.size(); i < lists.size(); ++i)
      places.push_back(lists[i]->offset() - start(lists[i]));
  }
  // A screen that was open meanwhile shows what it shows when it is opened now.
  void watchScreenOverTime() {
    // What is confirmed or claimed is done, and an event leads to what is on sale at that time.
    static const std::set<std::string> elsewhere{"btnClose", "btnConfirm", "btnClaim", "btnEnter"};
    if (!goHome()) return;
    std::string way;
    for (int i = 0; i < 5 && (openPopups().empty() || draw(1)); ++i) {
      std::vector<engine::Button*> all = buttons();
      std::erase_if(all, [&](const engine::Button* button) {
        return button->name().empty() || elsewhere.contains(button->name()) ||
               app::buttonsNamed(*host, button->name()).size() > 1;
      });
      if (all.empty()) break;
      way += "press " + newestOf(std::move(all))->name() + "\nframes 60\n";
      if (!can(way.substr(way.rfind("press")))) return;
    }
    if (openPopups().empty() || openedPopup<PlayerList>() || openedPopup<FriendMap>()) return;
    // The club keeps twenty sales missions, and the oldest goes when another one begins.
    if (openedPopup<FrWarList>()) return;
    // Questions look alike, and what is asked may be another one.
    if (openedPopup<QtPopup>()) return;
    const std::string screen = typeid(*openPopups().back()).name();
    // Nothing is bought on this way out.
    const auto openAgain = [&] {
      comeHome();
      return goHome() && can(way);
    };
    std::vector<engine::Vec2> places;
    const auto look = [&](Look& seen) {
      scrollTo(places);
      for (int i = 0; i < 4; ++i) {
        tryToPlay("frames 20");
        if (openPopups().empty() || typeid(*openPopups().back()).name() != screen) return false;
        seen.glance(*front());
      }
      return true;
    };
    // Windows open where the player was last: the same buttons may lead elsewhere the second time, but not
    // later.
    if (!openAgain()) return;
    letSomethingEnd();
    Look old, fresh, again;
    if (!look(old) || !openAgain() || !look(fresh)) return;
    Changes changes = old.changesTo(fresh);
    if (changes.empty() || !openAgain() || !look(again)) return;
    // Others go on meanwhile, and join the club: what counts is what can be pressed, and which times run.
    std::erase_if(changes, [](const auto& change) {
      const bool isMembers = change.first == "btnRole" || change.first == "btnVisit";
      return isMembers || (!change.first.starts_with("btn") && !change.second.ends_with(" time"));
    });
    for (const auto& [where, thing] : fresh.changesTo(again))
      std::erase_if(changes, [&](const auto& change) { return change.first == where; });
    if (!changes.empty()) complain(screen + " showed something old", changes);
  }

  void watch(Look& look, const std::string& where) {
    tryToPlay("frames 600");
    for (int i = 0; i < 10; ++i) {
      tryToPlay("frames 20");
      look.glance(*host->runningScene(), where);
    }
  }
  Look lookAt(std::initializer_list<int> floors) {
    Look look;
    for (const int floor : floors) {
      if (!ownFloor(floor)) continue;
      if (ownRestaurant()->shownFloor != floor) changeFloor();
      watch(look, floor == 1 ? "upstairs " : "");
    }
    return look;
  }
  // Whoever looks at the other floor finds this one as it was.
  void compareAfterStairs() {
    if (!leaveAll() || !ownFloor(1)) return;
    Look looks[3];
    for (Look& look : looks) {
      watch(look, "");
      changeFloor();
      changeFloor();
      if (!isAtHome()) return;  // a dessert has reached a level, which is told upstairs
    }
    Changes changes = looks[0].changesTo(looks[1]);
    for (const Look::Thing& change : looks[1].changesTo(looks[2])) changes.erase(change);
    // Who has been trained upstairs is ready when the player comes up.
    std::erase_if(changes, [](const auto& change) { return change.first == "layerLevelNumber"; });
    if (!changes.empty()) complain("the stairs changed what shows", changes);
  }
  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = WholeGame::belongings();
    for (const char* theirs : {"floor", "boat", "truck"}) all.erase(theirs);
    std::erase_if(all, [](const auto& value) { return value.first.starts_with("foodBankTime"); });
    all["club"].resize(std::min(all["club"].size(), all["club"].find(',')));  // its leader raises its level
    for (const int floor : {0, 1}) {
      if (ownFloor(floor))
        all[app::fill("pieces of floor {}", floor)] =
            withSortedLines(m_kelpmoor->shopInfoManager->decoInfoToXml2(ownFloor(floor)));
    }
    return all;
  }
  // The next start shows the primary layouts.
  void keepLayouts() {
    for (const int floor : {0, 1}) {
      if (!goHome() || !ownFloor(floor)) return;
      if (floor == 1) changeFloor();
      open("btnRelocate", "");
      if (can("press btnPrimary1") || can("press btnPrimary2") || can("press btnPrimary3"))
        can("press btnConfirm\nframes 10");
      comeHome();  // a tap elsewhere could load another one
    }
  }
  // One that wasn't confirmed shows until the next start.
  static void forgetNewLogo() {
    UserInfo& user = player();
    std::tie(user.iconBg, user.icon) = user.savedLogo;
    statusBar()->drawLogo();
  }
  // Until nothing ends while they look around, and the last boat is out of sight.
  void waitForQuiet() {
    constexpr double minutes = 900;
    for (int i = 0; i < 50; ++i) {
      const std::vector<double> ends = endsAhead();
      double wait = ends.empty() ? minutes : ends.front() - m_kelpmoor->userManager->getServerTimeSecs();
      // A club decides within ten minutes whether the player may join.
      if (m_kelpmoor->userManager->frInfo->joinRequest == 1) wait = std::min(wait, minutes / 2);
      if (wait >= minutes) break;
      host->clock().set(host->clock().now() + wait);
      can("frames 100");
      goOn();
    }
    can("frames 1500");
  }
  // Whoever comes back finds everything as it was. What differs between two starts alone says nothing.
  void compareWithNextStart() {
    if (!leaveAll()) return;
    waitForQuiet();
    compareAfterStairs();
    keepLayouts();
    if (!goHome()) return;
    forgetNewLogo();
    const Look before = lookAt({1, 0});  // upstairs something may have ended
    if (!isAtHome()) return;
    can("press btnNews\nframes 10\nback\nframes 5");  // an absence begins with the last request
    leave();
    const std::map<std::string, std::string> had = belongings();
    m_isFarAway = false;  // guests pay while a login waits for its answers
    openAfter(0);
    m_isFarAway = true;
    const std::map<std::string, std::string> has = belongings();
    for (const auto& [name, value] : had)
      if (name != "piles" && has.contains(name) && has.at(name) != value)
        complain("has another " + name, {{value, "became " + has.at(name)}});
    if (!goHome()) return;
    const Look after = lookAt({0, 1});
    Changes changes = before.changesTo(after);
    // Whether there is gold for a better car is seen when it parks.
    std::erase_if(changes, [](const auto& change) {
      return change.first.ends_with("myShop") && change.second.ends_with("/upgrade.png");
    });
    if (changes.empty()) return;
    leave();
    openAfter(0);
    if (!goHome()) return;
    const Look later = lookAt({0, 1});
    m_usual.merge(after.changesTo(later));
    m_usual.merge(later.changesTo(after));
    complain("home looked otherwise", changes);
  }

  // Most buttons change something that shows, or ask the server.
  void press(const engine::Button& button) override {
    const std::string key = keyOf(button);
    const bool isOn = button.isEnabled();
    const engine::Node* const screen = front();
    const std::size_t requests = serverLog().size();
    Look before, after;
    if (screen) before.glance(*screen);
    WholeGame::press(button);
    can("frames 10");
    if (!isOn || host->hasEnded()) return;
    const bool isSame = front() == screen && serverLog().size() == requests && !host->input().edited();
    if (isSame && screen) after.glance(*screen);
    auto& [presses, effects] = m_effects[key];
    ++presses;
    effects += !isSame || !before.changesTo(after).empty();
  }

  // --- A visit ---

  void act() override {
    using Player = RandomRegular;
    static const Habit<Player> HABITS[] = {{15, &Player::watchScreenOverTime},
                                           {6, &Player::letSomethingEnd},
                                           {6, &Player::changeFloor},
                                           {6, &Player::changeOneThing},
                                           {6, &Player::hurry},
                                           {1, &Player::switchOff},
                                           {60, [](Player& player) { player.WholeGame::act(); }}};
    follow(HABITS, *this);
  }
  void comeForAWhile(int actions) {
    const char* fault = std::getenv("FAULT");
    while (actions > 0 && !HasFatalFailure()) {
      m_begun = m_played.size();
      if (fault) restartServer({fault});
      for (int i = draw(6); i >= 0 && !HasFatalFailure(); --i, --actions) {
        goOn();
        act();
        if (const std::string refused = trouble(); !refused.empty())
          complain("refused", {{refused, "in play"}});
      }
      if (fault) restartServer({});
      compareWithNextStart();
    }
  }

  std::unique_ptr<app::FrameLoop> frameLoop() override {
    return std::make_unique<LateAnswers>(*host, m_isFarAway);
  }

  // Of each button: how often it was pressed, and how often to some effect.
  std::map<std::string, std::pair<int, int>> m_effects;

 private:
  bool m_isFarAway = false;  // from the server; not while the player is made
  std::size_t m_begun = 0;
  std::set<std::string> m_told;
  Changes m_usual;
};
