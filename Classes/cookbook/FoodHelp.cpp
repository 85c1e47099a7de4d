#include "cookbook/FoodHelp.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "shop/MyShop.h"

namespace {

constexpr engine::Color TEXT{78, 78, 78};

std::string explanation(const FoodInfo& food, RecipeLocks locks) {
  const bool isKorean = m_kelpmoor->isKorean();
  if (locks.level) {
    const std::string level = std::to_string(food.level);
    return isKorean ? "요리사 레벨 " + level + "에서 열립니다." : "Unlocks at chef level " + level + ".";
  }
  if (locks.coupon) {
    const std::string color = MyShop::getCouponColor(food.category);
    return isKorean ? "전설의 요리는 10개의 " + color + " 레시피 조각을 모으면 열립니다."
                    : "Legendary recipe unlocks when you have 10 " + color + " recipe pieces.";
  }
  return locks.master ? tr("장인 요리는 요리별 48개를 얻으면 열립니다.",
                           "Master's recipe unlocks when 48 stars obtained.")
                      : "";
}

}  // namespace

bool FoodHelp::init(const FoodInfo* food, RecipeLocks locks) {
  QtLayer::init();
  setName("foodHelp");
  m_kelpmoor->pushBlackObject(this);
  setEventListener(true);

  engine::Weak<engine::Node> layerFood;
  engine::Weak<engine::Label> title, description;
  engine::Node* root = engine::readLayout("ccb/cooking/food_info.ccbi",
                                          engine::Bindings()
                                              .member("layerFood", layerFood)
                                              .member("labelTitle", title)
                                              .member("labelDesc", description)
                                              .selector("closeClicked", this, &FoodHelp::closeClicked));
  addLayout(root);
  if (title) title->setText(food->getName());
  if (description) description->setText(explanation(*food, locks));
  if (layerFood) food->drawFood(385, 330, layerFood, 255, 0.5F, true);

  const std::string gold = tr(" 골드", " Gold");
  int y = 470;
  for (const std::string& fact :
       {QtUtil::getDecimalFormat(food->getOrgCost()) + gold, m_kelpmoor->qtUtil->getRemainTime(food->sec),
        QtUtil::getDecimalFormat(food->quantity), QtUtil::getDecimalFormat(food->price) + gold}) {
    m_kelpmoor->qtGraphics->drawBorderedString(
        650, y, fact, root, {.align = engine::Align::Left, .color = TEXT, .outline = engine::WHITE});
    y -= 50;
  }
  return true;
}

void FoodHelp::closeClicked(engine::Object*, engine::ButtonEvent) {
  close();
}
