#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class CostumeInfo;
class FittingRoom;

// One piece in the fitting room's list, with its price until it is owned. A tap tries it on, once its wearer
// is trained well enough.
class CostumeItemInfo : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{204, 226};

  bool init(FittingRoom* room, const CostumeInfo* piece);
  // Marks the one that is tried on.
  void drawTried() const;

 private:
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);
  bool isLocked() const;
  void drawPicture() const;
  void drawCost() const;

  engine::Weak<FittingRoom> m_room;
  const CostumeInfo* m_piece = nullptr;
  ListTap m_tap;
};
