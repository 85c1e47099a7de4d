#include "server/requests/Videos.h"

#include <random>

#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"

namespace server {
namespace {

constexpr std::int64_t FOR_A_DISH = 6;

// At midnight all of the day's videos are there again.
void beginDay(Player& player, const Game& game) {
  const std::int64_t today = lastMidnight(game.now());
  if (player.number("videoDay") == today) return;
  player.set("videoDay", today);
  player.set("videoAdCnt", 0);
  player.set("videoAdCookingFinishCnt", 0);
}

void checkDishesOfToday(const Player& player) {
  if (player.number("videoAdCookingFinishCnt") >= player.number("videoAdCookingFinishCntPerDay")) {
    throw Refusal{NOT_POSSIBLE, {"오늘 볼 수 있는 광고를 모두 보았습니다.", "There are no more ads today."}};
  }
}

void offerReward(Exchange& exchange) {
  if (exchange.fields.amount("type") != FOR_A_DISH) refuseDamaged("type");
  Player& player = exchange.player;
  beginDay(player, exchange.game);
  checkDishesOfToday(player);
  constexpr std::int64_t most = 999'999'999'999;  // the game reads it as a double
  std::random_device source;
  player.set("videoAdRewardId", std::uniform_int_distribution<std::int64_t>(1, most)(source));
  exchange.answer.add("videoAdRewardId", player.number("videoAdRewardId"));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2103, Proof::Signed, "a video begins", "", "", "", offerReward},
};

}  // namespace

void payWithVideo(Exchange& exchange, std::int64_t reward) {
  Player& player = exchange.player;
  if (player.number("videoAdRewardId") != reward) refuseDamaged("videoAdRewardId");
  beginDay(player, exchange.game);
  checkDishesOfToday(player);
  player.set("videoAdRewardId", 0);
  player.earn("videoAdCookingFinishCnt", 1);
}

const Feature features::videos = {
    .rows = ROWS,
    .values =
        "videoAdCntPerDay videoAdCookingFinishCntPerDay videoAdCnt videoAdCookingFinishCnt videoAdBlock",
    .atReturn = beginDay,
};

}  // namespace server
