#pragma once

#include <string>

namespace server {

// The player's language chooses.
struct Text {
  std::string korean;
  std::string english;
};

// What the game does with a result depends on its number: some end the app, any other restarts it, which
// loads the state that the server has.
enum Result : int {
  SUCCESS = 0,
  TAMPERED = -1,               // ends the app
  SERVER_ERROR = 7005,         // restarts
  UNKNOWN_ACCOUNT = 7009,      // at login: the saved account is forgotten
  NEWER_VERSION = 7017,        // at the version check: the update is offered
  ALREADY_PAID = 7023,         // for a purchase in the phone's store, which can forget it then
  MISSION_RUNS = 7027,         // when a club's mission is started: the answer tells the running one
  SIGNED_IN_ELSEWHERE = 9001,  // ends the app, or two devices would sign each other out for ever
  NOT_ENOUGH = 7101,           // restarts, as the next ones
  REPEATED = 7102,
  NOT_POSSIBLE = 7103,
  UNKNOWN_REQUEST = 7104,
};

// Thrown by whoever finds that a request can't be granted. Nothing of the request stays.
struct Refusal {
  Result result = SERVER_ERROR;
  Text text;
};

// For a value that no honest game sends.
[[noreturn]] void refuseDamaged(const std::string& field);

}  // namespace server
