/*
 * Links the player's game account to an account at an outside service, and ends such a link. A
 * click leads to the service's sign-in, whose answer arrives in signedIn(); the server is then
 * asked to connect the id, and onConnectCompleted() either writes it into the player's record or
 * first asks whether to take it from another account. Ending a link goes to the server first, for
 * Kakao then to the service too, and last to forget(). The SERVICES table holds what differs
 * between the services, and m_id carries the id from one step to the next.
 */
#include "setting/SignInLink.h"

#include <utility>

#include "Kelpmoor.h"
#include "bridge/DesktopPhone.h"
#include "bridge/FacebookLogin.h"
#include "bridge/GoogleSignIn.h"
#include "bridge/KakaoLogin.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/AccountCheckManager.h"
#include "network/Request.h"
#include "setting/Departure.h"
#include "user/UserManager.h"

namespace {

// In the order of SignInLink::Service.
constexpr struct {
  // Pointers to members let one piece of code serve each service: for KAKAO, `given` picks
  // SignInIds::kakao, `linked` picks UserInfo::kakaoId and `isUnderWay` picks m_bKakaoLogin. A new
  // row needs its place in the enum as well.
  const char *korean, *english;
  const char* koreanLink;
  const char* englishSignIn;
  const char* SignInIds::*given;
  std::string UserInfo::*linked;
  bool Kelpmoor::*isUnderWay;  // the player may be away for some time
} SERVICES[] = {
    {"페이스북", "Facebook", "페이스북 계정 연결", "Facebook login", &SignInIds::facebook,
     &UserInfo::facebookId, &Kelpmoor::m_bFacebookLogin},
    {"카카오", "Kakao", "카카오 연결", "Kakao login", &SignInIds::kakao, &UserInfo::kakaoId,
     &Kelpmoor::m_bKakaoLogin},
    {"애플", "Apple", "애플 계정 연결", "Apple login", &SignInIds::apple, &UserInfo::appleId,
     &Kelpmoor::m_bAppleLogin},
    {"구글", "Google", "구글 계정 연결", "Google signin", &SignInIds::google, &UserInfo::googleId,
     &Kelpmoor::m_bGoogleLogin},
};

std::string nameOf(SignInLink::Service service) {
  return tr(SERVICES[service].korean, SERVICES[service].english);
}

// A reference into the player's record, so that writing to it links or unlinks at once for whoever
// reads that record.
std::string& linkedId(SignInLink::Service service) {
  return player().*SERVICES[service].linked;
}

}  // namespace

std::string SignInLink::whyNot(Service service) {
  if (!isPhoneThere())
    return tr("이 기기에서는 {} 로그인을 할 수 없습니다.", "{} login isn't possible on this machine.",
              nameOf(service));
  if (service == APPLE)
    return tr("안드로이드 디바이스에서는 사용할 수 없습니다.", "Not available on the Android device.");
  // Both languages get both names and pick one by number: for GOOGLE the Korean text takes {0},
  // "구글", and the English one {1}, "Google signin".
  return tr("{0} 로그인을 취소했거나 실패했습니다.", "{1} was canceled or failed.", SERVICES[service].korean,
            SERVICES[service].englishSignIn);
}

SignInLink::SignInLink(Service service, engine::Callback<> changed)
    : m_service(service), m_changed(std::move(changed)) {}

bool SignInLink::isLinked() const {
  return !linkedId(m_service).empty();
}

void SignInLink::clicked() {
  // Ends here whether linked or not, so neither signIn() nor unlink() is reached for this service.
  if (m_service == APPLE) return tell(whyNot(APPLE));
  if (m_service != GOOGLE) m_kelpmoor->qtUtil->playEffect("pop_out");
  if (!isLinked()) return signIn();
  askPlayer(tr("{} 계정 연결을 해제하시겠어요?", "Do you want to disconnect from your {} account?",
               nameOf(m_service)),
            this, &SignInLink::unlink);
}

// --- Linking ---

void SignInLink::signIn() {
  // Set before the service opens; signedIn() clears the same flag, whether the sign-in succeeded
  // or not.
  m_kelpmoor->*SERVICES[m_service].isUnderWay = true;
  if (m_service == KAKAO) {
    m_kelpmoor->kakaoLogin->openSession(this);
  } else if (m_service == GOOGLE) {
    auto* google = engine::make<GoogleSignIn>();
    // Held by the member, because the answer comes after this method has returned and the bridge
    // has to live until then.
    m_bridge = google;
    google->googleSignIn(this);
  } else {
    auto* facebook = engine::make<FacebookLogin>();
    m_bridge = facebook;
    // It would answer with the account of an earlier session.
    facebook->closeSession();
    facebook->openSession(this);
  }
}

void SignInLink::onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string&) {
  signedIn(ok, profile.id);
}

void SignInLink::onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string&) {
  signedIn(ok, profile.playerId);
}

void SignInLink::onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string&) {
  signedIn(ok, profile.id);
}

void SignInLink::signedIn(bool ok, const std::string& id) {
  m_kelpmoor->*SERVICES[m_service].isUnderWay = false;
  if (!ok) return tell(whyNot(m_service));
  // Kept beyond this call: the player may still have to confirm, and then changeSnsId() sends the
  // same id again.
  m_id = id;
  askServer(m_kelpmoor->accountCheckManager->accountConnect(player().userId, ids()), this,
            &SignInLink::onConnectCompleted);
}

SignInIds SignInLink::ids() const {
  SignInIds ids;
  // Points into m_id instead of copying it, so m_id must stay unchanged for as long as the result
  // is in use. The ids of the other services are left as SignInIds makes them.
  ids.*SERVICES[m_service].given = m_id.c_str();
  return ids;
}

void SignInLink::onConnectCompleted(const Request& answered) {
  if (!answered.isGranted()) return answered.tellFailure();
  // Another account has this id. Nothing is written to the player's record yet; it stays as it was
  // if the player declines.
  if (m_kelpmoor->accountCheckManager->found.userId != 0) return changeSnsIdPopup();
  linkedId(m_service) = m_id;
  tell(tr("{} 계정을 연결하였습니다.", "Connected to your {} account.", nameOf(m_service)));
  m_changed();
}

void SignInLink::changeSnsIdPopup() {
  const auto& other = m_kelpmoor->accountCheckManager->found;
  askPlayer(tr("주의하세요!\n{0} 계정에 연결된 계정이 있습니다.\n닉네임:{1} ({2} 레벨)\n현재 계정을 {0} "
               "계정에 연결하면 {1} 계정과 {0} 계정과의 연결은 끊어집니다.\n계속 하시겠어요?",
               "Warning!\nWe have found an account that is connected to your {0} account.\nNickname:{1} ({2} "
               "Level)\nIf you connect your current account to your {0} account, the connection between {1} "
               "account and your {0} account will be disconnected.\nDo you want to continue?",
               nameOf(m_service), other.nickName, other.level),
            this, &SignInLink::changeSnsId);
}

void SignInLink::changeSnsId() {
  AccountCheckManager& accounts = *m_kelpmoor->accountCheckManager;
  // Takes the other account's number and leaves 0 behind. The answer comes to onConnectCompleted()
  // again, which would otherwise find the old number and put the same question once more.
  askServer(accounts.setSnsId(std::exchange(accounts.found.userId, 0), ids()), this,
            &SignInLink::onConnectCompleted);
}

// --- Ending the link ---

void SignInLink::unlink() {
  // Exactly one of the four is true, as m_service has one value.
  askServer(m_kelpmoor->userManager->deleteSnsId(m_service == FACEBOOK, m_service == KAKAO,
                                                 m_service == APPLE, m_service == GOOGLE),
            this, &SignInLink::onDeleteCompleted);
}

void SignInLink::onDeleteCompleted() {
  // The service itself still lets the app know the player.
  m_service == KAKAO ? m_kelpmoor->kakaoLogin->unlinkApp(this) : forget();
}

void SignInLink::onCompleteUnlinkApp(bool /*ok*/, const std::string& errMsg) {
  errMsg.empty() ? forget() : tell(errMsg);
}

// The id is cleared before m_changed is called, so a listener that asks isLinked() already hears
// no.
void SignInLink::forget() {
  m_id.clear();
  linkedId(m_service).clear();
  tell(tr("{0}{을} 해제하였습니다.", "Disconnected from your {1} account.", SERVICES[m_service].koreanLink,
          SERVICES[m_service].english));
  m_changed();
}

void SignInLink::onCompleteKakaoLogout(const std::string& /*msg*/) {
  Departure::returnToTitle();
}
