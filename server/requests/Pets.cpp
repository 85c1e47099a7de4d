/*
 * Gives out the gifts of pets and the rewards for feeding strays, and works out how far a pet has
 * grown. A pet's record holds touchCnt, from which the table of levels gives its level, and
 * touchTime, from which the wait for the next gift runs. The stray has no record: its time and
 * kind are the player's strayAt and petId. Paying to skip a wait moves the stored time back, so
 * that the usual check then finds the wait over. Changes to a pet's record last only once keep()
 * has written them to the player.
 */
#include "server/requests/Pets.h"

#include <algorithm>
#include <string>

#include "Classes/rules/Levels.h"
#include "Classes/rules/Pets.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Layouts.h"
#include "server/requests/People.h"
#include "server/requests/Premises.h"
#include "server/requests/Prizes.h"
#include "server/requests/Shown.h"
#include "server/requests/SideDishes.h"

namespace server {
namespace {

const pugi::xml_document& loadLevels(const Game& game) {
  return dataFile(game.settings(), "info/etc/pet_upgrade_info.xml");
}

// A level without an entry gives an empty node, whose attributes read as 0.
pugi::xml_node levelEntry(const pugi::xml_document& levels, int level) {
  return levels.child("petUpgradeInfo").find_child_by_attribute("level", std::to_string(level).c_str());
}

Records recordsOf(const Player& player) {
  return {player, "petInfo", "petInfo", "pet"};
}

// --- pets

// A pet lives in all layouts that have its house, whichever is on the map.
bool hasHouse(const Player& player, std::int64_t pet) {
  // Premises reads its layout from a player, so each layout text is wrapped in a temporary one
  // that has nothing else.
  const auto isIn = [pet](const std::string& layout) {
    return Premises(Player(0, {{"decoInfo", layout}}), 0).hasItem("ph", pet);
  };
  bool isThere = isIn(player.text("decoInfo"));
  // The upper end is included: with a storageCnt of 2, the waiting layouts 0, 1 and 2 are
  // searched.
  for (int layout = 0; !isThere && layout <= player.number("storageCnt"); ++layout)
    isThere = isIn(player.text(waitingText("decoInfo", layout)));
  return isThere;
}

// The record of the pet that the request names. It begins with the first thing that happens to the pet.
pugi::xml_node requestedPet(const Exchange& exchange, Records& pets) {
  const std::int64_t kind = exchange.fields.amount("petId");
  if (!hasHouse(exchange.player, kind)) refuseDamaged("petId");
  pugi::xml_node pet = pets.findOrAdd({{"petId", kind}});
  // Gives a new record its touchCnt; an old one keeps the number that it has.
  setValue(pet, "touchCnt", valueOf(pet, "touchCnt"));
  return pet;
}

// Positive while the pet still waits, zero or below once the gift is ready.
std::int64_t secondsToGift(const Exchange& exchange, pugi::xml_node pet) {
  return valueOf(pet, "touchTime") + rules::PET_GIFT_SECONDS - exchange.game.now();
}

// One thing, as the game has drawn it.
void drawGift(Exchange& exchange, int level) {
  int things = drawRecipePiece(exchange) + static_cast<int>(drawSideDishes(exchange, 1, 0));
  for (const rules::Good good : {rules::DIAMOND, rules::VIRORU, rules::LOTTERY_TICKET})
    things += drawAmount(exchange, good, 1);
  // The gold depends on the level, so the request may name exactly this sum or none.
  const int gold = rules::goldOfPetGift(level);
  if (const std::int64_t drawn = exchange.fields.amount("gold"); drawn != 0 && drawn != gold)
    refuseDamaged("gold");
  things += drawAmount(exchange, rules::GOLD, gold);
  // A gift of nothing passes, but two things at once don't, whichever kinds they are.
  if (things > 1) refuseDamaged("gift");
}

// With its gift a pet may reach a level, which brings experience, too.
void takeGift(Exchange& exchange) {
  Records pets = recordsOf(exchange.player);
  pugi::xml_node pet = requestedPet(exchange, pets);
  const std::int64_t wait = secondsToGift(exchange, pet);
  // Up to LATENESS seconds too early still counts as ready.
  if (wait > LATENESS)
    throw Refusal{NOT_POSSIBLE, {"펫이 아직 선물을 준비하지 못했어요.", "The pet has no gift yet."}};
  const std::int64_t touches = valueOf(pet, "touchCnt");
  // The level before this touch decides the gold and the experience of the gift.
  const int level = grownLevel(exchange.game, touches);
  drawGift(exchange, level);
  exchange.player.earn("exp", rules::expOfPetGift(level));
  // Takes the old count, since earnGrowth adds the touch itself. With the new count it would
  // compare the wrong two levels and miss the one just reached.
  earnGrowth(exchange, touches);
  setValue(pet, "touchCnt", touches + 1);
  // The wait may still be above zero here, as a gift can be taken a little early, so beginWaiting
  // is told of it.
  setValue(pet, "touchTime", beginWaiting(exchange.game.now(), wait));
  pets.keep(exchange.player);
}

void buyFood(Exchange& exchange) {
  Records pets = recordsOf(exchange.player);
  pugi::xml_node pet = requestedPet(exchange, pets);
  payNotToWait(exchange, secondsToGift(exchange, pet), rules::priceOfPetFood);
  // Makes secondsToGift exactly 0 at this moment, so the gift can be taken at once.
  setValue(pet, "touchTime", exchange.game.now() - rules::PET_GIFT_SECONDS);
  pets.keep(exchange.player);
}

void renamePet(Exchange& exchange) {
  // Checked before the record is looked up or added. An empty name passes.
  checkAnimalName("petName", exchange.fields.text("petName"));
  Records pets = recordsOf(exchange.player);
  pugi::xml_node pet = requestedPet(exchange, pets);
  setValue(pet, "petName", exchange.fields.text("petName"));
  pets.keep(exchange.player);
}

// --- strays

std::int64_t secondsToStray(const Exchange& exchange) {
  return exchange.player.number("strayAt") + rules::STRAY_SECONDS - exchange.game.now();
}

// The game has drawn the kinds of this one and of the next. Only of a first one the server doesn't know it.
void feedStray(Exchange& exchange) {
  Player& player = exchange.player;
  const Fields& fields = exchange.fields;
  const std::int64_t kind = fields.amount("petId");
  const std::int64_t next = fields.amount("nextPetId");
  const std::int64_t expected = player.number("petId");
  // A negative expected kind means that it isn't known, and then each kind below PET_KINDS passes.
  // Otherwise the request has to name the one that was kept from the last feeding.
  if (kind >= rules::PET_KINDS || (expected >= 0 && kind != expected)) refuseDamaged("petId");
  if (next >= rules::PET_KINDS) refuseDamaged("nextPetId");
  if (!rules::isStrayGold(fields.amount("gold"))) refuseDamaged("gold");
  const std::int64_t wait = secondsToStray(exchange);
  if (wait > LATENESS)
    throw Refusal{NOT_POSSIBLE, {"아직 길거리 동물이 오지 않았어요.", "No stray has come yet."}};
  drawAmount(exchange, rules::GOLD, fields.amount("gold"));
  player.earn({rules::EXP, rules::STRAY_EXP});
  // Counts this kind by itself, such as done.petCnt0; the row adds to done.petCnt, the count of
  // them all.
  player.earn("done.petCnt" + std::to_string(kind), 1);
  player.set("strayAt", beginWaiting(exchange.game.now(), wait));
  // The next feeding is checked against this kind.
  player.set("petId", next);
  exchange.answer.add("petId", next);
}

void callStray(Exchange& exchange) {
  payNotToWait(exchange, secondsToStray(exchange), rules::priceOfStray);
  // As with a pet's food, the wait is then exactly 0.
  exchange.player.set("strayAt", exchange.game.now() - rules::STRAY_SECONDS);
}

void tellTime(Player& shown, const Game& game) {
  // The game gets the seconds that have passed since strayAt, not the moment itself.
  shown.set("petTime", game.now() - shown.number("strayAt"));
}

void begin(Player& player, const Game& game) {
  // A new player waits the full STRAY_SECONDS for the first stray.
  player.set("strayAt", game.now());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1087, Proof::Signed, "take a pet's gift", "", "", "foodstuffStorageInfo", takeGift},
    {1043, Proof::Signed, "food for a pet", "", "", "", buyFood},
    {1042, Proof::Signed, "a pet's name", "", "", "", renamePet},
    {915, Proof::Signed, "feed a stray", "done.petCnt=1", "", "", feedStray},
    {1016, Proof::Signed, "call a stray", "", "", "", callStray},
};

}  // namespace

int grownLevel(const Game& game, std::int64_t touches) {
  const pugi::xml_document& levels = loadLevels(game);
  // Each step that is reached adds one, so the first makes level 0. With steps at 0, 10 and 30, 12
  // touches give -1 + 2 = 1.
  int level = -1;
  for (const pugi::xml_node step : levels.child("petUpgradeInfo"))
    level += touches >= step.attribute("cnt").as_llong();
  return level;
}

int reputationAfter(const Game& game, std::int64_t touches) {
  const pugi::xml_document& levels = loadLevels(game);
  return levelEntry(levels, grownLevel(game, touches)).attribute("sp").as_int();
}

void earnGrowth(Exchange& exchange, std::int64_t touchesBefore) {
  const int level = grownLevel(exchange.game, touchesBefore + 1);
  // Most touches end here if the steps lie far apart. Should one touch pass two steps, only the
  // higher level pays.
  if (level == grownLevel(exchange.game, touchesBefore)) return;
  const pugi::xml_document& levels = loadLevels(exchange.game);
  exchange.player.earn("exp", rules::expOfPurchase(levelEntry(levels, level).attribute("exp").as_int()));
}

int levelOfPet(const Game& game, const Player& player, std::int64_t house) {
  // Unlike hasHouse, this looks only at the layout that is on the map.
  if (!Premises(player, 0).hasItem("ph", house)) return -1;
  const Records pets = recordsOf(player);
  return grownLevel(game, valueOf(pets.find({{"petId", house}}), "touchCnt"));
}

int reputationOfPet(const Game& game, const Player& player, std::int64_t house) {
  const pugi::xml_document& levels = loadLevels(game);
  // Without the house the level is -1, which has no entry in a table that counts from 0, so the
  // reputation is 0.
  return levelEntry(levels, levelOfPet(game, player, house)).attribute("sp").as_int();
}

const Feature features::pets = {
    .rows = ROWS,
    .values = "petId petTime",
    .states = {{15, "petInfo"}},
    .atLogin = tellTime,
    .atStart = begin,
};

}  // namespace server
