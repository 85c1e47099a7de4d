#pragma once

#include "character/CostumeManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorAcc.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopLayer.h"
#include "tests/game/GameFixture.h"

// A bare floor of 8 x 8 tiles with its door in the corner, which a test furnishes before it opens.
class RestaurantTest : public GameTest {
 protected:
  class Floor : public MyShop {
   public:
    bool init() {
      auto* map = engine::create<ShopLayer>();
      if (!Shop::init()) return false;
      setShopLayer(map);
      engine::Node::addChild(map, 0);
      sizeH = sizeV = 8;
      resetShopPos();
      restaurant->charFront = engine::create<engine::Skeleton>("char_f.json", "char.atlas");
      restaurant->charBack = engine::create<engine::Skeleton>("char_b.json", "char.atlas");
      return true;
    }
    using MyShop::dropTouch;
    // The finger's place on the map.
    void touch(engine::Vec2 point) { m_touchPoint = point; }
  };

  RestaurantTest() {
    game->shopInfoManager->Init();
    game->costumeManager->Init();
    shop = engine::create<Floor>();
    game->myShop = shop;
    scene->addChild(shop);
  }

  template <class Item>
  Item* place(std::vector<engine::Ref<Item>>& list, DecoKind kind, Tile tile, int direction = 3) {
    auto* item = engine::make<Item>(0, kind, 0);
    if constexpr (requires { item->Init(); }) item->Init();
    item->tileX = tile.x;
    item->tileY = tile.y;
    item->direction = direction;
    list.emplace_back(item);
    return item;
  }

  // Furniture and staff take their places.
  void open() {
    shop->resetMap();
    shop->checkPath();
    shop->drawShop();
    shop->InitChars();
  }

  void tick(int frames = 1) {
    for (int i = 0; i < frames; ++i) {
      shop->processShop();
      step();
    }
  }

  Floor* shop = nullptr;  // held by its scene
};
