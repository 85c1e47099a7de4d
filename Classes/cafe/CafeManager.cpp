#include "cafe/CafeManager.h"

void CafeManager::Init() {}

int CafeManager::getSpecialPoint() const {
  return 0;
}
