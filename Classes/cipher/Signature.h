#pragma once

#include <string>
#include <string_view>

// How short texts are hidden and blocks of the protocol are signed. Every key comes from the caller: a
// session id, before there is one the installation's `defaultKey`, and for what a profile keeps `profileKey`.
// Of a longer key the last 8 bytes count.
namespace cipher {

// Base64 text of the enciphered text.
std::string encrypt(std::string_view key, std::string_view text);
// Takes the cipher bytes, Base64 already removed. Bytes past the last whole block are ignored. A wrong key
// gives meaningless text, which the caller finds out by comparing.
std::string decrypt(std::string_view key, std::string_view bytes);

// Lowercase hexadecimal without leading zeros.
std::string getCrc32(std::string_view bytes);

// The signature that travels beside a block.
std::string getEncCrc(std::string_view block, std::string_view key);
// The checksum text that a signature carries.
std::string decodeEncCrc(std::string_view signature, std::string_view key);
bool checkEncCrc(std::string_view signature, std::string_view expectedCrc, std::string_view key);

}  // namespace cipher
