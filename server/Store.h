#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "server/Club.h"
#include "server/Descriptor.h"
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
  enum Use { BESIDE_OTHERS, AS_ONLY_SERVER };
  // A server knows more than stands here. When another one works with this file, the second throws and leaves
  // it as it is.
  explicit Store(const std::string& path, Use use = BESIDE_OTHERS);

  // Everything between here and `commit` is on disk together or not at all. Within another one it is a part
  // that is taken back alone.
  class Transaction {
   public:
    explicit Transaction(Store& store);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    void commit();

   private:
    Store& m_store;
    bool m_isPart;
    bool m_open = true;
  };

  std::int64_t create();
  bool create(std::int64_t number);  // false when somebody has it, or has had it
  Player load(std::int64_t id);      // without values when there is no such player
  void save(const Player& player);
  // Nothing stays of the player but their deeds and the number, which nobody else gets.
  void erase(std::int64_t player);
  std::vector<std::int64_t> everyNumber();                        // that a player has, or has had
  std::string value(std::int64_t player, std::string_view name);  // one alone
  std::vector<std::int64_t> playersWith(std::string_view name, std::string_view value);
  std::map<std::string, std::int64_t> playersBy(std::string_view name);  // whose values all differ
  // Of all players who have one, and nothing but 0 in the other.
  std::map<std::int64_t, std::int64_t> numbers(std::string_view name, std::string_view without);
  // Other numbers of all players whose first one is that, by name; none below 1.
  using Numbers = std::map<std::string, std::map<std::int64_t, std::int64_t>>;
  Numbers numbersAt(std::string_view name, std::int64_t number, const std::vector<std::string>& others);
  std::int64_t highest(std::string_view name);
  std::int64_t lowest(std::string_view name);  // 0 when nobody has one
  // Whose number lies between these two, or is one of them; so many at most, or all of them.
  std::vector<std::int64_t> playersBetween(std::string_view name, std::int64_t least, std::int64_t most,
                                           std::int64_t count = -1);
  // The players with the highest numbers, the best first.
  std::vector<std::int64_t> best(std::string_view name, std::int64_t most);

  // --- By how many days time is ahead of the machine's clock, see PlayersTime
  std::int64_t daysAhead();
  void setDaysAhead(std::int64_t days);

  // --- The week of the contests that has begun last; 0 in a file that doesn't know yet
  std::int64_t week();
  void setWeek(std::int64_t week);

  // --- Data files as they were, see Catalogue.h
  std::int64_t keepFile(std::string_view text);  // answers its number, the same for the same text
  std::string keptFile(std::int64_t number);

  // --- Photos, as they were sent; empty when there is none
  void savePhoto(std::int64_t player, std::string_view picture);
  std::string photoOf(std::int64_t player);

  // --- What players do for each other
  std::int64_t add(const Deed& deed);  // answers its number
  void remove(const Deed& deed);
  void removeOf(std::int64_t player, int kind);  // theirs, and those for them
  // Two hundred at most, because somebody waits for it. Who comes each day leaves fewer of a kind.
  void removeBefore(int kind, std::int64_t at);
  std::vector<Deed> deedsOf(std::int64_t player);  // and what others have done for them, in their order

  // --- Guest books
  std::int64_t add(const Note& note);  // answers its number
  void removeNote(std::int64_t id);
  void removeNotesBefore(int kind, std::int64_t at);  // two hundred at most, too
  // Somebody finds it improper. It stands in the file for whoever runs the server.
  void reportNote(std::int64_t id);
  std::optional<Note> note(std::int64_t id);
  std::vector<Note> notesFor(std::int64_t player, int kind);  // the latest first
  // How many each writer has left there since that one.
  std::map<std::int64_t, std::int64_t> notesSince(std::int64_t note, std::int64_t player, int kind);
  std::int64_t nextNote();  // a number that no other note has or gets

  // --- Clubs
  void save(Club& club);  // a new one gets its number
  void removeClub(std::int64_t id);
  std::optional<Club> club(std::int64_t id);
  std::vector<Club> clubs();
  // Where a player is a member, or waits to be let in.
  std::optional<Club> clubOf(std::int64_t player);
  // Who has a value of that name, and neither belongs to a club nor waits for one.
  std::vector<std::int64_t> withoutClub(std::string_view name);
  // Where nobody else is, or waits to be let in.
  std::vector<Club> clubsOnlyOf(std::string_view name);

  std::int64_t add(const ClubLine& line);  // answers its number
  void removeLine(std::int64_t id);
  void removeLinesBefore(std::int64_t club, std::int64_t at);
  std::optional<ClubLine> line(std::int64_t id);
  // The latest first: all after that one, or a page of those before it.
  std::vector<ClubLine> linesAfter(std::int64_t club, std::int64_t line);
  std::vector<ClubLine> linesBefore(std::int64_t club, std::int64_t line, bool isTalk, std::int64_t most);

 private:
  struct Close {
    void operator()(sqlite3* database) const;
  };
  void keepOthersOut();
  void run(const char* command);
  void setUpSearch();

  Descriptor m_lock;  // of the one server
  std::unique_ptr<sqlite3, Close> m_database;
};

}  // namespace server
