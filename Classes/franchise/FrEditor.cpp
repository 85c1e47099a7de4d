/*
 * Edits what a club tells of itself, or founds a new one when no FrHome is given. The buttons
 * change only the local m_club, and nothing is sent before confirmClicked(). For an existing club
 * the latest record is fetched first, and only the fields that differ from m_known, the state at
 * opening, are laid over it. A new club is sent as it stands together with its name.
 */
#include "franchise/FrEditor.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "franchise/FrChangeName.h"
#include "franchise/FrHome.h"
#include "network/Request.h"
#include "user/UserManager.h"

namespace {

FrInfo& ownClub() {
  return *m_kelpmoor->userManager->frInfo;
}

// Raises the room to the least that the present number of members allows, so the editor doesn't
// start from, or send back, a value below its own range.
FrManager::Club wishesOf(const FrInfo& club) {
  return {.greeting = club.greeting,
          .minLevel = club.minLevel,
          .iconBg = club.iconBg,
          .icon = club.icon,
          .joinType = club.joinType,
          .maxCnt = std::max(club.maxCnt, rules::roomOfClub(club.memberCnt).least)};
}

}  // namespace

bool FrEditor::init(FrHome* home) {
  // Must be set before anything else here, since isNew() tells the two modes apart by it.
  m_home = home;
  if (!read("ccb/franchise/frEditor.ccbi", engine::Bindings()
                                               .selector("minusClicked", this, &FrEditor::minusClicked)
                                               .selector("plusClicked", this, &FrEditor::plusClicked)
                                               .selector("minusCntClicked", this, &FrEditor::minusCntClicked)
                                               .selector("plusCntClicked", this, &FrEditor::plusCntClicked)
                                               .selector("joinTypeClicked", this, &FrEditor::joinTypeClicked)
                                               .selector("emblemClicked", this, &FrEditor::emblemClicked)
                                               .selector("editNameClicked", this, &FrEditor::editNameClicked)
                                               .selector("confirmClicked", this, &FrEditor::confirmClicked)))
    return false;
  const FrInfo& club = ownClub();
  if (!isNew()) {
    m_room = rules::roomOfClub(club.memberCnt);
    // Both copies start out equal, so a later difference between them is the player's own doing. A
    // new club keeps the defaults from the header.
    m_club = m_known = wishesOf(club);
    label("labelTitle")->setText(tr("프랜차이즈 수정", "Editing franchise"));
    label("labelName")->setText(club.name);
  }
  m_greeting = engine::create<TextArea>(this, node("layerGreeting"), m_club.greeting,
                                        isNew() ? tr("인사말을 입력하세요.", "Enter greetings here.")
                                                : tr("인사말을 입력하세요.", "Enter greetings."));
  node("layerNewName")->setVisible(isNew());
  node("layerName")->setVisible(!isNew());
  // Officers may edit the rest, but the name is left to the CEO.
  node("layerEditName")->setVisible(!isNew() && club.role == CEO);
  drawValues();
  return true;
}

void FrEditor::drawValues() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  for (const auto& [layer, value] :
       {std::pair("layerLevel", m_club.minLevel), std::pair("layerCnt", m_club.maxCnt)}) {
    // The numbers are drawn as children of the layer, so without this each redraw would lie on top
    // of the former one.
    node(layer)->removeAllChildren();
    graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, value, node(layer));
  }
  label("labelJoinType")->setText(clubJoinTypeName(m_club.joinType));
  drawIcon2();
}

void FrEditor::drawIcon2() const {
  m_kelpmoor->qtGraphics->drawLogo(nullptr, m_club.iconBg, m_club.icon, sprite("sprIconBg2"),
                                   sprite("sprIcon2"));
}

void FrEditor::step(int& value, const rules::ClubRange& range, int by) {
  // The clamp also catches a value that is off the steps: in a range up to 50 with steps of 5, 48
  // goes to 53 and is held at 50.
  value = std::clamp(value + by * range.step, range.least, range.most);
  drawValues();
}

void FrEditor::joinTypeClicked() {
  m_club.joinType = m_club.joinType == ANYONE ? ON_REQUEST : ANYONE;
  drawValues();
}

void FrEditor::emblemClicked() {
  openPopup<ChangeLogo>(ChangeLogo::Logo{m_club.iconBg, m_club.icon},
                        engine::Callback<ChangeLogo::Logo>(this, &FrEditor::emblemChosen));
}

void FrEditor::emblemChosen(ChangeLogo::Logo logo) {
  m_club.iconBg = logo.background;
  m_club.icon = logo.emblem;
  drawIcon2();
}

void FrEditor::editNameClicked() {
  openPopup<FrChangeName>(this);
}

// The name isn't part of m_club and isn't sent by confirmClicked(); here only the label and the
// page below are brought up to date.
void FrEditor::changeName(const std::string& name) {
  label("labelName")->setText(name);
  if (m_home) m_home->changeName(name);
}

// --- Done ---

void FrEditor::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The text area keeps its own text while the player types, so the greeting is taken over only
  // now. An empty one stops both editing and founding.
  m_club.greeting = m_greeting->text();
  if (m_club.greeting.empty()) return tell(tr("인사말을 입력하세요.", "Please enter greeting."));
  if (!isNew()) return updateFranchise();
  const std::string name = QtUtil::trim(find<engine::EditBox>("editName")->text());
  if (name.empty()) return tell(tr("프랜차이즈 이름을 입력하세요.", "Please enter a franchise name."));
  createFranchise(name);
}

// What another officer has changed since the page opened stays, unless the player has changed it, too.
void FrEditor::updateFranchise() {
  askServer(m_kelpmoor->frManager->getFrInfo(ownClub().frId), this, &FrEditor::onClubKnown, Wait::ASKING);
}

void FrEditor::onClubKnown() {
  // Starts from the server's present values. If the page opened with a minimum level of 5 and
  // another officer has since made it 8, an untouched 5 leaves 8 standing, while a 6 chosen here
  // replaces it.
  FrManager::Club wished = wishesOf(*m_kelpmoor->frManager->frInfo);
  const auto change = [&](auto value) {
    if (m_club.*value != m_known.*value) wished.*value = m_club.*value;
  };
  change(&FrManager::Club::greeting);
  for (const auto value : {&FrManager::Club::minLevel, &FrManager::Club::joinType, &FrManager::Club::maxCnt})
    change(value);
  // Background and emblem go together: a change to either sends both, so the logo can't become a
  // mix of two officers' choices.
  if (m_club.iconBg != m_known.iconBg || m_club.icon != m_known.icon) {
    wished.iconBg = m_club.iconBg;
    wished.icon = m_club.icon;
  }
  askServer(m_kelpmoor->frManager->updateFranchise(wished), this, &FrEditor::onUpdateFranchiseCompleted);
}

void FrEditor::createFranchise(const std::string& name) {
  askServer(m_kelpmoor->frManager->createFranchise(name, m_club), this,
            &FrEditor::onCreateFranchiseCompleted);
}

void FrEditor::onUpdateFranchiseCompleted() {
  // The page below asks the server again and doesn't rely on the values sent from here.
  if (m_home) m_home->clubChanged();
  close();
}

void FrEditor::onCreateFranchiseCompleted() {
  close();
  openPopup<FrHome>();
}
