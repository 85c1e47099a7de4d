/*
 * Enciphers and deciphers blocks of 8 bytes with DES and triple DES. A key is first expanded into
 * 32 words, two for each round, and des_crypt then runs the same 16 rounds whatever the direction.
 * Only the order of the words decides between enciphering and deciphering, so a schedule holds
 * both orders and must be set before it is used. Triple DES chains three such passes over 96
 * words. The selection boxes and the round permutation are merged into one table at compile time,
 * which leaves eight lookups for a round.
 */
#include "Classes/cipher/Des.h"

#include <algorithm>
#include <bit>

namespace cipher {
namespace {

// The standard's tables, as it prints them: bit 1 is the most significant one.
constexpr std::array<std::uint8_t, 64> INITIAL_PERMUTATION = {
    58, 50, 42, 34, 26, 18, 10, 2,  60, 52, 44, 36, 28, 20, 12, 4,  62, 54, 46, 38, 30, 22,
    14, 6,  64, 56, 48, 40, 32, 24, 16, 8,  57, 49, 41, 33, 25, 17, 9,  1,  59, 51, 43, 35,
    27, 19, 11, 3,  61, 53, 45, 37, 29, 21, 13, 5,  63, 55, 47, 39, 31, 23, 15, 7};
constexpr std::array<std::uint8_t, 64> FINAL_PERMUTATION = {
    40, 8,  48, 16, 56, 24, 64, 32, 39, 7,  47, 15, 55, 23, 63, 31, 38, 6,  46, 14, 54, 22,
    62, 30, 37, 5,  45, 13, 53, 21, 61, 29, 36, 4,  44, 12, 52, 20, 60, 28, 35, 3,  43, 11,
    51, 19, 59, 27, 34, 2,  42, 10, 50, 18, 58, 26, 33, 1,  41, 9,  49, 17, 57, 25};
// Bits 8, 16 and so on up to 64 don't occur here, so keys that differ only in the lowest bit of
// their bytes give the same schedule.
constexpr std::array<std::uint8_t, 56> KEY_CHOICE_1 = {57, 49, 41, 33, 25, 17, 9,  1,  58, 50, 42, 34, 26, 18,
                                                       10, 2,  59, 51, 43, 35, 27, 19, 11, 3,  60, 52, 44, 36,
                                                       63, 55, 47, 39, 31, 23, 15, 7,  62, 54, 46, 38, 30, 22,
                                                       14, 6,  61, 53, 45, 37, 29, 21, 13, 5,  28, 20, 12, 4};
constexpr std::array<std::uint8_t, 48> KEY_CHOICE_2 = {
    14, 17, 11, 24, 1,  5,  3,  28, 15, 6,  21, 10, 23, 19, 12, 4,  26, 8,  16, 7,  27, 20, 13, 2,
    41, 52, 31, 37, 47, 55, 30, 40, 51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32};
// These add up to 28, so after the last round both key halves are back where they started.
constexpr std::array<std::uint8_t, 16> KEY_ROTATIONS = {1, 1, 2, 2, 2, 2, 2, 2, 1, 2, 2, 2, 2, 2, 2, 1};
constexpr std::array<std::uint8_t, 32> ROUND_PERMUTATION = {16, 7, 20, 21, 29, 12, 28, 17, 1,  15, 23,
                                                            26, 5, 18, 31, 10, 2,  8,  24, 14, 32, 27,
                                                            3,  9, 19, 13, 30, 6,  22, 11, 4,  25};
// By box, row and column; the values have four bits.
constexpr std::uint8_t SELECTION[8][4][16] = {{{14, 4, 13, 1, 2, 15, 11, 8, 3, 10, 6, 12, 5, 9, 0, 7},
                                               {0, 15, 7, 4, 14, 2, 13, 1, 10, 6, 12, 11, 9, 5, 3, 8},
                                               {4, 1, 14, 8, 13, 6, 2, 11, 15, 12, 9, 7, 3, 10, 5, 0},
                                               {15, 12, 8, 2, 4, 9, 1, 7, 5, 11, 3, 14, 10, 0, 6, 13}},
                                              {{15, 1, 8, 14, 6, 11, 3, 4, 9, 7, 2, 13, 12, 0, 5, 10},
                                               {3, 13, 4, 7, 15, 2, 8, 14, 12, 0, 1, 10, 6, 9, 11, 5},
                                               {0, 14, 7, 11, 10, 4, 13, 1, 5, 8, 12, 6, 9, 3, 2, 15},
                                               {13, 8, 10, 1, 3, 15, 4, 2, 11, 6, 7, 12, 0, 5, 14, 9}},
                                              {{10, 0, 9, 14, 6, 3, 15, 5, 1, 13, 12, 7, 11, 4, 2, 8},
                                               {13, 7, 0, 9, 3, 4, 6, 10, 2, 8, 5, 14, 12, 11, 15, 1},
                                               {13, 6, 4, 9, 8, 15, 3, 0, 11, 1, 2, 12, 5, 10, 14, 7},
                                               {1, 10, 13, 0, 6, 9, 8, 7, 4, 15, 14, 3, 11, 5, 2, 12}},
                                              {{7, 13, 14, 3, 0, 6, 9, 10, 1, 2, 8, 5, 11, 12, 4, 15},
                                               {13, 8, 11, 5, 6, 15, 0, 3, 4, 7, 2, 12, 1, 10, 14, 9},
                                               {10, 6, 9, 0, 12, 11, 7, 13, 15, 1, 3, 14, 5, 2, 8, 4},
                                               {3, 15, 0, 6, 10, 1, 13, 8, 9, 4, 5, 11, 12, 7, 2, 14}},
                                              {{2, 12, 4, 1, 7, 10, 11, 6, 8, 5, 3, 15, 13, 0, 14, 9},
                                               {14, 11, 2, 12, 4, 7, 13, 1, 5, 0, 15, 10, 3, 9, 8, 6},
                                               {4, 2, 1, 11, 10, 13, 7, 8, 15, 9, 12, 5, 6, 3, 0, 14},
                                               {11, 8, 12, 7, 1, 14, 2, 13, 6, 15, 0, 9, 10, 4, 5, 3}},
                                              {{12, 1, 10, 15, 9, 2, 6, 8, 0, 13, 3, 4, 14, 7, 5, 11},
                                               {10, 15, 4, 2, 7, 12, 9, 5, 6, 1, 13, 14, 0, 11, 3, 8},
                                               {9, 14, 15, 5, 2, 8, 12, 3, 7, 0, 4, 10, 1, 13, 11, 6},
                                               {4, 3, 2, 12, 9, 5, 15, 10, 11, 14, 1, 7, 6, 0, 8, 13}},
                                              {{4, 11, 2, 14, 15, 0, 8, 13, 3, 12, 9, 7, 5, 10, 6, 1},
                                               {13, 0, 11, 7, 4, 9, 1, 10, 14, 3, 5, 12, 2, 15, 8, 6},
                                               {1, 4, 11, 13, 12, 3, 7, 14, 10, 15, 6, 8, 0, 5, 9, 2},
                                               {6, 11, 13, 8, 1, 4, 10, 7, 9, 5, 0, 15, 14, 2, 3, 12}},
                                              {{13, 2, 8, 4, 6, 15, 11, 1, 10, 9, 3, 14, 5, 0, 12, 7},
                                               {1, 15, 13, 8, 10, 3, 7, 4, 12, 5, 6, 11, 0, 14, 9, 2},
                                               {7, 11, 4, 1, 9, 12, 14, 2, 0, 6, 10, 13, 15, 3, 5, 8},
                                               {2, 1, 14, 7, 4, 10, 8, 13, 15, 12, 9, 0, 3, 5, 6, 11}}};

// The bits of a value of `width` bits in the order that the table names.
template <std::size_t N>
constexpr std::uint64_t permute(std::uint64_t value, int width, const std::array<std::uint8_t, N>& table) {
  std::uint64_t result = 0;
  // Bit numbers count from 1 at the top, so bit 58 of 64 is fetched by shifting right by 6. The
  // table's first entry ends up as the highest bit of the result.
  for (const std::uint8_t bit : table) result = result << 1 | (value >> (width - bit) & 1);
  return result;
}

// Each selection box with the round permutation already applied, by box and its six input bits.
constexpr auto SELECT_AND_PERMUTE = [] {
  std::array<std::array<std::uint32_t, 64>, 8> result{};
  for (std::uint32_t box = 0; box < 8; ++box)
    for (std::uint32_t bits = 0; bits < 64; ++bits) {
      // The outer two of the six bits choose the row and the inner four the column: 101100 means
      // row 2, column 6, which in the first box holds 2.
      const std::uint32_t row = (bits >> 4 & 2) | (bits & 1);
      const std::uint32_t value = SELECTION[box][row][bits >> 1 & 15];
      // The first box fills the top four bits of the word, the last box the bottom four. Permuting
      // them one by one is enough, since a permutation only moves bits and the parts can be joined
      // afterwards.
      result[box][bits] = static_cast<std::uint32_t>(permute(value << (28 - 4 * box), 32, ROUND_PERMUTATION));
    }
  return result;
}();

std::uint64_t readBlock(std::span<const std::uint8_t, 8> bytes) {
  std::uint64_t value = 0;
  // The first byte becomes the most significant one, whatever the byte order of the machine.
  for (const std::uint8_t byte : bytes) value = value << 8 | byte;
  return value;
}

void writeBlock(std::uint64_t value, DesResult bytes) {
  for (std::size_t i = 0; i < 8; ++i) bytes[i] = static_cast<std::uint8_t>(value >> (56 - 8 * i));
}

std::uint32_t rotateHalfKey(std::uint32_t half, int count) {
  // The half has 28 bits in a 32-bit word, so what passes the top must come in again at the
  // bottom, and the mask removes the copy above: 0x8000000 rotated by 1 gives 1.
  return (half << count | half >> (28 - count)) & 0x0FFFFFFF;
}

// The key words hold one box's six bits in each byte: boxes 1 to 4 in the first word, 5 to 8 in the second.
std::uint32_t roundFunction(std::uint32_t half, std::uint32_t firstKeys, std::uint32_t lastKeys) {
  std::uint32_t result = 0;
  for (int box = 0; box < 8; ++box) {
    // Box index 5, for example, reads the second word shifted right by 16.
    const std::uint32_t keys = (box < 4 ? firstKeys : lastKeys) >> (24 - 8 * (box % 4)) & 63;
    // Brings the box's six bits to the top: its own four and one neighbour on each side, which
    // replaces the standard's expansion table. For the first box the count is -1, which std::rotl
    // takes as a rotation to the right, so the lowest bit of the half comes in front.
    const std::uint32_t bits = std::rotl(half, 4 * box - 1) >> 26;
    // Each box sets bits of its own, so the exclusive or merely joins them.
    result ^= SELECT_AND_PERMUTE[static_cast<std::size_t>(box)][bits ^ keys];
  }
  return result;
}

void reverseRounds(std::span<const std::uint32_t, 32> from, std::span<std::uint32_t, 32> to) {
  for (std::size_t i = 0; i < 32; i += 2) {
    // Rounds change places, but the two words of a round keep their order, because each serves its
    // own four boxes. The spans must not overlap, or words would be overwritten before they are
    // read.
    to[i] = from[30 - i];
    to[i + 1] = from[31 - i];
  }
}

// A view into the array, not a copy, so what is written through it lands in the schedule. An `At`
// above 2 doesn't compile.
template <std::size_t At, class Words>
auto third(Words& words) {
  return std::span(words).template subspan<At * 32, 32>();
}

}  // namespace

void des_main_ks(std::span<std::uint32_t, 32> words, DesKey key) {
  const std::uint64_t chosen = permute(readBlock(key), 64, KEY_CHOICE_1);
  auto left = static_cast<std::uint32_t>(chosen >> 28);
  auto right = static_cast<std::uint32_t>(chosen & 0x0FFFFFFF);
  for (std::size_t round = 0; round < 16; ++round) {
    // The rotations build on those of the rounds before, so the words can only be made in this
    // order.
    left = rotateHalfKey(left, KEY_ROTATIONS[round]);
    right = rotateHalfKey(right, KEY_ROTATIONS[round]);
    const std::uint64_t bits = permute(std::uint64_t{left} << 28 | right, 56, KEY_CHOICE_2);
    for (int word = 0; word < 2; ++word) {
      std::uint32_t packed = 0;
      for (int box = word * 4; box < word * 4 + 4; ++box)
        packed = packed << 8 | static_cast<std::uint32_t>(bits >> (42 - 6 * box) & 63);
      words[2 * round + static_cast<std::size_t>(word)] = packed;
    }
  }
}

void des_set_key(DesSchedule& schedule, DesKey key) {
  // Has to come first, as the other order is copied from it.
  des_main_ks(schedule.encryption, key);
  reverseRounds(schedule.encryption, schedule.decryption);
}

void des_crypt(std::span<const std::uint32_t, 32> words, DesBlock input, DesResult output) {
  const std::uint64_t block = permute(readBlock(input), 64, INITIAL_PERMUTATION);
  auto left = static_cast<std::uint32_t>(block >> 32);
  auto right = static_cast<std::uint32_t>(block);
  for (std::size_t i = 0; i < 32; i += 2) {
    // Only one half changes, by a value made from the other, so the same words applied again undo
    // the round. That is why the reversed order deciphers.
    left ^= roundFunction(right, words[i], words[i + 1]);
    std::swap(left, right);
  }
  // The halves are joined crosswise to take back the swap of the last round; without this the
  // reversed words wouldn't restore the block. The input has been read completely by now, so
  // output may be the same memory.
  writeBlock(permute(std::uint64_t{right} << 32 | left, 64, FINAL_PERMUTATION), output);
}

void des_encrypt(const DesSchedule& schedule, DesBlock input, DesResult output) {
  des_crypt(schedule.encryption, input, output);
}

void des_decrypt(const DesSchedule& schedule, DesBlock input, DesResult output) {
  des_crypt(schedule.decryption, input, output);
}

void des3_set_2keys(Des3Schedule& schedule, DesKey first, DesKey second) {
  des3_set_3keys(schedule, first, second, first);
}

void des3_set_3keys(Des3Schedule& schedule, DesKey first, DesKey second, DesKey last) {
  // The middle pass runs in the opposite direction, so its key is expanded into the other
  // schedule. All three expansions must precede the copies below.
  des_main_ks(third<0>(schedule.encryption), first);
  des_main_ks(third<1>(schedule.decryption), second);
  des_main_ks(third<2>(schedule.encryption), last);
  reverseRounds(third<1>(schedule.decryption), third<1>(schedule.encryption));
  // Deciphering undoes the last key first, so the outer thirds also change places.
  reverseRounds(third<2>(schedule.encryption), third<0>(schedule.decryption));
  reverseRounds(third<0>(schedule.encryption), third<2>(schedule.decryption));
}

void des3_crypt(const Des3Words& words, DesBlock input, DesResult output) {
  // The later passes work in place on output. With three equal keys the first two cancel out and
  // plain DES remains.
  des_crypt(third<0>(words), input, output);
  des_crypt(third<1>(words), output, output);
  des_crypt(third<2>(words), output, output);
}

void des3_encrypt(const Des3Schedule& schedule, DesBlock input, DesResult output) {
  des3_crypt(schedule.encryption, input, output);
}

void des3_decrypt(const Des3Schedule& schedule, DesBlock input, DesResult output) {
  des3_crypt(schedule.decryption, input, output);
}

}  // namespace cipher
