/*
 * Lets the player choose which of a pack's two prices to pay. `offerPack` is the way in: it opens
 * the popup when the balance covers at least one price, and otherwise passes the first price to
 * `canPay`. The chosen button leads through `choose` to `buyPack`, which does the purchase.
 */
#include "deco/PackPopup.h"

#include <algorithm>

#include "common/Text.h"
#include "user/UserInfo.h"

namespace {

bool hasEnough(const rules::Amount& price) {
  return player().getBalance(price.good) >= price.count;
}

}  // namespace

void offerPack(const Pack& pack) {
  if (std::ranges::any_of(pack.prices, hasEnough)) {
    openPopup<PackPopup>(pack);
  } else {
    canPay({pack.prices.front()});
  }
}

bool PackPopup::init(const Pack& pack) {
  m_pack = pack;
  if (!read("ccb/decoShop/buy_gold_popup.ccbi",
            engine::Bindings()
                .selector("viroruClicked", this, &PackPopup::viroruClicked)
                .selector("diamondClicked", this, &PackPopup::diamondClicked)))
    return false;
  // The order of the prices is fixed: viroru first, diamonds second. The buttons pass 0 and 1 to
  // `choose` by the same order, and a pack shown here needs both prices.
  const int viroru = pack.prices[0].count;
  const int diamonds = pack.prices[1].count;
  const int content = pack.content().count;
  label("ttf")->setText(pack.good == rules::GOLD
                            ? tr("{} 골드를 구매하는데\n{} 가리비 또는 보석 {}개가 사용됩니다.",
                                 "It costs {1} Viroru or {2} diamond{s}\nto buy {0} Gold.", content, viroru,
                                 diamonds)
                            : tr("뽑기 티켓 {} 장을 구매하는데\n{} 가리비 또는 보석 {}개가 사용됩니다.",
                                 "It costs {1} Viroru or {2} diamond{s}\nto buy {0} lottery ticket{s}.",
                                 content, viroru, diamonds));
  // One of the two may still be too dear, as `offerPack` asks for only one that the player can
  // afford.
  button("btnViroru")->setEnabled(hasEnough(pack.prices[0]));
  button("btnDiamond")->setEnabled(hasEnough(pack.prices[1]));
  drawPrice("sprViroru", viroru);
  drawPrice("sprDiamond", diamonds);
  return true;
}

void PackPopup::choose(std::size_t price) {
  close();
  buyPack(m_pack, m_pack.prices[price], "");
}
