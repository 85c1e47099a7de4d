/*
 * Moves the two tutorials forward and pays the reward at their end. A stored step below 0 means
 * that the tutorial is over, and both raiseStep and finish go by that.
 */
#include "server/requests/Tutorial.h"

#include "Classes/rules/Tutorial.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"

namespace server {

void raiseStep(Player& player, std::string_view tutorial, std::int64_t step) {
  const std::int64_t before = player.number(tutorial);
  const int last = tutorial == "tutorial" ? rules::LAST_TUTORIAL_STEP : rules::LAST_CAFE_TUTORIAL_STEP;
  // A step that doesn't fit is ignored, not refused: at step 5, a 3 or another 5 changes nothing.
  if (before >= 0 && step > before && step <= last) player.set(tutorial, step);
}

namespace {

template <std::size_t N>
void finish(Exchange& exchange, std::string_view tutorial, const rules::Amount (&reward)[N]) {
  // Ordinary steps come through the same rows and leave here without a reward.
  if (exchange.fields.number("tutorial") != rules::TUTORIAL_DONE) return;
  Player& player = exchange.player;
  // Checked before anything is earned, so the reward can't be paid twice.
  if (player.number(tutorial) < 0)
    throw Refusal{NOT_POSSIBLE, {"이미 끝낸 튜토리얼입니다.", "This tutorial is over already."}};
  player.set(tutorial, rules::TUTORIAL_DONE);
  for (const rules::Amount& amount : reward) player.earn(amount);
}

void finishFirstFloor(Exchange& exchange) {
  finish(exchange, "tutorial", rules::TUTORIAL_REWARD);
}

void finishCafe(Exchange& exchange) {
  // This holds for every step of the cafe's tutorial, not just the last.
  if (exchange.player.text("cafe.decoInfo").empty())
    throw Refusal{NOT_POSSIBLE, {"아직 2층이 없습니다.", "There is no second floor yet."}};
  finish(exchange, "cafe.tutorial", rules::CAFE_TUTORIAL_REWARD);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {919, Proof::Signed, "a step of the tutorial is done", "", "", "tutorial", finishFirstFloor},
    {917, Proof::Signed, "a step of the cafe's tutorial is done", "", "", "cafe.tutorial=tutorial",
     finishCafe},
};

}  // namespace

const Feature features::tutorial = {.rows = ROWS, .values = "tutorial", .cafeValues = "tutorial"};

}  // namespace server
