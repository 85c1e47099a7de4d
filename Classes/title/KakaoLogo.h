#pragma once

#include "engine/node/Scene.h"

// The splash of Kakao's game service.
class KakaoLogo : public engine::Layer {
 public:
  static engine::Scene* scene();
  bool init();
};
