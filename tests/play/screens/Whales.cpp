/*
 * Opens the popups about whales. Those that need a whale get a new one from fed(), made for that
 * entry alone, so the entries don't influence each other. The help needs just the information on a
 * kind, which openHelp() looks up.
 */
#include "Kelpmoor.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"
#include "whale/PopupViroruWhale.h"
#include "whale/UpgradeWhale.h"
#include "whale/Whale.h"
#include "whale/WhaleChoosePopup.h"
#include "whale/WhaleFoodPopup.h"
#include "whale/WhaleHelp.h"

namespace {

// One that has just had something, as often as that.
template <int kind, int touches>
Whale* fed() {
  auto* whale = engine::make<Whale>(m_kelpmoor->myShop, kind);
  whale->setTouchCnt(touches);
  whale->lastOrderTime = m_kelpmoor->userManager->getServerTimeSecs();
  // Comes last, when the touches and the time of the last order are already those of a whale that
  // has just eaten.
  whale->setOrder();
  return whale;
}

template <int kind>
void openHelp() {
  openPopup<WhaleHelp>(m_kelpmoor->shopInfoManager->getWhaleInfo(kind));
}

// PopupViroruWhale is opened twice for the same kind, with 12 touches and with 30, the second
// being the state in which nothing more is to be had.
const Screens WHALES(
    Screens::RESTAURANT,
    {
        {"WhaleFoodPopup", [] { openPopup<WhaleFoodPopup>(fed<rules::BABY_WHALE, 3>()); }},
        {"WhaleChoosePopup", [] { openPopup<WhaleChoosePopup>(fed<rules::DADDY_WHALE, 12>()); }},
        {"PopupViroruWhale", [] { openPopup<PopupViroruWhale>(fed<rules::MOMMY_WHALE, 12>()); }},
        {"PopupViroruWhale, no more", [] { openPopup<PopupViroruWhale>(fed<rules::MOMMY_WHALE, 30>()); }},
        {"UpgradeWhale", [] { openPopup<UpgradeWhale>(fed<rules::BABY_WHALE, 3>()); }},
        {"WhaleHelp, baby", openHelp<rules::BABY_WHALE>},
        {"WhaleHelp, parent", openHelp<rules::MOMMY_WHALE>},
    });

}  // namespace
