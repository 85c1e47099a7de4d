/*
 * Registers the listener before it calls Java, so that the result finds somebody to hear it.
 */
#include "bridge/FacebookLogin.h"

#include "bridge/JavaClass.h"

namespace {

constexpr JavaClass JAVA("FacebookLogin");

}  // namespace

void FacebookLogin::openSession(engine::Listener<IFacebookLogin> handler) {
  registerListener(handler);
  JAVA.call("openSession");
}

void FacebookLogin::closeSession() {
  JAVA.call("closeSession");
}
