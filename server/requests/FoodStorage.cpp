#include "Classes/rules/Machines.h"
#include "Classes/rules/Restaurant.h"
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

// The last skin asks for the skill, those before it for a level each.
bool isOpen(const Player& player, std::int64_t skin) {
  constexpr std::int64_t ofSkill = 4;
  constexpr std::int64_t levelBefore = 19;
  if (skin >= ofSkill) return skin == ofSkill && player.number("foodStorageSkill") > 0;
  return skin == 0 ||
         Premises(player, 0).level(rules::UPGRADE_FLOOR_ITEM, rules::FOOD_STORAGE) >= levelBefore + skin;
}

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
