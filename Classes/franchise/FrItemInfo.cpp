/*
 * Lays out one row of a club list: icon, name, a line of facts, the place, and either the level
 * with its gauge, the score, or neither. The row holds on to the club's record, and a tap on its
 * detail button opens the club's page by the id found there.
 */
#include "franchise/FrItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrClub.h"
#include "rules/Clubs.h"

bool FrItemInfo::init(FrInfo* club, int place, Shows shows) {
  m_club = club;
  if (!read("ccb/franchise/frItem.ccbi",
            engine::Bindings().selector("detailClicked", this, &FrItemInfo::detailClicked)))
    return false;
  club->drawIcon(sprite("sprIconBg"), sprite("sprIcon"));
  label("labelTop")->setText(club->name);
  label("labelBottom")
      ->setText(tr("레벨: {}     멤버: {}/{}     가입 유형: {}",
                   "Level: {}     Member: {}/{}     Join type: {}", club->level, club->memberCnt,
                   club->maxCnt, clubJoinTypeName(club->joinType)));
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, place, node("layerNumber"),
                      QtGraphics::NumberFormat{.scale = 0.9F, .maxWidth = 64});
  // Both layers are set in every case, so NOTHING_ELSE hides the two of them whatever the layout
  // has visible.
  node("layerLevel")->setVisible(shows == LEVEL);
  node("layerScore")->setVisible(shows == SCORE);
  if (shows == LEVEL) {
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, club->level,
                        node("layerLevelNumber"));
    // The casts keep the fraction: 50 of 200 gives 0.25, where a division of whole numbers would
    // give 0.
    graphics.setGauge(sprite("sprExpGauge"),
                      static_cast<float>(club->exp) / static_cast<float>(rules::expOfClubLevel(club->level)));
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, club->exp, node("layerExp"), 0.8F);
  }
  if (shows == SCORE)
    graphics.drawNumber(NumberType::WHITE, engine::Align::Right, 0, 0, club->score, node("layerScore"));
  return true;
}

void FrItemInfo::detailClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrClub>(m_club->frId);
}
