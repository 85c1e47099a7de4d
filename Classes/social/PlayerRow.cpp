/*
 * Fills the part that rows about players have in common and leads to the player's restaurant on a
 * tap. A subclass calls read from its init with its own layout and buttons, and sets its further
 * texts afterwards, once the nodes exist.
 */
#include "social/PlayerRow.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "grade/GradeMark.h"
#include "shop/ShopInfoManager.h"
#include "social/PlayerPicture.h"
#include "user/UserInfo.h"

bool PlayerRow::read(std::string_view layout, UserInfo* whose, VisitFrom from, engine::Bindings bindings) {
  m_player = whose;
  m_from = from;
  // The visit button is added to the subclass's own bindings, so none of them has to name it.
  if (!ListRow::read(layout, bindings.selector("visitClicked", this, &PlayerRow::visitClicked))) return false;
  drawPlayer();
  // Nobody visits themselves.
  const bool isOwn = whose->userId == player().userId;
  node("layerVisit")->setVisible(!isOwn);
  return true;
}

void PlayerRow::drawPlayer() const {
  node("layerPicture")->addChild(engine::create<PlayerPicture>(*m_player));
  // The grade isn't stored with the player but worked out from their best score.
  const int grade = m_kelpmoor->shopInfoManager->getGrade(m_player->bestScore);
  node("layerGrade")->addChild(engine::create<GradeMark>(grade));
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, m_player->level,
                                     node("layerLevel"), {.maxWidth = 42});
  label("labelNickname")->setText(m_player->nickName);
  label("labelShopname")->setText(m_player->getShopName2());
}

void PlayerRow::highlight(engine::Color colour, std::initializer_list<const char*> texts) const {
  constexpr engine::Color darkCard{124, 81, 56};
  node("sprCard")->setColor(darkCard);
  for (const char* text : texts) label(text)->setColor(colour);
}

bool PlayerRow::isTapped(engine::Object* button, engine::ButtonEvent event) {
  // Other events of the touch end here, without a sound.
  if (!m_tap.hear(button, event)) return false;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  return true;
}

void PlayerRow::visitClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) Visit::to(m_player->userId, m_from);
}
