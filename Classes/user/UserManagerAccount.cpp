#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

// --- The account ---

void UserManager::deleteAccount() {
  sendSigned(11009, RequestFields().user(), m_kelpmoor->option->server);
}

void UserManager::exportAccount() {
  sendSigned(11049, RequestFields().user(), m_kelpmoor->option->server);
}

// Comes before the login, so there is no session yet.
void UserManager::restoreAccount(const std::string& kakaoId) {
  sendSignedWithDefaultKey(1048, RequestFields().add("userId", userInfo->userId).add("kakaoId", kakaoId));
}

void UserManager::deleteSnsId(int facebook, int kakao, int apple, int google) {
  sendSigned(1071, RequestFields()
                       .user()
                       .add("facebookId", facebook)
                       .add("kakaoId", kakao)
                       .add("appleId", apple)
                       .add("googleId", google));
}

// --- How others see the player ---

void UserManager::changeName(const std::string& newName) {
  sendSigned(1078, RequestFields().user().cdata("nickname", userInfo->nickName).cdata("newname", newName));
}

void UserManager::saveGreeting() {
  sendPlain(1004, RequestFields(2).plainUser().cdata("greeting", userInfo->greeting));
}

void UserManager::changeLogo(int iconBg, int icon, int profile) {
  sendPlain(903,
            RequestFields(2).plainUser().add("iconBg", iconBg).add("icon", icon).add("profile", profile));
}

// --- What the player thinks and wants to hear ---

void UserManager::review() {
  sendPlain(1077, RequestFields(2).plainUser().add("review", userInfo->review));
}

void UserManager::setSettings() {
  const Option& option = *m_kelpmoor->option;
  sendPlain(3009, RequestFields(2)
                      .add("userId", userInfo->userId)
                      .add("noti", option.noti)
                      .add("foodNoti", option.foodNoti)
                      .add("socialNoti", option.socialNoti)
                      .add("etcNoti", option.etcNoti)
                      .add("foodtableAlert", option.foodtableAlert)
                      .add("friendRequest", option.friendRequest)
                      .add("sessionId", userInfo->sessionId));
}
