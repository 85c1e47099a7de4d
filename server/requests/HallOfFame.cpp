#include "server/requests/HallOfFame.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "server/Answer.h"
#include "server/Game.h"
#include "server/requests/Floor.h"
#include "server/requests/People.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

constexpr std::string_view REPUTATION = "specialPoint";

// The game numbers these lists together with the recommended players.
struct Fame {
  std::int64_t list;
  int floor;
  const char* value;
};
constexpr Fame FAMES[] = {
    {0, 0, "level"},         {1, 0, "likeCnt"},        {2, 0, "bestScore"}, {3, 0, "specialPoint"},
    {4, 0, "socialLevel"},   {7, 0, "rankingScore"},   {8, 1, "bestScore"}, {9, 1, "specialPoint"},
    {10, 1, "rankingScore"}, {11, 0, "foodBankLevel"},
};

}  // namespace

bool listFamous(Exchange& exchange, std::int64_t list) {
  const auto* fame = std::ranges::find(FAMES, list, &Fame::list);
  if (fame == std::end(FAMES)) return false;
  Player player = asker(exchange);
  const std::string value = onFloor(fame->floor, fame->value);
  // Others are known as they were at their last login. Of themselves the player reads beside the list what
  // they have now.
  if (fame->value == REPUTATION) {
    player.set(value, reputationOf(exchange.game, player, fame->floor));
    exchange.game.store().save(player);
  }
  exchange.answer.add("rankingScore", player.number("rankingScore"));
  exchange.answer.add("cafeRankingScore", player.number("cafe.rankingScore"));
  exchange.answer.add("likeCnt", player.number("likeCnt"));

  PlayerList famous;
  std::int64_t rank = 0;
  for (const std::int64_t one : exchange.game.store().best(value, PlayerList::LONGEST)) {
    Player seen = seenBy(exchange, one);
    if (seen.number(value) == 0) continue;
    seen.set(fame->value, seen.number(value));
    famous.add(seen, {{"rank", ++rank}});
  }
  famous.tell(exchange);
  return true;
}

}  // namespace server
