#pragma once

#include <cstdint>
#include <string>

#include "network/QtHttpClient.h"
#include "network/SignInIds.h"

// Finds the account behind a sign-in id, and links ids to accounts.
class AccountCheckManager : public QtHttpClient {
 public:
  // The account that the last look-up found. It stays for the request that is to act on it.
  struct {
    int userId = 0;  // 0: no account has the id
    int level = 0;
    int socialLevel = 0;
    int bestScore = 0;
    std::string nickName;
    std::int64_t deleteTime = 0;  // seconds since the account was deleted; 0 when it wasn't
  } found;

  // Look-ups. Each takes the first id that is given.
  Request* accountCheck(const SignInIds& ids);
  // Links the id to the account, unless another one has it: then that one is found.
  Request* accountConnect(int userId, const SignInIds& ids);
  // Finds the account of an earlier Kakao id, which goes on under the current one.
  Request* getKakaoAccount(const std::string& currentId, const std::string& earlierId);

  // Moves all given ids from the account `deletedId` to the player's.
  Request* setSnsId(int deletedId, const SignInIds& ids);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void forgetFound();
  bool parseAccountCheck(const pugi::xml_node& body);
};
