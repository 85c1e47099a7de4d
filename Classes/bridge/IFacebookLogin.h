#pragma once

#include <string>

struct FacebookProfile {
  std::string id;      // the Facebook account; empty when nobody signed in
  std::string detail;  // the game doesn't need it
};

// Hears how a Facebook sign-in ended. Facebook gives no reason: the error text is always empty.
class IFacebookLogin {
 public:
  virtual ~IFacebookLogin() = default;
  virtual void onCompleteFacebookLogin(bool ok, const FacebookProfile& profile,
                                       const std::string& errMsg) = 0;
};
