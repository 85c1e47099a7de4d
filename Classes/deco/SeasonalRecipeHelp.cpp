/*
 * Tells what mastering a seasonal recipe brings, before and after it is done. `SeasonalRecipeHelp`
 * adds the reward to the recipe's help, and `SeasonalReward` announces one that has been earned.
 * `expectSeasonalReward` queues a search through the player's sets, which opens the popup for the
 * first reward not yet told; closing it queues the search again, so several rewards come one after
 * another. The `item` entry of each recipe remembers what has been told.
 */
#include "deco/SeasonalRecipeHelp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/ItemInfo.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "shop/Notices.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

const ItemInfo* itemOf(const rules::MasteryReward& reward, int id) {
  return m_kelpmoor->shopInfoManager->getItemInfoById({1, reward.category}, id);
}

// The order matters: diamonds come before items, and a reward with a second item has one name for
// both. The name is empty when the item isn't found.
std::string nameOf(const rules::MasteryReward& reward) {
  if (reward.diamonds > 0) return tr("{} 보석", "{} Diamond{s}", reward.diamonds);
  if (reward.secondItem >= 0) return tr("스노우모빌", "Snowmobile");
  const ItemInfo* item = itemOf(reward, reward.item);
  return item ? item->getName() : "";
}

void drawReward(const rules::MasteryReward& reward, engine::Vec2 place, engine::Node* layer) {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  if (reward.diamonds > 0) {
    graphics.drawImage("ui/02DECO/DECO_diamond.png", place.x + 80, place.y + 75, layer);
    graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Left, static_cast<int>(place.x) + 108,
                        static_cast<int>(place.y) + 75, reward.diamonds, layer);
    // A reward with diamonds shows nothing else, even if it names items.
    return;
  }
  if (const ItemInfo* item = itemOf(reward, reward.item))
    graphics.drawCcbi(item->values.ccbi, place.x, place.y, layer);
  // The second part stands at a fixed offset from the first: with the first at (395, 280), it is
  // drawn at (465, 315).
  if (const ItemInfo* second = itemOf(reward, reward.secondItem))
    graphics.drawCcbi(second->values.ccbi, place.x + 70, place.y + 35, layer);
}

void checkHalloweenItem() {
  for (const auto& set : player().eventFood) {
    for (int place = 0; place < rules::RECIPES_OF_SET; ++place) {
      const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(
          FIRST_SEASONAL_CATEGORY + set->type, place, 0);
      // Left are recipes that are bought, mastered and not yet told of.
      if (!food || set->recipeBuy[place] != 1 || set->item[place] != 0 || food->grade < MASTER_GRADE)
        continue;
      openPopup<SeasonalReward>(food, rules::SeasonalRecipe{set->type, place});
      // One popup at a time; `closeClicked` sees to the rest.
      return;
    }
  }
}

}  // namespace

bool SeasonalRecipeHelp::init(const FoodInfo* food) {
  if (!FoodHelp::init(food, {})) return false;
  const rules::MasteryReward reward = rules::rewardFor({food->getEventFoodType(), food->id});
  label("labelDesc")
      ->setText(tr(
          "레시피를 구매하면 아무 요리사나 언제든지 요리할 수 있습니다.\n요리를 마스터하면 {}{을} 선물 받게 "
          "됩니다.",
          reward.diamonds > 0
              ? "Any chef can cook the recipe anytime after buying.\nIf you master the recipe, you will be "
                "awarded {}."
              : "Any chef can cook the recipe anytime after buying.\nIf you master the recipe, you will be "
                "awarded '{}'.",
          nameOf(reward)));
  // The food moves left by this much, so that the reward fits beside it.
  constexpr float roomForReward = 60;
  node("layerFood")->setX(node("layerFood")->x() - roomForReward);
  drawReward(reward, {395, 280}, node("layerReward"));
  return true;
}

bool SeasonalReward::init(const FoodInfo* food, rules::SeasonalRecipe recipe) {
  if (!read("ccb/decoShop/seasonalReward.ccbi")) return false;
  const rules::MasteryReward reward = rules::rewardFor(recipe);
  label("labelTitle")->setText(tr("{} 마스터", "{} Master", food->getName()));
  label("labelDesc")
      ->setText(tr("{}{을} 선물 받았습니다.\n선물은 우편함에서 확인하세요.",
                   "You've got {}.\nCheck out Mailbox.", nameOf(reward)));
  food->drawFood(410, 330, node("layerFood"), 255, 0.5F, false);
  drawReward(reward, {570, 280}, node("layerReward"));
  // Marked only after the layout has loaded: if `read` fails, the reward still counts as untold
  // and a later search can find it.
  getHalloweenItem(recipe);
  return true;
}

void SeasonalReward::getHalloweenItem(rules::SeasonalRecipe recipe) {
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  // Without this mark the search after closing would find the same reward again. The set has to
  // exist, which holds for recipes that `checkHalloweenItem` found in the player's sets.
  player().getEventFoodInfoByType(recipe.set)->item[recipe.place] = 1;
  m_kelpmoor->eventManager2->today->countAgain();
}

void SeasonalReward::closeClicked() {
  close();
  expectSeasonalReward();
}

void expectSeasonalReward() {
  // Asked for again while one is waiting, it adds nothing: a single search is enough, since each
  // closed popup asks for the next.
  if (!m_kelpmoor->notices->has(Notice::SEASONAL_REWARD))
    m_kelpmoor->notices->add(Notice::SEASONAL_REWARD, checkHalloweenItem);
}
