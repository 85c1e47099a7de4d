#pragma once

#include <string>

#include "Classes/cipher/Base64.h"

// A first floor with all the staff that a second layout asks for, as the server keeps it ("decoInfo"): one
// table with two chairs, and two food tables. Its "sizeIndex" is 24.
inline std::string largeFloor() {
  std::string text = "<di h='12' v='12'><fc i='0' h='11' v='10'/><fc i='1' h='1'/><ti i='0' v='4' d='2'/>";
  for (int i = 0; i < 9; ++i)
    text += "<ov i='" + std::to_string(i) + "' h='" + std::to_string(i + 1) + "' v='9' d='3'/>";
  for (int i = 0; i < 3; ++i)
    text += "<ph i='" + std::to_string(i) + "' h='" + std::to_string(2 * i + 1) + "' v='12'/>";
  return cipher::base64_encode(
      text +
      "<so i='0' h='5' v='11' d='3'/><ca i='0' h='11' v='1' d='3'/><ca i='1' h='11' v='3' d='3'/>"
      "<ta i='0' h='4' v='4'/><ch i='0' h='3' v='4' d='2'/><ch i='0' h='5' v='4'/>"
      "<ft i='0' h='11' v='6' f='1'/><ft i='0' h='11' v='7' f='2'/></di>");
}
