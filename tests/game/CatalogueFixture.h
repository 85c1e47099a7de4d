#pragma once

#include <filesystem>
#include <fstream>

#include "deco/ItemInfo.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/GameFixture.h"

// The catalogue, with the game's own data files until a test puts another one before them, as a content
// package does.
class CatalogueTest : public GameTest {
 protected:
  CatalogueTest() { game->myShop = shop; }

  void put(const std::string& file, const std::string& text) {
    const std::filesystem::path path = folder.path + "info/" + file;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
  }

  ShopInfoManager& catalogue = *game->shopInfoManager;
  // The player's own restaurant, without its scene.
  engine::Ref<MyShop> shop = engine::make<MyShop>();
};
