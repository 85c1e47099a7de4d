/*
 * Sends the requests that concern the player's account, profile and settings. Each method packs
 * its fields and hands them to one of the senders: signed, signed with the default key, or plain.
 * Nothing here changes the player's record; some methods send what the record or the options
 * already hold, so the caller must set those first.
 */
#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/RequestFields.h"
#include "user/UserManager.h"

// --- The account ---

Request* UserManager::deleteAccount() {
  return sendSigned(11009, RequestFields().user(), m_kelpmoor->option->server);
}

Request* UserManager::exportAccount() {
  return sendSigned(11049, RequestFields().user(), m_kelpmoor->option->server);
}

// Comes before the login, so there is no session yet.
Request* UserManager::restoreAccount(const std::string& kakaoId) {
  // The user id is added by hand, since user() is for requests within a session.
  return sendSignedWithDefaultKey(1048,
                                  RequestFields().add("userId", userInfo->userId).add("kakaoId", kakaoId));
}

Request* UserManager::deleteSnsId(int facebook, int kakao, int apple, int google) {
  // The four numbers go out exactly as given, in one request, so a caller can deal with several
  // accounts at once.
  return sendSigned(1071, RequestFields()
                              .user()
                              .add("facebookId", facebook)
                              .add("kakaoId", kakao)
                              .add("appleId", apple)
                              .add("googleId", google));
}

// --- How others see the player ---

Request* UserManager::changeName(const std::string& newName) {
  // The present name goes along with the new one, and the record still holds the old name when
  // this returns. Both are free text and so travel as cdata.
  return sendSigned(1078,
                    RequestFields().user().cdata("nickname", userInfo->nickName).cdata("newname", newName));
}

Request* UserManager::saveGreeting() {
  // The text comes from the record, so a new greeting must be stored there before the call.
  return sendPlain(1004, RequestFields(2).plainUser().cdata("greeting", userInfo->greeting));
}

Request* UserManager::changeLogo(int iconBg, int icon, int profile) {
  // Unlike the greeting, these come from the arguments; the record isn't read or updated here.
  return sendPlain(
      903, RequestFields(2).plainUser().add("iconBg", iconBg).add("icon", icon).add("profile", profile));
}

// --- What the player thinks and wants to hear ---

Request* UserManager::review() {
  return sendPlain(1077, RequestFields(2).plainUser().add("review", userInfo->review));
}

Request* UserManager::setSettings() {
  const Option& option = *m_kelpmoor->option;
  // All the settings go out together, so changing one still sends the present state of the others.
  return sendPlain(3009, RequestFields(2)
                             .add("userId", userInfo->userId)
                             .add("noti", option.noti)
                             .add("foodNoti", option.foodNoti)
                             .add("socialNoti", option.socialNoti)
                             .add("etcNoti", option.etcNoti)
                             .add("foodtableAlert", option.foodtableAlert)
                             .add("friendRequest", option.friendRequest)
                             .add("sessionId", userInfo->sessionId));
}
