#include "foodTruck/TruckCookBook.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/BoostPanel.h"
#include "cookbook/CookingQueue.h"
#include "foodTruck/FoodTruck.h"
#include "foodTruck/TruckCookBookInfoManager.h"
#include "foodTruck/TruckCookBookItemInfo.h"
#include "foodTruck/TruckCookingManager.h"
#include "network/Request.h"
#include "shop/StatusBar.h"
#include "user/Payment.h"
#include "user/UserManager.h"

namespace {

constexpr int SAVE_FOR_COOKING = 2;

const std::vector<engine::Ref<TruckFoodInfo>>& recipes() {
  return m_kelpmoor->userManager->truckCookBookInfoManager->foods;
}

}  // namespace

TruckCookBook::~TruckCookBook() {
  if (m_kelpmoor) m_kelpmoor->removeUnusedTextures();
}

bool TruckCookBook::init(FoodTruck* truck) {
  m_truck = truck;
  m_food = recipes().front();
  engine::Bindings bindings = scrollBindings();
  m_panel.bind(bindings);
  if (!read("ccb/cooking/truck_cookbook_main.ccbi",
            bindings.selector("makeClicked", this, &TruckCookBook::makeClicked)))
    return false;
  node("layerSlots")->addChild(engine::create<CookingQueue>(truck));
  node("layerBoost")->addChild(engine::create<BoostPanel>(truck));
  addList();
  drawFoodInfo();
  fillList();
  return true;
}

void TruckCookBook::closeClicked() {
  if (StatusBar* bar = statusBar()) bar->showMenuLayer(true);
  close();
}

// --- The dishes ---

void TruckCookBook::process() {
  if (progress() == m_progress || m_kelpmoor->isSpinnerEnabled()) return;
  fillList();
  drawFoodInfo();
}

void TruckCookBook::fillList() {
  m_cells.assign(recipes().size(), nullptr);
  m_progress = progress();
  reloadList(m_list->offset());
}

int TruckCookBook::progress() const {
  int count = m_truck->upgradeLevel;
  for (const auto& food : recipes()) count += food->cookingCnt;
  return count;
}

int TruckCookBook::cellCount(engine::ListView*) {
  return static_cast<int>(m_cells.size());
}

engine::Size TruckCookBook::cellSize(engine::ListView*, int) {
  return RecipeCell::SIZE;
}

engine::ListCell* TruckCookBook::cellAt(engine::ListView*, int index) {
  auto& cell = m_cells[index];
  if (!cell)
    cell = engine::make<TruckCookBookItemInfo>(
        recipes()[index], TruckCookBookItemInfo::Selected(this, &TruckCookBook::foodSelected));
  return cell;
}

void TruckCookBook::foodSelected(TruckFoodInfo* food) {
  m_food = food;
  drawFoodInfo();
}

void TruckCookBook::drawFoodInfo() {
  m_offer = {.cost = m_food->getTotalCost(),
             .discount = m_food->getTotalDiscount(),
             .isSale = TruckFoodInfo::isSale(),
             .portions = m_food->getAddedQuantity(),
             .bonus = TruckFoodInfo::getBonus(),
             .price = m_food->getPrice()};
  m_panel.draw(*m_food, m_offer);
  node("layerBakery")->removeAllChildren();
  m_food->drawFood(540, 366, node("layerBakery"), 0.8F);
}

// --- Cooking ---

void TruckCookBook::makeClicked() {
  if (m_truck->cookingCount() >= m_truck->openSlots())
    return tell(tr("사용 가능한 쿠킹 슬롯이 없습니다.", "There is no empty queue."));
  buy({.price = {{rules::GOLD, m_offer.cost}},
       .saveReason = SAVE_FOR_COOKING,
       .request = [this] { return cookingCreate(); },
       .isSale = m_offer.isSale},
      this, &TruckCookBook::onCookingCreateCompleted);
}

Request* TruckCookBook::cookingCreate() {
  m_newCooking = engine::make<TruckCookingInfo>();
  m_newCooking->foodId = m_food->id;
  m_newCooking->cost = m_offer.cost;
  m_newCooking->quantity = m_offer.portions;
  m_truck->enqueue(*m_newCooking, m_food->sec);
  return m_kelpmoor->truckCookingManager->CookingCreate(*m_newCooking, m_offer.cost, m_offer.discount);
}

void TruckCookBook::onCookingCreateCompleted() {
  m_kelpmoor->qtUtil->playEffect("cook_pot1");
  m_truck->addCooking(m_newCooking);
  m_newCooking = nullptr;
}
