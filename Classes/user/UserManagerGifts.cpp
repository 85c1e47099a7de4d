/*
 * Reports draws from the lottery, presents to friends and purchases with gift cards to the server.
 * Each method fills a RequestFields, passes it to sendSigned with its own operation number and
 * returns the resulting Request. The two draws send the side-dish storage as it stands at the
 * call, so a won dish has to be stored before they run. They also count towards the lottery
 * challenge.
 */
#include "Kelpmoor.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "network/RequestFields.h"
#include "shop/FoodstuffStorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// Prizes stand further in than the other fields.
constexpr int PRIZE_TABS = 5;

// "0,2,11/", for each one.
std::string sideDishes(const std::vector<Reward>& prizes) {
  // Prizes without a side dish are skipped, so the text is empty when there is none. Two dishes
  // give "0,2,11/1,0,4/": the last entry ends with a slash too.
  std::string text;
  for (const Reward& prize : prizes) {
    if (const FoodDecoItemInfo* dish = prize.sideDish)
      text += std::to_string(dish->category) + "," + std::to_string(dish->subCategory) + "," +
              std::to_string(dish->id) + "/";
  }
  return text;
}

std::string sideDishStorage() {
  return m_kelpmoor->foodstuffStorageManager->storageInfoToXml2();
}

}  // namespace

// One draw wins one thing. Side dishes already lie in their storage, whose new state goes along.
Request* UserManager::gacha(const Reward& prize) {
  RequestFields fields;
  // freeGacha is read here but not lowered. Setting it to 0 before this call would report a free
  // draw as a paid one.
  fields.user().add(userInfo->freeGacha != 0 ? "freeGacha" : "gacha", 1);
  if (prize.sideDish) {
    fields.state("foodstuffStorageInfo", sideDishStorage());
    // The deeper indent is for the prize alone; 3 is set again for the fields that follow.
    fields.indent(PRIZE_TABS).add("foodstuff", sideDishes({prize})).indent(3);
  } else {
    fields.drawn(prize.good, prize.count);
  }
  m_kelpmoor->tutorialManager->tellNext(fields, rules::DRAW_LOT);
  fields.challenge(Action::DRAW_LOTTERY);
  return sendSigned(912, fields);
}

// Ten draws win many things at once, of which only gold and side dishes come more than once.
Request* UserManager::gacha2(const std::vector<Reward>& prizes) {
  // Adds up the counts of one good: prizes of 500 and 300 gold give 800. A good that was not won
  // gives 0 and is still sent as such.
  const auto won = [&prizes](rules::Good good) {
    int sum = 0;
    for (const Reward& prize : prizes) sum += prize.good == good ? prize.count : 0;
    return sum;
  };
  RequestFields fields;
  fields.user().cdata("nickname", userInfo->nickName);
  fields.indent(PRIZE_TABS).add("cash", won(rules::VIRORU)).add("gold", won(rules::GOLD));
  // The prizes go out in the order of this list, not in the order drawn. A prize is matched by the
  // good that namesOf gives for it, but drawn gets the prize's own good. Gold, viroru and side
  // dishes are not listed because they have fields of their own.
  for (const rules::Good good : {rules::DRONE_PART, rules::RECIPE_PIECE, rules::BOAT_PART, rules::DIAMOND,
                                 rules::STORE_PART, rules::PANTRY_PART}) {
    for (const Reward& prize : prizes)
      if (rules::namesOf(prize.good).good == good) fields.drawn(prize.good, prize.count);
  }
  // Unlike in gacha, this field is sent even when no side dish was won, and is then empty.
  fields.add("foodstuff", sideDishes(prizes)).indent(3);
  fields.state("foodstuffStorageInfo", sideDishStorage());
  // The challenge advances by the number of prizes, not by their counts: ten prizes add 10 even if
  // one of them is 500 gold.
  fields.challenge(Action::DRAW_LOTTERY, {.amount = static_cast<int>(prizes.size())});
  return sendSigned(920, fields);
}

// The friend's nickname goes as CDATA because a player may type characters such as & or <, which
// would break plain XML text.
Request* UserManager::presentWhale(int kind, int friendId, const std::string& friendNickname) {
  return sendSigned(932, RequestFields()
                             .userWithName()
                             .add("whaleId", kind)
                             .add("friendId", friendId)
                             .cdata("friendNickname", friendNickname));
}

Request* UserManager::presentGiftCard(int count, int friendId, const std::string& friendNickname) {
  return sendSigned(928, RequestFields()
                             .userWithName()
                             .add("giftCard", count)
                             .add("friendId", friendId)
                             .cdata("friendNickname", friendNickname));
}

// The amounts are sent as the caller gives them, zeros included, so the request has the same
// fields whatever is bought.
Request* UserManager::buyWithGiftCard(int giftCard, int cash, int whaleId, int diamond, int coupon,
                                      int magicWand) {
  return sendSigned(927, RequestFields()
                             .userWithName()
                             .add("giftCard", giftCard)
                             .add("cash", cash)
                             .add("whaleId", whaleId)
                             .add("diamond", diamond)
                             .add("coupon", coupon)
                             .add("magicWand", magicWand));
}
