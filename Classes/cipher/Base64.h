#pragma once

#include <string>
#include <string_view>

namespace cipher {

// Standard alphabet, filled up with "=", no line breaks.
std::string base64_encode(std::string_view bytes);

// Decodes up to the first character that isn't part of the alphabet, and ignores the rest.
std::string base64_decode(std::string_view text);

}  // namespace cipher
