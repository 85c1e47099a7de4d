#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtUtil.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr int CURRENCIES = 3;  // the decoration shop's page

}  // namespace

bool MyShop::checkGold(engine::Node* layer, int amount) {
  const double missing = amount - m_kelpmoor->userManager->userInfo->getGold();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  m_kelpmoor->showAlert(layer, POPUP_YES_NO,
                        m_kelpmoor->isKorean() ? count + "골드가 부족합니다.\n골드를 구매하시겠어요?"
                                               : "You need " + count + " more Gold.\nDo you want to buy it?",
                        engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showGoldPacks)));
  return false;
}

bool MyShop::checkCash(engine::Node* layer, int amount) {
  const int missing = amount - m_kelpmoor->userManager->userInfo->getCash();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  const std::string name = m_kelpmoor->getCashName();
  m_kelpmoor->showAlert(layer, POPUP_YES_NO,
                        m_kelpmoor->isKorean()
                            ? count + " " + name + "가 부족합니다.\n" + name + "를 구매하시겠어요?"
                            : "You need " + count + " more " + name + ".\nDo you want to buy it?",
                        engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showCashPacks)));
  return false;
}

bool MyShop::checkDiamond(engine::Node* layer, int amount) {
  const int missing = amount - m_kelpmoor->userManager->userInfo->getDiamond();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  m_kelpmoor->showAlert(layer, POPUP_YES_NO,
                        m_kelpmoor->isKorean()
                            ? "보석 " + count + "개가 부족합니다.\n보석을 구매하시겠어요?"
                            : "You need " + count + " more diamond.\nDo you want to buy it?",
                        engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showDiamondPacks)));
  return false;
}

bool MyShop::checkCoupon(engine::Node* layer, int amount) {
  const int missing = amount - m_kelpmoor->userManager->userInfo->cookingMasterCoupon;
  if (missing <= 0) return true;
  const std::string count = std::to_string(missing);
  m_kelpmoor->showAlert(
      layer, POPUP_YES_NO,
      m_kelpmoor->isKorean()
          ? "요리의 달인 쿠폰 " + count + "장이 부족합니다.\n요리의 달인 쿠폰을 구매하시겠어요?"
          : "You need " + count + " more cooking mastery coupons.\nDo you want to buy it?",
      engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showCoupons)));
  return false;
}

void MyShop::showGoldPacks() {
  constexpr int gold = 1;
  decoShopClicked(CURRENCIES, gold);
}

void MyShop::showCashPacks() {
  decoShopClicked(CURRENCIES, 0);
}

void MyShop::showDiamondPacks() {
  constexpr int diamonds = 4;
  decoShopClicked(CURRENCIES, diamonds);
}

void MyShop::showCoupons() {
  constexpr int masteryCoupons = 3;
  showCollectionShop(masteryCoupons);
}
