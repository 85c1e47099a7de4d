/*
 * Tells whether the player can pay an amount, and answers a shortage with an alert. Each check
 * subtracts what the player owns from the amount: zero or less returns true and shows nothing,
 * more than zero ends in offer, whose false becomes the result. Callers can therefore use a check
 * as a plain condition; nothing is deducted here. Five currencies share CashGoldHandler and differ
 * in the page it opens, while coupons bring their own shop test and callback.
 */
#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtUtil.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

// What the player is short of is for sale: a question tells how much is missing, and Yes leads there.

namespace {

// The pages of the decoration shop's currencies.
enum Packs { CASH_PACKS = 0, GOLD_PACKS = 1, GACHA_PACKS = 2, GIFT_CARD_PACKS = 3, DIAMOND_PACKS = 4 };

// Opens one of them.
class CashGoldHandler : public engine::Object, public IQtPopup {
 public:
  explicit CashGoldHandler(Packs packs) : m_packs(packs) {}
  void confirmClicked(engine::Object*, engine::ButtonEvent) override {
    constexpr int currencies = 3;
    m_kelpmoor->myShop->decoShopClicked(currencies, m_packs);
  }
  // Declining needs no work, since the check has changed nothing.
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}

 private:
  Packs m_packs;
};

// Always false: the player hasn't got enough. Where nothing is for sale yet they are only told.
bool offer(engine::Node* layer, bool isForSale, const std::string& text, engine::Listener<IQtPopup> handler) {
  if (isForSale) {
    m_kelpmoor->showAlert(layer, POPUP_YES_NO, text, handler);
  } else {
    // Keeps the statement and drops the question after the line break: "You need 50 more Gold.\nDo
    // you want to buy it?" becomes "You need 50 more Gold." A text without a break stays whole,
    // because find then returns npos.
    m_kelpmoor->showAlert(layer, POPUP_CONFIRM, text.substr(0, text.find('\n')), {});
  }
  return false;
}

// Picks the language and asks hasDecoShop whether there is anything to sell. The handler is made
// in both cases, but an alert that only tells doesn't get it.
bool offer(engine::Node* layer, Packs packs, const std::string& korean, const std::string& english) {
  return offer(layer, m_kelpmoor->myShop->hasDecoShop(), m_kelpmoor->isKorean() ? korean : english,
               engine::make<CashGoldHandler>(packs));
}

const UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

}  // namespace

bool MyShop::checkGold(engine::Node* layer, int amount) {
  // With an amount of 500 and 320 gold 180 are missing and the offer follows; with 500 gold the
  // result is 0 and the check passes.
  const double missing = amount - player().getGold();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  return offer(layer, GOLD_PACKS, count + "골드가 부족합니다.\n골드를 구매하시겠어요?",
               "You need " + count + " more Gold.\nDo you want to buy it?");
}

bool MyShop::checkCash(engine::Node* layer, int amount) {
  const int missing = amount - player().getCash();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  const std::string name = m_kelpmoor->getCashName();
  return offer(layer, CASH_PACKS, count + " " + name + "가 부족합니다.\n" + name + "를 구매하시겠어요?",
               "You need " + count + " more " + name + ".\nDo you want to buy it?");
}

bool MyShop::checkDiamond(engine::Node* layer, int amount) {
  const int missing = amount - player().getDiamond();
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  return offer(layer, DIAMOND_PACKS, "보석 " + count + "개가 부족합니다.\n보석을 구매하시겠어요?",
               "You need " + count + " more diamond.\nDo you want to buy it?");
}

bool MyShop::checkGiftCard(engine::Node* layer, int amount) {
  const int missing = amount - player().giftCard;
  if (missing <= 0) return true;
  const std::string count = QtUtil::getDecimalFormat(missing);
  return offer(layer, GIFT_CARD_PACKS, "상품권 " + count + "장이 부족합니다.\n상품권을 구매하시겠어요?",
               "You need " + count + " more gift cards.\nDo you want to buy it?");
}

bool MyShop::checkGacha(engine::Node* layer, int amount) {
  const int missing = amount - player().gacha;
  if (missing <= 0) return true;
  // Owning none gets a text without a number. For an amount of 3, no ticket leads here, while one
  // ticket leads to the text below with a count of 2.
  if (player().gacha < 1) {
    return offer(layer, GACHA_PACKS, "뽑기 티켓이 없습니다.\n뽑기 티켓을 구매하시겠어요?",
                 "You have no lottery ticket.\nDo you want to buy some?");
  }
  const std::string count = std::to_string(missing);
  return offer(layer, GACHA_PACKS, "뽑기 티켓이 " + count + "장 부족합니다.\n뽑기 티켓을 구매하시겠어요?",
               "You need " + count + " more lottery tickets.\nDo you want to buy some?");
}

bool MyShop::checkCoupon(engine::Node* layer, int amount) {
  const int missing = amount - player().cookingMasterCoupon;
  if (missing <= 0) return true;
  const std::string count = std::to_string(missing);
  // Coupons are sold in the collection shop, so its presence decides here instead of hasDecoShop.
  return offer(layer, hasCollectionShop(),
               m_kelpmoor->isKorean()
                   ? "요리의 달인 쿠폰 " + count + "장이 부족합니다.\n요리의 달인 쿠폰을 구매하시겠어요?"
                   : "You need " + count + " more cooking mastery coupons.\nDo you want to buy it?",
               engine::make<AlertAnswer>(engine::Callback<>(this, &MyShop::showCoupons)));
}

void MyShop::showCoupons() {
  constexpr int masteryCoupons = 3;
  showCollectionShop(masteryCoupons);
}
