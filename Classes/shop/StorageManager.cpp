#include "shop/StorageManager.h"

void StorageManager::Init() {}

int StorageManager::getMaxGrade(DecoKind /*kind*/, int /*id*/) const {
  return -1;
}
