#include "server/requests/Pets.h"

#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Premises.h"

namespace server {

int grownLevel(const Game& game, std::int64_t touches) {
  const pugi::xml_document levels = loadPrices(game.settings(), "info/etc/pet_upgrade_info.xml");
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

const Feature features::pets = {
    .values = "petId petTime",
    .states = {{15, "petInfo"}},
};

}  // namespace server
