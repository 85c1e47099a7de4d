#pragma once

#include <string>

#include "bridge/IFacebookLogin.h"
#include "bridge/IGoogleSignIn.h"
#include "common/Popup.h"

class FacebookLogin;
class GoogleSignIn;
class Title;

// Asks how to sign in: with Google, with Facebook, or as a guest. It stays open for another try after a
// sign-in that failed.
class Login : public Popup, public IFacebookLogin, public IGoogleSignIn {
 public:
  Login();
  ~Login() override;
  bool init(Title* title);

  void onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& errMsg) override;
  void onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& errMsg) override;

 private:
  void googleClicked();
  void facebookClicked();
  void guestClicked();

  engine::Weak<Title> m_title;
  engine::Ref<GoogleSignIn> m_google;
  engine::Ref<FacebookLogin> m_facebook;
};
