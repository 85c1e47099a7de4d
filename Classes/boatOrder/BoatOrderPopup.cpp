/*
 * Runs the board on which the player fills the boat and collects for it. A click sets m_chosen,
 * one bit a box, and m_row, which is -1 unless a single box is chosen; drawFood and drawTopBox
 * then show that. Loading takes the dishes from stock, asks the server, and on its answer pays and
 * marks the boxes from the same m_chosen. Completing works alike: experience, reward and gold are
 * fixed before the request and given after it. Meanwhile process redraws stock, timer and boat
 * when they change, and closes the board once the boat is no longer docked.
 */
#include "boatOrder/BoatOrderPopup.h"

#include <algorithm>
#include <bit>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "boatOrder/BoatOrder.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"
#include "user/UserInfo.h"

namespace {

using engine::Align;

// The first box of the top row; the others lie a width to the right and a height below. Row 1, box
// 2 is drawn around 348, 426.
constexpr int BOX_X = 116, BOX_Y = 536;
constexpr int BOX_WIDTH = 116, BOX_HEIGHT = 110;
constexpr int CHOSEN_X = 780;

BoatVisit& boatVisit() {
  return m_kelpmoor->boatOrderManager->visit;
}

}  // namespace

bool BoatOrderPopup::init(BoatOrder* boat) {
  if (!read("ccb/order/boat_order_popup.ccbi",
            engine::Bindings()
                .selector("boxClicked", this, &BoatOrderPopup::boxClicked)
                .selector("loadClicked", this, &BoatOrderPopup::loadClicked)
                .selector("loadAllClicked", this, &BoatOrderPopup::loadAllClicked)
                .selector("completeClicked", this, &BoatOrderPopup::completeClicked)))
    return false;
  m_boat = boat;
  // Dishes are looked up once and kept. The sums below read them without a check, so a row without
  // a dish stops the board from opening.
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    m_dishes[row] = boat->getFoodInfo(row);
    if (!m_dishes[row]) return false;
  }
  m_exp = static_cast<int>(rules::expOfBoatOrder(getTotalPrice()));
  drawFood();
  drawTopBox();
  process();
  return true;
}

// Counts one box a row, loaded or not, so the sum stays the same while boxes are filled. It is
// widened before the multiplication. 20 portions at 5 add 100 for their row.
std::int64_t BoatOrderPopup::getTotalPrice() const {
  std::int64_t price = 0;
  for (int row = 0; row < rules::BOAT_ROWS; ++row)
    price += std::int64_t{boatVisit().rows[row].cnt} * m_dishes[row]->getPrice();
  return price;
}

void BoatOrderPopup::process() {
  if (!m_boat || m_boat->getState() != BoatOrder::DOCKED) return closeClicked();
  // m_level starts at -1, so the first call, from init, draws the boat and its bonus.
  if (std::exchange(m_level, m_boat->upgradeLevel) != m_boat->upgradeLevel) drawBoat();
  drawFoodNumber();
  drawTimer();
}

// --- Choosing ---

void BoatOrderPopup::boxClicked(engine::Object* sender, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string& name = dynamic_cast<engine::Node*>(sender)->name();  // "btnBox23"
  m_chosen = {};
  // The last two digits count from 1: "btnBox23" is row 1, box 2, and its bit is 4.
  m_row = name[name.size() - 2] - '1';
  m_box = name.back() - '1';
  const int bit = 1 << m_box;
  if (boatVisit().rows[m_row].status & bit) {
    // A loaded box can't be chosen: nothing stays chosen, and the top box gives way to the boat.
    m_row = -1;
  } else {
    m_chosen[m_row] = bit;
  }
  drawFood();
  drawTopBox();
}

// Rows may ask for the same dish: what one of them takes isn't there for the next.
BoatVisit::Boxes BoatOrderPopup::findLoadable() const {
  BoatVisit::Boxes found{};
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    const BoatVisit::Row& order = boatVisit().rows[row];
    // With 50 in stock and 20 a box, two boxes are found and 10 dishes remain. A later row with
    // the same dish starts from those 10, so the rows together don't claim more than there is.
    int stock = m_dishes[row]->getFoodCnt();
    for (int before = 0; before < row; ++before)
      if (m_dishes[before] == m_dishes[row])
        stock -= boatVisit().rows[before].cnt * std::popcount(static_cast<unsigned>(found[before]));
    for (int box = 0; box < rules::BOAT_BOXES && stock >= order.cnt; ++box) {
      if (order.status & 1 << box) continue;
      found[row] |= 1 << box;
      stock -= order.cnt;
    }
  }
  return found;
}

int BoatOrderPopup::countChosen(int row) const {
  return std::popcount(static_cast<unsigned>(m_chosen[row]));
}

int BoatOrderPopup::goldOfChosen() const {
  int gold = 0;
  for (int row = 0; row < rules::BOAT_ROWS; ++row)
    gold += countChosen(row) * boatVisit().rows[row].cnt * m_dishes[row]->getPrice();
  return gold;
}

void BoatOrderPopup::loadAllClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_row = -1;
  m_chosen = findLoadable();
  if (goldOfChosen() == 0) tell(tr("선적할 요리가 부족합니다.", "There is not enough food to load."));
  drawFood();
  drawTopBox();
}

// --- Loading ---

void BoatOrderPopup::loadClicked() {
  const bool isOne = m_row >= 0;
  if (!isOne) m_chosen = findLoadable();  // guests have eaten meanwhile
  const int gold = goldOfChosen();
  if (gold == 0 || (isOne && m_dishes[m_row]->getFoodCnt() < boatVisit().rows[m_row].cnt)) return;
  bool usedStorage = false;
  // Dishes leave the stock before the server is asked. m_chosen has to stay as it is until
  // loadFoodCompleted, which counts the gold from it once more and marks the boxes.
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    bool outOfStorage = false;
    m_dishes[row]->fetchFood(countChosen(row) * boatVisit().rows[row].cnt, outOfStorage);
    usedStorage = usedStorage || outOfStorage;
  }
  BoatOrderManager& server = *m_kelpmoor->boatOrderManager;
  askServer(isOne ? server.loadFood(m_row, m_box, gold, usedStorage)
                  : server.loadFoodAll(m_chosen, gold, usedStorage),
            this, &BoatOrderPopup::loadFoodCompleted);
}

void BoatOrderPopup::loadFoodCompleted() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(ownFloor(), {{rules::GOLD, goldOfChosen()}});
  // The answer to loading doesn't touch visit, so the new bits are added here; those set earlier
  // stay.
  for (int row = 0; row < rules::BOAT_ROWS; ++row) boatVisit().rows[row].status |= m_chosen[row];
  m_chosen = {};
  m_row = -1;
  drawFood();
  drawTopBox();
}

// --- All is loaded ---

Reward BoatOrderPopup::drawReward() const {
  // Level 1 has even chances of viroru and a recipe piece. Above it, diamond, mastery coupon,
  // viroru and a part get 25 of 100 each: 60 gives viroru, 80 a part. The viroru are drawn first,
  // as they also stand in at level 1 when no piece comes.
  const Reward viroru{.good = rules::VIRORU, .count = m_kelpmoor->qtUtil->getRandomCash()};
  const int chance = QtUtil::MakeRand(0, 99);
  const bool isBetter = m_boat->upgradeLevel > 1;
  if (isBetter && chance < 25) return {.good = rules::DIAMOND};
  if (isBetter && chance < 50) return {.good = rules::MASTERY_COUPON};
  if (chance < (isBetter ? 75 : 50)) return viroru;
  rules::Good part = drawPart(rules::RECIPE_PIECE);
  if (!isBetter) return part == rules::NOTHING ? viroru : Reward{.good = part};
  // A store part is tried only when no recipe piece came and there is a floor 1; failing that, it
  // is a diamond.
  if (part == rules::NOTHING && ownFloor(1)) part = drawPart(rules::STORE_PART);
  return {.good = part == rules::NOTHING ? rules::DIAMOND : part};
}

void BoatOrderPopup::completeClicked() {
  // Each second left is worth one gold, so 1200 seconds bring 1200. Below 0 the time is up, or the
  // boat is gone, and nothing is sent.
  m_gold = m_boat ? m_boat->getDepartureRemain() : -1;
  if (m_gold < 0 || !boatVisit().isComplete()) return;
  m_reward = drawReward();
  askServer(m_kelpmoor->boatOrderManager->completeOrder(m_reward, m_exp, m_gold), this,
            &BoatOrderPopup::completeOrderCompleted);
}

// The boat's next order is stored before anybody can touch anything.
void BoatOrderPopup::completeOrderCompleted() {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(ownFloor(), {{rules::EXP, m_exp}, m_reward, {rules::GOLD, m_gold}}, {.by = Giving::BANNER});
  count(Action::COMPLETE_BOAT_ORDER);
  if (m_boat) m_boat->orderCompleted();
}

// --- Looks ---

void BoatOrderPopup::drawFood() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerBoxes");
  // All is drawn anew, so this has to follow each change of a status or of m_chosen.
  layer->removeAllChildren();
  for (int row = 0; row < rules::BOAT_ROWS; ++row) {
    const BoatVisit::Row& order = boatVisit().rows[row];
    for (int box = 0; box < rules::BOAT_BOXES; ++box) {
      const int x = BOX_X + BOX_WIDTH * box;
      const int y = BOX_Y - BOX_HEIGHT * row;
      const auto draw = [&](const std::string& picture, int dx, int dy, float scale) {
        graphics.drawImage(picture, static_cast<float>(x + dx), static_cast<float>(y + dy), layer, scale,
                           scale);
      };
      if (order.status & 1 << box) {
        draw("order/crate_" + std::to_string(row + 1) + ".png", 0, 0, 1);
        continue;
      }
      m_dishes[row]->drawSmallFood(x, y - 16, layer);
      graphics.drawNumber(NumberType::WHITE, Align::Center, x, y - 33,
                          "x" + QtUtil::getDecimalFormat(order.cnt), layer, 0.8F);
      if (m_chosen[row] & 1 << box) draw("common/check_on.png", 36, 32, 0.8F);
    }
  }
  const bool isComplete = boatVisit().isComplete();
  button("btnComplete")->setEnabled(isComplete);
  button("btnLoadAll")->setEnabled(!isComplete);
}

void BoatOrderPopup::drawTopBox() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int gold = goldOfChosen();
  // Clears what drawFoodNumber remembers: its layer is emptied here, and it would otherwise not
  // draw a stock that hasn't changed.
  m_stock = -1;
  node("layerTopBox")->setVisible(gold > 0);
  node("sprBoat")->setVisible(gold == 0);
  node("layerFoodNumber")->removeAllChildren();
  if (gold == 0) return;
  engine::Node* layer = node("layerGoldNumber");
  layer->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, CHOSEN_X + 60, gold, layer, {}, sprite("sprGold"));
  node("labelStock")->setVisible(m_row >= 0);
  // drawFoodNumber may disable it again for a single box with too few dishes. For all boxes it
  // returns early, so the button has to be enabled here.
  button("btnLoad")->setEnabled(true);
  if (m_row >= 0) {
    label("labelFood")->setText(m_dishes[m_row]->getName());
    m_dishes[m_row]->drawSmallFood(CHOSEN_X - 140, 392, layer, true);
    graphics.drawNumber(NumberType::WHITE, Align::Left, CHOSEN_X + 68, 434, boatVisit().rows[m_row].cnt,
                        layer);
  } else {
    int boxes = 0;
    for (int row = 0; row < rules::BOAT_ROWS; ++row) boxes += countChosen(row);
    label("labelFood")->setText(tr("{}개의 박스를 선적합니다.", "Load {} box{es}.", boxes));
  }
}

// Guests eat meanwhile, and chefs bring more.
void BoatOrderPopup::drawFoodNumber() {
  if (m_row < 0) return;
  const int stock = m_dishes[m_row]->getFoodCnt();
  if (std::exchange(m_stock, stock) == stock) return;
  const bool isEnough = stock >= boatVisit().rows[m_row].cnt;
  engine::Node* layer = node("layerFoodNumber");
  layer->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(isEnough ? NumberType::YELLOW : NumberType::RED, Align::Right,
                                     CHOSEN_X + 52, 434, stock, layer);
  button("btnLoad")->setEnabled(isEnough);
}

// An upgrade may end while the board is open.
void BoatOrderPopup::drawBoat() {
  m_kelpmoor->qtGraphics->setSprite(sprite("sprBoat"), BoatOrder::pictureOf(m_level));
  drawBonus();
}

// What can be drawn for it.
void BoatOrderPopup::drawBonus() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The list has to fit drawReward, where a store part needs a higher level and floor 1 as well.
  // Level 1 shows two goods, higher levels four.
  const bool hasAllPieces = ownFloor(1) && player().checkCoupon();
  std::vector<rules::Good> goods{
      rules::VIRORU, hasAllPieces && m_boat->upgradeLevel > 1 ? rules::STORE_PART : rules::RECIPE_PIECE};
  if (m_boat->upgradeLevel > 1) goods.insert(goods.end(), {rules::MASTERY_COUPON, rules::DIAMOND});
  engine::Node* layer = node("layerBonus");
  layer->removeAllChildren();
  graphics.drawNumber(NumberType::WHITE, Align::Left, 632, 196, m_exp, layer);
  int x = 740;
  for (const rules::Good good : goods) {
    if (good != goods.front())
      graphics.drawString(x - 40, 196, tr("또는", "or"), layer, {124, 81, 56}, 16, Align::Center);
    const float scale = infoOf(good).scale / 2;
    graphics.drawImage(pictureOf(good), static_cast<float>(x), 196, layer, scale, scale);
    x += 80;
  }
}

void BoatOrderPopup::drawTimer() {
  const int left = std::max(m_boat->getDepartureRemain(), 0);
  if (std::exchange(m_left, left) == left) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const auto whole = static_cast<float>(rules::BOAT_STAY[m_boat->upgradeLevel]);
  // The gauge fills as time passes: with 900 of 3600 seconds left it stands at 0.75.
  graphics.drawTimer(sprite("sprGauge"), 1 - static_cast<float>(left) / whole,
                     m_kelpmoor->qtUtil->getRemainTime(left), node("layerTimerNumber"));
  engine::Node* layer = node("layerTimeBonus");
  layer->removeAllChildren();
  // The seconds are shown as gold, the amount completeClicked would take now.
  graphics.drawNumber(NumberType::WHITE, Align::Left, 632, 136, left, layer);
}
