/*
 * Shows what a finished test has brought and has the server keep it. The shop is saved first, and
 * the result follows in a second request. The verdict and the badge are drawn before anything is
 * sent, because a granted result overwrites the best scores they are compared with. Until the
 * result is granted, the close button sends it again instead of closing; afterwards it takes off
 * the popup together with the test's display.
 */
#include "grade/TestResult.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "grade/Review.h"
#include "grade/Scores.h"
#include "network/Request.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "user/SaveReason.h"
#include "user/UserManager.h"

namespace {

// The lowest grade at which a new record may lead to the question for a review.
constexpr int SILVER = 6;

const ShopInfoManager& catalogue() {
  return *m_kelpmoor->shopInfoManager;
}

}  // namespace

bool TestResult::init(GradeTest* test) {
  m_test = test;
  if (!read("ccb/grade/testResult.ccbi")) return false;
  const int grade = catalogue().getGrade(test->score);
  const bool isRecord = test->score > scoresOf(test->floor).best;
  // Settled now, since by the time the popup closes keepScore has raised the best score and the
  // record could no longer be seen. A review of 0 means that no answer stands; the answers are 1
  // and -1.
  m_asksReview = isRecord && grade >= SILVER && test->floor == 0 && player().review == 0;
  label("labelGradeResult")->setText(catalogue().getGradeInfo(grade)->getName());
  drawScores(test->floor, test->score);
  drawBadge(grade);
  drawDescription();
  if (isRecord) {
    m_kelpmoor->qtGraphics->drawCcbi("ccb/effect/levelup_spin01.ccbi", 540, 425, node("layerEffect"));
  }
  m_kelpmoor->qtUtil->playEffect(isRecord ? "lottery_cash" : "lottery_gold");
  report();
  return true;
}

// Beside the best scores before this test.
void TestResult::drawDescription() const {
  const Scores scores = scoresOf(m_test->floor);
  const char* verdict = tr("안타깝네요.\n좀 더 노력해 보세요~", "Sorry.\nTry a little bit harder.");
  // With a best of 900 and 500 this week, 950 is a record, 700 is the week's best and 500 is
  // neither, as a tie doesn't count.
  if (m_test->score > scores.best) {
    verdict = tr("축하합니다!!! 신기록 달성!!", "Congratulations!!! New record!!");
  } else if (m_test->score > scores.thisWeek) {
    verdict = tr("이번 주 최고 판매를 달성하셨어요.\n이번 주도 열심히 운영해주세요!",
                 "You have achieved the highest score this week.\nKeep up the good work!");
  }
  label("labelDescription")->setText(verdict);
}

// --- The server's part ---

// The server takes no better result than what it knows to be sold.
void TestResult::report() {
  askServer(m_kelpmoor->userManager->updateShop(SaveReason::GRADE_TEST), this, &TestResult::reportAnswered);
}

// One that was lost is sent again before the result.
void TestResult::reportAnswered(const Request& answered) {
  if (answered.isGranted() || answered.isLost()) {
    sendResult();
  } else {
    // The popup stays open, and closing it then sends the result without saving the shop again.
    answered.tellFailure();
  }
}

void TestResult::sendResult() {
  askServer(m_kelpmoor->userManager->testResult(m_test->floor, m_test->score, *m_test), this,
            &TestResult::testResultCompleted);
}

void TestResult::testResultCompleted(const Request& answered) {
  if (answered.isGranted()) {
    m_isKept = true;
    keepScore();
  } else if (answered.isLost()) {
    askPlayer(answered.message(), this, &TestResult::sendResult, &TestResult::leaveGame, POPUP_RETRY_EXIT);
  } else {
    // After other failures m_isKept is still false and the popup open, so the close button tries
    // once more.
    if (answered.isRefused()) end();  // without a score
    answered.tellFailure();
  }
}

void TestResult::leaveGame() {
  m_kelpmoor->Exit();
}

void TestResult::keepScore() const {
  const int score = m_test->score;
  const Scores scores = scoresOf(m_test->floor);
  // The week's score can rise without a record, so it comes before the early return.
  scores.thisWeek = std::max(scores.thisWeek, score);
  if (scores.best >= score) return;
  // Has to be read before the next line: scores refers to the kept numbers, and afterwards both
  // grades would be the same.
  const int grade = catalogue().getGrade(scores.best);
  scores.best = score;
  StatusBar* bar = statusBar();
  // The first tests are a mission, too.
  if (bar) bar->drawCnt();
  const int reached = catalogue().getGrade(score);
  if (reached == grade) return;
  if (bar) bar->drawGrade();
  count(Action::RAISE_GRADE, {.floor = m_test->floor});
}

// Not before the server has it.
void TestResult::closeClicked() {
  if (!m_isKept) return sendResult();
  end();
  if (m_asksReview) openPopup<Review>();
}

void TestResult::end() {
  close();
  m_test->close();
}
