#pragma once

#include "achievement/AchievementManager.h"
#include "app/FrameLoop.h"
#include "app/Sight.h"
#include "challenge/ChallengeManager.h"
#include "cipher/Base64.h"
#include "common/QtPopup.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "dailyQuest/DailyQuestManager.h"
#include "network/QtHttpQueue.h"
#include "server/Features.h"
#include "tests/play/Regular.h"
#include "tests/play/Seen.h"
#include "tests/play/random/RandomCollector.h"
#include "tests/play/random/RandomDecorator.h"
#include "tests/play/random/RandomDeliverer.h"
#include "tests/play/random/RandomMember.h"
#include "tests/play/random/RandomPoser.h"
#include "tests/play/random/RandomVendor.h"
#include "tests/play/random/RandomVisitor.h"
#include "tests/server/LargeFloor.h"

// Counts the frames of all games that it lets pass, and notices when one tells of a refusal.
class CountingLoop : public app::FrameLoop {
 public:
  CountingLoop(engine::Host& host, int& frames, bool& tellsWhy)
      : FrameLoop(host), m_frames(frames), m_tellsWhy(tellsWhy) {}

 private:
  void frame() override {
    ++m_frames;
    FrameLoop::frame();
    look();
  }
  // When answers come. Somebody quick closes the message before the next frame.
  void pause() override {
    FrameLoop::pause();
    look();
  }
  void look() {
    if (m_tellsWhy || host().hasEnded() || !openedPopup<QtPopup>()) return;
    for (const std::string& text : app::textsInSight(host()))
      m_tellsWhy |= text == "Refused for a test." || text == "시험을 위해 거절했습니다.";
  }
  int& m_frames;
  bool& m_tellsWhy;
};

// Somebody who has reached everything and uses all of it: for a while they are busy with one thing, then with
// another. One request in ten is refused, and the game ends now and then. After each refusal and each hour of
// play comes a look at whether game and server agree.
//
//   HOURS=24 SEED=3 ./test -R WholeGame
//
// also tells what the server never granted in that time.
class WholeGame : public RandomDecorator,
                  public RandomDeliverer,
                  public RandomVendor,
                  public RandomPoser,
                  public RandomCollector,
                  public RandomVisitor,
                  public RandomMember {
 protected:
  void act() override {
    using Player = WholeGame;
    static constexpr void (*MOODS[])(Player&) = {
        [](Player& player) { player.RandomPlayer::act(); },
        [](Player& player) { player.serve(); },
        [](Player& player) { player.lookAround(); },
        [](Player& player) { player.lookAround(); },
        [](Player& player) { player.lookAround(); },
        [](Player& player) { player.furnish(); },
        [](Player& player) { player.decorate(); },
        [](Player& player) { player.RandomDeliverer::act(); },
        [](Player& player) { player.RandomVendor::act(); },
        [](Player& player) { player.RandomPoser::act(); },
        [](Player& player) { player.RandomCollector::act(); },
        [](Player& player) { player.RandomVisitor::act(); },
        [](Player& player) { player.RandomMember::act(); },
    };
    if (m_patience-- <= 0) {
      m_patience = draw(30);
      m_hasCafe = draw(2) == 0;
      m_mood = anyOf(MOODS);
      for (int i = 0; i < 9 && !openPopups().empty(); ++i) can("back\nframes 3");
    }
    m_mood(*this);
  }

  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomDecorator::belongings();
    all.merge(RandomDeliverer::belongings());
    all.merge(RandomVendor::belongings());
    all.merge(RandomPoser::belongings());
    all.merge(RandomMember::belongings());
    // What goes on meanwhile without the player. The helper visits their friends, too.
    for (const char* passing :
         {"bikeTime", "droneTime", "cashierGold1", "likeCnt", "friendCnt", "rankingScore", "socialActCnt"})
      all.erase(passing);
    all["stand"] = std::regex_replace(all["stand"], std::regex(R"(\d+/)"), "");  // friends buy there
    addGoals(all);
    return all;
  }
  // What the game counts by itself: the server has to come to the same.
  // The best reputation may have been refused, and friends go on.
  static void addGoals(std::map<std::string, std::string>& all) {
    constexpr int others[] = {ACHIEVEMENT_LIKES, ACHIEVEMENT_REPUTATION, ACHIEVEMENT_CAFE_REPUTATION};
    m_kelpmoor->achievementManager->countAnew();
    for (const int floor : {0, 1})
      for (const auto& one : m_kelpmoor->achievementManager->getAchievements(floor))
        if (std::ranges::find(others, one->no) == std::end(others))
          all[app::fill("achievement {}", one->no)] = app::fill("{}, stars: {}", one->cnt, one->star);
    for (const auto& mission : m_kelpmoor->challengeManager->missions)
      all["season"] += app::fill("{}: {} ", mission->id, mission->myCnt);
    const DailyQuestManager& quests = *m_kelpmoor->dailyQuestManager;
    for (int i = 0; i < quests.getQuestCnt(); ++i)
      all["quests"] +=
          app::fill("{}: {} ", quests.getQuestInfo(i)->questId, quests.getQuestInfo(i)->achievedCnt);
    const CookBookInfoManager& books = *m_kelpmoor->userManager->cookBookInfoManager;
    for (const int floor : {0, 1})
      for (int chef = 0; chef < RECIPE_LINES; ++chef)
        for (int id = 0; id < RECIPES_PER_LINE; ++id)
          if (const FoodInfo* recipe = books.getFoodInfoById(chef, id, floor))
            all[app::fill("recipes of floor {}", floor)] +=
                app::fill("{}/{} ", recipe->cookingCnt, recipe->foodLevel);
  }

  std::unique_ptr<app::FrameLoop> frameLoop() override {
    return std::make_unique<CountingLoop>(*host, m_frames, m_tellsWhy);
  }

  // The electric car asks for three chefs, a second layout for all the staff.
  void hireForCafe() {
    std::string floor = cipher::base64_decode(server::Store(playersFile()).load(1).text("cafe.decoInfo"));
    floor.insert(floor.find("</di>"),
                 "<ov i='1' h='2' v='0' d='3'/><ov i='2' h='3' v='0' d='3'/><ov i='3' h='5' v='0' d='3'/>"
                 "<ov i='4' h='0' v='3' d='3'/><ov i='5' h='0' v='5' d='3'/><ca i='1' h='4' v='3' d='3'/>");
    changeRecord(playersFile(), 1, {{"cafe.decoInfo", cipher::base64_encode(floor)}});
  }

  // Until the game has been open for that long.
  void playFor(double hours) {
    const int end = m_frames + static_cast<int>(hours * 3600 / engine::FRAME_SECONDS);
    startToRefuse();
    while (m_frames < end && !HasFatalFailure()) {
      goOn();
      m_tellsWhy = false;
      m_heard = serverLog().size();
      act();
      ASSERT_EQ(trouble(), "") << m_played;
      const std::string refused = refusedToPlayer();
      if (!refused.empty() && !host->hasEnded()) expectWayOn(refused);
    }
  }
  // The last request that the player waited for in vain. Others the game makes by itself, and of a free like
  // nothing is said.
  std::string refusedToPlayer() {
    static const std::set<int> unnoticed{804,  910,  921,  1024, 1027, 1051, 1054, 1079, 1201,
                                         3009, 3010, 3023, 7012, 7027, 7028, 7045, 10010};
    std::istringstream news(serverLog().substr(m_heard));
    std::string refused;
    for (std::string line; std::getline(news, line);) {
      if (line.starts_with("1075 ")) refused.clear();  // they have come back to what the server has
      if (!line.ends_with("refused with 7105")) continue;
      m_neverRefused.erase(std::stoi(line));
      if (!unnoticed.contains(std::stoi(line))) refused = line;
    }
    return refused;
  }
  // They read why. Where the game doesn't begin anew, they can close everything, the restaurant moves, and
  // nothing has changed that the server doesn't know.
  void expectWayOn(const std::string& refused) {
    const auto beginsAnew = [this] {
      return host->hasEnded() || m_kelpmoor->m_bExit || !m_kelpmoor->checkMyShop() ||
             QtHttpQueue::getInstance()->isReportRefused();
    };
    restartServer({});
    can("frames 5");
    if (!beginsAnew()) endFurnishing();  // what was saved by itself is told when nothing else is open
    if (beginsAnew()) return startToRefuse();
    EXPECT_TRUE(m_tellsWhy) << refused << "\n" << m_played;
    showPrimaryLayout();
    const std::string people = Seen::people("");  // on the first floor, where some always are
    can("frames 100");
    EXPECT_NE(people, Seen::people("")) << refused << "\n" << m_played;
    constexpr int minute = 60;
    if (m_kelpmoor->userManager->secondsOfDayLeft() > minute)
      compare();  // or the next start brings a new day
    ASSERT_FALSE(HasFailure()) << refused;
    startToRefuse();
  }
  void compare() {
    restartServer({});
    goOn();
    endFurnishing();
    showPrimaryLayout();
    ASSERT_FALSE(HasFatalFailure()) << m_played;
    expectKept();
  }

  std::set<int> granted() const {
    std::set<int> opcodes;
    std::istringstream log(serverLog());
    for (std::string line; std::getline(log, line);)
      if (line.find("refused") == line.npos) opcodes.insert(std::stoi(line));
    return opcodes;
  }
  // Each request when it is first made, and then one in ten; but what each start asks for less often, since a
  // refusal there ends in another start.
  void planRefusals() {
    const std::set<int> atStart = granted();
    for (const int opcode : atStart) m_refusals.push_back(app::fill("refuse {} 7105 /50", opcode));
    for (const server::Feature* feature : server::allFeatures())
      for (const server::Row& row : feature->rows)
        if (!atStart.contains(row.opcode)) m_neverRefused.insert(row.opcode);
    m_refusals.emplace_back("refuse any 7105 /10");
  }
  void startToRefuse() {
    std::vector<std::string> faults;
    for (const int opcode : m_neverRefused) faults.push_back(app::fill("refuse {} 7105 x1", opcode));
    faults.insert(faults.end(), m_refusals.begin(), m_refusals.end());
    restartServer(faults);
  }
  // A line for each request that the server knows and this player never had granted.
  std::string neverGranted() const {
    const std::set<int> had = granted();
    std::string all;
    for (const server::Feature* feature : server::allFeatures())
      for (const server::Row& row : feature->rows)
        if (!had.contains(row.opcode)) all += app::fill("{} {}\n", row.opcode, row.name);
    return all;
  }

 private:
  std::vector<std::string> m_refusals;
  std::set<int> m_neverRefused;
  int m_frames = 0;
  bool m_tellsWhy = false;
  std::size_t m_heard = 0;  // of the server's log, before the last deed
  int m_patience = 0;
  void (*m_mood)(WholeGame&) = nullptr;
};

// Everything is repaired, and many neighbours have asked for friendship.
inline std::map<std::string, std::string> allRiches(double now) {
  std::map<std::string, std::string> riches = money();
  riches.merge(richesForDeliveries());
  const std::string monthAgo = std::to_string(static_cast<std::int64_t>(now) - 30 * 86'400);
  std::string repaired;
  for (const char* category : {"5", "7", "8", "9", "15", "20"})
    repaired += std::string("<upgrade><category>") + category +
                "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>";
  std::string floor = cipher::base64_decode(largeFloor());
  floor.insert(floor.find("</di>"), "<tg i='0' h='1' v='2' d='3'/><cl i='0' h='1' v='4' d='3'/>");
  for (const auto& [name, value] : std::map<std::string, std::string>{
           {"decoInfo", cipher::base64_encode(floor)},
           {"foodInfo",
            cipher::base64_encode("<fi><o c='0' i='0' q='900' f='1'/><o c='1' i='0' q='900' f='2'/></fi>")},
           {"sizeIndex", "24"},
           {"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + repaired + "</upgradeInfo>")},
           {"done.frMissionCnt", "500"},
           {"done.frWarCnt", "50"},
           {"truckItem1", "4"},
           {"socialLevel", "5"},
           {"neighboursSince", monthAgo},
           {"neighboursAt", monthAgo}})
    riches[name] = value;
  riches.erase("cafe.decoInfo");  // the server furnishes it
  return riches;
}
