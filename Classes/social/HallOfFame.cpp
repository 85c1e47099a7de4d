/*
 * Ranks players by one score per tab, on two floors with seven and three tabs. Each tab stands for
 * an entry of FIRST_FLOOR or SECOND_FLOOR, and the entry's category is what showList is given.
 * From there shownList() gives the category back, from which ask, rowOf and listed get the
 * request, the rows and the title.
 */
#include "social/HallOfFame.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "rules/Contests.h"
#include "shop/Feature.h"
#include "user/UserInfo.h"

namespace {

using Category = NeighborItemInfo::Category;

const CafeManager& cafe() {
  return *m_kelpmoor->cafeManager;
}

// Ties a tab to its category and to the player's own score. The score is a function, so the title
// takes the value of the moment it is written. Every own score is a double, whatever its field is,
// to fit one signature.
struct Fame {
  Category category;
  double (*own)();
  const char *korean, *english;  // the title, with what the player has
};

// The index is the tab on both floors, so the first three buttons also serve the second floor,
// where btnLevel stands for best sales and btnLike for reputation.
constexpr const char* BUTTONS[] = {"btnRanking",    "btnLevel",       "btnLike",         "btnGrade",
                                   "btnReputation", "btnSocialLevel", "btnDonationLevel"};

// In the order of the tabs.
constexpr Fame FIRST_FLOOR[] = {
    {Category::RANKING_SCORE, [] { return double(player().rankingScore); }, "명예의 전당 (내 랭킹 점수 {})",
     "Hall of Fame (My ranking score {})"},
    {Category::LEVEL, [] { return double(player().level); }, "명예의 전당 (내 매장 {} 레벨)",
     "Hall of Fame (My Shop {} Level)"},
    {Category::LIKES, [] { return double(player().likeCnt); }, "명예의 전당 (내 매장 좋아요 {} 회)",
     "Hall of Fame (My Shop {} Like{s})"},
    {Category::BEST_SALES, [] { return double(player().bestScore); }, "명예의 전당 (내 최고 매출 {})",
     "Hall of Fame (My Best Sales {})"},
    {Category::REPUTATION, [] { return double(player().getSpecialPoint()); },
     "명예의 전당 (내 매장 평판 {} 점)", "Hall of Fame (My Points {} Score)"},
    {Category::SOCIAL_LEVEL, [] { return double(player().socialLevel); }, "명예의 전당 (내 매장 {} 레벨)",
     "Hall of Fame (My Social Level {})"},
    {Category::DONATION_LEVEL, [] { return player().foodBankLevel + 1.0; }, "명예의 전당 (내 매장 {} 레벨)",
     "Hall of Fame (My Donation Level {})"},
};
// Must not have more entries than there are buttons; nameTabs hides the buttons beyond its size.
constexpr Fame SECOND_FLOOR[] = {
    {Category::CAFE_RANKING_SCORE, [] { return double(cafe().rankingScore); },
     "디저트 카페 명예의 전당 (내 랭킹 점수 {})", "Hall of Fame (My ranking score {})"},
    {Category::CAFE_BEST_SALES, [] { return double(cafe().bestScore); },
     "디저트 카페 명예의 전당 (내 최고 매출 {})", "Hall of Fame (My Best Sales {})"},
    {Category::CAFE_REPUTATION, [] { return double(cafe().getSpecialPoint()); },
     "디저트 카페 명예의 전당 (내 매장 평판 {} 점)", "Hall of Fame (My Points {} Score)"},
};

// Looks through the first floor and then the second. The category must be in one of the tables,
// since the second result is used without a check; LATEST_LOGIN, for instance, is in neither.
const Fame& fameOf(int category) {
  const auto* first = std::ranges::find(FIRST_FLOOR, category, &Fame::category);
  return first != std::end(FIRST_FLOOR) ? *first
                                        : *std::ranges::find(SECOND_FLOOR, category, &Fame::category);
}

}  // namespace

const Feature& hallOfFameFeature() {
  static constexpr MenuButton buttons[] = {{"hallOfFameClicked", [] { openPopup<HallOfFame>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool HallOfFame::init() {
  if (!read("ccb/social/hallOfFame.ccbi", engine::Bindings()
                                              .selector("floorClicked", this, &HallOfFame::floorClicked)
                                              .selector("infoClicked", this, &HallOfFame::infoClicked)))
    return false;
  std::vector<engine::Button*> tabs;
  for (const char* name : BUTTONS) tabs.push_back(button(name));
  m_tabs = engine::make<Tabs>(tabs, engine::Callback<int>(this, &HallOfFame::categoryClicked));
  return true;
}

void HallOfFame::show(engine::Node* over) {
  NeighborList::show(over);
  // Opening and tapping load the same way but wait differently, which is why showTab takes the
  // kind of wait.
  showTab(0, Wait::GOING_ON);
}

void HallOfFame::categoryClicked(int tab) {
  showTab(tab, Wait::SPINNER);
}

void HallOfFame::floorClicked() {
  // Switches between 0 and 1: 1 - 0 is 1, and 1 - 1 is 0.
  m_floor = 1 - m_floor;
  nameTabs();
  // Back to tab 0, which both floors have; tab 5 would lie beyond the three entries of the second
  // floor.
  showTab(0, Wait::SPINNER);
}

void HallOfFame::infoClicked() {
  // Unpacks the prizes in their order. The last entry covers a range of places, from the 4th to
  // its lastPlace, which fills {4}.
  const auto& [first, second, third, others] = rules::CONTEST_PRIZES;
  tell(tr(
      "주간 랭킹에서 {4}등 안에 들면\n다음의 점수를 얻게 됩니다.\n\n1등 {0}점 / 2등 {1}점\n3등 {2}점 / "
      "4등~{4}등 {3}점",
      "You can get scores\nif you win the weekly ranking.\n\n1st {0} score / 2nd {1} score\n3rd {2} score / "
      "4th~{4}th {3} score",
      first.score, second.score, third.score, others.score, others.lastPlace));
}

void HallOfFame::showTab(int tab, Wait wait) {
  m_tabs->choose(tab);
  // The explanation is about the weekly ranking, and tab 0 is the ranking score on both floors.
  button("btnInfo")->setVisible(tab == 0);
  // Passes the category and not the tab, as the same tab means different lists on the two floors:
  // tab 1 is LEVEL downstairs and CAFE_BEST_SALES upstairs.
  showList((m_floor == 0 ? FIRST_FLOOR : SECOND_FLOOR)[tab].category, wait);
}

void HallOfFame::nameTabs() {
  const bool isFirst = m_floor == 0;
  // Runs from 3 to 6, the buttons that only the first floor uses.
  for (std::size_t tab = std::size(SECOND_FLOOR); tab < std::size(BUTTONS); ++tab)
    button(BUTTONS[tab])->setVisible(isFirst);
  label("labelLevel")->setText(isFirst ? tr("매장레벨", "Shop Level") : tr("매장등급", "Grade"));
  label("labelLike")->setText(isFirst ? tr("좋아요", "Like") : tr("매장평판", "Reputation\nPoints"));
  // Names the floor the button leads to, not the one in sight.
  label("labelFloor")->setText(isFirst ? tr("2층", "2nd floor") : tr("1층", "1st floor"));
}

Request* HallOfFame::ask(int which) {
  // The floor goes along with the category, so m_floor has to be switched before a list is shown.
  return m_kelpmoor->friendManager->getNeighborList(m_floor, which);
}

engine::ListCell* HallOfFame::rowOf(FriendInfo* player) {
  return engine::create<NeighborItemInfo>(player, static_cast<Category>(shownList()));
}

// The answer also tells the player's own score.
void HallOfFame::listed(int /*count*/) {
  // Runs after the list has arrived, so that the title shows the score that came with it.
  const Fame& fame = fameOf(shownList());
  label("labelTitle")->setText(tr(fame.korean, fame.english, fame.own()));
}
