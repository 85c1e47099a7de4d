#pragma once

#include <string>

#include "network/QtHttpClient.h"

// Hands a manager an answer without a network. True when its callback hears that all went well.
inline bool answered(QtHttpClient& manager, const std::string& document) {
  struct Outcome : engine::Object {
    void hear(bool result) { ok = result; }
    bool ok = false;
  };
  const auto outcome = engine::Ref<Outcome>(engine::make<Outcome>());
  manager.onHttpRequestCompleted(document, {outcome.get(), &Outcome::hear});
  return outcome->ok;
}
