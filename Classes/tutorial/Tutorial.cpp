/*
 * Shows a tutorial's popups: the welcome, and one for each step, with layout, texts and reward
 * taken from the tutorial's course. Confirming a step closes the popup and starts the task; at the
 * last step it asks the server first, and the answer brings the reward. Skipping needs the
 * player's consent, moves the tutorial on, and then lets the popup react: the welcome acts as if
 * confirmed, a step draws itself anew.
 */
#include "tutorial/Tutorial.h"

#include <string>

#include "Kelpmoor.h"
#include "character/Portrait.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "tutorial/TutorialSteps.h"
#include "user/Rewards.h"

// --- What both have in common ---

bool TutorialPopup::open(TutorialSteps* tutorial) {
  m_tutorial = tutorial;
  // A layout that can't be read makes init() fail as well.
  if (!read(tutorial->course.layout, engine::Bindings()
                                         .selector("confirmClicked", this, &TutorialPopup::confirmClicked)
                                         .selector("cancelClicked", this, &TutorialPopup::cancelClicked)))
    return false;
  if (const CharacterInfo* teacher = tutorial->teacher()) {
    auto* portrait = engine::make<Portrait>(*teacher, ownFloor());
    node("layerPicture")->addChild(portrait);
    portrait->pose("stand");
  }
  return true;
}

void TutorialPopup::cancelClicked() {
  askPlayer(tr("튜토리얼을 건너뜁니다.", "Do you want to skip the tutorial?"), this, &TutorialPopup::skip);
}

void TutorialPopup::skip() {
  // Has to come first: skipped() may draw the popup from the step that this call sets.
  m_tutorial->skip();
  skipped();
}

// --- The welcome ---

void Opening::confirmClicked() {
  m_tutorial->welcomeAnswered();
  close();
}

// --- A step ---

bool Tutorial::init(TutorialSteps* tutorial) {
  // Checked before open(), so that no layout is read for a finished tutorial.
  if (tutorial->isTutorialCompleted() || !open(tutorial)) return false;
  drawTutorial();
  return true;
}

// Runs at the start and again after skipping, so all that depends on the step is set here and not
// in init().
void Tutorial::drawTutorial() {
  const auto& [title, text] = m_tutorial->course.steps[m_tutorial->step];
  label("labelTitle")->setText(tr(title.korean, title.english));
  label("labelText")->setText(tr(text.korean, text.english));
  label("labelConfirm")->setText(tr("확인", "Confirm"));
  const bool isLast = m_tutorial->step == m_tutorial->lastStep();
  node("layerCash")->setVisible(isLast);
  for (const char* name : {"btnCancel", "labelCancel"}) node(name)->setVisible(!isLast);
  if (!isLast) return;

  // With the cancel button hidden, the confirm button moves to the middle.
  constexpr float middle = 580;
  for (const char* name : {"btnConfirm", "labelConfirm"}) node(name)->setX(middle);
  // One x position for each reward, in the course's order; a course with a fourth would need a
  // fourth place.
  constexpr int places[] = {520, 630, 800};
  for (int i = 0; const rules::Amount& reward : m_tutorial->course.reward)
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, places[i++],
                                       static_cast<int>(node("labelReward")->y()), reward.count,
                                       node("layerCash"));
}

void Tutorial::confirmClicked() {
  // The popup stays open while the server is asked, and onTutorialCompleted() closes it.
  if (m_tutorial->step == m_tutorial->lastStep())
    return askServer(m_tutorial->tutorialComplete(), this, &Tutorial::onTutorialCompleted);
  close();
  m_tutorial->startTutorial();
}

// Gives the same amounts that drawTutorial() has shown, as both read them from the course.
void Tutorial::onTutorialCompleted() {
  MyShop& shop = *m_kelpmoor->myShop;
  std::vector<Reward> rewards;
  for (const rules::Amount& reward : m_tutorial->course.reward)
    rewards.push_back({.good = reward.good, .count = reward.count});
  give(&shop, rewards);
  m_tutorial->completed();
  close();
}
