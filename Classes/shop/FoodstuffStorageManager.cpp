#include "shop/FoodstuffStorageManager.h"

void FoodstuffStorageManager::Init() {}
