#include "shop/StorageManager.h"

void StorageManager::Init() {}

std::string StorageManager::storageInfoToXml2() const {
  return {};
}
