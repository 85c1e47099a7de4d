/*
 * Keeps the presents that wait for a player, lists them and hands them out. Both present() and
 * presentDecoration() add a record under a new number; listPresents shows the records, and
 * claimPresent turns one into goods and removes it. Records are read from the player's presentInfo
 * and written back by keep(), without which changes are lost. Decorations are not simply earned:
 * the game sends its storage with the new piece in it, and giveDecoration accounts for that piece.
 * Rewards of events take the same way.
 */
#include "server/requests/Presents.h"

#include <algorithm>

#include "Classes/rules/RewardKinds.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Request.h"
#include "server/requests/Whales.h"

namespace server {
namespace {

constexpr std::int64_t MINUTE = 60;

Records presentsOf(const Player& player) {
  return Records(player, "presentInfo", "presentList", "present");
}

// Numbers don't come again, so that nobody claims another present than the one that they see.
pugi::xml_node addPresent(Records& presents, Player& receiver, const Game& game) {
  // The waiting presents are looked at as well, since some came without this counter. With a last
  // number of 4 and a waiting present 7, the new one is 8. The counter stays when a present is
  // claimed, so its number isn't used again.
  std::int64_t latest = receiver.number("lastPresentId");
  for (const pugi::xml_node one : presents.all()) latest = std::max(latest, valueOf(one, "presentId"));
  receiver.set("lastPresentId", latest + 1);
  const pugi::xml_node present = presents.findOrAdd({{"presentId", latest + 1}});
  // Only a first value: a letter with a date replaces it, which is why sign() has to come after
  // this.
  setValue(present, "time", game.now());
  return present;
}

void sign(pugi::xml_node present, const Letter& letter) {
  // Without a sender the record gets no nickName, and listPresents fills one in.
  if (const Player* sender = letter.from) {
    setValue(present, "userId", sender->id());
    setValue(present, "nickName", sender->text("nickName"));
    setValue(present, "level", sender->number("level"));
  }
  if (letter.date > 0) setValue(present, "time", letter.date);
  // The English text decides: without it the Korean one is left out, too.
  if (letter.message.english.empty()) return;
  setValue(present, "message", letter.message.korean);
  setValue(present, "message2", letter.message.english);
}

// The game hears of one message, and how old the present is. One that nobody signed would be from friends.
void listPresents(Exchange& exchange) {
  // These records are changed for the answer only and are not kept, so the player's own still have
  // both languages and the time.
  const Records presents = presentsOf(exchange.player);
  for (pugi::xml_node present : presents.all()) {
    const std::string english = present.child_value("message2");
    if (!exchange.request.isKorean() && !english.empty()) setValue(present, "message", english);
    if (!present.child("nickName")) setValue(present, "nickName", std::string("Kelpmoor"));
    // Whole minutes, rounded down: 150 seconds are 2. A present without a time gets none.
    if (const std::int64_t sent = valueOf(present, "time"); sent > 0)
      setValue(present, "minute", (exchange.game.now() - sent) / MINUTE);
    // Has to come last, as both values are read above.
    for (const char* own : {"message2", "time"}) present.remove_child(own);
  }
  exchange.answer.copy(presents.root());
}

// The game has put it into the storage that it sends. Whose floor's it is follows from the floor that is
// shown.
void giveDecoration(Exchange& exchange, int code, std::int64_t id, std::int64_t grade, std::int64_t count) {
  // Looks through the decorations that are new in the sent storage. The second number of the key,
  // id[1], isn't compared. The count may be spread over several entries: for 3 pieces and two
  // entries of 2, the first gives 2 and the second 1. Whatever is left over refuses the request.
  for (const auto& [thing, came] : exchange.things.came(Thing::DECORATION)) {
    if (thing.id[0] != rules::decorationOf(code) || thing.id[2] != id || thing.id[3] != grade) continue;
    const std::int64_t given = std::min(came, count);
    exchange.things.give(thing, given);
    count -= given;
  }
  if (count > 0)
    throw Refusal{NOT_POSSIBLE, {"선물이 창고에 없습니다.", "The present isn't in the storage."}};
}

void claimPresent(Exchange& exchange) {
  Player& player = exchange.player;
  const Records presents = presentsOf(player);
  const pugi::xml_node present = presents.find({{"presentId", exchange.fields.amount("presentId")}});
  // A claimed present is removed, so a number that isn't found is taken as claimed before.
  if (!present) throw Refusal{REPEATED, {"이미 받은 선물입니다.", "You already have this present."}};
  // Goods with an empty present name can't come in a present and are passed over.
  for (const rules::GoodNames& names : rules::GOODS)
    if (*names.present != '\0') player.earn(names.balance, valueOf(present, names.present));
  if (const std::int64_t whale = valueOf(present, "whale"); whale > 0) addWhale(exchange.game, player, whale);
  // Asks for the element and not its value, so that a code of 0 counts, too.
  if (present.child("decoId"))
    giveDecoration(exchange, static_cast<int>(valueOf(present, "decoId")), valueOf(present, "itemId"),
                   valueOf(present, "itemGrade"), valueOf(present, "itemCnt"));
  // Comes after everything that can refuse, so that a present whose decoration is missing goes on
  // waiting.
  presents.root().remove_child(present);
  presents.keep(player);
}

// What waits from the beginning came with the registration.
void begin(Player& player, const Game& game) {
  const Records presents = presentsOf(player);
  // Without a time, listPresents couldn't tell how old these are.
  for (const pugi::xml_node present : presents.all()) setValue(present, "time", game.now());
  presents.keep(player);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {906, Proof::Session, "presents", "", "", "", listPresents},
    {907, Proof::Signed, "claim a present", "", "", "storageInfo", claimPresent},
};

}  // namespace

// Each gift becomes a present of its own, with its own number and letter; the records are written
// back once, after the last.
void present(Player& receiver, const Game& game, std::span<const Gift> gifts) {
  Records presents = presentsOf(receiver);
  for (const auto& [amount, letter] : gifts) {
    const pugi::xml_node entry = addPresent(presents, receiver, game);
    setValue(entry, rules::namesOf(amount.good).present, amount.count);
    sign(entry, letter);
  }
  presents.keep(receiver);
}

void present(Player& receiver, const Game& game, const rules::Amount& amount, const Letter& letter) {
  const Gift gift{amount, letter};
  present(receiver, game, {&gift, 1});
}

// One piece of grade 0, without a letter. The player gets it through giveDecoration when claiming
// it.
void presentDecoration(Player& receiver, const Game& game, ShopKind kind, std::int64_t item) {
  Records presents = presentsOf(receiver);
  const pugi::xml_node entry = addPresent(presents, receiver, game);
  setValue(entry, "decoId", rules::codeOf(kind));
  setValue(entry, "itemId", item);
  setValue(entry, "itemGrade", 0);
  setValue(entry, "itemCnt", 1);
  presents.keep(receiver);
}

std::int64_t countPresents(const Player& player) {
  const Records presents = presentsOf(player);
  const auto all = presents.all();
  // Counts by walking through the records.
  return std::distance(all.begin(), all.end());
}

void giveReward(Exchange& exchange, pugi::xml_node event) {
  // The event numbers its rewards in its own way, so the good is looked up by the event column of
  // the table of goods.
  const rules::Good good = rules::goodOf(&rules::GoodNames::event, event.attribute("rewardType").as_int());
  if (good == rules::DECORATION) {
    // Refuses when the sent storage doesn't hold the decoration, whereas other goods are just
    // added to the balance.
    giveDecoration(exchange, event.attribute("decoId").as_int(), event.attribute("itemId").as_llong(),
                   event.attribute("itemGrade").as_llong(), event.attribute("itemCnt").as_llong());
  } else {
    exchange.player.earn({.good = good, .count = event.attribute("reward").as_int()});
  }
}

const Feature features::presents = {
    .rows = ROWS,
    .atStart = begin,
};

}  // namespace server
