#include "social/PlayerList.h"

#include <utility>

#include "social/FriendMap.h"

int PlayerList::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_players.size());
}

void PlayerList::closeClicked() {
  auto* map = openedPopup<FriendMap>();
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

void PlayerList::remove(FriendInfo* player) {
  const float before = place();
  std::erase(m_players, player);
  InitList();
  goTo(before);
}

void PlayerList::InitList() {
  fillList();
  node("labelNoList")->setVisible(m_players.empty());
  listed(static_cast<int>(m_players.size()));
}
