#pragma once

#include "bridge/Bridge.h"
#include "bridge/IGoogleSignIn.h"

// Signing in with Google.
class GoogleSignIn : public Bridge<IGoogleSignIn> {
 public:
  void googleSignIn(const engine::Listener<IGoogleSignIn>& handler);
};
