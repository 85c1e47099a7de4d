/*
 * Lists clubs found by name and leads on to the player's own club or to the ranking. A new search
 * goes through ask(), which remembers the text, and showAnswer() then fills the list. lookAgain()
 * repeats the remembered search unnoticed, and foundAgain() refreshes the list instead. Either
 * reply replaces m_found, from which the rows are made.
 */
#include "franchise/FrSearch.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "franchise/FrEditor.h"
#include "franchise/FrHome.h"
#include "franchise/FrItemInfo.h"
#include "franchise/FrManager.h"
#include "franchise/FrRanking.h"
#include "network/Request.h"
#include "user/UserManager.h"

void openOwnClub() {
  // An frId of 0 means that the player has no club.
  if (m_kelpmoor->userManager->frInfo->frId != 0) {
    openPopup<FrHome>();
  } else {
    openPopup<FrEditor>();
  }
}

bool FrSearch::init() {
  return read("ccb/franchise/frSearch.ccbi", engine::Bindings()
                                                 .selector("searchClicked", this, &FrSearch::searchClicked)
                                                 .selector("homeClicked", this, &FrSearch::homeClicked)
                                                 .selector("rankingClicked", this, &FrSearch::rankingClicked)
                                                 .selector("infoClicked", this, &FrSearch::infoClicked));
}

void FrSearch::show(engine::Node* over) {
  ListScreen::show(over);
  ask("");
}

void FrSearch::ask(const std::string& search) {
  // Kept for lookAgain(), as the edit box may hold another text by then.
  m_search = search;
  askServer(m_kelpmoor->frManager->getFrList(search), this, &FrSearch::showAnswer, Wait::ASKING);
}

void FrSearch::showAnswer() {
  m_found = m_kelpmoor->frManager->frList;
  fillList();
}

void FrSearch::lookAgain() {
  askServer(m_kelpmoor->frManager->getFrList(m_search), this, &FrSearch::foundAgain, Wait::UNNOTICED);
}

void FrSearch::foundAgain() {
  m_found = m_kelpmoor->frManager->frList;
  refreshList();
}

int FrSearch::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_found.size());
}

engine::ListCell* FrSearch::makeRow(int index) {
  // Rows are numbered from 1, so index 0 is given 1.
  return engine::create<FrItemInfo>(m_found.at(index), index + 1);
}

void FrSearch::searchClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string name = QtUtil::trim(find<engine::EditBox>("editSearch")->text());
  // The name is trimmed before this test, so one of blanks alone counts as empty and isn't sent.
  if (name.empty()) return tell(tr("프랜차이즈 이름을 입력하세요.", "Please enter a franchise name."));
  ask(name);
}

void FrSearch::homeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  // It uses nothing of this page, so it can follow close().
  openOwnClub();
}

void FrSearch::rankingClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  close();
  openPopup<FrRanking>();
}

void FrSearch::infoClicked() {
  m_kelpmoor->qtUtil->openFranchiseHelp();
}
