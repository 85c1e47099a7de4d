#pragma once

#include <array>
#include <cstdint>
#include <span>

// The Data Encryption Standard, one block of 8 bytes at a time. The names are those that the protocol's other
// speakers know these routines by.
namespace cipher {

using DesBlock = std::span<const std::uint8_t, 8>;
using DesResult = std::span<std::uint8_t, 8>;  // may be the input block
using DesKey = std::span<const std::uint8_t, 8>;
using DesWords = std::array<std::uint32_t, 32>;   // two words for each of the 16 rounds
using Des3Words = std::array<std::uint32_t, 96>;  // three single schedules, one after the other

struct DesSchedule {
  DesWords encryption;
  DesWords decryption;
};

struct Des3Schedule {
  Des3Words encryption;
  Des3Words decryption;
};

void des_main_ks(std::span<std::uint32_t, 32> words, DesKey key);
void des_set_key(DesSchedule& schedule, DesKey key);
// Enciphers or deciphers, depending on the words it is given.
void des_crypt(std::span<const std::uint32_t, 32> words, DesBlock input, DesResult output);
void des_encrypt(const DesSchedule& schedule, DesBlock input, DesResult output);
void des_decrypt(const DesSchedule& schedule, DesBlock input, DesResult output);

// Triple DES: encipher with the first key, decipher with the second, encipher with the third. With two keys
// the first one comes again.
void des3_set_2keys(Des3Schedule& schedule, DesKey first, DesKey second);
void des3_set_3keys(Des3Schedule& schedule, DesKey first, DesKey second, DesKey third);
void des3_crypt(const Des3Words& words, DesBlock input, DesResult output);
void des3_encrypt(const Des3Schedule& schedule, DesBlock input, DesResult output);
void des3_decrypt(const Des3Schedule& schedule, DesBlock input, DesResult output);

}  // namespace cipher
