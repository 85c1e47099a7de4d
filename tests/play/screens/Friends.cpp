/*
 * Registers entries for the friend map, visits to a friend's restaurant, guest books, gift cards
 * and the social graph. Server data is replaced by hand: a popup is opened, its pending requests
 * are dropped, the managers are filled, and then the method that handles the answer is called.
 * makeFriend() supplies the people for all of this, and visit() builds the restaurant that the
 * later entries open their popups over. Keep that order, since a popup drawn before its data is
 * filled in would show the old state.
 */
#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "common/Age.h"
#include "common/Option.h"
#include "cookbook/Album.h"
#include "deco/ChairInfo.h"
#include "deco/DecoInfo.h"
#include "deco/DecoUpgrade.h"
#include "deco/Interior.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "engine/system/Scheduler.h"
#include "network/QtHttpQueue.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "social/FriendManager.h"
#include "social/FriendMap.h"
#include "social/FriendMapSortingHelp.h"
#include "social/FriendShop.h"
#include "social/FriendShopLoading.h"
#include "social/GiftCardPopup.h"
#include "social/Note.h"
#include "social/NoteManager.h"
#include "social/SocialInfo.h"
#include "social/SocialInfoHelp.h"
#include "social/Visit.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

// Instead of what the server would answer.
void forgetRequests() {
  // Call this after opening a popup, since opening may already have queued a request, and before
  // filling in the data that stands for the answer.
  engine::host().http().reset();
  QtHttpQueue::getInstance()->Init();
}

// Builds a friend whose values all follow from the number, so the same number gives the same
// person: friend 1 has level 58, social level 8 and shop number 2469134.
engine::Ref<FriendInfo> makeFriend(int number) {
  constexpr const char* names[] = {"Mina", "요리왕 지훈이네 막내딸 미나의 밥상차", "Bartholomew"};
  engine::Ref<FriendInfo> made = engine::make<FriendInfo>();
  // Every friend carries the player's own id; an entry that needs somebody else has to change it
  // afterwards.
  made->userId = player().userId;
  // The remainder wraps around the three names, so friend 3 is called Mina again. The second name
  // is long and mixes scripts with a space, a test of the layout.
  made->nickName = names[number % std::size(names)];
  made->greeting = "Hello, and welcome to my restaurant!\n어서오세요!";
  made->shopNumber = 1234567 * (number + 1);
  made->level = 13 + 45 * number;
  made->socialLevel = 7 + number;
  made->confirm = FriendInfo::FRIEND;
  made->like = made->treasure = made->cashier = 1;
  made->moment = momentBefore(800 * number);
  made->tipsReceived = 3 * number / 2;  // 0, 1, 3, …
  // Runs 3, 2, 1, 0 and then starts over at 3, so a list of four friends covers each value.
  made->socialActLeft = 3 - number % 4;
  made->bestScore = 20000 * number * number;
  made->iconBg = made->icon = number;
  return made;
}

// Opens the map with the given number of friends. atEnd goes to the last one by index, friends -
// 1, so it needs at least one friend: with five it returns from friend 4.
FriendMap* openMap(int friends, bool atEnd) {
  auto* map = openPopup<FriendMap>();
  forgetRequests();
  FriendManager::Friends& list = m_kelpmoor->friendManager->friendList;
  // Emptied first, so friends from an earlier entry do not add to the count.
  list.clear();
  for (int i = 0; i < friends; ++i) list.push_back(makeFriend(i));
  player().newCnt.friendRequest = 2;
  map->onGetFriendListCompleted();
  if (atEnd) map->backFromFriendShop(friends - 1);
  return map;
}

// Prepares a friend's restaurant and shows its scene. The friend manager must be complete before
// the scene is pushed, and the visit mode is entered before that too, with the place the player
// came from.
void visit(VisitFrom from, FriendInfo::Confirm confirm) {
  FriendManager& friends = *m_kelpmoor->friendManager;
  friends.friendInfo = makeFriend(1);
  friends.friendInfo->confirm = confirm;
  // The visit starts from the texts of the player's own shop. The entries changed below must come
  // after this assignment, which would otherwise replace them.
  friends.texts = m_kelpmoor->userManager->shopTexts;
  friends.texts[UPGRADE_INFO] = "";
  friends.friendInfo->socialFood = 1;
  // The texts hold XML in base64, so these pieces are encoded before they are stored.
  friends.texts[SOCIAL_COOKING_INFO] = cipher::base64_encode(
      "<socialCookingInfo><foodId>1</foodId><status>0</status><touch>3</touch></socialCookingInfo>");
  friends.texts[WHALE_INFO] = cipher::base64_encode(
      "<whaleInfo><whale><whaleId>0</whaleId><chefId>0</chefId><foodId>0</foodId><foodCnt>9</foodCnt></whale>"
      "</whaleInfo>");
  // A new cookbook for each visit, so nothing from an earlier visit remains in it.
  friends.cookBookInfoManager = engine::make<CookBookInfoManager>();
  ownRestaurant()->enter<Visit>(from);
  engine::host().pushScene(FriendShop::scene());
}

void visitFriend() {
  visit(VisitFrom::FRIEND_MAP, FriendInfo::FRIEND);
}

void openGraph() {
  openPopup<SocialInfo>(*makeFriend(1));
  // Dropped before the numbers below are set, so that no late answer replaces them.
  forgetRequests();
  FriendManager& told = *m_kelpmoor->friendManager;
  // Assigning the whole structure also resets members that are not named here. The two sides
  // differ on purpose in values and lengths, so that a mix-up of got and given would show.
  told.got = {.like = {1, 0, 0, 1, 1, -1, -1}, .treasure = {0, 1}, .socialFood = {1, 1, 1}, .tips = {1}};
  told.given = {.like = {0, 1, 1}, .treasure = {1, 1, 0, -1}, .socialFood = {0, 0, 1}, .tips = {1, 0, 0, 1}};
  openedPopup<SocialInfo>()->drawSocialGraph();
}

void openGiftCards() {
  visitFriend();
  player().giftCard = 4000;
  // The popup needs the acts of the friend's shop, which exists only once the visit above has
  // begun.
  openPopup<GiftCardPopup>(m_kelpmoor->friendShop->acts.get(), "요리왕 지훈이네 막내딸");
}

// With the longest note, and one of the player's own.
void openNotes(UserInfo* owner) {
  auto* book = openPopup<Note>(owner);
  forgetRequests();
  auto& list = m_kelpmoor->noteManager->noteList;
  // The popup is already open here, but it draws these notes only at showAnswer(), after the list
  // is complete.
  list.clear();
  for (int i = 0; i < 5; ++i) {
    const auto& note = list.emplace_back(engine::make<NoteInfo>());
    const engine::Ref<FriendInfo> writer = makeFriend(i);
    // Note 1 is the player's own, the rest get ids from 1000 up. Note 0 therefore has id 1000, the
    // same as the owner in the friend's guest book entry.
    note->userId = i == 1 ? player().userId : 1000 + i;
    note->nickName = writer->nickName;
    note->level = i == 0 ? 999 : writer->level;
    note->iconBg = note->icon = i;
    // Ids fall from 9 to 5 while the notes grow older by 900 a step, so the newest note comes
    // first and has the highest id.
    note->noteId = 9 - i;
    note->moment = momentBefore(900 * i);
    note->type = i == 2 ? NoteInfo::OF_CLUB : NoteInfo::PLAIN;
    // Stops at 16 words or at 230 bytes. The Korean word with its space takes 13 bytes in UTF-8,
    // so 16 of them make 208 and the word limit ends both kinds of message; the English one comes
    // to 80.
    for (int word = 0; word < 16 && note->message.size() < 230; ++word)
      note->message += i == 0 ? "맛있어요 " : "good ";
    note->check = i == 1;
  }
  book->showAnswer();
}

const Screens FRIENDS(Screens::RESTAURANT,
                      {
                          {"Friend map", [] { openMap(3, false); }},
                          {"Friend map, further on", [] { openMap(5, true); }},
                          {"Friend map, without friends", [] { openMap(0, false); }},
                          {"Friend map, orders", [] { openPopup<FriendMapSortingHelp>(); }},
                          {"Friend map, on the way to the next",
                           [] {
                             openMap(4, false);
                             ownRestaurant()->enter<Visit>(VisitFrom::FRIEND_MAP);
                             // Taken off the scheduler at once, so the loading screen stays up and
                             // does not go on to the next restaurant.
                             engine::host().scheduler().cancel(openPopup<FriendShopLoading>(2));
                           }},
                          {"Friend's restaurant", visitFriend},
                          {"Friend's restaurant, a stranger's",
                           [] { visit(VisitFrom::NEIGHBOURS, FriendInfo::STRANGER); }},
                          {"Friend's restaurant, a whale",
                           [] {
                             visitFriend();
                             // This relies on the whale text that visit() has stored; without it
                             // there would be no whale described for this restaurant.
                             Whale::of(m_kelpmoor->friendShop, rules::BABY_WHALE)->showCharacterInfo(true);
                             m_kelpmoor->friendShop->map()->setPosition(-1950, -400);
                           }},
                          {"Friend's restaurant, a piece",
                           [] {
                             visitFriend();
                             // Visits have an option of their own for touching furniture, apart
                             // from the interiorTouch used at home.
                             m_kelpmoor->option->friendInteriorTouch = 1;
                             openDecoInfo(m_kelpmoor->friendShop->chairList[0]);
                           }},
                          {"Friend's restaurant, about a piece",
                           [] {
                             visitFriend();
                             openPopup<DecoUpgrade>(m_kelpmoor->friendShop->chairList[0], 1);
                           }},
                          {"Friend's album",
                           [] {
                             visitFriend();
                             openPopup<Album>();
                           }},
                          {"Friend's interior",
                           [] {
                             visitFriend();
                             openPopup<Interior>();
                           }},
                          {"Friend, gift cards", openGiftCards},
                          {"Friend's guest book",
                           [] {
                             visitFriend();
                             const engine::Ref<FriendInfo> owner = makeFriend(1);
                             // Replaces the player's id given by makeFriend(), so that the book
                             // belongs to somebody else.
                             owner->userId = 1000;
                             openNotes(owner);
                           }},
                          {"Guest book", [] { openNotes(&player()); }},
                          {"Friend, social graph", openGraph},
                          {"Friend, social graph's help", [] { openPopup<SocialInfoHelp>(); }},
                      });

}  // namespace
