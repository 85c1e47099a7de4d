/*
 * Asks the server which account a code belongs to, and then has that account taken over. Both
 * requests carry the player's own fields and go out signed; their answers come back through
 * readAnswer, which reads an account only out of the first. What it finds stays in `account`, and
 * the caller passes the user id to importAccount itself.
 */
#include "network/AccountImportManager.h"

#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

namespace {

enum OpCode { CHECK_CODE = 11050, IMPORT = 11051 };

}  // namespace

AccountImportManager::AccountImportManager() = default;
AccountImportManager::~AccountImportManager() = default;

Request* AccountImportManager::checkAccountImport(const std::string& accountCode) {
  return sendSigned(CHECK_CODE, RequestFields().user().add("accountCode", accountCode));
}

Request* AccountImportManager::importAccount(const std::string& accountCode, int importUserId) {
  return sendSigned(IMPORT,
                    RequestFields().user().add("accountCode", accountCode).add("importUserId", importUserId));
}

bool AccountImportManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // For IMPORT the result code alone decides; a check also needs a block that can be opened.
  return m_result == 0 && (opCode != CHECK_CODE || parseAccountImport(body));
}

bool AccountImportManager::parseAccountImport(const pugi::xml_node& body) {
  // No block: nobody has the code. An account that an earlier code found must not stand in for it.
  account = nullptr;
  if (xml::textOf(body, "userInfo").empty()) return true;
  pugi::xml_document document;
  if (!openBlock(body, "userInfo", player().sessionId, document)) return false;

  const pugi::xml_node block = document.child("userInfo");
  // Made only after the block has passed its signature, so a broken answer leaves no account
  // instead of a half-filled one.
  account = engine::make<UserInfo>();
  xml::read(block, "userId", account->userId);
  xml::read(block, "level", account->level);
  xml::read(block, "socialLevel", account->socialLevel);
  xml::read(block, "bestScore", account->bestScore);
  xml::read(block, "nickName", account->nickName, rules::NAME);
  xml::read(block, "shopNumber", account->shopNumber);
  xml::read(block, "profile", account->profile);
  xml::read(block, "iconBg", account->iconBg);
  xml::read(block, "icon", account->icon);
  xml::read(block, "photo", account->photo);
  return true;
}
