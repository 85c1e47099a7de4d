/*
 * Checks ciphers, checksums and text encodings against known answers, and where an inverse exists
 * also runs the result back through it. The DES cases work on single blocks, while the signature
 * cases cover padding, key handling and Base64 on top. checkEncCrc() is given the checksum of a
 * block and not the block itself, so its cases compute that with getCrc32() first.
 */
#include <gtest/gtest.h>

#include <array>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Crc32.h"
#include "Classes/cipher/Des.h"
#include "Classes/cipher/Signature.h"
#include "Classes/cipher/XmlText.h"

using namespace std::string_view_literals;

namespace cipher {
namespace {

using Block = std::array<std::uint8_t, 8>;

constexpr Block TEXT = {0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF};
// Each key is the one before it, rotated by one byte.
constexpr Block KEYS[] = {{0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF},
                          {0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF, 0x01},
                          {0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF, 0x01, 0x23}};

TEST(Des, EnciphersTheStandardsExample) {
  const Block key = {0x13, 0x34, 0x57, 0x79, 0x9B, 0xBC, 0xDF, 0xF1};
  DesSchedule schedule;
  des_set_key(schedule, key);
  Block block;
  des_encrypt(schedule, TEXT, block);
  EXPECT_EQ(block, (Block{0x85, 0xE8, 0x13, 0x54, 0x0F, 0x0A, 0xB4, 0x05}));
  // Input and output are the same block, so decrypting in place has to work.
  des_decrypt(schedule, block, block);
  EXPECT_EQ(block, TEXT);
}

TEST(Des, TripleWithTwoAndThreeKeys) {
  Des3Schedule schedule;
  Block block;
  des3_set_2keys(schedule, KEYS[0], KEYS[1]);
  des3_encrypt(schedule, TEXT, block);
  EXPECT_EQ(block, (Block{0xA6, 0xBB, 0x37, 0x3E, 0x19, 0x6B, 0x37, 0x5E}));
  des3_decrypt(schedule, block, block);
  EXPECT_EQ(block, TEXT);

  // The same schedule is set again, so nothing of the two-key setup may remain in it.
  des3_set_3keys(schedule, KEYS[0], KEYS[1], KEYS[2]);
  des3_encrypt(schedule, TEXT, block);
  EXPECT_EQ(block, (Block{0xF2, 0xAF, 0xD8, 0x4E, 0xE8, 0x09, 0xE2, 0xB5}));
  des3_decrypt(schedule, block, block);
  EXPECT_EQ(block, TEXT);
}

TEST(Base64, KnownTexts) {
  // One and two bytes bring out the padding with two and one equals signs. The last case needs the
  // sv suffix, since a plain literal would end at its leading zero byte.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
      {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\0\xFF\xFE"sv, "AP/+"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(base64_encode(bytes), text);
    EXPECT_EQ(base64_decode(text), bytes);
  }
}

TEST(Base64, DecodingStopsAtTheFirstForeignCharacter) {
  EXPECT_EQ(base64_decode("Zm9v\nZm9v"), "foo");
  EXPECT_EQ(base64_decode("Zm9v\xEA"), "foo");
  // A single character left over carries six bits, too few for a byte, and adds nothing.
  EXPECT_EQ(base64_decode("Zm9vZ"), "foo");
}

// Reference values come from another implementation of the same cipher.
TEST(Signature, EnciphersShortTexts) {
  // Padding adds at least one byte: seven characters fill one block of 8 bytes, eight characters
  // take 16. With eight, the last block is pure padding and equals the result for the empty text,
  // so blocks don't influence each other.
  const std::pair<std::string_view, std::string_view> cases[] = {{"", "2JpCZFBEmL4="},
                                                                 {"1234567", "87uQT8ZSE+w="},
                                                                 {"12345678", "2rGvHbj71IPYmkJkUESYvg=="},
                                                                 {"cbf43926", "XnzrE0SzMqrYmkJkUESYvg=="}};
  for (const auto& [text, enciphered] : cases) {
    EXPECT_EQ(encrypt("Kelpmoor", text), enciphered);
    // The longer key ends in the same eight characters and must give the same result, so it is the
    // end of a key that counts.
    EXPECT_EQ(encrypt("a long session, Kelpmoor", text), enciphered);
    EXPECT_EQ(decrypt("Kelpmoor", base64_decode(enciphered)), text);
  }
}

TEST(Signature, SurvivesDamagedBytesAndShortKeys) {
  const std::string bytes = base64_decode(encrypt("Kelpmoor", "12345678"));
  // Tries lengths 0 to 15 of the 16 bytes, with cuts inside a block and between the two.
  for (std::size_t length = 0; length < bytes.size(); ++length)
    EXPECT_NE(decrypt("Kelpmoor", std::string_view(bytes).substr(0, length)), "12345678");
  EXPECT_EQ(decrypt("key", base64_decode(encrypt("key", "text"))), "text");
}

TEST(Signature, ChecksumTexts) {
  EXPECT_EQ(getCrc32(""), "0");
  EXPECT_EQ(getCrc32("123456789"), "cbf43926");
  EXPECT_EQ(getCrc32("\0\0\0\0"sv), "2144df1c");
  // Leading zeros are left out: with eight digits this would be 0a6216d9.
  EXPECT_EQ(getCrc32("33"), "a6216d9");
  Crc32 crc;
  // Two pieces must give the same checksum as the whole text in one call.
  crc.AddData("12345");
  crc.AddData("6789");
  EXPECT_EQ(crc.GetCrc32(), 0xCBF43926U);
  crc.Reset();
  EXPECT_EQ(crc.GetCrc32(), 0U);
}

TEST(Signature, HoldsForOneBlockAndOneKey) {
  const std::string signature = getEncCrc("PHVzZXJJbmZvPg==", "session1");
  EXPECT_TRUE(checkEncCrc(signature, getCrc32("PHVzZXJJbmZvPg=="), "session1"));
  // The block differs in one letter, which changes its checksum.
  EXPECT_FALSE(checkEncCrc(signature, getCrc32("PHVzZXJJbmZvPh=="), "session1"));
  EXPECT_FALSE(checkEncCrc(signature, getCrc32("PHVzZXJJbmZvPg=="), "session2"));
  EXPECT_FALSE(checkEncCrc("", getCrc32("PHVzZXJJbmZvPg=="), "session1"));
}

TEST(XmlText, EscapesOnlyWhatWouldBreakTheDocument) {
  EXPECT_EQ(xmlText("A&B <i> \"가\" 'x' >"), "A&amp;B &lt;i> \"가\" 'x' >");
  EXPECT_EQ(xmlAttribute("A&B <i> \"가\""), "A&amp;B &lt;i> &quot;가&quot;");
  // The text's own end mark would close the section early, so it is split after the two brackets
  // and a second section carries on.
  EXPECT_EQ(xmlCdata("a]]>b&<"), "<![CDATA[a]]]]><![CDATA[>b&<]]>");
}

}  // namespace
}  // namespace cipher
