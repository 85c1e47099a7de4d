#pragma once

#include "deco/ItemInfo.h"

// A table at which guests eat.
class TableInfo : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  bool isServed = false;  // a server is on the way to it

  // Holds what is eaten there.
  engine::Layer* dishLayer() const { return m_layerFood; }
  // A guest leaves it, in gold.
  void setTip(int /*gold*/) {}
  // Nobody collects what is still there.
  void removeTip() {}
  // A server comes to clean it; a button lets the player do it first.
  void setClean() {}
  void removeCleanBtn() {}
  // The oldest tip is paid when the server collects it; half of it comes on top when the player helped.
  void doCleaning(bool /*collect*/, bool /*bonus*/, bool /*extra*/) {}
};
