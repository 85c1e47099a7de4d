/*
 * Raises the skill of the food storage and changes the skin that it wears. Both skin requests end
 * in one check, made from the stored upgrade level and skill, and differ only in the field that
 * holds the skin's number.
 */
#include "Classes/rules/Machines.h"
#include "Classes/rules/Restaurant.h"
#include "Classes/rules/Skins.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"
#include "server/requests/Skill.h"

namespace server {
namespace {

void raiseStorageSkill(Exchange& exchange) {
  raiseSkill(exchange, "foodStorageSkill", rules::FOOD_STORAGE_SKILLS, rules::priceOfStorageSkill);
}

// Level and skill come from the player's stored values, so the request has no say in them beyond
// the skin's number.
bool isOpen(const Player& player, std::int64_t skin) {
  const std::int64_t level = Premises(player, 0).level(rules::UPGRADE_FLOOR_ITEM, rules::FOOD_STORAGE);
  return rules::opensStorageSkin(skin, level, player.number("foodStorageSkill"));
}

// Changing skins costs nothing here: being unlocked is the one condition, and a refusal leaves the
// old skin in place.
void wear(Exchange& exchange, std::int64_t skin) {
  if (!isOpen(exchange.player, skin))
    throw Refusal{NOT_POSSIBLE, {"아직 사용할 수 없는 스킨입니다.", "This skin is still locked."}};
  exchange.player.set("foodStorageSkin", skin);
}

void wearSkin(Exchange& exchange) {
  wear(exchange, exchange.fields.amount("itemId"));
}

void wearSkinOfShop(Exchange& exchange) {
  wear(exchange, exchange.fields.amount("skinId"));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {935, Proof::Signed, "food storage skill", "", "", "", raiseStorageSkill},
    {936, Proof::Signed, "food storage skin", "", "", "", wearSkin},
    {902, Proof::Session, "food storage skin from its shop", "", "", "", wearSkinOfShop},
};

}  // namespace

const Feature features::foodStorage = {
    .rows = ROWS,
    .values = "foodStorageSkill foodStorageSkin",
};

}  // namespace server
