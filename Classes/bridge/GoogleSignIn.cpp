/*
 * Starts the Google sign-in; the listener is registered first, so an answer can reach it.
 */
#include "bridge/GoogleSignIn.h"

#include "bridge/JavaClass.h"
#include "engine/system/Log.h"

void GoogleSignIn::googleSignIn(const engine::Listener<IGoogleSignIn>& handler) {
  engine::trace("GoogleSignIn::googleSignIn called.");
  registerListener(handler);
  JavaClass("GoogleSignIn").call("googleSignIn");
}
