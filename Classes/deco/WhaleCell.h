#pragma once

#include "deco/DecoCell.h"

struct WhaleInfo;
class Whale;

// A whale that visits the restaurant: the baby, which grows with each meal, or one of its parents, which
// bring viroru. One that is here is shown as it is, and a parent can be had again when it has no more gifts.
class WhaleCell : public DecoCell {
 public:
  bool init(const WhaleInfo* kind);

 private:
  void drawWhaleUpgradeInfo(const Whale& whale) const;
  void onButtonClicked() override;
  void infoTapped() override;

  const WhaleInfo* m_kind = nullptr;
};
