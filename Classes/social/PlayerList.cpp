/*
 * Keeps the listed players and redraws the rows whenever they change. showPlayers starts a list
 * from scratch, while followPlayers, remove and playerReturns go through refresh, which puts the
 * scroll place back.
 */
#include "social/PlayerList.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "social/FriendMap.h"

int PlayerList::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_players.size());
}

void PlayerList::closeClicked() {
  auto* map = openedPopup<FriendMap>();
  // Without a change in friendships, or with the map not open, nothing is asked anew.
  if (map && m_friendsChanged) map->refreshFriendList();
  close();
}

engine::ListCell* PlayerList::makeRow(int index) {
  return rowOf(m_players.at(index));
}

void PlayerList::showPlayers(FriendManager::Friends players) {
  m_players = std::move(players);
  InitList();
}

void PlayerList::followPlayers(FriendManager::Friends players) {
  m_players = std::move(players);
  refresh();
}

// By their number: the list may have come anew since they were chosen.
void PlayerList::remove(FriendInfo* player) {
  // The number is copied first, because erasing the entry may release the very player that was
  // passed in.
  std::erase_if(m_players, [id = player->userId](const auto& one) { return one->userId == id; });
  refresh();
}

void PlayerList::refresh() {
  // Read before InitList fills the list again.
  const float before = place();
  InitList();
  goTo(before);
}

// The player may have asked somebody for friendship at their own restaurant.
void PlayerList::playerReturns() {
  const FriendInfo& visited = *m_kelpmoor->friendManager->friendInfo;
  const auto found =
      std::ranges::find(m_players, visited.userId, [](const auto& player) { return player->userId; });
  if (found == m_players.end()) return;
  (*found)->confirm = visited.confirm;
  // Marks the map as outdated even if the row stays.
  if (visited.isFriend()) friendsChanged();
  visited.isFriend() && !listsFriends() ? remove(*found) : refresh();
}

void PlayerList::InitList() {
  fillList();
  node("labelNoList")->setVisible(m_players.empty());
  listed(static_cast<int>(m_players.size()));
}
