#pragma once

#include <string_view>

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
};

// One request that the server grants. The columns name values of the player, each as
//   value          the field of the same name
//   value=field    a field of another name, or a fixed amount
//   @value         the second floor's, when the request's `floor` says so
//   value#=field   one more of the kind that the field numbers (value1, value2, …); 0 is none
// What is earned may pay for what is bought. A state text or number that the request leaves out stays as it
// is.
struct Row {
  int opcode;
  Proof proof;
  std::string_view name;
  std::string_view earns;
  std::string_view pays;
  std::string_view keeps;
  void (*also)(Exchange& exchange) = nullptr;  // what the columns can't say; refuses by throwing
};

}  // namespace server
