/*
 * Reports changes to the restaurant's size, its stored decorations, its skins and the side dishes.
 * Most methods pass the caller's numbers on and attach the storage or layout concerned as XML.
 * That XML is written during the call, so a change has to be made in the game first and reported
 * afterwards. The two methods for a recipe's plate share dishOf, which also collects pending sales
 * and spendings.
 */
#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "deco/InteriorInfo.h"
#include "network/RequestFields.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

// --- The restaurant's size, its stored decorations and its skins ---

Request* UserManager::expandShop(int floor, int gold, int cash, int diamond, int exp, int index,
                                 int specialPoint) {
  const Restaurant& own = *ownRestaurant();
  const Shop* enlarged = own.floor(floor);
  // The size index is the sum of the enlargements in both directions: sizeH 3 and sizeV 2 give 5.
  // It is updated only if the floor exists and has at least one saved layout.
  if (userInfo->storageCnt.at(floor) >= 1 && enlarged) {
    userInfo->sizeIndex.at(floor) = enlarged->sizeH + enlarged->sizeV;
  }
  return sendSigned(1205, RequestFields()
                              .user()
                              .add("floor", floor)
                              .add("gold", gold)
                              .add("cash", cash)
                              .add("diamond", diamond)
                              .add("exp", exp)
                              .add("index", index)
                              .add("specialPoint", specialPoint)
                              .add("storageIndex", userInfo->storageIndex.at(floor))
                              .state("decoInfo", m_kelpmoor->shopInfoManager->decoInfoToXml2(own.shown())));
}

// The item is only read, but it must stay valid until this returns, even if it has already left
// the storage. The total comes from the caller as gold, while gold2 is the price that the
// catalogue gives for the item.
Request* UserManager::updateStorage(int gold, InteriorInfo* sold) {
  return sendSigned(1015, RequestFields()
                              .user()
                              .add("gold", gold)
                              .counted(1015)
                              .add("floor", ownRestaurant()->shownFloor)
                              .add("category", sold->group)
                              .add("subCategory", sold->category)
                              .add("itemId", sold->id)
                              .add("grade", sold->grade)
                              .add("cnt", sold->cnt)
                              .add("gold2", m_kelpmoor->shopInfoManager->getGoldSell(*sold))
                              .state("storageInfo", m_kelpmoor->storageManager->storageInfoToXml2()));
}

Request* UserManager::foodStorageSkillUp(int level, int giftCard, int specialPoint) {
  return sendSigned(935, RequestFields(2)
                             .userWithName()
                             .add("level", level)
                             .add("giftCard", giftCard)
                             .add("specialPoint", specialPoint));
}

// The price goes along here, whereas setFrSkin, which puts a skin to use, sends the id alone.
Request* UserManager::buyFrSkin(int skinId, int diamond) {
  return sendSigned(13013, RequestFields().user().add("itemId", skinId).add("diamond", diamond));
}

Request* UserManager::setFrSkin(int skinId) {
  return sendSigned(13014, RequestFields().user().add("itemId", skinId));
}

Request* UserManager::setFoodStorageSkin(int skinId) {
  return sendSigned(936, RequestFields().user().add("itemId", skinId));
}

// Differs from setFoodStorageSkin in more than its number: it goes unsigned, and the id is called
// skinId instead of itemId.
Request* UserManager::foodStorageSkin(int skinId) {
  return sendPlain(902, RequestFields(2).plainUser().add("skinId", skinId));
}

// --- Side dishes, on a recipe's plate and in their storage ---

namespace {

// Collects pending amounts from the player's record, which is why user is not const. Call it once
// for each request that is really sent. The recipe's category serves as the chef's id.
RequestFields dishOf(const FoodInfo& recipe, int floor, UserInfo& user) {
  return RequestFields()
      .user()
      .spendings()
      .add("sellCnt", user.takeSellCnt())
      .add("floor", floor)
      .add("chefId", recipe.category)
      .add("foodId", recipe.id);
}

std::string storedSideDishes() {
  return m_kelpmoor->foodstuffStorageManager->storageInfoToXml2();
}

}  // namespace

// Sends both sides of the move, the storage and the recipe's plate. Both must already show the new
// state, or the server would get two that do not fit together. This is also the step at which the
// tutorial may go on.
Request* UserManager::updateFoodDeco(FoodInfo* recipe, int floor) {
  RequestFields fields = dishOf(*recipe, floor, *userInfo);
  m_kelpmoor->tutorialManager->tellNext(fields, rules::ADD_SIDE_DISH);
  fields.state("foodstuffStorageInfo", storedSideDishes());
  fields.state("foodDecoInfo", cookBookInfoManager->foodDecoInfoToXml2(recipe));
  return sendSigned(4036, fields);
}

// Works like updateFoodDeco but has no part in the tutorial. The side dishes used are named by the
// caller in foodstuff, which is passed on as it is.
Request* UserManager::upgradeFoodDeco(FoodInfo* recipe, const char* foodstuff, int floor) {
  RequestFields fields = dishOf(*recipe, floor, *userInfo);
  fields.add("foodstuff", foodstuff);
  fields.state("foodstuffStorageInfo", storedSideDishes());
  fields.state("foodDecoInfo", cookBookInfoManager->foodDecoInfoToXml2(recipe));
  return sendSigned(4037, fields);
}

// The request tells the amount, the count and the grade but not which dishes were sold; that shows
// in the storage sent with it.
Request* UserManager::sidedishSell(int gold, int count, int grade) {
  return sendSigned(4034, RequestFields()
                              .user()
                              .add("gold", gold)
                              .add("cnt", count)
                              .add("grade", grade)
                              .state("foodstuffStorageInfo", storedSideDishes()));
}

// The three ids are the dishes put together. The result has no field of its own, so the storage
// must already hold it when this is called.
Request* UserManager::sidedishCompound(int id1, int id2, int id3) {
  return sendSigned(4033, RequestFields()
                              .user()
                              .add("id1", id1)
                              .add("id2", id2)
                              .add("id3", id3)
                              .state("foodstuffStorageInfo", storedSideDishes()));
}
