/*
 * Draws the card of one currency pack and carries out its purchase. A tap on a pack with several
 * prices goes to the popup that lets the player pick one, while a pack with a single price goes
 * straight to `buyPack`. The popup ends in `buyPack` as well, so both ways share one path: `buy`
 * gets the price, the question and the request, and `PackPurchase` hands over the content at the
 * end. Names, pictures and questions come from the `PACKS` row of the pack's currency.
 */
#include "deco/PackCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/PackPopup.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Rewards.h"

namespace {

constexpr struct {
  rules::Good good;
  const char* picture;  // in the sheet "deco_30.plist", before the pack's number
  // The questions are filled with the content first and the price second. English names the price
  // first, so it has to use the numbers {1} and {0}.
  const char *korean, *english;
  const char *koreanQuestion, *englishQuestion;
} PACKS[] = {
    {rules::VIRORU, "cash", "{} 가리비", "{} Viroru",
     "{} 가리비를 구매하는데\n상품권 {}장이 사용됩니다.\n\n가리비를 구매하시겠어요?",
     "It costs {1} gift card{s}\nto buy {0} viroru.\nDo you want to buy it?"},
    {rules::DIAMOND, "diamond", "{} 보석", "{} Diamond{s}",
     "보석 {}개를 구매하는데\n상품권 {}장이 사용됩니다.\n\n보석을 구매하시겠어요?",
     "It costs {1} gift card{s}\nto buy {0} diamond{s}.\nDo you want to buy it?"},
    {rules::GOLD, "gold", "{} 골드", "{} Gold", "", ""},
    {rules::LOTTERY_TICKET, "ticket", "{} 뽑기 티켓", "{} lottery ticket{s}", "", ""},
};

// The result is dereferenced unchecked, so each currency that a `Pack` is made with needs a row in
// `PACKS`.
const auto& wordsOf(const Pack& pack) {
  return *std::ranges::find_if(PACKS, [&](const auto& row) { return row.good == pack.good; });
}

// Theirs once the server agrees and they have paid.
class PackPurchase : public engine::Object {
 public:
  explicit PackPurchase(const rules::Amount& content) : m_content(content) {}
  void finish() { give(ownFloor(), {{m_content.good, m_content.count}}, {.delay = AFTER_THE_PRICE}); }

 private:
  // Bonus included, since it is made from `Pack::content()`: 200 with a bonus of 30 gives 230.
  rules::Amount m_content;
};

}  // namespace

void buyPack(const Pack& pack, const rules::Amount& price, const std::string& question) {
  auto* purchase = engine::make<PackPurchase>(pack.content());
  // The lambda keeps its own copies of the pack and the price, because the references may point
  // into a cell or popup that is gone when it runs.
  buy({.price = {price}, .question = question, .request = [pack, price] { return pack.request(price); }},
      purchase, &PackPurchase::finish);
}

bool PackCell::init(const Pack& pack) {
  m_pack = pack;
  if (!read("ccb/decoShop/cashGoldItem.ccbi")) return false;
  const auto& words = wordsOf(pack);
  label("labelName")->setText(tr(words.korean, words.english, pack.content().count));
  engine::host().pictures().loadSheet("deco_30.plist");
  m_kelpmoor->qtGraphics->drawImage(words.picture + std::to_string(pack.number) + ".png", 140, 218,
                                    node("layerImage"));
  node("layerBonus")->setVisible(pack.bonus > 0);
  // Whole percents, rounded down: a bonus of 10 on 30 shows "+33%". This is computed for packs
  // without a bonus too, whose layer is hidden, so the amount must not be 0.
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Center, 210, 304,
                                     "+" + std::to_string(pack.bonus * 100 / pack.amount) + "%",
                                     node("layerBonus"));
  node("labelOr")->setVisible(pack.prices.size() > 1);
  for (const rules::Amount& price : pack.prices) drawExpCashGold(price, 0);
  return true;
}

void PackCell::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_pack.prices.size() > 1) return offerPack(m_pack);
  const auto& words = wordsOf(m_pack);
  const rules::Amount& price = m_pack.prices.front();
  buyPack(m_pack, price,
          tr(words.koreanQuestion, words.englishQuestion, m_pack.content().count, price.count));
}
