#pragma once

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"
#include "social/FriendManager.h"

// A street with the restaurants of all friends, behind the player's own. From here they are visited.
class FriendMap : public QtScroll, public IShowsOffers {
 public:
  bool init();
  void closeClicked() override;
  // Somebody may have asked for the player's friendship.
  void offersChanged() override { drawFriendCnt(); }
  // All that is done there once a day can be done again.
  void dayBegins();
  // As they stand on the street. The list is the map's own: others replace the manager's meanwhile.
  const FriendManager::Friends& friends() const { return m_friends; }

  // Asks who they are. Also when somebody may have come or gone.
  void refreshFriendList();
  void onGetFriendListCompleted();
  // How many there are, how many would like to be friends, and what the player can still do today.
  void drawFriendCnt() const;
  void drawSocialActCnt() const;
  // The same friends, as they are now.
  void refreshMap();
  // That one isn't a friend any more.
  void remove(FriendInfo* former);
  // They may have lived on during a visit.
  void playerReturns() override;
  void lookAgain() override;
  // During a visit: so many hearts are left there.
  void setSocialActLeft(int index, int left) const;
  // It has its own tune.
  static void playBackground();
  // The player is back from that one.
  void backFromFriendShop(int index);

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  enum Order { NONE, LAST_LOGIN, TIPS_RECEIVED, ACTS_LEFT };

  // Quietly: who they are by now, in the same order, with the player where they are.
  void followFriends();
  void onFriendsFollowed();
  void sort(Order order, engine::Vec2 offset = {});
  void chooseOrder(Order order);
  void drawOrder() const;
  void resetSort();
  void sortTimeClicked() { chooseOrder(LAST_LOGIN); }
  void sortTipsReceivedClicked() { chooseOrder(TIPS_RECEIVED); }
  void sortSocialActClicked() { chooseOrder(ACTS_LEFT); }
  void infoClicked();
  void editClicked();
  void requestClicked();
  void blockClicked();
  void showFriends(engine::Vec2 offset);
  void goToFriend(int index);

  FriendManager::Friends m_friends;
  Order m_order = ACTS_LEFT;
  bool m_isOld = false;      // a day has begun during a visit
  int m_lastVisited = 0;     // whom the player has come back from on this day
  bool m_isEditing = false;  // a tap on a restaurant ends the friendship
};
