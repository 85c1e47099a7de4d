/*
 * Asks the server which account belongs to a sign-in id, connects an id with an account, or moves
 * ids to the player's account. Except for the move, each request first clears found, and its
 * answer fills it in again. A successful answer with a userId of 0 therefore means that no account
 * was found. The move is signed by sendSigned instead of with the default key, and nothing but its
 * result is read.
 */
#include "network/AccountCheckManager.h"

#include <initializer_list>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "network/Constants.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

enum OpCode { CONNECT = 1047, KAKAO_ACCOUNT = 1049, MOVE_IDS = 1067, CHECK = 11047 };

// Borrows both texts for the length of a call; a null value stands for an id that isn't given.
struct Id {
  const char* name;
  const char* value;
};

// Adds only the first id that is given, so the order of the list decides. With no facebook id but
// a kakao and a google id, just kakaoId is sent; with none at all, no field is added.
void addFirst(RequestFields& fields, std::initializer_list<Id> ids) {
  for (const Id& id : ids) {
    if (!id.value) continue;
    fields.add(id.name, id.value);
    return;
  }
}

}  // namespace

Request* AccountCheckManager::accountCheck(const SignInIds& ids) {
  forgetFound();
  RequestFields fields;
  addFirst(fields, {{"facebookId", ids.facebook},
                    {"kakaoId", ids.kakao},
                    {"googleId", ids.google},
                    {"appleId", ids.apple}});
  return sendSignedWithDefaultKey(CHECK, fields, m_kelpmoor->option->server);
}

Request* AccountCheckManager::accountConnect(int userId, const SignInIds& ids) {
  forgetFound();
  RequestFields fields;
  fields.add("userId", userId);
  addFirst(fields, {{"facebookId", ids.facebook},
                    {"kakaoId", ids.kakao},
                    {"appleId", ids.apple},
                    {"googleId", ids.google}});
  fields.add("sessionId", player().sessionId);
  return sendSignedWithDefaultKey(CONNECT, fields, m_kelpmoor->option->server);
}

// Both ids are plain strings, so the compiler won't notice if they are swapped: the current one
// goes out as kakaoId2, the earlier one as kakaoId.
Request* AccountCheckManager::getKakaoAccount(const std::string& currentId, const std::string& earlierId) {
  forgetFound();
  return sendSignedWithDefaultKey(KAKAO_ACCOUNT,
                                  RequestFields(2).add("kakaoId2", currentId).add("kakaoId", earlierId));
}

// Offers all four ids at once, not just the first one given, and leaves found alone.
Request* AccountCheckManager::setSnsId(int deletedId, const SignInIds& ids) {
  // An id that isn't given leaves no element.
  return sendSigned(MOVE_IDS, RequestFields()
                                  .add("userId", player().userId)
                                  .add("deletedId", deletedId)
                                  .add("facebookId", ids.facebook)
                                  .add("kakaoId", ids.kakao)
                                  .add("appleId", ids.apple)
                                  .add("googleId", ids.google)
                                  .add("sessionId", player().sessionId));
}

// The other members keep what an earlier answer left in them, so look at userId before using them.
void AccountCheckManager::forgetFound() {
  found.userId = 0;
  found.deleteTime = 0;
}

bool AccountCheckManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // A failed result stops here, before the body is looked at, and found stays cleared.
  return m_result == 0 && (opCode == MOVE_IDS || parseAccountCheck(body));
}

// Returns false only when there is a block that can't be opened. Finding no account is a valid
// answer, not a failure.
bool AccountCheckManager::parseAccountCheck(const pugi::xml_node& body) {
  // No block: no account has the id.
  if (xml::textOf(body, "userInfo").empty()) return true;
  pugi::xml_document document;
  if (!openBlock(body, "userInfo", m_kelpmoor->qtUtil->defaultKey(), document)) return false;

  const pugi::xml_node account = document.child("userInfo");
  xml::read(account, "userId", found.userId);
  xml::read(account, "level", found.level);
  xml::read(account, "socialLevel", found.socialLevel);
  xml::read(account, "bestScore", found.bestScore);
  xml::read(account, "nickName", found.nickName, rules::NAME);
  xml::read(account, "deleteTime", found.deleteTime);
  // Done as soon as an account has been read, also when it was only looked up and not connected.
  m_kelpmoor->constants->moveTo(xml::textOf(account, "server_url"), xml::textOf(account, "img_server_url"));
  return true;
}
