#pragma once

#include "cookbook/StallCookBook.h"

class SocialOvenDeco;

// The cook book of the stand for friends.
class SocialCookBook : public StallCookBook {
 public:
  bool init(SocialOvenDeco* stand);
};
