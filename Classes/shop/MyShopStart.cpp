/*
 * Creates the restaurant's scene and fills it in a fixed order. init checks the data files, reads
 * the tables and the saved state, loads the two character skeletons, and only then draws the world
 * and starts the requests to the server. Every step before the drawing can fail with false, which
 * leaves scene without a shop and makes it return null. The reading steps are driven by the lists
 * TEXTS and TABLES and by what each Feature brings along, so a new text or data file is mostly a
 * new entry there.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "character/CostumeManager.h"
#include "common/CrcManager.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "drone/DroneManager.h"
#include "engine/skeleton/Skeleton.h"
#include "foodStore/FoodStoreManager.h"
#include "foodTruck/FoodTruckManager.h"
#include "gacha/GachaManager.h"
#include "mission/MissionManager.h"
#include "pantry/PantryManager.h"
#include "shop/Feature.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

// How the login's texts become the restaurant on the screen. The first step that fails is told on the scene
// that still runs, and the restaurant doesn't open.

namespace {

// Staff and dishes find their places in the layout, so it comes first.
constexpr ShopText TEXTS[] = {
    DECO_INFO, FOOD_INFO,    FOOD_BASE_INFO, SOCIAL_FOOD_INFO, SOCIAL_COOKING_INFO, SERVER_INFO,
    CHEF_INFO, CASHIER_INFO, UPGRADE_INFO,   STORAGE_INFO,     FOOD_STORAGE_INFO,   FOODSTUFF_STORAGE_INFO,
    PET_INFO,  COOKING_INFO, WHALE_INFO};

// Data files that only the restaurant needs.
struct Table {
  const char* korean;
  const char* english;
  // Returns false on a fault, and then one of the two messages above is told. It is a plain
  // function pointer, so the lambdas below can't capture anything.
  bool (*read)();
};

// Read from top to bottom; the first entry that fails ends the reading.
constexpr Table TABLES[] = {
    {"사이드디쉬 정보에 오류가 있습니다.", "There is an error in the sidedish information.",
     [] { return m_kelpmoor->shopInfoManager->InitFoodDecoInfo(); }},
    {"재료 정보에 오류가 있습니다.", "There is an error in the ingredient information.",
     [] { return m_kelpmoor->shopInfoManager->InitIngredientInfo(); }},
    {"뽑기 정보에 오류가 있습니다.", "There is an error in the lottery information.",
     [] { return m_kelpmoor->gachaManager->Init(); }},
    {"업적 정보에 오류가 있습니다.", "There is an error in the achievement information.",
     [] { return m_kelpmoor->achievementManager->Init(); }},
    {"식재료 상점 정보에 오류가 있습니다.", "There is an error in the food store information.",
     [] { return m_kelpmoor->foodStoreManager->Init(); }},
    {"식재료 저장고 정보에 오류가 있습니다.", "There is an error in the pantry information.",
     [] { return m_kelpmoor->pantryManager->Init(); }},
    {"푸드 트럭 정보에 오류가 있습니다.", "There is an error in the food truck information.",
     [] { return m_kelpmoor->foodTruckManager->Init(); }},
    {"드론 정보에 오류가 있습니다.", "There is an error in the drone information.",
     [] { return m_kelpmoor->droneManager->Init(); }},
    {"미션 정보에 오류가 있습니다.", "There is an error in the mission information.",
     [] { return m_kelpmoor->missionManager->Init(); }},
};

}  // namespace

engine::Scene* MyShop::scene() {
  auto* scene = engine::create<engine::Scene>();
  auto* shop = engine::create<MyShop>();
  // A failed init gives null here, after the fault has been handled inside it.
  if (!shop) return nullptr;
  scene->addChild(shop);
  return scene;
}

bool MyShop::init() {
  if (!Shop::init()) return false;
  setName("myShop");
  // Other code reaches the restaurant through this pointer, as the offers for missing gold do.
  m_kelpmoor->myShop = this;
  m_kelpmoor->m_bVisiting = false;
  addMap();
  if (!checkDataFiles() || !readState()) return false;
  checkFoodLevelUp();

  restaurant->charFront = engine::create<engine::Skeleton>("char_f.json", "char.atlas");
  restaurant->charBack = engine::create<engine::Skeleton>("char_b.json", "char.atlas");
  // Unlike the skeletons above, whose absence stops the opening.
  if (!restaurant->charFront || !restaurant->charBack) return tellDataFault();
  // A wardrobe that can't be read is told in the log; the restaurant opens all the same.
  m_kelpmoor->costumeManager->Init();
  listen({.mode = engine::Touches::All});
  listenToKeys(true);
  // Has to exist before getCafeInfo, because the steps that follow use it without a null check.
  statusBar = engine::make<StatusBar>(this);
  statusBar->draw();
  drawWorld();
  // Comes last: without an upgraded stair it goes on to askNext within this very call. The ticks
  // don't start here but after the sales report.
  getCafeInfo();
  return true;
}

bool MyShop::tellDataFault() {
  const std::string app = m_kelpmoor->getAppName();
  return tellFault(m_kelpmoor->isKorean()
                       ? "데이터 파일에 오류가 있습니다.\n" + app + "를 삭제후 다시 설치하세요."
                       : "There is an error in the data file.\nPlease delete and reinstall " + app + ".");
}

bool MyShop::checkDataFiles() {
  m_kelpmoor->crcManager->Init();
  // Checked before any table is read, so that a failed check stops the opening before the files
  // are used.
  if (!m_kelpmoor->crcManager->checkCrc()) return tellDataFault();
  // Relies on tellFault returning false: all_of then stops, and only the first fault is told.
  return std::ranges::all_of(
      TABLES, [](const Table& table) { return table.read() || tellFault(tr(table.korean, table.english)); });
}

bool MyShop::readState() {
  // All features are opened before the first text is read; their own texts follow after those of
  // the shop. A feature without an open function is passed over.
  for (const Feature* feature : features())
    if (feature->open) feature->open(this);
  const auto& received = m_kelpmoor->userManager->shopTexts;
  for (const ShopText text : TEXTS) {
    if (!readText(text, received[text])) return false;
  }
  for (const Feature* feature : features()) {
    for (const SavedText& text : feature->texts) {
      if (!text.read(this, received[text.text])) return tellFault(tr(text.korean, text.english));
    }
  }
  // Works on the restaurant itself, so it runs after all the texts have been read into it.
  return m_kelpmoor->challengeManager->skinInfoToObj(this, m_kelpmoor->userManager->skinInfo);
}

void MyShop::drawWorld() {
  const UserInfo& user = player();
  const bool playing = m_kelpmoor->tutorialManager->isTutorialCompleted();
  drawBackground();
  resetShopPos();
  resetMap();
  drawShop();
  for (const auto& thing : things) thing->draw();

  startTreasureTimer(user.treasureTime, user.treasureWait);
  // No treasures during the tutorial; processWorld holds their processing back by the same test.
  // The timer above is started either way.
  if (playing) TreasureInit();
  checkPath();
  calculateSpecialPoint();
  showDiningRoom();
  playBackground();
}
