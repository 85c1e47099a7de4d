/*
 * Registers entries for the social helper: on the map, making an offer, being hired and coming
 * back with her finds. The popups get their answers by hand: open, drop the requests, write into
 * the helper manager, then call the completion method. All entries use the one helper on the
 * player's floor.
 */
#include "Kelpmoor.h"
#include "character/helper/SocialHelper.h"
#include "character/helper/SocialHelperInfo.h"
#include "character/helper/SocialHelperItemPopup.h"
#include "character/helper/SocialHelperManager.h"
#include "character/helper/SocialHelperPopup.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "network/QtHttpQueue.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "tests/play/screens/Screens.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

SocialHelper* helper() {
  return ownFloor()->thing<SocialHelper>();
}

void showOnMap() {
  // The player's levels, friend count and tutorial step must be set before process(), which gets
  // no arguments and so can only read them from there.
  player().socialLevel = 3;
  player().friendCnt = 1;
  m_kelpmoor->tutorialManager->step = 99;
  helper()->process();
  ownFloor()->shopLayer()->setPosition({-1800, -700});
}

// Instead of what the server would answer.
void forgetRequests() {
  engine::host().http().reset();
  QtHttpQueue::getInstance()->Init();
}

// The number of friends is a template argument, so offer<1> and offer<100> fit into the table as
// plain functions.
template <int friends>
void offer() {
  auto* popup = openPopup<SocialHelperPopup>(helper());
  forgetRequests();
  // Resizing both shortens and lengthens the list, so the order in which the offers are opened
  // does not matter.
  m_kelpmoor->socialHelperManager->friends.resize(friends);
  popup->onCompleteHelperStatus();
}

void hire() {
  offer<100>();
  // The cash is in place before the click, which is what brings up the question.
  player().cash = 100;
  openedPopup<SocialHelperPopup>()->confirmClicked();
}

// With all of them there are a part, a piece and a side dish.
void handOver(int things) {
  SocialHelperManager& server = *m_kelpmoor->socialHelperManager;
  auto* popup = openPopup<SocialHelperItemPopup>(helper());
  forgetRequests();
  player().helperCnt = 100;
  server.tipCnt = server.treasureCnt = 100;
  // One number drives all the finds: 1 gives one of each with 150,000 gold and 3,000 experience, 0
  // gives none. Tips and treasures stay at 100 in both cases.
  server.boatItemCnt = server.couponCnt = server.foodstuffCnt = server.cash = server.gacha = things;
  server.gold = 150'000 * things;
  server.socialExp = 3000 * things;
  popup->onCompleteHelperGetItem();
  // Handling the first answer may have sent a new request; it is dropped before the second answer
  // is played.
  forgetRequests();
  popup->onCompleteHelperSendItem();
}

const Screens HELPER(Screens::RESTAURANT,
                     {
                         {"Helper on the map", showOnMap},
                         {"Helper, offer", offer<1>},
                         {"Helper, offer for many", offer<100>},
                         {"Helper, question", hire},
                         {"Helper, about her", [] { openPopup<SocialHelperInfo>(helper()); }},
                         {"Helper, back", [] { handOver(1); }},
                         {"Helper, back with nothing", [] { handOver(0); }},
                     });

}  // namespace
