// Kills game and server at any moment of a busy evening, while some answers are late, cut or refused, and
// looks at each return what has been lost.
//
//   build/release/kill_test [ROUNDS] [SEED]
//
// Each round kills the server once and the game once.

#include <fcntl.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>
#include <thread>

#include "Classes/AppDelegate.h"
#include "Kelpmoor.h"
#include "app/FrameLoop.h"
#include "app/LocalServer.h"
#include "app/Options.h"
#include "app/ScriptPlayer.h"
#include "app/Text.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "network/QtHttpQueue.h"
#include "shop/BubblePopup.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tests/Folders.h"
#include "tests/play/Cook.h"
#include "user/UserManager.h"

namespace {

constexpr int FRAMES_A_SECOND = 20;
constexpr int MOST_SECONDS_LOST = 180;
// A save's own answer may be refused, and then what came while it was on its way is lost with it.
constexpr int ON_THE_WAY = 5;

// What has been seen, in a file that the game and its killer share: it holds every frame until the last.
struct Journal {
  double now;     // the game's clock
  double earned;  // by the restaurant since it was opened, as the player saw it
  double exp;
  int cookings;
  int openings;
  int frames;                                                               // without an open screen
  std::array<double, (MOST_SECONDS_LOST + 60) * FRAMES_A_SECOND> earnedAt;  // after each of the last ones
  double mostGoldLost;
  int mostFramesLost;
  double start;  // what the restaurant was worth when it was opened
  double stock;  // its dishes alone
  char trouble[300];

  double& at(int frame) { return earnedAt[frame % earnedAt.size()]; }
};

Journal& openJournal(const std::string& folder) {
  const int file = open((folder + "/journal").c_str(), O_RDWR | O_CREAT, 0600);
  if (file < 0 || ftruncate(file, sizeof(Journal)) != 0) throw std::runtime_error("no journal");
  void* memory = mmap(nullptr, sizeof(Journal), PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
  close(file);
  if (memory == MAP_FAILED) throw std::runtime_error("no journal");
  return *static_cast<Journal*>(memory);
}

// --- The game ---

class Witness : public app::FrameLoop {
 public:
  Witness(engine::Host& host, Journal& journal, bool isRefused)
      : FrameLoop(host), m_journal(journal), m_isRefused(isRefused) {}

 private:
  void frame() override {
    FrameLoop::frame();
    m_journal.now = host().clock().now();
    if (host().hasEnded() || !m_kelpmoor->myShop) return;
    if (m_restaurant != m_kelpmoor->myShop) compare();
    m_restaurant = m_kelpmoor->myShop;
    m_isRestart = true;
    note();
  }

  // Without the ramen's cost.
  double earned() const { return Cook::gold() + Cook::cookings() * Cook::COST; }
  static double exp() { return player().level * 1e6 + player().exp; }

  void note() {
    m_journal.earned = earned();
    m_journal.exp = std::max(m_journal.exp, exp());
    m_journal.cookings = Cook::cookings();
    const bool isScreenOpen = m_kelpmoor->isBackKeyObject() || openedPopup<BubblePopup>() ||
                              ownRestaurant()->isBusy() || m_kelpmoor->isSpinnerEnabled();
    if (!isScreenOpen) ++m_journal.frames;
    m_journal.at(m_journal.frames) = m_journal.earned;
  }

  // The restaurant has just opened: what does the server know of the time before?
  void compare() {
    if (m_journal.openings++ == 0) {
      m_journal.start = Cook::worth();
      m_journal.stock = Cook::worth() - Cook::gold();
      m_journal.earnedAt.fill(earned());
      return;
    }
    if (Cook::cookings() < m_journal.cookings)
      complain("a dish has gone", m_journal.cookings, Cook::cookings());
    if (exp() < m_journal.exp) complain("experience has gone", m_journal.exp, exp());
    const int sales = Cook::cookings() * Cook::PORTIONS * Cook::PRICE;
    const double least = m_journal.start + sales - Cook::cookings() * Cook::COST;
    if (Cook::worth() < least) complain("something has gone", least, Cook::worth());
    // Guests tip for each dish.
    if (Cook::worth() > least + (sales + m_journal.stock) * 0.15)
      complain("something came from nowhere", least, Cook::worth());

    // The game has started again by itself, after an error.
    if (m_isRestart && !m_isRefused && earned() < m_journal.earned)
      complain("a restart has lost something", m_journal.earned, earned());

    int lost = 0;
    const int kept = static_cast<int>(m_journal.earnedAt.size());
    while (lost < kept && m_journal.at(m_journal.frames + kept - lost) > earned()) ++lost;
    if (lost > (MOST_SECONDS_LOST + ON_THE_WAY) * FRAMES_A_SECOND)
      complain("too much was lost", m_journal.earned, earned());
    m_journal.mostFramesLost = std::max(m_journal.mostFramesLost, lost);
    m_journal.mostGoldLost = std::max(m_journal.mostGoldLost, m_journal.earned - earned());
    m_journal.earnedAt.fill(earned());
  }

  void complain(const char* what, double before, double now) {
    if (m_journal.trouble[0]) return;
    std::snprintf(m_journal.trouble, sizeof m_journal.trouble, "opening %d: %s: %.0f before, %.0f now",
                  m_journal.openings, what, before, now);
  }

  Journal& m_journal;
  const bool m_isRefused;  // now and then
  bool m_isRestart = false;
  engine::Weak<MyShop> m_restaurant;
};

constexpr const char* FIRST_START = R"(
  wait btnStart
  press btnStart
  press btnGuest
  press btnConfirm
  press btnAgree1
  press btnAgree2
  press btnAgree
  wait labelShopName
  tap 860 460
  type "Mina"
  press btnConfirm
  wait btnCancel
  press btnConfirm
  press btnConfirm
  wait myShop 20
  frames 20)";

enum Role { FIRST, BUSY, LAST };

// The first one registers and the last one only looks; both end by themselves.
int play(const std::string& folder, Role role, unsigned seed) {
  Journal& journal = openJournal(folder);
  std::vector<std::string> arguments{"--data", folder + "/server.db", "--files", folder + "/files",
                                     "--game-time"};
  const bool isRefused = role == BUSY && seed % 2 == 0;
  std::vector<std::string> faults;
  if (role == BUSY) faults = {"cut any /37", "late any 2 /83"};
  if (isRefused) faults.emplace_back("refuse any 7103 /61");
  for (const std::string& fault : faults) arguments.insert(arguments.end(), {"--fault", fault});
  app::LocalServer server(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "gameserver",
                          arguments);

  engine::HostOptions options;
  options.assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"};
  options.profile = folder;
  options.device = app::readDevice(SOURCE_DIR + "/assets/device.txt");
  options.device["lang"] = "en";
  options.device["server"] = server.url();
  engine::Host host(options);
  host.clock().set(journal.now > 0 ? journal.now : 1'800'000'000);
  host.random().seed(seed);
  Witness frames(host, journal, isRefused);
  frames.setServer(&server);
  host.launch(std::make_unique<AppDelegate>());

  std::ofstream nowhere;
  app::ScriptPlayer player(frames, nowhere);
  if (role != BUSY) {
    const auto failure = player.play(role == FIRST ? FIRST_START : "wait myShop 20\nframes 20");
    if (failure) std::cerr << *failure << "\n";
    return failure ? 1 : 0;
  }
  // Too short for an answer that is late, in the little time that the game has.
  QtHttpQueue::getInstance()->answerSeconds = 1;
  const Cook cook([&](const std::string& line) { return !player.play(line); });
  std::mt19937 random(seed);
  while (!host.hasEnded()) {
    cook.goOn();
    // Now and then the guests have five minutes for themselves.
    const unsigned longest = random() % 8 == 0 ? 6000 : 600;
    if (!host.hasEnded()) player.play("frames " + std::to_string(random() % longest));
  }
  return 0;
}

// --- The killer ---

pid_t start(const std::string& folder, Role role, unsigned seed) {
  const pid_t process = fork();
  if (process != 0) return process;
  const std::string roleText = std::to_string(role);
  const std::string seedText = std::to_string(seed);
  execl("/proc/self/exe", "kill_test", "--play", folder.c_str(), roleText.c_str(), seedText.c_str(), nullptr);
  _exit(127);
}

bool endsWell(pid_t process) {
  int status = 0;
  waitpid(process, &status, 0);
  return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}

// The server is the game's only child.
bool killServer(pid_t game) {
  const std::string id = std::to_string(game);
  pid_t server = 0;
  if (!(std::ifstream("/proc/" + id + "/task/" + id + "/children") >> server)) return false;
  return kill(server, SIGKILL) == 0;
}

int killAll(int rounds, unsigned seed) {
  const std::string folder = makeFolder("kill");
  std::filesystem::copy(serverFiles(), folder + "/files", std::filesystem::copy_options::recursive);
  Journal& journal = openJournal(folder);
  std::mt19937 random(seed);
  const auto passSomeTime = [&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(std::uniform_int_distribution(0, 1500)(random)));
  };

  bool isFine = endsWell(start(folder, FIRST, seed));
  int games = 0;
  int servers = 0;
  for (int round = 1; isFine && round <= rounds && !journal.trouble[0]; ++round) {
    const pid_t game = start(folder, BUSY, seed + round);
    passSomeTime();
    servers += killServer(game);
    passSomeTime();
    games += kill(game, SIGKILL) == 0;
    waitpid(game, nullptr, 0);
  }
  isFine = isFine && endsWell(start(folder, LAST, seed)) && !journal.trouble[0];
  std::cout << "seed " << seed << ": " << games << " games and " << servers << " servers killed, "
            << journal.openings << " returns after " << journal.cookings << " dishes; lost at most "
            << journal.mostGoldLost << " gold, from " << journal.mostFramesLost / FRAMES_A_SECOND << " s\n";
  if (journal.trouble[0]) std::cout << journal.trouble << "\n";
  if (isFine) {
    std::filesystem::remove_all(folder);
  } else {
    std::cout << "the files are in " << folder << "\n";
  }
  return isFine ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
  const std::vector<std::string> words(arguments + 1, arguments + count);
  if (words.size() == 4 && words[0] == "--play")
    return play(words[1], static_cast<Role>(std::stoi(words[2])), std::stoul(words[3]));
  const std::optional<int> rounds = words.empty() ? 100 : app::toNumber<int>(words[0]);
  const std::optional<unsigned> seed =
      words.size() < 2 ? std::random_device()() % 10000 : app::toNumber<unsigned>(words[1]);
  if (rounds && seed && words.size() <= 2) return killAll(*rounds, *seed);
  std::cerr << "Usage: kill_test [ROUNDS] [SEED]\n";
  return 2;
}
