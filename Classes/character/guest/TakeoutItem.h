#pragma once

#include <optional>
#include <utility>

#include "character/guest/ToGoGuestInfo.h"
#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class GuestPortrait;

// One oven's guest in the list of the takeout stand. It follows them by itself.
class TakeoutItem : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{300, 400};

  // Also anew, for another oven.
  void drawTakeoutItem(TakeoutGuests* guests, int oven);
  void update(float seconds) override;

 private:
  // What they are doing, and whether they have got their dish.
  using State = std::pair<ToGoGuestInfo::TakeoutSlotState, bool>;

  bool readCard();
  ToGoGuestInfo* guest() const;
  void drawState(const State& state);
  void drawOven() const;
  void drawTimer();
  void drawGuest(const State& state);
  void backClicked(engine::Object* sender, engine::ButtonEvent event);
  void diamondClicked();
  void onGetCompleted();

  engine::Ref<TakeoutGuests> m_guests;
  int m_oven = 0;
  std::optional<State> m_drawn;
  int m_drawnTime = -1;
  engine::Weak<GuestPortrait> m_portrait;
  ListTap m_tap;
};
