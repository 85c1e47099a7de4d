#pragma once

#include "deco/DecoItemCell.h"

class Storage;

// All pieces of one thing that lie in the storage at one grade.
class StoredItemCell : public DecoItemCell {
 protected:
  void drawFacts() override;
};

// The same in the storage's list. A tap shows what can be done with them, another one hides it again.
class StorageCell : public StoredItemCell {
 public:
  bool init(Storage* window, ItemInfo* item);
  void showChoice(bool visible) const;

 protected:
  void tapped() override;

 private:
  void installClicked(engine::Object* sender, engine::ButtonEvent event);
  void sellClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<Storage> m_window;
};
