#pragma once

#include "common/ListScreen.h"

class FrInfo;

// A club in a list: found by a search, or in its place of a ranking.
class FrItemInfo : public ListRow {
 public:
  enum Shows { NOTHING_ELSE, LEVEL, SCORE };
  bool init(FrInfo* club, int place, Shows shows = NOTHING_ELSE);

 private:
  void detailClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FrInfo> m_club;
};
