#pragma once

#include <setjmp.h>

#include <array>
#include <vector>

#include "engine/draw/PictureFile.h"

// What the readers of PNG and JPEG share.
namespace engine {

// A library in C ends a call that fails by a jump out of it, which no destructor hears of. So it is only ever
// called in here, by functions that have no object of their own.
class Attempt {
 public:
  // Answers whether the call came to its end.
  template <class Call>
  bool operator()(const Call& call) {
    if (setjmp(m_start) != 0) return false;
    call();
    return true;
  }
  [[noreturn]] void fail() { longjmp(m_start, 1); }

 private:
  jmp_buf m_start;
};

// How often a picture of that size is halved.
int halvingsFor(const Reading& reading, unsigned width, unsigned height);

inline bool isStopped(const Reading& reading) {
  return reading.isStopped && *reading.isStopped;
}

// Makes a picture of its rows while they come, from the top down. Of a large one only the small version is
// ever in memory: each of its pixels is the mean of a square.
class Shrinker {
 public:
  Shrinker(unsigned width, unsigned height, int halvings);

  // Pixels as in `Pixels`, but colours not multiplied by alpha.
  void add(const std::uint32_t* row);
  Pixels take() { return std::move(m_pixels); }

 private:
  void finishRow();

  const unsigned m_width;
  const unsigned m_height;
  const int m_halvings;
  Pixels m_pixels;
  unsigned m_rows = 0;                               // that have come
  std::vector<std::array<std::uint64_t, 4>> m_sums;  // of the squares that aren't complete
};

Pixels decodePng(std::string_view bytes, const Reading& reading);
Pixels decodeJpeg(std::string_view bytes, const Reading& reading);

}  // namespace engine
