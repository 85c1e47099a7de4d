#pragma once

#include <functional>

#include "engine/base/Callback.h"
#include "user/Rewards.h"

class Request;

// The player claims something that waits for them, and has it as soon as the server agrees:
//
//   claim(m_present->reward, [this] { return server.getPresent(m_present); }, this,
//   &PresentItemInfo::claimed);
//
// A decoration lies in the storage while the request is made, which sends the storage along. Whoever claims
// is kept until the answer is there, and hears only when it is theirs.
void claim(const Reward& reward, const std::function<Request*()>& request, engine::Object* claimant,
           engine::Callback<> claimed);
template <class T, class Base>
void claim(const Reward& reward, const std::function<Request*()>& request, T* claimant,
           void (Base::*claimed)()) {
  claim(reward, request, claimant, engine::Callback<>(claimant, claimed));
}
