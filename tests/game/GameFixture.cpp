/*
 * Opens the player's restaurant for a test without a server's answers. Missing managers and an
 * empty layout are filled in first, then the scene starts against an address that keeps silent,
 * and its requests are dropped.
 */
#include "tests/game/GameFixture.h"

#include <chrono>
#include <utility>

#include "cipher/Base64.h"
#include "engine/system/Http.h"
#include "foodStorage/FoodStorageManager.h"
#include "network/Constants.h"
#include "network/QtHttpQueue.h"
#include "shop/FoodstuffStorageManager.h"
#include "tests/engine/Responder.h"

// Clears the host's connections and the game's queue together, so that neither keeps a request the
// other has forgotten.
void GameTest::forgetRequests() {
  host.http().reset();
  QtHttpQueue::getInstance()->Init();
}

MyShop* GameTest::openShop() {
  EXPECT_TRUE(game->shopInfoManager->Init());
  if (!game->storageManager) game->storageManager = engine::make<StorageManager>();
  if (!game->foodstuffStorageManager) game->foodstuffStorageManager = engine::make<FoodstuffStorageManager>();
  if (!game->foodStorageManager) {
    game->foodStorageManager = engine::make<FoodStorageManager>();
    game->foodStorageManager->Init();
  }
  std::string& layout = game->userManager->shopTexts[DECO_INFO];
  // Only when there is none: a layout the test has set stays.
  if (layout.empty()) layout = cipher::base64_encode("<di h='8' v='8'/>");

  // No new day begins meanwhile.
  constexpr int day = 86'400;
  if (player().tomorrow == 0) player().tomorrow = host.clock().now() + day;

  // What the start asks for reaches nobody.
  const engine::Responder::Reply never{"", std::chrono::minutes(1)};
  const engine::Responder silent({{"/r?lang=0", never}, {"/r?lang=1", never}});
  const std::string server = std::exchange(game->constants->requestUrl, silent.address("/r"));
  scene = MyShop::scene();
  forgetRequests();
  host.runScene(scene);
  game->myShop->startUpdate();
  step();
  // The silent responder ends with this method, so nothing may still wait for it.
  forgetRequests();
  game->constants->requestUrl = server;
  return game->myShop;
}
