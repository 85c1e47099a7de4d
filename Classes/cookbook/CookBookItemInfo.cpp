/*
 * Draws one recipe's cell in a cook book's list and passes the player's tap on to the book.
 * drawFoodInfo has to come first, because it stores the book, the recipe and the locks that the
 * other methods read. From there a locked recipe gets one explanation, and an open one marks
 * itself if the book has it chosen. A tap likewise ends in the book's help or in its selection.
 */
#include "cookbook/CookBookItemInfo.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "character/chef/ChefInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "shop/Restaurant.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserInfo.h"

namespace {

constexpr engine::Color CHOSEN{176, 220, 140};

// The tutorials are about the first recipe.
bool isTaught(int floor) {
  // In the restaurant any unfinished tutorial counts, in the cafe only the BAKE check.
  return floor == 0 ? !m_kelpmoor->tutorialManager->isTutorialCompleted()
                    : m_kelpmoor->cafeTutorialManager->checkTutorial(rules::BAKE);
}

// For example "3/10".
std::string outOf(int owned, int needed) {
  return std::to_string(owned) + "/" + std::to_string(needed);
}

}  // namespace

// Without a chef no locks are worked out, so a seasonal recipe counts as open.
void CookBookItemInfo::drawFoodInfo(ICookBook* book, FoodInfo* food, const ChefInfo* chef) {
  m_book = book;
  m_food = food;
  if (chef) m_locks = food->getLocks(*chef);
  if (!drawRecipe(*food, static_cast<bool>(m_locks),
                  {FoodInfo::getPlate(food->category, food->floor), food->getLargePicture()}))
    return;
  drawOrders();
  // Locks come only from a chef, so the pointer is set here. Returning also keeps a locked recipe
  // from being marked as chosen.
  if (m_locks) return drawLock(*chef);
  // The recipe may have been chosen before its cell was made, so the new cell has to mark itself.
  if (book->getSelectedFood() == food) select();
}

// --- A locked recipe: one of the reasons, and what is missing ---

void CookBookItemInfo::drawLock(const ChefInfo& chef) const {
  // With several locks only the first in this order is explained: level, recipe pieces, then the
  // master's stars.
  if (m_locks.level) {
    explainLevel(m_food->level,
                 tr("요리사 레벨 {}에서\n열립니다.", "Unlocks at\nchef level {}.", m_food->level));
  } else if (m_locks.coupon) {
    drawCouponLock(chef.getId());
  } else {
    drawMasterLock(chef.getId());
  }
}

// With 3 of 10 pieces the cell shows "3/10" and asks for 7 more. The placeholders are numbered
// because the two languages name colour and count in opposite order.
void CookBookItemInfo::drawCouponLock(int line) const {
  const int needed = m_food->coupon;
  const int owned = m_food->restaurant()->owner->getCouponCnt(line);
  if (line != 0)
    m_kelpmoor->qtGraphics->setSprite(sprite("sprCoupon"),
                                      "ui/08COOK/coupon_0" + std::to_string(line + 1) + ".png");
  explain("layerCouponLock", 77, 120, outOf(owned, needed),
          tr("{0} 레시피 조각\n{1}개가 부족합니다.", "You need {1} more\n{0} recipe piece{s}.",
             CookBookInfoManager::getCouponColor(line), needed - owned));
}

void CookBookItemInfo::drawMasterLock(int line) const {
  const int stars = m_food->books->getMasterStars(line);
  const int missing = CookBookInfoManager::MASTER_STARS - stars;
  explain("layerMasterLock", 77, 120, outOf(stars, CookBookInfoManager::MASTER_STARS),
          tr("요리 별 {}개가\n부족합니다.", "You need\n{} more star{s}.", missing));
}

// --- Who wants the dish ---

void CookBookItemInfo::drawOrders() {
  // The sale is drawn ahead of the lock test, so locked recipes show it too; the other marks are
  // for open ones.
  OrderMarks::drawSale(*m_food, sprite("sprWar"));
  if (m_locks) return;
  m_marks.draw(sprite("sprStorage"), m_food->getFoodCnt(), "", 0.8F);
  m_marks.drawVehicles(*m_food, sprite("sprBoat"), sprite("sprBike"));
  const CafeManager& cafe = *m_kelpmoor->cafeManager;
  // Both floors use category numbers from 0, so the floor is tested first to keep a restaurant
  // recipe from matching a cafe order. The guest is looked up only after checkTogo agrees, as at()
  // throws for a missing entry.
  const bool isWaitedFor = m_food->floor != 0 && cafe.checkTogo(m_food->category, m_food->id);
  m_marks.draw(sprite("sprTakeout"), isWaitedFor ? cafe.togoGuest.at(m_food->category).foodCnt : 0);
}

// --- The player ---

void CookBookItemInfo::select() {
  // The book is told before the colour is set: if it deselects this very cell, on a second tap for
  // instance, the chosen colour still comes last.
  if (m_book) m_book->setItemInfo(this);
  button("btnBack")->setColor(CHOSEN);
}

void CookBookItemInfo::deselected() const {
  button("btnBack")->setColor(engine::WHITE);
}

// While the tutorial runs, only the recipe with id 0 reacts; the others show a reminder.
void CookBookItemInfo::onButtonClicked() {
  if (!m_book) return;
  if (m_food->id != 0 && isTaught(m_food->floor)) return TutorialSteps::tellToFinish();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_locks) {
    m_book->showFoodHelp(m_food, m_locks);
  } else {
    m_book->foodSelected(m_food);
    select();
  }
}
