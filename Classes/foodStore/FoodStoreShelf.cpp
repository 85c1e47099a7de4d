/*
 * Shows one shelf of the ingredient store at a time and sells single units from it. The number of
 * the shown shelf is kept in the FoodStore, so the pages, the totals and the upgrade popup follow
 * the same one. A purchase changes stock, gold and pantry here at once, and the manager collects
 * it until foodStoreUpdate() sends it. That method remembers the step to take afterwards, closing
 * or the upgrade popup, and runs it when the save is through. While the tutorial runs, refuses()
 * holds back what the lesson doesn't need.
 */
#include "foodStore/FoodStoreShelf.h"

#include <utility>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/ManagerSkillUp.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodStore/FoodStore.h"
#include "foodStore/FoodStoreItem.h"
#include "foodStore/FoodStoreManager.h"
#include "foodStore/FoodStoreUpgrade.h"
#include "network/Request.h"
#include "pantry/PantryManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "tutorial/CafeTutorialManager.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

// The remainder of a place by this is its column, the quotient its row.
constexpr int COLUMNS = 4;

constexpr int TAUGHT_UNITS = 2;
// The shelves 0 and 1; on each of them only place 0 belongs to the lesson.
constexpr int TAUGHT_SHELVES = 2;  // the first ingredient of each

}  // namespace

bool FoodStoreShelf::init(FoodInfo* recipe) {
  m_store = FoodStoreManager::building();
  m_recipe = recipe;
  if (!m_store || !read("ccb/foodStore/foodStoreShelf.ccbi",
                        engine::Bindings()
                            .selector("leftClicked", this, &FoodStoreShelf::leftClicked)
                            .selector("rightClicked", this, &FoodStoreShelf::rightClicked)
                            .selector("skillClicked", this, &FoodStoreShelf::skillClicked)
                            .selector("upgradeClicked", this, &FoodStoreShelf::upgradeClicked)))
    return false;
  // In the lesson the window opens on the shelf that still lacks its units: 1 when just the first
  // is done, otherwise 0. Without a lesson the shelf that was shown last stays.
  if (isTaught()) m_store->shownShelf = hasLearned(0) && !hasLearned(1) ? 1 : 0;
  fillShelf();
  return true;
}

// --- Looks ---

void FoodStoreShelf::fillShelf() {
  // Place 5 is in column 1 of row 1, at x = 73 + 236 = 309 and y = 394 - 254 = 140. Rows go
  // downwards, so their step is subtracted.
  constexpr engine::Vec2 first{73, 394};
  constexpr engine::Vec2 step{236, 254};
  engine::Node* layer = node("layerFood");
  layer->removeAllChildren();
  // The list holds weak references to the children just removed, so it has to start anew with
  // them.
  m_items.clear();
  for (int place = 0; place < rules::INGREDIENTS_PER_SHELF; ++place) {
    auto* item = engine::create<FoodStoreItem>(this, m_store->shownShelf, place, m_recipe.get());
    // An item that can't be made leaves a gap; the others keep their positions, as these come from
    // the place and not from the length of the list.
    if (!item) continue;
    item->setPosition(first.x + step.x * static_cast<float>(place % COLUMNS),
                      first.y - step.y * static_cast<float>(place / COLUMNS));
    layer->addChild(item);
    m_items.emplace_back(item);
  }
  drawTotals();
}

void FoodStoreShelf::drawShelf() {
  for (const auto& item : m_items) item->drawStock();
  drawTotals();
}

void FoodStoreShelf::drawTotals() const {
  const FoodStoreShelfInfo& shelf = *m_store->getShelfInfo(m_store->shownShelf);
  const PantryManager& pantry = *m_kelpmoor->pantryManager;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int level = shelf.upgradeLevel;
  // Levels count from 0, but the player sees them from 1.
  label("labelTitle")->setText(tr("{} (레벨 {})", "{} (Level {})", shelf.getName(), level + 1));
  label("labelStock")
      ->setText(tr("최대 재고: {}", "Largest stock: {}",
                   m_kelpmoor->foodStoreManager->getMaxStock(m_store->shownShelf)));
  node("sprSkillPlus")->setVisible(m_kelpmoor->cafeManager->getSkill() < rules::MANAGER_SKILLS);
  // Without a record for the next level the shelf is at its last one, and there is nothing to
  // offer.
  node("layerUpgrade")->setVisible(shelf.getLevelInfo(level + 1));

  engine::Node* numbers = node("layerStorage");
  numbers->removeAllChildren();
  graphics.drawNumber(pantry.getRoom() > 0 ? NumberType::YELLOW : NumberType::RED, engine::Align::Right, 0, 0,
                      pantry.getIngredientCnt(), numbers);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0,
                      "/" + QtUtil::getDecimalFormat(pantry.getCapacity()), numbers);
}

void FoodStoreShelf::process() {
  for (const auto& item : m_items) item->process();
  // A season's advantage and an upgrade end, too.
  const std::pair drawn(m_kelpmoor->foodStoreManager->getMaxStock(m_store->shownShelf),
                        m_kelpmoor->pantryManager->getCapacity());
  // The exchange stores the new pair and hands back the old one, so a change is drawn once and not
  // in every frame.
  if (std::exchange(m_drawn, drawn) != drawn) drawTotals();
}

// --- The other shelves ---

void FoodStoreShelf::showNextShelf(int step) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Adding the number of shelves keeps the sum from going below 0: with five of them, a step of -1
  // from shelf 0 gives (0 + 5 - 1) % 5 = 4.
  m_store->shownShelf = (m_store->shownShelf + rules::SHELVES + step) % rules::SHELVES;
  fillShelf();
}

void FoodStoreShelf::leftClicked() {
  if (!refuses()) showNextShelf(-1);
}

void FoodStoreShelf::rightClicked() {
  // The lesson goes on at shelf 1, so the way there opens when shelf 0 is done. This is tested
  // before refuses(), which would tell the player to finish the lesson first.
  if ((m_store->shownShelf == 0 && hasLearned(0)) || !refuses()) showNextShelf(1);
}

// --- Buying ---

void FoodStoreShelf::buyUnit(FoodStoreItem* item) {
  // Nothing changes until the lesson, the stock, the room and the gold have all been checked; a
  // purchase that fails one of them leaves no trace.
  FoodStoreManager& store = *m_kelpmoor->foodStoreManager;
  const PantryManager& pantry = *m_kelpmoor->pantryManager;
  const int shelf = item->shelf();
  const int place = item->place();
  // Place 0 gets past the lesson on any shelf; the other places wait for its end.
  if (place != 0 && refuses()) return;
  if (store.stock(shelf, place).count <= 0) return;
  if (pantry.getRoom() <= 0) {
    tell(tr("식재료 저장고 용량이 부족합니다.\n현재 식재료 저장고 용량은 {} 개 입니다.",
            "There is insufficient pantry capacity.\nThe Pantry capacity is {}.", pantry.getCapacity()));
    return;
  }
  const int price = m_kelpmoor->shopInfoManager->getIngredientInfo(shelf, place)->price;
  if (!canPay({{rules::GOLD, price}})) return;
  store.buy(shelf, place, 1);
  // The gold leaves the player now, while the server hears of the purchase later. The price is
  // also counted with buyGold(), beside the credit.
  credit(ownFloor(), rules::GOLD, -price);
  player().buyGold(price);
  item->showAmount(rules::GOLD, -price);
  // The ingredient's number is made of its shelf and place: shelf 2, place 3 is INGREDIENT + 23.
  // It appears after the price so that the two don't cover each other.
  item->showAmount(rules::INGREDIENT + 10 * shelf + place, 1, AFTER_THE_PRICE);
  drawShelf();
}

// --- Telling the server ---

void FoodStoreShelf::foodStoreUpdate(void (FoodStoreShelf::*then)()) {
  // Has to be set first: with nothing to send, onCompleteUpdateFoodStore() calls it within this
  // same call.
  m_afterSave = then;
  if (!m_kelpmoor->foodStoreManager->hasUnsentPurchases()) return onCompleteUpdateFoodStore();
  // If the net gold is below the gold counted as spent, the shop is saved first, and send()
  // follows once that has been answered.
  if (player().getNetGold() >= player().getBuyGold()) return send();
  askServer(m_kelpmoor->userManager->updateShop(SaveReason::FOOD_STORE), this, &FoodStoreShelf::send);
}

void FoodStoreShelf::send() {
  askServer(m_kelpmoor->foodStoreManager->updateFoodStore(0), this,
            &FoodStoreShelf::onCompleteUpdateFoodStore);
}

void FoodStoreShelf::upgradeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  foodStoreUpdate(&FoodStoreShelf::popupUpgrade);
}

void FoodStoreShelf::skillClicked() {
  if (!refuses()) openPopupOver<ManagerSkillUp>(this, engine::Callback<>(this, &FoodStoreShelf::drawShelf));
}

void FoodStoreShelf::popupUpgrade() {
  openPopupOver<FoodStoreUpgrade>(this, this, m_store->getShelfInfo(m_store->shownShelf));
}

void FoodStoreShelf::closeClicked() {
  // In the lesson the window closes when both ingredients are learned or the player can't go on.
  // canLearn() is also true when both are learned, hence the separate test. Without a lesson
  // refuses() is false, and the window closes.
  if ((hasLearned(0) && hasLearned(1)) || !canLearn() || !refuses()) foodStoreUpdate(&FoodStoreShelf::leave);
}

void FoodStoreShelf::leave() {
  // A player who left for want of gold, stock or room hasn't finished the step and can take it up
  // again.
  if (hasLearned(0) && hasLearned(1)) m_kelpmoor->cafeTutorialManager->stepDone(rules::BUY_INGREDIENTS);
  close();
}

// --- The tutorial ---

bool FoodStoreShelf::isTaught() {
  return m_kelpmoor->cafeTutorialManager->checkTutorial(rules::BUY_INGREDIENTS);
}

// Asking has an effect: the player is told. Callers therefore put the cases they let through in
// front of it.
bool FoodStoreShelf::refuses() {
  if (isTaught()) TutorialSteps::tellToFinish();
  return isTaught();
}

// Counts what is in the pantry and not what was bought here, so units the player already had are
// enough.
bool FoodStoreShelf::hasLearned(int shelf) {
  return m_kelpmoor->pantryManager->getIngredientCnt(shelf, 0) >= TAUGHT_UNITS;
}

// A player without gold or room for the next one comes back later.
bool FoodStoreShelf::canLearn() {
  if (hasLearned(0) && hasLearned(1)) return true;
  const int shelf = hasLearned(0) ? 1 : 0;
  // One unit at a time is looked at: its price, one in stock and one free place in the pantry.
  return player().getGold() >= m_kelpmoor->shopInfoManager->getIngredientInfo(shelf, 0)->price &&
         m_kelpmoor->foodStoreManager->stock(shelf, 0).count > 0 && m_kelpmoor->pantryManager->getRoom() > 0;
}

HandPlace FoodStoreShelf::taught() {
  const int shelf = m_store->shownShelf;
  if (!isTaught()) return {};
  // The hand shows the way out both when the lesson is done and when it can't go on; otherwise it
  // would point at a button that buys nothing.
  if ((hasLearned(0) && hasLearned(1)) || !canLearn()) return wayOut();
  // With shelf 0 learned and shown, this fails and the hand points to the right, to shelf 1. There
  // it points at the first item.
  if (shelf < TAUGHT_SHELVES && !hasLearned(shelf)) return m_items.front()->buyButton();
  return button("btnRight");
}
