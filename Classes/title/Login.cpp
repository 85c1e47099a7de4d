/*
 * Turns the three buttons of the sign-in popup into steps on the title. Google and Facebook start
 * a sign-in with this popup as listener, and the answer returns through the matching onComplete
 * method. A profile goes on to the title, which looks up its account; a guest goes there directly.
 */
#include "title/Login.h"

#include "Kelpmoor.h"
#include "bridge/DesktopPhone.h"
#include "bridge/FacebookLogin.h"
#include "bridge/GoogleSignIn.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "setting/SignInLink.h"
#include "title/Title.h"

namespace {

// The hint about playing as a guest is added only when isPhoneThere() says no.
void tellWhyNot(SignInLink::Service service) {
  std::string text = SignInLink::whyNot(service);
  if (!isPhoneThere()) text += tr("\n게스트로 플레이할 수 있습니다.", "\nYou can play as a guest.");
  tell(text);
}

}  // namespace

// Defined here, where the bridge headers complete the types that Login.h only declares for its Ref
// members.
Login::Login() = default;
Login::~Login() = default;

bool Login::init(Title* title) {
  m_title = title;
  return read("ccb/title/select_login2.ccbi", engine::Bindings()
                                                  .selector("googleClicked", this, &Login::googleClicked)
                                                  .selector("facebookClicked", this, &Login::facebookClicked)
                                                  .selector("guestClicked", this, &Login::guestClicked));
}

void Login::googleClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->m_bGoogleLogin = true;
  // Made at the first press and kept, so another try uses the same object.
  if (!m_google) m_google = engine::make<GoogleSignIn>();
  m_google->googleSignIn(this);
}

void Login::facebookClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->m_bFacebookLogin = true;
  if (!m_facebook) m_facebook = engine::make<FacebookLogin>();
  // Facebook would answer with the account of an earlier session.
  m_facebook->closeSession();
  m_facebook->openSession(this);
}

void Login::guestClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_title->setGuest();
}

void Login::onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& /*errMsg*/) {
  // The flag set by googleClicked() is taken back first, whatever the outcome.
  m_kelpmoor->m_bGoogleLogin = false;
  if (ok) {
    m_title->setGoogle(profile);
  } else {
    tellWhyNot(SignInLink::GOOGLE);
  }
}

void Login::onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& /*errMsg*/) {
  m_kelpmoor->m_bFacebookLogin = false;
  if (ok) {
    m_title->setFacebook(profile);
  } else {
    tellWhyNot(SignInLink::FACEBOOK);
  }
}
