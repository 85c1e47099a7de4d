#include "shop/StorageManager.h"

void StorageManager::Init() {}

int StorageManager::getMaxGrade(DecoKind /*kind*/, int /*id*/) const {
  return -1;
}

std::string StorageManager::storageInfoToXml2() const {
  return {};
}
