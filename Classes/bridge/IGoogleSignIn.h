#pragma once

#include <string>

struct GoogleProfile {
  std::string playerId;  // the Google account; empty when nobody signed in
  std::string displayName;
};

// Hears how a Google sign-in ended.
class IGoogleSignIn {
 public:
  virtual ~IGoogleSignIn() = default;
  virtual void onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& errMsg) = 0;
};
