#pragma once

#include "engine/base/Callback.h"
#include "shop/Mode.h"

class Request;

// Another saved layout comes onto the map. Until it is there the world stands still, so that nothing is sold
// from the old one that the server doesn't hear of.
class LayoutLoading : public Mode {
 public:
  // `loaded` hears of it right before the floor is rebuilt.
  bool init(int slot, int floor, engine::Callback<> loaded);
  bool handleTouchEvent(const engine::Touch&, Phase) override { return true; }
  void cancel() override {}
  bool stopsWorld() const override { return true; }

 private:
  void onUpdateShopCompleted(const Request& answered);
  void getDecoInfo();
  void onGetDecoInfoCompleted(const Request& answered);

  int m_slot = 0;
  int m_floor = 0;
  engine::Callback<> m_loaded;
};
