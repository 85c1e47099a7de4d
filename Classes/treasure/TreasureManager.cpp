#include "treasure/TreasureManager.h"

#include "Kelpmoor.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "shop/FoodstuffStorageManager.h"
#include "user/UserManager.h"

namespace {

void addReward(RequestFields& fields, const TreasureReward& reward) {
  if (reward.coupon >= 1) {
    fields.add("coupon", reward.coupon);
  } else if (reward.cash >= 1) {
    fields.add("cash", reward.cash);
  } else if (reward.gacha >= 1) {
    fields.add("gacha", reward.gacha);
  } else if (reward.gold >= 1) {
    fields.add("gold", reward.gold + reward.eventBonus);
  } else if (reward.sideDish) {
    fields.add("id1", reward.sideDish->category)
        .add("id2", reward.sideDish->subCategory)
        .add("id3", reward.sideDish->id)
        .state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
  }
}

}  // namespace

Request* TreasureManager::treasureAppear() {
  return sendSigned(910, RequestFields().user());
}

Request* TreasureManager::treasureClear(const TreasureReward& reward) {
  const UserManager& users = *m_kelpmoor->userManager;
  RequestFields fields;
  fields.userWithName().add("frId", users.frInfo->frId).cdata("nickname", users.userInfo->nickName);
  addReward(fields, reward);
  fields.add("exp", reward.exp).challenge(Action::CLEAR_TREASURE);
  return sendSigned(911, fields);
}
