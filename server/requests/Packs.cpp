/*
 * Sells a pack of currency by finding the one in the data file whose amount and price both match
 * the request.
 */
#include "server/requests/Packs.h"

#include <string>

#include "server/Catalogue.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"

namespace server {

void buyPack(Exchange& exchange, const char* file, rules::Good good) {
  const std::string balance = rules::balanceOf(good);
  const std::int64_t wanted = exchange.fields.amount(balance);
  const pugi::xml_document& packs = dataFile(exchange.game.settings(), file);
  for (const pugi::xml_node pack : packs.document_element()) {
    const std::int64_t amount =
        pack.attribute(balance.c_str()).as_llong() + pack.attribute("bonus").as_llong();
    // The bonus counts: a pack of 100 with a bonus of 10 matches 110.
    if (amount != wanted || amount == 0) continue;
    for (const char* currency : {"cash", "diamond", "giftCard"}) {
      const std::int64_t price = pack.attribute(currency).as_llong();
      // The attribute named like the balance holds the amount, so it can't be a price as well.
      if (currency == balance || price == 0 || exchange.fields.amount(currency) != price) continue;
      exchange.player.pay(currency, price);
      exchange.player.earn(balance, amount);
      return;
    }
  }
  refuseDamaged(balance);
}

}  // namespace server
