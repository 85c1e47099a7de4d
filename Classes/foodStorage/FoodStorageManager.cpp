#include "foodStorage/FoodStorageManager.h"

void FoodStorageManager::Init() {}

std::string FoodStorageManager::foodStorageInfoToXml2(int /*floor*/) const {
  return {};
}
