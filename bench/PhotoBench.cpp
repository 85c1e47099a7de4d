/*
 * Measures what big photos cost when friends come by on the map: the slowest frame and the growth
 * of peak memory. Album runs a real server on a thread of this process, with the same photo stored
 * for each player, and the game is pointed at its address. The friend list is then filled with
 * those players, and the map is scrolled in real time while photos arrive. As the server shares
 * the process, its memory is part of the result.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>
#include <random>
#include <thread>

#include "bench/FullRestaurant.h"
#include "engine/draw/Canvas.h"
#include "engine/input/Input.h"
#include "network/Constants.h"
#include "network/QtHttpQueue.h"
#include "server/Server.h"
#include "server/Store.h"
#include "social/FriendMap.h"
#include "tests/engine/Encoded.h"

namespace {

constexpr int FRIENDS = 30;

// 389 KB that unfold into 400 MB: as many pixels as a photo may have, of 16 bits a channel.
std::string largestPng() {
  // 7071 * 7071 is 49,999,041 pixels. At 8 bytes each, for four channels of two bytes, a row has
  // 56,568 bytes.
  constexpr int side = 7071;
  const std::string row(std::size_t{side} * 8, '\0');
  return engine::png(side, side, {.bits = 16}, [&](int) { return row; });
}

// 12 million pixels, in some megabytes.
std::string phonesJpeg() {
  constexpr int width = 4000;
  constexpr int height = 3000;
  std::minstd_rand chance;
  return engine::jpeg(width, height, {}, [&](int y) {
    std::string row(std::size_t{width} * 3, '\0');
    // The pattern gives at most 229 and the noise at most 24, so the sum of 253 fits a byte. The
    // noise keeps the file from shrinking to little, and as the generator has its default seed,
    // each run gets the same picture.
    for (int i = 0; i < std::ssize(row); ++i)
      row[i] = static_cast<char>((i / 30 + y / 20 * (i % 3)) % 230 + chance() % 25);
    return row;
  });
}

// A game server on which thirty players have that photo.
class Album {
 public:
  explicit Album(const std::string& photo) {
    std::filesystem::remove(m_file);
    {
      // The block closes this store before the server opens the same file.
      server::Store store(m_file);
      for (int i = 0; i < FRIENDS; ++i) {
        server::Player player(store.create(), {{"photo", "1"}});
        store.save(player);
        store.savePhoto(player.id(), photo);
        players.push_back(static_cast<int>(player.id()));
      }
    }
    server::ServerSettings settings;
    // With port 0 the system picks a free one; address() asks the server which it became.
    settings.port = 0;
    settings.game.data = m_file;
    settings.game.folder = SOURCE_DIR + "/server";
    settings.game.assets = SOURCE_DIR + "/assets";
    settings.log = [](const std::string&) {};
    m_server = std::make_unique<server::Server>(std::move(settings));
    m_thread = std::thread([this] { m_server->run(); });
  }
  ~Album() {
    // run() has to return before the thread can be joined, and the file goes once nobody serves
    // from it.
    m_server->stop();
    m_thread.join();
    std::filesystem::remove(m_file);
  }
  Album(const Album&) = delete;
  Album& operator=(const Album&) = delete;

  std::string address() const {
    return "http://127.0.0.1:" + std::to_string(m_server->port()) + "/RA2Roderu/";
  }

  std::vector<int> players;

 private:
  const std::string m_file = std::filesystem::temp_directory_path() / "album-bench.db";
  std::unique_ptr<server::Server> m_server;
  std::thread m_thread;
};

double mostMegabytes() {
  std::ifstream status("/proc/self/status");
  // VmHWM is the peak of resident memory in units of 1024 bytes: 100,000 there gives 102.4 MB
  // here. Without such a line the result is 0.
  for (std::string line; std::getline(status, line);)
    if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) * 1024 / 1e6;
  return 0;
}

// Thirty friends with photos come by on the map, in a window that has 50 ms for each frame.
void friendsPhotos(benchmark::State& state, std::string (*photo)()) {
  mallopt(M_ARENA_MAX, 2);  // as in the program
  const std::string bytes = photo();
  const Album album(bytes);
  // Gives back what making the photo and the album has freed, so that it doesn't hide later
  // growth.
  malloc_trim(0);
  FullRestaurant restaurant;
  engine::Host& host = restaurant.host;
  restaurant.game->constants->setUrl(album.address().c_str());
  FriendMap* map = openPopup<FriendMap>();
  host.http().reset();
  QtHttpQueue::getInstance()->Init();
  for (const int player : album.players) {
    const auto& one = restaurant.game->friendManager->friendList.emplace_back(engine::make<FriendInfo>());
    one->userId = player;
    one->photo = true;
    one->profile = 1;
  }
  host.picture();
  // Writing 5 sets the peak back to the present use. The stream is closed at the end of this
  // statement, so it has happened before the next line reads the peak.
  std::ofstream("/proc/self/clear_refs") << 5;
  const double before = mostMegabytes();
  double slowest = 0;
  for (auto _ : state) {
    map->onGetFriendListCompleted();
    for (int frame = 0; frame < 600; ++frame) {
      const auto start = std::chrono::steady_clock::now();
      // A stroke of twenty frames from 900 to 140. The 600 frames make thirty strokes in at least
      // 30 s.
      const engine::Vec2 finger{900.0F - 40.0F * static_cast<float>(frame % 20), 300};
      if (frame % 20 == 0) host.input().fingerDown(0, finger);
      host.input().fingerMoved(0, finger);
      if (frame % 20 == 19) host.input().fingerUp(0, finger);
      restaurant.step(1);
      benchmark::DoNotOptimize(host.picture());
      const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
      slowest = std::max(slowest, taken.count());
      // Waits for the rest of the 50 ms, or not at all if the frame took longer. The wait isn't
      // part of slowestMs.
      std::this_thread::sleep_until(start + std::chrono::milliseconds(50));
    }
  }
  state.counters["KB"] = static_cast<double>(bytes.size()) / 1000;
  state.counters["slowestMs"] = slowest;
  state.counters["moreMB"] = mostMegabytes() - before;
}
BENCHMARK_CAPTURE(friendsPhotos, png, largestPng)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(friendsPhotos, jpeg, phonesJpeg)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
