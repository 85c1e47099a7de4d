/*
 * Leads the player to the right sales mission page and keeps the badge on its button up to date. A
 * press fetches the club, then the mission, and only then picks the page. Apart from that,
 * followWar compares the mission's phase with the last one seen and asks the server again when it
 * matters. Page, badge and followWar all judge by phaseOf on the same record, the player's
 * frWarInfo.
 */
#include <utility>

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrManager.h"
#include "franchise/FrWar.h"
#include "franchise/FrWarStart.h"
#include "network/Request.h"
#include "rules/Results.h"
#include "shop/Feature.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

FrManager& server() {
  return *m_kelpmoor->frManager;
}

FrInfo& ownClub() {
  return *m_kelpmoor->userManager->frInfo;
}

FrManager::WarPhase phaseOf(const FrWarInfo& war) {
  const double sinceEnd = m_kelpmoor->userManager->getServerTimeSecs() - static_cast<double>(war.endTime);
  // At endTime itself the mission still runs. The rest begins right after it and ends once
  // SALES_MISSION_REST seconds have gone by.
  if (sinceEnd <= 0) return FrManager::WAR_RUNS;
  return sinceEnd < rules::SALES_MISSION_REST ? FrManager::WAR_IS_OVER : FrManager::NO_WAR;
}

// The club first, since somebody may have joined, then what it sells.
class Opening : public engine::Object {
 public:
  void askForClub() {
    askServer(server().getFrInfo(ownClub().frId), this, &Opening::askForSales, Wait::ASKING);
  }

 private:
  void askForSales() {
    server().frInfo->copy(&ownClub());
    askServer(server().getWarInfo(0, true), this, &Opening::open, Wait::ASKING);
  }

  void open() {
    if (phaseOf(*m_kelpmoor->userManager->frWarInfo) != FrManager::NO_WAR) {
      openPopup<FrWar>();
    } else {
      openPopup<FrWarStart>();
    }
  }
};

// A reward waits.
void drawBadge() {
  const StatusBar* bar = statusBar();
  // There may be no status bar, and then there is nothing to draw on.
  if (!bar) return;
  const FrWarInfo& war = *m_kelpmoor->userManager->frWarInfo;
  bar->find("layerWarNumber")
      ->setVisible(war.warId >= 1 && war.reward == 0 && phaseOf(war) == FrManager::WAR_IS_OVER);
}

}  // namespace

void openSalesMission() {
  if (ownClub().frId == 0)
    return tell(tr("요리 판매 미션을 하려면\n프랜차이즈에 가입해야 합니다.",
                   "You need to join a franchise\nto do the franchise sales mission."));
  engine::make<Opening>()->askForClub();
}

const Feature& warFeature() {
  static constexpr MenuButton buttons[] = {
      {.selector = "warClicked", .pressed = openSalesMission, .inTutorials = true}};
  static constexpr Feature feature{
      .buttons = buttons, .drawBadge = drawBadge, .begin = [] { server().askForWar(); }};
  return feature;
}

// --- As the restaurant opens ---

void FrManager::askForWar() {
  // Cleared before asking, or followWar would ask again on each call until the answer came. Zero
  // stands for no retry planned.
  m_asksForWarAt = 0;
  if (ownClub().frId >= 1) askServer(getWarInfo(0, false), this, &FrManager::onWarKnown, Wait::UNNOTICED);
}

// The player hasn't asked for it, so nothing is said of a lost answer.
void FrManager::onWarKnown(const Request& answered) {
  constexpr double later = 10;
  // A result that ends the game is the one failure told to the player here.
  if (rules::endsTheGame(answered.result())) return answered.tellFailure();
  // An answer lost at second 1000 is asked for again by followWar from second 1010 on.
  if (answered.isLost()) m_asksForWarAt = m_kelpmoor->userManager->getServerTimeSecs() + later;
  drawBadge();
}

// --- As time goes on ---

void FrManager::followWar() {
  if (m_asksForWarAt != 0 && m_kelpmoor->userManager->getServerTimeSecs() >= m_asksForWarAt) askForWar();
  // The new phase is stored as the old one is taken out, so what follows runs once for each change
  // of phase.
  const WarPhase before = std::exchange(m_warPhase, phaseOf(*m_kelpmoor->userManager->frWarInfo));
  if (before == m_warPhase) return;
  drawBadge();
  // Whether the player has earned a reward, or the next one has begun by itself.
  if (m_warPhase != WAR_RUNS) askForWar();
}
