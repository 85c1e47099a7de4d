#pragma once

#include <string_view>

#include "engine/input/Button.h"
#include "engine/node/Scene.h"
#include "rules/Goods.h"
#include "tutorial/HandPlace.h"

class FriendInfo;
class FriendShop;
enum class Counter;

// What the visitor sees around a friend's restaurant: whose it is, the own counters, and the buttons for the
// way on and back. What friends do for each other has its buttons here, too (social/FriendActs.h).
class FriendBar : public engine::Object {
 public:
  explicit FriendBar(FriendShop* shop);

  // A node of any of its layouts by its name; none where no layout has it.
  template <class T = engine::Node>
  T* find(std::string_view name) const {
    return dynamic_cast<T*>(named(name));
  }

  // Where the tutorial's hand points for that button: the player may have put the bars away.
  HandPlace wayTo(const char* button) const { return find(m_isShown ? button : "btnUi"); }

  // --- Whose it is ---
  void setStairBtn() const;
  // Of the floor that is shown.
  void setGrade();
  // The acts that are left here today.
  void drawHeart() const;
  void drawInvite() const;

  // --- The visitor's counters. A changed number hops for two frames. ---
  void drawCounters() const;
  void drawChangedCounters() const;
  void counterChanged(rules::Good good) const;
  engine::Vec2 positionOf(Counter counter) const;
  // Where something that was collected flies.
  engine::Vec2 flightTarget(Counter counter) const;

  // --- Buttons ---
  void uiClicked();
  void homeClicked();
  void floorClicked();
  // The back key.
  void leave();

 private:
  engine::Node* named(std::string_view name) const;
  engine::Node* add(const char* layout);
  void drawNames() const;
  void drawSocialXp() const;

  // The way on to other friends.
  void drawWays() const;
  void refreshSocialCnt() const;  // on the map of friends
  void myFriendClicked();
  void prevFriendClicked();
  void nextFriendClicked();
  void visitNext(int index) const;

  void albumClicked();
  void interiorClicked();
  void messageClicked();
  void heartClicked();

  engine::Weak<FriendShop> m_shop;
  engine::Ref<FriendInfo> m_owner;
  engine::Weak<engine::Node> m_top, m_left, m_right, m_bottom;
  engine::Weak<engine::Node> m_grade;
  bool m_isShown = true;
};
