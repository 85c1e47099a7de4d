#pragma once

#include "cookbook/CookingInfo.h"

class OvenDeco;

// A dish goes into the bin, or a cooking is called off. When the server has agreed, the oven has room, and
// the player the gold that was promised.
class CookingRemoval : public engine::Object {
 public:
  CookingRemoval(OvenDeco* oven, CookingInfo* cooking, int refund)
      : m_oven(oven), m_cooking(cooking), m_refund(refund) {}

  void send();

 private:
  void onCookingDeleteCompleted();

  engine::Weak<OvenDeco> m_oven;
  engine::Ref<CookingInfo> m_cooking;
  int m_refund;
};
