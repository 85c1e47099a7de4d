#pragma once

#include <string>

#include "bridge/IFacebookLogin.h"
#include "bridge/IGoogleSignIn.h"
#include "bridge/IKakaoLogin.h"
#include "engine/base/Callback.h"
#include "network/SignInIds.h"

class Request;

// A service whose sign-in opens the player's account on every device, once it is linked.
class SignInLink : public engine::Object, public IFacebookLogin, public IKakaoLogin, public IGoogleSignIn {
 public:
  enum Service { FACEBOOK, KAKAO, APPLE, GOOGLE };
  // Why nobody is signed in now, though the player wanted it.
  static std::string whyNot(Service service);

  // `changed` hears when it was linked, and when it isn't any more.
  SignInLink(Service service, engine::Callback<> changed);

  bool isLinked() const;
  // Signs in, or offers to end the link.
  void clicked();

  void onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& errMsg) override;
  void onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& errMsg) override;
  void onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string& errMsg) override;
  void onCompleteUnlinkApp(bool ok, const std::string& errMsg) override;
  void onCompleteKakaoLogout(const std::string& msg) override;

 private:
  void signIn();
  void signedIn(bool ok, const std::string& id);
  SignInIds ids() const;
  void onConnectCompleted(const Request& answered);
  // The id opens another account, which the player may take it from.
  void changeSnsIdPopup();
  void changeSnsId();

  void unlink();
  void onDeleteCompleted();
  void forget();

  const Service m_service;
  const engine::Callback<> m_changed;
  engine::Ref<engine::Object> m_bridge;
  std::string m_id;  // until the server agrees
};
