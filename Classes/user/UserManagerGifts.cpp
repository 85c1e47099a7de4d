#include <algorithm>
#include <array>

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "shop/FoodstuffStorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// Prizes stand further in than the other fields.
constexpr int PRIZE_TABS = 5;

struct Prize {
  const char* name;
  int value;  // 0: not won
};

}  // namespace

// One draw wins one thing. Side dishes already lie in their storage, whose new state goes along.
Request* UserManager::gacha(int droneItem, int coupon, int cash, int gold, int boatItem, int diamond,
                            int foodStoreItem, int pantryItem, const char* foodstuff) {
  const std::array<Prize, 8> prizes{{
      {"boatItem", boatItem},
      {"droneItem", droneItem},
      {"coupon", coupon},
      {"cash", cash},
      {"gold", gold},
      {"diamond", diamond},
      {"foodStoreItem", foodStoreItem},
      {"pantryItem", pantryItem},
  }};
  RequestFields fields;
  fields.user().add(userInfo->freeGacha != 0 ? "freeGacha" : "gacha", 1);
  const auto* won = std::ranges::find_if(prizes, [](const Prize& prize) { return prize.value >= 1; });
  if (won != prizes.end()) {
    fields.add(won->name, won->value);
  } else if (foodstuff) {
    fields.state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
    fields.indent(PRIZE_TABS).add("foodstuff", foodstuff).indent(3);
  }
  if (m_kelpmoor->tutorialManager->checkTutorial(8)) fields.add("tutorial", 9);
  fields.challenge(Action::DRAW_LOTTERY);
  return sendSigned(912, fields);
}

// Ten draws win many things at once.
Request* UserManager::gacha2(int droneItem, int cash, int gold, int coupon, int boatItem, int diamond,
                             int foodStoreItem, int pantryItem, const char* foodstuff) {
  RequestFields fields;
  fields.user().cdata("nickname", userInfo->nickName);
  fields.indent(PRIZE_TABS).add("cash", cash).add("gold", gold);
  for (const Prize& prize :
       {Prize{"droneItem", droneItem}, Prize{"coupon", coupon}, Prize{"boatItem", boatItem},
        Prize{"diamond", diamond}, Prize{"foodStoreItem", foodStoreItem}, Prize{"pantryItem", pantryItem}}) {
    if (prize.value >= 1) fields.add(prize.name, prize.value);
  }
  fields.add("foodstuff", foodstuff).indent(3);
  fields.state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
  fields.challenge(Action::DRAW_LOTTERY, {.amount = 10});
  return sendSigned(920, fields);
}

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
