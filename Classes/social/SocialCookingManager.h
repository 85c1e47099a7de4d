#pragma once

#include "network/QtHttpClient.h"
#include "social/SocialCookingInfo.h"

// Cooking at the stand for friends, and what they have bought there.
class SocialCookingManager : public QtHttpClient {
 public:
  Request* CookingCreate(const SocialCookingInfo& cooking, int gold);
  // It is called off, or thrown away; so much gold comes back.
  Request* CookingDelete(const SocialCookingInfo& cooking, int gold);
  // It is done early, for viroru or a magic potion; or its time is up.
  Request* CookingComplete(const SocialCookingInfo& cooking, int cash, int potion);
  Request* CookingCheckComplete(const SocialCookingInfo& cooking);
  Request* upgradeCookingSlot();

  // What friends have bought by now: the stand then has it.
  Request* getSocialCookingInfo();
  // All portions are sold. They also bring social experience.
  Request* socialCookingSellComplete(int socialExp, int soldCount);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;
};
