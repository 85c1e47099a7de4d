#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Settings;
}

// The accounts that this profile has, and what the settings keep of each.
//
// An account's number is all that opens it, and a guest has no other way in. So no number is ever forgotten:
// a server that doesn't know it, or not any more, may have been started with another file of players. Whoever
// begins anew there has two numbers, and every start tries them all, except those of which the player has
// logged out.
//
// A server draws numbers that no other gives, so they find their restaurant at any server of this machine.
// Older ones counted from 1: such a number is tried only where it was given. No other machine hears of
// either.
//
// Who brings along the players' file alone, without the profile, has no number of it. So the own server's
// only player is tried last, if the file is new here. In one that has held a number of this profile it is
// somebody else, who has shared it.
class SavedAccounts {
 public:
  SavedAccounts();

  // Before the game reads its settings: those of the player at this server take their place.
  void arrive();
  // The accounts that may be known here, the one that was used last first.
  std::vector<int> numbers() const;
  // From now on the settings are those of that account's restaurant. A new one gets its place beside the
  // others.
  void use(int number);
  // It is the one to try first at the next start.
  void keep(int number);
  // The player has deleted the account in use. All but its number goes: yesterday's file still knows it.
  void forget();
  // The player has left the account in use, and comes back only by signing in.
  void logOut();

  // The host of an address, whatever the port.
  static std::string hostOf(std::string_view address);

 private:
  struct Account {
    std::string place;  // where the settings keep what is its own
    int number;
  };

  std::vector<Account> accountsHere() const;
  std::vector<std::string> places() const;
  std::string freePlace() const;
  std::string inUse() const;
  std::string saved(const std::string& line, const std::string& place) const;
  std::string numberLine() const;
  void leave(const char* how);
  bool hasNumber(const std::string& place) const;
  bool isNewHere(const std::vector<int>& players) const;
  void hideAnew();

  engine::Settings& m_settings;
  const std::string m_server;
};
