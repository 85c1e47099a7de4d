/*
 * Opens the social windows with made-up players, so that their lists are filled without an answer
 * from the server. people() makes six new entries at each call, and the two templates derive from
 * a window and hand it such entries as it is shown. With is for plain lists, while Best also adds
 * ranks and scores. Entries changed for one window therefore don't reach the next.
 */
#include "Kelpmoor.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "network/QtHttpQueue.h"
#include "social/FriendBlocked.h"
#include "social/FriendDelete.h"
#include "social/FriendRecommend.h"
#include "social/FriendRequest.h"
#include "social/FriendSearch.h"
#include "social/HallOfFame.h"
#include "social/Ranking.h"
#include "social/RankingHelp.h"
#include "tests/play/screens/Screens.h"

namespace {

// With the longest names, the highest levels, and one who doesn't play any more.
FriendManager::Friends people() {
  FriendManager::Friends all;
  for (int i = 1; i <= 6; ++i) {
    const auto& one = all.emplace_back(engine::make<FriendInfo>());
    one->userId = 1000 + i;
    one->nickName = i == 1   ? "WWWWWWWWWWWWWWWWWWWW"
                    : i == 2 ? "요스카켈프무어의최고매니저미나입니다"
                             : "Mina";
    // The first has seven digits to test the width, the others just their own number. Levels go
    // the same way: 999, then 14, 21 and so on up to 42.
    one->shopNumber = i == 1 ? 1234567 : i;
    one->level = i == 1 ? 999 : 7 * i;
    one->bestScore = 4000 * i * i;
    one->iconBg = i;
    one->icon = 2 * i;
    one->status = i == 3 ? 0 : 1;
    // Just the second is a friend already, so a list has both kinds to show.
    one->confirm = i == 2 ? FriendInfo::FRIEND : FriendInfo::STRANGER;
  }
  return all;
}

template <class Screen>
class With : public Screen {
 public:
  void show(engine::Node* over) override {
    // This calls the show of Popup and not that of Screen, so whatever Screen adds in its own show
    // is left out here.
    Popup::show(over);
    this->showPlayers(people());
  }
};

// The best of a contest, as if the server had told them.
template <class Screen>
class Best : public Screen {
 public:
  void show(engine::Node* over) override {
    // Unlike in With, the window's own show runs first. The HTTP state is then reset, and the
    // made-up players come last.
    Screen::show(over);
    engine::host().http().reset();
    QtHttpQueue::getInstance()->Init();
    FriendManager::Friends all = people();
    for (int i = 0; i < std::ssize(all); ++i) {
      // The first player gets the wide numbers and a rank of 100, though it stands at the top. The
      // one at index 2 gets rank 2, a score of 180 and 174 for each week.
      all[i]->rank = all[i]->order = i == 0 ? 100 : i;
      all[i]->rankingScore = i == 0 ? 123'456 : 90 * i;
      all[i]->weekly.fill(i == 0 ? 1'234'567 : 87 * i);
    }
    this->showPlayers(all);
  }
};

void openDelete() {
  // The front one has the longest Latin name and the highest level.
  openPopup<FriendDelete>(people().front(), FriendDelete::FRIENDSHIP, engine::Callback<FriendInfo*>());
}

const Screens PEOPLE(Screens::RESTAURANT,
                     {
                         {"FriendRecommend", [] { openPopup<FriendRecommend>(); }},
                         {"FriendSearch", [] { openPopup<FriendSearch>(); }},
                         {"FriendSearch, found", [] { openPopup<With<FriendSearch>>(); }},
                         {"FriendRequest", [] { openPopup<FriendRequest>(); }},
                         {"FriendRequest, asked", [] { openPopup<With<FriendRequest>>(); }},
                         {"FriendBlocked, some", [] { openPopup<With<FriendBlocked>>(); }},
                         {"FriendDelete", openDelete},
                         {"Ranking", [] { openPopup<Best<Ranking>>(); }},
                         {"RankingHelp", [] { openPopup<RankingHelp>(0); }},
                         {"RankingHelp, upstairs", [] { openPopup<RankingHelp>(1); }},
                         {"HallOfFame", [] { openPopup<Best<HallOfFame>>(); }},
                     });

}  // namespace
