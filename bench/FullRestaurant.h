/*
 * Sets up a whole restaurant without a server, so that benchmarks can run it frame by frame. The
 * constructor starts the game, furnishes the shop from PLAN and lets ten minutes of game time
 * pass; other public methods then add visitors, dishes, vehicles or a cafe to that same shop. The
 * ground floor is put together from objects directly, the cafe from texts such as a server would
 * send.
 */
#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "Kelpmoor.h"
#include "boatOrder/BoatOrder.h"
#include "boatOrder/BoatOrderManager.h"
#include "cafe/Cafe.h"
#include "cafe/CafeManager.h"
#include "character/guest/TakeoutGuests.h"
#include "character/server/ServerInfo.h"
#include "cipher/Base64.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/CashierDeco.h"
#include "deco/ChairInfo.h"
#include "deco/FloorTile.h"
#include "deco/FoodTable.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "delivery/Courier.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Http.h"
#include "foodStorage/FoodStorageManager.h"
#include "foodTruck/FoodTruck.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "rules/Pets.h"
#include "rules/Reputation.h"
#include "rules/Truck.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/Folders.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

// At 20 frames a second. A sixth of it, as used below, is 12,000 frames or ten minutes.
inline constexpr int FRAMES_PER_HOUR = 3600 * 20;
// As a time it lies 300 million seconds after the clock's start in FullRestaurant; as a quantity
// it still fits an int, which ends near 2,147 million.
inline constexpr int NEVER = 2'000'000'000;

// The file's second number is the resident size; reading twice into the same variable drops the
// first, the total. 25,000 pages of 4,096 bytes give 102.4. Without the file the result is 0.
inline double memoryInMegabytes() {
  long pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  return static_cast<double>(pages * sysconf(_SC_PAGESIZE)) / 1e6;
}

// Door, ovens with their chefs behind them, food tables, tables with chairs, counters, a pet house. Two more
// stand outside.
inline constexpr std::string_view PLAN[] = {
    "                ",  //
    "  OOOOOOOOO     ",  //
    "                ",  //
    "               F",  //
    "  CTCCTCCTCCTC F",  //
    "               F",  //
    "  CTCCTCCTCCTC F",  //
    "               F",  //
    "D CTCCTCCTCCTC F",  //
    "               F",  //
    "  CTCCTCCTCCTC F",  //
    "               F",  //
    "  CTCCTCCTCCTC  ",  //
    "                ",  //
    "   K  K    P    ",  //
    "                ",  //
};

// The largest restaurant with the best reputation, busy in every corner, as the player sees it but without a
// server: nothing that would have to be asked there ever happens.
class FullRestaurant {
 public:
  explicit FullRestaurant(engine::Size frame = {1080, 720}) : host(options(frame)) {
    host.clock().set(1'700'000'000);
    game->startUp();
    game->userManager = engine::make<UserManager>();
    game->shopInfoManager->Init();
    game->storageManager = engine::make<StorageManager>();
    game->foodstuffStorageManager = engine::make<FoodstuffStorageManager>();
    game->foodStorageManager = engine::make<FoodStorageManager>();
    // The room is as large as PLAN, 16 by 16. furnish goes by the shop's sizeV and sizeH when it
    // indexes PLAN, so a larger room would lead it past the end.
    game->userManager->shopTexts[DECO_INFO] = cipher::base64_encode("<di h='16' v='16'/>");

    host.runScene(MyShop::scene());
    host.http().reset();
    game->showSpinner(nullptr, false);
    UserInfo& player = *game->userManager->userInfo;
    player.specialPoint = 16'000;
    player.treasureWait = NEVER;
    furnish(*game->myShop);
    game->myShop->startUpdate();
    step(FRAMES_PER_HOUR / 6);
  }

  void step(int frames) {
    for (int i = 0; i < frames; ++i) {
      // Time moves by one frame before each step, so it depends on the number of frames and not on
      // how long they take to compute.
      host.clock().advance(engine::FRAME_SECONDS);
      host.step();
    }
  }

  // A takeout guest for each oven, the pets of three houses, a stray, all whales, and ten piles of garbage.
  void inviteVisitors() {
    MyShop& shop = *game->myShop;
    for (const int kind : {rules::PUPPY, rules::CAT, rules::RABBIT})
      place(shop.petHouseList, PET_HOUSE, 14, 12 + kind, 0, kind)->Init(&shop);
    // The new houses came after furnish had the map made, so it is made again before the guests
    // are called.
    fill(shop);
    for (const auto& oven : shop.ovenList) takeout().call(oven->itemId);
    for (const int kind : {rules::BABY_WHALE, rules::DADDY_WHALE, rules::MOMMY_WHALE}) {
      auto* whale = engine::make<Whale>(&shop, kind);
      whale->setOrder();
      shop.add(whale);
      whale->draw();
    }
    shop.InitTreasure(10);
  }

  // On the plates lies as much as they hold, and the truck has a dish that never ends.
  void serveTheBest() {
    const FoodDecoItemInfo* egg = game->shopInfoManager->foodDecos(0, 2).back();
    for (const auto& book : game->userManager->cookBookInfoManager->getCookBooks(0)) {
      for (const auto& recipe : book->recipes)
        for (int i = 0; i < MASTER_GRADE; ++i) recipe->sideDishes.emplace_back(egg->clone());
    }
    // Drawn now that the recipes have their side dishes; furnish drew the shop before that.
    for (const auto& table : game->myShop->foodTableList) table->drawFood();
    auto* dish = engine::make<TruckCookingInfo>();
    dish->foodId = 0;
    dish->quantity = NEVER;
    auto* truck = game->myShop->thing<FoodTruck>();
    truck->upgradeLevel = rules::TRUCK_LEVELS;
    truck->addCooking(dish);
  }

  // All that delivers is on its way, out of sight. The car is the cafe's, which has to be open.
  void sendVehicles() {
    for (const auto& thing : game->myShop->things) {
      auto* vehicle = dynamic_cast<Courier*>(thing.get());
      if (!vehicle) continue;
      vehicle->upgradeLevel = 1;
      vehicle->depart(1000, 0);
    }
    auto* boat = game->myShop->thing<BoatOrder>();
    boat->upgradeLevel = 1;
    const double now = host.clock().now();
    // The boat comes 40,000 seconds from now, while the 3,000 frames below last 150, so it is
    // still away when they end. The visit has to be there before the next call, which stands for
    // the server's answer.
    game->boatOrderManager->visit = {.arrivalTime = now + 40'000, .departureTime = now + 80'000, .rows = {}};
    boat->onGetBoatOrderInfoCompleted();
    step(3000);
  }

  TakeoutGuests& takeout() const { return *game->myShop->thing<TakeoutGuests>(); }
  // Above it as large a cafe, furnished in the same way, with all the guests who can come.
  void openCafe() {
    std::string layout = "<di h='16' v='16'>";
    std::string dishes = "<fi>";
    int ovens = 0;
    int tables = 0;
    for (int y = 0; y < std::ssize(PLAN); ++y) {
      for (int x = 0; x < std::ssize(PLAN[y]); ++x) {
        const std::string place = " h='" + std::to_string(x) + "' v='" + std::to_string(y) + "'";
        const char what = PLAN[y][x];
        // PLAN has nine ovens; the cafe takes the first six, with the ids 0 to 5 at h 2 to 7.
        if (what == 'O' && ovens < 6)
          layout += "<ov i='" + std::to_string(ovens++) + "'" + place + " d='3'/>";
        if (what == 'T') layout += "<ta i='0'" + place + " d='3'/>";
        if (what == 'C') layout += "<ch i='0'" + place + (PLAN[y][x + 1] == 'T' ? " d='2'/>" : " d='0'/>");
        if (what == 'K') layout += "<ca i='0'" + place + " d='1'/>";
        if (what != 'F') continue;
        // Links a food table in the layout with its dish in the other text. The first F, at h 15
        // and v 3, gets 1 and the last one 9.
        const std::string number = " f='" + std::to_string(++tables) + "'";
        layout += "<ft i='0'" + place + " d='0'" + number + "/>";
        dishes += "<o c='0' i='0' q='" + std::to_string(NEVER) + "'" + number + "/>";
      }
    }
    CafeManager& record = *game->cafeManager;
    record.texts[DECO_INFO] = cipher::base64_encode(layout + "</di>");
    record.texts[FOOD_INFO] = cipher::base64_encode(dishes + "</fi>");
    Cafe* cafe = Cafe::open(game->myShop);
    record.specialPoint = rules::reputationForCafeGuests(rules::CAFE_GUESTS);
    cafe->InitChars();
    step(FRAMES_PER_HOUR / 6);
  }

  double gold() const { return game->userManager->userInfo->gold; }

  // Declared before game, so that it exists when the game is made and outlives the reference to
  // it.
  engine::Host host;
  engine::Ref<Kelpmoor> game = engine::make<Kelpmoor>();

 private:
  // Static, since it is called to initialise host, when no member exists yet.
  static engine::HostOptions options(engine::Size frame) {
    engine::HostOptions result;
    result.frame = frame;
    result.assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"};
    result.profile = std::filesystem::temp_directory_path().string() + "/";
    result.device = {{"defaultKey", "Kelpmoor"}};
    return result;
  }

  // The list's reference keeps the item; the returned pointer is for setting it up further, while
  // the item stays in the list.
  template <class Item>
  static Item* place(std::vector<engine::Ref<Item>>& list, DecoKind kind, int x, int y, int direction,
                     int id = 0) {
    auto* item = engine::make<Item>(0, kind, id);
    item->tileX = x;
    item->tileY = y;
    item->direction = direction;
    list.emplace_back(item);
    return item;
  }

  static void placeOven(MyShop& shop, int x, int y) {
    // Taken before place adds the oven, so the ids count from 0 in the order of PLAN.
    const int chef = static_cast<int>(shop.ovenList.size());
    OvenDeco* oven = place(shop.ovenList, OVEN, x, y, 3, chef);
    oven->Init();
    oven->chef->setId(chef);
    auto* cooking = engine::make<CookingInfo>();
    cooking->status = CookingInfo::COOKING;
    cooking->endTime = NEVER;
    oven->cookings.emplace_back(cooking);
  }

  static void placeFood(MyShop& shop, int x, int y) {
    // A clone, so that the cookbook's own dish keeps its quantity.
    FoodInfo* dish = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(0, 0, 0)->clone();
    dish->quantity = NEVER;
    FoodTable* table = place(shop.foodTableList, FOOD_TABLE, x, y, 0);
    table->foodTableId = shop.getFoodTableId();
    table->food = dish;
  }

  static void furnish(MyShop& shop) {
    shop.removePlaced();
    for (int y = 0; y < shop.sizeV; ++y) {
      const std::string_view row = PLAN[y];
      for (int x = 0; x < shop.sizeH; ++x) {
        if (row[x] == 'D') place(shop.floorTileList, FLOOR_TILE, x, y, 3);
        if (row[x] == 'O') placeOven(shop, x, y);
        if (row[x] == 'F') placeFood(shop, x, y);
        if (row[x] == 'T') place(shop.tableList, TABLE, x, y, 3);
        // In a CTC at x 2 to 4, the left chair finds a T at x + 1 and gets direction 2, the right
        // one gets 0. No C may stand in the last column, where x + 1 is outside the row.
        if (row[x] == 'C') place(shop.chairList, CHAIR, x, y, row[x + 1] == 'T' ? 2 : 0);
        if (row[x] == 'K') place(shop.cashierList, CASHIER, x, y, 1);
        if (row[x] == 'P') place(shop.petHouseList, PET_HOUSE, x, y, 3);
      }
    }
    place(shop.petHouseList, PET_HOUSE, -1, 10, 3);
    place(shop.petHouseList, PET_HOUSE, 10, shop.sizeV, 3);
    for (const auto& house : shop.petHouseList) house->Init(&shop);
    for (int i = 0; i < 10; ++i) {
      auto* server = engine::make<ServerInfo>();
      server->shop = &shop;
      server->setId(i);
      shop.serverList.emplace_back(server);
    }
    fill(shop);
  }

  // To be called again whenever something was placed, as inviteVisitors does. The map comes first,
  // as the paths are checked on it, and the characters last.
  static void fill(MyShop& shop) {
    shop.resetMap();
    shop.checkPath();
    shop.drawShop();
    shop.InitChars();
  }
};
