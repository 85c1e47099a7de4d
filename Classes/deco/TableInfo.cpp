/*
 * Keeps the tips of a table as a queue and pays them out when it is cleaned. Cleaning always takes
 * the oldest tip, and pay credits the gold and shows the number on the map. A second queue holds
 * the buttons with which the player can have the table cleaned early; a tap hands the job to the
 * first server that accepts it.
 */
#include "deco/TableInfo.h"

#include "Kelpmoor.h"
#include "character/server/ServerInfo.h"
#include "common/QtGraphics.h"
#include "effect/NumberInfo.h"
#include "grade/GradeTest.h"
#include "rules/Sales.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Vec2 CLEAN_BUTTON{100, 135};

}  // namespace

// --- Tips ---

void TableInfo::doCleaning(bool collect, bool bonus, bool extra) {
  if (m_picture) m_kelpmoor->qtGraphics->setPopout(100, 80, m_picture);
  if (m_layerFood) m_layerFood->removeAllChildren();
  if (m_tips.empty()) return;
  int tip = m_tips.front();
  m_tips.pop_front();
  // The tip has left the queue by now, so a cleaning with neither `collect` nor `extra` drops it
  // unpaid.
  if (!m_ownerShop || (!collect && !extra)) return;

  m_ownerShop->playOnMap("leave_tip");
  int percent = bonus ? rules::TIP_OF_GOOD_SERVER : 0;
  if (m_ownerShop->getFloor() == 0) percent += m_ownerShop->getTipBonus();
  tip = static_cast<int>(rules::collectedTip(tip, percent));
  if (collect) {
    pay(floor == 0 ? EARN_TIP : EARN_TIP_2, tip, 40, 0);
    if (auto* test = m_ownerShop->restaurant->mode<GradeTest>()) test->addTip(tip);
  }
  // The extra share is taken from the tip with its percentage already added. A tip of 1 has no
  // half to give. After a collected tip, the second number starts 10 later and at another height,
  // so the two don't cover each other.
  if (extra && tip > 1) pay(EARN_TIP, static_cast<int>(rules::extraTip(tip)), 20, collect ? 10 : 0);
}

void TableInfo::pay(int source, int gold, int height, int delay) {
  const Restaurant& restaurant = *m_ownerShop->restaurant;
  if (restaurant.isOwn) {
    restaurant.owner->earnGold(source, gold);
    restaurant.scene()->addGold(gold);
  }
  // The gold is credited before this check: a floor out of sight still earns and only lacks the
  // number.
  if (!m_ownerShop->isShown()) return;
  const engine::Vec2 tile = m_ownerShop->getTileXY(tileX, tileY);
  NumberInfo::show(restaurant.scene(),
                   {.x = static_cast<int>(tile.x) + Shop::TILE_WIDTH,
                    .y = static_cast<int>(tile.y) + height - Shop::TILE_HEIGHT + floor * Shop::FLOOR_HEIGHT,
                    .amount = gold,
                    .delay = delay});
}

void TableInfo::removeTip() {
  m_tips.clear();
  while (!m_cleanButtons.empty()) removeCleanBtn();
}

// --- The player may clean before the server comes ---

void TableInfo::setClean() {
  if (!m_ownerShop || m_ownerShop->getFloor() != 0) return;
  const Restaurant& restaurant = *m_ownerShop->restaurant;
  if (!restaurant.isOwn || restaurant.isInGradeTest()) return;
  engine::Node* button = engine::readLayout(
      "ccb/etc/clean.ccbi", engine::Bindings().selector("cleanClicked", this, &TableInfo::cleanClicked));
  if (!button || !m_picture) return;
  button->setPosition(CLEAN_BUTTON);
  button->setVisible(restaurant.showsBalloons());
  m_picture->addChild(button);
  m_cleanButtons.emplace_back(button);
}

void TableInfo::showCleanButtons(bool visible) const {
  for (const auto& button : m_cleanButtons)
    if (button) button->setVisible(visible);
}

void TableInfo::removeCleanBtn() {
  if (m_cleanButtons.empty()) return;
  // The node may be gone already, as the queue holds it weakly. The entry is popped all the same,
  // which lets the loop in removeTip end.
  if (m_cleanButtons.front()) m_cleanButtons.front()->removeFromParent();
  m_cleanButtons.pop_front();
}

void TableInfo::cleanClicked(engine::Object*, engine::ButtonEvent) {
  if (!m_ownerShop) return;
  for (const auto& server : m_ownerShop->serverList) {
    // If no server accepts this table, the button stays for another try.
    if (!server->checkClean(this)) continue;
    server->touchClean();
    removeCleanBtn();
    return;
  }
}
