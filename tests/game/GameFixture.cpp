#include "tests/game/GameFixture.h"

#include "cipher/Base64.h"
#include "engine/system/Http.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/QtHttpQueue.h"
#include "shop/FoodstuffStorageManager.h"

void GameTest::forgetRequests() {
  host.http().reset();
  QtHttpQueue::getInstance()->Init();
}

MyShop* GameTest::openShop() {
  EXPECT_TRUE(game->shopInfoManager->Init());
  if (!game->storageManager) game->storageManager = engine::make<StorageManager>();
  if (!game->foodstuffStorageManager) game->foodstuffStorageManager = engine::make<FoodstuffStorageManager>();
  if (!game->foodStorageManager) game->foodStorageManager = engine::make<FoodStorageManager>();
  std::string& layout = game->userManager->shopTexts[DECO_INFO];
  if (layout.empty()) layout = cipher::base64_encode("<di h='8' v='8'/>");

  scene = MyShop::scene();
  forgetRequests();
  host.runScene(scene);
  game->myShop->startUpdate();
  step();
  forgetRequests();
  return game->myShop;
}
