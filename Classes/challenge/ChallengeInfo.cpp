/*
 * Turns the numeric types of missions and rewards into the words and pictures on their cards. A
 * mission finds its text by its position in MISSIONS, a reward by a search for its type in
 * REWARDS. Both lookups give null for a type without a row, and the text methods then return an
 * empty string.
 */
#include "challenge/ChallengeInfo.h"

#include <algorithm>
#include <iterator>

#include "common/QtUtil.h"
#include "common/Text.h"
#include "user/GoodInfo.h"

namespace {

// A row has no type of its own: its position gives it, counted from FIRST_TYPE, so the third row
// is type 12. A row put in between would shift the types of all rows after it. The first pair is
// the title, the second the task, with {} for the count.
struct MissionText {
  const char *korean, *english;
  const char *koreanTask, *englishTask;
};

// By their types, from the first one on.
constexpr int FIRST_TYPE = 10;
// clang-format off
constexpr MissionText MISSIONS[] = {
    {"1층 요리", "Restaurant Cooking", "1층에서 아무 요리나 {}번 만드세요.", "Cook any food {} time{s} in the restaurant."},
    {"1층 테이크아웃 손님", "Takeout Customers", "테이크 아웃 손님 {}명에게 요리 판매를 완료하세요.", "Serve takeout customers {} time{s} on the 1st floor."},
    {"오토바이 배달", "Bike Delivery", "오토바이 배달 {}번을 완료하세요.", "Complete bike deliveries {} time{s}."},
    {"소셜 요리 판매", "Social Food", "소셜 요리를 {}개 판매하세요.", "Sell {} social food{s}."},
    {"2층 테이크아웃 손님", "Takeout Customers", "테이크 아웃 손님 {}명에게 요리 판매를 완료하세요.", "Serve takeout customers {} time{s} on the 2nd floor."},
    {"1층 청소", "Restaurant Cleaning", "1층에서 청소를 {}번 하세요.", "Clean the restaurant {} time{s}."},
    {"뽑기", "Lottery Machine", "뽑기를 {}번 하세요.", "Draw the lottery {} time{s}."},
    {"푸드 트럭", "Food Truck", "푸드 트럭 요리를 {}개 판매하세요.", "Sell {} food truck food{s}."},
    {"아기 고래", "Baby Whale", "아기 고래에게 요리를 {}번 주세요.", "Feed the baby whale {} time{s}."},
    {"전기차 배달", "Electric Car Delivery", "전기차 배달을 {}번 완료하세요.", "Complete electric car deliveries {} time{s}."},
    {"길거리 펫", "Street Pet", "길거리 펫에게 먹이를 {}번 주세요.", "Feed street pets {} time{s}."},
    {"친구 매장 팁", "Friend Tip", "친구 매장에서 팁을 {}번 주세요.", "Give tip to your friends' restaurant {} time{s}."},
    {"보트 주문", "Boat Order", "보트 주문을 {}번 완료하세요.", "Complete boat orders {} time{s}."},
    {"드론 배달", "Drone Delivery", "드론 배달을 {}번 완료하세요.", "Complete drone deliveries {} time{s}."},
    {"2층 요리", "Cafe Cooking", "2층에서 아무 요리나 {}번 만드세요.", "Cook any food {} time{s} in the dessert cafe."},
    {"좋아요", "I like my friends.", "친구 매장에서 좋아요를 {}번 누르세요.", "Tap Like button {} time{s} at your friends' shop."},
    {"일일 퀘스트", "Daily Quest", "일일 퀘스트 {} 개를 완료하세요.", "Complete daily quest {} time{s}."},
    {"프랜차이즈 미션", "Franchise Mission", "프랜차이즈 미션을 {}번 완료하세요.", "Complete franchise missions {} time{s}."},
    {"푸드 뱅크", "Food Bank", "푸드 뱅크에서 요리를 {}번 기부하세요.", "Donate food {} time{s} at the Food Bank."},
    {"2층 청소", "Cafe Cleaning", "2층에서 청소를 {}번 하세요.", "Clean the dessert cafe {} time{s}."},
};

// Here each row names its type, so the order is free, but a type should stand only once because
// the search stops at the first match.
struct RewardText {
  int type;
  const char *korean, *english;
};

// SEASON_SKIN has no row, so getReward returns an empty string for it.
constexpr RewardText REWARDS[] = {
    {0, "골드: {}", "Gold: {}"},
    {1, "뽑기 티켓: {}", "Lottery Ticket: {}"},
    {2, "요리의 달인 쿠폰: {}", "Cooking Mastery Coupon:\n{}"},
    {3, "가리비: {}", "Viroru: {}"},
    {4, "보석: {}", "Diamond: {}"},
    {SEASON_SHELF, "식재료 상점 최대 재고: +{}", "Food Store Max Stock: +{}"},
    {SEASON_TIP, "1층 손님 팁 증가: {}%", "Restaurant Customers\nTip Increase: {}%"},
    {7, "부품 교환 스크롤: {}", "Part Exchange Scroll: {}"},
    {SEASON_COOKING, "1층 요리사 요리 재료비\n{}% 감소", "Restaurant Cooking Cost:\n{}% Off"},
    {9, "요리 즉시 완료 포션: {}", "Cooking Finish Potion: {}"},
    {10, "업그레이드 즉시 완료 책: {}", "Upgrade Finish Book: {}"},
};
// clang-format on

const MissionText* textOf(const ChallengeItemInfo& mission) {
  // The twenty rows cover types 10 to 29. Type 12 gives row 2; type 9 gives -1 and type 30 gives
  // 20, both outside the table and therefore null.
  const int row = mission.type - FIRST_TYPE;
  return row >= 0 && row < std::ssize(MISSIONS) ? &MISSIONS[row] : nullptr;
}

const RewardText* textOf(const ChallengeRewardInfo& reward) {
  // The search compares the type field alone and ends at std::end when nothing fits, which must
  // not be followed as a row.
  const auto* found = std::ranges::find(REWARDS, reward.type, &RewardText::type);
  return found == std::end(REWARDS) ? nullptr : found;
}

}  // namespace

std::string ChallengeItemInfo::getType() const {
  const MissionText* text = textOf(*this);
  return text ? tr(text->korean, text->english) : "";
}

std::string ChallengeItemInfo::getDescription() const {
  const MissionText* text = textOf(*this);
  // The number put in is the target, not the progress: a mission of type 12 with cnt 5 and myCnt 2
  // asks for 5 deliveries.
  return text ? tr(text->koreanTask, text->englishTask, itoa(cnt)) : "";
}

std::string ChallengeItemInfo::getPicture() const {
  // The file is named after the type, such as challenge/mission_12.png. The text row decides
  // whether there is a picture at all, so a new type needs both.
  return textOf(*this) ? "challenge/mission_" + itoa(type) + ".png" : "";
}

std::string ChallengeRewardInfo::getReward() const {
  const RewardText* text = textOf(*this);
  return text ? tr(text->korean, text->english, amount) : "";
}

std::string ChallengeRewardInfo::getPicture() const {
  // A good brings its own picture. Everything else is named after its type, so SEASON_SHELF gives
  // challenge/reward_5.png; unlike with missions, a type without a text row gets a file name, too.
  const rules::Good good = getGood();
  return good == rules::NOTHING ? "challenge/reward_" + itoa(type) + ".png" : pictureOf(good);
}

rules::Good ChallengeRewardInfo::getGood() const {
  return rules::goodOf(&rules::GoodNames::season, type);
}

// These have to be the same types that ChallengeManager::raiseBoost handles.
// ChallengeManager::isClaimable asks here to hold them back once the season is over.
bool ChallengeRewardInfo::isAdvantage() const {
  return type == SEASON_SHELF || type == SEASON_TIP || type == SEASON_COOKING;
}
