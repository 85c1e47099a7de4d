#pragma once

#include <string>
#include <string_view>

#include "cipher/Base64.h"
#include "shop/ShopInfoManager.h"
#include "tests/game/GameFixture.h"

// A restaurant before any of its texts has been read.
class ShopTextTest : public GameTest {
 protected:
  class OwnShop : public MyShop {
   public:
    // Without the scene, which reads its texts when it opens.
    bool init() {
      m_kelpmoor->myShop = this;
      return Shop::init();
    }
  };

  ShopTextTest() : shop(engine::create<OwnShop>()) { EXPECT_TRUE(texts.Init() && texts.InitFoodDecoInfo()); }

  static std::string sent(std::string_view xml) { return cipher::base64_encode(xml); }
  bool readLayout(std::string_view xml) { return texts.decoInfoToObj(shop, shop->number(), sent(xml)); }

  ShopInfoManager& texts = *game->shopInfoManager;
  engine::Ref<OwnShop> shop;
};
