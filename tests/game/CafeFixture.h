#pragma once

#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "cipher/Base64.h"
#include "shop/ShopLayer.h"
#include "tests/game/ServedFixture.h"

// A player whose stair has just been repaired goes up.
class CafeTest : public ServedTest {
 protected:
  CafeTest() {
    become({{"level", "100"},
            {"upgradeInfo", sent("<upgradeInfo><upgrade><category>20</category><itemId>0</itemId>"
                                 "<upgradeLevel>1</upgradeLevel></upgrade></upgradeInfo>")}});
    goUp();
  }
  void goUp() {
    openCafe();
    cafe->showCafe(true);
    settle();
  }
  void openCafe() {
    login();
    shop = openShop();
    if (!agreesTo(*game->cafeManager, [&] { game->cafeManager->getCafeInfo(); }))
      throw std::runtime_error(game->cafeManager->getErrMsg());
    told = game->cafeManager->specialPoint;
    cafe = Cafe::open(shop);
    shop->setFloor(1);
  }
  // Pans it to the middle of the screen first, where nothing lies over it.
  void touchTile(Tile tile) {
    const engine::Vec2 middle =
        cafe->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT};
    const engine::Vec2 finger = cafe->shopLayer()->toScreen(middle);
    shop->map()->setPosition(shop->map()->position() + engine::Vec2{540, 360} - finger);
    touch(cafe->shopLayer()->toScreen(middle));
  }
  static std::string sent(std::string_view xml) { return cipher::base64_encode(xml); }

  MyShop* shop = nullptr;
  Cafe* cafe = nullptr;
  int told = 0;  // the reputation that the server reckons
};
