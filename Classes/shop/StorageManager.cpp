#include "shop/StorageManager.h"

void StorageManager::Init() {}
