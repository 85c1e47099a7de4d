/*
 * Fills one row of the list of past sales missions: its number, age, dishes sold, participants and
 * stars. The summary is kept after that, since a tap on the row needs its warId to open the
 * details.
 */
#include "franchise/FrWarItemInfo.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrWarDetail.h"
#include "rules/Clubs.h"

bool FrWarItemInfo::init(FrWarSummaryInfo* war) {
  m_war = war;
  if (!read("ccb/franchise/frWarItem.ccbi",
            engine::Bindings().selector("detailClicked", this, &FrWarItemInfo::detailClicked)))
    return false;
  tellAge(label("labelEndTime"), war->endTime);
  label("labelScore")->setText(tr("판매량: {}", "Sales: {}", war->cnt));
  label("labelUser")->setText(tr("참여 회원: {}명", "Participants: {}", war->user));
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The index counts from 0, so the row with index 0 is shown as number 1.
  graphics.drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, war->index + 1,
                      node("layerNumber"));
  // The cast keeps the division from dropping the fraction, which would leave the gauge empty for
  // all but a full score.
  graphics.setGauge(sprite("sprGaugeStar"), static_cast<float>(war->star) / rules::MOST_STARS);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0,
                      itoa(war->star) + "/" + itoa(rules::MOST_STARS), node("layerStars"), 0.8F);
  return true;
}

void FrWarItemInfo::detailClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FrWarDetail>(m_war->warId);
}
