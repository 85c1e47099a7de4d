/*
 * The result arrives later, through Bridge's newest listener.
 */
#pragma once

#include "bridge/Bridge.h"
#include "bridge/IGoogleSignIn.h"

// Signing in with Google.
class GoogleSignIn : public Bridge<IGoogleSignIn> {
 public:
  void googleSignIn(engine::Listener<IGoogleSignIn> handler);
};
