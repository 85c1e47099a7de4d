/*
 * Turns achievement numbers and counts into the words that the player reads. goalOf looks up the
 * sentence of an achievement and fills in the target through countText, which knows that sizes and
 * grades aren't plain numbers. progressText goes through countText too, except for the size of a
 * floor, which it takes from the shop that is shown. Nothing is kept between calls: the texts are
 * built from the table, the shop and the grades.
 */
#include "achievement/AchievementGoals.h"

#include <algorithm>
#include <iterator>

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "shop/CatalogueRecords.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

namespace {

// The texts of one achievement. The {} takes the count as ready text. Marks such as {s} and {으로}
// stay in the sentence for tr to settle, since goalOf hands it just the two sentences and the
// count.
struct Goal {
  int achievement;
  const char* korean;
  const char* english;
  // Null in rows that leave it out, and these use the usual sentence for 1 as well. The sales
  // mission sets it, with a text that has no {}, so the count isn't shown there.
  const char* once = nullptr;  // English for a single one, where that differs
};

// clang-format off
constexpr Goal GOALS[] = {
    {ACHIEVEMENT_COOKING,          "요리를 {}번 만드세요.(트럭/소셜 요리 제외)",    "Cook any food {} time{s}.(excluding truck/social foods)"},
    {ACHIEVEMENT_TREASURE,         "내 매장에 있는 쓰레기를 {}번 치우세요.",        "Clean up the trash {} time{s}."},
    {ACHIEVEMENT_TOGO,             "테이크아웃 손님을 {}번 서빙하세요.",            "Serve takeout customers {} time{s}."},
    {ACHIEVEMENT_SIZE,             "매장을 {}{으로} 확장하세요.",                   "Expand your shop to {}."},
    {ACHIEVEMENT_GRADE,            "{} 등급을 달성하세요.",                         "Get {} grade on the 1st floor."},
    {ACHIEVEMENT_LOTTERY,          "뽑기를 {}번 하세요.",                           "Draw lottery {} time{s}."},
    {ACHIEVEMENT_RECIPES,          "{}개의 요리를 오픈하세요.(트럭/소셜 요리 제외)", "Open {} food{s}.(excluding truck/social foods)"},
    {ACHIEVEMENT_BIKE,             "오토바이 배달을 {}번 완료하세요.",              "Complete the bike delivery {} time{s}."},
    {ACHIEVEMENT_BOAT,             "보트 선적을 {}번 완료하세요.",                  "Complete the boat order {} time{s}."},
    {ACHIEVEMENT_FRIEND_TIP,       "친구매장에서 팁을 {}번 주세요.",               "Give tips to your friends' shops {} time{s}."},
    {ACHIEVEMENT_LIKES,            "친구들로부터 좋아요를 {}번 받으세요.",          "Get {} Like{s} from friends."},
    {ACHIEVEMENT_QUEST,            "일일 퀘스트를 {}번 완료하세요.",                "Complete the daily quest {} time{s}."},
    {ACHIEVEMENT_MASTERED,         "{}개의 요리를 마스터하세요.(트럭/소셜 요리 제외)",
                                   "Master {} food{s}.(excluding truck/social foods)"},
    {ACHIEVEMENT_SOCIAL_COOKING,   "소셜 요리를 {}개 판매하세요.",                  "Sell {} social food{s}."},
    {ACHIEVEMENT_STREET_PET,       "길거리 동물들에게 먹이를 {}번 주세요.",         "Feed the street pets {} time{s}."},
    {ACHIEVEMENT_REPUTATION,       "{}포인트를 달성하세요.",                        "Reach {} reputation point{s} on the 1st floor."},
    {ACHIEVEMENT_TRUCK,            "푸드 트럭 요리를 {}개 판매하세요.",             "Sell {} street(truck) food{s}."},
    {ACHIEVEMENT_CLUB_MISSION,     "프랜차이즈 미션을 {}번 성공하세요.",            "Succeed franchise missions {} time{s}."},
    {ACHIEVEMENT_DRONE,            "드론 주문을 {}번 완료하세요.",                  "Complete the drone order {} time{s}."},
    {ACHIEVEMENT_CAFE_COOKING,     "요리를 {}번 만드세요.",                         "Cook any food {} time{s}."},
    {ACHIEVEMENT_CAFE_TREASURE,    "내 매장에 있는 쓰레기를 {}번 치우세요.",        "Clean up the trash {} time{s}."},
    {ACHIEVEMENT_CAFE_SIZE,        "매장을 {}{으로} 확장하세요.",                   "Expand your shop to {}."},
    {ACHIEVEMENT_CAFE_GRADE,       "{} 등급을 달성하세요.",                         "Get {} grade."},
    {ACHIEVEMENT_CAFE_RECIPES,     "{}개의 요리를 오픈하세요.",                     "Open {} food{s}."},
    {ACHIEVEMENT_CAFE_MASTERED,    "{}개의 요리를 마스터하세요.",                   "Master {} food{s}."},
    {ACHIEVEMENT_CAFE_REPUTATION,  "매장 평판 {}포인트를 달성하세요.",              "Reach {} reputation point{s}."},
    {ACHIEVEMENT_CAFE_TOGO,        "테이크아웃 손님을 {}번 서빙하세요.",            "Serve takeout customers {} time{s}."},
    {ACHIEVEMENT_CAR,              "전기차 배달을 {}번 완료하세요.",                "Complete the electric car delivery {} time{s}."},
    {ACHIEVEMENT_SEASONAL_RECIPES, "이벤트 레시피를 {}개 오픈하세요.",              "Open {} event recipe{s}."},
    {ACHIEVEMENT_PANTRY,           "식재료 저장고 {}레벨을 달성하세요.",            "Reach the pantry level {}."},
    {ACHIEVEMENT_FOOD_BANK,        "푸드 뱅크 {}레벨을 달성하세요.",                "Reach the food bank level {}."},
    {ACHIEVEMENT_SALES_MISSION,    "프랜차이즈 요리 판매 미션 보상을 {}번 받으세요.",
                                   "Get Franchise sales mission reward {} time{s}.", "Get Franchise sales mission reward."},
    {ACHIEVEMENT_MASTER_RECIPES,   "장인 요리를 {}개 오픈하세요.",                  "Open {} Master's recipe{s}."},
    {ACHIEVEMENT_SEASON_POINTS,    "챌린지 포인트 {}점을 달성하세요.",              "Earn {} point{s} in Challenge."},
};
// clang-format on

std::string sizeText(int columns, int rows) {
  return std::to_string(columns) + "x" + std::to_string(rows);
}

}  // namespace

// For these two countText gives the name of a grade, not digits. Code that draws with digit images
// has to ask here first.
bool countsGrades(int achievement) {
  return achievement == ACHIEVEMENT_GRADE || achievement == ACHIEVEMENT_CAFE_GRADE;
}

// Gives an empty text for an achievement without a row in the table. A size target of 24 goes in
// as "12x12", which makes "Expand your shop to 12x12."
std::string goalOf(const AchievementInfo& info, int target) {
  // Found by number and not by position: the numbers skip 19, so from there on a row's place in
  // the table differs from its number.
  const auto* goal = std::ranges::find(GOALS, info.no, &Goal::achievement);
  if (goal == std::end(GOALS)) return "";
  // A target of 1 takes the single form where the row has one; a target of 5 takes the usual
  // sentence in any case.
  const char* english = target == 1 && goal->once ? goal->once : goal->english;
  return tr(goal->korean, english, countText(info.no, target));
}

std::string countText(int achievement, int count) {
  if (countsGrades(achievement)) {
    // For these the count is the number of a grade. One without a GradeInfo gives an empty text.
    const GradeInfo* grade = m_kelpmoor->shopInfoManager->getGradeInfo(count);
    return grade ? grade->getName() : "";
  }
  // Both sides are counted.
  if (achievement == ACHIEVEMENT_SIZE || achievement == ACHIEVEMENT_CAFE_SIZE)
    return sizeText(count / 2, count / 2);
  return QtUtil::getDecimalFormat(count);
}

// The count of a size is both sides together, and countText halves it. That suits square targets,
// but a floor of 12 by 14 counts 26 and would read "13x13", so the real sides are taken from the
// shop instead.
std::string progressText(int achievement, int count) {
  const Shop* shop = m_kelpmoor->getShop();
  // The cafe is reached through the shop, so the shop is checked first. If there is no shop, or
  // cafe() gives null, the last line falls back on countText.
  if (achievement == ACHIEVEMENT_CAFE_SIZE && shop) shop = shop->cafe();
  const bool isSize = achievement == ACHIEVEMENT_SIZE || achievement == ACHIEVEMENT_CAFE_SIZE;
  return isSize && shop ? sizeText(shop->sizeH, shop->sizeV) : countText(achievement, count);
}
