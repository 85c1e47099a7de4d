#include "server/requests/Pets.h"

#include <string>

#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Premises.h"

namespace server {
namespace {

constexpr const char* LEVELS = "info/etc/pet_upgrade_info.xml";

}  // namespace

int grownLevel(const Game& game, std::int64_t touches) {
  const pugi::xml_document levels = loadPrices(game.settings(), LEVELS);
  int level = -1;
  for (const pugi::xml_node step : levels.child("petUpgradeInfo"))
    level += touches >= step.attribute("cnt").as_llong();
  return level;
}

int levelOfPet(const Game& game, const Player& player, std::int64_t house) {
  if (!Premises(player, 0).hasItem("ph", house)) return -1;
  const Records pets(player, "petInfo", "petInfo", "pet");
  return grownLevel(game, valueOf(pets.find({{"petId", house}}), "touchCnt"));
}

int reputationOfPet(const Game& game, const Player& player, std::int64_t house) {
  const pugi::xml_document levels = loadPrices(game.settings(), LEVELS);
  const std::string level = std::to_string(levelOfPet(game, player, house));
  return levels.child("petUpgradeInfo")
      .find_child_by_attribute("level", level.c_str())
      .attribute("sp")
      .as_int();
}

const Feature features::pets = {
    .values = "petId petTime",
    .states = {{15, "petInfo"}},
};

}  // namespace server
