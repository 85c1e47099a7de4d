/*
 * Draws the screen that repairs the dock and upgrades the boat, and the popup that compares this
 * level's times with the next one's. Level 0 stands for the dock, whose repair takes gold alone;
 * later levels take parts as well. BoatOrder holds the level, checks the parts and starts the
 * upgrade, so the level is read from there anew instead of being kept here. A click on the gold
 * button either hands over to BoatOrder or opens the popup for the missing parts.
 */
#include "boatOrder/BoatUpgrade.h"

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatParts.h"
#include "collection/CollectionShop.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/Boat.h"
#include "shop/CatalogueRecords.h"
#include "user/GoodInfo.h"
#include "user/SaveReason.h"

namespace {

constexpr engine::Color ENOUGH{92, 138, 55};
constexpr engine::Color MISSING{200, 60, 45};

}  // namespace

bool BoatUpgrade::init(BoatOrder* boat) {
  m_boat = boat;
  return read("ccb/order/boat_upgrade.ccbi", boat,
              engine::Bindings()
                  .selector("infoClicked", this, &BoatUpgrade::infoClicked)
                  .selector("buyPartsClicked", this, &BoatUpgrade::buyPartsClicked));
}

void BoatUpgrade::drawUpgrade() {
  const int level = m_boat->upgradeLevel;
  const bool isDock = level == 0;
  const bool isHighest = level == rules::BOAT_LEVELS;
  const char* title = isHighest ? tr("보트 업그레이드 완료!", "Boat Upgrade Completed!")
                      : isDock && isRunning() ? tr("선착장이 수리중입니다.", "Dock is being repaired.")
                      : isDock ? tr("선착장을 수리하시겠어요?", "Do you want to repair the dock?")
                      : isRunning() ? tr("보트 업그레이드 중입니다.", "Boat is being upgraded.")
                                    : tr("보트를 업그레이드 하시겠어요?", "Do you want to upgrade the boat?");
  label("labelTitle")->setText(title);
  // The pictures and the number show the level to come, except at the top, where there is none:
  // level 0 shows 1, level 2 shows 3, and BOAT_LEVELS shows itself.
  const int shown = isHighest ? level : level + 1;
  m_kelpmoor->qtGraphics->setSprite(sprite("sprBoat"), BoatOrder::pictureOf(shown));
  m_kelpmoor->qtGraphics->setSprite(sprite("sprDock"), BoatOrder::dockPictureOf(shown));
  node("layerInfo")->setVisible(!isDock && !isHighest);
  // Parts count only between the dock and the highest level, and no longer once the upgrade is
  // running. The next line places layerNext according to this, so the order matters.
  node("layerItem")->setVisible(!isDock && !isHighest && !isRunning());
  node("layerNext")->setY(node("layerItem")->isVisible() ? 0 : -60);
  drawSp();
  // Emptied first, or each redraw would lay another number over the last one.
  node("layerLevel")->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 250, 500, shown,
                                     node("layerLevel"));
  if (node("layerItem")->isVisible()) drawPartsInfo();
}

// Of each kind how many there are, and how many it takes.
void BoatUpgrade::drawPartsInfo() {
  constexpr int first = 225;
  constexpr int width = 70;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerParts");
  layer->removeAllChildren();
  node("layerBuyParts")->setVisible(!m_boat->checkItem());
  const int needed = rules::partsForBoat(m_boat->upgradeLevel);
  for (int kind = 0; kind < rules::namesOf(rules::BOAT_PART).kinds; ++kind) {
    // Columns are 70 apart: kind 0 stands at 225, kind 3 at 225 + 70 * 3 = 435.
    const int x = first + width * kind;
    const rules::Good part = rules::BOAT_PART + kind;
    const int owned = partsOwned(part);
    graphics.drawImage(pictureOf(part), static_cast<float>(x), 318, layer, 0.55F, 0.55F);
    // Exactly the needed number is enough: of 5 needed, 5/5 gets ENOUGH and 4/5 gets MISSING.
    graphics.drawString(x, 278, std::to_string(owned) + "/" + std::to_string(needed), layer,
                        owned < needed ? MISSING : ENOUGH, 20, engine::Align::Center);
  }
}

void BoatUpgrade::goldClicked() {
  const int level = m_boat->upgradeLevel;
  // The dock's repair takes no parts, so level 0 passes without asking checkItem.
  const bool canStart = level == 0 || m_boat->checkItem();
  m_kelpmoor->qtUtil->playEffect(canStart ? "leave_tip" : "pop_out");
  const int gold = m_boat->getLevelInfo(level + 1)->gold;
  if (level == 0) {
    m_boat->startUpgrade(
        tr("선착장을 수리하는데\n{} 골드가 사용됩니다.", "Repair the dock\nfor {} Gold?", gold),
        SaveReason::DOCK);
  } else if (canStart) {
    m_boat->startUpgrade(
        tr("보트를 업그레이드 하는데\n{} 골드가 사용됩니다.", "Upgrade the boat\nfor {} Gold?", gold),
        SaveReason::BOAT);
  } else {
    // The popup gets drawPartsInfo as its callback, which renews both the counts and the
    // visibility of layerBuyParts.
    openPopupOver<PartsPopup>(this, boatParts(), missingForBoat(rules::partsForBoat(level)),
                              engine::Callback<>(this, &BoatUpgrade::drawPartsInfo));
  }
}

void BoatUpgrade::buyPartsClicked() {
  showParts(this, rules::BOAT_PART);
}

void BoatUpgrade::infoClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<BoatUpgradeInfo>(this, m_boat->upgradeLevel);
}

// --- Why it is worth it ---

bool BoatUpgradeInfo::init(int level) {
  if (!read("ccb/order/boat_upgrade_info.ccbi")) return false;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // One row: this level's time in white at 610, the next one's in yellow at 770. The table is
  // indexed by level and has to reach level + 1: level 1 reads entries 1 and 2.
  const auto draw = [&](int y, const std::int64_t* seconds) {
    const auto time = [&](int of) {
      return m_kelpmoor->qtUtil->getRemainTime(static_cast<int>(seconds[of]));
    };
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 610, y, time(level), node("layerNumber"));
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, 770, y, time(level + 1),
                        node("layerNumber"));
  };
  draw(410, rules::BOAT_WAIT);
  draw(340, rules::BOAT_STAY);
  node("layerBonus")->setVisible(level == 1);
  return true;
}
