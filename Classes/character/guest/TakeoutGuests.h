#pragma once

#include <array>
#include <bitset>
#include <vector>

#include "rules/Goods.h"
#include "rules/Takeout.h"
#include "shop/MapThing.h"

class FoodInfo;
class Request;
class Shop;
class ToGoGuestInfo;

// What a guest leaves for their dish.
struct TakeoutReward {
  int gold = 0;
  int bonus = 0;  // gold on top, while an event runs
  int exp = 0;
  int viroru = 0;
  rules::Good part = rules::NOTHING;
};

// Who takes food home from a floor. Each oven has a guest of its own, who comes again some time after they
// were served or refused, and wants a dish of its chef. Their number is the oven's.
//
// The guests are made anew whenever the floor fills. How long they still wait and what they have ordered
// lasts. The second floor keeps that elsewhere and rewards in its own way (CafeTakeoutGuests).
class TakeoutGuests : public MapThing {
 public:
  explicit TakeoutGuests(Shop* floor);
  ~TakeoutGuests() override;

  Shop* floor() const { return m_floor; }
  const std::vector<engine::Ref<ToGoGuestInfo>>& guests() const { return m_guests; }
  // None without the oven.
  ToGoGuestInfo* guestOf(int oven) const;
  // On their way, or inside.
  int getTogoGuestCnt() const;

  // --- When they come ---
  int waitSeconds() const;
  int secondsLeft(int oven);  // 0: it's time
  // The player has paid for the rest of the wait.
  void call(int oven);

  // --- What they want ---
  // A dish that the chef can cook. Who has ordered keeps to it.
  virtual void setOrderInfo(int oven);
  FoodInfo* dishOf(int oven) const;  // none before they have ordered
  virtual int portionsOf(int oven) const;
  // They were served or refused, and the server knows.
  virtual void done(int oven);

  // --- What they leave ---
  virtual int event() const;  // the kind during which they pay more
  // Draws what comes with the gold.
  virtual void drawExtras(int oven, TakeoutReward& reward) const;
  virtual Request* confirm(int oven, const TakeoutReward& reward, bool outOfStorage) const;
  virtual Request* decline(int oven) const;

  void draw() override;
  void arrive() override;
  void leave() override;
  void process() override;

 protected:
  virtual int orderedDish(int oven) const;
  // When the last one left, by the server's clock.
  virtual double& lastLeft(int oven) { return m_lastLeft.at(oven); }
  // The floor opens with that oven.
  virtual void resume(int oven);

 private:
  engine::Weak<Shop> m_floor;
  std::vector<engine::Ref<ToGoGuestInfo>> m_guests;
  std::array<double, rules::TAKEOUT_SLOTS[0]> m_lastLeft{};
  // The others are new: their first guest takes as long as all later ones.
  std::bitset<rules::TAKEOUT_SLOTS[0]> m_isKnown;
  int m_shownCnt = -1;  // on the stands
};
