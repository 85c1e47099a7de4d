/*
 * Collects the dishes of a floor that have enough portions, sorts them by the player's saved order
 * and shows them as cards. A tap goes from the card to `dishClicked`, which remembers the dish and
 * asks; a yes leads to `loadFood`, which checks the count again, closes and hands the dish to the
 * callback. The list stays as it was collected, while the cards in sight read their counts anew.
 * `m_portions` has to be set before `list` runs, because the filter and the text for an empty list
 * use it.
 */
#include "delivery/FoodPicker.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "foodStorage/FoodStorageManager.h"
#include "user/UserManager.h"

namespace {

// By StorageOrder.
constexpr const char* ORDER_LABELS[] = {"labelSortQty", "labelSortPrice", "labelSortFood"};

class PickerCard : public DishCard {
 public:
  void show(FoodPicker* picker, const FoodInfo* recipe, int needed) {
    m_picker = picker;
    m_needed = needed;
    // Cards are reused, so the last count is forgotten here. Otherwise a new dish with the same
    // count as the old one would not be drawn.
    m_portions = -1;
    drawCard(recipe);
  }
  // Guests go on eating.
  void process() override {
    DishCard::process();
    const int portions = recipe()->getFoodCnt();
    if (std::exchange(m_portions, portions) == portions) return;
    node("layerNumber")->removeAllChildren();
    // Red tells that the dish has fallen below the needed portions since the list was made; it
    // stays in the list all the same.
    m_kelpmoor->qtGraphics->drawNumber(portions < m_needed ? NumberType::RED : NumberType::YELLOW,
                                       engine::Align::Center, 127, 35, portions, node("layerNumber"));
  }

 private:
  void clicked() override {
    if (m_picker) m_picker->dishClicked(recipe());
  }

  engine::Weak<FoodPicker> m_picker;
  int m_needed = 0;
  int m_portions = -1;  // as it shows
};

}  // namespace

bool FoodPicker::init(FoodChoice* choice, int portions, engine::Callback<const FoodInfo*> chosen) {
  if (!read("ccb/order/food_picker.ccbi",
            scrollBindings()
                .selector("sortQtyClicked", this, &FoodPicker::sortQtyClicked)
                .selector("sortPriceClicked", this, &FoodPicker::sortPriceClicked)
                .selector("sortFoodClicked", this, &FoodPicker::sortFoodClicked)))
    return false;
  m_portions = portions;
  m_chosen = chosen;
  addList();
  list(choice);
  return true;
}

void FoodPicker::process() {
  for (DishCard* card : cardsInSight<DishCard>()) card->process();
}

void FoodPicker::closeClicked() {
  savePosition();
  close();
}

void FoodPicker::savePosition() {
  if (m_choice) m_choice->place = m_list->offset();
}

// --- The list ---

void FoodPicker::list(FoodChoice* choice) {
  // This has to come before the switch, or the old list's offset would be written into the new
  // choice. On the first call there is no choice yet and nothing is saved.
  savePosition();
  m_choice = choice;
  label("labelNoFood")->setText(tr(choice->nothing.korean, choice->nothing.english, m_portions));
  InitFoodList();
}

void FoodPicker::InitFoodList() {
  m_dishes.clear();
  for (const auto& book : m_kelpmoor->userManager->cookBookInfoManager->getCookBooks(m_choice->floor)) {
    for (const auto& recipe : book->recipes)
      if (recipe->getFoodCnt() >= m_portions) m_dishes.push_back(recipe);
  }
  node("labelNoFood")->setVisible(m_dishes.empty());
  sort();
  reloadList(m_choice->place);
}

void FoodPicker::sort() {
  const int order = m_kelpmoor->option->*m_choice->order;
  // An order outside the three known ones would index past ORDER_LABELS; the dishes then keep the
  // sequence of the cookbooks.
  if (order < BY_QUANTITY || order > BY_DISH) return;
  node("sprCheck")->setX(node(ORDER_LABELS[order])->x());
  std::ranges::sort(m_dishes, {}, [order](const FoodInfo* dish) {
    // The sort is ascending, so negated values put the largest first: prices 30 and 50 become -30
    // and -50, and 50 leads. Equal prices are decided by portions, and equal portions by price.
    const int price = -dish->getPrice();
    const int portions = -dish->getFoodCnt();
    if (order == BY_DISH) return std::tuple(dish->category, dish->idx);
    return order == BY_PRICE ? std::tuple(price, portions) : std::tuple(portions, price);
  });
}

engine::ListCell* FoodPicker::cellAt(engine::ListView* list, int index) {
  auto* card = static_cast<PickerCard*>(list->takeFreeCell());
  if (!card) card = engine::make<PickerCard>();
  card->show(this, m_dishes[index], m_portions);
  return card;
}

void FoodPicker::sortQtyClicked() {
  sortBy(BY_QUANTITY);
}

void FoodPicker::sortPriceClicked() {
  sortBy(BY_PRICE);
}

void FoodPicker::sortFoodClicked() {
  sortBy(BY_DISH);
}

void FoodPicker::sortBy(int order) {
  Option& option = *m_kelpmoor->option;
  // Tapping the current order does nothing, so the list does not jump and the option is not saved
  // again.
  if (option.*m_choice->order == order) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  option.*m_choice->order = order;
  option.saveOption();
  sort();
  // After a new sorting the kept place would show other dishes, so the list does not return to it
  // as `InitFoodList` does.
  reloadList({});
}

// --- The choice ---

void FoodPicker::dishClicked(const FoodInfo* recipe) {
  // The answer comes later and `loadFood` takes no argument, so the dish is kept here.
  m_clicked = recipe;
  ask(recipe);
}

void FoodPicker::ask(const FoodInfo* recipe) {
  askPlayer(tr("{} {}개를 선적하시겠어요?", "Do you want to load {1} x {0}?", recipe->getName(), m_portions),
            this, &FoodPicker::loadFood);
}

// Guests have eaten meanwhile.
void FoodPicker::loadFood() {
  if (m_clicked->getFoodCnt() < m_portions) {
    // The list is collected again once the message is done, which drops the dishes that have run
    // short.
    tell(tr("요리 수량이 부족합니다.\n다른 요리를 선택하세요.",
            "The quantity of food is not sufficient.\nPlease choose another one."),
         this, &FoodPicker::InitFoodList);
    return;
  }
  closeClicked();
  m_chosen(m_clicked);
}
