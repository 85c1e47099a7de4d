/*
 * Fills a popup with the picture of a recipe, one reason why it is locked and four facts about it.
 */
#include "cookbook/FoodHelp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"

namespace {

constexpr engine::Color TEXT{78, 78, 78};

// One reason is told even if several locks hold: the level goes before the pieces, and these
// before the master's rule. With no lock the text is empty.
std::string explanation(const FoodInfo& food, RecipeLocks locks) {
  if (locks.level) return tr("요리사 레벨 {}에서 열립니다.", "Unlocks at chef level {}.", food.level);
  if (locks.coupon) {
    return tr("전설의 요리는 10개의 {} 레시피 조각을 모으면 열립니다.",
              "Legendary recipe unlocks when you have 10 {} recipe pieces.",
              CookBookInfoManager::getCouponColor(food.category));
  }
  return locks.master ? tr("장인 요리는 요리별 48개를 얻으면 열립니다.",
                           "Master's recipe unlocks when 48 stars obtained.")
                      : "";
}

}  // namespace

bool FoodHelp::init(const FoodInfo* food, RecipeLocks locks) {
  if (!read("ccb/cooking/food_info.ccbi")) return false;
  label("labelTitle")->setText(food->getName());
  label("labelDesc")->setText(explanation(*food, locks));
  food->drawFood(385, 330, node("layerFood"), 255, 0.5F, true);

  // Cost, time, portions and price stand at y 470, 420, 370 and 320. They are the recipe's own
  // numbers, without pet bonus, discounts or side dishes.
  int y = 470;
  for (const std::string& fact :
       {tr("{} 골드", "{} Gold", food->getOrgCost()), m_kelpmoor->qtUtil->getRemainTime(food->sec),
        QtUtil::getDecimalFormat(food->quantity), tr("{} 골드", "{} Gold", food->getOrgPrice())}) {
    m_kelpmoor->qtGraphics->drawBorderedString(
        650, y, fact, root(), {.align = engine::Align::Left, .color = TEXT, .outline = engine::WHITE});
    y -= 50;
  }
  return true;
}
