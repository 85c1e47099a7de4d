#pragma once

#include "common/Popup.h"

struct ExpandInfo;

// Sells a larger cafe: what it brings, its price, and the parts that it takes. Missing ones are sold here,
// too.
class CafeExpand : public Popup {
 public:
  bool init(const ExpandInfo& step);

 private:
  void drawSizes() const;
  void drawPartsInfo();
  void goldClicked();
  void buyPartsClicked();

  const ExpandInfo* m_step = nullptr;
};
