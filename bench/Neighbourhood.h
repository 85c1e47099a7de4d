#pragma once

#include <filesystem>
#include <string>

#include "server/Game.h"
#include "server/Request.h"
#include "server/requests/Friendship.h"
#include "server/requests/Neighbours.h"
#include "tests/Folders.h"

// The game server without its sockets: a player with all the friends that there is room for, whom it plays.
class Neighbourhood {
 public:
  static constexpr int MOST_FRIENDS = 100;

  Neighbourhood() {
    std::filesystem::remove(m_file);
    server::Game game(settings());
    game.answer(server::Request(""));  // it looks at its clock
    server::Store& store = game.store();
    server::Store::Transaction transaction(store);
    player = newPlayer(game);
    server::moveNeighboursIn(game);
    server::Friends friends(game, player);
    for (const std::int64_t other : store.best("level", MOST_FRIENDS)) {
      friends.note(server::ASKED, player, other, game.now());
      friends.note(server::ASKED, other, player, game.now());
    }
    largest = store.load(store.best("level", 1).front());
    transaction.commit();
    std::filesystem::rename(m_file, m_file + ".before");
  }
  ~Neighbourhood() {
    for (const char* ending : {"", ".before"}) std::filesystem::remove(m_file + ending);
  }
  Neighbourhood(const Neighbourhood&) = delete;
  Neighbourhood& operator=(const Neighbourhood&) = delete;

  server::GameSettings settings() const {
    return {.data = m_file,
            .folder = SOURCE_DIR + "/server",
            .assets = SOURCE_DIR + "/assets",
            .defaultKey = "Kelpmoor",
            .storeKey = {},
            .clock = [this] { return static_cast<double>(now); }};
  }
  // For the next game on these settings nothing has happened yet.
  void beginAnew() const {
    std::filesystem::copy_file(m_file + ".before", m_file, std::filesystem::copy_options::overwrite_existing);
  }

  std::int64_t player = 0;
  server::Player largest;  // who has got furthest, with the largest restaurant
  std::int64_t now = 1'800'000'000;

 private:
  static std::int64_t newPlayer(server::Game& game) {
    server::Player made(game.store().create(), {});
    for (const auto& [name, value] : game.starter()) made.set(name, value);
    made.set("maxFriend", MOST_FRIENDS);
    made.set("neighboursSince", game.now());
    made.set("neighboursAt", game.now());
    game.store().save(made);
    return made.id();
  }

  const std::string m_file = (std::filesystem::temp_directory_path() / "neighbourhood.db").string();
};
