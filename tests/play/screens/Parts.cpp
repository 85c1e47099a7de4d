#include "parts/BuyParts.h"
#include "parts/PartsPopup.h"
#include "tests/play/screens/Screens.h"

namespace {

constexpr Words CHIPS[] = {{"IC 칩", "IC Chip"}, {"드라이버", "Driver"}, {"설계도", "Blueprint"}};

const PartTrade& chips(bool isUseful) {
  static PartTrade trade{
      .first = rules::PANTRY_PART,
      .names = CHIPS,
      .forDiamonds = true,
      .offer = {"식재료 저장고 부품을 구매하시겠어요?", "Buy a pantry part?"},
      .collected = {"식재료 저장고 부품 수집 완료", "Pantry parts collection completed."},
      .finished = {"식재료 저장고 업그레이드 완료", "Pantry Upgrade Completed."},
      .forViroru = "Buy 1 {}\nwith {} Viroru?",
      .forDiamond = "Buy 1 {}\nwith {} Diamond?",
      .isUseful = nullptr,
      .isFinished = [] { return false; },
      .buyOne = nullptr,
  };
  trade.isUseful = isUseful ? +[](int) { return true; } : +[](int) { return false; };
  return trade;
}

void openMissing() {
  openPopup<PartsPopup>(
      chips(true), MissingParts{.needed = 5, .title = "식재료 저장고 부품이 필요합니다.", .forViroru = {}},
      engine::Callback<>());
}

const Screens PARTS(Screens::RESTAURANT,
                    {
                        {"PartsPopup", openMissing},
                        {"BuyParts", [] { openPopup<BuyParts>(chips(true), 1, engine::Callback<>()); }},
                        {"BuyParts, all there",
                         [] { openPopup<BuyParts>(chips(false), 1, engine::Callback<>()); }},
                        {"BuyPartsCompleted", [] { openPopup<BuyPartsCompleted>(chips(true), 2); }},
                    });

}  // namespace
