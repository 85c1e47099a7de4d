#pragma once

#include "deco/DecoCell.h"
#include "deco/ItemInfo.h"

// A thing for the restaurant: what it looks like, its stars, the reputation that it brings, and how many of
// it lie in the storage.
class DecoItemCell : public DecoCell {
 public:
  bool init(ItemInfo* item);

 protected:
  ItemInfo& item() const { return *m_item; }
  // Everything but its picture and name. What isn't drawn here isn't seen.
  virtual void drawFacts();
  virtual void drawPicture() const;
  void drawGrade() const;
  void drawTheme() const;  // what a piece of a theme is
  void drawCount() const;  // of all grades in the storage
  void drawCount(int count) const;
  void drawReputation(int points) const;

  void infoTapped() override;

 private:
  engine::Ref<ItemInfo> m_item;
};
