#pragma once

#include "common/ListScreen.h"
#include "social/FriendManager.h"

// Base of the screens that list other players. Each keeps a list of its own: others replace the manager's
// meanwhile.
//
// A subclass shows whom it was told of, and makes their rows.
class PlayerList : public ListScreen {
 public:
  int cellCount(engine::ListView* list) override;
  void closeClicked() override;
  void playerReturns() override;
  // The player is done with that one. The others keep their place.
  void remove(FriendInfo* player);
  // Somebody may have become a friend: the map of friends asks anew once this screen closes.
  void friendsChanged() { m_friendsChanged = true; }

 protected:
  void showPlayers(FriendManager::Friends players);
  // The same list comes anew: what is in sight stays there.
  void followPlayers(FriendManager::Friends players);
  virtual engine::ListCell* rowOf(FriendInfo* player) = 0;
  // So many are listed now.
  virtual void listed(int /*count*/) {}
  // Who has become a friend during a visit has no more business here.
  virtual bool listsFriends() const { return true; }

 private:
  engine::ListCell* makeRow(int index) override;
  void InitList();
  void refresh();

  FriendManager::Friends m_players;
  bool m_friendsChanged = false;
};
