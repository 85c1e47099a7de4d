/*
 * Checks whether a price can be paid, asks the player and the server, and only then charges. buy
 * gives up where canPay finds something missing, which offer then tells the player. Otherwise a
 * Buying carries the purchase: it starts at once or on Yes, has the shop saved first if gold calls
 * for it, sends the request, and on a grant runs pay and the buyer's callback. pay itself doesn't
 * look at the balance, so that check belongs before it.
 */
#include "user/Payment.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/Shopping.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "setting/PurchaseManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// --- What the player is short of is for sale: a question tells how much is missing, and Yes leads there ---

// What is said of a good, with an amount.
struct Words {
  rules::Good good;
  const char* korean;
  const char* english;
};

constexpr Words OFFERS[] = {
    {rules::GOLD, "{}골드가 부족합니다.\n골드를 구매하시겠어요?",
     "You need {} more Gold.\nDo you want to buy it?"},
    {rules::VIRORU, "{} 가리비가 부족합니다.\n가리비를 구매하시겠어요?",
     "You need {} more viroru.\nDo you want to buy it?"},
    {rules::DIAMOND, "보석 {}개가 부족합니다.\n보석을 구매하시겠어요?",
     "You need {} more diamond{s}.\nDo you want to buy it?"},
    {rules::GIFT_CARD, "상품권 {}장이 부족합니다.\n상품권을 구매하시겠어요?",
     "You need {} more gift card{s}.\nDo you want to buy it?"},
    {rules::LOTTERY_TICKET, "뽑기 티켓이 {}장 부족합니다.\n뽑기 티켓을 구매하시겠어요?",
     "You need {} more lottery ticket{s}.\nDo you want to buy some?"},
    {rules::MASTERY_COUPON, "요리의 달인 쿠폰 {}장이 부족합니다.\n요리의 달인 쿠폰을 구매하시겠어요?",
     "You need {} more cooking mastery coupon{s}.\nDo you want to buy it?"},
};
constexpr Words NO_TICKETS{rules::LOTTERY_TICKET, "뽑기 티켓이 없습니다.\n뽑기 티켓을 구매하시겠어요?",
                           "You have no lottery ticket.\nDo you want to buy some?"};
// Where no store sells them.
constexpr Words NO_GIFT_CARDS{rules::GIFT_CARD, "상품권 {}장이 부족합니다.",
                              "You need {} more gift card{s}."};

// Leads to where it is sold.
class ShortageHandler : public engine::Object, public IQtPopup {
 public:
  explicit ShortageHandler(rules::Good good) : m_good(good) {}
  void confirmClicked(engine::Object*, engine::ButtonEvent) override { showForSale(m_good); }
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}

 private:
  rules::Good m_good;
};

void offer(rules::Good good, double missing) {
  const auto* found = std::ranges::find(OFFERS, good, &Words::good);
  // Nothing is said of a good that OFFERS doesn't list; canPay still answers false.
  if (found == std::end(OFFERS)) return;
  // A friend's restaurant has no shop. Only likes have a price there.
  if (m_kelpmoor->m_bVisiting) return tell(tr("{}가리비가 부족합니다.", "You need {} more Viroru.", missing));
  if (good == rules::GIFT_CARD && !m_kelpmoor->purchaseManager->hasStore())
    return tell(tr(NO_GIFT_CARDS.korean, NO_GIFT_CARDS.english, missing) + "\n\n" + sourcesOfGiftCards());
  // NO_TICKETS has no place for a number: with 0 tickets the player reads that they have none,
  // with 2 of 5 that they need 3 more.
  const Words& words = good == rules::LOTTERY_TICKET && player().gacha < 1 ? NO_TICKETS : *found;
  m_kelpmoor->showAlert(m_kelpmoor->front(), POPUP_YES_NO, tr(words.korean, words.english, missing),
                        engine::make<ShortageHandler>(good));
}

// --- What a price is called in a sentence ---

constexpr Words PRICES[] = {
    {rules::GOLD, "{}골드", "{} Gold"},
    {rules::VIRORU, "{} 가리비", "{} Viroru"},
    {rules::DIAMOND, "보석 {}개", "{} diamond{s}"},
    {rules::GIFT_CARD, "상품권 {}장", "{} gift card{s}"},
    {rules::LOTTERY_TICKET, "뽑기 티켓 {}장", "{} lottery ticket{s}"},
    {rules::MASTERY_COUPON, "요리의 달인 쿠폰 {}장", "{} cooking mastery coupon{s}"},
};

// --- A purchase on its way ---

class Buying : public engine::Object, public IQtPopup {
 public:
  Buying(Purchase purchase, engine::Object* buyer, engine::Callback<> done)
      : m_purchase(std::move(purchase)), m_buyer(buyer), m_done(done) {}

  void confirmClicked(engine::Object*, engine::ButtonEvent) override { start(); }
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}

  void start() {
    const auto gold = std::ranges::find(m_purchase.price, rules::GOLD, &rules::Amount::good);
    // canPay has looked at getBalance, but here getNetGold counts. With 300 of it and a price of
    // 500 gold, updateShop is asked first and send comes after it.
    if (gold != m_purchase.price.end() && player().getNetGold() < gold->count) {
      askServer(m_kelpmoor->userManager->updateShop(m_purchase.saveReason), this, &Buying::send);
    } else {
      send();
    }
  }

 private:
  void send() { askServer(m_purchase.request(), this, &Buying::answered); }
  void answered(const Request& answer) {
    if (answer.isGranted()) return finish();
    // Called for every answer that isn't a grant, not only for a refusal. Nothing has been paid
    // yet, so nothing has to be given back.
    if (m_purchase.refused) m_purchase.refused();
    answer.tellFailure();
  }
  void finish() {
    // Paid first, so that the callback runs when the price is already taken off.
    pay(m_purchase.price, m_purchase.isSale);
    m_done();
  }

  Purchase m_purchase;
  engine::Ref<engine::Object> m_buyer;
  engine::Callback<> m_done;
};

}  // namespace

std::string textOf(const Price& price) {
  std::string text;
  for (const auto& [good, count] : price) {
    const auto* words = std::ranges::find(PRICES, good, &Words::good);
    const std::string amount =
        words == std::end(PRICES) ? nameOf(good, count) : tr(words->korean, words->english, count);
    // Joins from the left: 500 gold and 2 gift cards become "500 Gold and 2 gift cards", and a
    // third amount would follow another "and".
    text = text.empty() ? amount : tr("{}{와} {}", "{} and {}", text, amount);
  }
  return text;
}

// Picks a single price, diamonds before Viroru before gold: 0, 5 and 300 give 5 Viroru, and the
// gold is dropped. Fractions of gold are cut off, and with nothing set the price is 0 gold.
rules::Amount firstPrice(int diamond, int cash, double gold) {
  if (diamond > 0) return {rules::DIAMOND, diamond};
  return cash > 0 ? rules::Amount{rules::VIRORU, cash} : rules::Amount{rules::GOLD, static_cast<int>(gold)};
}

bool canPay(const Price& price) {
  for (const rules::Amount& amount : price) {
    const double missing = amount.count - player().getBalance(amount.good);
    if (missing <= 0) continue;
    // A price of 500 with a balance of 420 asks about 80. The check ends at the first shortage, so
    // the player gets one question at a time.
    offer(amount.good, missing);
    return false;
  }
  return true;
}

engine::Weak<engine::Object> buy(Purchase purchase, engine::Object* buyer, engine::Callback<> done) {
  if (!canPay(purchase.price)) return nullptr;
  // Copied out before the purchase is moved into Buying, after which it can't be relied on here.
  const std::string question = purchase.question;
  const QtPopupType type = purchase.questionType;
  auto* buying = engine::make<Buying>(std::move(purchase), buyer, done);
  if (question.empty()) {
    buying->start();
  } else {
    m_kelpmoor->showAlert(m_kelpmoor->front(), type, question, buying);
  }
  return buying;
}

void pay(const Price& price, bool isSale, int delay) {
  constexpr int nextNumber = 20;  // frames
  Shop* scene = m_kelpmoor->getShop();
  for (const rules::Amount& amount : price) {
    if (amount.count == 0) continue;
    credit(scene, amount.good, -amount.count);
    if (infoOf(amount.good).loss == GoodInfo::Loss::Plus) continue;  // that only is said of what comes
    NumberInfo::show(scene, amount.good, -amount.count, delay, isSale);
    // Only a shown number pushes the next one back: from a delay of 0, gold and diamonds appear at
    // 0 and 20 frames, and a boat part between them leaves no gap.
    delay += nextNumber;
  }
}
