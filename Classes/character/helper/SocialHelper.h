#pragma once

#include <vector>

#include "delivery/MapBalloon.h"
#include "shop/MapThing.h"

class HelperFigure;
class Popup;
class Shop;
struct Reward;

// The girl who comes along the street once a day and offers to look after all of the player's friends. Who
// hires her sees her again with what she brings; who doesn't finds some gold.
//
// The record says from when on she may come, and whether she has something to hand over.
class SocialHelper : public MapThing {
 public:
  explicit SocialHelper(Shop* firstFloor);
  ~SocialHelper() override;

  enum Stage { AWAY, ARRIVING, WAITING, STROLLING, LEAVING };
  Stage stage() const { return m_stage; }

  // --- How her popups end. Until then she stands still.
  void confirm();          // hired
  void decline(int gold);  // sent away
  void getItem(const std::vector<Reward>& brought);
  // As they show her.
  void drawPortrait(engine::Node* layer) const;

  void draw() override;
  void process() override;

 private:
  // The player has friends, and time for them.
  bool isWanted() const;
  static bool isDue();
  void walk();
  void wait();
  void setOut(int delay);
  void balloonClicked();
  engine::Vec2 overHead(float height) const;

  engine::Weak<Shop> m_shop;
  engine::Ref<HelperFigure> m_figure;
  engine::Weak<MapBalloon> m_balloon;
  engine::Weak<Popup> m_popup;
  Stage m_stage = AWAY;
  int m_timer = 0;  // frames that she still stands there
};
