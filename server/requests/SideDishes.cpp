#include <string>

#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/requests/Floor.h"

namespace server {
namespace {

void keepDishDecoration(Exchange& exchange) {
  const std::string text = onFloor(exchange, "foodBaseInfo");
  Records recipes(exchange.player, text, "foodInfo", "food");
  pugi::xml_node recipe = recipes.findOrAdd(
      {{"chefId", exchange.fields.amount("chefId")}, {"foodId", exchange.fields.amount("foodId")}});
  // A plate without side dishes comes without the element.
  recipe.remove_child("foodDecoInfo");
  recipe.remove_child("foodDecoInfo2");
  recipe.append_child("foodDecoInfo2").text().set(exchange.fields.text("foodDecoInfo").c_str());
  recipes.keep(exchange.player);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {4036, Proof::Signed, "save a dish decoration", "gold=sellGold", "cash=buyCash gold=buyGold",
     "foodstuffStorageInfo tutorial", keepDishDecoration},
    {4037, Proof::Signed, "upgrade side dishes", "gold=sellGold", "cash=buyCash gold=buyGold",
     "foodstuffStorageInfo", keepDishDecoration},
    {4034, Proof::Signed, "sell side dishes", "gold", "", "foodstuffStorageInfo"},
    {4033, Proof::Signed, "combine side dishes", "", "", "foodstuffStorageInfo"},
};

}  // namespace

const Feature features::sideDishes = {
    .rows = ROWS,
    .states = {{10, "foodstuffStorageInfo"}},
};

}  // namespace server
