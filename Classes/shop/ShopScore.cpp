/*
 * Fills the popup about a floor's reputation and its guests: init sets what stays the same and
 * draws once through process, which draws again only when a number has changed.
 */
#include "shop/ShopScore.h"

#include <utility>

#include "common/Text.h"
#include "shop/MissingChairs.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool ShopScore::init(Shop* floor) {
  m_floor = floor;
  if (!read("ccb/shop/reputation_popup.ccbi")) return false;
  const bool isCafe = floor->number() == 1;
  node("labelTitle")->setVisible(!isCafe);
  node("labelTitleCafe")->setVisible(isCafe);
  node("labelDonation")->setVisible(!isCafe);
  process();
  return true;
}

// A training may end while the player reads.
void ShopScore::process() {
  // The floor is held weakly, so the popup closes once the floor is gone.
  if (!m_floor) return closeClicked();
  const int reputation = m_floor->restaurant->specialPoint(m_floor->number());
  const int online = m_floor->getGuestCnt();
  const int missing = m_floor->getNeedChairCnt();
  const std::tuple drawn(reputation, online, missing);
  // The reputation in m_drawn starts at -1, so the first call draws even when all three numbers
  // are 0.
  if (std::exchange(m_drawn, drawn) == drawn) return;
  drawPrice("sprRp", reputation);
  const int next = m_floor->getNextSpecialPoint();
  label("labelNext")
      ->setText(next == 0
                    ? tr("최대 매장 평판에 도달했습니다.", "You have reached maximum reputation points.")
                    : tr("(다음 레벨: {})", "(Next level: {})", next));
  label("labelDescription")->setVisible(next != 0);
  drawGuests(online, missing);
}

void ShopScore::drawGuests(int online, int missing) const {
  label("labelOnline")
      ->setText(tr("온라인 상태: 손님 {}명", "While you are playing: {} customer{s}", online));
  label("labelOffline")->setVisible(m_floor->sellsWhileAway());
  // Half the online guests, rounded down, less one for each missing chair: 21 online and 3 missing
  // give 7.
  label("labelOffline")
      ->setText(tr("오프라인 상태: 손님 {}명 / 1분", "While you are away: {} customer{s}/min",
                   online / 2 - missing));
  label("labelWarning")->setVisible(missing > 0);
  label("labelWarning")->setText("(" + tellMissingChairs(*m_floor, missing) + ")");
}
