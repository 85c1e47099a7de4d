/*
 * Turns the first player of a players file into a regular by reading a text file for the given
 * day. Each line there is a name and a value: now, friend and club are handled apart, and
 * everything else goes into the player's record, which is saved at the end.
 */
#include "tests/play/Regular.h"

#include <sstream>

#include "app/Options.h"
#include "app/Text.h"
#include "cipher/Base64.h"
#include "server/Store.h"
#include "server/requests/Friendship.h"
#include "tests/Folders.h"

std::map<std::string, std::string> money() {
  return {{"gold", "30000000"}, {"cash", "9000"}, {"diamond", "900"}, {"giftCard", "90"},
          {"gacha", "30"},      {"potion", "9"},  {"book", "9"},      {"scroll", "9"}};
}

double becomeRegular(const std::string& playersFile, int day) {
  constexpr std::int64_t start = 1'800'000'000;
  double now = 0;
  server::Store store(playersFile);
  server::Player record = store.load(1);
  std::istringstream file(app::readNamedFile(SOURCE_DIR + app::fill("/tests/play/regulars/day{}.txt", day)));
  // ws skips the gap after the name and getline takes the rest of the line, so a value may contain
  // spaces.
  for (std::string name, value; file >> name && std::getline(file >> std::ws, value);) {
    if (name == "now") {
      now = std::stod(value);
    } else if (name == "friend") {
      // A friendship is stored as two requests, one in each direction.
      const std::int64_t other = std::stoi(value);
      store.add(server::Deed{.kind = server::ASKED, .from = 1, .to = other, .at = start});
      store.add(server::Deed{.kind = server::ASKED, .from = other, .to = 1, .at = start});
    } else if (name == "club") {
      server::Club club = *store.club(std::stoi(value));
      club.members.push_back({.player = 1, .since = start});
      store.save(club);
    } else {
      record.set(name, value.starts_with('<') ? cipher::base64_encode(value) : value);
    }
  }
  // Comes after the file, so these amounts replace those the file may name.
  for (const auto& [name, value] : money()) record.set(name, value);
  record.set("cafe.tutorial", "-1");
  store.save(record);
  return now;
}
