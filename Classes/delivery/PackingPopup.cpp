/*
 * Lets the player fill the boxes of an order and sends the courier off. A tap on an empty box
 * opens a `FoodPicker`; its dish comes back to `loadFood`, which takes the portions, writes the
 * box, redraws and tells the server. When all boxes are full, `confirmClicked` asks the server to
 * start, and `startCompleted` gives the find and lets the courier depart. `m_chosenBox`, `m_find`
 * and `m_promised` carry the player's choices and the terms of the trip across these waits.
 */
#include "delivery/PackingPopup.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "delivery/Courier.h"
#include "delivery/FoodPicker.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

constexpr int MIDDLE = 540;
constexpr int MOST_BOXES = 4;

// The layout counts its boxes from 1 and the code from 0: box 0 of "sprBox" is "sprBox1".
std::string named(const char* name, int box) {
  return name + std::to_string(box + 1);
}

}  // namespace

bool PackingPopup::init(Courier* courier, PackedOrder* order) {
  if (!read("ccb/order/packing.ccbi", engine::Bindings()
                                          .selector("confirmClicked", this, &PackingPopup::confirmClicked)
                                          .selector("boxClicked", this, &PackingPopup::boxClicked)))
    return false;
  m_courier = courier;
  m_order = order;
  const Words& customer = order->getCustomer();
  label("labelTitle")->setText(tr(customer.korean, customer.english));
  m_kelpmoor->qtGraphics->setSprite(sprite("sprVehicle"), courier->getPicture(courier->upgradeLevel, false));
  drawFoodInfo();
  return true;
}

// --- Its boxes ---

void PackingPopup::drawFoodInfo() {
  const std::vector<PackedOrder::Box> boxes = m_order->getBoxes();
  const int count = static_cast<int>(boxes.size());
  // Four boxes stand closer together to fit the width.
  const int width = count == MOST_BOXES ? 200 : 250;
  for (int i = 0; i < MOST_BOXES; ++i) {
    engine::Node* layer = node(named("layerBox", i));
    layer->setVisible(i < count);
    if (i >= count) continue;
    // Centres the row on MIDDLE: three boxes stand at 290, 540 and 790, four at 240, 440, 640 and
    // 840.
    layer->setX(static_cast<float>(MIDDLE + width * i - width * (count - 1) / 2));
    drawBox(i, boxes[i]);
  }
  button("btnDeliver")->setEnabled(std::ranges::all_of(boxes, &PackedOrder::Box::isFull));

  // Read again at each drawing, because `offersChanged` comes here when an event begins or ends.
  m_bonus = m_order->getBonus();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int total = m_order->getGold();
  engine::Node* numbers = node("layerNumber");
  numbers->removeAllChildren();
  const int right =
      260 + graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Left, 260, 170, total, numbers);
  // The product is formed in 64 bits so that a large total cannot overflow. The division drops the
  // fraction: 15 percent of 1250 gives 187.
  const int tip = static_cast<int>(std::int64_t{total} * m_bonus / 100);
  if (tip > 0)
    graphics.drawNumber(NumberType::LARGE_ORANGE, engine::Align::Left, right + 10, 170,
                        "+" + QtUtil::getDecimalFormat(tip), numbers);
}

void PackingPopup::drawBox(int number, const PackedOrder::Box& box) const {
  const bool isFull = box.isFull();
  sprite(named("sprBox", number))->setPicture(isFull ? "order/box_closed.png" : "order/box_open.png");
  engine::Node* room = node(named("layerRoom", number));
  room->removeAllChildren();
  // A full box shows what was packed, an empty one what would go in now.
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, engine::Align::Center, 0, 0,
                                     isFull ? box.portions : m_order->getRoom(), room);
  node(named("layerFood", number))->setVisible(isFull);
  if (!isFull) return;
  const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(
      box.category, box.foodId, m_order->getFoods()->floor);
  // An unknown dish leaves the label's text as it is; the price is drawn all the same.
  if (food) label(named("labelFood", number))->setText(food->getName());
  drawPrice(named("sprGold", number), box.gold);
}

void PackingPopup::boxClicked(engine::Object* sender, engine::ButtonEvent) {
  if (!m_courier) return;
  const std::vector<PackedOrder::Box> boxes = m_order->getBoxes();
  for (int i = 0; i < static_cast<int>(boxes.size()); ++i) {
    // Full boxes ignore taps, so what is packed cannot be replaced.
    if (sender != button(named("btnBox", i)) || boxes[i].isFull()) continue;
    m_kelpmoor->qtUtil->playEffect("pop_out");
    m_chosenBox = i;
    openPopupOver<FoodPicker>(this, m_order->getFoods(), m_order->getRoom(),
                              engine::Callback<const FoodInfo*>(this, &PackingPopup::loadFood));
  }
}

void PackingPopup::loadFood(const FoodInfo* food) {
  if (!m_courier) return;
  const int room = m_order->getRoom();
  bool outOfStorage = false;
  // When the portions cannot be taken, the box stays empty and the server hears nothing.
  // `outOfStorage` is filled by this call and goes into the request below.
  if (!food->fetchFood(room, outOfStorage)) return;
  // The copy still refers to the record, so these assignments fill the player's box. The gold is
  // fixed now: 20 portions at a price of 12 give 240.
  const PackedOrder::Box box = m_order->getBoxes()[m_chosenBox];
  box.category = food->category;
  box.foodId = food->id;
  box.portions = room;
  box.gold = room * food->getPrice();
  m_kelpmoor->qtUtil->playEffect("twinkle");
  drawFoodInfo();
  askServer(m_order->requestBox(m_chosenBox, outOfStorage));
}

// --- It goes ---

void PackingPopup::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!m_courier) return;
  // Drawn once and kept, so that the server is told of the same find that the player gets in
  // `startCompleted`.
  m_find = m_order->drawFind();
  // `m_bonus` may change with an event while the server answers; the trip keeps the percentage
  // sent with the request.
  m_promised = m_bonus;
  askServer(m_order->requestStart(m_find, m_bonus, m_courier->getEndTime()), this,
            &PackingPopup::startCompleted);
}

void PackingPopup::startCompleted() {
  closeClicked();
  if (!m_courier) return;
  give(ownFloor(), {m_find.thing, {.good = rules::EXP, .count = m_find.exp}},
       {.place = m_courier->getPlace(), .by = Giving::BANNER});
  count(m_order->getAction());
  m_courier->depart(m_order->getGold(), m_promised);
}
