#pragma once

#include <array>
#include <vector>

#include "rules/Takeout.h"
#include "shop/MapThing.h"

class FoodInfo;
class Shop;
class ToGoGuestInfo;

// Who takes food home from a floor. Each oven has a guest of its own, who comes again some time after they
// were served or refused, and wants a dish of its chef. Their number is the oven's.
//
// The guests are made anew whenever the floor fills. How long they still wait and what they have ordered
// lasts.
class TakeoutGuests : public MapThing {
 public:
  explicit TakeoutGuests(Shop* floor);
  ~TakeoutGuests() override;

  Shop* floor() const { return m_floor; }
  const std::vector<engine::Ref<ToGoGuestInfo>>& guests() const { return m_guests; }
  // None without the oven.
  ToGoGuestInfo* guestOf(int oven) const;
  // On their way, or inside.
  int presentCnt() const;

  // --- When they come ---
  int waitSeconds() const;
  int secondsLeft(int oven) const;  // 0: it's time
  // The player has paid for the rest of the wait.
  void call(int oven);

  // --- What they want ---
  // A dish that the chef can cook. Who has ordered keeps to it.
  void order(int oven);
  FoodInfo* dishOf(int oven) const;  // none before they have ordered
  int portionsOf(int oven) const;
  // They were served or refused, and the server knows.
  void done(int oven);

  void draw() override;
  void arrive() override;
  void leave() override;
  void process() override;
  void enableBalloon(bool on) override { m_showsBalloons = on; }
  bool showsBalloons() const { return m_showsBalloons; }

 private:
  engine::Weak<Shop> m_floor;
  std::vector<engine::Ref<ToGoGuestInfo>> m_guests;
  std::array<double, rules::TAKEOUT_SLOTS[0]> m_lastLeft{};  // by the server's clock; 0: nobody was here yet
  int m_shownCnt = -1;                                       // on the stands
  bool m_showsBalloons = true;
};
