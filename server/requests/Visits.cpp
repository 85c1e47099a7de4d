#include "Classes/cipher/Base64.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Values.h"
#include "server/requests/Layouts.h"
#include "server/requests/Reputation.h"

// What a restaurant shows to those who visit it.

namespace server {
namespace {

constexpr const char* VALUES =
    "frId nickName shopNumber level exp socialLevel socialExp specialPoint frShop foodStorageSkin greeting "
    "likeCnt photo iconBg icon profile bestScore coupon*9";

constexpr const char* TEXTS[] = {"foodBaseInfo", "cookingInfo", "serverInfo", "chefInfo", "cashierInfo",
                                 "upgradeInfo",  "petInfo",     "whaleInfo",  "skinInfo"};

void tellRestaurant(Exchange& exchange) {
  Player owner = exchange.game.store().load(exchange.fields.amount("friendId"));
  if (owner.text("decoInfo").empty() || owner.number("deletedAt") != 0) {
    throw Refusal{NOT_POSSIBLE, {"이 매장은 이제 없습니다.", "This restaurant isn't there any more."}};
  }
  owner.set("specialPoint", reputationOf(exchange.game, owner, 0));
  std::string told = element("userId", std::to_string(owner.id())) + valuesOf(owner, VALUES) +
                     cipher::base64_decode(owner.text("eventFoodList"));
  for (const char* name : {"decoInfo", "foodInfo"}) told += element(name, textForFriends(owner, 0, name));
  for (const char* name : TEXTS) told += element(name, owner.text(name));
  pugi::xml_document document;
  document.load_string(("<friend>" + told + "</friend>").c_str());
  exchange.answer.copy(document.document_element());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {2029, Proof::None, "a restaurant to visit", "", "", "", tellRestaurant},
};

}  // namespace

const Feature features::visits = {.rows = ROWS};

}  // namespace server
