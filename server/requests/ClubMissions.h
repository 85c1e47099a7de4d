#pragma once

#include "server/Refusal.h"

namespace server {

class Player;
struct Exchange;

// What the request has brought the player also counts for the club's missions.
void followClub(Exchange& exchange, const Player& before);

// A member takes the reward for what they have reached in a run.
template <class Run, class Score>
void claimOnce(bool isEarned, const Run& run, Score own) {
  if (!run.isOver || !isEarned)
    throw Refusal{NOT_POSSIBLE, {"받을 수 없는 보상입니다.", "You can't have this reward."}};
  if (own->isPaid) throw Refusal{REPEATED, {"이미 받은 보상입니다.", "You already have this reward."}};
  own->isPaid = true;
}

}  // namespace server
