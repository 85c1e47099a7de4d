#pragma once

#include <vector>

#include "Fixture.h"
#include "server/Features.h"

// A player, and requests about their things that no honest game would send.
class LieTest : public ServerTest {
 protected:
  struct Lie {
    int opcode;
    const char* what;
    Client::Values fields;
  };
  // Each is refused, and the player has what they had before.
  void expectNothingFor(const std::vector<Lie>& lies) {
    const server::Player::Values before = record(client);
    for (const auto& [opcode, what, fields] : lies) {
      const bool isCounted = server::findRow(opcode)->proof >= server::Proof::Counted;
      const auto answer = isCounted ? client.counted(opcode, fields) : client.play(opcode, fields);
      EXPECT_NE(answer.result, 0) << what;
      EXPECT_EQ(record(client), before) << what;
    }
  }

  Client client = player();
};
