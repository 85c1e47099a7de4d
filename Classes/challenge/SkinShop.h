#pragma once

#include <vector>

#include "common/IShowsOffers.h"
#include "common/QtScroll.h"

class ItemInfo;
class SkinInfo;
class SkinItem;

// The skins of a station or a pet house, to be bought and to be worn.
class SkinShop : public QtScroll, public IShowsOffers {
 public:
  SkinShop();
  ~SkinShop() override;
  bool init(ItemInfo* thing);

  ItemInfo& thing() const { return *m_thing; }
  bool owns(int skin) const;
  std::string nameOf(int skin) const;
  void setSkin(int skin);
  void buySkin(int skin);
  void offersChanged() override { refreshList(); }  // a season may have left one behind

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  SkinInfo* record() const;  // none while it has only its own look
  int category() const;
  void setSkinCompleted();
  void buySkinCompleted();
  void refreshList() const;

  engine::Ref<ItemInfo> m_thing;
  std::vector<engine::Ref<SkinItem>> m_items;
  int m_asked = 0;  // the one that the server is asked for
};
