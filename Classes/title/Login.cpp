#include "title/Login.h"

#include "Kelpmoor.h"
#include "bridge/FacebookLogin.h"
#include "bridge/GoogleSignIn.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "title/Title.h"

using engine::ButtonEvent;

Login::Login() = default;
Login::~Login() = default;

bool Login::init(Title* title) {
  QtLayer::init();
  m_title = title;
  m_kelpmoor->pushBlackObject(this);
  engine::Weak<engine::Label> labelTitle, labelGoogle, labelFacebook, labelGuest, labelLogin;
  addLayout(engine::readLayout("ccb/title/select_login2.ccbi",
                               engine::Bindings()
                                   .member("labelTitle", labelTitle)
                                   .member("labelGoogle", labelGoogle)
                                   .member("labelFacebook", labelFacebook)
                                   .member("labelGuest", labelGuest)
                                   .member("labelLogin", labelLogin)
                                   .selector("googleClicked", this, &Login::googleClicked)
                                   .selector("facebookClicked", this, &Login::facebookClicked)
                                   .selector("guestClicked", this, &Login::guestClicked)
                                   .selector("closeClicked", this, &Login::closeClicked)));
  setText(labelTitle, "로그인 선택", "Choose a login");
  setText(labelGoogle, "구글 계정으로 로그인", "Login with Google");
  setText(labelFacebook, "페이스북 계정으로 로그인", "Login with Facebook");
  setText(labelGuest, "게스트 로그인", "Login as a guest");
  setText(labelLogin,
          "SNS 계정에 연결하면 매장을 안전하게 저장할 수 있고\n여러개의 디바이스에서 플레이할 수 있습니다.",
          "Connect to SNS account to safeguard your progress\nand play on multiple devices.");
  setEventListener(true);
  return true;
}

void Login::googleClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->m_bGoogleLogin = true;
  if (!m_google) m_google = engine::make<GoogleSignIn>();
  m_google->googleSignIn(this);
}

void Login::facebookClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->m_bFacebookLogin = true;
  if (!m_facebook) m_facebook = engine::make<FacebookLogin>();
  // Facebook would answer with the account of an earlier session.
  m_facebook->closeSession();
  m_facebook->openSession(this);
}

void Login::guestClicked(engine::Object*, ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_title->setGuest();
}

void Login::closeClicked(engine::Object*, ButtonEvent) {
  close();
}

// The chooser stays open for another try.
void Login::sayFailed(const char* korean, const char* english) {
  m_kelpmoor->showAlert(this, POPUP_CONFIRM, tr(korean, english), nullptr);
}

void Login::onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& /*errMsg*/) {
  m_kelpmoor->m_bGoogleLogin = false;
  if (ok) {
    m_title->setGoogle(profile);
  } else {
    sayFailed("구글 로그인을 취소했거나 실패했습니다.", "Google signin was canceled or failed.");
  }
}

void Login::onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& /*errMsg*/) {
  m_kelpmoor->m_bFacebookLogin = false;
  if (ok) {
    m_title->setFacebook(profile);
  } else {
    sayFailed("페이스북 로그인을 취소했거나 실패했습니다.", "Facebook login was canceled or failed.");
  }
}
