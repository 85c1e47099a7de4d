#pragma once

#include "cookbook/Stove.h"
#include "engine/base/Listener.h"

// A dish goes into the bin, or a cooking is called off. When the server has agreed, the stove has room, and
// the player the gold that was promised.
class CookingRemoval : public engine::Object {
 public:
  CookingRemoval(Stove* stove, Cooking* cooking, int refund)
      : m_stove(stove), m_cooking(cooking), m_refund(refund) {}

  void send();

 private:
  void onCookingDeleteCompleted();

  engine::Listener<Stove> m_stove;
  engine::Ref<Cooking> m_cooking;
  int m_refund;
};
