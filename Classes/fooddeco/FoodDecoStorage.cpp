/*
 * Lists the side dishes in the player's storage and takes a chosen kind to the plate, to a
 * compound or to a sale. A cell passes a tap on to the window, which asks the player or opens a
 * popup. Compounds and sales then go the same way: the plate is saved, the local storage is
 * changed, the server is asked, and its answer redraws the tabs and counts. These steps are
 * callbacks, so m_chosenDish and m_count carry the choice between them and must stay as they are
 * until the answer is handled.
 */
#include "fooddeco/FoodDecoStorage.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/StorageSale.h"
#include "effect/NumberInfo.h"
#include "engine/node/Sprite.h"
#include "engine/system/Log.h"
#include "fooddeco/CompoundFoodDecoStorageItemPopup.h"
#include "fooddeco/FoodDecoCell.h"
#include "network/Request.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

constexpr int NEEDED = rules::COMBINED_SIDE_DISHES;

FoodstuffStorageManager& storage() {
  return *m_kelpmoor->foodstuffStorageManager;
}

// Reads the count afresh at each call, so it already includes what an earlier combine took out or
// put in.
int stored(const FoodDecoItemInfo& dish) {
  return storage().getCnt(dish.category, dish.subCategory, dish.id);
}

// Answers how often it was done: not at all with the best.
int combine(const FoodDecoItemInfo& dish, int times) {
  // A negative next marks the last grade; without this return a dish with a negative id would be
  // added.
  if (dish.next < 0) return 0;
  // The stock isn't checked here, so callers must make sure that NEEDED * times are there. With
  // NEEDED at 5 and times at 2, ten of this kind leave and two of the next enter the same list.
  storage().subtract(dish.category, dish.subCategory, dish.id, NEEDED * times);
  storage().add(dish.category, dish.subCategory, dish.next, times);
  return times;
}

void drawBadge(engine::Node* button, int count) {
  if (count == 0) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Sprite* badge = graphics.drawImage("common/badge.png", 92, 94, button);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 21, 21, count, badge, {.maxWidth = 36});
}

// A tap shows what can be done with them, another one hides it again.
class StoredCell : public FoodDecoCell {
 public:
  bool init(FoodDecoStorage* window, FoodDecoItemInfo* dish) {
    m_window = window;
    if (!FoodDecoCell::init(dish)) return false;
    drawStorage();
    bind("btnInstall", {this, &StoredCell::installClicked});
    bind("btnCompound", {this, &StoredCell::compoundClicked});
    bind("btnSell", {this, &StoredCell::sellClicked});
    return true;
  }

 protected:
  void onButtonClicked() override { m_window->choose(this); }

 private:
  void installClicked(engine::Object* sender, engine::ButtonEvent event) {
    // FROM_STORAGE is the source for which FoodDeco::checkClicked takes the dish out of the
    // storage without offering to buy one.
    if (isTap(sender, event)) m_window->install(dish(), FoodDeco::FROM_STORAGE);
  }
  void compoundClicked(engine::Object* sender, engine::ButtonEvent event) {
    if (isTap(sender, event)) m_window->offerToCompound(&dish());
  }
  void sellClicked(engine::Object* sender, engine::ButtonEvent event) {
    if (isTap(sender, event)) m_window->offerToSell(&dish());
  }

  engine::Weak<FoodDecoStorage> m_window;
};

}  // namespace

FoodDecoStorage::~FoodDecoStorage() {
  engine::trace("yoskakelpmoor2: ~FoodDecoStorage called.");
}

bool FoodDecoStorage::init() {
  // openAt gets its tabs through the virtual tabs(), so they carry this window's badges and totals
  // from the start.
  if (!openAt(&Shop::sideDishStoragePlace, tr("사이드디쉬 저장고", "Side dish Storage"))) return false;
  showWay("hud/side_dish.png", [] { plate().decoClicked(); });
  engine::Button* all = button("btnCompoundAll");
  all->setHandler(engine::ButtonCallback(this, &FoodDecoStorage::compoundClicked));
  all->setEnabled(true);
  all->setVisible(true);
  return true;
}

// --- What lies there ---

std::vector<DecoTab> FoodDecoStorage::tabs() {
  std::vector<DecoTab> tabs = FoodDecoWindow::tabs();
  for (int category = 0; category < std::ssize(tabs); ++category) {
    for (int list = 0; list < std::ssize(tabs[category].shelves); ++list) {
      // The indices are captured by value because the loops are over when a mark is called. The
      // count is read at that call, not when the tabs are built.
      tabs[category].shelves[list].mark = [category, list](engine::Node* button) {
        drawBadge(button, storage().getTotalCnt(category, list));
      };
    }
    // A category with nothing stored keeps the offer that the base class gave it.
    if (const int all = storage().getTotalCnt(category)) tabs[category].offer = std::to_string(all);
  }
  return tabs;
}

std::vector<DecoEntry> FoodDecoStorage::entriesOf(int category, int subCategory) {
  std::vector<DecoEntry> entries;
  // Goes by the keys in the storage, not by the catalogue. Each entry is a function that creates
  // its cell only when it is called.
  for (const int id : storage().getKeys(category, subCategory))
    entries.emplace_back(
        [this, dish = m_kelpmoor->shopInfoManager->getFoodDecoInfoById(category, subCategory, id)] {
          return engine::create<StoredCell>(this, dish);
        });
  return entries;
}

void FoodDecoStorage::drawCnt() {
  // The totals are strings fixed when the tabs are built, so the tabs have to be made anew after
  // the storage has changed.
  setTabs(tabs());
  refresh();
}

// --- Compounded. The server then has to know what lies on the plate, and what is left here. ---

void FoodDecoStorage::offerToCompound(FoodDecoItemInfo* dish) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (dish->next < 0)
    return tell(
        tr("최고급 사이드 디쉬는 합성할 수 없습니다.", "You cannot compound high-quality side dishes."));
  // Guards the single compound, as combine doesn't look at the stock: with four of a kind the
  // popup isn't opened.
  if (stored(*dish) < NEEDED)
    return tell(tr("사이드 디쉬가 {}개 이상이어야\n합성할 수 있습니다.\n현재 {}{은} {}개 있습니다.",
                   "You can compound\nif you have {0} or more side dish{es}.\nYou currently have {2} x {1}.",
                   NEEDED, dish->getName(), stored(*dish)));
  openPopup<CompoundFoodDecoStorageItemPopup>(this, dish);
}

void FoodDecoStorage::sidedishCompound(FoodDecoItemInfo* dish) {
  m_chosenDish = dish;
  plate().saveBefore(this, &FoodDecoStorage::sidedishCompound2);
}

void FoodDecoStorage::sidedishCompound2() {
  const FoodDecoItemInfo& dish = *m_chosenDish;
  sendCompounds(combine(dish, 1), dish.category, dish.subCategory, dish.id);
}

void FoodDecoStorage::compoundClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askPlayer(
      tr("모든 사이드 디쉬를 자동으로 합성합니다.", "All side dishes will be compounded automatically."),
      this, &FoodDecoStorage::saveAndCompoundAll, POPUP_CONFIRM);
}

void FoodDecoStorage::saveAndCompoundAll() {
  plate().saveBefore(this, &FoodDecoStorage::compoundAll2);
}

// What becomes one of the next grade may go on from there, as that stands later in its list.
void FoodDecoStorage::compoundAll2() {
  int compounds = 0;
  for (int category = 0; category < SIDE_DISH_CATEGORIES; ++category) {
    for (int list = 0; list < SIDE_DISH_SUB_CATEGORIES; ++list) {
      // Rounds down, so of seven one compound is made and two stay. 25 of the first grade give
      // five of the second, and when the loop reaches that one, these five give one of the third:
      // six compounds in all.
      for (const auto& dish : m_kelpmoor->shopInfoManager->foodDecos(category, list))
        compounds += combine(*dish, stored(*dish) / NEEDED);
    }
  }
  // One request covers all kinds, with -1 in place of a category, list and id. Without a compound
  // the server isn't asked.
  if (compounds > 0) return sendCompounds(compounds, -1, -1, -1);
  tell(
      tr("합성할 사이드 디쉬가 없습니다.\n사이드 디쉬를 합성하려면 같은 등급(최고급 제외) 같은 종류의 사이드 "
         "디쉬가 5개 이상 있어야 합니다.",
         "There are no side dishes that can be compounded.\nYou must have at least 5 side dishes of the "
         "same quality and same kind (excluding high-quality) ."));
}

void FoodDecoStorage::sendCompounds(int count, int category, int subCategory, int id) {
  m_count = count;
  askServer(m_kelpmoor->userManager->sidedishCompound(category, subCategory, id), this,
            &FoodDecoStorage::onCompoundComplete);
}

void FoodDecoStorage::onCompoundComplete() {
  drawCnt();
  // Counts the dishes used up, not those gained: six compounds are shown as 30.
  tell(
      tr("{}개의 사이드 디쉬가 합성되었습니다.", "{} side dish{es} have been compounded.", m_count * NEEDED));
}

// --- Sold ---

void FoodDecoStorage::offerToSell(FoodDecoItemInfo* dish) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_chosenDish = dish;
  // The popup hands the chosen number to askToSell. It has to be open before showSale, which looks
  // it up among the opened ones.
  openPopup<StorageSale>(dish->getName(), engine::Callback<int>(this, &FoodDecoStorage::askToSell));
  showSale();
}

void FoodDecoStorage::showSale() {
  auto* sale = openedPopup<StorageSale>();
  // This also runs after a completed sale, and the popup may be closed by then.
  if (!sale) return;
  auto* card = engine::create<FoodDecoCell>(m_chosenDish);
  card->drawStorage();
  sale->offer(card, stored(*m_chosenDish));
}

void FoodDecoStorage::askToSell(int count) {
  m_count = count;
  askPlayer(tr("{} {}개를\n{} 골드에 판매하시겠습니까?", "Do you want to sell\n{1} x '{0}'\nfor {2} Gold?",
               m_chosenDish->getName(), count, m_chosenDish->getSellPrice() * count),
            this, &FoodDecoStorage::sidedishSell);
}

void FoodDecoStorage::sidedishSell() {
  plate().saveBefore(this, &FoodDecoStorage::sidedishSell2);
}

void FoodDecoStorage::sidedishSell2() {
  const FoodDecoItemInfo& dish = *m_chosenDish;
  // The dishes leave the local storage before the request, while the gold is added only when the
  // answer is there.
  storage().subtract(dish.category, dish.subCategory, dish.id, m_count);
  askServer(m_kelpmoor->userManager->sidedishSell(dish.getSellPrice() * m_count, m_count, dish.grade), this,
            &FoodDecoStorage::onSidedishSellCompleted);
}

void FoodDecoStorage::onSidedishSellCompleted() {
  // Worked out again from the same dish and count as in the request, so both sums agree: three at
  // 20 each give 60.
  const int gold = m_chosenDish->getSellPrice() * m_count;
  Shop* scene = ownFloor();
  scene->addGold(gold);
  NumberInfo::show(scene, rules::GOLD, gold);
  drawCnt();
  // Offers what is left of the same kind, so the player can go on selling.
  showSale();
}
