/*
 * Shows the player's VIP level as a row of stars, the gift card bonus of that level and the way to
 * the next one. The feature's open callback checks the player's vipLevelPopup flag and queues a
 * notice, and the notice opens the popup when its turn comes. The popup takes the level from the
 * player while it is being built, so it shows the level of that moment and not of the moment of
 * queuing.
 */
#include "user/VipLevel.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/GiftCards.h"
#include "shop/Feature.h"
#include "shop/Notices.h"
#include "user/UserInfo.h"

bool VipLevel::init() {
  if (!read("ccb/shop/vip_level.ccbi",
            engine::Bindings().selector("confirmClicked", this, &VipLevel::confirmClicked)))
    return false;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int level = player().getVipLevel();
  // Filled stars come first, then empty ones up to the highest level. At level 2 those at x 315
  // and 365 are filled, and the one at 415 is the first empty one.
  for (int star = 0; star < rules::MAX_VIP_LEVEL; ++star)
    graphics.drawImage(star < level ? "ui/08COOK/COOK_recipe_star.png" : "ui/08COOK/COOK_recipe_star_BG.png",
                       static_cast<float>(315 + 50 * star), 525, node("layerNumber"));
  label("labelTitle")->setText(tr("VIP 레벨 {}", "VIP Level {}", level));
  graphics.drawNumber(NumberType::LARGE_BLUE, engine::Align::Right, 695, 425, "+ " + itoa(10 * level),
                      node("layerNumber"));

  std::string text = tr("상품권을 구매하시면\n{}%를 더 받으실 수 있습니다.",
                        "You will get additional {}% gift cards\nwhen purchasing them.", 10 * level);
  // The experience is a running total: level n + 1 begins at (n + 1) * VIP_LEVEL_EXP. At level 2
  // the text promises 30% and asks for 3 * VIP_LEVEL_EXP less what the player has. At the highest
  // level this paragraph is left out.
  if (level < rules::MAX_VIP_LEVEL) {
    text += tr("\n\n다음 레벨(+{}%)까지 필요한 상품권: {}장\n(보너스/이벤트 상품권은 제외합니다.)",
               "\n\nRequired giftcards to next level(+{}%): {}\n(Bonus/Event giftcards excluded.)",
               10 * (level + 1), (level + 1) * rules::VIP_LEVEL_EXP - player().vipExp);
  }
  label("labelDesc")->setText(text);
  return true;
}

void announceVipLevel() {
  // A notice of this kind that still waits is enough; a second call adds nothing.
  if (m_kelpmoor->notices->has(Notice::VIP_LEVEL)) return;
  m_kelpmoor->notices->add(Notice::VIP_LEVEL, [] {
    m_kelpmoor->qtUtil->playEffect("lottery_cash");
    openPopup<VipLevel>();
  });
}

const Feature& vipFeature() {
  static constexpr Feature feature{.open = [](Shop*) {
    if (player().vipLevelPopup == 1) announceVipLevel();
  }};
  return feature;
}
