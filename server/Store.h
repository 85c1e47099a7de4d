#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "server/Player.h"
#include "server/Refusal.h"

struct sqlite3;

namespace server {

// The players' file can't be read or written. Says which file it is, and why.
class StoreError : public std::runtime_error {
 public:
  explicit StoreError(Text text) : std::runtime_error(text.english), m_text(std::move(text)) {}
  const Text& text() const { return m_text; }

 private:
  Text m_text;
};

// What one player has done for another, or wants of them.
struct Deed {
  std::int64_t id = 0;  // a later one has a higher number
  int kind = 0;         // requests/Friendship.h names them
  std::int64_t from = 0, to = 0;
  std::int64_t at = 0;
};

// What somebody has left in a player's guest book.
struct Note {
  std::int64_t id = 0;  // a later one has a higher number
  int kind = 0;         // requests/Notes.h names them
  std::int64_t from = 0, to = 0;
  std::int64_t at = 0;
  Text text;
};

// All players in one SQLite file that only its owner may read, because sessions and sign-in ids stand in it.
// Throws StoreError when the file can't be used.
class Store {
 public:
  explicit Store(const std::string& path);

  // Everything between here and `commit` is on disk together or not at all.
  class Transaction {
   public:
    explicit Transaction(Store& store);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    void commit();

   private:
    Store& m_store;
    bool m_open = true;
  };

  std::int64_t create();
  Player load(std::int64_t id);  // without values when there is no such player
  void save(const Player& player);
  std::vector<std::int64_t> playersWith(std::string_view name, std::string_view value);
  std::int64_t highest(std::string_view name);
  // Whose number lies between these two, or is one of them.
  std::vector<std::int64_t> playersBetween(std::string_view name, std::int64_t least, std::int64_t most);
  // The players with the highest numbers, the best first.
  std::vector<std::int64_t> best(std::string_view name, std::int64_t most);

  // --- What players do for each other
  std::int64_t add(const Deed& deed);  // answers its number
  void remove(const Deed& deed);
  void removeBefore(int kind, std::int64_t at);
  std::vector<Deed> deedsOf(std::int64_t player);  // and what others have done for them, in their order

  // --- Guest books
  std::int64_t add(const Note& note);  // answers its number
  void removeNote(std::int64_t id);
  void removeNotesBefore(int kind, std::int64_t at);
  // Somebody finds it improper. It stands in the file for whoever runs the server.
  void reportNote(std::int64_t id);
  std::optional<Note> note(std::int64_t id);
  std::vector<Note> notesFor(std::int64_t player, int kind);  // the latest first

 private:
  struct Close {
    void operator()(sqlite3* database) const;
  };
  void run(const char* command);

  std::unique_ptr<sqlite3, Close> m_database;
};

}  // namespace server
