#pragma once

#include <deque>

#include "deco/ItemInfo.h"

// A table at which guests eat, and leave their tips until somebody cleans it.
class TableInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  bool isServed = false;  // a server is on the way to it
  // Holds what is eaten there.
  engine::Layer* dishLayer() const { return m_layerFood; }

  void setTip(int gold) { m_tips.push_back(gold); }
  // Takes the dishes away, and the oldest tip: `collect` pays it, with `bonus` a fifth more, and `extra` pays
  // half of it for the player's help.
  void doCleaning(bool collect, bool bonus, bool extra);
  void removeTip();

  // A server is coming to clean. The button lets the player do it first.
  void setClean();
  void removeCleanBtn();
  void enterDeco() override { showCleanButtons(false); }
  void exitDeco() override { showCleanButtons(true); }

 private:
  void cleanClicked(engine::Object* sender, engine::ButtonEvent event);
  void pay(int source, int gold, int height, int delay);

  std::deque<int> m_tips;  // gold, the oldest first
  void showCleanButtons(bool visible) const;

  std::deque<engine::Weak<engine::Node>> m_cleanButtons;  // likewise
};
