#include "server/Features.h"
#include "server/Game.h"

namespace server {
namespace {

template <int Draws>
void countDraws(Exchange& exchange) {
  exchange.player.earn("done.gachaCnt", Draws);
}

constexpr const char* PRIZES =
    "gold cash diamond coupon# droneItem# boatItem# cafe.foodStoreItem#=foodStoreItem "
    "cafe.pantryItem#=pantryItem";

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {931, Proof::Counted, "buy lottery tickets", "gacha", "cash diamond", ""},
    {912, Proof::Signed, "lottery", PRIZES, "gacha freeGacha", "foodstuffStorageInfo tutorial",
     countDraws<1>},
    {920, Proof::Signed, "ten lotteries", PRIZES, "gacha=10", "foodstuffStorageInfo", countDraws<10>},
};

}  // namespace

const Feature features::lottery = {
    .rows = ROWS,
    .values = "gacha freeGacha",
};

}  // namespace server
