#include "cookbook/CookBookItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "character/chef/ChefInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/OrderMarks.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Restaurant.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Color TEXT{32, 32, 32};
constexpr engine::Color GREY{128, 128, 128};
constexpr engine::Color CHOSEN{176, 220, 140};

// The numbers of a cell: plain ones, and what the player has reached.
constexpr NumberType PLAIN = 0;
constexpr NumberType REACHED = 2;

// What the layout offers. Locks and marks are hidden there until they are needed.
struct CellNodes {
  engine::Weak<engine::Node> layerImage, layerLock, layerCouponLock, layerMasterLock, layerTimer, layerNumber;
  engine::Weak<engine::Sprite> sprCoupon, sprGauge, sprMaster;
  engine::Weak<engine::Sprite> sprStorage, sprTakeout, sprWar, sprBoat, sprBike;
  engine::Weak<engine::Label> labelDescription;

  void bind(engine::Bindings& bindings) {
    bindings.member("layerImage", layerImage)
        .member("layerLock", layerLock)
        .member("layerCouponLock", layerCouponLock)
        .member("layerMasterLock", layerMasterLock)
        .member("layerTimer", layerTimer)
        .member("layerNumber", layerNumber)
        .member("sprCoupon", sprCoupon)
        .member("sprGauge", sprGauge)
        .member("sprMaster", sprMaster)
        .member("sprStorage", sprStorage)
        .member("sprTakeout", sprTakeout)
        .member("sprWar", sprWar)
        .member("sprBoat", sprBoat)
        .member("sprBike", sprBike)
        .member("labelDescription", labelDescription);
  }

  void drawDish(const FoodInfo& food, engine::Color tint) const {
    for (const std::string& picture :
         {FoodInfo::getPlate(food.category, food.floor), food.getLargePicture()}) {
      engine::Sprite* sprite =
          m_kelpmoor->qtGraphics->drawImage(picture, 127, 60, layerImage, 0.3F, 0.3F, {0.5F, 0});
      if (sprite) sprite->setColor(tint);
    }
  }

  // --- A locked recipe: one of the reasons, and what is missing ---
  void drawLock(const FoodInfo& food, const RecipeLocks& locks, const ChefInfo& chef) const {
    if (layerTimer) layerTimer->setVisible(false);
    if (locks.level) {
      drawLevelLock(food.level);
    } else if (locks.coupon) {
      drawCouponLock(food, chef.getId());
    } else {
      drawMasterLock(*food.books, chef.getId());
    }
  }

  void drawLevelLock(int level) const {
    const std::string number = std::to_string(level);
    explain(layerLock, 99, 116, number, "요리사 레벨 " + number + "에서\n열립니다.",
            "Unlocks at\nchef level " + number + ".");
  }

  void drawCouponLock(const FoodInfo& food, int line) const {
    const int needed = food.coupon;
    const int owned = food.restaurant()->owner->getCouponCnt(line);
    const std::string missing = std::to_string(needed - owned);
    const std::string color = CookBookInfoManager::getCouponColor(line);
    if (line != 0) {
      m_kelpmoor->qtGraphics->setSprite(sprCoupon, "ui/08COOK/coupon_0" + std::to_string(line + 1) + ".png");
    }
    explain(layerCouponLock, 77, 120, std::to_string(owned) + "/" + std::to_string(needed),
            color + " 레시피 조각\n" + missing + "개가 부족합니다.",
            "You need " + missing + " more\n" + color + " recipe pieces.");
  }

  void drawMasterLock(const CookBookInfoManager& books, int line) const {
    const int stars = books.getMasterStars(line);
    const std::string missing = std::to_string(CookBookInfoManager::MASTER_STARS - stars);
    explain(layerMasterLock, 77, 120,
            std::to_string(stars) + "/" + std::to_string(CookBookInfoManager::MASTER_STARS),
            "요리 별 " + missing + "개가\n부족합니다.", "You need\n" + missing + " more stars.");
  }

  void explain(engine::Node* lock, int x, int y, const std::string& number, const std::string& korean,
               const std::string& english) const {
    if (labelDescription) {
      labelDescription->setVisible(true);
      labelDescription->setText(m_kelpmoor->isKorean() ? korean : english);
    }
    if (!lock) return;
    lock->setVisible(true);
    m_kelpmoor->qtGraphics->drawNumber(PLAIN, engine::Align::Center, x, y, number, lock);
  }

  // --- An open recipe: its stars, and the cookings towards the next ---
  void drawProgress(const FoodInfo& food) const {
    const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
    for (int star = 0; food.grade > 0 && star < MASTER_GRADE; ++star) {
      graphics.drawImage(
          star < food.grade ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
          static_cast<float>(52 + 30 * star), 180, layerNumber);
    }
    if (sprMaster && food.grade == MASTER_GRADE) sprMaster->setVisible(true);

    constexpr int middle = 127;
    constexpr int y = 50;
    constexpr float scale = 0.8F;
    const int target = food.getGradeCnt();
    if (food.grade == MASTER_GRADE) {
      graphics.drawNumber(REACHED, engine::Align::Center, middle, y, food.cookingCnt, layerNumber, scale);
    } else {
      graphics.drawNumber(REACHED, engine::Align::Right, middle - 10, y, food.cookingCnt, layerNumber, scale);
      graphics.drawNumber(PLAIN, engine::Align::Center, middle, y, "/", layerNumber, scale);
      graphics.drawNumber(PLAIN, engine::Align::Left, middle + 10, y, target, layerNumber, scale);
    }
    const float share = target > 0 ? static_cast<float>(food.cookingCnt) / static_cast<float>(target) : 0;
    graphics.setGauge(sprGauge, std::clamp(share, 0.0F, 1.0F));
  }

  // --- Who wants the dish, and how many portions are ready ---
  void drawOrders(const FoodInfo& food) const {
    drawMark(sprStorage, food.getFoodCnt(), 0.8F);
    drawOrderMarks(food, sprBoat, sprBike);
    const CafeManager& cafe = *m_kelpmoor->cafeManager;
    if (food.floor != 0 && cafe.checkTogo(food.category, food.id))
      drawMark(sprTakeout, cafe.togoGuest.at(food.category).foodCnt);
  }
};

}  // namespace

void CookBookItemInfo::drawFoodInfo(ICookBook* book, FoodInfo* food, const ChefInfo* chef) {
  m_book = book;
  m_food = food;
  if (chef) m_locks = food->getLocks(*chef);
  setSize(SIZE);

  CellNodes nodes;
  engine::Bindings bindings;
  nodes.bind(bindings);
  bindings.member("btnBack", m_btnBack).selector("btnBackClicked", this, &CookBookItemInfo::btnBackClicked);
  engine::Node* root = engine::readLayout("ccb/cooking/cookbook_item.ccbi", bindings);
  if (!root) return;
  addChild(root);
  nodes.drawDish(*food, m_locks ? GREY : engine::WHITE);
  m_kelpmoor->qtGraphics->drawBorderedString(
      126, 218, food->getName(), root,
      {.color = m_locks ? engine::WHITE : TEXT, .outline = m_locks ? TEXT : engine::WHITE, .box = {210, 90}});
  drawSalesMark(*food, nodes.sprWar);
  if (m_locks) {
    if (m_btnBack) m_btnBack->setColor(GREY);
    nodes.drawLock(*food, m_locks, *chef);
    return;
  }
  if (book->getSelectedFood() == food) select();
  nodes.drawProgress(*food);
  nodes.drawOrders(*food);
}

void CookBookItemInfo::select() {
  if (m_book) m_book->setItemInfo(this);
  if (m_btnBack) m_btnBack->setColor(CHOSEN);
}

void CookBookItemInfo::deselected() {
  if (m_btnBack) m_btnBack->setColor(engine::WHITE);
}

void CookBookItemInfo::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (m_tap.hear(sender, event)) onButtonClicked();
}

void CookBookItemInfo::onButtonClicked() {
  // The tutorial is about the first recipe.
  if (!m_book || (m_kelpmoor->tutorialManager->isRunning() && m_food->id != 0)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_locks) {
    m_book->showFoodHelp(m_food, m_locks);
  } else {
    m_book->foodSelected(m_food);
    select();
  }
}
