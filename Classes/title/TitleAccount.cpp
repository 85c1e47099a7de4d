/*
 * Leads from the version check to a login. versionCheck() takes the first saved account as
 * player().userId, and goOn(), checkNotice() and checkLogin() follow. There a known user id logs
 * in, a saved Kakao id is looked up, and otherwise the sign-in button appears. The sign-ins meet
 * in checkAccount(), whose answer leads to registration, to a restore or to login(). Most steps
 * continue in a callback from the server or a popup, so player().userId, kakaoId and m_accounts
 * carry the state between them.
 */
#include "Kelpmoor.h"
#include "bridge/IFacebookLogin.h"
#include "bridge/IGoogleSignIn.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "engine/Host.h"
#include "engine/system/Scheduler.h"
#include "network/AccountCheckManager.h"
#include "network/Request.h"
#include "network/ShopNameManager.h"
#include "network/VersionManager.h"
#include "rules/Results.h"
#include "setting/SignInLink.h"
#include "title/GetKakaoAccount.h"
#include "title/GetNickname.h"
#include "title/Login.h"
#include "title/Policy.h"
#include "title/Title.h"
#include "user/SavedAccounts.h"
#include "user/UserManager.h"

using engine::host;

namespace {

// A deleted account can be had back for a day.
constexpr int RESTORE_SECONDS = 86400;

}  // namespace

// --- The accounts that this device knows ---

void Title::readSavedAccounts() {
  // On the Kakao server the list stays empty. The user id is then 0, which makes checkLogin() look
  // up the Kakao id instead.
  m_accounts.clear();
  if (isKakaoServer()) {
    kakaoId = m_kelpmoor->qtUtil->getSavedKakaoId();
  } else {
    m_accounts = SavedAccounts().numbers();
  }
  player().userId = m_accounts.empty() ? 0 : m_accounts.front();
}

// This server doesn't know it. Another one may, so it stays in the profile.
void Title::skipAccount() {
  // With accounts 12 and 34, the first call leaves 34 as the user id and the second leaves 0. The
  // test matters because erasing from an empty vector is undefined.
  if (!m_accounts.empty()) m_accounts.erase(m_accounts.begin());
  player().userId = m_accounts.empty() ? 0 : m_accounts.front();
}

// --- Version and notice ---

void Title::versionCheck(float) {
  // Read anew with each check, since SelectServer comes back here after a change of server.
  readSavedAccounts();
  if (!m_kelpmoor->versionManager) m_kelpmoor->versionManager = engine::make<VersionManager>();
  askServer(m_kelpmoor->versionManager->versionCheck(), this, &Title::onVersionCheckCompleted,
            Wait::GOING_ON);
}

void Title::onVersionCheckCompleted(const Request& answered) {
  // Tested before the general result, so that a newer version gets its own question.
  if (answered.result() == rules::NEWER_VERSION) return offerUpdate();
  if (!answered.isGranted()) return answered.tellFailure();
  goOn();
}

// With this version, also when there is a newer one.
void Title::goOn() {
  kakaoId = m_kelpmoor->qtUtil->getSavedKakaoId();
  // Only who has played on the Kakao server gets to choose between the two.
  if (!kakaoId.empty() || isKakaoServer()) {
    node("layerServer")->setVisible(true);
    drawServerBtn();
  }
  checkNotice();
}

void Title::offerUpdate() {
  const engine::Callback<> update(this, &Title::openDownloadPage);
  const engine::Callback<> exit(m_kelpmoor, &Kelpmoor::Exit);
  const bool hasPage = !m_kelpmoor->m_downloadUrl.empty();
  // Neither answer leads to goOn() here: openDownloadPage() ends with Exit() as well. Without a
  // page, confirming just leaves the game.
  if (m_kelpmoor->versionManager->mandatory == 1) {
    std::string duty =
        tr("새로운 버전을 설치해야 합니다.", "You must install the new version of Yoska Kelpmoor 2.");
    if (hasPage) duty += tr("\n다운로드 페이지로 이동합니다.", "\nMove to the download page.");
    askAnswer(POPUP_CONFIRM, duty, engine::make<AlertAnswer>(hasPage ? update : exit, exit));
  } else if (!hasPage) {
    goOn();
  } else {
    askAnswer(POPUP_YES_NO,
              tr("새로운 버전이 나왔습니다.\n업데이트 하시겠어요?",
                 "The new version of Yoska Kelpmoor 2 has been released.\nDo you want to update?"),
              engine::make<AlertAnswer>(update, engine::Callback<>(this, &Title::goOn)));
  }
}

void Title::openDownloadPage() {
  m_kelpmoor->qtUtil->OpenUrl(m_kelpmoor->m_downloadUrl);
  m_kelpmoor->Exit();
}

void Title::checkNotice() {
  Option& option = *m_kelpmoor->option;
  const VersionManager& version = *m_kelpmoor->versionManager;
  if (!version.isNoticeDue(option.noticeId)) {
    checkLogin();
    return;
  }
  const int language = m_kelpmoor->isKorean() ? 0 : 1;
  const VersionManager::Notice& notice = version.notice;
  // The way in pauses here; onWebviewPopupClose() takes it up again with checkLogin().
  openPopup<WebviewPopup>(this, notice.title[language], notice.url[language], notice.content[language]);
  // Stored as soon as the notice opens, so that isNoticeDue() is asked with this id the next time.
  option.noticeId = notice.id;
  option.saveOption();
}

void Title::onWebviewPopupClose() {
  host().scheduler().after(0.01F, engine::Callback<float>(this, &Title::checkLogin));
}

// --- Which account ---

void Title::checkLogin(float) {
  VersionManager* version = m_kelpmoor->versionManager;
  if (version && version->deleteTime > 0) {
    // Reset so that it counts once. Otherwise the next checkLogin() would drop another account
    // too.
    version->deleteTime = 0;
    skipAccount();
  }
  if (player().userId != 0) {
    host().scheduler().after(0.01F, engine::Callback<float>(this, &Title::login));
    return;
  }
  if (isKakaoServer() && !kakaoId.empty()) {
    checkAccount({.kakao = kakaoId.c_str()});
  } else {
    showSignIn(true);
  }
}

void Title::closeSignInChooser() {
  // There may be no chooser, as when checkLogin() looks up a saved Kakao id.
  if (Login* chooser = openedPopup<Login>()) chooser->closeClicked();
}

void Title::checkAccount(const SignInIds& ids) {
  // Hidden while the question is under way, so that no second sign-in starts from the title;
  // onAccountCheckCompleted() shows it again.
  showSignIn(false);
  closeSignInChooser();
  askServer(m_kelpmoor->accountCheckManager->accountCheck(ids), this, &Title::onAccountCheckCompleted,
            Wait::GOING_ON);
}

void Title::onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string& /*errMsg*/) {
  m_kelpmoor->m_bKakaoLogin = false;
  if (ok) {
    setKakao(profile);
  } else {
    tell(SignInLink::whyNot(SignInLink::KAKAO));
  }
}

void Title::setKakao(const KakaoProfile& profile) {
  // Kept in the member before the lookup, because onAccountCheckCompleted() saves it from there
  // once the account is found.
  kakaoId = profile.id;
  checkAccount({.kakao = kakaoId.c_str()});
}

void Title::setFacebook(const FacebookProfile& profile) {
  facebookId = profile.id;
  checkAccount({.facebook = facebookId.c_str()});
}

void Title::setGoogle(const GoogleProfile& profile) {
  googleId = profile.playerId;
  checkAccount({.google = googleId.c_str()});
}

void Title::setGuest() {
  closeSignInChooser();
  askPlayer(tr("게스트로 로그인 할 경우\n게임 삭제, 디바이스 변경, 탈퇴시\n데이터가 삭제될 수 있습니다.",
               "If you login as a guest,\nyour progress can be deleted\nwhen you delete the game, change the "
               "device or "
               "delete your account."),
            this, &Title::openPolicy);
}

void Title::openPolicy() {
  openPopup<Policy>(this);
}

void Title::onAccountCheckCompleted(const Request& answered) {
  const AccountCheckManager& accounts = *m_kelpmoor->accountCheckManager;
  // Needed for the outcomes that leave the player on the title. When a login follows,
  // showLoading() hides it again.
  showSignIn(true);
  // Set before the cases are told apart, since login() and the restore work with this id. It is 0
  // when no account was found.
  player().userId = accounts.found.userId;
  // Also for an answer that can't be read: it doesn't say that there is no account.
  if (!answered.isGranted()) {
    answered.tellFailure();
  } else if (accounts.found.userId == 0) {
    // The Kakao server takes no new players, so they are asked for another Kakao account. On the
    // game's own server registration begins with the policy.
    if (isKakaoServer()) {
      showKakaoButton(false);
      m_kelpmoor->qtUtil->playEffect("pop_out");
      openPopup<GetKakaoAccount>(this);
    } else {
      openPolicy();
    }
  } else if (accounts.found.deleteTime > 0) {
    offerRestore();
  } else {
    // Remembered only for an account that is found and not deleted, so that the next start can do
    // without a sign-in.
    if (isKakaoServer()) {
      m_kelpmoor->qtUtil->setKakaoId(kakaoId);
    } else {
      m_kelpmoor->qtUtil->setUserId(player().userId);
    }
    login();
  }
}

// --- An account that was deleted less than a day ago ---

void Title::offerRestore() {
  const auto& account = m_kelpmoor->accountCheckManager->found;
  // The deletion time counts the seconds since then: 3600 leaves 86400 - 3600 = 82800, which is 23
  // hours.
  const std::string left =
      m_kelpmoor->qtUtil->getRemainTime5(RESTORE_SECONDS - static_cast<int>(account.deleteTime));
  askPlayer(tr("회원 탈퇴한 계정입니다.\n닉네임:{} ({} 레벨)\n탈퇴 후 24시간 이내에는 탈퇴 철회가 "
               "가능합니다.\n탈퇴를 철회하시고 게임을 바로 이용하시겠어요?\n\n{} 남음",
               "The account was deleted.\nNickname:{} ({} Level)\nYou can get your account back within 24 "
               "hours after deleting it.\nDo you want to restore your account and play the game right "
               "away?\n\nremaining time: {}",
               account.nickName, account.level, left),
            this, &Title::restoreAccount);
}

void Title::restoreAccount() {
  askServer(m_kelpmoor->userManager->restoreAccount(kakaoId), this, &Title::onRestoreAccountCompleted);
}

// The day may be over in which that was possible.
void Title::onRestoreAccountCompleted(const Request& answered) {
  if (!answered.isGranted()) return answered.tellRefusal();
  // The lookup didn't save the id, as it turned to offerRestore() instead. It is saved now that
  // the account is back.
  if (!isKakaoServer()) m_kelpmoor->qtUtil->setUserId(player().userId);
  login();
}

// --- Registration ---

void Title::getShopName() {
  if (!m_kelpmoor->shopNameManager) m_kelpmoor->shopNameManager = engine::make<ShopNameManager>();
  askServer(m_kelpmoor->shopNameManager->getShopName(), this, &Title::InitGetNickname);
}

void Title::InitGetNickname() {
  openPopup<GetNickname>(this);
}

// --- Login ---

void Title::login(float) {
  SavedAccounts().use(player().userId);
  Request* login = m_kelpmoor->userManager->login();
  if (!login) return;  // the player has been told why
  // Comes after the test for a request, so that the sign-in button stays when there is none. It
  // also comes before sending, as it clears m_loggedIn, which the answer sets.
  showLoading();
  askServer(login, this, &Title::onCompleteLogin);
  m_kelpmoor->removeUnusedTextures();
}

void Title::onCompleteLogin(const Request& answered) {
  m_loggedIn = answered.isGranted();
  // Only an account that the server let in is kept. The scene isn't changed here: update() does
  // that when it sees m_loggedIn with a full gauge.
  if (m_loggedIn) return SavedAccounts().keep(player().userId);
  stopUpdate();
  // Only an unknown account leads to the next one; after any other failure the list stays as it
  // is.
  if (answered.result() != rules::UNKNOWN_ACCOUNT) return answered.tellFailure();
  skipAccount();
  // Each round takes one account off the list, so the tries come to an end. If 12 and 34 are both
  // unknown, the second answer leaves 0 and the start button returns.
  if (player().userId != 0) return login();
  node("layerProgress")->setVisible(false);
  node("btnStart")->setVisible(true);
}
