#include "shop/ShopScore.h"

#include <algorithm>

#include "common/QtUtil.h"
#include "common/Text.h"
#include "rules/GradeTest.h"
#include "rules/Reputation.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool ShopScore::init(const Shop* floor) {
  if (!read("ccb/shop/reputation_popup.ccbi")) return false;
  const bool isCafe = floor->number() == 1;
  const int reputation = floor->restaurant->specialPoint(floor->number());
  node("labelTitle")->setVisible(!isCafe);
  node("labelTitleCafe")->setVisible(isCafe);
  node("labelDonation")->setVisible(!isCafe);
  drawPrice("sprRp", reputation);
  drawNextLevel(reputation, floor->number());

  const int online = floor->getGuestCnt();
  const int chairs = floor->getValidChairCnt();
  const int missing = online / 2 - chairs;
  label("labelOnline")->setText(tr("온라인 상태: 손님 {}명", "While you are playing: {} customers", online));
  label("labelOffline")
      ->setText(tr("오프라인 상태: 손님 {}명 / 1분", "While you are away: {} customers/min",
                   std::min(online / 2, chairs)));
  label("labelWarning")->setVisible(missing > 0);
  label("labelWarning")
      ->setText(
          tr("(사용할 수 있는 의자 {}개가 부족합니다.)", "(You need {} more available chairs.)", missing));
  return true;
}

void ShopScore::drawNextLevel(int reputation, int floor) const {
  const int level = floor == 0 ? rules::guestsFor(reputation) : rules::cafeGuests(reputation);
  const bool isHighest = level >= (floor == 0 ? rules::MOST_GUESTS : rules::CAFE_GUESTS);
  const int next =
      floor == 0 ? QtUtil::getSpecialPoint(level + 1) : rules::reputationForCafeGuests(level + 1);
  label("labelNext")
      ->setText(isHighest
                    ? tr("최대 매장 평판에 도달했습니다.", "You have reached maximum reputation points.")
                    : tr("(다음 레벨: {})", "(Next level: {})", next));
}
