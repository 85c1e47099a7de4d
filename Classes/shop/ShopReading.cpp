/*
 * Hands each of the server's texts to the function that reads it and reports a failure. readText
 * looks for the row of READERS that fits the text and the floor, calls its function, and takes the
 * message for a failure from the same row. In the player's own restaurant that message goes to the
 * error popup through tellFault, elsewhere to tell, and the result is false either way. A text
 * without a row for the floor counts as read.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodStore/FoodStoreManager.h"
#include "pantry/PantryManager.h"
#include "rules/Results.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"

// Who reads each of the server's texts, and what the player is told when it can't be read.

namespace {

// Looked up on each call, so READERS can be a compile-time constant and still reach managers that
// exist only at run time.
const ShopInfoManager& catalogue() {
  return *m_kelpmoor->shopInfoManager;
}

// Fits any floor, so it must differ from every number that a real floor returns; the rows below
// use 0 and 1.
constexpr int EITHER = -1;

// read is a plain function pointer, so the lambdas in the table can't capture anything and get the
// floor as an argument. It returns false when the text can't be read.
struct Reader {
  ShopText text;
  int floor;
  const char* korean;
  const char* english;
  bool (*read)(Shop* floor, const std::string& text);
};

// Shared by both DECO_INFO rows, which differ just in the floor and the message.
constexpr auto READ_LAYOUT = [](Shop* floor, const std::string& text) {
  return catalogue().decoInfoToObj(floor, floor->number(), text);
};

// The first row that fits wins. DECO_INFO has two rows, for floors 0 and 1; an EITHER row for the
// same text ahead of them would hide both.
constexpr Reader READERS[] = {
    {DECO_INFO, 0, "매장 정보에 오류가 있습니다.", "There is an error in the shop information", READ_LAYOUT},
    {DECO_INFO, 1, "2층 매장 정보에 오류가 있습니다.", "There is an error in the 2nd floor information",
     READ_LAYOUT},
    {FOOD_INFO, EITHER, "푸드테이블 정보에 오류가 있습니다.",
     "There is an error in the food table information.",
     [](Shop* floor, const std::string& text) {
       return catalogue().foodInfoToObj(floor, text, floor->number());
     }},
    {FOOD_BASE_INFO, EITHER, "요리 정보에 오류가 있습니다.", "There is an error in the food information.",
     [](Shop* floor, const std::string& text) {
       return catalogue().foodBaseInfoToObj(floor, text, floor->number());
     }},
    {SOCIAL_FOOD_INFO, 0, "소셜 요리 정보에 오류가 있습니다.",
     "There is an error in the social food information.",
     [](Shop*, const std::string& text) { return catalogue().socialFoodInfoToObj(text); }},
    {SOCIAL_COOKING_INFO, 0, "소셜 요리 정보에 오류가 있습니다.",
     "There is an error in the social food information.",
     [](Shop* floor, const std::string& text) {
       // The one row whose function depends on whose restaurant it is; both readers share its
       // message.
       return floor->restaurant->isOwn ? catalogue().socialCookingInfoToObj(floor, text)
                                       : catalogue().friendSocialCookingInfoToObj(floor, text);
     }},
    {SERVER_INFO, 0, "웨이터 정보에 오류가 있습니다.", "There is an error in the server information.",
     [](Shop* floor, const std::string& text) { return catalogue().serverInfoToObj(floor, text); }},
    {CHEF_INFO, EITHER, "요리사 정보에 오류가 있습니다.", "There is an error in the chef information.",
     [](Shop* floor, const std::string& text) { return catalogue().chefInfoToObj(floor, text); }},
    {CASHIER_INFO, EITHER, "캐셔 정보에 오류가 있습니다.", "There is an error in the cashier information.",
     [](Shop* floor, const std::string& text) { return catalogue().cashierInfoToObj(floor, text); }},
    {MANAGER_INFO, 1, "매니저 정보에 오류가 있습니다.", "There is an error in the manager information.",
     [](Shop* floor, const std::string& text) { return catalogue().managerInfoToObj(floor, text); }},
    {UPGRADE_INFO, EITHER, "업그레이드 정보에 오류가 있습니다.",
     "There is an error in the upgrade information.",
     [](Shop* floor, const std::string& text) {
       // The message is the same for both floors, so one row serves them and the choice of reader
       // falls here.
       return floor->number() == 1 ? catalogue().processUpgradeInfo2(floor, text)
                                   : catalogue().processUpgradeInfo(floor, text);
     }},
    {STORAGE_INFO, 0, "창고 정보에 오류가 있습니다.", "There is an error in the storage information.",
     [](Shop*, const std::string& text) { return m_kelpmoor->storageManager->storageInfoToObj(text); }},
    {FOOD_STORAGE_INFO, EITHER, "요리 저장고 정보에 오류가 있습니다.",
     "There is an error in the food storage information.",
     [](Shop* floor, const std::string& text) {
       return m_kelpmoor->foodStorageManager->foodStorageInfoToObj(text, floor->number());
     }},
    {FOODSTUFF_STORAGE_INFO, 0, "사이드디쉬 정보에 오류가 있습니다.",
     "There is an error in the side dish information.",
     [](Shop*, const std::string& text) {
       return m_kelpmoor->foodstuffStorageManager->storageInfoToObj(text);
     }},
    {PET_INFO, 0, "펫 정보에 오류가 있습니다.", "There is an error in the pet information.",
     [](Shop* floor, const std::string& text) { return catalogue().processPetInfo(floor, text); }},
    {COOKING_INFO, EITHER, "쿠킹 정보에 오류가 있습니다.", "There is an error in the cooking information.",
     [](Shop* floor, const std::string& text) {
       return catalogue().cookingInfoToObj(floor, text, floor->number());
     }},
    {WHALE_INFO, 0, "고래 정보에 오류가 있습니다.", "There is an error in the whale information.",
     [](Shop* floor, const std::string& text) { return catalogue().processWhaleInfo(floor, text); }},
    {FOOD_STORE_INFO, 1, "식재료 상점 정보에 오류가 있습니다.",
     "There is an error in the food store information.",
     [](Shop*, const std::string& text) { return m_kelpmoor->foodStoreManager->foodStoreInfoToObj(text); }},
    {PANTRY_INFO, 1, "식재료 저장고 정보에 오류가 있습니다.", "There is an error in the pantry information.",
     [](Shop*, const std::string& text) { return m_kelpmoor->pantryManager->pantryInfoToObj(text); }},
};

}  // namespace

bool Shop::tellFault(const std::string& text) {
  m_kelpmoor->showError(engine::host().runningScene(), POPUP_CONFIRM, text, rules::TAMPERED);
  // Always false, so that readText can return the call itself.
  return false;
}

bool Shop::readText(ShopText which, const std::string& text) {
  const auto* reader = std::ranges::find_if(READERS, [&](const Reader& one) {
    return one.text == which && (one.floor == EITHER || one.floor == number());
  });
  // The test for the end has to stand first, or read would be called through a row that doesn't
  // exist. WHALE_INFO on floor 1, for example, gives true without being read.
  if (reader == std::end(READERS) || reader->read(this, text)) return true;
  if (restaurant->isOwn) return tellFault(tr(reader->korean, reader->english));
  // Nobody's visit ends with the game.
  tell(tr(reader->korean, reader->english));
  return false;
}
