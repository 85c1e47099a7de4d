#pragma once

#include <string>

#include "deco/ItemInfo.h"
#include "engine/input/Button.h"

// Furniture whose balloon tells how many of something there are on its floor, out of how many.
class CountingItem : public ItemInfo {
 public:
  using ItemInfo::ItemInfo;

  // Something has come or gone.
  void setBalloon();
  void drawItem(Shop* shop) override;
  void enterDeco() override;
  void exitDeco() override;

 protected:
  struct Count {
    int now = 0;
    int most = 0;
    std::string picture;  // of what is counted
    float scale = 0.9F;   // of the picture
  };
  // A friend's restaurant shows a balloon without numbers.
  virtual Count count() const = 0;
  virtual void balloonClicked() = 0;

  static constexpr engine::Vec2 BALLOON{100, 80};  // in the space of its picture

 private:
  void onBalloon(engine::Object*, engine::ButtonEvent) { balloonClicked(); }

  bool m_decorating = false;
};
