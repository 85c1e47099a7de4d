#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "franchise/FrChangeName.h"
#include "franchise/FrChangeRole.h"
#include "franchise/FrEditor.h"
#include "franchise/FrHome.h"
#include "franchise/FrMail.h"
#include "franchise/FrManager.h"
#include "franchise/FrNotes.h"
#include "franchise/FrRanking.h"
#include "franchise/FrRequests.h"
#include "franchise/FrSearch.h"
#include "network/QtHttpQueue.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

constexpr const char* NAMES[] = {"Mina", "요리왕 지훈이네 막내딸", "Bartholomew"};
constexpr const char* CLUBS[] = {"황금 국자", "The Great Golden Spoon Inc", "Soup"};
constexpr const char* GREETING =
    "Everybody is welcome who cooks each day and says hello!\n매일 요리하고 인사하는 분이면 누구나 "
    "환영합니다.";

UserManager& users() {
  return *m_kelpmoor->userManager;
}

FrManager& server() {
  return *m_kelpmoor->frManager;
}

// Instead of what the server would answer.
void forgetRequests() {
  engine::host().http().reset();
  QtHttpQueue::getInstance()->Init();
}

engine::Ref<FrInfo> makeClub(int number) {
  engine::Ref<FrInfo> club = engine::make<FrInfo>();
  club->frId = number + 1;
  club->name = CLUBS[number % std::size(CLUBS)];
  club->level = 3 + 3 * number % 10;
  club->exp = 150;
  club->greeting = GREETING;
  club->iconBg = club->icon = 7 * number;
  club->minLevel = 20 + 40 * number % 90;
  club->ceoNickname = NAMES[number % std::size(NAMES)];
  club->memberCnt = 12;
  club->joinType = number % 2;
  club->rank = number + 1;
  club->score = 1234567;
  return club;
}

engine::Ref<FrUserInfo> makeMember(int number) {
  engine::Ref<FrUserInfo> member = engine::make<FrUserInfo>();
  member->userId = number == 1 ? users().userInfo->userId : 1000 + number;
  member->nickName = NAMES[number % std::size(NAMES)];
  member->shopNumber = 1234567 * (number + 1);
  member->level = 20 + 45 * number;
  member->iconBg = member->icon = number;
  member->bestScore = 20000 * number * number;
  member->frId = 1;
  member->role = number == 1 ? CEO : number % 2;
  member->index = number;
  return member;
}

// The player leads the first club.
void joinClub() {
  const engine::Ref<FrInfo> club = makeClub(0);
  club->copy(users().frInfo);
  users().frInfo->role = CEO;
  users().frInfo->requestCnt = 2;
  users().frInfo->mailCnt = 1;
  server().frInfo = club;
  club->role = CEO;
  club->requestCnt = 2;
  server().userList.clear();
  for (int i = 0; i < 6; ++i) server().userList.push_back(makeMember(i));
}

FrHome* openHome() {
  joinClub();
  auto* home = openPopup<FrHome>();
  forgetRequests();
  home->showAnswer();
  return home;
}

void openOther() {
  joinClub();
  users().frInfo = engine::make<FrInfo>();
  auto* club = openPopup<FrClub>(1);
  forgetRequests();
  server().frInfo->frStatus = FrInfo::CAN_APPLY;
  club->showAnswer();
}

FrNotes* openNotes() {
  joinClub();
  auto* board = openPopup<FrNotes>();
  forgetRequests();
  server().mailList.clear();
  for (int i = 0; i < 4; ++i) {
    const auto& note = server().mailList.emplace_back(engine::make<FrMailInfo>());
    note->mailId = 9 - i;
    note->userId = i == 0 ? users().userInfo->userId : 1000;
    note->role = i == 0 ? CEO : CO_CEO;
    note->nickname = NAMES[i % std::size(NAMES)];
    note->message = i == 1 ? "Soup!" : std::string(GREETING) + "\n" + GREETING;
    note->minute = 900 * i;
  }
  board->showAnswer();
  return board;
}

void openRanking(int tab) {
  joinClub();
  auto* ranking = openPopup<FrRanking>();
  forgetRequests();
  ranking->tabPressed(tab);
  forgetRequests();
  server().rankingList.clear();
  for (int i = 0; i < 3; ++i) server().rankingList.push_back(makeClub(i));
  ranking->showAnswer();
}

void openSearch() {
  auto* search = openPopup<FrSearch>();
  forgetRequests();
  server().frList.clear();
  for (int i = 0; i < 5; ++i) server().frList.push_back(makeClub(i));
  search->showAnswer();
}

const Screens CLUB(
    Screens::RESTAURANT,
    {
        {"Club", [] { openHome(); }},
        {"Club, somebody else's", openOther},
        {"Club, requests",
         [] {
           joinClub();
           server().requestList = server().userList;
           openPopup<FrRequests>(nullptr);
         }},
        {"Club, role of a member", [] { openHome(), openPopup<FrChangeRole>(*makeMember(0)); }},
        {"Club, role of a Co-CEO", [] { openHome(), openPopup<FrChangeRole>(*makeMember(3)); }},
        {"Club, a new one", [] { openPopup<FrEditor>(); }},
        {"Club, changed", [] { openPopup<FrEditor>(openHome()); }},
        {"Club, another name", [] { openHome(), openPopup<FrChangeName>(nullptr); }},
        {"Club, notes", [] { openNotes(); }},
        {"Club, a new note", [] { openPopup<FrMail>(openNotes(), nullptr); }},
        {"Clubs, found", openSearch},
        {"Clubs, ranking by level", [] { openRanking(0); }},
        {"Clubs, ranking of a mission", [] { openRanking(1); }},
    });

}  // namespace
