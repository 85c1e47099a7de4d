/*
 * Shows the friends as a row of tiles that starts with the player's own restaurant, and keeps them
 * sorted, up to date and in place while the player goes on visits. The friends come from
 * FriendManager's answer and are copied into m_friends; each change then passes through
 * showFriends, which numbers them again and reloads the tiles. A visit refers to a friend by that
 * number, so the list isn't replaced by a quiet refresh while one is going on: followFriends marks
 * it as old, and playerReturns catches up.
 */
#include "social/FriendMap.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "social/FriendActs.h"
#include "social/FriendBlocked.h"
#include "social/FriendMapItemInfo.h"
#include "social/FriendMapSortingHelp.h"
#include "social/FriendRequest.h"
#include "social/FriendShopLoading.h"
#include "user/UserInfo.h"

namespace {

// Who goes from friend to friend counts them as they stood when the visit began.
bool isOnVisit() {
  return m_kelpmoor->m_bVisiting || openedPopup<FriendShopLoading>();
}

}  // namespace

const Feature& friendMapFeature() {
  static constexpr MenuButton buttons[] = {{"socialFriendsClicked", [] {
                                              ownFloor()->checkGoldList();
                                              openPopup<FriendMap>();
                                            }}};
  static constexpr Feature feature{.buttons = buttons};
  return feature;
}

bool FriendMap::init() {
  if (!read("ccb/social/friendmap.ccbi",
            scrollBindings()
                .selector("sortTimeClicked", this, &FriendMap::sortTimeClicked)
                .selector("sortTipsReceivedClicked", this, &FriendMap::sortTipsReceivedClicked)
                .selector("sortSocialActClicked", this, &FriendMap::sortSocialActClicked)
                .selector("infoClicked", this, &FriendMap::infoClicked)
                .selector("editClicked", this, &FriendMap::editClicked)
                .selector("requestClicked", this, &FriendMap::requestClicked)
                .selector("blockClicked", this, &FriendMap::blockClicked)))
    return false;
  // There is no list yet, so the count of friends stays blank until the first answer has come.
  drawFriendCnt();
  drawOrder();
  refreshFriendList();
  // Hidden while the map is open; closeClicked shows it again and gives the floor its music back.
  ownRestaurant()->show(false);
  playBackground();
  return true;
}

void FriendMap::playBackground() {
  m_kelpmoor->qtUtil->playBackground("_bgm_intro", true);
}

void FriendMap::closeClicked() {
  close();
  ownRestaurant()->show(true);
  statusBar()->draw();
  ownFloor()->playBackground();
}

void FriendMap::infoClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FriendMapSortingHelp>();
}

void FriendMap::requestClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FriendRequest>();
}

void FriendMap::blockClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FriendBlocked>();
}

// --- Who is there ---

void FriendMap::refreshFriendList() {
  askServer(m_kelpmoor->friendManager->getFriendList(), this, &FriendMap::onGetFriendListCompleted,
            Wait::ASKING);
}

void FriendMap::onGetFriendListCompleted() {
  // Copies the vector, not the friends: both lists point to the same FriendInfo objects until the
  // manager reads a new answer.
  m_friends = m_kelpmoor->friendManager->friendList;
  // Built once, by the first answer. Elsewhere m_list also tells whether the friends are known at
  // all.
  if (!m_list) addList();
  drawFriendCnt();
  sort(ACTS_LEFT);
}

void FriendMap::drawFriendCnt() const {
  // Nobody knows how many there are before the server has told.
  label("labelFriendCnt")
      ->setText(m_list ? std::to_string(m_friends.size()) + "/" + std::to_string(player().maxFriend) : "");
  drawCount("sprRequestCnt", player().newCnt.friendRequest);
  drawSocialActCnt();
}

void FriendMap::drawSocialActCnt() const {
  // With a maxFriend of 50 and 12 acts done, 38 are shown.
  label("labelSocialCnt")->setText(std::to_string(player().maxFriend - player().socialActCnt));
}

void FriendMap::editClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_isEditing = !m_isEditing;
  refreshMap();
}

void FriendMap::remove(FriendInfo* former) {
  // Compares ids, since a refresh may have put a new object for the same player into the list. The
  // id is taken beforehand, because erasing may let go of the object that former points to.
  std::erase_if(m_friends, [id = former->userId](const auto& one) { return one->userId == id; });
  drawFriendCnt();
  refreshMap();
}

void FriendMap::dayBegins() {
  // Renews what is shown at once; lookAgain then asks the server for the real state, or leaves
  // that for the player's return.
  for (const auto& one : m_friends) FriendActs::renew(*one);
  refreshMap();
  lookAgain();
}

void FriendMap::followFriends() {
  // New friends in a new order would make the index of the running visit point to somebody else.
  m_isOld = isOnVisit();
  if (m_isOld) return;
  askServer(m_kelpmoor->friendManager->getFriendList(), this, &FriendMap::onFriendsFollowed, Wait::UNNOTICED);
}

void FriendMap::onFriendsFollowed() {
  // Asked again, because a visit may have begun while the answer was on its way. The answer is
  // then dropped, and m_isOld has playerReturns ask anew.
  m_isOld = isOnVisit();
  if (m_isOld) return;
  if (!m_list) return onGetFriendListCompleted();
  m_friends = m_kelpmoor->friendManager->friendList;
  drawFriendCnt();
  // After a visit the order may be NONE, and then the hearts decide again. The offset keeps the
  // street where it is.
  sort(m_order == NONE ? ACTS_LEFT : m_order, m_list->offset());
  for (const auto& one : m_friends)
    if (one->userId == m_lastVisited) goToFriend(one->index);
}

void FriendMap::playerReturns() {
  if (m_isOld) followFriends();
}

// The street stays where the player has moved it since the last visit.
void FriendMap::lookAgain() {
  m_lastVisited = 0;
  followFriends();
}

void FriendMap::refreshMap() {
  drawSocialActCnt();
  if (m_list) showFriends(m_list->offset());
}

void FriendMap::showFriends(engine::Vec2 offset) {
  for (int i = 0; const auto& one : m_friends) {
    // The index is the place in m_friends; the tile is one further on, behind the player's own.
    one->index = i++;
    one->editMode = m_isEditing;
  }
  reloadList(offset);
}

// --- Their order ---

void FriendMap::sort(Order order, engine::Vec2 offset) {
  m_order = order;
  std::ranges::sort(m_friends, {}, [order](const engine::Ref<FriendInfo>& one) {
    const int most = order == TIPS_RECEIVED ? one->tipsReceived : order == ACTS_LEFT ? one->socialActLeft : 0;
    // Negated, so that an ascending sort puts the highest first: 3 hearts become -3 and come
    // before -2. Equal counts go by the later moment. For LAST_LOGIN the first part is 0
    // throughout, which leaves the moment alone to decide.
    return std::tuple(-most, -one->moment);
  });
  drawOrder();
  showFriends(offset);
}

void FriendMap::chooseOrder(Order order) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (m_list) sort(order);
}

// The present one can't be chosen again.
void FriendMap::drawOrder() const {
  button("btnSortTime")->setEnabled(m_order != LAST_LOGIN);
  button("btnSortTipsReceived")->setEnabled(m_order != TIPS_RECEIVED);
  button("btnSortSocialAct")->setEnabled(m_order != ACTS_LEFT);
}

// --- Visits ---

void FriendMap::setSocialActLeft(int index, int left) const {
  // An index past the end is ignored.
  if (index < std::ssize(m_friends)) m_friends[index]->socialActLeft = left;
}

// What the player has done there may have changed the order.
void FriendMap::resetSort() {
  // Leaves the tiles where they are but frees the button, so that the player can sort by hearts
  // again.
  if (m_order == ACTS_LEFT) m_order = NONE;
  drawOrder();
}

void FriendMap::goToFriend(int index) {
  const float middle = (m_list->viewSize().width - FriendMapItemInfo::WIDTH) / 2;
  // Moves the friend's tile to the middle. In a view of 1000 with tiles of 200, middle is 400;
  // index 2 is the tile that begins at 600, so the offset is 400 - 600 = -200. The 1 added is the
  // player's own tile.
  reloadList({middle - static_cast<float>(index + 1) * FriendMapItemInfo::WIDTH, 0});
}

void FriendMap::backFromFriendShop(int index) {
  resetSort();
  drawFriendCnt();
  goToFriend(index);
  // Kept as an id, since the index no longer holds once the list has been sorted anew.
  if (index < std::ssize(m_friends)) m_lastVisited = m_friends[index]->userId;
}

// --- The street ---

int FriendMap::cellCount(engine::ListView* /*list*/) {
  return static_cast<int>(m_friends.size()) + 1;
}

engine::Size FriendMap::cellSize(engine::ListView* list, int /*index*/) {
  return {FriendMapItemInfo::WIDTH, list->viewSize().height};
}

engine::ListCell* FriendMap::cellAt(engine::ListView* list, int index) {
  // A tile that has scrolled out of view is used again, so either kind of drawing has to build it
  // from scratch.
  auto* tile = static_cast<FriendMapItemInfo*>(list->takeFreeCell());
  if (!tile) tile = engine::create<FriendMapItemInfo>();
  if (index == 0) {
    tile->drawMyInfo(player());
  } else {
    tile->drawFriendInfo(m_friends[index - 1]);
  }
  return tile;
}
