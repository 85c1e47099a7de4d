/*
 * Checks how text is measured, broken into lines and drawn, through Label and the host's Fonts.
 * breakLines() gives lines with their text and width, which draw() turns into a texture. Widths
 * are taken from the fonts at run time and the limits are multiples of them, so the expected
 * breaks don't hang on exact glyph sizes.
 */
#include "engine/node/Label.h"

#include <filesystem>
#include <iterator>
#include <set>

#include "engine/draw/Fonts.h"
#include "tests/engine/Fixture.h"

namespace engine {
namespace {

using LabelTest = HostTest;

TEST_F(LabelTest, MeasuresItsTextAtOnce) {
  auto* label = create<Label>("가나다", 30);
  const Size three = label->size();
  EXPECT_GT(three.width, 70);
  EXPECT_LT(three.width, 100);
  label->setText("가나다\n가");
  EXPECT_EQ(label->size().width, three.width);
  EXPECT_EQ(label->size().height, 2 * three.height);
  label->setFontSize(60);
  EXPECT_FLOAT_EQ(label->size().width, 2 * three.width);
  label->setText("");
  EXPECT_EQ(label->size(), (Size{0, 0}));

  // A box dimension of 0 is left to the text: here the width is fixed at 200 and the height grows
  // with the lines. With both given, the size is the box itself.
  label->setBox({200, 0});
  label->setText("one two three four five six");
  EXPECT_EQ(label->size().width, 200);
  EXPECT_GT(label->size().height, 2 * host.fonts().lineHeight(60));
  label->setBox({200, 90});
  EXPECT_EQ(label->size(), (Size{200, 90}));
}

TEST_F(LabelTest, BreaksLinesWhereAReaderWould) {
  const float syllable = host.fonts().breakLines("가", 10)[0].width;
  const float letter = host.fonts().breakLines("m", 10)[0].width;
  using Lines = std::vector<std::string>;
  // Width 0 breaks at newlines alone. Spaces at a break vanish, a full stop doesn't begin a line
  // and takes the syllable before it along, and a word too long for a line starts on a new one
  // before it is cut: at 4.1 letters, seven become four and three. Each line takes at least one
  // character, and bytes that aren't valid UTF-8 pass through unchanged.
  const struct {
    const char* text;
    float width;
    Lines lines;
  } cases[] = {
      {"", 50, {""}},
      {"a\n\nb\n", 0, {"a", "", "b", ""}},
      {"가나 다라 마", 5.5F * syllable, {"가나 다라", "마"}},
      {"가나  다라", 3 * syllable, {"가나", "다라"}},
      {"가나다라마바사", 3.1F * syllable, {"가나다", "라마바", "사"}},
      {"가나다.", 3.1F * syllable, {"가나", "다."}},
      {"가 나다라마바", 3.1F * syllable, {"가", "나다라", "마바"}},
      {"mmm mmmmmmm", 4.1F * letter, {"mmm", "mmmm", "mmm"}},
      {"가나", 0.5F * syllable, {"가", "나"}},
      {"a\xff\xea\xb0", 100, {"a\xff\xea\xb0"}},
  };
  for (const auto& text : cases) {
    Lines lines;
    for (const Fonts::Line& line : host.fonts().breakLines(text.text, 10, text.width)) {
      lines.emplace_back(line.text);
      // A limit below one syllable can't be kept, since a line holds at least one character.
      EXPECT_TRUE(text.width < syllable || line.width <= text.width) << line.text;
    }
    EXPECT_EQ(lines, text.lines) << text.text;
  }
}

TEST_F(LabelTest, EvenLinesLeaveNoWordAlone) {
  const float letter = host.fonts().breakLines("m", 10)[0].width;
  using Lines = std::vector<std::string>;
  // Filled greedily, the first text would be four words and then one, as four do fit; evened out
  // it is three and two, still on two lines. Each paragraph is evened by itself, and a word too
  // long for a line is still cut at the full width, ten letters and six.
  const struct {
    const char* text;
    Lines lines;
  } cases[] = {
      {"mm mm mm mm mm", {"mm mm mm", "mm mm"}},
      {"mm mm mm mm\nmm mm mm mm mm", {"mm mm mm mm", "mm mm mm", "mm mm"}},
      {"mmmmmmmmm m", {"mmmmmmmmm", "m"}},
      {"mmmmmmmmmmmmmmmm", {"mmmmmmmmmm", "mmmmmm"}},
  };
  for (const auto& text : cases) {
    Lines lines;
    for (const Fonts::Line& line : host.fonts().breakLines(text.text, 10, 10.1F * letter, true))
      lines.emplace_back(line.text);
    EXPECT_EQ(lines, text.lines) << text.text;
  }
}

TEST_F(LabelTest, DrawsAsWideAsItMeasures) {
  for (const char* text : {"안녕하세요, 손님!", "Thank you for waiting", "1,234,567", "Renée와 Łukasz"}) {
    for (const float size : {18.0F, 25.5F, 60.0F}) {
      const auto lines = host.fonts().breakLines(text, size);
      const Ref<Texture> drawn = host.fonts().draw(lines, size, 0);
      ASSERT_TRUE(drawn);
      // Glyph edges and rounding may differ a little: 2.9 pixels are allowed at size 18 and 5 at
      // size 60.
      EXPECT_NEAR(drawn->size().width, lines[0].width, 2 + size / 20) << text << " at " << size;
    }
  }
  EXPECT_FALSE(host.fonts().draw(host.fonts().breakLines("", 20), 20, 0));
}

// What no font has is always the same box.
TEST_F(LabelTest, EveryLatinLetterHasAShapeOfItsOwn) {
  // Letters with the same pixels fall together in the set, so it ends up smaller than the list if
  // two of them are drawn as the box.
  std::set<std::vector<std::uint32_t>> shapes;
  const std::vector<const char*> letters{"é", "è", "ê", "ã", "å", "ç", "ñ", "ö", "ő", "š", "ž", "Ł", "É"};
  for (const char* letter : letters) {
    const Ref<Texture> drawn = host.fonts().draw(host.fonts().breakLines(letter, 40), 40, 0);
    ASSERT_TRUE(drawn);
    shapes.insert(drawn->pixels().data);
  }
  EXPECT_EQ(shapes.size(), letters.size());
}

TEST_F(LabelTest, AWindowOfManySizesDoesntRunOutOfFiles) {
  const auto lines = host.fonts().breakLines("Renée와", 20);
  // 600 sizes, from 20.0 to 79.9, in a text of Latin and Korean letters. If each size kept a font
  // file open, the count below would pass its limit of 200.
  for (int size = 200; size < 800; ++size)
    ASSERT_TRUE(host.fonts().draw(lines, static_cast<float>(size) / 10, 0));
  // On Linux this directory has one entry for each file the process has open.
  const std::filesystem::directory_iterator openFiles("/proc/self/fd");
  EXPECT_LT(std::distance(openFiles, {}), 200);
}

}  // namespace
}  // namespace engine
