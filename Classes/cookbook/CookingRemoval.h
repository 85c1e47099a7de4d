#pragma once

#include "cookbook/CookingInfo.h"
#include "cookbook/CookingManager.h"

class OvenDeco;

// A dish goes into the bin, or a cooking is called off. It lives until the server has answered; then the oven
// has room, and the player the gold that was promised.
class CookingRemoval : public CookingManager {
 public:
  CookingRemoval(OvenDeco* oven, CookingInfo* cooking, int refund)
      : m_oven(oven), m_cooking(cooking), m_refund(refund) {}

  void send();

 private:
  void onCookingDeleteCompleted(bool ok);

  engine::Weak<OvenDeco> m_oven;
  engine::Ref<CookingInfo> m_cooking;
  int m_refund;
};
