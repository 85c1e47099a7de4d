#pragma once

#include "common/QtEffect.h"
#include "fooddeco/FoodDecoItemInfo.h"

class Shop;

// A badge in the place of the collection button, while a side dish, a recipe piece or a magic thing flies
// there: its picture, and how many of it the player has. The number goes up when it lands.
class FoodDecoCollectEffect : public QtEffect {
 public:
  bool init(Shop* shop, rules::Good good, int flying, FoodDecoItemInfo* sideDish);
  // Something has landed, perhaps what this badge shows.
  void land(rules::Good good, const engine::Object* sideDish);
  // The button is elsewhere now.
  void screenResized() const;

 protected:
  void onCompleted() override;

 private:
  void drawNumber() const;
  void showButton(bool visible) const;

  engine::Weak<Shop> m_shop;
  rules::Good m_good = rules::NOTHING;
  engine::Ref<FoodDecoItemInfo> m_sideDish;
  int m_flying = 0;  // of what the player has
  engine::Weak<engine::Node> m_layerNumber;
};
