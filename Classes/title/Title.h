#pragma once

#include <string>
#include <vector>

#include "bridge/IKakaoLogin.h"
#include "common/IWebviewPopup.h"
#include "common/LayoutNodes.h"
#include "engine/draw/Texture.h"
#include "engine/node/Scene.h"

class Request;
struct FacebookProfile;
struct GoogleProfile;
struct SignInIds;

// The first scene of every run and of every restart. It asks whether this version may play, finds the
// player's account, and logs in while a gauge fills; then the restaurant takes its place.
//
// An account is known by its user id on the game's own server, and by its Kakao id on the Kakao server, where
// nobody can register any more.
class Title : public engine::Layer, public IWebviewPopup, public IKakaoLogin, private LayoutNodes {
 public:
  ~Title() override;
  static engine::Scene* scene();
  bool init();

  // The sign-in ids that this run has gathered; the registration sends them all.
  std::string kakaoId, facebookId, googleId, appleId, playerId;

  // The way in, step by step (TitleAccount.cpp).
  void versionCheck(float = 0);
  void checkNotice();
  void checkLogin(float = 0);
  void login(float = 0);

  // Looks up the account behind an id, which a sign-in gave.
  void checkAccount(const SignInIds& ids);
  void setKakao(const KakaoProfile& profile);
  void setFacebook(const FacebookProfile& profile);
  void setGoogle(const GoogleProfile& profile);
  // Goes on without one, after a warning.
  void setGuest();
  void onAccountCheckCompleted(const Request& answered);

  // Registration: asks for the restaurant's number, then for the manager's name.
  void getShopName();
  void InitGetNickname();

  // The buttons of the server that is chosen now.
  void drawServerBtn();
  void showKakaoButton(bool visible);

  void onWebviewPopupClose() override;
  void onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string& errMsg) override;
  void update(float seconds) override;
  void keyReleased(int code) override;

 private:
  void makeManagers();
  void addButtons();
  void followWindow(float = 0);
  void readSavedAccounts();
  void skipAccount();
  bool isKakaoServer() const;
  // The button that the player signs in with on this server: start, or Kakao's.
  void showSignIn(bool visible);

  void startClicked();
  void kakaoClicked();
  void guestClicked();
  void serverClicked();

  void onVersionCheckCompleted(const Request& answered);
  void offerUpdate();
  void goOn();
  void openDownloadPage();
  void closeSignInChooser();
  void openPolicy();
  void offerRestore();
  void restoreAccount();
  void onRestoreAccountCompleted(const Request& answered);
  void onCompleteLogin(const Request& answered);
  void showLoading();
  void readPictures();

  engine::Layer* m_picture = nullptr;
  int m_gaugeFrames = 0;  // since the login was sent
  bool m_loggedIn = false;
  std::vector<int> m_accounts;              // that the profile has and the server may know
  std::vector<std::string> m_expected;      // what the restaurant showed first the last time
  std::vector<engine::Picture> m_pictures;  // as much of it as has been read
};
