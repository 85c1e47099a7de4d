#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Object.h"

// One piece of news. Texts and links come in Korean and (with a 2) in English.
class NewsInfo : public engine::Object {
 public:
  int newsId = 0;
  std::string titleTop, titleTop2;
  std::string titleBottom, titleBottom2;
  int browserType = 0;  // how the link opens: 1 in the game, 2 outside; there is none otherwise
  std::string url, url2;
  int timeDisplay = 0;                      // 1: shows how long it lasts
  std::int64_t startTime = 0, endTime = 0;  // seconds of the server's clock
  int eventType = 0;                        // other than 0: it tells of an event
};
