#pragma once

#include <string>

#include "network/QtHttpClient.h"

class UserInfo;

// Takes over an account from another device by its code.
class AccountImportManager : public QtHttpClient {
 public:
  AccountImportManager();
  ~AccountImportManager() override;

  // The account that the last code belongs to; none for a code that nobody has.
  engine::Ref<UserInfo> account;

  Request* checkAccountImport(const std::string& accountCode);
  Request* importAccount(const std::string& accountCode, int importUserId);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  bool parseAccountImport(const pugi::xml_node& body);
};
