#pragma once

#include "deco/OwnedItemCell.h"

class InteriorInfo;
class Storage;

// Pieces in the storage's list. A tap shows what can be done with them, another one hides it again.
class StorageCell : public OwnedItemCell {
 public:
  bool init(Storage* window, InteriorInfo* stored);
  void showChoice(bool visible) const override;

 protected:
  void onButtonClicked() override;

 private:
  void installClicked(engine::Object* sender, engine::ButtonEvent event);
  void installItem() const;
  void sellClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<Storage> m_window;
};
