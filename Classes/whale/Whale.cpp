#include "whale/Whale.h"

#include "character/pet/PetInfo.h"

void Whale::setTouchCnt(int count) {
  m_touchCnt = count;
  m_level = PetInfo::levelAfter(count, m_level);
}
