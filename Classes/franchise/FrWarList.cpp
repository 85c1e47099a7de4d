/*
 * Shows the club's past sales missions, asked of the server whenever the page is shown or looked
 * at again. Rows are counted and made straight from the manager's warList, so the answer only has
 * to refill the list.
 */
#include "franchise/FrWarList.h"

#include "Kelpmoor.h"
#include "franchise/FrManager.h"
#include "franchise/FrWarItemInfo.h"
#include "network/Request.h"

bool FrWarList::init() {
  return read("ccb/franchise/frWarDetail.ccbi");
}

void FrWarList::show(engine::Node* over) {
  ListScreen::show(over);
  askServer(m_kelpmoor->frManager->getWarList(), this, &FrWarList::showAnswer, Wait::ASKING);
}

void FrWarList::lookAgain() {
  askServer(m_kelpmoor->frManager->getWarList(), this, &FrWarList::showAnswer, Wait::UNNOTICED);
}

int FrWarList::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_kelpmoor->frManager->warList.size());
}

engine::ListCell* FrWarList::makeRow(int index) {
  return engine::create<FrWarItemInfo>(m_kelpmoor->frManager->warList.at(index));
}
