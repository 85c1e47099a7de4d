#include "bridge/GoogleSignIn.h"

#include "bridge/JavaClass.h"
#include "engine/system/Log.h"

void GoogleSignIn::googleSignIn(engine::Listener<IGoogleSignIn> handler) {
  engine::log("GoogleSignIn::googleSignIn called.");
  registerListener(handler);
  JavaClass("GoogleSignIn").call("googleSignIn");
}
