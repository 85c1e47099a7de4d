#pragma once

#include <chrono>
#include <list>
#include <optional>
#include <random>
#include <string>

namespace server {

// What the server does wrong on purpose, so that a test can see how the game takes it. One fault is a line:
//   refuse OPCODE RESULT   answers with that result; nothing changes
//   late OPCODE SECONDS    carries the request out, and answers after that time
//   cut OPCODE             carries the request out, and hangs up in the middle of the answer
//   foreign OPCODE         answers with somebody else's page, as a public network does before its login
//   clear                  ends all faults
// With `xN` at its end a fault happens N times, with `/N` only to one request in N, now and then: each start
// of the game makes the same requests, and every tenth could always be the first one after them. OPCODE can
// be `any`.
class Faults {
 public:
  struct Fault {
    enum class Kind { Refuse, Late, Cut, Foreign };
    Kind kind = Kind::Refuse;
    std::optional<int> opcode;  // any when there is none
    int value = 0;
    std::optional<int> times;  // for ever when there is none
    unsigned oneIn = 1;
  };

  // False for a line that can't be read.
  bool set(const std::string& line);
  // The first fault for this request, which has happened once more by that.
  std::optional<Fault> take(int opcode);

 private:
  std::list<Fault> m_faults;
  std::minstd_rand m_chance;  // the same in each run
};

}  // namespace server
