/*
 * Keeps players with their named values, photos, deeds, notes and clubs in an SQLite file. A
 * `Statement` binds values in order, steps through the rows and throws when SQLite reports an
 * error; a `Search` does the same over the view `searched`, which holds just the names that the
 * index covers. The constructor creates and opens the file, takes the lock if asked, and sets up
 * the tables before the index and the view that rest on them. Methods that need several commands
 * open no transaction of their own, so a caller who wants all or nothing puts a `Transaction`
 * around them.
 */
#include "server/Store.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <iostream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>

namespace server {
namespace {

// Runs at each opening, so every command has to do nothing where its table or index exists. For
// the same reason a column added here doesn't reach a file that has the table already.
// AUTOINCREMENT keeps the number of a removed row from being given out again, which `nextNote`
// relies on.
constexpr const char* SET_UP = R"(
  PRAGMA synchronous = FULL;
  CREATE TABLE IF NOT EXISTS player (id INTEGER PRIMARY KEY AUTOINCREMENT);
  CREATE TABLE IF NOT EXISTS value (
    player INTEGER NOT NULL REFERENCES player (id),
    name TEXT NOT NULL,
    value TEXT NOT NULL,
    PRIMARY KEY (player, name)
  ) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS photo (player INTEGER PRIMARY KEY REFERENCES player (id), picture BLOB NOT NULL);
  CREATE TABLE IF NOT EXISTS deed (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    kind INTEGER NOT NULL,
    player INTEGER NOT NULL REFERENCES player (id),
    other INTEGER NOT NULL REFERENCES player (id),
    at INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS deed_by_player ON deed (player);
  CREATE INDEX IF NOT EXISTS deed_by_other ON deed (other);
  CREATE INDEX IF NOT EXISTS deed_by_age ON deed (kind, at);
  CREATE TABLE IF NOT EXISTS note (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    kind INTEGER NOT NULL,
    player INTEGER NOT NULL REFERENCES player (id),
    other INTEGER NOT NULL REFERENCES player (id),
    at INTEGER NOT NULL,
    korean TEXT NOT NULL,
    english TEXT NOT NULL,
    reports INTEGER NOT NULL DEFAULT 0
  );
  CREATE INDEX IF NOT EXISTS note_by_other ON note (other, kind);
  CREATE INDEX IF NOT EXISTS note_by_player ON note (player);
  CREATE INDEX IF NOT EXISTS note_by_age ON note (kind, at);
  CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, days_ahead INTEGER NOT NULL);
  CREATE TABLE IF NOT EXISTS contests (id INTEGER PRIMARY KEY, week INTEGER NOT NULL);
  CREATE TABLE IF NOT EXISTS data_file (id INTEGER PRIMARY KEY, text TEXT NOT NULL UNIQUE);
  CREATE TABLE IF NOT EXISTS club (id INTEGER PRIMARY KEY AUTOINCREMENT, text TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS club_player (
    player INTEGER PRIMARY KEY REFERENCES player (id),
    club INTEGER NOT NULL REFERENCES club (id)
  );
  CREATE INDEX IF NOT EXISTS club_player_by_club ON club_player (club);
  CREATE TABLE IF NOT EXISTS club_line (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    club INTEGER NOT NULL REFERENCES club (id),
    event INTEGER NOT NULL,
    talk INTEGER NOT NULL,
    player INTEGER NOT NULL,
    role INTEGER NOT NULL,
    at INTEGER NOT NULL,
    korean TEXT NOT NULL,
    english TEXT NOT NULL
  );
  CREATE INDEX IF NOT EXISTS club_line_by_tab ON club_line (club, talk);
)";

// By these, and by what players reach in a week, players are found. An index of all values would take a
// request to as many places of the file as it changes values.
constexpr std::string_view SEARCHED[] = {
    "accountCode",       "appleId",      "bestScore",   "cafe.bestScore", "cafe.rankingScore",
    "cafe.specialPoint", "contestClass", "contestWeek", "deletedAt",      "facebookId",
    "foodBankLevel",     "googleId",     "heardAt",     "importedBy",     "kakaoId",
    "last.contestClass", "level",        "likeCnt",     "neighbour",      "neighbourSince",
    "neighboursSince",   "nickName",     "nickName2",   "rankingScore",   "shopNumber",
    "socialLevel",       "specialPoint"};
constexpr std::string_view OF_A_WEEK = "weekly";

bool isSearched(std::string_view name) {
  // Has to agree with the condition in `whereSearched`. A name that passes here but not there
  // would find no rows, as if no player had it.
  return std::ranges::find(SEARCHED, name) != std::end(SEARCHED) || name.find(OF_A_WEEK) != name.npos;
}

std::string whereSearched() {
  // GLOB minds upper and lower case, as `find` does in `isSearched`. The list starts with one
  // entry, so that each name after it can bring its own comma.
  std::string condition = " WHERE name GLOB '*" + std::string(OF_A_WEEK) + "*' OR name IN (''";
  for (const std::string_view name : SEARCHED) condition += ", '" + std::string(name) + "'";
  return condition + ")";
}

// For another program to let go of the file, in milliseconds.
constexpr int PATIENCE = 2000;

struct Reason {
  int code;
  const char* korean;
  const char* english;
};

constexpr const char* NOT_WRITABLE_KOREAN = "파일이나 폴더에 쓸 수 없습니다.";
constexpr const char* NOT_WRITABLE = "The file or its folder can't be written.";
constexpr const char* DAMAGED_KOREAN = "파일이 손상되었습니다.";
constexpr const char* DAMAGED = "The file is damaged.";

// Primary result codes only; `fail` cuts a code down to that before it looks here.
constexpr Reason REASONS[] = {
    {SQLITE_FULL, "디스크가 가득 찼습니다.", "The disk is full."},
    {SQLITE_CANTOPEN, NOT_WRITABLE_KOREAN, NOT_WRITABLE},
    {SQLITE_READONLY, NOT_WRITABLE_KOREAN, NOT_WRITABLE},
    {SQLITE_PERM, NOT_WRITABLE_KOREAN, NOT_WRITABLE},
    {SQLITE_NOTADB, DAMAGED_KOREAN, DAMAGED},
    {SQLITE_CORRUPT, DAMAGED_KOREAN, DAMAGED},
    {SQLITE_BUSY, "다른 프로그램이 사용 중입니다.", "Another program is using it."},
    {SQLITE_PROTOCOL, "이 드라이브에서는 파일을 잠글 수 없습니다. --profile로 다른 폴더를 지정하세요.",
     "Files can't be locked on this drive. Name another folder with --profile."},
    {SQLITE_IOERR, "디스크에 오류가 있습니다.", "The disk has an error."},
};

[[noreturn]] void fail(const std::string& path, int code, const char* other) {
  // The low eight bits of an extended code are its primary one: 522 & 0xFF is 10, which is
  // SQLITE_IOERR. A code that isn't in the table gets the text `other` in both languages.
  const auto* reason = std::ranges::find(REASONS, code & 0xFF, &Reason::code);
  const bool isKnown = reason != std::end(REASONS);
  throw StoreError(
      {path + ": " + (isKnown ? reason->korean : other), path + ": " + (isKnown ? reason->english : other)});
}

Descriptor openLock(const std::string& path) {
  // A file of its own beside the database, made when missing. Its content doesn't matter, only who
  // holds a lock on it.
  return Descriptor(::open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR));
}

// Some network drives refuse every lock.
bool canLock(const std::string& path) {
  const Descriptor lock = openLock(path);
  struct flock wanted {};
  wanted.l_type = F_WRLCK;
  // F_GETLK only asks and takes nothing, and it succeeds even while somebody else holds a lock. So
  // a failure means that the drive has no locks. When the lock file can't be opened, nothing is
  // known, and the first code stands.
  return lock.get() < 0 || ::fcntl(lock.get(), F_GETLK, &wanted) == 0;
}

// SQLite takes a quota that is used up for a broken disk, and a drive without locks for another program.
int reasonOf(sqlite3* database, const std::string& path) {
  const int code = sqlite3_errcode(database);
  // The quota is looked at before the locks, since both can hide behind SQLITE_IOERR. Comparing
  // whole codes works because extended ones aren't switched on for this connection.
  if (code == SQLITE_IOERR && sqlite3_system_errno(database) == EDQUOT) return SQLITE_FULL;
  if ((code == SQLITE_IOERR || code == SQLITE_BUSY) && !canLock(path)) return SQLITE_PROTOCOL;
  return code;
}

[[noreturn]] void fail(sqlite3* database) {
  // The file is sound, but what should stand there contradicts the rest.
  if (sqlite3_errcode(database) == SQLITE_CONSTRAINT) throw std::logic_error(sqlite3_errmsg(database));
  const std::string path = sqlite3_db_filename(database, "main");
  fail(path, reasonOf(database, path), sqlite3_errmsg(database));
}

// One prepared command. Each `with` fills the next placeholder, counted from 1, so the calls have
// to follow the order in the text; a `?1` that occurs twice is filled once. `next` also has to be
// called for commands that give no rows, as it is what runs them. `number` and `text` read the row
// that the last `next` reached, with columns counted from 0.
class Statement {
 public:
  Statement(sqlite3* database, const char* text) : m_database(database) {
    // The destructor doesn't run when a constructor throws, but nothing leaks: SQLite leaves the
    // statement null when it can't prepare it.
    if (sqlite3_prepare_v2(database, text, -1, &m_statement, nullptr) != SQLITE_OK) fail(database);
  }
  ~Statement() { sqlite3_finalize(m_statement); }
  Statement(const Statement&) = delete;
  Statement& operator=(const Statement&) = delete;

  Statement& with(std::int64_t value) {
    sqlite3_bind_int64(m_statement, ++m_bound, value);
    return *this;
  }
  // The text has to outlive the statement.
  Statement& with(std::string_view value) {
    sqlite3_bind_text(m_statement, ++m_bound, value.data(), static_cast<int>(value.size()), SQLITE_STATIC);
    return *this;
  }
  bool next() {
    const int result = sqlite3_step(m_statement);
    // Every other result throws, so false can only mean that there are no more rows.
    if (result != SQLITE_ROW && result != SQLITE_DONE) fail(m_database);
    return result == SQLITE_ROW;
  }
  // For the next values.
  Statement& again() {
    sqlite3_reset(m_statement);
    // Resetting leaves the old values bound. Counting from 0 again makes the next `with` overwrite
    // the first one.
    m_bound = 0;
    return *this;
  }
  std::int64_t number(int column) { return sqlite3_column_int64(m_statement, column); }
  std::string text(int column) {
    // Read as a blob and with its length, so zero bytes inside don't end the text. The size is
    // asked after the pointer, the order that SQLite wants.
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(m_statement, column));
    const auto size = static_cast<std::size_t>(sqlite3_column_bytes(m_statement, column));
    // SQLite may give a null pointer for a value without bytes, so `bytes` isn't used then.
    return size == 0 ? std::string() : std::string(bytes, size);
  }

 private:
  sqlite3* m_database;
  sqlite3_stmt* m_statement = nullptr;
  int m_bound = 0;
};

// Asks the view `searched` for all players' values of one name, which is the question's first.
class Search : public Statement {
 public:
  Search(sqlite3* database, std::string_view name, const char* question) : Statement(database, question) {
    // Such a name has no rows in the view, and the answer would look as if nobody had a value.
    // Throwing shows the mistake at once.
    if (!isSearched(name)) throw std::logic_error("players aren't found by " + std::string(name));
    // Takes the first placeholder, so the callers' own values start at the second.
    with(name);
  }
};

// `max` and `min` over no rows give one row with NULL, which SQLite reads as 0. So 0 can also mean
// that no player has the value.
std::int64_t numberFor(std::string_view name, sqlite3* database, const char* question) {
  Search query(database, name, question);
  return query.next() ? query.number(0) : 0;
}

// The columns are taken by position, so each question that ends here has to select them in this
// order. `player` is who wrote the note and `other` who gets it.
Note readNote(Statement& row) {
  return {.id = row.number(0),
          .kind = static_cast<int>(row.number(1)),
          .from = row.number(2),
          .to = row.number(3),
          .at = row.number(4),
          .text = {row.text(5), row.text(6)}};
}

// The order of the columns belongs to `readLine`. `talk` isn't among them, as `isTalk` tells it
// from the event. The condition becomes part of the command, so values go in as placeholders.
std::string linesWhere(const char* condition) {
  return std::string("SELECT id, club, event, player, role, at, korean, english FROM club_line WHERE ") +
         condition;
}

ClubLine readLine(Statement& row) {
  return {.id = row.number(0),
          .club = row.number(1),
          .event = static_cast<ClubEvent>(row.number(2)),
          .player = row.number(3),
          .role = row.number(4),
          .at = row.number(5),
          .text = {row.text(6), row.text(7)}};
}

std::vector<ClubLine> readLines(Statement& query) {
  std::vector<ClubLine> lines;
  while (query.next()) lines.push_back(readLine(query));
  return lines;
}

std::optional<ClubLine> readOneLine(Statement& query) {
  return query.next() ? std::optional(readLine(query)) : std::nullopt;
}

// A damaged one counts as gone: whoever was there may join another.
std::vector<Club> readClubs(sqlite3* database, Statement& query) {
  std::vector<Club> clubs;
  while (query.next()) {
    Club club = readClub(query.number(0), query.text(1));
    // No members is the sign of a text that couldn't be read.
    if (!club.members.empty()) {
      clubs.push_back(std::move(club));
      continue;
    }
    // Frees applicants as well, since they have rows in the same table. The row in `club` stays.
    Statement(database, "DELETE FROM club_player WHERE club = ?").with(club.id).next();
    // When the same club is read again, there is nothing left to delete, the count is 0 and the
    // message isn't repeated.
    if (sqlite3_changes(database) > 0)
      std::clog << "club " << club.id << " can't be read; its members are free" << std::endl;
  }
  return clubs;
}

// Gives nothing both for a club that doesn't exist and for one that is damaged.
std::optional<Club> readOneClub(sqlite3* database, Statement& query) {
  std::vector<Club> clubs = readClubs(database, query);
  return clubs.empty() ? std::nullopt : std::optional(std::move(clubs.front()));
}

// SQLite gives its journal the same rights as the file. One that is there already isn't opened: closing it
// again would drop the locks that this process has on it.
void createForOwner(const std::string& path) {
  const Descriptor file(::open(path.c_str(), O_RDWR | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR));
  // O_EXCL makes the call fail with EEXIST when the file exists, which is the usual case from the
  // second start on. Other errors are put into SQLite's codes, so that `fail` finds its reason: a
  // full disk or a used-up quota becomes SQLITE_FULL, the rest SQLITE_CANTOPEN.
  if (file.get() < 0 && errno != EEXIST)
    fail(path, errno == ENOSPC || errno == EDQUOT ? SQLITE_FULL : SQLITE_CANTOPEN, "");
}

}  // namespace

// `sqlite3_close` refuses while a statement is left. Each `Statement` here is local to a function
// and has ended by then.
void Store::Close::operator()(sqlite3* database) const {
  sqlite3_close(database);
}

Store::Store(const std::string& path, Use use) {
  createForOwner(path);
  sqlite3* database = nullptr;
  // Without SQLITE_OPEN_CREATE, as the file has just been made with the owner's rights alone;
  // SQLite would choose wider ones.
  const int result = sqlite3_open_v2(path.c_str(), &database, SQLITE_OPEN_READWRITE, nullptr);
  // SQLite usually hands out a connection even when opening fails. Taken over before the result is
  // checked, it is closed when `fail` throws.
  m_database.reset(database);
  if (result != SQLITE_OK) fail(path, result, sqlite3_errstr(result));
  // SQLite opens a file that it can't write for reading only and calls that a success. Asked here,
  // it shows at the start and not at the first change.
  if (sqlite3_db_readonly(database, "main") == 1) fail(path, SQLITE_READONLY, "");
  // Before the tables are set up, so a second server is turned away without having touched them.
  if (use == AS_ONLY_SERVER) keepOthersOut();
  // From here on SQLite itself waits up to 2000 ms for a locked file before it reports
  // SQLITE_BUSY.
  sqlite3_busy_timeout(database, PATIENCE);
  run(SET_UP);
  setUpSearch();
}

void Store::setUpSearch() {
  // With the value itself, or each that is found would be looked up once more.
  const std::string index = "value_searched ON value (name, CAST(value AS INTEGER), value)" + whereSearched();
  // SQLite keeps the command of an index in `sqlite_master`, without the words IF NOT EXISTS. So
  // an index of today's kind has exactly this text there, and one more name in SEARCHED makes the
  // two differ, which gets the old index dropped and a new one built.
  const std::string known = "CREATE INDEX " + index;
  std::string commands;
  // A former server searched in another way, or by less.
  Statement former(m_database.get(),
                   "SELECT name FROM sqlite_master WHERE type = 'index' AND tbl_name = 'value' AND sql <> ?");
  // Indexes that SQLite made by itself have NULL as their `sql`. A comparison with NULL is never
  // true, so they are left out, and rightly, as they can't be dropped. The commands are only
  // gathered here and run once the reading is over.
  for (former.with(known); former.next();) commands += "DROP INDEX " + former.text(0) + ";";
  commands += "CREATE INDEX IF NOT EXISTS " + index + ";";
  // SQLite takes the index only for a question that has the same condition; so all go to this view.
  commands += "CREATE TEMP VIEW searched AS SELECT * FROM main.value" + whereSearched();
  // A temporary view ends with its connection. It is made anew at each opening and can't meet one
  // from before, so it needs no IF NOT EXISTS.
  run(commands.c_str());
}

// LOCK_NB has `flock` return at once, so the waiting and its end are up to this loop. The lock
// lasts as long as `m_lock` keeps the file open, and O_CLOEXEC keeps programs started from here
// from inheriting it.
void Store::keepOthersOut() {
  using Time = std::chrono::steady_clock;
  const auto deadline = Time::now() + std::chrono::milliseconds(PATIENCE);
  const std::string path = sqlite3_db_filename(m_database.get(), "main");
  // Not the players' file itself: on a network drive, this lock and SQLite's own are of one kind, and the
  // server would keep itself out.
  m_lock = openLock(path);
  // Where there are no locks, nobody is kept out.
  while (::flock(m_lock.get(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    // With a try about every 10 ms there are at most some 200 of them. A server that ends within
    // that time isn't in the way of the next.
    if (Time::now() > deadline) fail(path, SQLITE_BUSY, "");
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
}

void Store::run(const char* command) {
  // Takes several commands with semicolons between them and stops at the first that fails. Those
  // before it stay done unless a transaction is open.
  if (sqlite3_exec(m_database.get(), command, nullptr, nullptr, nullptr) != SQLITE_OK) fail(m_database.get());
}

// Autocommit is off just while a transaction is open on this connection, so one inside another
// becomes a savepoint. All of these can share the name `part`, because SQLite goes by the latest
// savepoint of that name.
Store::Transaction::Transaction(Store& store)
    : m_store(store), m_isPart(sqlite3_get_autocommit(store.m_database.get()) == 0) {
  // IMMEDIATE takes the right to write at once. Waiting for another program then happens here, and
  // not halfway through, when a transaction that has already read may fail without any waiting.
  store.run(m_isPart ? "SAVEPOINT part" : "BEGIN IMMEDIATE");
}

Store::Transaction::~Transaction() {
  // When this fails too, SQLite has already taken the changes back.
  const char* command = m_isPart ? "ROLLBACK TO part; RELEASE part" : "ROLLBACK";
  // ROLLBACK TO undoes the changes but leaves the savepoint open, so RELEASE has to follow. The
  // result is ignored, since a destructor mustn't throw.
  if (m_open) sqlite3_exec(m_store.m_database.get(), command, nullptr, nullptr, nullptr);
}

void Store::Transaction::commit() {
  m_store.run(m_isPart ? "RELEASE part" : "COMMIT");
  // Reached only when the command worked. If COMMIT fails, `run` throws, `m_open` is still true
  // and the destructor takes everything back. An inner part that is released reaches the file only
  // with the outermost COMMIT.
  m_open = false;
}

std::int64_t Store::create() {
  run("INSERT INTO player DEFAULT VALUES");
  return sqlite3_last_insert_rowid(m_database.get());
}

// A number that is taken is left alone, which gives 0 changes and false. AUTOINCREMENT counts on
// from the highest number ever used: once 500 has been added as the highest, the other `create`
// gives 501.
bool Store::create(std::int64_t number) {
  Statement(m_database.get(), "INSERT OR IGNORE INTO player (id) VALUES (?)").with(number).next();
  return sqlite3_changes(m_database.get()) == 1;
}

// An unknown number is no error; it gives a player without values.
Player Store::load(std::int64_t id) {
  Player::Values values;
  Statement query(m_database.get(), "SELECT name, value FROM value WHERE player = ?");
  for (query.with(id); query.next();) values.emplace(query.text(0), query.text(1));
  return {id, std::move(values)};
}

void Store::save(const Player& player) {
  if (player.changed().empty()) return;
  Statement change(m_database.get(), "INSERT OR REPLACE INTO value (player, name, value) VALUES (?, ?, ?)");
  // Each round is a single expression, so a text that `player.text` returns by value would still
  // exist when `next` writes it.
  for (const std::string& name : player.changed())
    change.again().with(player.id()).with(name).with(player.text(name)).next();
}

// The row in `player` stays, so the number isn't given to anybody else. Deeds and the place in a
// club aren't touched here either. One `with` is enough for the last command, as both its places
// are `?1`.
void Store::erase(std::int64_t player) {
  for (const char* command : {"DELETE FROM value WHERE player = ?1", "DELETE FROM photo WHERE player = ?1",
                              "DELETE FROM note WHERE player = ?1 OR other = ?1"})
    Statement(m_database.get(), command).with(player).next();
}

std::vector<std::int64_t> Store::everyNumber() {
  std::vector<std::int64_t> numbers;
  Statement query(m_database.get(), "SELECT id FROM player ORDER BY id");
  while (query.next()) numbers.push_back(query.number(0));
  return numbers;
}

std::string Store::value(std::int64_t player, std::string_view name) {
  Statement query(m_database.get(), "SELECT value FROM value WHERE player = ? AND name = ?");
  return query.with(player).with(name).next() ? query.text(0) : "";
}

// Finds exact texts only. The cast fits the second column of the index and BETWEEN the third: for
// `12`, a stored `012` passes the cast but not BETWEEN. Names that don't begin with a number all
// cast to 0, and there the third column decides alone.
std::vector<std::int64_t> Store::playersWith(std::string_view name, std::string_view value) {
  std::vector<std::int64_t> players;
  // As the index has them. With `value = ?2` SQLite would look there only for the name.
  Search query(m_database.get(), name,
               "SELECT player FROM searched WHERE name = ?1 AND CAST(value AS INTEGER) = CAST(?2 AS INTEGER) "
               "AND value BETWEEN ?2 AND ?2 ORDER BY player");
  for (query.with(value); query.next();) players.push_back(query.number(0));
  return players;
}

std::map<std::string, std::int64_t> Store::playersBy(std::string_view name) {
  std::map<std::string, std::int64_t> players;
  Search query(m_database.get(), name, "SELECT value, player FROM searched WHERE name = ?");
  // `emplace` keeps the first entry, so of several players with the same value just one is in the
  // map.
  for (; query.next();) players.emplace(query.text(0), query.number(1));
  return players;
}

// Gives the number of each player who has `name`, leaving out those whose `without` is anything
// but `0`. Who has no such value at all stays in. `Search` checks only the first name, so the
// caller has to see to it that `without` is a searched one too; otherwise it would leave out
// nobody.
std::map<std::int64_t, std::int64_t> Store::numbers(std::string_view name, std::string_view without) {
  std::map<std::int64_t, std::int64_t> numbers;
  Search query(m_database.get(), name,
               "SELECT player, CAST(value AS INTEGER) FROM searched WHERE name = ? AND player NOT IN "
               "(SELECT player FROM searched WHERE name = ? AND value <> '0')");
  for (query.with(without); query.next();) numbers.emplace(query.number(0), query.number(1));
  return numbers;
}

// Picks the players whose `name` equals `number` and collects their values of the names in
// `others`. The result leads from a name to a player to the number. Values of 0 or less are left
// out, so a caller has to expect gaps.
Store::Numbers Store::numbersAt(std::string_view name, std::int64_t number,
                                const std::vector<std::string>& others) {
  std::string question =
      "SELECT name, player, CAST(value AS INTEGER) FROM searched WHERE player IN "
      "(SELECT player FROM searched WHERE name = ? AND CAST(value AS INTEGER) = ?) "
      "AND CAST(value AS INTEGER) > 0 AND name IN (''";
  // One placeholder for each name, filled below in the same order, after the name and the number.
  for (std::size_t i = 0; i < others.size(); ++i) question += ", ?";
  // The joined text is gone after this line. That is soon enough, as the constructor has prepared
  // the command by then.
  Search query(m_database.get(), name, (question + ")").c_str());
  query.with(number);
  for (const std::string& other : others) query.with(other);
  Numbers numbers;
  while (query.next()) numbers[query.text(0)].emplace(query.number(1), query.number(2));
  return numbers;
}

// Both ends belong to the range. There is no order, so when more than `count` players fit, it is
// up to SQLite which of them come back.
std::vector<std::int64_t> Store::playersBetween(std::string_view name, std::int64_t least, std::int64_t most,
                                                std::int64_t count) {
  std::vector<std::int64_t> players;
  Search query(
      m_database.get(), name,
      "SELECT player FROM searched WHERE name = ? AND CAST(value AS INTEGER) BETWEEN ? AND ? LIMIT ?");
  for (query.with(least).with(most).with(count); query.next();) players.push_back(query.number(0));
  return players;
}

std::int64_t Store::highest(std::string_view name) {
  return numberFor(name, m_database.get(), "SELECT max(CAST(value AS INTEGER)) FROM searched WHERE name = ?");
}

std::int64_t Store::lowest(std::string_view name) {
  return numberFor(name, m_database.get(), "SELECT min(CAST(value AS INTEGER)) FROM searched WHERE name = ?");
}

// Among equals the lower number comes first: if the players 2, 4 and 7 have 70, 90 and 90, the
// answer is 4, 7, 2.
std::vector<std::int64_t> Store::best(std::string_view name, std::int64_t most) {
  std::vector<std::int64_t> players;
  Search query(
      m_database.get(), name,
      "SELECT player FROM searched WHERE name = ? ORDER BY CAST(value AS INTEGER) DESC, player LIMIT ?");
  for (query.with(most); query.next();) players.push_back(query.number(0));
  return players;
}

std::int64_t Store::daysAhead() {
  Statement query(m_database.get(), "SELECT days_ahead FROM clock");
  return query.next() ? query.number(0) : 0;
}

// The fixed id 1 makes each call replace the same row, so `daysAhead` can read the table without a
// condition. `setWeek` and `week` work alike.
void Store::setDaysAhead(std::int64_t days) {
  Statement(m_database.get(), "INSERT OR REPLACE INTO clock (id, days_ahead) VALUES (1, ?)")
      .with(days)
      .next();
}

std::int64_t Store::week() {
  Statement query(m_database.get(), "SELECT week FROM contests");
  return query.next() ? query.number(0) : 0;
}

void Store::setWeek(std::int64_t week) {
  Statement(m_database.get(), "INSERT OR REPLACE INTO contests (id, week) VALUES (1, ?)").with(week).next();
}

std::int64_t Store::keepFile(std::string_view text) {
  Statement(m_database.get(), "INSERT OR IGNORE INTO data_file (text) VALUES (?)").with(text).next();
  // Asks for the number, because an ignored insert doesn't change `sqlite3_last_insert_rowid`. The
  // text is unique, so the same file gets the same number each time.
  Statement query(m_database.get(), "SELECT id FROM data_file WHERE text = ?");
  return query.with(text).next() ? query.number(0) : 0;
}

std::string Store::keptFile(std::int64_t number) {
  Statement query(m_database.get(), "SELECT text FROM data_file WHERE id = ?");
  return query.with(number).next() ? query.text(0) : std::string();
}

// The player is the table's key, so a new picture takes the place of the former one.
void Store::savePhoto(std::int64_t player, std::string_view picture) {
  Statement(m_database.get(), "INSERT OR REPLACE INTO photo (player, picture) VALUES (?, ?)")
      .with(player)
      .with(picture)
      .next();
}

// `text` goes by the length, so zero bytes in a picture don't cut it short.
std::string Store::photoOf(std::int64_t player) {
  Statement query(m_database.get(), "SELECT picture FROM photo WHERE player = ?");
  return query.with(player).next() ? query.text(0) : std::string();
}

// The `id` in `deed` isn't looked at; the row's number is what comes back, and `remove` needs it.
std::int64_t Store::add(const Deed& deed) {
  Statement(m_database.get(), "INSERT INTO deed (kind, player, other, at) VALUES (?, ?, ?, ?)")
      .with(deed.kind)
      .with(deed.from)
      .with(deed.to)
      .with(deed.at)
      .next();
  return sqlite3_last_insert_rowid(m_database.get());
}

void Store::remove(const Deed& deed) {
  Statement(m_database.get(), "DELETE FROM deed WHERE id = ?").with(deed.id).next();
}

// Takes those in both directions, what the player did and what others did to the player.
void Store::removeOf(std::int64_t player, int kind) {
  Statement(m_database.get(), "DELETE FROM deed WHERE (player = ?1 OR other = ?1) AND kind = ?2")
      .with(player)
      .with(kind)
      .next();
}

// Clears at most 200 rows in a call, which bounds the time that one call can take. Of 250 old
// ones, 50 are left for the next. A deed from exactly `at` stays.
void Store::removeBefore(int kind, std::int64_t at) {
  Statement(m_database.get(),
            "DELETE FROM deed WHERE id IN (SELECT id FROM deed WHERE kind = ? AND at < ? LIMIT 200)")
      .with(kind)
      .with(at)
      .next();
}

std::vector<Deed> Store::deedsOf(std::int64_t player) {
  std::vector<Deed> deeds;
  Statement query(m_database.get(),
                  "SELECT id, kind, player, other, at FROM deed WHERE player = ? OR other = ? ORDER BY id");
  // Plain `?` are separate places, even for the same value, so the player is bound twice.
  for (query.with(player).with(player); query.next();)
    deeds.push_back({query.number(0), static_cast<int>(query.number(1)), query.number(2), query.number(3),
                     query.number(4)});
  return deeds;
}

std::int64_t Store::add(const Note& note) {
  Statement(m_database.get(),
            "INSERT INTO note (kind, player, other, at, korean, english) VALUES (?, ?, ?, ?, ?, ?)")
      .with(note.kind)
      .with(note.from)
      .with(note.to)
      .with(note.at)
      .with(note.text.korean)
      .with(note.text.english)
      .next();
  return sqlite3_last_insert_rowid(m_database.get());
}

void Store::removeNote(std::int64_t id) {
  Statement(m_database.get(), "DELETE FROM note WHERE id = ?").with(id).next();
}

// Works in portions of 200, like `removeBefore`.
void Store::removeNotesBefore(int kind, std::int64_t at) {
  Statement(m_database.get(),
            "DELETE FROM note WHERE id IN (SELECT id FROM note WHERE kind = ? AND at < ? LIMIT 200)")
      .with(kind)
      .with(at)
      .next();
}

// The new count is reckoned within SQL, so no earlier reading of it can be out of date. `readNote`
// doesn't bring it along.
void Store::reportNote(std::int64_t id) {
  Statement(m_database.get(), "UPDATE note SET reports = reports + 1 WHERE id = ?").with(id).next();
}

std::optional<Note> Store::note(std::int64_t id) {
  Statement query(m_database.get(),
                  "SELECT id, kind, player, other, at, korean, english FROM note WHERE id = ?");
  return query.with(id).next() ? std::optional(readNote(query)) : std::nullopt;
}

// What others sent to this player, the latest first, since numbers grow with each note.
std::vector<Note> Store::notesFor(std::int64_t player, int kind) {
  std::vector<Note> notes;
  Statement query(
      m_database.get(),
      "SELECT id, kind, player, other, at, korean, english FROM note WHERE other = ? AND kind = ? "
      "ORDER BY id DESC");
  for (query.with(player).with(kind); query.next();) notes.push_back(readNote(query));
  return notes;
}

// Counts by sender what came after the note with that number. If player 3 sent the notes 5, 8 and
// 9, then for `note` 7 the map holds 2 at 3. Senders without a newer one are missing from it.
std::map<std::int64_t, std::int64_t> Store::notesSince(std::int64_t note, std::int64_t player, int kind) {
  std::map<std::int64_t, std::int64_t> counts;
  Statement query(
      m_database.get(),
      "SELECT player, count(*) FROM note WHERE other = ? AND kind = ? AND id > ? GROUP BY player");
  for (query.with(player).with(kind).with(note); query.next();)
    counts.emplace(query.number(0), query.number(1));
  return counts;
}

// Learns the number by adding a note and removing it again. It is used up by that: if 41 was the
// last, this returns 42 and the next real note gets 43. So `notesSince` with this number counts
// just the notes that are added later.
std::int64_t Store::nextNote() {
  const std::int64_t id = add(Note{});
  removeNote(id);
  return id;
}

// --- Clubs

void Store::save(Club& club) {
  // A new club needs its number first, as the rows in `club_player` refer to it. It is put into
  // the caller's object, so saving that again changes the same club.
  if (club.id == 0) {
    run("INSERT INTO club (text) VALUES ('')");
    club.id = sqlite3_last_insert_rowid(m_database.get());
  }
  const std::string text = textOf(club);
  Statement(m_database.get(), "UPDATE club SET text = ? WHERE id = ?").with(text).with(club.id).next();
  // All rows go and are written anew, so whoever has left disappears without a comparison. This
  // has to come before the inserts: a row still there for the same player would make them fail.
  Statement(m_database.get(), "DELETE FROM club_player WHERE club = ?").with(club.id).next();
  Statement belongsHere(m_database.get(), "INSERT INTO club_player (player, club) VALUES (?, ?)");
  for (const ClubMember& member : club.members) belongsHere.again().with(member.player).with(club.id).next();
  // Applicants are entered like members, so a player can belong or apply to one club at a time. If
  // one of them still has a row with another club, the insert breaks the key and `fail` throws a
  // `std::logic_error`.
  for (const ClubApplicant& applicant : club.applicants)
    belongsHere.again().with(applicant.player).with(club.id).next();
}

void Store::removeClub(std::int64_t id) {
  // With the rows in `club_player`, members and applicants become free for other clubs.
  for (const char* command : {"DELETE FROM club WHERE id = ?", "DELETE FROM club_player WHERE club = ?",
                              "DELETE FROM club_line WHERE club = ?"})
    Statement(m_database.get(), command).with(id).next();
}

std::optional<Club> Store::club(std::int64_t id) {
  Statement query(m_database.get(), "SELECT id, text FROM club WHERE id = ?");
  return readOneClub(m_database.get(), query.with(id));
}

std::vector<Club> Store::clubs() {
  Statement query(m_database.get(), "SELECT id, text FROM club ORDER BY id");
  return readClubs(m_database.get(), query);
}

// Also finds the club to which the player has only applied, as `club_player` doesn't tell the two
// apart.
std::optional<Club> Store::clubOf(std::int64_t player) {
  Statement query(m_database.get(),
                  "SELECT id, text FROM club WHERE id = (SELECT club FROM club_player WHERE player = ?)");
  return readOneClub(m_database.get(), query.with(player));
}

// Players who have `name`, whatever its value, and neither belong nor apply to a club.
std::vector<std::int64_t> Store::withoutClub(std::string_view name) {
  std::vector<std::int64_t> players;
  Search query(
      m_database.get(), name,
      "SELECT player FROM searched WHERE name = ? AND player NOT IN (SELECT player FROM club_player) "
      "ORDER BY player");
  for (; query.next();) players.push_back(query.number(0));
  return players;
}

// Gives the clubs in which everybody, applicants included, has a value of `name`. If players 1 and
// 2 have it, a club of 1 and 2 is found and one of 2 and 3 isn't. The first condition also leaves
// out clubs without any row in `club_player`, which NOT EXISTS alone would let through.
std::vector<Club> Store::clubsOnlyOf(std::string_view name) {
  Search query(m_database.get(), name,
               "WITH these AS (SELECT player FROM searched WHERE name = ?) SELECT id, text FROM club "
               "WHERE id IN (SELECT club FROM club_player WHERE player IN these) AND NOT EXISTS "
               "(SELECT 1 FROM club_player WHERE club = club.id AND player NOT IN these) ORDER BY id");
  return readClubs(m_database.get(), query);
}

std::int64_t Store::add(const ClubLine& line) {
  // Whether the line is talk is stored beside the event, so that `linesBefore` can ask for it by
  // the index on club and talk.
  Statement(m_database.get(),
            "INSERT INTO club_line (club, event, talk, player, role, at, korean, english) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?)")
      .with(line.club)
      .with(static_cast<std::int64_t>(line.event))
      .with(std::int64_t{isTalk(line.event)})
      .with(line.player)
      .with(line.role)
      .with(line.at)
      .with(line.text.korean)
      .with(line.text.english)
      .next();
  return sqlite3_last_insert_rowid(m_database.get());
}

void Store::removeLine(std::int64_t id) {
  Statement(m_database.get(), "DELETE FROM club_line WHERE id = ?").with(id).next();
}

void Store::removeLinesBefore(std::int64_t club, std::int64_t at) {
  // Without a limit, unlike the clearing of deeds and notes, but for one club only.
  Statement(m_database.get(), "DELETE FROM club_line WHERE club = ? AND at < ?").with(club).with(at).next();
}

std::optional<ClubLine> Store::line(std::int64_t id) {
  Statement query(m_database.get(), linesWhere("id = ?").c_str());
  return readOneLine(query.with(id));
}

// Talk and other events together, the latest first. The line with the given number isn't among
// them.
std::vector<ClubLine> Store::linesAfter(std::int64_t club, std::int64_t line) {
  Statement query(m_database.get(), linesWhere("club = ? AND id > ? ORDER BY id DESC").c_str());
  return readLines(query.with(club).with(line));
}

std::vector<ClubLine> Store::linesBefore(std::int64_t club, std::int64_t line, bool isTalk,
                                         std::int64_t most) {
  Statement query(m_database.get(),
                  linesWhere("club = ? AND talk = ? AND id < ? ORDER BY id DESC LIMIT ?").c_str());
  return readLines(query.with(club).with(std::int64_t{isTalk}).with(line).with(most));
}

}  // namespace server
