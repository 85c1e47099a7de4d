/*
 * Enciphers short texts with DES and signs blocks by enciphering the text of their CRC-32. Signing
 * goes from checksum through filling and DES to Base64, and checking takes the same steps
 * backwards. Each 8-byte block is enciphered independently of its neighbours.
 */
#include "Classes/cipher/Signature.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Crc32.h"
#include "Classes/cipher/Des.h"

namespace cipher {
namespace {

constexpr std::size_t BLOCK = 8;
using Block = std::array<std::uint8_t, BLOCK>;

// A key shorter than a block is filled up with zero bytes.
DesSchedule scheduleFor(std::string_view key) {
  // A key of ten bytes loses its first two.
  if (key.size() > BLOCK) key.remove_prefix(key.size() - BLOCK);
  Block bytes{};
  std::copy(key.begin(), key.end(), bytes.begin());
  DesSchedule schedule{};
  des_set_key(schedule, bytes);
  return schedule;
}

template <class Crypt>
std::string eachBlock(std::string_view bytes, const DesSchedule& schedule, Crypt crypt) {
  std::string result;
  result.reserve(bytes.size());
  for (; bytes.size() >= BLOCK; bytes.remove_prefix(BLOCK)) {
    Block block;
    std::copy_n(bytes.begin(), BLOCK, block.begin());
    crypt(schedule, block, block);
    result.append(block.begin(), block.end());
  }
  return result;
}

}  // namespace

std::string encrypt(std::string_view key, std::string_view text) {
  // Between 1 and 8, and each added byte holds this count: five characters get three bytes of
  // value 3, eight get a whole extra block.
  const std::size_t fill = BLOCK - text.size() % BLOCK;
  std::string filled(text);
  filled.append(fill, static_cast<char>(fill));
  return base64_encode(eachBlock(filled, scheduleFor(key), des_encrypt));
}

std::string decrypt(std::string_view key, std::string_view bytes) {
  std::string text = eachBlock(bytes, scheduleFor(key), des_decrypt);
  if (text.empty()) return text;
  const std::size_t fill = static_cast<unsigned char>(text.back());
  // After a wrong key the last byte may be 200, say; the limit keeps the size from wrapping below
  // zero.
  text.resize(text.size() - std::min(fill, text.size()));
  // Without a zero byte the whole text is kept.
  return text.substr(0, text.find('\0'));
}

std::string getCrc32(std::string_view bytes) {
  Crc32 crc;
  crc.AddData(bytes);
  // Eight digits hold any 32-bit value.
  std::array<char, 8> digits{};
  const auto end = std::to_chars(digits.data(), digits.data() + digits.size(), crc.GetCrc32(), 16).ptr;
  return {digits.data(), end};
}

std::string getEncCrc(std::string_view block, std::string_view key) {
  return encrypt(key, getCrc32(block));
}

std::string decodeEncCrc(std::string_view signature, std::string_view key) {
  return decrypt(key, base64_decode(signature));
}

bool checkEncCrc(std::string_view signature, std::string_view expectedCrc, std::string_view key) {
  // Compares text, so the expected checksum must be written as getCrc32 does it.
  return decodeEncCrc(signature, key) == expectedCrc;
}

}  // namespace cipher
