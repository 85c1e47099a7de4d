#pragma once

#include "common/ListScreen.h"
#include "news/NewsInfo.h"

// One piece of news, which may have a link.
class NewsItemInfo : public ListRow {
 public:
  bool init(NewsInfo* news, int index);

 private:
  void viewClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<NewsInfo> m_news;
};
