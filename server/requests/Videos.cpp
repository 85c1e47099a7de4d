#include "server/requests/Videos.h"

#include <random>
#include <string>

#include "Classes/rules/Videos.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/PartNeeds.h"

namespace server {
namespace {

// How many were watched today.
constexpr const char* DISHES = "videoAdCookingFinishCnt";
constexpr const char* THINGS = "videoAdCnt";

// At midnight all of the day's videos are there again.
void beginDay(Player& player, Game& game) {
  const std::int64_t today = lastMidnight(game.now());
  if (player.number("videoDay") == today) return;
  player.set("videoDay", today);
  player.set(THINGS, 0);
  player.set(DISHES, 0);
}

void checkToday(const Player& player, const std::string& count) {
  if (player.number(count) >= player.number(count + "PerDay")) {
    throw Refusal{NOT_POSSIBLE, {"오늘 볼 수 있는 광고를 모두 보았습니다.", "There are no more ads today."}};
  }
}

// What the request wants to watch a video for; nothing for a dish.
rules::Good wantedGood(const Exchange& exchange) {
  const std::int64_t type = exchange.fields.amount("type");
  const std::int64_t part = exchange.fields.amount("itemId");
  if (type == rules::DISH_VIDEO) return rules::NOTHING;
  if (type > rules::DISH_VIDEO) refuseDamaged("type");
  const rules::Good good = rules::VIDEO_GOODS[type];
  if (good == rules::VIRORU) return good;
  if (part < 1 || part > rules::namesOf(good).kinds) refuseDamaged("itemId");
  const rules::Good wanted = good + static_cast<int>(part - 1);
  if (!isPartOfUse(exchange, wanted))
    throw Refusal{NOT_POSSIBLE, {"더 이상 필요하지 않은 부품입니다.", "This part isn't needed."}};
  return wanted;
}

void offerReward(Exchange& exchange) {
  Player& player = exchange.player;
  beginDay(player, exchange.game);
  const rules::Good good = wantedGood(exchange);
  checkToday(player, good == rules::NOTHING ? DISHES : THINGS);
  player.set("videoAdGood", good);
  constexpr std::int64_t most = 999'999'999'999;  // the game reads it as a double
  std::random_device source;
  player.set("videoAdRewardId", std::uniform_int_distribution<std::int64_t>(1, most)(source));
  exchange.answer.add("videoAdRewardId", player.number("videoAdRewardId"));
}

// The number is good for one reward.
void redeem(Player& player, std::int64_t reward, bool isForDish) {
  const bool isOffered = reward != 0 && player.number("videoAdRewardId") == reward;
  if (!isOffered || isForDish != (player.number("videoAdGood") == rules::NOTHING))
    refuseDamaged("videoAdRewardId");
  player.set("videoAdRewardId", 0);
}

// Also of a video that began before midnight, which counts for the new day then.
void giveReward(Exchange& exchange) {
  Player& player = exchange.player;
  redeem(player, exchange.fields.amount("videoAdRewardId"), /*isForDish=*/false);
  beginDay(player, exchange.game);
  player.earn(THINGS, 1);
  player.earn({static_cast<rules::Good>(player.number("videoAdGood")), 1});
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2101, Proof::Signed, "a video's reward", "", "", "", giveReward},
    {2103, Proof::Signed, "a video begins", "", "", "", offerReward},
};

}  // namespace

void payWithVideo(Exchange& exchange, std::int64_t reward) {
  Player& player = exchange.player;
  redeem(player, reward, /*isForDish=*/true);
  beginDay(player, exchange.game);
  checkToday(player, DISHES);
  player.earn(DISHES, 1);
}

const Feature features::videos = {
    .rows = ROWS,
    .values = "videoAdCntPerDay videoAdCookingFinishCntPerDay videoAdBlock",
    .dayValues = "videoAdCnt videoAdCookingFinishCnt",
    .atDay = beginDay,
};

}  // namespace server
