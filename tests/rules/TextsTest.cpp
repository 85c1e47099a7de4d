/*
 * Checks which texts can be shown, what is left of a text when the rest is taken out, and when it
 * is too long for its box.
 */
#include "Classes/rules/Texts.h"

#include <gtest/gtest.h>

namespace rules {
namespace {

using namespace std::string_literals;

// A box for four letters, where each shown part is what anybody sees of that text.
TEST(Texts, HoldLettersAndNothingElse) {
  constexpr TextKind line{4};
  constexpr TextKind lines{4, true};
  // Letters count, not bytes: the first text has four letters in ten bytes. One that is too long
  // is still readable, but its part is cut. UTF-8 forbids the last three kinds of bytes: a slash
  // in an overlong form, half of a surrogate pair, and numbers beyond U+10FFFF.
  const struct {
    const char* what;
    std::string text;
    TextKind kind;
    bool isReadable;
    std::string part;
  } cases[] = {
      {"of all sizes", "aé한🍜", line, true, "aé한🍜"},
      {"a letter too many", "한국어한국", line, true, "한국어한"},
      {"broken in two", "a\nb", line, false, "ab"},
      {"where that is possible", "a\nb", lines, true, "a\nb"},
      {"a carriage return", "a\r\n", lines, false, "a\n"},
      {"no end of a C text", "a\0b"s, lines, false, "ab"},
      {"an escape and a next line", "\x1b\x7f\xc2\x85z", lines, false, "z"},
      {"torn", "한\xed\x95", line, false, "한"},
      {"only the middle of letters", "\x80\xbf\x95\x9c", line, false, ""},
      {"a slash in two bytes", "\xc0\xaf", line, false, ""},
      {"half a pair", "\xed\xa0\x80", line, false, ""},
      {"beyond all letters", "\xf4\x90\x80\x80\xf8\x90\x80\x80", line, false, ""},
  };
  for (const auto& [what, text, kind, readable, part] : cases) {
    EXPECT_EQ(isReadable(text, kind), readable) << what;
    EXPECT_EQ(readablePart(text, kind), part) << what;
    // A part has to be its own part, so a text that was cleaned once doesn't change when it goes
    // through again.
    EXPECT_EQ(readablePart(part, kind), part) << what;
  }
}

TEST(Texts, AreAsLongAsTheyAreDrawn) {
  constexpr TextKind four{4};
  EXPECT_FALSE(isTooLong("한국음식", four));
  EXPECT_TRUE(isTooLong("Ramen", four));
  // Bytes that belong to no letter count one each.
  EXPECT_TRUE(isTooLong("\x80\x80\x80\x80\x80", four));
}

}  // namespace
}  // namespace rules
