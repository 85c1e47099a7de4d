#include "server/requests/Day.h"

#include "Classes/cipher/Base64.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Values.h"
#include "server/Words.h"
#include "server/requests/Calendar.h"
#include "server/requests/Friendship.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

// A game whose clock is ahead asks too early: the next midnight tells it that this is still yesterday.
void tellDay(Exchange& exchange) {
  Player& player = exchange.player;
  beginDay(player, exchange.game);
  // Whoever stays for days is seen by others as they are today.
  player.set("specialPoint", reputationOf(exchange.game, player, 0));
  exchange.answer.addSigned("userInfo", valuesOfDay(asTold(player, exchange.game)), player.text("sessionId"));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1079, Proof::Signed, "a new day", "", "", "", tellDay},
};

}  // namespace

void beginDay(Player& player, Game& game) {
  followFriends(game, player);
  for (const Feature* feature : allFeatures())
    if (feature->atDay != nullptr) feature->atDay(player, game);
}

Player asTold(const Player& player, const Game& game) {
  Player told = player;
  for (const Feature* feature : allFeatures())
    if (feature->atLogin != nullptr) feature->atLogin(told, game);
  return told;
}

std::string valuesOfDay(const Player& told) {
  std::string values;
  for (const Feature* feature : allFeatures()) {
    values += valuesOf(told, feature->dayValues);
    for (const std::string_view name : words(feature->dayElements))
      values += cipher::base64_decode(told.text(name));
  }
  return values;
}

const Feature features::day = {
    .rows = ROWS,
    .dayValues = "loginCnt tomorrow",
    .atLogin = [](Player& shown, const Game& game) { shown.set("tomorrow", nextMidnight(game.now())); },
};

}  // namespace server
