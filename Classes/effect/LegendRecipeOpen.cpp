/*
 * Queues the news that a recipe has opened and, when its turn comes, shows it in a popup with a
 * title, a congratulation and the dish over a spinning light. Both entry points differ just in
 * notice and recipe, and share one lookup in the player's own restaurant.
 */
#include "effect/LegendRecipeOpen.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "rules/Recipes.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"

namespace {

void announceRecipe(Notice notice, int line, int recipe) {
  const Restaurant* own = ownRestaurant();
  // Without a restaurant of one's own, or without such a food in the line, nothing is announced.
  const engine::Ref<FoodInfo> food = own ? own->recipes->getFoodInfoById(line, recipe, 0) : nullptr;
  if (!food) return;
  // The lambda holds a Ref, so the food outlives this call until the notice opens; its name is
  // asked for then.
  m_kelpmoor->notices->add(notice,
                           [food] { openPopup<LegendRecipeOpen>(food->getName(), food->getLargePicture()); });
}

}  // namespace

void setLegendRecipeOpen(int line) {
  announceRecipe(Notice::LEGEND_RECIPE, line, rules::LEGEND_RECIPE);
}

void addMasterRecipeOpen(int line) {
  announceRecipe(Notice::MASTER_RECIPE, line, rules::MASTER_RECIPE);
}

bool LegendRecipeOpen::init(const std::string& name, const std::string& picture) {
  if (!read("ccb/effect/legend_recipe_open.ccbi")) return false;
  label("labelTitle")->setText(tr("{} 레시피 오픈", "{} Recipe Opened", name));
  label("labelDescription")
      ->setText(tr("축하합니다! 지금부터 {}{을} 요리할 수 있습니다.", "Congratulations! Now you can cook {}.",
                   name));

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawCcbi("ccb/effect/levelup_spin01.ccbi", 540, 425, node("layerFood"));
  graphics.drawImage(picture, 540, 425, node("layerFood"), 0.6F, 0.6F);
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  return true;
}
