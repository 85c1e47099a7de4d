#pragma once

#include <cstdint>

#include "common/IQtPopup.h"
#include "videoAd/VideoAd.h"

namespace engine {
class Node;
}
class CookingInfo;
class OvenDeco;

// A video that finishes the dish of an oven at once, a few times a day.
//
// A dish that is ready before its video has ended is left alone: then nothing is sent, and nothing counted.
class CookingVideo : public VideoAd, public IQtPopup {
 public:
  // Asks the player; the question can be withdrawn. None when no video is ready, which the player reads then.
  static CookingVideo* offer(OvenDeco* oven, CookingInfo* cooking);
  // How many are left today, in the middle of the layer.
  static void drawCount(engine::Node* layer);

  CookingVideo(OvenDeco* oven, CookingInfo* cooking);
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event) override;
  void cancelClicked(engine::Object*, engine::ButtonEvent) override {}

  void earned() override;
  void closed() override;

 private:
  bool isCooking() const;
  void play();
  void onCookingFinished();
  void showPaid() const;

  engine::Weak<OvenDeco> m_oven;
  engine::Ref<CookingInfo> m_cooking;
  std::int64_t m_rewardId = 0;
  bool m_isEarned = false;
  bool m_isFinished = false;  // the dish, and the server agrees
  bool m_isClosed = false;
};
