/*
 * Turns bytes into Base64 text and back by shifting them through a 32-bit register and taking out
 * six or eight bits at a time.
 */
#include "Classes/cipher/Base64.h"

#include <array>
#include <cstdint>

namespace cipher {
namespace {

constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::uint8_t FOREIGN = 255;

constexpr auto VALUES = [] {
  std::array<std::uint8_t, 256> values{};
  values.fill(FOREIGN);
  for (std::size_t i = 0; i < ALPHABET.size(); ++i)
    values[static_cast<unsigned char>(ALPHABET[i])] = static_cast<std::uint8_t>(i);
  return values;
}();

}  // namespace

std::string base64_encode(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  std::uint32_t bits = 0;
  int count = 0;  // bits that wait for their character
  for (const char byte : bytes) {
    // Used bits run off the top of the register without harm, as no more than 12 are ever waiting.
    bits = bits << 8 | static_cast<unsigned char>(byte);
    for (count += 8; count >= 6; count -= 6) text += ALPHABET[bits >> (count - 6) & 63];
  }
  // The last bits move up with zeros below them: the single byte 77 gives "TQ", then "==".
  if (count > 0) text += ALPHABET[bits << (6 - count) & 63];
  while (text.size() % 4 != 0) text += '=';
  return text;
}

std::string base64_decode(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3 + 2);
  std::uint32_t bits = 0;
  int count = 0;
  for (const char character : text) {
    const std::uint8_t value = VALUES[static_cast<unsigned char>(character)];
    // The "=" ends the loop too; fewer than eight leftover bits are dropped.
    if (value == FOREIGN) break;
    bits = bits << 6 | value;
    count += 6;
    if (count < 8) continue;
    count -= 8;
    bytes += static_cast<char>(bits >> count & 255);
  }
  return bytes;
}

}  // namespace cipher
