#pragma once

#include "character/guest/GuestInfo.h"
#include "character/guest/TakeoutGuests.h"
#include "engine/node/Layout.h"

// A guest who takes a dish home. They stroll about the restaurant with a balloon that shows what they want,
// until the player hands it over or refuses. Their number is that of the oven.
class ToGoGuestInfo : public GuestInfo {
 public:
  ToGoGuestInfo(TakeoutGuests* guests, Shop* shop, int oven);
  ~ToGoGuestInfo() override;

  enum TakeoutSlotState { WAITING, ARRIVING, ARRIVED, LEAVING };
  TakeoutSlotState stage() const;
  // The dish is theirs.
  bool isServed() const { return m_carriesBag; }
  using GuestInfo::isAngry;

  // --- The order ---
  TakeoutGuests& guests() const { return *m_guests; }
  int portions() const;
  int price() const;
  // What an event adds to it.
  int bonus() const;

  // --- The player answers. The popup is open meanwhile, and they stand still. ---
  // What they leave pops out beside them, or in the middle of the screen when they were served from the list.
  void ask(bool fromList = false);
  void confirm();
  void decline();
  void cancel() { m_isAsking = false; }
  // They go, whatever the answer would have been.
  void closePopup() const;

  bool shopTouchBegan(const engine::Touch& touch) override;
  void characterClicked() override;

 private:
  enum Errand { TO_PLACE = 13, STANDING = 14, ANSWERED = 16 };

  void processWalking() override;
  bool likesTruck() const override { return false; }
  void processEntered() override;
  void processErrand() override;
  std::string_view chooseAnimation() const override;
  void drawCharacter() override;
  void setFoodInfo();
  void balloonClicked(engine::Object* sender, engine::ButtonEvent event);

  void answered();
  void togoConfirmCompleted();
  void togoDeclineCompleted();

  engine::Weak<TakeoutGuests> m_guests;
  engine::Weak<engine::Node> m_balloon;
  bool m_isAsking = false;
  bool m_fromList = false;
  TakeoutReward m_reward;
};
