#pragma once

#include <string_view>

#include "server/Amounts.h"
#include "server/Things.h"

namespace server {

class Answer;
class Fields;
class Game;
class Player;
class Request;

// How a request shows who sends it.
enum class Proof {
  None,      // it doesn't: anyone may ask
  Open,      // a block signed with the installation's key; there is no session yet
  Session,   // the player's id and session, in plain
  Signed,    // the same in a block that is signed with the session
  Counted,   // signed, and numbered, so that it can't be played again
  Reported,  // counted, with what the restaurant has earned since the last report
};

struct Exchange {
  Game& game;
  const Request& request;
  const Fields& fields;  // of the block or, where there is none, of the body
  Player& player;        // who asks; nobody where the proof is None or Open
  Answer& answer;
  Ledger& things;  // what the request changes among the things in the player's texts
};

// One request that the server grants. What it earns and pays are balances with a number each: `exp=5`. What
// is earned may pay for what is bought. What it keeps are values that the game chooses, each as
//   value          the field of the same name
//   value=field    a field of another name
//   @value         the second floor's, when the request's `floor` says so
// One that the request leaves out stays as it is. What the texts among them hold has to add up, see Things.h.
//
// An amount that isn't always the same is reckoned by `also`, from data files, shared rules and the player's
// record. The request's number can be compared with it, and tells what the player was shown.
struct Row {
  int opcode;
  Proof proof;
  std::string_view name;
  Amounts earns;
  Amounts pays;
  Wishes keeps;
  void (*also)(Exchange& exchange) = nullptr;  // what the columns can't say; refuses by throwing
};

}  // namespace server
