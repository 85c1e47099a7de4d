#pragma once

#include "deco/DecoCell.h"

class SkinShop;

// One skin, worn by the thing, beside the one who works or lives there. A tap puts on what the player owns.
class SkinItem : public DecoCell {
 public:
  bool init(SkinShop* shop, int skin);
  // Whether it is owned, and worn.
  void refreshItem() const;

 private:
  void drawPicture() const;
  void onButtonClicked() override;
  void diamondClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<SkinShop> m_shop;
  int m_skin = 0;
};
