#pragma once

#include "deco/DecoCell.h"

struct ExpandInfo;

// A size of the floor. One after the other is for sale.
class ExpansionCell : public DecoCell {
 public:
  bool init(const ExpandInfo* step);

 protected:
  void onButtonClicked() override;

 private:
  const ExpandInfo* m_step = nullptr;
};
