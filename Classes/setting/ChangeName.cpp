/*
 * Checks a new manager name, sells it and enters it in the player's record. The name typed is kept
 * in m_newName, since the request and the completion both need it after confirmClicked has
 * returned. The record changes only once the purchase has completed.
 */
#include "setting/ChangeName.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "rules/Names.h"
#include "setting/ProfilePage.h"
#include "user/Payment.h"
#include "user/UserManager.h"

bool ChangeName::init(ProfilePage* page) {
  m_page = page;
  if (!read("ccb/setting/change_name.ccbi",
            engine::Bindings().selector("confirmClicked", this, &ChangeName::confirmClicked)))
    return false;
  find<engine::EditBox>("editName")->setText(player().nickName);
  drawPrice("sprCash", rules::PRICE_OF_NAME);
  return true;
}

void ChangeName::confirmClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Trimmed before both checks, so spaces around a name neither help it to the shortest length nor
  // make the old name pass as new.
  m_newName = QtUtil::trim(find<engine::EditBox>("editName")->text());
  if (QtUtil::utf8_strlen(m_newName) < rules::SHORTEST_NAME)
    return tell(tr("매니저 이름을 {}글자 이상 입력하세요.", "Manager name must be at least {} characters.",
                   rules::SHORTEST_NAME));
  if (m_newName == player().nickName)
    return tell(tr("새로운 매니저 이름을 입력하세요.", "Enter a new manager name."));
  buy({.price = {{rules::VIRORU, rules::PRICE_OF_NAME}},
       .question = tr("이름을 '{}'{으로}\n바꾸는데 {} 가리비가 소모됩니다.",
                      "Do you want to change your manager name to '{}'?\nIt costs {} Viroru.", m_newName,
                      rules::PRICE_OF_NAME),
       .request = [this] { return m_kelpmoor->userManager->changeName(m_newName); }},
      this, &ChangeName::onChangeNameCompleted);
}

void ChangeName::onChangeNameCompleted() {
  UserManager& user = *m_kelpmoor->userManager;
  player().nickName = m_newName;
  // The server's time, so the device's clock has no part in it.
  player().changeNameTime = user.getServerTimeSecs();
  // The page is held weakly and may be gone by now. It is told after the record has its new name.
  if (m_page) m_page->setNickname();
  close();
}
