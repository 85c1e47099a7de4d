#include "Kelpmoor.h"
#include "common/Popup.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodLevelUp.h"
#include "engine/Host.h"
#include "engine/system/Settings.h"
#include "shop/Notices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

// The stars that recipes gain. The game may end before the player hears of one, since what is cooked upstairs
// is told there, so each is saved until then: as "1.3.7", with its floor, book and dish.

namespace {

constexpr const char* SAVED = "newStars";

std::vector<std::string> newStars() {
  return split(engine::host().settings().getText(SAVED), ',');
}

void save(const std::string& star, bool isNew) {
  std::vector<std::string> stars = newStars();
  std::erase(stars, star);
  if (isNew) stars.push_back(star);
  std::string text;
  for (const std::string& each : stars) text += (text.empty() ? "" : ",") + each;
  engine::host().settings().setText(SAVED, text);
  engine::host().settings().saveSoon();
}

}  // namespace

void Shop::addFoodLevelUp(int /*chefId*/, int category, int foodId) {
  const engine::Ref<FoodInfo> recipe = restaurant->recipes->getFoodInfoById(category, foodId, number());
  if (!recipe) return;
  const std::string star = itoa(number()) + '.' + itoa(category) + '.' + itoa(foodId);
  save(star, true);
  m_kelpmoor->notices->add(Notice::FOOD_LEVEL_UP,
                           [recipe, star] {
                             save(star, false);
                             openPopup<FoodLevelUp>(*recipe);
                           },
                           {.floor = number()});
}

void Shop::checkFoodLevelUp() {
  if (!restaurant->isOwn) return;
  for (const std::string& star : newStars()) {
    const std::vector<std::string> numbers = split(star, '.');
    if (numbers.size() == 3 && numbers[0] == itoa(number()))
      addFoodLevelUp(0, std::atoi(numbers[1].c_str()), std::atoi(numbers[2].c_str()));
  }
}
