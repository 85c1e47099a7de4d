#include "character/CharacterInfo.h"

#include "shop/Shop.h"

CharacterInfo::CharacterInfo(CharacterKind kindOfCharacter) : kind(kindOfCharacter) {}
CharacterInfo::~CharacterInfo() = default;

std::string CharacterInfo::getName() const {
  return name;
}
