/*
 * Shows the saved layouts of the floor that is on view and lets the player load, edit, assign or
 * buy them. A tap stores its slot in m_pending and asks the player; the answer starts a request,
 * and its completion changes the player's record. Then drawUi sets every mark and button from that
 * record, so a change shows once the record is written and drawUi is called. The pictures are
 * built once per slot and afterwards just recoloured.
 */
#include "deco/DecoStorage.h"

#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoSlotLock.h"
#include "deco/DecoStorageManager.h"
#include "deco/Furnishing.h"
#include "deco/LayoutLoading.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Color LIGHT{255, 255, 255};
constexpr engine::Color DARK{128, 128, 128};

// "btnLoad" and 0 give "btnLoad1".
std::string numbered(const char* name, int slot) {
  return name + std::to_string(slot + 1);
}

// Some pieces are put together of others.
void setColorOfAll(engine::Node& node, engine::Color color) {
  // The colour is set on each part separately, down through all levels of children.
  node.setColor(color);
  for (const auto& part : node.children()) setColorOfAll(*part, color);
}

}  // namespace

bool DecoStorage::init() {
  engine::Bindings bindings;
  bindings.selector("cashClicked", this, &DecoStorage::secondClicked)
      .selector("diamondClicked", this, &DecoStorage::secondClicked)
      .selector("giftCardClicked", this, &DecoStorage::thirdClicked)
      .selector("editClicked", this, &DecoStorage::editClicked)
      .selector("load1Clicked", this, &DecoStorage::load1Clicked)
      .selector("load2Clicked", this, &DecoStorage::load2Clicked)
      .selector("load3Clicked", this, &DecoStorage::load3Clicked)
      .selector("setPrimary1Clicked", this, &DecoStorage::setPrimary1Clicked)
      .selector("setPrimary2Clicked", this, &DecoStorage::setPrimary2Clicked)
      .selector("setPrimary3Clicked", this, &DecoStorage::setPrimary3Clicked)
      .selector("setFriend1Clicked", this, &DecoStorage::setFriend1Clicked)
      .selector("setFriend2Clicked", this, &DecoStorage::setFriend2Clicked)
      .selector("setFriend3Clicked", this, &DecoStorage::setFriend3Clicked);
  if (!read("ccb/decoShop/decoSlot.ccbi", bindings)) return false;
  // Kept for the popup's whole life, since prices, records and requests all depend on the floor.
  m_floor = ownRestaurant()->shownFloor;
  label("labelTitle")
      ->setText(m_floor == 0 ? tr("1층 인테리어 창고", "1st Floor Interior Storage")
                             : tr("2층 인테리어 창고", "2nd Floor Interior Storage"));
  drawPrice(m_floor == 0 ? "sprCash" : "sprDiamond", rules::priceOfLayout(m_floor, 1).count);
  drawPrice("sprGiftCard", rules::priceOfLayout(m_floor, 2).count);
  drawUi();
  return true;
}

void DecoStorage::drawUi() {
  const UserInfo& user = player();
  const int loaded = user.storageIndex.at(m_floor);
  const int primary = user.savedStorageIndex.at(m_floor);
  const int forFriends = user.friendStorage.at(m_floor);
  const int bought = user.storageCnt.at(m_floor);
  for (int slot = 0; slot < rules::LAYOUTS; ++slot) {
    // storageCnt counts what was bought beyond the first layout: at 0 the player owns slot 0, at 1
    // slots 0 and 1.
    const bool isOwned = slot <= bought;
    const bool isLoaded = slot == loaded;
    node(numbered("layerSlot", slot))->setVisible(isOwned);
    node(numbered("layerCheck", slot))->setVisible(slot == primary);
    // A layout can be made the primary one just while it is loaded, whereas any owned one can be
    // chosen for friends.
    node(numbered("layerPrimary", slot))->setVisible(isLoaded && slot != primary);
    node(numbered("layerFriendCheck", slot))->setVisible(slot == forFriends);
    node(numbered("layerFriend", slot))->setVisible(isOwned && slot != forFriends);
    button(numbered("btnLoad", slot))->setEnabled(isOwned && !isLoaded);
    button(numbered("btnEdit", slot))->setEnabled(isLoaded);
    sprite(numbered("sprShop", slot))->setColor(isLoaded ? LIGHT : DARK);
  }
  // The second layout is offered while none has been bought, for cash on floor 0 and for diamonds
  // on floor 1. The gift card offer stays until both are bought.
  node("layerCash")->setVisible(bought == 0 && m_floor == 0);
  node("layerDiamond")->setVisible(bought == 0 && m_floor == 1);
  node("layerGiftCard")->setVisible(bought < 2);
  drawShops();
}

// --- Their pictures: floor, walls and scenery, or the whole cafe, without what stands there ---

void DecoStorage::drawShops() {
  for (int slot = 0; slot <= player().storageCnt.at(m_floor); ++slot) {
    // Built when the slot is first owned and then kept. drawUi colours just the sprite behind it,
    // so the room needs its own colouring here each time the loaded slot changes.
    auto& snapshot = m_snapshots.at(slot);
    if (!snapshot) snapshot = drawShop(slot);
    const bool isLoaded = slot == player().storageIndex.at(m_floor);
    setColorOfAll(*snapshot, isLoaded ? LIGHT : DARK);
  }
}

engine::Node* DecoStorage::drawShop(int slot) const {
  const UserInfo& user = player();
  const Shop& shop = *ownFloor(m_floor);
  // The one on the map is drawn as it is there.
  const bool isLoaded = slot == user.storageIndex.at(m_floor);
  const int background = isLoaded ? shop.bgId : user.bgId.at(slot);
  engine::Sprite* scenery = sprite(numbered("sprShop", slot));
  if (m_floor == 0) scenery->setPicture("deco/DECO_24/bg_" + std::to_string(background) + ".png");

  auto* room = engine::create<engine::Node>();
  // The room is drawn in the map's measures and shrunk to the sprite: one that is a quarter as
  // wide as SHOP_WIDTH gives 0.25.
  const float scale = scenery->size().width / static_cast<float>(Kelpmoor::SHOP_WIDTH);
  room->setScale(scale);
  // Moves the upper floor by one floor height in the picture's scale; on floor 0 this is 0.
  room->setY(static_cast<float>(m_floor * Shop::FLOOR_HEIGHT) * scale);
  scenery->addChild(room);
  const int floorId = isLoaded ? shop.floorCovering.id : user.floorId.at(m_floor).at(slot);
  const int wallId = isLoaded ? shop.wall.id : user.wallId.at(m_floor).at(slot);
  if (m_floor == 0) {
    shop.drawRoom(room, floorId, wallId);
  } else {
    ownCafe()->drawBuilding(room, floorId, wallId, isLoaded ? shop.outerWall.id : user.outerWallId.at(slot));
  }
  return room;
}

// --- What each is for ---

void DecoStorage::loadClicked(int slot) {
  if (slot == player().storageIndex.at(m_floor)) return;
  // The callbacks take no slot, so it waits here through the question and the request. Loading,
  // the primary layout and the one for friends share this field.
  m_pending = slot;
  askPlayer(tr("온라인 판매는 불러온 슬롯에만 적용됩니다.\n저장된 슬롯을 불러 오시겠어요?",
               "Online sales only apply to the loaded slot.\nDo you want to load the saved slot?\n"),
            this, &DecoStorage::getDecoInfo);
}

void DecoStorage::getDecoInfo() {
  // LayoutLoading gets drawUi as its callback, so that the marks and colours can follow the newly
  // loaded slot.
  ownRestaurant()->enter<LayoutLoading>(m_pending, m_floor, engine::Callback<>(this, &DecoStorage::drawUi));
}

void DecoStorage::defaultDecoClicked(int slot) {
  if (slot == player().savedStorageIndex.at(m_floor)) return;
  m_pending = slot;
  askPlayer(tr("오프라인 판매는 주매장에만 적용됩니다.\n주매장을 변경하시겠어요?",
               "Offline sales only apply to the primary slot.\nDo you want to change the primary slot?"),
            this, &DecoStorage::setDefaultDeco);
}

void DecoStorage::setDefaultDeco() {
  askServer(m_kelpmoor->decoStorageManager->setDefaultDeco(m_pending), this,
            &DecoStorage::onSetDefaultDecoCompleted);
}

void DecoStorage::onSetDefaultDecoCompleted() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Written on completion and not when the player agrees, so that the marks don't run ahead of the
  // server.
  player().savedStorageIndex.at(m_floor) = m_pending;
  drawUi();
}

void DecoStorage::friendStorageClicked(int slot) {
  if (slot == player().friendStorage.at(m_floor)) return;
  m_pending = slot;
  askPlayer(
      tr("친구가 방문하는 매장을 변경하시겠어요?", "Do you want to change the shop your friends visit?"),
      this, &DecoStorage::setFriendStorage);
}

void DecoStorage::setFriendStorage() {
  askServer(m_kelpmoor->decoStorageManager->setFriendStorage(m_pending, m_floor), this,
            &DecoStorage::onSetFriendStorageCompleted);
}

void DecoStorage::onSetFriendStorageCompleted() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  player().friendStorage.at(m_floor) = m_pending;
  drawUi();
}

void DecoStorage::editClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->userManager->checkItemDiscount();
  close();
  // Nothing of this popup is used after close; the restaurant is fetched anew.
  ownRestaurant()->enter<Furnishing>();
}

// --- A new one ---

void DecoStorage::secondClicked() {
  // The staff is checked for the second layout alone. The third can't be bought without the
  // second, so thirdClicked checks just the order.
  if (!rules::isEnough(staffingOf(*ownFloor(m_floor)), m_floor)) {
    openPopup<DecoSlotLock>(m_floor);
    return;
  }
  buyDecoStorage(1);
}

void DecoStorage::thirdClicked() {
  if (player().storageCnt.at(m_floor) == 0)
    return tell(tr("순서대로 구매해주세요.", "You need to buy the slot in order."));
  buyDecoStorage(2);
}

void DecoStorage::buyDecoStorage(int slot) {
  const rules::Amount price = rules::priceOfLayout(m_floor, slot);
  const std::string floor = m_floor == 0
                                ? tr("(슬롯은 1층에만 적용됩니다.)", "(The slot is for 1st floor only.)")
                                : tr("(슬롯은 2층에만 적용됩니다.)", "(The slot is for 2nd floor only.)");
  buy({.price = {price},
       .question = tr("인테리어 저장 슬롯을\n{}에 구매하시겠어요?\n{}",
                      "Do you want to buy the interior save slot\nwith {}?\n{}", textOf({price}), floor),
       .request =
           [this, slot, price] {
             DecoStorageManager& server = *m_kelpmoor->decoStorageManager;
             // The request takes the two kinds of payment apart, and one of them is 0: a price of
             // 5 gift cards is sent as 0 and 5, one of 300 in another good as 300 and 0.
             const int giftCards = price.good == rules::GIFT_CARD ? price.count : 0;
             const int others = price.count - giftCards;
             return m_floor == 0 ? server.decoStorageBuy(slot, others, giftCards)
                                 : server.decoStorageBuy2(slot, others, giftCards);
           }},
      this, &DecoStorage::onBuyDecoStorageCompleted);
}

// From now on the first one's picture is drawn from the record when another one is on the map.
void DecoStorage::onBuyDecoStorageCompleted() {
  m_kelpmoor->qtUtil->playEffect("gift_open");
  UserInfo& user = player();
  const Shop& shop = *ownFloor(m_floor);
  // Compares the count from before the purchase and raises it in the same step. At 0, slot 0 is
  // the sole layout and thus the one on the map, so the floor's present look is what belongs in
  // its record. Going from 1 to 2 writes nothing, since another slot may be loaded.
  if (user.storageCnt.at(m_floor)++ == 0) {
    user.sizeIndex.at(m_floor) = shop.sizeH + shop.sizeV;
    (m_floor == 0 ? user.bgId : user.outerWallId)[0] = m_floor == 0 ? shop.bgId : shop.outerWall.id;
    user.floorId.at(m_floor)[0] = shop.floorCovering.id;
    user.wallId.at(m_floor)[0] = shop.wall.id;
  }
  // The count has to be raised by now, because drawShops goes up to it and so builds the new
  // slot's picture.
  drawUi();
}
