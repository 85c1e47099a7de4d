#pragma once

// What came of a request, as its answer's header says it.
namespace rules {

// What the game does with a result depends on its number: some end the app. After any other the player goes
// on, if game and server still agree; otherwise it restarts, which loads the state that the server has.
enum Result : int {
  SUCCESS = 0,
  TAMPERED = -1,           // ends the app
  SERVER_ERROR = 7005,     // restarts; also when there was no valid answer
  UNKNOWN_ACCOUNT = 7009,  // at login: the next saved account is tried; another server may know this one
  NEWER_VERSION = 7017,    // at the version check: the update is offered
  ALREADY_PAID = 7023,     // for a purchase in the phone's store, which can forget it then
  NEVER_PAID = 7024,       // likewise, for one that the server won't accept later, either
  MISSION_RUNS = 7027,     // when a club's mission is started: the answer tells the running one
  NOT_ENOUGH = 7101,       // restarts: only the next login knows what there is
  REPEATED = 7102,         // the server has counted the request before
  NOT_POSSIBLE = 7103,
  UNKNOWN_REQUEST = 7104,
  NOT_IN_CLUB = 7106,          // the game forgets the club
  NO_CONNECTION = 8001,        // the game's own: there was no answer at all
  SIGNED_IN_ELSEWHERE = 9001,  // ends the app, or two devices would sign each other out for ever
};

// The player may try again then, or leave.
constexpr bool isConnectionLost(int result) {
  return result == NO_CONNECTION || result == 8002;
}

// There is no going on with this installation or this session.
constexpr bool endsTheGame(int result) {
  return result == TAMPERED || result == NEWER_VERSION || result == SIGNED_IN_ELSEWHERE || result == 7011 ||
         result == 7021;
}

}  // namespace rules
