#pragma once

#include <string>

#include "bridge/IFacebookLogin.h"
#include "bridge/IGoogleSignIn.h"
#include "common/QtLayer.h"
#include "engine/input/Button.h"

class FacebookLogin;
class GoogleSignIn;
class Title;

// Asks how to sign in: with Google, with Facebook, or as a guest.
class Login : public QtLayer, public IFacebookLogin, public IGoogleSignIn {
 public:
  Login();
  ~Login() override;
  bool init(Title* title);

  void backKeyClicked() override { close(); }
  void onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& errMsg) override;
  void onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& errMsg) override;

 private:
  void googleClicked(engine::Object* sender, engine::ButtonEvent event);
  void facebookClicked(engine::Object* sender, engine::ButtonEvent event);
  void guestClicked(engine::Object* sender, engine::ButtonEvent event);
  void closeClicked(engine::Object* sender, engine::ButtonEvent event);
  void sayFailed(const char* korean, const char* english);

  Title* m_title = nullptr;  // the parent
  engine::Ref<GoogleSignIn> m_google;
  engine::Ref<FacebookLogin> m_facebook;
};
