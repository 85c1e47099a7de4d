#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"

namespace server {
namespace {

void keepCostume(Exchange& exchange) {
  const bool isCafe = exchange.fields.number("floor") == 1;
  const auto text = [&]() -> const char* {
    switch (exchange.fields.number("characterType")) {
      case 0:
        return isCafe ? "cafe.chefInfo" : "chefInfo";
      case 1:
        return isCafe ? "cafe.cashierInfo" : "cashierInfo";
      case 2:
        return "serverInfo";
      case 4:
        return "cafe.managerInfo";
      default:
        return nullptr;
    }
  }();
  if (text != nullptr) replaceState(exchange.player, text, exchange.fields.text("characterInfo"));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1060, Proof::Signed, "hire a server", "exp", "gold=price", "serverInfo specialPoint"},
    {1090, Proof::Signed, "buy a costume", "exp", "diamond=priceDiamond cash=priceCash gold=priceGold", "",
     keepCostume},
    {1094, Proof::Signed, "change clothes", "", "", "", keepCostume},
};

}  // namespace

const Feature features::staff = {
    .rows = ROWS,
    .states = {{11, "serverInfo"}, {12, "chefInfo"}, {13, "cashierInfo"}},
};

}  // namespace server
