/*
 * Results come back through JavaExports.cpp to the listener registered last.
 */
#pragma once

#include "bridge/Bridge.h"
#include "bridge/IFacebookLogin.h"

// Signing in with Facebook.
class FacebookLogin : public Bridge<IFacebookLogin> {
 public:
  void openSession(engine::Listener<IFacebookLogin> handler);
  void closeSession();
};
