#pragma once

#include <string>

class CharacterInfo;
class Whale;

// What staff and animals are called as long as nobody has named them.
struct UsualName {
  std::string korean, english;

  const std::string& shown() const;
  // A name that was saved. The usual one is nobody's own, whichever language it was saved in.
  std::string ownOf(const std::string& saved) const {
    return saved == korean || saved == english ? "" : saved;
  }
};

UsualName usualNameOf(const CharacterInfo& who);
UsualName usualNameOf(const Whale& whale);
