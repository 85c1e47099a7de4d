#pragma once

#include <map>
#include <string>

#include "server/Store.h"

// Changes what the server has stored of a player, as hours of play would.
inline void changeRecord(const std::string& file, std::int64_t player,
                         const std::map<std::string, std::string>& values) {
  server::Store store(file);
  server::Player record = store.load(player);
  for (const auto& [name, value] : values) record.set(name, value);
  store.save(record);
}
