#pragma once

#include <cstdint>
#include <string_view>

namespace cipher {

// The CRC-32 of ZIP files, over any number of pieces.
class Crc32 {
 public:
  void Reset() { m_register = ALL_ONES; }
  void AddData(std::string_view bytes);
  std::uint32_t GetCrc32() const { return ~m_register; }

 private:
  static constexpr std::uint32_t ALL_ONES = 0xFFFFFFFF;
  std::uint32_t m_register = ALL_ONES;
};

}  // namespace cipher
