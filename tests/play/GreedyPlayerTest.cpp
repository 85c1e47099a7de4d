#include <chrono>

#include "franchise/FrInfo.h"
#include "network/Constants.h"
#include "network/QtHttpQueue.h"
#include "rules/Clubs.h"
#include "server/Club.h"
#include "server/HttpServer.h"
#include "tests/play/greedy/Greed.h"
#include "tests/play/random/WholeGame.h"
#include "tests/server/Wire.h"

namespace {

// Whoever can sign requests can sign anything. Here a greedy player listens to an honest one, and tries on a
// copy of the server's data what else could have been said: it never makes them richer than honest play.
//
//   tools/greed 30
//
// looks for half an hour with ten honest players, and tells how many lies that were.
class GreedyPlayerTest : public WholeGame {
 protected:
  GreedyPlayerTest()
      : m_ear(0, [this](const server::HttpRequest& request) { return passOn(request); }),
        m_listening([this] { m_ear.run(); }) {}
  ~GreedyPlayerTest() override {
    endGame();
    m_ear.stop();
    m_listening.join();
  }

  // From now on the game asks here, and waits as long as it takes to tell all lies about what it says.
  void beHeard() {
    QtHttpQueue::getInstance()->answerSeconds = 600;
    m_kelpmoor->constants->moveTo("http://127.0.0.1:" + std::to_string(m_ear.port()) + REQUESTS, "");
  }
  void act() override {
    beHeard();
    WholeGame::act();
  }

  // What takes days, and comes too seldom by itself: midnight, and the end of a club's missions.
  void foundClub() {
    openAfter(0);
    play(
        "press btnOpen\nframes 10\npress btnDetail\nwait btnHome\nframes 10\npress btnHome\nwait btnCash\n"
        "frames 5\ntap 630 560\ntype \"Owls\"\ntap 630 474\ntype \"Hello!\"\npress btnPlusCnt\npress "
        "btnCash\nwait btnLeave");
    server::Store store(playersFile());
    server::Club club = store.club(m_kelpmoor->userManager->frInfo->frId).value();
    const auto end = static_cast<std::int64_t>(host->clock().now()) - 3600;
    club.missions.push_back({.id = ++club.runs,
                             .mission = rules::CLEAN_UPS,
                             .began = end - rules::MISSION_TIMES[0],
                             .ends = end,
                             .endsSoon = true,
                             .isOver = true,
                             .scores = {{.player = 1, .score = 100}}});
    club.sales.push_back({.id = ++club.runs,
                          .began = end - rules::SALES_MISSION_TIMES[0],
                          .ends = end,
                          .endsSoon = true,
                          .isOver = true,
                          .scores = {{.player = 1, .sold = {9000}}}});
    store.save(club);
    leave();
  }
  void claimForClub() {
    openAfter(0);
    beHeard();
    playFile("club_reward.play");
    play("press btnWar\nwait btnReward\nframes 5\npress btnReward\nframes 100");
    host->clock().set(player().tomorrow + 1);
    play("frames 20");
    leave();
  }

  void listen() {
    server::GameSettings settings;
    settings.folder = serverFolder;
    settings.assets = SOURCE_DIR + "/assets";
    settings.defaultKey = device["defaultKey"];
    settings.storeKey = device["storeKey"];
    m_greed = std::make_unique<Greed>(
        settings, playersFile(), static_cast<unsigned>(setting("SEED", GetParam())), setting("LIES", 120));
  }
  const Greed& greed() const { return *m_greed; }

 private:
  server::HttpAnswer passOn(const server::HttpRequest& request) {
    if (m_greed) m_greed->hear(request.body, request.date);
    char date[64];
    std::strftime(date, sizeof date, "Date: %a, %d %b %Y %H:%M:%S GMT\r\n", std::gmtime(&request.date));
    const int port = std::stoi(device["server"].substr(device["server"].rfind(':') + 1));
    const Page page = post(port, request.path + "?" + request.query, request.body, date);
    return {.status = page.status, .body = page.body};
  }

  static constexpr const char* REQUESTS = "/RA2Roderu/request.jsp";
  std::unique_ptr<Greed> m_greed;
  server::HttpServer m_ear;
  std::thread m_listening;
};

TEST_P(GreedyPlayerTest, GainsNothing) {
  using Time = std::chrono::steady_clock;
  const auto end = Time::now() + std::chrono::seconds(setting("SECONDS_OF_GREED", 30));
  const engine::LogLines log;
  begin(allRiches(now));
  startGame();
  playFile("second_layout.play");
  leave();
  hireForCafe();
  foundClub();
  listen();
  claimForClub();
  openAfter(0);
  while (Time::now() < end && !HasFatalFailure()) {
    playFor(0.01);
    leave();
    changeRecord(playersFile(), 1, money());
    openAfter(0);
  }
  for (const std::string& gain : greed().gains()) ADD_FAILURE() << gain;
  std::cout << greed().told() << " lies about";
  for (const auto& [opcode, times] : greed().heard()) std::cout << " " << opcode << "x" << times;
  std::cout << "\n";
  if (std::getenv("SECONDS_OF_GREED")) std::cout << "never granted in all that time:\n" << neverGranted();
}

INSTANTIATE_TEST_SUITE_P(Seeds, GreedyPlayerTest, testing::Values(1));

}  // namespace
