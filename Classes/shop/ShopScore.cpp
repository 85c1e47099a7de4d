#include "shop/ShopScore.h"

#include "common/Text.h"
#include "shop/MissingChairs.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

bool ShopScore::init(const Shop* floor) {
  if (!read("ccb/shop/reputation_popup.ccbi")) return false;
  const bool isCafe = floor->number() == 1;
  node("labelTitle")->setVisible(!isCafe);
  node("labelTitleCafe")->setVisible(isCafe);
  node("labelDonation")->setVisible(!isCafe);
  drawPrice("sprRp", floor->restaurant->specialPoint(floor->number()));
  const int next = floor->getNextSpecialPoint();
  label("labelNext")
      ->setText(next == 0
                    ? tr("최대 매장 평판에 도달했습니다.", "You have reached maximum reputation points.")
                    : tr("(다음 레벨: {})", "(Next level: {})", next));

  label("labelDescription")->setVisible(next != 0);

  const int online = floor->getGuestCnt();
  const int missing = floor->getNeedChairCnt();
  label("labelOnline")
      ->setText(tr("온라인 상태: 손님 {}명", "While you are playing: {} customer{s}", online));
  label("labelOffline")
      ->setText(tr("오프라인 상태: 손님 {}명 / 1분", "While you are away: {} customer{s}/min",
                   online / 2 - missing));
  label("labelWarning")->setVisible(missing > 0);
  label("labelWarning")->setText("(" + tellMissingChairs(*floor, missing) + ")");
  return true;
}
