/*
 * Shows the contest rankings by class, contest and week. The three choices m_tab, m_contest and
 * m_week together give the number under which NeighborList keeps a list; each change goes through
 * showContest, which shows the kept list or asks for it. The player's own class and scores come
 * first, with getWeeklyRank, because they decide the opening tab and the title.
 */
#include "social/Ranking.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/Text.h"
#include "event/Today.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "social/NeighborItemInfo.h"
#include "social/RankingHelp.h"
#include "user/UserManager.h"

namespace {

struct ClassTab {
  const char* button;
  int floor, playersClass;
  const char *korean, *english;
};
// The index is m_tab. The first three are the classes of floor 0, so a player's class can serve as
// a tab as well.
constexpr ClassTab CLASSES[] = {
    {"btnLocation1", 0, 0, "1층 초보", "1st floor newbie"},
    {"btnLocation2", 0, 1, "1층 중수", "1st floor intermediate"},
    {"btnLocation3", 0, 2, "1층 고수", "1st floor expert"},
    {"btnLocation4", 1, 1, "2층 중수", "2nd floor intermediate"},
    {"btnLocation5", 1, 2, "2층 고수", "2nd floor expert"},
};

constexpr const char* CLASS_NAMES[rules::CONTEST_CLASSES][2] = {
    {"초보", "Newbie"}, {"중수", "Intermediate"}, {"고수", "Expert"}};

struct ContestTab {
  const char* button;
  const char *korean, *english;  // what the player has reached
};
// In the order of rules::Contest, as categoryClicked casts the tab to it. The braces take the
// player's own score.
constexpr ContestTab CONTESTS[rules::CONTESTS] = {
    {"btnGrade", "(나의 등급 점수 {})", "(My Grade Score {})"},
    {"btnFood", "(나의 요리수 {}개)", "(My Food Quantity {})"},
    {"btnCleaning", "(나의 청소 횟수 {}회)", "(My Cleaning {})"},
    {"btnOrder", "(나의 포장 점수 {}점)", "(My Order Score {})"},
    {"btnPuppy", "(나의 강아지 먹이 횟수 {}회)", "(My Puppy Care {})"},
    {"btnTruck", "(나의 푸드 트럭 요리수 {}개)", "(My Truck Food Quantity {})"},
    {"btnDonation", "(나의 기부 포인트 {}점)", "(My Donation Points {})"},
};

int ownClass(int week) {
  // Keeps the result a valid index for CLASS_NAMES: a rank of -1 becomes 0.
  return std::clamp(m_kelpmoor->friendManager->weeklyRank[week], 0, rules::CONTEST_CLASSES - 1);
}

int openContests(const ClassTab& tab) {
  return rules::contestsFor(tab.floor, tab.playersClass);
}

}  // namespace

const Feature& rankingFeature() {
  static constexpr MenuButton buttons[] = {{"socialRankingClicked", [] { openPopup<Ranking>(); }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool Ranking::init() {
  if (!read("ccb/social/ranking.ccbi", engine::Bindings()
                                           .selector("moveClicked", this, &Ranking::moveClicked)
                                           .selector("infoClicked", this, &Ranking::infoClicked)))
    return false;
  std::vector<engine::Button*> classes, contests;
  for (const ClassTab& tab : CLASSES) classes.push_back(button(tab.button));
  for (const ContestTab& tab : CONTESTS) contests.push_back(button(tab.button));
  m_classes = engine::make<Tabs>(classes, engine::Callback<int>(this, &Ranking::locationClicked));
  m_contests = engine::make<Tabs>(contests, engine::Callback<int>(this, &Ranking::categoryClicked));
  showClass(ownClass(0));
  m_contests->choose(m_contest);
  return true;
}

void Ranking::show(engine::Node* over) {
  NeighborList::show(over);
  m_thisWeek = thisWeek();
  showPlayers({});
  node("labelNoList")->setVisible(false);
  // Has to follow showPlayers, which sets the title through listed. The same goes for labelNoList,
  // which an empty list turns on.
  label("labelTitle")->setText("");  // the player's class and score come with the answer
  askServer(m_kelpmoor->userManager->getWeeklyRank(), this, &Ranking::onGetWeeklyRankCompleted, Wait::ASKING);
}

void Ranking::onGetWeeklyRankCompleted() {
  locationClicked(ownClass(0));
}

void Ranking::offersChanged() {
  if (m_thisWeek == thisWeek()) return;
  // Lists are kept by 0 for this week and 1 for the previous one, so with a new week each would
  // stand for the wrong one.
  forgetLists();
  askServer(m_kelpmoor->userManager->getWeeklyRank(), this, &Ranking::onWeekBegins, Wait::UNNOTICED);
}

void Ranking::onWeekBegins() {
  m_thisWeek = thisWeek();
  showContest();
}

void Ranking::locationClicked(int tab) {
  showClass(tab);
  showContest();
}

// A contest that isn't open to that class gives way to the first.
void Ranking::showClass(int tab) {
  m_tab = tab;
  m_classes->choose(tab);
  // A count, not an index: the open contests are the first ones. With 3 open, btnGrade, btnFood
  // and btnCleaning show, and a chosen contest 5 falls back.
  const int open = openContests(CLASSES[tab]);
  for (int contest = 0; contest < rules::CONTESTS; ++contest)
    button(CONTESTS[contest].button)->setVisible(contest < open);
  if (m_contest >= open) m_contest = rules::GRADE_CONTEST;
}

void Ranking::categoryClicked(int tab) {
  m_contest = static_cast<rules::Contest>(tab);
  showContest();
}

void Ranking::moveClicked() {
  // Swaps 0, this week, and 1, the previous one.
  m_week = 1 - m_week;
  showContest();
}

void Ranking::infoClicked() {
  openPopup<RankingHelp>(CLASSES[m_tab].floor);
}

void Ranking::showContest() {
  // Needed after a change of class too, since showClass may have replaced the contest.
  m_contests->choose(m_contest);
  // Names the week that the button leads to, not the one in view.
  label("labelMove")->setText(m_week == 0 ? tr("지난주", "Previous Week") : tr("이번주", "This Week"));
  // A different number for each choice. With 2 weeks and 7 contests, tab 1, week 1 and contest 2
  // give (1 * 2 + 1) * 7 + 2 = 23.
  showList((m_tab * FriendManager::WEEKS + m_week) * rules::CONTESTS + m_contest);
}

Request* Ranking::ask(int /*which*/) {
  const auto& [button, floor, playersClass, korean, english] = CLASSES[m_tab];
  // The number can be ignored: it was made from these same fields, which still hold the choice.
  return m_kelpmoor->friendManager->getRankingList(floor, m_contest, m_week, playersClass);
}

engine::ListCell* Ranking::rowOf(FriendInfo* player) {
  return engine::create<NeighborItemInfo>(player, m_contest);
}

void Ranking::listed(int /*count*/) {
  setTitle();
}

void Ranking::setTitle() {
  const FriendManager& friends = *m_kelpmoor->friendManager;
  const ClassTab& shown = CLASSES[m_tab];
  // The class of the week in view, which may differ from the one in the other week.
  const auto [korean, english] = CLASS_NAMES[ownClass(m_week)];
  // The rows go by floor, then week: with 2 weeks, floor 1 and week 0 are row 2. The score is for
  // the floor in view, even if the player's class is another.
  const double own = friends.weekly[shown.floor * FriendManager::WEEKS + m_week][m_contest];
  label("labelTitle")
      ->setText(
          tr("{}님은 {}입니다.\n", "You are at the {1} level.\n", player().nickName, tr(korean, english)) +
          tr(shown.korean, shown.english) +
          (m_week == 0 ? tr(" 이번주 랭킹", " this week ranking")
                       : tr(" 지난주 랭킹", " previous week ranking")) +
          tr(CONTESTS[m_contest].korean, CONTESTS[m_contest].english, own));
}
