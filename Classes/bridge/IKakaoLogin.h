#pragma once

#include <array>
#include <string>

struct KakaoProfile {
  std::string id;                      // the Kakao account; empty when nobody signed in
  std::array<std::string, 3> details;  // what else Kakao tells; the game needs none of it
  int number = 0;
};

// Hears how a Kakao sign-in, sign-out or disconnection ended.
class IKakaoLogin {
 public:
  virtual ~IKakaoLogin() = default;
  virtual void onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string& errMsg) = 0;
  virtual void onCompleteUnlinkApp(bool /*ok*/, const std::string& /*errMsg*/) {}
  virtual void onCompleteKakaoLogout(const std::string& /*msg*/) {}
};
