/*
 * Fills one cell of the fitting room's list from a costume record: name, picture, lock, price and
 * the mark of being tried on. The room answers who is being dressed, what is owned and what is
 * tried on; the cell itself keeps only pointers to the room and the piece. A tap goes back to the
 * room through tryOn.
 */
#include "character/CostumeItemInfo.h"

#include "Kelpmoor.h"
#include "character/CharacterInfo.h"
#include "character/FittingRoom.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"

namespace {

constexpr engine::Color GREY{128, 128, 128};

}  // namespace

bool CostumeItemInfo::init(FittingRoom* room, const CostumeInfo* piece) {
  m_room = room;
  m_piece = piece;
  setSize(SIZE);
  if (!readBelow(this, "ccb/character_new/costume_item.ccbi",
                 engine::Bindings().selector("btnBackClicked", this, &CostumeItemInfo::btnBackClicked)))
    return false;
  label("labelName")->setText(piece->getName());
  drawPicture();
  node("layerLevelLock")->setVisible(isLocked());
  if (isLocked() || !room->owns(*piece)) {
    button("btnBack")->setColor(GREY);
    label("labelName")->setColor(engine::WHITE);
    label("labelExp")->setColor(engine::WHITE);
  }
  if (isLocked()) {
    // Levels count from 0, so a piece with lv 4 shows a 5.
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, piece->lv + 1,
                                       node("layerLevel"));
  }
  node("layerCost")->setVisible(!room->owns(*piece));
  if (!room->owns(*piece)) drawCost();
  drawTried();
  return true;
}

bool CostumeItemInfo::isLocked() const {
  // Reaching the level is enough: with upgradeLevel 3 a piece of lv 3 is open and one of lv 4 is
  // locked.
  return m_room->who().upgradeLevel < m_piece->lv;
}

void CostumeItemInfo::drawPicture() const {
  node("layerPicture")->addChild(m_room->makePicture(*m_piece));
}

// A piece has one price.
void CostumeItemInfo::drawCost() const {
  const CostumeInfo& piece = *m_piece;
  // Diamonds are looked at before cash and cash before gold. The next line chooses the amount in
  // the same order, so icon and number must be changed together. Without any price the cell shows
  // gold and 0.
  const char* icon = piece.diamond > 0 ? "sprDiamond" : piece.cash > 0 ? "sprCash" : "sprGold";
  node(icon)->setVisible(true);
  drawPrice(icon, piece.diamond > 0 ? piece.diamond : piece.cash > 0 ? piece.cash : piece.gold);
  label("labelExp")->setText(tr("경험치 +{}", "+{} Exp", piece.exp));
}

void CostumeItemInfo::drawTried() const {
  node("sprCheck")->setVisible(m_room->isTried(*m_piece));
}

void CostumeItemInfo::btnBackClicked(engine::Object* sender, engine::ButtonEvent event) {
  // m_tap is asked first so that it hears every event of the button, even for a locked piece or
  // when the room is gone.
  if (!m_tap.hear(sender, event) || !m_room || isLocked()) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_room->tryOn(*m_piece);
}
