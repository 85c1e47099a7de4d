#pragma once

#include <algorithm>
#include <functional>
#include <vector>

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

// For a list that comes anew while its rows are open: what has been there before under that number stays the
// same object, so what the player claims in such a row is claimed in the new list, too.
template <class T>
engine::Ref<T> sameOrNew(const std::vector<engine::Ref<T>>& before, int T::*number, int wanted) {
  const auto same = std::ranges::find(before, wanted, [number](const auto& one) { return (*one).*number; });
  return same == before.end() ? engine::Ref<T>(engine::make<T>()) : *same;
}
