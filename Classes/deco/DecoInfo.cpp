/*
 * Opens, fills and closes the strip about a tapped piece. openDecoInfo decides whether a tap
 * counts and opens the popup; init then fills in the name and stars, and show hides the lower bar.
 * While the strip is open, process keeps the piece blinking. closeClicked undoes both of these
 * before it starts the "down" movement, whose end calls close, so anything new that show or
 * process switches on has to be switched off there as well.
 */
#include "deco/DecoInfo.h"

#include <string>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/DecoUpgrade.h"
#include "deco/ItemInfo.h"
#include "engine/node/Timelines.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "social/FriendBar.h"
#include "social/FriendShop.h"

namespace {

// The lower bar lies where the strip comes up.
void showLowerBar(bool visible) {
  const FriendShop* visited = m_kelpmoor->friendShop;
  const StatusBar* own = statusBar();
  engine::Node* buttons = visited ? visited->bar->find("layerUi") : own ? own->find("layerUi") : nullptr;
  if (buttons) buttons->setVisible(visible);
}

}  // namespace

// The player's own restaurant and a visited one have separate options, and just the value 1 counts
// as switched on.
bool canTapFurniture(const Restaurant& restaurant) {
  const Option& option = *m_kelpmoor->option;
  return (restaurant.isOwn ? option.interiorTouch : option.friendInteriorTouch) == 1;
}

void openDecoInfo(ItemInfo* item) {
  const Restaurant& restaurant = *item->getShop()->restaurant;
  if (!canTapFurniture(restaurant) || !hasGrades(*item)) return;
  if (restaurant.isOwn) {
    // These limits hold in the player's own restaurant; on a visit, grades and the touch option
    // are enough.
    if (restaurant.isBusy() || item->kind == TOGO_TABLE) return;
    if (StatusBar* bar = statusBar()) bar->closeMenus();
  }
  openPopup<DecoInfo>(item);
}

void exitDecoInfo() {
  if (auto* info = openedPopup<DecoInfo>()) info->closeClicked();
}

bool DecoInfo::init(ItemInfo* item) {
  m_item = item;
  if (!read("ccb/shop/decoInfo_menu.ccbi",
            engine::Bindings().selector("upgradeClicked", this, &DecoInfo::upgradeClicked)))
    return false;
  label("labelName")->setText(item->getName());
  if (!item->getShop()->restaurant->isOwn) label("labelRaise")->setText(tr("정보", "Info"));
  drawStar();
  return true;
}

// A food table's bubble stays beside it.
void DecoInfo::show(engine::Node* over) {
  appear(over);
  showLowerBar(false);
}

void DecoInfo::drawStar() const {
  constexpr int places = 7;
  // At level 3, stars 1 to 3 get the lit picture and 4 to 7 the background one. Both cases are
  // set, so calling this again after a change of level is enough.
  for (int star = 1; star <= places; ++star)
    m_kelpmoor->qtGraphics->setSprite(sprite("sprStar" + std::to_string(star)),
                                      star <= m_item->getUpgradeLevel() ? "ui/08COOK/COOK_book_star.png"
                                                                        : "ui/08COOK/COOK_book_star_BG.png");
}

void DecoInfo::process() {
  m_item->blink();
}

void DecoInfo::closeClicked() {
  m_item->stopBlinking();
  showLowerBar(true);
  m_kelpmoor->popBlackObject(this);
  stopListening();
  engine::Timelines* moves = engine::timelines(root());
  // Set before play, so that close follows the end of "down" and the strip isn't gone before it
  // has moved out.
  moves->setCompleted(engine::Callback<>(this, &DecoInfo::close));
  moves->play("down");
}

bool DecoInfo::wouldClaim(engine::Vec2 screen) const {
  return node("sprStrip")->covers(screen);
}

void DecoInfo::upgradeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<DecoUpgrade>(m_item, 1);
}
