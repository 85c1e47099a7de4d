/*
 * Handles the owner's requests for the dishes at the stand: cooking, finishing, throwing away and
 * collecting the money. Handlers that touch a dish build a Stand from the exchange for that one
 * request, check what is particular to the stand, and leave the queue and its times to Stall and
 * Stove. Friends' purchases are counted in a dish's "touch", which StandSales raises. The owner
 * gets the gold in sellOut, once that count has reached the recipe's portions.
 */
#include "Classes/rules/Cooking.h"
#include "Classes/rules/Friends.h"
#include "Classes/rules/Pets.h"
#include "Classes/rules/Stall.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Player.h"
#include "server/Refusal.h"
#include "server/requests/Neighbours.h"
#include "server/requests/Pets.h"
#include "server/requests/Stall.h"

// The stand for friends, as its owner uses it. What friends buy there: FriendActs.cpp.

namespace server {
namespace {

class Stand : public Stall {
 public:
  // No boost or bonus is passed on, so the base's defaults of 0 hold for both.
  explicit Stand(Exchange& exchange)
      : Stall(exchange, {.file = "info/cook/social_food_info.xml",
                         .cookings = "socialCookingInfo",
                         .cooking = "socialCooking",
                         .foods = "socialFoodInfo",
                         .food = "socialFood",
                         .slots = "socialCookingSlot"}) {}
};

void cook(Exchange& exchange) {
  Stand stand(exchange);
  const Stall::Recipe recipe = stand.recipe(exchange.fields.amount("foodId"));
  if (exchange.player.number("maxFriend") < recipe.friends)
    throw Refusal{NOT_POSSIBLE, {"아직 만들 수 없는 요리입니다.", "This takes room for more friends."}};
  // A new star may have made it cheaper since the price was shown.
  const std::int64_t gold = exchange.fields.amount("gold");
  // Only too little gold is refused; a dearer price that was shown before the discount grew goes
  // through, and stand.cook gets it as it is.
  if (gold < rules::costOfCooking(recipe.cost, recipe.portions, recipe.discount)) refuseDamaged("gold");
  stand.cook(recipe, gold);
}

// Friends may have bought the last portion while the player was asked; then all of it is still to be paid.
void throwAway(Exchange& exchange) {
  Stand stand(exchange);
  const pugi::xml_node dish = stand.requested();
  // Of 20 portions, a "touch" of 20 is refused here, while 19 passes.
  if (valueOf(dish, "status") == Stand::DONE && valueOf(dish, "touch") >= stand.recipeOf(dish).portions)
    throw Refusal{NOT_POSSIBLE, {"요리가 다 팔렸습니다.", "This dish has sold out."}};
  stand.throwAway();
}

void finishEarly(Exchange& exchange) {
  Stand(exchange).finishNow();
}

void finishInTime(Exchange& exchange) {
  Stand stand(exchange);
  stand.finishInTime(stand.requested());
}

void buySlot(Exchange& exchange) {
  Stand(exchange).buySlot();
}

void tellSales(Exchange& exchange) {
  // Comes before the read, so that the answer holds the cookings as they are afterwards.
  followNeighbours(exchange.game, exchange.player);
  exchange.answer.add("socialCookingInfo", exchange.player.text("socialCookingInfo"));
}

void sellOut(Exchange& exchange) {
  Stand stand(exchange);
  // The request's slot plays no part: the dish at the head of the queue is the one paid for.
  const pugi::xml_node dish = stand.first();
  const Stall::Recipe recipe = stand.recipeOf(dish);
  if (valueOf(dish, "status") != Stand::DONE || valueOf(dish, "touch") < recipe.portions)
    throw Refusal{NOT_POSSIBLE, {"아직 다 팔리지 않았습니다.", "The stand hasn't sold everything yet."}};
  const int rabbit = levelOfPet(exchange.game, exchange.player, rules::RABBIT);
  const auto id = static_cast<int>(valueOf(dish, "foodId"));
  // All portions are paid at once: 20 at a price of 50 make 1000 gold.
  exchange.player.earn("gold", recipe.portions * recipe.price);
  exchange.player.earn("socialExp", rules::socialExpOfAct(rabbit, rules::socialExpOfDish(id)));
  exchange.player.earn("done.socialCookingCnt", recipe.portions);
  // Last, because the node of the dish is gone afterwards and what waits behind it takes its slot.
  stand.remove(dish);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {6037, Proof::Signed, "buy the stand's cooking slot", "", "", "", buySlot},
    {6038, Proof::Signed, "cook for friends", "", "", "", cook},
    {6039, Proof::Signed, "throw a dish for friends away", "", "", "", throwAway},
    {6040, Proof::Signed, "finish a dish for friends early", "", "", "", finishEarly},
    {6034, Proof::Signed, "a dish for friends is ready", "", "", "", finishInTime},
    {13018, Proof::Signed, "what friends have bought", "", "", "", tellSales},
    {3025, Proof::Signed, "the stand has sold out", "", "", "", sellOut},
};

}  // namespace

const Feature features::stand = {
    .rows = ROWS,
    .values = "socialCookingSlot",
    .states = {{3, "socialFoodInfo"}, {6, "socialCookingInfo"}},
};

}  // namespace server
