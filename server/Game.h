#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "server/Player.h"
#include "server/PlayersTime.h"
#include "server/Refusal.h"
#include "server/Store.h"

namespace server {

class Answer;
class Request;
struct KnownFiles;
struct Row;

struct GameSettings {
  std::string data;               // the players' SQLite file
  std::string folder;             // this server's own readable files
  std::string assets;             // the game's data files, which name most prices
  std::string defaultKey;         // signs what is said before there is a session
  std::string storeKey;           // signs the receipts of the phone's store; empty where there is none
  std::function<double()> clock;  // seconds since 1970
  // Seconds that no setting of the clock changes. Without it, all leaps of the clock are time that passes.
  std::function<double()> uptime = nullptr;
  std::int64_t firstPlayer = 0;  // for tests: counts new players from there, instead of drawing their numbers
  std::shared_ptr<KnownFiles> files = nullptr;  // read at the start, unless another server has (Catalogue.h)
};

// The game server without its sockets: takes a request document, gives the answer document.
class Game {
 public:
  explicit Game(GameSettings settings);

  struct Reply {
    std::string document;
    std::string note;      // for the log: which request it was and what came of it, none of its values
    bool isWrong = false;  // the server is at fault, or the game that asked
  };
  // A result to refuse it with can be given, for tests.
  Reply answer(const Request& request, std::optional<int> refusal = {});

  // For the rows' functions.
  Store& store() { return m_store; }
  // The moment of the request. It never goes back.
  std::int64_t now() const { return static_cast<std::int64_t>(m_time.now()); }
  const GameSettings& settings() const { return m_settings; }
  const Player::Values& starter() const { return m_starter; }
  const Player::Values& cafeStarter() const { return m_cafeStarter; }  // without "cafe." in front
  // Into the mailbox of somebody who may be the one that asks: it gets there once the request is done.
  void post(std::int64_t receiver, const rules::Amount& amount, const Text& message);
  // What goes on by itself among clubs and neighbours keeps nobody from playing: when it fails, nothing of it
  // stays, and the log says why.
  void attempt(const std::function<void()>& part);
  // Tells the record when its player was last there, which the file may not know yet.
  void recallPresence(Player& player) const;

 private:
  struct Parcel {
    std::int64_t receiver;
    rules::Amount amount;
    Text message;
  };
  struct Presence {
    std::int64_t heardAt, seenAt;  // as the record has them
  };

  void grant(const Row& row, const Request& request, Answer& answer);
  void save(const Player& player, std::int64_t heardBefore);
  void deliver();

  void readClock();
  void followWeek();

  // In this order: a slip in a file leaves no new file of players behind.
  GameSettings m_settings;
  Player::Values m_starter, m_cafeStarter;
  Store m_store;
  PlayersTime m_time;
  std::int64_t m_week = 0;  // of the contests, which the store has entered
  std::vector<Parcel> m_posted;
  std::map<std::int64_t, Presence> m_presence;  // of players who have only asked since they were saved
  std::string m_failed;                         // what the log hears of this request's attempts
};

}  // namespace server
