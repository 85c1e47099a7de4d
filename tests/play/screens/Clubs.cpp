/*
 * Shows the club screens with made-up clubs, members, notes, missions and sales instead of a
 * server's answers. Most helpers follow one path: joinClub() fills the managers, a popup opens,
 * forgetRequests() drops what it asked for, the lists are filled and showAnswer() draws them. The
 * data lies in managers shared by the whole game, so lists are mostly cleared before they are
 * filled. The sales missions' data is written before their popup opens instead.
 */
#include "Kelpmoor.h"
#include "common/Age.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "franchise/FrChangeName.h"
#include "franchise/FrChangeRole.h"
#include "franchise/FrChat.h"
#include "franchise/FrChatItemPopup.h"
#include "franchise/FrEditor.h"
#include "franchise/FrHome.h"
#include "franchise/FrMail.h"
#include "franchise/FrManager.h"
#include "franchise/FrMissionDetail.h"
#include "franchise/FrMissionManager.h"
#include "franchise/FrMissionSetting.h"
#include "franchise/FrMissionStart.h"
#include "franchise/FrMissions.h"
#include "franchise/FrNotes.h"
#include "franchise/FrRanking.h"
#include "franchise/FrRequests.h"
#include "franchise/FrSearch.h"
#include "franchise/FrWar.h"
#include "franchise/FrWarDetail.h"
#include "franchise/FrWarList.h"
#include "franchise/FrWarStart.h"
#include "network/QtHttpQueue.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

// Three names, and makeClub(), makeMember() and openNotes() wrap their numbers around them. sell()
// uses its index as it is, so it must not have more than three sellers.
constexpr const char* NAMES[] = {"Mina", "요리왕 지훈이네 막내딸", "Bartholomew"};
constexpr const char* CLUBS[] = {"황금 국자", "The Great Golden Spoon Inc", "Soup"};
constexpr const char* GREETING =
    "Everybody is welcome who cooks each day and says hello!\n매일 요리하고 인사하는 분이면 누구나 "
    "환영합니다.\n\nMina";

UserManager& users() {
  return *m_kelpmoor->userManager;
}

FrManager& server() {
  return *m_kelpmoor->frManager;
}

// Instead of what the server would answer.
void forgetRequests() {
  // Has to run after a popup was opened or a tab clicked, as these may ask the server, and before
  // the lists are filled. Otherwise a late answer could replace the made-up data. The queue is set
  // up again because the requests it waited for are gone.
  engine::host().http().reset();
  QtHttpQueue::getInstance()->Init();
}

// The numbers vary with the club but are the same on each run. The product is taken before the
// remainder: club 4 has level 3 + 12 % 10 = 5 and asks for level 20 + 160 % 90 = 90. The id is
// number + 1, so the first club has id 1.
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

// Number 1 is the player, with the real userId and the role of CEO. The others get ids from 1000
// on and role 0 or 1 for an even or odd number. frId 1 is the id that makeClub(0) gives, so they
// belong to the player's club.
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
  // The user manager keeps its own FrInfo, apart from the one given to the club manager below.
  // That is why the role and the requests are written to both, and after the copy, which could
  // overwrite them.
  club->copy(users().frInfo);
  users().frInfo->role = CEO;
  users().frInfo->requestCnt = 2;
  users().frInfo->mailCnt = 1;
  server().frInfo = club;
  club->role = CEO;
  club->requestCnt = 2;
  // Cleared first, since screens may be opened one after the other and the members would pile up.
  // Of the six, the second is the player.
  server().userList.clear();
  for (int i = 0; i < 6; ++i) server().userList.push_back(makeMember(i));
}

// Returns the popup so that an editor can be opened on top of it. The club must be joined before
// FrHome is made.
FrHome* openHome() {
  joinClub();
  auto* home = openPopup<FrHome>();
  forgetRequests();
  home->showAnswer();
  return home;
}

void openOther() {
  joinClub();
  // joinClub() was needed for the club manager's data alone. A blank FrInfo then takes the player
  // out of the club, so that club 1 is somebody else's.
  users().frInfo = engine::make<FrInfo>();
  auto* club = openPopup<FrClub>(1);
  forgetRequests();
  // Set after the popup is open and its requests are dropped, but before showAnswer(), so that the
  // popup draws a club one can apply to.
  server().frInfo->frStatus = FrInfo::CAN_APPLY;
  club->showAnswer();
}

FrNotes* openNotes() {
  joinClub();
  auto* board = openPopup<FrNotes>();
  forgetRequests();
  server().mailList.clear();
  // The ids fall from 9 to 6, and momentBefore() gets 0, 900, 1800 and 2700, so the newest note
  // comes first. That one is the player's own, the second is a single word, and the others hold
  // the greeting twice to be long.
  for (int i = 0; i < 4; ++i) {
    const auto& note = server().mailList.emplace_back(engine::make<FrMailInfo>());
    note->mailId = 9 - i;
    note->userId = i == 0 ? users().userInfo->userId : 1000;
    note->role = i == 0 ? CEO : CO_CEO;
    note->nickname = NAMES[i % std::size(NAMES)];
    note->message = i == 1 ? "Soup!" : std::string(GREETING) + "\n" + GREETING;
    note->moment = momentBefore(900 * i);
  }
  board->showAnswer();
  return board;
}

void openRanking(int tab) {
  joinClub();
  auto* ranking = openPopup<FrRanking>();
  forgetRequests();
  ranking->categoryClicked(tab);
  // Needed a second time, because choosing the tab can ask the server again after the requests of
  // the opening were dropped.
  forgetRequests();
  server().rankingList.clear();
  for (int i = 0; i < 3; ++i) server().rankingList.push_back(makeClub(i));
  ranking->showAnswer();
}

// Does not call joinClub(), so the player keeps whatever club an earlier screen left.
void openSearch() {
  auto* search = openPopup<FrSearch>();
  forgetRequests();
  server().frList.clear();
  for (int i = 0; i < 5; ++i) server().frList.push_back(makeClub(i));
  search->showAnswer();
}

// The second mission runs; the first one is over and has a reward; the third one is next for the start popup.
FrMissions* openMissions(bool canStart) {
  joinClub();
  auto* screen = openPopup<FrMissions>();
  forgetRequests();
  FrMissionManager& missions = *m_kelpmoor->frMissionManager;
  const auto now = static_cast<std::int64_t>(users().getServerTimeSecs());
  for (int i = 0; i < 3; ++i) {
    FrMissionInfo& mission = *missions.getMissionInfo(i);
    mission.missionId = 7 + i;
    // A mission lasts 86,400 seconds, a day. Begun 3000 seconds ago it has 83,400 left; begun
    // 200,000 ago it ended 113,600 seconds ago. With canStart the second one is over too, so none
    // is running.
    mission.creTime = now - (i == 1 && !canStart ? 3000 : 200'000);
    mission.endTime = mission.creTime + 86400;
    mission.setMemberCnt(12);
    // setMemberCnt() comes first, in case the levels in lv depend on it. The index is 6, 3 and 0
    // for the three missions, so a fourth would fall below the array. The third score is replaced
    // after the loop.
    mission.score = mission.lv[6 - 3 * i] + 2;
    mission.myScore = 24;
    mission.joinCnt = 11;
    mission.inMission = 1;
  }
  missions.getMissionInfo(2)->score = 3;
  // Index 1 is the mission offered for a start. NONE stands for no offer while that same mission
  // is running.
  missions.nextMissionNo = canStart ? 1 : FrMissionManager::NONE;
  screen->showAnswer();
  return screen;
}

void openMissionDetail() {
  openMissions(false);
  // Mission 0 is over in what openMissions() made, so its details are those of a finished one.
  auto* detail = openPopup<FrMissionDetail>(m_kelpmoor->frMissionManager->getMissionInfo(0));
  forgetRequests();
  FrMissionManager& told = *m_kelpmoor->frMissionManager;
  told.joinCnt = 11;
  told.userList.clear();
  // Steps by two to leave out number 1, the player. The four members score 1234, 1034, 834 and
  // 634, with the ranks 1, 3, 5 and 7.
  for (int i = 0; i < 8; i += 2) {
    const auto& member = told.userList.emplace_back(makeMember(i));
    member->score = 1234 - 100 * i;
    member->rank = i + 1;
  }
  detail->showAnswer();
}

// left is the time to the end in seconds, and a negative one means that the sales are over: 7200
// leaves two hours, -20 ended 20 seconds ago. The start is three days before the end in either
// case.
void sell(std::int64_t left) {
  joinClub();
  FrWarInfo& war = *users().frWarInfo;
  war.warCnt = 3;
  war.warId = 9;
  war.endTime = static_cast<std::int64_t>(users().getServerTimeSecs()) + left;
  war.startTime = war.endTime - 259200;
  war.reward = 0;
  war.detailList.clear();
  for (int i = 0; i < WAR_DISHES; ++i) {
    // Only four foods are used, so they repeat from the fifth dish on. The player's count stays
    // below the total, and it is 0 for the first dish.
    war.foodId[i] = i % 4;
    war.totalCnt[i] = 7000 * i + 123;
    war.myCnt[i] = 900 * i;
  }
  for (int i = 0; i < 3; ++i) {
    const auto& seller = war.detailList.emplace_back(engine::make<FrWarDetailInfo>());
    seller->userId = 1000 + i;
    seller->nickName = NAMES[i];
    seller->score = 123456 - i;
    seller->rank = i + 1;
    seller->iconBg = seller->icon = i;
  }
}

void openPastSales() {
  sell(-10);
  auto* list = openPopup<FrWarList>();
  forgetRequests();
  server().warList.clear();
  for (int i = 0; i < 4; ++i) {
    const auto& war = server().warList.emplace_back(engine::make<FrWarSummaryInfo>());
    war->index = i;
    war->cnt = 345678;
    war->star = 15 * i;
    war->user = 12;
    // Counts back from the end that sell(-10) has set, so that call must come first. The wars end
    // a little over eight days apart, the newest at index 0.
    war->endTime = users().frWarInfo->endTime - 700'000 * i;
  }
  list->showAnswer();
}

// The chat is a child of the floor and not a popup, so it is searched for by its type. Gives
// nullptr if the floor has none, and callers use the result at once, so they count on a floor with
// a chat.
FrChat* findChat() {
  for (const auto& child : ownFloor()->children()) {
    if (auto* chat = dynamic_cast<FrChat*>(child.get())) return chat;
  }
  return nullptr;
}

FrChat* openChat() {
  joinClub();
  FrChat* chat = findChat();
  // The chat gets one update after the club has changed and before it is opened, so that it can
  // notice the new club.
  chat->update(0);
  chat->openClicked();
  forgetRequests();
  const std::pair<ChatKind, const char*> lines[] = {
      {CHAT_TEXT, "Everybody is welcome who cooks each day and says hello to us, morning or night!!"},
      {CHAT_MISSION_RESULT, "1234567,7"},
      {CHAT_DADDY_WHALE, ""},
      {CHAT_TEXT,
       "Hello! 안녕하세요, 저는 요리를 정말 좋아하는 사람입니다. 매일매일 열심히 요리하고 있어요. 여러분도 "
       "함께 즐겁게 요리해요! 내 추천 메뉴"},
      {CHAT_WEEKLY_PRIZE, "1,2"}};
  for (const auto& [type, message] : lines) {
    const auto& line = chat->manager->chatList.emplace_back(engine::make<FrChatInfo>());
    // The new line is already in the list, so the size counts it. In a list that was empty, the
    // first line has size 1 and is the player's, with chatId 19; later lines get lower ids. The
    // list is not cleared here, so lines from before push both numbers on.
    const engine::Ref<FrUserInfo> writer = makeMember(static_cast<int>(chat->manager->chatList.size()) % 3);
    line->chatId = 20 - std::ssize(chat->manager->chatList);
    line->userId = writer->userId;
    line->nickName = writer->nickName;
    line->type = type;
    line->message = message;
    line->creTime = static_cast<std::int64_t>(users().getServerTimeSecs()) - 9000;
  }
  // As many as the lines added above, and set before showAnswer() so that it can be taken into
  // account.
  chat->manager->newChatCnt = 5;
  chat->showAnswer();
  return chat;
}

// Commas in an entry run its steps from left to right: openHome() is done before the next popup
// lies over it, and the club is gone before the chat is updated. makeMember(0) has role 0 and
// makeMember(3) has role 1, which gives the two role screens their difference.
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
        {"Club, missions", [] { openMissions(false); }},
        {"Club, mission to start", [] { openMissions(true); }},
        {"Club, a mission's start",
         [] { openPopup<FrMissionStart>(FrMissionStart::MISSION, engine::Callback<int>()); }},
        {"Club, missions by themselves", [] { openPopup<FrMissionSetting>(FrMissionSetting::MISSIONS); }},
        {"Club, a mission", openMissionDetail},
        {"Club, sales mission", [] { sell(7200), openPopup<FrWar>(); }},
        {"Club, sales mission's reward", [] { sell(-20), openPopup<FrWar>(); }},
        {"Club, sales mission's members", [] { sell(-20), openPopup<FrWarDetail>(); }},
        {"Club, sales mission to start", [] { joinClub(), openPopup<FrWarStart>(); }},
        {"Club, a sales mission's start",
         [] { openPopup<FrMissionStart>(FrMissionStart::SALES_MISSION, engine::Callback<int>()); }},
        {"Club, sales missions by themselves",
         [] { openPopup<FrMissionSetting>(FrMissionSetting::SALES_MISSIONS); }},
        {"Club, past sales missions", openPastSales},
        {"Club, chat", [] { openChat(); }},
        {"Club, chat without a club",
         [] { users().frInfo = engine::make<FrInfo>(), findChat()->update(0), findChat()->openClicked(); }},
        {"Club, a line of the chat",
         [] {
           // openChat() has to fill the list first, as the popup is given its line at index 0.
           FrChat* chat = openChat();
           openPopup<FrChatItemPopup>(chat, chat->manager->chatList[0], CO_CEO, 300.F);
         }},
    });

}  // namespace
