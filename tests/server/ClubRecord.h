#pragma once

#include <map>
#include <string>

#include "Classes/cipher/Base64.h"

// What lets a player found a club or join one, for `changeRecord`.
inline std::map<std::string, std::string> readyForClubs(int level = 20) {
  return {
      {"level", std::to_string(level)},
      {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>8</category><itemId>0</itemId>"
                                            "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}};
}
