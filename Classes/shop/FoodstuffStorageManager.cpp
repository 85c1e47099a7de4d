#include "shop/FoodstuffStorageManager.h"

void FoodstuffStorageManager::Init() {}

std::string FoodstuffStorageManager::storageInfoToXml2() const {
  return {};
}
