#pragma once

#include "deco/LookShop.h"

class FranchiseShop;

// The skins of the clubhouse. They are for those who have done much for their clubs, and cost diamonds.
class FrSkinShop : public LookShop {
 public:
  bool init(FranchiseShop* house);

  Look lookOf(int skin) const override;
  void drawLook(int skin, engine::Node* layer) const override;
  void chosen(int skin) override;

 private:
  static bool owns(int skin);
  void infoClicked();
  void buySkin(int skin);
  void setSkin(int skin);
  void buySkinCompleted();
  void setSkinCompleted() { wear(0); }
  // Its reputation takes the place of the old one's, after so many frames.
  void wear(int delay);

  engine::Ref<FranchiseShop> m_house;
  int m_score = 0;
  int m_asked = 0;
};
