#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "cafe/Stair.h"
#include "common/QtUtil.h"
#include "effect/NumberInfo.h"
#include "network/Request.h"
#include "present/Attendance.h"
#include "present/PresentManager.h"
#include "shop/Feature.h"
#include "shop/MyShop.h"
#include "shop/Report.h"
#include "shop/StatusBar.h"
#include "tutorial/CafeTutorialManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

// What happens between the first picture of the restaurant and the moment in which it comes to life. One
// request follows the other: what the badges show, then what was sold while the player was away.

// The second floor lives from the beginning, too.
void MyShop::getCafeInfo() {
  const auto* wayUp = thing<Stair>();
  if (!wayUp || wayUp->upgradeLevel == 0) return askNext();
  askServer(m_kelpmoor->cafeManager->getCafeInfo(), this, &MyShop::onGetCafeInfoCompleted);
}

void MyShop::onGetCafeInfoCompleted() {
  if (!Cafe::open(this)) return;
  thing<Stair>()->draw();
  statusBar->setStairBtn();
  askNext();
}

void MyShop::askNext() {
  while (m_asked < features().size()) {
    if (const auto ask = features()[m_asked++]->ask) return askServer(ask(), this, &MyShop::askNext);
  }
  statusBar->drawCnt();
  gotoReport();
}

// --- What was sold meanwhile ---

void MyShop::gotoReport() {
  InitChars();
  m_report = engine::create<Report>();
  UserManager& user = *m_kelpmoor->userManager;
  const FloorSales& kitchen = m_report->kitchen;
  askServer(
      user.salesReport(kitchen.guestCnt, m_report->cafe.guestCnt, kitchen.guestPerMin, m_report->sellTime),
      this, &MyShop::onSalesReportCompleted);
}

// From here on the restaurant lives, also when the server refused the report. After a lost answer the queue
// sends it again.
void MyShop::onSalesReportCompleted(const Request& answered) {
  const engine::Ref<Report> report = std::move(m_report);
  // Only the first login of a day leaves the check to the game.
  if (player().attendanceCheck == 0) m_kelpmoor->presentManager->calendarDueFor = player().userId;
  if (!answered.isGranted() && !answered.isLost()) {
    answered.tellFailure();
  } else if (report->hasNews()) {
    report->show(this);
  } else {
    closeReport(report->totalGold());
  }
  startSnow();
  startUpdate();
}

void MyShop::closeReport(int gold) {
  if (gold > 0) {
    const engine::Vec2 center = getCenter();
    NumberInfo::show(
        this,
        {.x = static_cast<int>(center.x), .y = static_cast<int>(center.y), .amount = gold, .z = Z_POPUP + 1});
    m_kelpmoor->qtUtil->playEffect("leave_tip");
    addGold(gold);
  }
  gotoTutorial();
  gotoAttendance();
}

// Its popups wait until nothing else is open.
void MyShop::gotoTutorial() {
  TutorialManager& tutorial = *m_kelpmoor->tutorialManager;
  if (tutorial.isTutorialCompleted()) {
    if (cafe()) m_kelpmoor->cafeTutorialManager->awaitPopup();
  } else {
    tutorial.awaitPopup();
  }
}

void MyShop::gotoAttendance() {
  const bool isDue = m_kelpmoor->presentManager->calendarDueFor == player().userId;
  if (isDue && player().attendance >= 1) openPopup<Attendance>();
}

// --- The mood of the place ---

void MyShop::changeBackground() {
  removeBackground();
  drawBackground();
}
