#pragma once

#include <string>

#include "rules/Texts.h"

class CharacterInfo;
class Whale;

// What staff and animals are called as long as nobody has named them.
struct UsualName {
  std::string korean, english;

  const std::string& shown() const;
  // A name that was saved. The usual one is nobody's own, whichever language it was saved in, and nor is one
  // that is too long to have been typed: it would take all memory to draw.
  std::string ownOf(const std::string& saved) const {
    const bool isOwn = saved != korean && saved != english && !rules::isTooLong(saved, rules::NAME);
    return isOwn ? saved : "";
  }
};

UsualName usualNameOf(const CharacterInfo& who);
UsualName usualNameOf(const Whale& whale);
