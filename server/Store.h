#pragma once

#include <cstdint>
#include <memory>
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
  std::int64_t countAbove(std::string_view name, std::int64_t value);
  std::int64_t highest(std::string_view name);

 private:
  struct Close {
    void operator()(sqlite3* database) const;
  };
  void run(const char* command);

  std::unique_ptr<sqlite3, Close> m_database;
};

}  // namespace server
