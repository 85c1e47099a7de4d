/*
 * Searches players by manager name or shop number and lists who was found. A search goes from
 * searchClicked through the server to onFriendSearchCompleted, which shows the results only if
 * there are some. The text of the last successful search is kept apart from the last typed one, so
 * that lookAgain can repeat what is in sight.
 */
#include "social/FriendSearch.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "engine/input/EditBox.h"
#include "network/Request.h"
#include "social/FriendSearchItemInfo.h"
#include "user/UserInfo.h"

bool FriendSearch::init() {
  return read("ccb/social/friendSearch.ccbi",
              engine::Bindings().selector("searchClicked", this, &FriendSearch::searchClicked));
}

void FriendSearch::show(engine::Node* over) {
  PlayerList::show(over);
  // Starts with an empty list, as nothing has been searched yet.
  showPlayers({});
}

engine::ListCell* FriendSearch::rowOf(FriendInfo* player) {
  return engine::create<FriendSearchItemInfo>(this, player);
}

void FriendSearch::searchClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_searched = QtUtil::trim(find<engine::EditBox>("editSearch")->text());
  if (m_searched.empty())
    return tell(tr("매니저 이름 또는 상점 번호를 입력하세요.", "Enter a manager name or a shop number."));
  // Searching for oneself is refused without asking the server. The number is compared as text:
  // for shop 120, "120" is refused, but "0120" is sent.
  if (m_searched == player().nickName || m_searched == std::to_string(player().shopNumber))
    return tell(tr("친구의 매니저 이름 또는 상점 번호를 입력하세요.",
                   "You need to enter your friend's manager name or shop number."));
  askServer(m_kelpmoor->friendManager->searchFriend(m_searched), this, &FriendSearch::onFriendSearchCompleted,
            Wait::ASKING);
}

// Whom the player has found before stays in sight.
void FriendSearch::onFriendSearchCompleted() {
  const auto& found = m_kelpmoor->friendManager->searchResults;
  if (!found.empty()) {
    // Set only on success. After finding "Ann" and then failing with "Bob", the rows and m_found
    // still belong to "Ann", and lookAgain asks for her.
    m_found = m_searched;
    return showPlayers(found);
  }
  tell(tr("매니저 이름 또는 상점 번호 {}{을} 찾을 수 없습니다.",
          "Cannot find manager name or shop number {}.", m_searched));
}

void FriendSearch::lookAgain() {
  // Empty until a search has succeeded, so there are no rows to bring up to date.
  if (m_found.empty()) return;
  askServer(m_kelpmoor->friendManager->searchFriend(m_found), this, &FriendSearch::onFoundAgain,
            Wait::UNNOTICED);
}

void FriendSearch::onFoundAgain() {
  followPlayers(m_kelpmoor->friendManager->searchResults);
}
