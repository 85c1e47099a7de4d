/*
 * Encodes small two-coloured pictures as JPEG and PNG in many variants and decodes them again. The
 * first and last pixels show whether each half kept its colour, also when the picture is read
 * smaller. Further tests feed cut and altered files to the decoder, and tell it to stop before it
 * begins.
 */
#include "engine/draw/PictureFile.h"

#include <gtest/gtest.h>

#include "tests/engine/Encoded.h"

namespace engine {
namespace {

using namespace std::string_literals;

constexpr int WIDTH = 200;
constexpr int HEIGHT = 50;

// The left half of these samples, the right half of those.
Rows halves(const std::string& left, const std::string& right) {
  // The samples of a whole row, the same for every row. The lambda takes its own copy, as this one
  // ends with the function.
  std::string row;
  for (int x = 0; x < WIDTH; ++x) row += x < WIDTH / 2 ? left : right;
  return [row](int) { return row; };
}

// JPEG is never exact.
void expectLike(std::uint32_t pixel, std::uint32_t wanted) {
  // Compares the four channels one by one, each within 4 steps, since a difference in the whole
  // number would say nothing about a single colour.
  for (int shift = 0; shift < 32; shift += 8)
    EXPECT_NEAR(pixel >> shift & 255, wanted >> shift & 255, 4) << std::hex << pixel << " for " << wanted;
}

TEST(PictureFileTest, AnyKindOfPhotoShowsItsColoursAndIsReadSmall) {
  const std::string red = "\xf0\x10\x20"s;
  const std::string blue = "\x10\x20\xf0"s;
  // Each sample is two bytes. Alpha 0x8080 is 0x80 of 0xff, and the decoder multiplies it into the
  // colours: f0, 10 and 20 become 78, 08 and 10, hence the wanted 0x80100878.
  const std::string thinRed = "\xf0\xf0\x10\x10\x20\x20\x80\x80"s;  // 16 bits, half of it to be seen through
  const std::string thickBlue = "\x10\x10\x20\x20\xf0\xf0\xff\xff"s;
  const Rows colours = halves(red, blue);
  const struct {
    const char* what;
    std::string bytes;
    // The lowest byte is red, then green, blue and alpha, so the samples f0 10 20 make 0xff2010f0.
    // Cases that name no colours of their own use these two.
    std::uint32_t left = 0xff2010f0;
    std::uint32_t right = 0xfff02010;
  } cases[] = {
      {"a phone's", jpeg(WIDTH, HEIGHT, {}, colours)},
      {"in several scans", jpeg(WIDTH, HEIGHT, {.isProgressive = true}, colours)},
      {"grey", jpeg(WIDTH, HEIGHT, {1, JCS_GRAYSCALE}, halves("\x40", "\xc0")), 0xff404040, 0xffc0c0c0},
      // Such programs write how much paper is left.
      {"for print", jpeg(WIDTH, HEIGHT, {4, JCS_CMYK}, halves("\xf0\x10\x20\xff", "\xff\xff\xff\x80")),
       0xff2010f0, 0xff808080},
      {"a PNG", png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_RGB}, colours)},
      {"in several passes",
       png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_RGB, .interlace = PNG_INTERLACE_ADAM7}, colours)},
      {"16 bits and glass", png(WIDTH, HEIGHT, {.bits = 16}, halves(thinRed, thickBlue)), 0x80100878},
      {"grey with glass",
       png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_GRAY_ALPHA}, halves("\x40\xff", "\xc0\0"s)), 0xff404040,
       0},
  };
  for (const auto& [what, bytes, left, right] : cases) {
    // 25 wide: one of the pixels stands for some of both halves.
    for (const auto& [side, width, height] :
         {std::tuple(0, WIDTH, HEIGHT), {101, WIDTH, HEIGHT}, {13, 25, 7}, {4, 7, 2}}) {
      SCOPED_TRACE(what + " "s + std::to_string(side));
      const Pixels pixels = decodePicture(bytes, {.side = side});
      // The expected sizes are halvings that keep the longer side at least `side`, rounded up. For
      // 101, half of 200 would be too small, so nothing shrinks. For 13 an eighth gives 25 by
      // 6.25, so 25 by 7. For 4 it is a thirty-second, 7 by 2.
      ASSERT_EQ(std::pair(pixels.width, pixels.height), std::pair(width, height));
      ASSERT_EQ(std::ssize(pixels.data), width * height);
      expectLike(pixels.data.front(), left);
      expectLike(pixels.data.back(), right);
    }
  }
}

// Whatever has happened to it on its way. What of a JPEG has come is shown.
TEST(PictureFileTest, ADamagedPhotoEndsNothing) {
  const Rows colours = halves("\xf0\x10\x20", "\x10\x20\xf0");
  const std::string photos[] = {
      jpeg(WIDTH, HEIGHT, {}, colours), jpeg(WIDTH, HEIGHT, {.isProgressive = true}, colours),
      png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_RGB}, colours),
      png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_RGB, .interlace = PNG_INTERLACE_ADAM7}, colours)};
  for (const std::string& photo : photos) {
    // Every cut and every altered byte is tried: set to 0, set to 0xff and with its lowest bit
    // turned. The results don't matter here, just that each call comes back.
    for (std::size_t at = 0; at < photo.size(); ++at) {
      decodePicture(std::string_view(photo).substr(0, at), {.side = 50});
      for (const char wrong : {'\0', '\xff', static_cast<char>(photo[at] ^ 1)}) {
        std::string damaged = photo;
        damaged[at] = wrong;
        decodePicture(damaged, {.side = 50});
      }
    }
  }
  const auto half = [](const std::string& photo) {
    // Without its last 60 bytes the plain JPEG still gives pixels, while the plain PNG gives none
    // at all.
    return decodePicture(photo.substr(0, photo.size() - 60)).data;
  };
  EXPECT_FALSE(half(photos[0]).empty());
  EXPECT_TRUE(half(photos[2]).empty());
}

TEST(PictureFileTest, ReadingStopsWhenItIsTold) {
  const Rows colours = halves("\xf0\x10\x20", "\x10\x20\xf0");
  // Set before decoding starts, so even these whole files must give no pixels.
  const std::atomic<bool> isStopped = true;
  for (const std::string& photo : {jpeg(WIDTH, HEIGHT, {.isProgressive = true}, colours),
                                   png(WIDTH, HEIGHT, {.colors = PNG_COLOR_TYPE_RGB}, colours)})
    EXPECT_TRUE(decodePicture(photo, {.isStopped = &isStopped}).data.empty());
}

}  // namespace
}  // namespace engine
