/*
 * Loads players for those who ask about them, checks the texts that players write, and builds the
 * list of friends. A PlayerList gathers its rows through add() and puts them into the answer with
 * tell().
 */
#include "server/requests/People.h"

#include "Classes/rules/Texts.h"
#include "server/Answer.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Values.h"
#include "server/requests/Neighbours.h"

namespace server {

Player asker(Exchange& exchange) {
  Player player = exchange.game.store().load(exchange.fields.amount("userId"));
  if (player.values().empty()) refuseDamaged("userId");
  moveNeighboursIn(exchange.game);
  followNeighbours(exchange.game, player);
  // Saved here, so that a caller that only reads the player keeps what the neighbours did.
  exchange.game.store().save(player);
  return player;
}

Player seenBy(const Exchange& exchange, std::int64_t player) {
  Player seen = exchange.game.store().load(player);
  // A deleted account looks the same to the caller as an unknown one.
  if (seen.number("deletedAt") != 0) return {};
  for (const char* text : {"nickName", "greeting"}) {
    const std::string& english = seen.text(text + std::string("2"));
    // This overwrites the Korean text in the loaded copy, which is why saving it would lose that
    // text.
    if (!exchange.request.isKorean() && !english.empty()) seen.set(text, english);
  }
  return seen;
}

void refuseUnknownPlayer() {
  throw Refusal{NOT_POSSIBLE, {"존재하지 않는 플레이어입니다.", "There is no such player."}};
}

void checkText(const std::string& field, const std::string& text, const rules::TextKind& kind) {
  // Too long a text is told to the player with its limit; an empty or unreadable one counts as a
  // damaged request.
  if (rules::isTooLong(text, kind)) {
    const std::string most = std::to_string(kind.longest);
    throw Refusal{NOT_POSSIBLE,
                  {most + "자까지 쓸 수 있습니다.", "You can write up to " + most + " characters."}};
  }
  if (text.empty() || !rules::isReadable(text, kind)) refuseDamaged(field);
}

void checkAnimalName(const std::string& field, const std::string& name) {
  // Checked first, because checkText refuses an empty text.
  if (!name.empty()) checkText(field, name, rules::NAME);
}

void PlayerList::add(const Player& player, Values more) {
  std::string row = element("userId", std::to_string(player.id())) +
                    valuesOf(player,
                             "nickName shopNumber level socialLevel specialPoint likeCnt photo iconBg icon "
                             "profile bestScore rankingScore") +
                    element("donationLevel", player.text("foodBankLevel"));
  for (const auto& [name, value] : more) row += element(name, std::to_string(value));
  m_rows += "<friend>" + row + "</friend>";
}

void PlayerList::tell(Exchange& exchange) const {
  exchange.answer.addList("friendList", m_rows);
}

}  // namespace server
