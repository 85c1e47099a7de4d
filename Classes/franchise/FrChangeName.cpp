/*
 * Sells the club a new name for gold. The typed name is trimmed and checked here, then goes into
 * the purchase as part of the server request; once that completes, the player's club record and
 * the open editor take it over and the popup closes.
 */
#include "franchise/FrChangeName.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "franchise/FrEditor.h"
#include "rules/Clubs.h"
#include "user/Payment.h"
#include "user/UserManager.h"

bool FrChangeName::init(FrEditor* editor) {
  m_editor = editor;
  if (!read("ccb/franchise/fr_change_name.ccbi",
            engine::Bindings().selector("confirmClicked", this, &FrChangeName::confirmClicked)))
    return false;
  find<engine::EditBox>("editName")->setText(m_kelpmoor->userManager->frInfo->name);
  drawPrice("sprGold", rules::CLUB_RENAME_PRICE);
  return true;
}

void FrChangeName::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_newName = QtUtil::trim(find<engine::EditBox>("editName")->text());
  if (m_newName.empty()) return tell(tr("프랜차이즈 이름을 입력하세요.", "Please enter a franchise name."));
  if (m_newName == m_kelpmoor->userManager->frInfo->name)
    return tell(tr("새로운 프랜차이즈 이름을 입력하세요.", "Enter a new franchise name."));
  // The request holds its own copy of the name, so it doesn't depend on this popup when it runs.
  // m_newName keeps the same text for onFrChangeNameCompleted().
  buy({.price = {{rules::GOLD, rules::CLUB_RENAME_PRICE}},
       .question = tr("이름을 '{}'{으로}\n바꾸는데 {} 골드가 소모됩니다.",
                      "Do you want to change your franchise name to '{}'?\nIt costs {} Gold.", m_newName,
                      rules::CLUB_RENAME_PRICE),
       .request = [name = m_newName] { return m_kelpmoor->frManager->changeName(name); }},
      this, &FrChangeName::onFrChangeNameCompleted);
}

void FrChangeName::onFrChangeNameCompleted() {
  m_kelpmoor->userManager->frInfo->name = m_newName;
  // The editor is held weakly and may be gone when the answer comes.
  if (m_editor) m_editor->changeName(m_newName);
  close();
}
