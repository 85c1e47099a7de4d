/*
 * Computes a CRC-32 byte by byte with a table built at compile time, carrying the register from
 * call to call.
 */
#include "Classes/cipher/Crc32.h"

#include <array>

namespace cipher {
namespace {

constexpr std::uint32_t POLYNOMIAL = 0xEDB88320;  // bits in reverse

constexpr auto TABLE = [] {
  std::array<std::uint32_t, 256> table{};
  for (std::uint32_t byte = 0; byte < 256; ++byte) {
    std::uint32_t value = byte;
    // The lowest bit leaves first, which is why the polynomial is reversed.
    for (int bit = 0; bit < 8; ++bit) value = value >> 1 ^ ((value & 1) != 0 ? POLYNOMIAL : 0);
    table[byte] = value;
  }
  return table;
}();

}  // namespace

void Crc32::AddData(std::string_view bytes) {
  for (const char byte : bytes)
    m_register = m_register >> 8 ^ TABLE[(m_register ^ static_cast<unsigned char>(byte)) & 255];
}

}  // namespace cipher
