/*
 * Answers for news and amounts whether they may begin, have to go, or should make room. The
 * answers come from the open popups, the notices, the report and the children of the scene.
 */
#include "effect/Overhead.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtPopup.h"
#include "effect/LevelUp.h"
#include "shop/Notices.h"
#include "shop/Report.h"
#include "shop/Shop.h"

bool isHeldBack(int z) {
  const Notices& notices = *m_kelpmoor->notices;
  // Waiting notices count at exactly Z_POPUP, an open question also above it.
  return Report::holdsBack(z) || (z >= Z_POPUP && openedPopup<QtPopup>()) ||
         (z == Z_POPUP && (notices.isNext() || notices.isRead()));
}

// The node needs a parent. The search starts at the node itself, so popups earlier among its
// siblings don't count.
bool isCovered(const engine::Node& shown) {
  const auto& scene = shown.parent()->children();
  return std::any_of(std::ranges::find(scene, &shown, &engine::Ref<engine::Node>::get), scene.end(),
                     [](const auto& node) { return dynamic_cast<const Popup*>(node.get()); });
}

bool isLevelCelebrated(const engine::Node& scene) {
  return std::ranges::any_of(scene.children(),
                             [](const auto& child) { return dynamic_cast<const LevelUp*>(child.get()); });
}
