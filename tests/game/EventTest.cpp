/*
 * Checks how the list of events is read and asked, what a row in the event window shows as time
 * passes, how coupon codes are compared, and how the map is dragged and scaled. The fixture stops
 * the clock at NOW, and tell() hands the manager a list with times relative to it, so that a start
 * or an end can be tested to the second. A new call of tell() replaces the earlier list.
 */
#include <pugixml.hpp>

#include "bikeOrder/BikeOrder.h"
#include "event/CouponPopup.h"
#include "event/EventItemInfo2.h"
#include "event/EventManager2.h"
#include "rules/Upgrades.h"
#include "shop/MyShop.h"
#include "shop/ShopLayer2.h"
#include "tests/game/GameFixture.h"

namespace {

class EventTest : public GameTest {
 protected:
  static constexpr int NOW = 1'700'000'000;
  EventTest() { host.clock().set(NOW); }

  // Kind, subType, percentage, and when it begins and ends from now on.
  struct Event {
    int kind, subType, percent, start, end;
    // The defaults set no condition: level 0 is reached by everybody, and no vehicle is asked for.
    int level = 0, upgrade = rules::FOR_EVERYBODY;
  };
  void tell(std::initializer_list<Event> told) {
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("body").append_child("eventList");
    for (const Event& event : told) {
      pugi::xml_node info = list.append_child("eventInfo");
      info.append_attribute("eventType") = event.kind;
      info.append_attribute("subType") = event.subType;
      info.append_attribute("discountRatio") = event.percent;
      info.append_attribute("startTime") = NOW + event.start;
      info.append_attribute("endTime") = NOW + event.end;
      info.append_attribute("level") = event.level;
      info.append_attribute("upgrade") = event.upgrade;
    }
    // The manager gets the body element, which is the first child of the document, and not the
    // document itself.
    events.parseEventList(document.first_child());
  }

  EventManager2& events = *game->eventManager2;
};

TEST_F(EventTest, TheFirstOfAKindCountsOrTheFirstThatRuns) {
  // Kind 5 is there twice, first one that ended a second ago with 50 percent, then a running one
  // with 40. checkEvent() looks at the first and says no, while getBonus() goes on to the one that
  // runs and finds 40. Of kind 6, subtype 1 ends right now and still counts, and subtype 2 begins
  // a second later and doesn't yet.
  tell({{5, 0, 50, -90, -1}, {5, 0, 40, 0, 90}, {6, 1, 30, -90, 0}, {6, 2, 20, 1, 90}, {17, 0, 25, -1, 1}});
  EXPECT_FALSE(events.checkEvent(5)) << "the first one has ended";
  EXPECT_EQ(events.getBonus(5), 40);
  EXPECT_TRUE(events.checkEvent(6)) << "its last second";
  EXPECT_FALSE(events.checkEvent(6, 2));
  EXPECT_TRUE(events.getEventInfo(6, 1));
  EXPECT_FALSE(events.getEventInfo(6, 2));
  // Kind 17 raises the experience on floor 1 and leaves floor 0 alone.
  EXPECT_EQ(events.getCookingBonusExp(0), 0);
  EXPECT_EQ(events.getCookingBonusExp(1), 25);
  tell({});
  EXPECT_FALSE(events.checkEvent(5));
  EXPECT_EQ(events.getBonus(5), 0);
}

TEST_F(EventTest, SomeOpenWithALevelOrAVehicle) {
  const MyShop* shop = openShop();
  UserInfo& player = *game->userManager->userInfo;
  player.level = 4;
  // One event asks for level 5 and the other for the bike. The player has level 4 and no bike yet,
  // so the list, the discount and the bonus have to be empty at first.
  tell({{EVENT_DECO_DISCOUNT, 1, 20, 0, 90, 5}, {EVENT_BIKE, 0, 30, 0, 90, 0, rules::UPGRADE_BIKE}});
  EXPECT_TRUE(events.events().empty());
  EXPECT_EQ(game->userManager->getDiscount(), 0);
  EXPECT_EQ(events.getBonus(EVENT_BIKE), 0);
  step();
  EXPECT_EQ(player.newCnt.event2, 0);
  player.level = 5;
  shop->thing<BikeOrder>()->upgradeLevel = 1;
  // The badge is counted anew in a frame, so it needs this step after the level and the bike have
  // changed.
  step();
  EXPECT_EQ(player.newCnt.event2, 2) << "the badge tells of them";
  EXPECT_EQ(events.events().size(), 2);
  EXPECT_EQ(game->userManager->getDiscount(), 20);
  EXPECT_EQ(events.getBonus(EVENT_BIKE), 30);
}

// The list may have come anew while the player typed a coupon's code.
TEST_F(EventTest, AClaimedRewardIsMarkedInTheNewListToo) {
  tell({{EVENT_COUPON, 0, 0, 0, 90}});
  // The row keeps the event of the first list. The second list describes the same event with
  // another object, and it is that one which has to be marked.
  auto* row = engine::create<EventItemInfo2>(nullptr, events.events().front());
  tell({{EVENT_COUPON, 0, 0, 0, 90}});
  row->getReward();
  EXPECT_TRUE(events.events().front()->get);
}

TEST_F(EventTest, ARowFollowsTheClock) {
  openShop();
  auto* event = engine::make<EventInfo2>();
  event->eventId = 7;
  event->subtitle2 = "Hurry!";
  event->receiveType = EventInfo2::REWARD;
  event->startTime = NOW + 90;
  event->endTime = NOW + 190;
  auto* row = engine::create<EventItemInfo2>(nullptr, event);
  const auto shows = [&](const char* name) { return findIn(row, name) != nullptr; };
  const auto text = [&] { return dynamic_cast<engine::Label*>(findIn(row, "labelBottom"))->text(); };
  // The event begins in 90 seconds, a minute and a half, so the text has to start with a 1.
  EXPECT_TRUE(text().starts_with("Event starts in 1")) << text();
  EXPECT_FALSE(shows("layerCountdown") || shows("btnEnter"));
  // Making the row is enough to note the event as the latest one seen.
  EXPECT_EQ(game->userManager->userInfo->lastEventId, 7);

  host.clock().set(NOW + 90);
  row->process();
  EXPECT_EQ(text(), "Hurry!");
  EXPECT_TRUE(shows("layerCountdown") && shows("btnEnter"));
  // The event ended 110 seconds ago, but its reward hasn't been fetched. The button goes when
  // getReward() has put the check mark in its place.
  host.clock().set(NOW + 300);
  row->process();
  EXPECT_TRUE(shows("btnEnter")) << "it can still be claimed";
  row->getReward();
  EXPECT_TRUE(shows("sprCheck") && !shows("btnEnter"));
}

TEST_F(EventTest, ACodeIsComparedWithoutSpacesAndCapitals) {
  EXPECT_EQ(CouponPopup::codeOf(" Pan CAKE 23 "), "pancake23");
  // Korean letters have no capitals and pass unchanged; the Latin one beside them becomes small.
  EXPECT_EQ(CouponPopup::codeOf("쿠폰 A"), "쿠폰a");
  EXPECT_EQ(CouponPopup::codeOf("  "), "");
}

TEST_F(EventTest, TheMapCanBeAViewOfItsOwn) {
  auto* map = engine::create<ShopLayer2>();
  scene->addChild(map);
  map->setPosition(-500, -700);
  // Changes x alone, and y keeps its -700.
  map->setX(-400);
  EXPECT_EQ(map->position(), (engine::Vec2{-400, -700}));
  host.input().fingerDown(0, {500, 300});
  step();
  // The finger moves by 30 and 10, and the map follows by the same distance from -400, -700. The
  // step before it lets the map see the finger go down first.
  host.input().fingerMoved(0, {530, 310});
  step();
  EXPECT_EQ(map->position(), (engine::Vec2{-370, -690}));
  // The scale is kept between 0.5 and 1.5, so 9 and 0.1 end at the two limits.
  map->setScale(9);
  EXPECT_EQ(map->scaleX(), 1.5F);
  map->setScale(0.1F);
  EXPECT_EQ(map->scaleY(), 0.5F);
}

}  // namespace
