#pragma once

#include <span>

#include "engine/base/Listener.h"
#include "shop/IMapTouch.h"
#include "shop/Shop.h"

class ShopLayer;

// A restaurant that fills the screen, the player's own or a friend's: its first floor, and the map that the
// player pans, zooms and touches.
class ShopScene : public Shop {
 public:
  ShopLayer* map() const;

  // A touch that no button took belongs to what the restaurant is busy with, else to the first thing on the
  // map that takes it, and else to the map itself.
  void touchesBegan(std::span<const engine::Touch> touches) override;
  void touchesMoved(std::span<const engine::Touch> touches) override;
  void touchesEnded(std::span<const engine::Touch> touches) override;
  void touchesLost(std::span<const engine::Touch> touches) override;
  void wheelTurned(engine::Vec2 pointer, float notches) override;
  // Where the finger is on the map, which may move under it.
  void setScaledTouchPoint(engine::Vec2 finger);

  // In winter, when the player likes it.
  void startSnow();
  void stopSnow();

 protected:
  void addMap();
  // As the restaurant opens: the middle of the dining room in the middle of what the bars leave free.
  void showDiningRoom(float scale = 1);
  // The player has panned or zoomed since then.
  bool isMapMoved() const;
  // Whether that thing hears of touches.
  virtual bool admits(const IMapTouch& /*thing*/) const { return true; }
  // The finger goes on, but nothing on the map is pressed or moved by it.
  void dropTouch();
  // A tap anywhere closes what is open on the map.
  virtual void deleteCharacterInfo();

 private:
  // Answers whether somebody takes it.
  bool offerPress(const engine::Touch& touch);

  engine::Vec2 m_opened;  // where the map stood then
  engine::Weak<engine::Node> m_snow;
  engine::Listener<IMapTouch> m_touched;  // who took the press, for as long as it lasts
};
