#pragma once

#include <vector>

#include "character/cashier/CashierInfo.h"
#include "engine/node/Layout.h"
#include "social/FriendInfo.h"

class FriendShop;
class Request;

// What the player does in a friend's restaurant, and for them. The server agrees first.
class FriendActs : public engine::Object {
 public:
  explicit FriendActs(FriendShop* shop);
  // Their buttons stand on the bar.
  void bind(engine::Bindings& bindings);
  // When the bar and the cashiers are there.
  void draw();
  // The second floor hides tills, or shows them again.
  void floorChanged() const;
  // All of it can be done again.
  void dayBegins();
  static void renew(FriendInfo& owner);

  // --- The hearts: each of these once a day ---
  enum class Act { TIP, PILE, DISH };
  // It is done, and a heart less is left here.
  void minusSocialHeart(Act done) const;
  // The server has said no, and why: the player has done it already, or they have parted meanwhile, and then
  // nothing of it is offered here any more.
  void refused(const Request& answered, Act asked);
  // The gold that a cashier holds for the player. False when there is none, or no more.
  bool takeTip(const CashierInfo* cashier);

  // --- Gift cards ---
  void presentGiftCard(int count);

 private:
  // A cashier's balloon, and what it offers.
  struct Till {
    engine::Ref<CashierInfo> cashier;
    engine::Weak<engine::Node> balloon;
    int gold = 0;
  };

  void drawLike() const;
  bool canLike(const char* korean, const char* english) const;
  void likeClicked();
  void onLikePressCompleted(const Request& answered);
  void likeWithCashClicked();
  void onLikeWithCashCompleted();
  void completeLikePress(int delay) const;

  void inviteClicked();
  void onInviteCompleted(const Request& answered);

  void drawTills();
  void takeTillsAway();
  void balloonClicked(engine::Object* sender, engine::ButtonEvent event);
  void cashierPressCompleted(const Request& answered);

  void giftClicked();
  void onPresentGiftCardCompleted();

  engine::Weak<FriendShop> m_shop;
  engine::Ref<FriendInfo> m_owner;
  std::vector<Till> m_tills;
  Till m_pressed;       // until the answer is there
  int m_giftCards = 0;  // on their way
};
