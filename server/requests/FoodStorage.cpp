#include "Classes/rules/Restaurant.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {
namespace {

void raiseStorageSkill(Exchange& exchange) {
  const std::int64_t level = exchange.player.number("foodStorageSkill");
  if (exchange.fields.number("level") != level || level >= rules::FOOD_STORAGE_SKILLS) refuseDamaged("level");
  exchange.player.set("foodStorageSkill", level + 1);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {935, Proof::Signed, "food storage skill", "", "giftCard", "specialPoint", raiseStorageSkill},
    {936, Proof::Signed, "food storage skin", "", "", "foodStorageSkin=itemId"},
    {902, Proof::Session, "food storage skin from its shop", "", "", "foodStorageSkin=skinId"},
};

}  // namespace

const Feature features::foodStorage = {
    .rows = ROWS,
    .values = "foodStorageSkill foodStorageSkin",
    .states = {{9, "foodStorageInfo"}},
};

}  // namespace server
