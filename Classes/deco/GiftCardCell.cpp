#include "deco/GiftCardCell.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "rules/GiftCards.h"
#include "setting/PurchaseManager.h"
#include "user/UserManager.h"

namespace {

std::string nameOf(const GiftCardPack& pack) {
  UserManager& user = *m_kelpmoor->userManager;
  const int cards = pack.giftCard;
  const int bonus = rules::vipBonus(cards, player().getVipLevel());
  if (user.checkGiftCard2xEvent()) {
    if (bonus == 0) return tr("상품권 {0}x2={1}장", "{0}x2={1} gift card{s}", cards, 2 * cards);
    return tr("(상품권 {0}\n+VIP 보너스 {1})x2\n={2}장", "({0} gift card{s}\n+VIP bonus {1})x2\n={2}", cards,
              bonus, 2 * (cards + bonus));
  }
  if (bonus == 0) return tr("상품권 {0}장", "{0} gift card{s}", cards);
  return tr("상품권 {0}장\n+VIP 보너스 {1}장", "{0} gift card{s}\n+VIP bonus {1}", cards, bonus);
}

}  // namespace

bool GiftCardCell::init(const GiftCardPack& pack) {
  m_pack = pack;
  const IAPProduct* product = m_kelpmoor->purchaseManager->getIAPProduct(pack.id);
  if (!product || !read("ccb/decoShop/giftCardItem.ccbi")) return false;
  label("labelName")->setText(nameOf(pack));
  label("labelPrice")->setText(product->cost);
  engine::host().pictures().loadSheet("deco_30.plist");
  m_kelpmoor->qtGraphics->drawImage("gift" + std::to_string(pack.id) + ".png", 140, 190, node("layerImage"));
  return true;
}

void GiftCardCell::onButtonClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->purchaseManager->setPurchase(m_pack);
}
