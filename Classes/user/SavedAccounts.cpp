#include "user/SavedAccounts.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <filesystem>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Files.h"
#include "engine/system/Settings.h"

using engine::host;

namespace {

// Whose a saved line is. All that aren't named here are the machine's: how the game looks, sounds and is used
// stays, whoever plays where.
enum class Owner {
  RESTAURANT,  // goes with the account's number
  PLAYER,      // who somebody is at a server, and what they were told there: goes with the server
};

struct Line {
  const char* name;  // * stands for each takeout slot
  Owner owner;
};

// An account's number, for each edition of the game.
constexpr const char* NUMBERS[] = {"userId", "kakaoUserId"};
// How its player has left it; nothing while it is played.
constexpr const char* LEFT = "left";
constexpr const char* DELETED = "deleted";
constexpr const char* LOGGED_OUT = "logged out";

constexpr Line LINES[] = {
    {NUMBERS[0], Owner::RESTAURANT},
    {NUMBERS[1], Owner::RESTAURANT},
    {LEFT, Owner::RESTAURANT},
    {"playerId", Owner::RESTAURANT},
    {"reports", Owner::RESTAURANT},
    {"mission", Owner::RESTAURANT},
    {"questId", Owner::RESTAURANT},
    {"welcomed", Owner::RESTAURANT},
    {"welcomedToCafe", Owner::RESTAURANT},
    {"newStars", Owner::RESTAURANT},
    {"togo*ChefId", Owner::RESTAURANT},
    {"togo*FoodId", Owner::RESTAURANT},
    {"togo*Cnt", Owner::RESTAURANT},

    {"server", Owner::PLAYER},
    {"kakaoId", Owner::PLAYER},
    {"noticeId", Owner::PLAYER},
};

std::vector<std::string> linesOf(Owner owner) {
  std::vector<std::string> names;
  for (const Line& line : LINES) {
    const std::string name = line.name;
    const std::size_t slot = name.find('*');
    if (line.owner != owner) continue;
    if (slot == name.npos) {
      names.push_back(name);
      continue;
    }
    for (int i = 1; i <= TOGO_SLOTS; ++i) names.push_back(std::string(name).replace(slot, 1, itoa(i)));
  }
  return names;
}

// What isn't in use stands behind the place that it belongs to: a server or, for the second account there and
// those that follow, a server with a number.
std::string kept(const std::string& line, const std::string& place) {
  return line + " on " + place;
}

// Whose lines are in use.
constexpr const char* OF_SERVER = "accountsOf";
constexpr const char* OF_RESTAURANT = "restaurantOf";
// All places where the player has had an account, the one that was used last first.
constexpr const char* PLACES = "accounts";
constexpr char SEPARATOR = ',';
constexpr char NUMBER_SIGN = '#';  // in no host's name

constexpr const char* OWN_SERVER = "own server";  // the one that the game starts for itself

std::string serverOf(const std::string& place) {
  return place.substr(0, place.find(NUMBER_SIGN));
}

bool isOwnServer() {
  return !host().device("ownServer").empty();
}

bool isOnThisMachine(const std::string& server) {
  return server == OWN_SERVER || server == "localhost" || server == "127.0.0.1" || server == "[::1]";
}

bool contains(const auto& list, const auto& value) {
  return std::ranges::find(list, value) != std::ranges::end(list);
}

// Not even a server that counts gets that far.
bool isDrawn(int number) {
  constexpr int most = 1'000'000;
  return number > most;
}

int toNumber(const std::string& text) {
  int number = 0;
  const char* end = text.data() + text.size();
  return std::from_chars(text.data(), end, number).ptr == end ? number : 0;
}

// Who plays in the own server's file, when it is one alone, and behind that whoever else has ever been there.
std::vector<int> playersOfFile() {
  std::vector<int> players;
  for (const std::string& number : split(host().device("onlyPlayer"), ' '))
    players.push_back(toNumber(number));
  return players;
}

void put(engine::Settings& settings, const std::string& line, const std::string& value) {
  value.empty() ? settings.remove(line) : settings.setText(line, value);
}

void change(engine::Settings& settings, Owner owner, const char* whose, const std::string& next) {
  const std::string before = settings.getText(whose);
  if (before == next) return;
  for (const std::string& line : linesOf(owner)) {
    const std::string value = settings.getText(line);
    // A restaurant's missing line says the same. Else each account that was ever deleted would leave thirty.
    put(settings, kept(line, before), owner == Owner::RESTAURANT && value == "0" ? "" : value);
    put(settings, line, settings.getText(kept(line, next)));
    settings.remove(kept(line, next));
  }
  settings.setText(whose, next);
}

}  // namespace

SavedAccounts::SavedAccounts()
    : m_settings(host().settings()),
      m_server(isOwnServer() ? OWN_SERVER : hostOf(host().device("server", "127.0.0.1"))) {}

void SavedAccounts::arrive() {
  // Settings that don't say it yet are of the own server, where there was one.
  const bool hasOwn = std::filesystem::exists(host().files().writablePath() + "server.db");
  if (m_settings.getText(OF_SERVER).empty()) m_settings.setText(OF_SERVER, hasOwn ? OWN_SERVER : m_server);
  if (inUse().empty()) m_settings.setText(OF_RESTAURANT, m_settings.getText(OF_SERVER));
  change(m_settings, Owner::PLAYER, OF_SERVER, m_server);
  hideAnew();
}

// What older versions hid with a server's key could be lost with the next one.
void SavedAccounts::hideAnew() {
  for (const std::string& place : places()) {
    for (const char* name : {NUMBERS[0], NUMBERS[1], "reports"}) {
      std::string text;
      for (const std::string& hidden : split(saved(name, place), SEPARATOR)) {
        const std::string revealed = QtUtil::reveal(hidden);
        if (!text.empty()) text += SEPARATOR;
        text += revealed.empty() ? hidden : QtUtil::hide(revealed);
      }
      if (text == saved(name, place)) continue;
      m_settings.setText(place == inUse() ? name : kept(name, place), text);
      m_settings.save();
    }
  }
}

std::vector<int> SavedAccounts::numbers() const {
  std::vector<int> numbers;
  for (const Account& account : accountsHere()) {
    // Yesterday's file still knows a deleted one. One that was counted may be somebody else's in another
    // file.
    const std::string left = saved(LEFT, account.place);
    if (left.empty() || (left == DELETED && isDrawn(account.number))) numbers.push_back(account.number);
  }
  const std::vector<int> players = playersOfFile();
  if (!players.empty() && !contains(numbers, players.front()) && isNewHere(players))
    numbers.push_back(players.front());
  return numbers;
}

void SavedAccounts::use(int number) {
  const std::vector<Account> here = accountsHere();
  const auto known = std::ranges::find(here, number, &Account::number);
  if (known != here.end() && known->place == inUse()) return;
  change(m_settings, Owner::RESTAURANT, OF_RESTAURANT, known == here.end() ? freePlace() : known->place);
  m_settings.setText(numberLine(), QtUtil::hide(itoa(number)));
  m_settings.save();
  m_kelpmoor->option->loadOption();
}

void SavedAccounts::keep(int number) {
  use(number);
  const std::string before = m_settings.getText(PLACES);
  std::string list = inUse();
  for (const std::string& place : split(before, SEPARATOR))
    if (place != inUse()) list += SEPARATOR + place;
  if (list == before && m_settings.getText(LEFT).empty()) return;
  m_settings.setText(PLACES, list);
  m_settings.remove(LEFT);
  m_settings.save();
}

void SavedAccounts::forget() {
  leave(DELETED);
}

void SavedAccounts::logOut() {
  leave(LOGGED_OUT);
}

void SavedAccounts::leave(const char* how) {
  for (const std::string& line : linesOf(Owner::RESTAURANT))
    if (!contains(NUMBERS, line)) m_settings.remove(line);
  m_settings.setText(LEFT, how);
  m_settings.save();
}

std::vector<std::string> SavedAccounts::places() const {
  std::vector<std::string> places = split(m_settings.getText(PLACES), SEPARATOR);
  // Older settings have no list, and whoever signs in for the first time isn't in it yet.
  for (const std::string& place : {m_server, inUse()})
    if (!contains(places, place)) places.push_back(place);
  return places;
}

std::string SavedAccounts::freePlace() const {
  const std::vector<std::string> list = split(m_settings.getText(PLACES), SEPARATOR);
  const auto isTaken = [&](const std::string& place) { return contains(list, place) || hasNumber(place); };
  std::string place = m_server;
  for (int number = 2; isTaken(place); ++number) place = m_server + NUMBER_SIGN + itoa(number);
  return place;
}

std::vector<SavedAccounts::Account> SavedAccounts::accountsHere() const {
  std::vector<Account> accounts;
  for (const std::string& place : places()) {
    const int number = toNumber(QtUtil::reveal(saved(numberLine(), place)));
    const std::string server = serverOf(place);
    const bool isHere =
        server == m_server || (isDrawn(number) && isOnThisMachine(server) && isOnThisMachine(m_server));
    // A restaurant may have two places, if the first one couldn't be read for a while. The one that was used
    // last says how its player has left it.
    const bool isKnown = std::ranges::find(accounts, number, &Account::number) != accounts.end();
    if (number != 0 && isHere && !isKnown) accounts.push_back({place, number});
  }
  return accounts;
}

// Then it has never held a number of this profile. Else its only player may be somebody who shared it with
// the one that is gone, or the one who has logged out.
bool SavedAccounts::isNewHere(const std::vector<int>& players) const {
  const std::vector<std::string> list = split(m_settings.getText(PLACES), SEPARATOR);
  return std::ranges::none_of(places(), [&](const std::string& place) {
    const bool isOwn = serverOf(place) == OWN_SERVER;
    // An older version has forgotten it.
    if (!hasNumber(place)) return isOwn && contains(list, place);
    const int number = toNumber(QtUtil::reveal(saved(NUMBERS[0], place) + saved(NUMBERS[1], place)));
    // Hidden with a key that is gone: it may be any of them, but where there is only one that is no matter.
    if (number == 0) return isOwn && players.size() > 1;
    // It is this profile's own player, though elsewhere the number might open somebody else's restaurant.
    const bool isOpen = !saved(NUMBERS[0], place).empty() && saved(LEFT, place) != LOGGED_OUT;
    if (number == players.front() && isOpen) return false;
    return (isOwn || isDrawn(number)) && contains(players, number);
  });
}

bool SavedAccounts::hasNumber(const std::string& place) const {
  return std::ranges::any_of(NUMBERS, [&](const char* line) { return !saved(line, place).empty(); });
}

std::string SavedAccounts::inUse() const {
  return m_settings.getText(OF_RESTAURANT);
}

std::string SavedAccounts::saved(const std::string& line, const std::string& place) const {
  return m_settings.getText(place == inUse() ? line : kept(line, place));
}

// The partner's edition finds its accounts by their Kakao ids. There the number only tells restaurants apart.
std::string SavedAccounts::numberLine() const {
  return m_settings.getInt("server") == 0 ? "userId" : "kakaoUserId";
}

std::string SavedAccounts::hostOf(std::string_view address) {
  if (const std::size_t scheme = address.find("://"); scheme != address.npos) {
    address.remove_prefix(scheme + 3);
  }
  address = address.substr(0, address.find_first_of("/?#"));
  // The colons in brackets are no port's.
  const std::size_t port = address.find(':', address.starts_with('[') ? address.find(']') : 0);
  std::string host(address.substr(0, port));
  std::ranges::transform(host, host.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return host;
}
