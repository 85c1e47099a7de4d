#pragma once

#include "deco/FloorAcc.h"
#include "deco/LookShop.h"

// The looks of the first floor's food storage. Its last levels and its skill open them.
class FoodStorageSkinShop : public LookShop {
 public:
  bool init(FloorAcc* storage);
  void process() override;

  Look lookOf(int skin) const override;
  void drawLook(int skin, engine::Node* layer) const override;
  void chosen(int skin) override;

 private:
  void setSkin(int skin);
  void setSkinCompleted();

  engine::Ref<FloorAcc> m_storage;
  int m_asked = 0;
  int m_level = 0;  // of the storage, as shown
};
