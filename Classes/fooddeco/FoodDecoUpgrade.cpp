/*
 * Lists the dishes on the editor's plate and exchanges them in place for better ones. Each
 * exchange moves money and storage at once and is noted in m_upgrades with the old values and the
 * price paid, which is all that is needed to undo it. Saving sends the noted exchanges as one text
 * and then forgets them, which makes them final. Closing before that undoes whatever is still
 * noted.
 */
#include "fooddeco/FoodDecoUpgrade.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "fooddeco/FoodDecoCell.h"
#include "fooddeco/FoodDecoUpgradePopup.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"

namespace {

class UpgradeCell : public FoodDecoCell {
 public:
  bool init(FoodDecoUpgrade* screen, FoodDecoItemInfo* dish) {
    m_screen = screen;
    if (!FoodDecoCell::init(dish)) return false;
    node("sprUpArrow")->setVisible(screen->isUpgraded(*dish));
    return true;
  }

 protected:
  void onButtonClicked() override {
    // Comes before the grade check, so that one just raised to the best grade can still be
    // cancelled.
    if (m_screen->isUpgraded(dish())) return m_screen->askToCancel(&dish());
    if (dish().grade < rules::BEST_SIDE_DISH) return void(openPopup<FoodDecoUpgradePopup>(m_screen, &dish()));
    tell(tr("최고급 사이드 디쉬는 더 이상 업그레이드 할 수 없습니다.",
            "You cannot upgrade a high-quality side dish."));
  }

 private:
  engine::Weak<FoodDecoUpgrade> m_screen;
};

}  // namespace

bool FoodDecoUpgrade::init(FoodDeco* editor) {
  m_editor = editor;
  if (!read("ccb/cooking/decofood_upgrade_list.ccbi",
            scrollBindings().selector("saveClicked", this, &FoodDecoUpgrade::saveClicked)))
    return false;
  label("labelName")->setText(editor->recipe().getName());
  addList();
  changed();
  return true;
}

// --- The list ---

int FoodDecoUpgrade::cellCount(engine::ListView*) {
  return static_cast<int>(m_editor->sideDishes().size());
}

engine::Size FoodDecoUpgrade::cellSize(engine::ListView*, int) {
  return FoodDecoCell::SIZE;
}

engine::ListCell* FoodDecoUpgrade::cellAt(engine::ListView*, int index) {
  return engine::create<UpgradeCell>(this, m_editor->sideDishes()[index]);
}

void FoodDecoUpgrade::changed() {
  // There is something to save only while an unsaved upgrade is noted; the list is reloaded at the
  // place it was scrolled to.
  button("btnSave")->setEnabled(!m_upgrades.empty());
  reloadList(m_list->offset());
}

// --- Upgrades that aren't saved yet ---

bool FoodDecoUpgrade::isUpgraded(const FoodDecoItemInfo& dish) const {
  // Compares addresses, not values, so two dishes of the same kind on the plate are told apart.
  return std::ranges::find(m_upgrades, &dish, [](const Upgrade& one) { return one.dish.get(); }) !=
         m_upgrades.end();
}

void FoodDecoUpgrade::upgrade(FoodDecoItemInfo* dish, const FoodDecoItemInfo& better) {
  FoodstuffStorageManager& storage = *m_kelpmoor->foodstuffStorageManager;
  const bool isStored = storage.getCnt(better.category, better.subCategory, better.id) > 0;
  const int sale = dish->getSellPrice();
  // Only gold is set off against the sale: at a price of 500 and a sale of 100 the player needs
  // 400. A price in viroru has to be there in full.
  const rules::Amount price = isStored ? rules::Amount{} : better.getPrice();
  // The sale pays a part of it.
  if (!canPay({{price.good, price.count - (price.good == rules::GOLD ? sale : 0)}})) return;

  // Copies the old values before they are overwritten below.
  m_upgrades.push_back({dish, *dish, price});
  Shop* scene = ownFloor();
  // The sale's gold has to come in before the payment, as canPay was only asked for the
  // difference.
  scene->addGold(sale);
  NumberInfo::show(scene, rules::GOLD, sale);
  if (isStored) {
    storage.lend(better.category, better.subCategory, better.id);
  } else {
    pay({price}, false, AFTER_THE_PRICE);
  }
  m_editor->trade.sell(sale);
  m_editor->trade.buy(price);
  // Overwrites just the SideDishValues part. The object stays the same one, so the editor's list
  // and m_upgrades still point to it.
  static_cast<SideDishValues&>(*dish) = better;
  exchanged(dish);
}

void FoodDecoUpgrade::exchanged(const FoodDecoItemInfo* dish) {
  m_kelpmoor->qtUtil->playEffect("twinkle");
  changed();
  const auto& dishes = m_editor->sideDishes();
  // A dish has the same index on the plate as in the list. The cell is looked up after changed()
  // has reloaded the list, so the effect lands on the new one.
  const auto place = static_cast<int>(std::ranges::find(dishes, dish) - dishes.begin());
  m_kelpmoor->qtGraphics->setPopout(FoodDecoCell::SIZE.width / 2, FoodDecoCell::SIZE.height / 2,
                                    m_list->cellInSight(place));
}

void FoodDecoUpgrade::askToCancel(FoodDecoItemInfo* dish) {
  m_asked = dish;
  askPlayer(tr("업그레이드를 취소하시겠어요?", "Do you want to cancel the upgrade?"), this,
            &FoodDecoUpgrade::cancelOne);
}

void FoodDecoUpgrade::cancelOne() {
  const auto found = std::ranges::find(m_upgrades, m_asked, &Upgrade::dish);
  if (found == m_upgrades.end()) return;
  // The copy is needed because erase ends the life of what found points to.
  const Upgrade cancelled = *found;
  m_upgrades.erase(found);
  cancelUpgrade({cancelled});
  exchanged(m_asked);
}

// Everything goes back to whom it came from.
void FoodDecoUpgrade::cancelUpgrade(const std::vector<Upgrade>& cancelled) {
  int sales = 0;
  int gold = 0;
  int viroru = 0;
  for (const auto& [dish, before, price] : cancelled) {
    // Has to come before the old values are restored, as the dish still has the id of the one that
    // was lent.
    if (price.good == rules::NOTHING)
      m_kelpmoor->foodstuffStorageManager->takeBack(dish->category, dish->subCategory, dish->id);
    static_cast<SideDishValues&>(*dish) = before;
    (price.good == rules::VIRORU ? viroru : gold) += price.count;
    // The dish has its old values again, so this is the sum that the sale had brought in.
    sales += dish->getSellPrice();
    // Negative amounts take the entries that upgrade made out of the trade again.
    m_editor->trade.sell(-dish->getSellPrice(), -1);
    m_editor->trade.buy({price.good, -price.count});
  }
  Shop* scene = ownFloor();
  int delay = 0;
  for (const rules::Amount& amount :
       {rules::Amount{rules::GOLD, -sales}, {rules::GOLD, gold}, {rules::VIRORU, viroru}}) {
    if (amount.count == 0) continue;
    credit(scene, amount.good, amount.count);
    // Passes the old delay and then raises it, so the numbers appear one after another. Amounts of
    // zero are skipped above and leave no gap.
    NumberInfo::show(scene, amount.good, amount.count, std::exchange(delay, delay + AFTER_THE_PRICE));
  }
}

// --- Saved, or not ---

void FoodDecoUpgrade::saveClicked() {
  std::string text;
  for (const auto& dish : m_editor->sideDishes()) {
    const auto found = std::ranges::find(m_upgrades, dish, &Upgrade::dish);
    if (found == m_upgrades.end()) continue;
    const SideDishValues& before = found->before;
    // Writes old id and grade, then new ones: category 1, list 2, from id 3 of grade 0 to id 4 of
    // grade 1 becomes "1,2,3,0->4,1/".
    for (const int number : {dish->category, dish->subCategory, before.id}) text += itoa(number) + ",";
    text += itoa(before.grade) + "->" + itoa(dish->id) + "," + itoa(dish->grade) + "/";
  }
  m_editor->saveUpgrades(text, engine::Callback<>(this, &FoodDecoUpgrade::onUpgradeCompleted));
}

void FoodDecoUpgrade::onUpgradeCompleted() {
  m_upgrades.clear();
  changed();
  tell(tr("성공적으로 저장하였습니다.", "Saved successfully."));
}

void FoodDecoUpgrade::closeClicked() {
  if (m_upgrades.empty()) return cancelAll();
  askPlayer(tr("업그레이드를 취소하시겠어요?", "Do you want to cancel the upgrade?"), this,
            &FoodDecoUpgrade::cancelAll);
}

void FoodDecoUpgrade::cancelAll() {
  // Empties the list before undoing it, so that no upgrade can be given back twice. After a save
  // it is empty already and no money moves.
  cancelUpgrade(std::exchange(m_upgrades, {}));
  close();
  m_editor->showAgain();
}
