#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "achievement/AchievementManager.h"
#include "bridge/DesktopPhone.h"
#include "challenge/ChallengeManager.h"
#include "dailyQuest/DailyQuestManager.h"
#include "engine/node/Sprite.h"
#include "engine/system/Http.h"
#include "grade/Grade.h"
#include "network/Constants.h"
#include "server/Server.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/StorageManager.h"
#include "tests/Folders.h"
#include "tests/game/GameFixture.h"
#include "tests/play/Cook.h"
#include "tests/server/Record.h"

// A new player who has just logged in at a game server of their own.
class ServedTest : public GameTest {
 protected:
  ServedTest() : GameTest(phone()) {
    defineDesktopPhone();
    startServer();
    game->storageManager = engine::make<StorageManager>();
    game->foodstuffStorageManager = engine::make<FoodstuffStorageManager>();
    player.nickName = "Mina";
    if (!agreesTo([&] { user.registerUser("", "", "", "", ""); })) throw std::runtime_error(user.getErrMsg());
    login();
  }
  ~ServedTest() override {
    m_server->stop();
    m_thread.join();
  }

  int port() const { return m_server->port(); }  // for others who play there

  // Sends a request through its manager, and tells what became of it.
  template <class Send>
  bool agreesTo(QtHttpClient& manager, Send send) {
    m_outcome->ok = false;
    manager.setHttpRequestCallback(m_outcome.get(), &Outcome::hear);
    send();
    settle();
    return m_outcome->ok;
  }
  template <class Send>
  bool agreesTo(Send send) {
    return agreesTo(user, send);
  }

  // The record then is what the server has made of everything.
  void login() {
    if (!agreesTo([&] { user.login(); })) throw std::runtime_error(user.getErrMsg());
    player.attendanceCheck = 1;  // no calendar opens over what the test looks at
  }
  // Taps it, and waits for all that follows.
  void press(const char* button) {
    tap(button);
    settle();
    step(3);
  }
  // The digits in a layer of the status bar.
  static std::string number(const engine::Node* layer) {
    std::string digits;
    for (const auto& child : layer->children()) {
      const std::string& picture = dynamic_cast<engine::Sprite&>(*child).picture().name;
      const char digit = picture[picture.size() - 5];
      if (std::isdigit(digit)) digits += digit;
    }
    return digits;
  }
  // What the server has refused so far, and why.
  std::string refusals() {
    const std::scoped_lock lock(m_logging);
    return m_refusals;
  }
  // Changes what the server has stored, as hours of play would. The game hears of it at the next login.
  void become(const std::map<std::string, std::string>& values) {
    changeRecord(folder.path + "players.db", player.userId, values);
  }
  void teach(int tutorialStep) {
    become({{"tutorial", std::to_string(tutorialStep)}});
    GameTest::teach(tutorialStep);
  }
  // On the floor that is shown.
  void takeGradeTest() {
    openPopup<Grade>();
    step();
    press("btnStart");
    while (game->myShop->restaurant->isInGradeTest()) {
      setTime(host.clock().now());
      step();
    }
    settle();
  }
  // Both clocks.
  void setTime(double seconds) {
    m_now = seconds;
    host.clock().set(seconds);
  }

  // --- What counts for the player's goals ---
  // By achievements, below 0 by the season's types, and from here on by the daily quests'.
  static constexpr int QUEST = 100;
  using Counts = std::map<int, int>;

  // As the game's start does.
  void listGoals() {
    AchievementManager& achievements = *game->achievementManager;
    DailyQuestManager& quests = *game->dailyQuestManager;
    ChallengeManager& season = *game->challengeManager;
    if (!achievements.Init() || !agreesTo(achievements, [&] { achievements.getAchievementList(); }) ||
        !agreesTo(quests, [&] { quests.getQuestList(); }) ||
        !agreesTo(season, [&] { season.getChallengeList(); }))
      throw std::runtime_error("The goals can't be listed.");
    m_listed = counts();
  }
  // What the player has done since then counts for these goals and no others. The server pays for the stars
  // that the game shows as reached, and only for those, and whoever starts the game again finds the same
  // counts.
  template <class Start>
  void expectCounted(const Counts& gained, Start startAgain) {
    const Counts counted = counts();
    Counts difference;
    for (const auto& [goal, count] : counted)
      if (count != m_listed[goal]) difference[goal] = count - m_listed[goal];
    EXPECT_EQ(difference, gained);
    claimStars();
    startAgain();
    listGoals();
    EXPECT_EQ(m_listed, counted);
  }

  UserManager& user = *game->userManager;
  UserInfo& player = *game->userManager->userInfo;

 private:
  static constexpr const char* KEY = "Kelpmoor";

  Counts counts() const {
    Counts all = Cook::counts();
    const DailyQuestManager& quests = *game->dailyQuestManager;
    for (int i = 0; const DailyQuestInfo* quest = quests.getQuestInfo(i); ++i)
      all[QUEST + quest->questType] = quest->achievedCnt;
    // The game tells of it only when it reckons a whole floor.
    all.erase(ACHIEVEMENT_REPUTATION);
    all.erase(ACHIEVEMENT_CAFE_REPUTATION);
    return all;
  }
  void claimStars() {
    AchievementManager& achievements = *game->achievementManager;
    for (const int floor : {0, 1}) {
      for (const auto& goal : achievements.getAchievements(floor)) {
        if (goal->star >= AchievementInfo::STARS) continue;
        const bool isPaid = agreesTo(
            achievements, [&] { achievements.achievementReward(goal->no, goal->reward[goal->star]); });
        EXPECT_EQ(isPaid, goal->isClaimable()) << goal->title2 << " " << goal->cnt;
      }
    }
  }

  class Outcome : public engine::Object {
   public:
    void hear(bool result) { ok = result; }
    bool ok = false;
  };

  static engine::HostOptions phone() {
    engine::HostOptions options;
    options.device = {{"defaultKey", KEY}};
    return options;
  }

  void startServer() {
    m_now = host.clock().now();
    server::ServerSettings settings;
    settings.game.data = folder.path + "players.db";
    settings.game.folder = serverFiles();
    settings.game.assets = SOURCE_DIR + "/assets";
    settings.game.defaultKey = KEY;
    settings.game.clock = [this] { return m_now.load(); };
    settings.game.firstPlayer = 1;
    settings.log = [this](const std::string& line) {
      const std::scoped_lock lock(m_logging);
      for (const char* trouble : {"refused", "failed"})
        if (line.find(trouble) != std::string::npos) m_refusals += line + "\n";
    };
    m_server = std::make_unique<server::Server>(std::move(settings));
    m_thread = std::thread([this] { m_server->run(); });
    game->constants->requestUrl =
        "http://127.0.0.1:" + std::to_string(m_server->port()) + "/RA2Roderu/request.jsp";
  }

  std::atomic<double> m_now = 0;
  std::mutex m_logging;
  std::string m_refusals;
  std::unique_ptr<server::Server> m_server;
  std::thread m_thread;
  engine::Ref<Outcome> m_outcome = engine::make<Outcome>();
  Counts m_listed;
};
