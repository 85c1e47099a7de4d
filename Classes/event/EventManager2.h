#pragma once

#include <vector>

#include "event/EventInfo2.h"
#include "network/QtHttpClient.h"

class Today;

// The server's timed events. The login answer fills the list, so prices and bonuses are right from the first
// frame.
class EventManager2 : public QtHttpClient {
 public:
  EventManager2();
  ~EventManager2() override;

  // Follows the calendar while the restaurant is open.
  engine::Ref<Today> today;

  // Those for the player: some open with a level or a vehicle.
  std::vector<engine::Ref<EventInfo2>> events() const;
  // How many have opened for the player since the last call.
  int takeOpened();
  // Whether the first event of that kind runs now; a later one of the same kind isn't looked at.
  bool checkEvent(int eventType) const;
  bool checkEvent(int eventType, int subType) const;
  // The first event of that kind that runs now, or none.
  const EventInfo2* getEventInfo(int eventType) const;
  const EventInfo2* getEventInfo(int eventType, int subType) const;
  // What it grants, in percent; 0 while there is none.
  int getBonus(int eventType) const;
  // Experience on top for dishes of that floor, in percent.
  int getCookingBonusExp(int floor) const;
  // The first event that brings things of that theme and has a page to read about it, running or not.
  EventInfo2* getEventInfoByTheme(int theme) const;
  // The list anew, with what came after that event.
  Request* getEventList(int lastEventId);
  // Claims it. A decoration has to be in the player's storage by then, because that is sent along.
  Request* getEventReward(const EventInfo2* event);
  // Only after its code has been accepted does a coupon event give its reward.
  Request* checkCoupon(int eventId, const std::string& coupon);
  // Its reward is the player's.
  void claimed(int eventId);
  // Replaces the list with the `eventList` that the element holds.
  void parseEventList(const pugi::xml_node& parent);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  std::vector<engine::Ref<EventInfo2>> m_events;
};
