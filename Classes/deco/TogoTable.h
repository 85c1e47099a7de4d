#pragma once

#include "deco/CountingItem.h"

// The takeout stand. It tells how many guests are there for takeout, and a tap opens their list.
class TogoTable : public CountingItem {
 public:
  using CountingItem::CountingItem;

  void itemClicked() override;

 protected:
  Count count() const override;
  void balloonClicked() override { itemClicked(); }
  bool takesTouches() const override { return true; }
  void bind(engine::Bindings& bindings) override;
  engine::Rect touchBox() const override;

 private:
  engine::Weak<engine::Sprite> m_sprItem;
};
