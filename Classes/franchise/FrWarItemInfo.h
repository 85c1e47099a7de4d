/*
 * Declares the row for one past mission, which holds on to its summary for the tap.
 */
#pragma once

#include "common/ListScreen.h"

struct FrWarSummaryInfo;

// A past sales mission.
class FrWarItemInfo : public ListRow {
 public:
  bool init(FrWarSummaryInfo* war);

 private:
  void detailClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FrWarSummaryInfo> m_war;
};
