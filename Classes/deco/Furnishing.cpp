/*
 * Runs the mode in which the player rearranges the shown floor. A tap on an item makes it the
 * selection, which then gets touches first and reports through selectionDone() how it ended. What
 * was placed but not paid for waits in m_unpaid, and leaving with something in it first asks
 * whether to give it up. finish() makes the floor usable again, saves if something changed and
 * leaves the mode.
 */
#include "deco/Furnishing.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/CashierDeco.h"
#include "deco/FloorTile.h"
#include "deco/OuterWallAccInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "deco/Shopping.h"
#include "deco/Storage.h"
#include "deco/WallAccInfo.h"
#include "engine/Host.h"
#include "engine/skeleton/Skeleton.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

constexpr int Z_BAR = 11;

// What the player doesn't work on.
constexpr int SOLID = 255;
constexpr int DIMMED = 128;
constexpr int FAINT = 32;  // above floor tiles

MyShop& scene() {
  return *m_kelpmoor->myShop;
}

}  // namespace

// --- Its beginning ---

bool Furnishing::init() {
  openBar();
  hideBalloons();
  // What the player owns is only to be read.
  statusBar()->setTopMenuTouchEnabled(false);
  scene().collectGuestsGold();
  // Noted before the treasures are removed, so that finish() can bring back as many.
  m_treasures = static_cast<int>(floor().treasureList.size());
  floor().removeTreasure();
  UserManager& user = *m_kelpmoor->userManager;
  // Earnings of at least 1 are sent to the server at the start; the total is drawn again after its
  // answer.
  if (player().getEarnGold() >= 1)
    askServer(user.updateShop(SaveReason::FURNISHING), this, &Furnishing::drawTotal);
  return true;
}

Shop& Furnishing::floor() const {
  return *ownRestaurant()->shown();
}

void Furnishing::openBar() {
  m_bar = engine::create<engine::Layer>();
  engine::Bindings bindings;
  bindings.selector("relocateBackClicked", this, &Furnishing::relocateBackClicked)
      .selector("relocateFloorClicked", this, &Furnishing::relocateFloorClicked)
      .selector("relocateFurnitureClicked", this, &Furnishing::relocateFurnitureClicked)
      .selector("relocateShopClicked", this, &Furnishing::relocateShopClicked)
      .selector("relocateStorageClicked", this, &Furnishing::relocateStorageClicked)
      .selector("relocateEventClicked", this, &Furnishing::relocateEventClicked)
      .selector("itemBuyClicked", this, &Furnishing::itemBuyClicked)
      .selector("toStorageFoodtableClicked", this, &Furnishing::toStorageFoodtableClicked)
      .selector("toStorageChairClicked", this, &Furnishing::toStorageChairClicked)
      .selector("toStorageTableClicked", this, &Furnishing::toStorageTableClicked)
      .selector("toStorageFloorAccClicked", this, &Furnishing::toStorageFloorAccClicked)
      .selector("toStorageTileClicked", this, &Furnishing::toStorageTileClicked)
      .selector("toStorageWallAccClicked", this, &Furnishing::toStorageWallAccClicked);
  if (!readBelow(m_bar, "ccb/shop/mainUI_relocate.ccbi", bindings)) return;
  engine::layOut(root(), engine::host().visibleSize());
  scene().addChild(m_bar, Z_BAR);
  // Reaches for buttons of the bar, so it has to wait until the layout has been read.
  setTileMode(false);
  drawTotal();
}

// --- The finger ---

bool Furnishing::handleTouchEvent(const engine::Touch& touch, Phase phase) {
  // A covering lies everywhere: the finger pans the map over it, and what stands there can't be picked up
  // before the player has decided.
  const bool movesSelection = m_selection && !selected()->isCovering();
  if (phase == BEGAN) {
    if (m_selection && !movesSelection) return false;
    // The selection is asked first. If it declines the touch, another item may be pressed while
    // this one is still selected.
    if (m_selection && m_selection->shopTouchBegan(touch)) return true;
    m_pressed = underFinger();
    if (!m_pressed) return false;
    m_press.begin(touch.position);
    m_pressed->setDecoScale(ItemInfo::PRESSED_SCALE);
    return true;
  }
  if (phase == MOVED) {
    if (movesSelection && m_selection->shopTouchMoved(touch)) return true;
    // A finger that strays too far gives up the press. As m_pressed is then null, lifting the
    // finger selects nothing.
    if (m_pressed && !m_press.follow(touch.position)) std::exchange(m_pressed, nullptr)->setDecoScale(1);
    return m_pressed;
  }
  if (movesSelection && m_selection->shopTouchEnded(touch)) {
    keepInReach();
    return true;
  }
  // Cleared and set back to its size however the touch ends; only ENDED selects, so a cancelled
  // touch changes nothing.
  ItemInfo* pressed = std::exchange(m_pressed, nullptr);
  if (!pressed) return false;
  pressed->setDecoScale(1);
  if (phase == ENDED) select(pressed);
  return true;
}

// What stands in front takes it; then what hangs on the walls, and the pet houses outside.
ItemInfo* Furnishing::underFinger() const {
  const Shop& shop = floor();
  ItemInfo* found = nullptr;
  const auto finds = [&](ItemInfo* item) {
    // The selected item is passed over, so what shares its place can still be found.
    if (item && item != selected() && item->touches()) found = item;
    return found != nullptr;
  };
  const auto anyOf = [&](const auto& items) {
    return std::ranges::any_of(items, [&](const auto& item) { return finds(item); });
  };
  if (m_tileMode) {
    anyOf(shop.floorTileList);
    return found;
  }
  // Goes through x upwards and through y downwards: with a size of 2 by 3 it looks at (0,2),
  // (0,1), (0,0) and then (1,2). The first hit ends the search, so this order decides which of two
  // overlapping items is taken.
  for (int x = 0; x < shop.sizeH; ++x) {
    for (int y = shop.sizeV - 1; y >= 0; --y)
      if (finds(dynamic_cast<ItemInfo*>(shop.getTouchMap(x, y)))) return found;
  }
  if (anyOf(shop.wallAccList) || anyOf(shop.outerWallAccList)) return found;
  for (const auto& house : shop.petHouseList)
    if (house->isOut(&shop) && finds(house)) break;
  return found;
}

// Who cooks before the oven turns round: the player sees whom they move. And the time that a training takes
// lies over nothing that the player moves.
void Furnishing::process() {
  const auto hideTime = [](const CharacterInfo& person) {
    person.front.showTimer(false);
    person.back.showTimer(false);
  };
  for (const auto& counter : floor().cashierList) hideTime(*counter->cashier);
  for (const auto& oven : floor().ovenList) {
    hideTime(*oven->chef);
    const Figure& face = oven->chef->front;
    // A front that is visible is left alone. The animation thus starts once when the chef turns
    // round, not anew with every call.
    if (!face.skeleton || face.isVisible()) continue;
    face.setVisible(true);
    oven->chef->back.setVisible(false);
    face.skeleton->setAnimation(0, "stand", true);
  }
}

// --- What the player has picked up ---

void Furnishing::select(ItemInfo* item) {
  // Comes first because it still needs the old selection and m_isNew, both replaced below.
  deselect();
  item->setItemOpacity(SOLID);
  m_isNew = false;
  m_selection = engine::make<DecoSelection>(
      item, false, engine::Callback<DecoSelection::Deed>(this, &Furnishing::selectionDone));
  // In tile mode the rest is faint already and stays so.
  if (!m_tileMode) dim(item);
  keepInReach();
}

// None of its buttons is under a panel or a bar: the map makes room for them.
void Furnishing::keepInReach() {
  engine::Node& map = *ownFloor()->shopLayer();
  const auto covered = [this] {
    constexpr float left = 170, right = 215, bottom = 120, top = 75;
    const engine::Size screen = engine::host().visibleSize();
    // Tells how far to shift one axis. On a screen 1000 wide, x may run from 170 to 785: buttons
    // from 100 to 300 give 70, those from 700 to 850 give -65, and those within give 0. If they
    // stick out on both sides, the lower edge counts.
    const auto way = [](float from, float to, float least, float most) {
      return from < least ? least - from : std::min(most - to, 0.0F);
    };
    const engine::Rect buttons = m_selection->buttonsOnScreen();
    return engine::Vec2{way(buttons.x, buttons.right(), left, screen.width - right),
                        way(buttons.y, buttons.top(), bottom, screen.height - top)};
  };
  map.setPosition(map.position() + covered());
  // A map that is small on the screen can't move so far.
  if (covered().length() >= 1) showPlace(*selected());
}

void Furnishing::deselect() {
  if (!m_selection) return;
  // Holds the item while the selection is let go; it is still used below, when nothing else may
  // keep it.
  const engine::Ref<ItemInfo> item = selected();
  m_spot = {item->kind, item->getTile()};
  m_selection->deselect();
  m_selection = nullptr;
  // What was only tried never was part of the floor.
  if (std::exchange(m_isNew, false)) item->removeAllNodes();
}

void Furnishing::dim(const ItemInfo* except) {
  // Tile mode wins over the rest; otherwise the others are dimmed only while an item is excepted.
  floor().setDecoOpacity(m_tileMode ? FAINT : except ? DIMMED : SOLID, except);
}

void Furnishing::selectionDone(DecoSelection::Deed deed) {
  // A reference of its own, because both the list of unpaid items and the selection may let go of
  // the item below.
  const engine::Ref<ItemInfo> item = selected();
  // Set for each deed, even a cancelled one, so finish() will then save.
  ownRestaurant()->decoChanged = true;
  // Leaves before deselect(); placeAnother() takes over from here.
  if (deed == DecoSelection::ONE_MORE) return placeAnother(*item);
  // Must come before deselect(), which removes the picture of an item that is still marked as new.
  if (deed == DecoSelection::BOUGHT) m_isNew = false;
  if (deed == DecoSelection::CANCELLED && std::erase(m_unpaid, item) > 0) {
    withdrawLaterOvens(*item);
    drawTotal();
  }
  deselect();
  if (deed == DecoSelection::BOUGHT) {
    if (item->isUnpaid) m_unpaid.push_back(item);
    // A new covering takes the place of one that the player hasn't paid for either.
    std::erase_if(m_unpaid, [&](const auto& other) {
      // If the player tries a second covering of the same kind, the first leaves the list and
      // isn't charged. Two chairs both stay, as they aren't coverings.
      return other != item && item->isCovering() && other->kind == item->kind;
    });
    drawTotal();
    offerNext(*item);
  }
  const bool staysThere = deed == DecoSelection::MOVED || deed == DecoSelection::BOUGHT;
  // offerNext() may have picked up another item already, and then its spot must not be
  // overwritten. Otherwise this replaces the spot that deselect() noted with one for a further
  // item of that kind.
  if (staysThere && !m_selection && !item->isCovering()) {
    m_spot = {item->kind, item->getBuyOneMorePoint(m_last)};
    // Set after the point was worked out, which needs the item placed before this one.
    m_last = item;
  }
  if (!m_selection) dim(nullptr);
}

// --- The bar ---

void Furnishing::setTileMode(bool on) {
  // An item picked up in the other mode is dropped first. m_tileMode is set before dim(), which
  // reads it.
  deselect();
  m_tileMode = on;
  for (const auto& [name, isActive] : {std::pair("btnFloor", on), std::pair("btnFurniture", !on)})
    button(name)->setEnabled(!isActive);
  dim(nullptr);
}

void Furnishing::relocateFloorClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  setTileMode(true);
}

void Furnishing::relocateFurnitureClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  setTileMode(false);
}

void Furnishing::relocateShopClicked() {
  openWindow(decoShopClicked);
}

void Furnishing::relocateStorageClicked() {
  // Also during the tutorial, when only this window can bring back what was put away here.
  openWindow([] { openPopup<Storage>(); });
}

void Furnishing::relocateEventClicked() {
  openWindow(eventShopClicked);
}

void Furnishing::openWindow(void (*open)()) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Nothing stays selected behind a window, and an item that was only tried is taken off the
  // floor.
  deselect();
  dim(nullptr);
  open();
}

// Points to the next useful button, the most urgent case first: buying the tutorial's item in
// hand, then paying for what is placed, or going back if the money is short. With nothing unpaid
// it is the way back once the task is done, else the shop.
HandPlace Furnishing::taught() {
  const ItemInfo* held = m_isNew ? selected() : nullptr;
  if (held && held->isTutorialTask()) return m_selection->buyButton();
  if (!m_unpaid.empty()) return button(canAfford() ? "btnItemBuy" : "btnBack");
  const TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  return button(tutorial.isTutorialCompleted() || tutorial.isTaskPlaced() ? "btnBack" : "btnRelocateShop");
}

// --- Its end ---

void Furnishing::relocateBackClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  endFor({});
}

void Furnishing::endFor(std::function<void()> next) {
  // Kept before the question, since discard() leads to finish() without it. If the player
  // declines, it stays until the next call replaces it; the back button passes an empty one for
  // that reason.
  m_next = std::move(next);
  if (m_unpaid.empty()) return finish();
  askPlayer(tr("새로 설치한 아이템 구매를 취소하시겠어요?",
               "Do you want to cancel buying the new items installed?"),
            this, &Furnishing::discard);
}

void Furnishing::discard() {
  // Comes before finish(), so that what wasn't paid for is off the floor when it is saved.
  withdrawAll();
  finish();
}

void Furnishing::finish() {
  deselect();
  // Turned off before dim(), or the floor would stay faint instead of solid.
  m_tileMode = false;
  dim(nullptr);
  m_bar->removeFromParent();
  MyShop& shop = scene();
  const Restaurant& restaurant = *shop.restaurant;
  shop.InitChars();
  floor().resetMap();
  floor().calculateSpecialPoint();
  floor().checkPath();
  floor().checkChairs(true);
  // One that was asked for before may have appeared meanwhile.
  floor().InitTreasure(m_treasures + static_cast<int>(floor().treasureList.size()));
  shop.statusBar->drawCnt();
  shop.statusBar->setTopMenuTouchEnabled(true);
  // The tutorial hears of the end either way: at once when there is nothing to save, otherwise
  // after the server's answer.
  if (restaurant.decoChanged || restaurant.storageChanged) {
    askServer(m_kelpmoor->userManager->updateDeco(1), this, &Furnishing::onUpdateDecoCompleted);
  } else {
    m_kelpmoor->tutorialManager->endFurnishing();
  }
  // What was to follow isn't run here but queued as a notice, as the mode is still active at this
  // point.
  if (m_next) m_kelpmoor->notices->add(Notice::AFTER_FURNISHING, std::move(m_next));
  leave();
}

void Furnishing::onUpdateDecoCompleted() {
  scene().onUpdateDecoCompleted();
  m_kelpmoor->tutorialManager->endFurnishing();
}
