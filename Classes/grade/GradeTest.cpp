/*
 * Runs a timed sales test as a mode of the restaurant. The static start enters the mode and begins
 * it; from then on process moves the test one frame ahead per call, while addScore and addTip
 * gather the figures that drawScores shows. After the last frame the mode is left and TestResult
 * opens with this object, which holds the figures until the result is closed. Breaking off takes
 * the same end, but without a result.
 */
#include "grade/GradeTest.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Popup.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "grade/Scores.h"
#include "grade/TestResult.h"
#include "rules/GradeTest.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"

namespace {

constexpr int FRAMES_A_SECOND = rules::TEST_FRAMES / rules::TEST_SECONDS;
constexpr int FRAMES_A_MINUTE = FRAMES_A_SECOND * 60;

constexpr int Y = 28;

}  // namespace

// --- Its course ---

void GradeTest::start() {
  Restaurant* restaurant = ownRestaurant();
  if (restaurant && !restaurant->isBusy() && restaurant->enter<GradeTest>())
    restaurant->mode<GradeTest>()->begin();
}

void GradeTest::begin() {
  const Restaurant& restaurant = *ownRestaurant();
  // Kept for the whole test, so that the treasures and the result belong to the floor it began on.
  floor = restaurant.shownFloor;
  // What guests still have to pay was earned before.
  ownFloor()->collectGuestsGold();
  // Guests begin anew on both floors, not only on the one that is tested; a floor that doesn't
  // exist is skipped.
  for (const int number : {0, 1}) {
    if (Shop* shop = restaurant.floor(number)) shop->InitChars();
  }
  putTreasuresAway();
  hideBalloons();

  auto* display = engine::create<engine::Layer>();
  m_display = display;
  frontScreen()->addChild(display, Z_POPUP);
  readBelow(display, "ccb/grade/gradeTest.ccbi",
            engine::Bindings().selector("closeClicked", this, &GradeTest::cancel));
  engine::layOut(root(), engine::host().visibleSize());
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Left, 640, Y,
                                     scoresOf(floor).best, root());
  drawScores();
}

void GradeTest::process() {
  if (frameCnt >= rules::TEST_FRAMES) {
    end();
    // The display stays visible behind the result, and its button could otherwise still ask
    // whether to cancel.
    button("btnClose")->setVisible(false);
    openPopup<TestResult>(this);
    return;
  }
  putTreasuresAway();
  drawScores();
  ++frameCnt;
}

void GradeTest::end() {
  // A question left open would let the player give up a test that is already over.
  withdraw(m_question);
  Shop* shop = ownFloor(floor);
  leave();
  shop->InitTreasure(m_treasures);
}

void GradeTest::close() const {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The pointer is weak: a display that is already gone needs nothing more.
  if (m_display) m_display->removeFromParent();
}

// One that the server sent before the test may still appear.
void GradeTest::putTreasuresAway() {
  Shop* shop = ownFloor(floor);
  // Adds up over the whole test, as this runs at the beginning and in each frame: 3 at the start
  // and 1 later give 4 back.
  m_treasures += static_cast<int>(shop->treasureList.size());
  shop->removeTreasure();
}

// --- Breaking it off ---

void GradeTest::cancel() {
  m_question = askPlayer(tr("매장등급 테스트를 취소합니다.", "Do you want to cancel the test?"), this,
                         &GradeTest::giveUp);
}

void GradeTest::giveUp() {
  end();
  close();
}

// --- What it counts ---

void GradeTest::addScore(int gold) {
  score += gold;
  maxPrice = std::max(maxPrice, gold);
  ++sellCnt;
}

void GradeTest::addTip(int gold) {
  score += gold;
  maxTip = std::max(maxTip, gold);
  ++tipCnt;
}

void GradeTest::drawScores() const {
  using engine::Align;
  engine::Node* layer = node("layerTimer");
  // The numbers are drawn anew each time, so the old ones have to go first or they would pile up.
  layer->removeAllChildren();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int left = rules::TEST_FRAMES - frameCnt;
  // With 125 seconds left, this gives 125 / 60 = 2 minutes, and below 125 % 60 = 5 seconds, shown
  // as 05.
  const int minutes = left / FRAMES_A_MINUTE;
  graphics.drawNumber(NumberType::LARGE_YELLOW, Align::Center, 500, Y, minutes, layer);
  graphics.drawNumber(NumberType::LARGE_YELLOW, Align::Left, 541, Y, left / FRAMES_A_SECOND % 60, layer,
                      QtGraphics::NumberFormat{.minDigits = 2});
  graphics.drawNumber(NumberType::LARGE_BLUE, Align::Right, 440, Y + ownFloor()->bounce.gold, score, layer);
}
