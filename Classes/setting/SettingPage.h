#pragma once

#include "common/LayoutNodes.h"
#include "engine/node/Scene.h"

// One page of the settings. It is made when the player first comes to it, and stays until the popup closes.
class SettingPage : public engine::Layer, protected LayoutNodes {
 public:
  // The player comes to it, or goes on in another language.
  void enter() {
    engine::layOut(root());
    refresh();
  }
  // For another page, or because the popup closes.
  virtual void leave() {}
  // Each frame in which it shows.
  virtual void process() {}

 protected:
  // All that may have changed while it was out of sight.
  virtual void refresh() = 0;
};
