#pragma once

#include <string>

#include "bridge/Bridge.h"
#include "bridge/IKakaoLogin.h"

// Signing in with Kakao. What is asked for with a listener is answered to it later.
class KakaoLogin : public Bridge<IKakaoLogin> {
 public:
  void Init(engine::Listener<IKakaoLogin> handler);
  void openSession(engine::Listener<IKakaoLogin> handler);
  void closeSession(engine::Listener<IKakaoLogin> handler);
  // Disconnects the Kakao account from the app.
  void unlinkApp(engine::Listener<IKakaoLogin> handler);
  void invite(engine::Listener<IKakaoLogin> handler, const std::string& uuid);

  bool isSessionOpen() const;
  std::string getAccessToken() const;
};
