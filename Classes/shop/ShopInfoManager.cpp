/*
 * Fills the static catalogue by running its loaders one after another from a single list, where
 * each stands next to the message for its failure in Korean and English. The first loader that
 * fails ends the run, and its message goes to the UserManager for the caller to find.
 */
#include "shop/ShopInfoManager.h"

#include "Kelpmoor.h"
#include "common/Text.h"
#include "deco/ItemInfo.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "user/UserManager.h"

// Both are defined here rather than in the header, which only declares the item classes in
// advance; the Refs to them are created and released where the full classes are known.
ShopInfoManager::ShopInfoManager() = default;
ShopInfoManager::~ShopInfoManager() = default;

bool ShopInfoManager::Init() {
  using Catalogue = ShopInfoManager;
  // The order of the rows is the order of loading. A new table needs a row with its loader and
  // both texts, or Init will not read it.
  constexpr struct {
    bool (ShopInfoManager::*load)();
    const char* korean;
    const char* english;
  } tables[] = {
      {&Catalogue::InitDecoInfo, "인테리어 정보 오류입니다.",
       "There is an error in the interior information."},
      {&Catalogue::InitWhaleInfo, "고래 정보 오류입니다.", "There is an error in the whale information."},
      {&Catalogue::InitDecoUpgradeInfo, "인테리어 업그레이드 정보 오류입니다.",
       "There is an error in the interior upgrade information."},
      {&Catalogue::InitFoodUpgradeInfo, "요리 업그레이드 정보 오류입니다.",
       "There is an error in the food upgrade information."},
      {&Catalogue::InitExpandInfo, "확장 정보 오류입니다.",
       "There is an error in the expansion information."},
      {&Catalogue::InitCashInfo, "가리비 정보 오류입니다.", "There is an error in the Viroru information."},
      {&Catalogue::InitGoldInfo, "골드 정보 오류입니다.", "There is an error in the Gold information."},
      {&Catalogue::InitGachaInfo, "가차 정보 오류입니다.",
       "There is an error in the Lottery ticket information."},
      {&Catalogue::InitGiftCardInfo, "상품권 정보 오류입니다.",
       "There is an error in the Gift card information."},
      {&Catalogue::InitDiamondInfo, "보석 정보 오류입니다.", "There is an error in the Diamond information."},
      {&Catalogue::InitGradeInfo, "매장 등급정보 오류입니다.",
       "There is an error in the shop grade information."},
      {&Catalogue::InitChefUpgradeInfo, "요리사 업그레이드 정보 오류입니다.",
       "There is an error in the chef upgrade information."},
      {&Catalogue::InitCashierUpgradeInfo, "캐셔 업그레이드 정보 오류입니다.",
       "There is an error in the cashier upgrade information."},
      {&Catalogue::InitServerUpgradeInfo, "웨이터 업그레이드 정보 오류입니다.",
       "There is an error in the server upgrade information."},
      {&Catalogue::InitManagerUpgradeInfo, "매니저 업그레이드 정보 오류입니다.",
       "There is an error in the manager upgrade information."},
      {&Catalogue::InitFranchiseUpgradeInfo, "프랜차이즈 업그레이드 정보 오류입니다.",
       "There is an error in the franchise upgrade information."},
      {&Catalogue::InitPetUpgradeInfo, "펫 업그레이드 정보 오류입니다.",
       "There is an error in the pet upgrade information."},
  };
  for (const auto& table : tables) {
    // The loader is a pointer to a member function, so it needs an object to run on and the
    // brackets around it.
    if ((this->*table.load)()) continue;
    m_kelpmoor->userManager->setErrMsg(tr(table.korean, table.english));
    // Tables before the failed one stay filled and those after it are not read, so the catalogue
    // is incomplete after a false.
    return false;
  }
  return true;
}
