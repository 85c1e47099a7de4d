/*
 * Lays the restaurant out anew for the window's size, once nothing covers the map or keeps the
 * restaurant busy.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "effect/FoodDecoCollectEffect.h"
#include "effect/GoldInfo.h"
#include "effect/NumberInfo.h"
#include "engine/Host.h"
#include "engine/input/Input.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"

using engine::host;

void MyShop::followWindow() {
  // A layout that has to wait isn't lost, as update asks again at each tick.
  if (host().canFillFrame() && statusBar && !restaurant->isBusy() && !isCovered()) layOut();
}

// By a popup, a question, the spinner, or by news that go by themselves.
bool MyShop::isCovered() const {
  // Popups aren't the only cover: the gold number of closeReport lies at Z_POPUP + 1 and counts as
  // well.
  return !openPopups().empty() ||
         std::ranges::any_of(children(), [](const auto& child) { return child->z() >= Z_POPUP; });
}

void MyShop::layOut() {
  host().input().dropFingers();
  // Both values must be read before fillFrame changes the size; keepMiddle needs the old one.
  const engine::Size before = host().visibleSize();
  const bool isMoved = isMapMoved();

  host().fillFrame();
  const engine::Size now = host().visibleSize();
  host().runningScene()->setSize(now);
  setSize(now);
  isMoved ? map()->keepMiddle(before) : showDiningRoom();
  statusBar->layOut();
  for (const auto& child : children()) {
    if (auto* layer = dynamic_cast<QtLayer*>(child.get())) layer->screenResized();
    if (auto* badge = dynamic_cast<FoodDecoCollectEffect*>(child.get())) badge->screenResized();
  }
  for (const auto& number : numberList) number->screenResized();
  // A copy, because a reward that lands during the loop would change goldList under it.
  const std::vector<engine::Ref<GoldInfo>> rewards = goldList;  // some land
  for (const auto& reward : rewards) reward->screenResized();
  stopSnow();
  startSnow();
}
