#include "effect/Overhead.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtPopup.h"
#include "shop/Notices.h"
#include "shop/Report.h"

bool isHeldBack(int z) {
  return Report::holdsBack(z) || (z >= Z_POPUP && openedPopup<QtPopup>()) ||
         (z == Z_POPUP && (m_kelpmoor->notices->isNext() || m_kelpmoor->notices->isRead()));
}

bool isCovered(const engine::Node& shown) {
  const auto& scene = shown.parent()->children();
  return std::any_of(std::ranges::find(scene, &shown, &engine::Ref<engine::Node>::get), scene.end(),
                     [](const auto& node) { return dynamic_cast<const Popup*>(node.get()); });
}
