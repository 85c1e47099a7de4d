#pragma once

#include <vector>

#include "network/QtHttpClient.h"
#include "news/NewsInfo.h"

// The news, and how much of everything is new.
class NewsManager : public QtHttpClient {
 public:
  // As the last answer listed them.
  std::vector<engine::Ref<NewsInfo>> news;

  Request* getNewsList();
  // How many notes, likes, presents and so on the player hasn't seen: into the record's `newCnt`.
  Request* getNewCnt();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void parseNewsList(const pugi::xml_node& body);
  static void parseNewCnt(const pugi::xml_node& body);
};
