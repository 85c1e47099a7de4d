#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "character/CostumeManager.h"
#include "common/CrcManager.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "foodStorage/FoodStorageManager.h"
#include "gacha/GachaManager.h"
#include "mission/MissionManager.h"
#include "shop/Feature.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"
#include "shop/StorageManager.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

// How the login's texts become the restaurant on the screen. The first step that fails is told on the scene
// that still runs, and the restaurant doesn't open.

namespace {

constexpr int Z_MAP = 10;

// Where the map opens: on the restaurant's middle, during the tutorial on the first tiles.
constexpr float MAP_Y = -908.9F;
constexpr float MAP_Y_TUTORIAL = -1084.72F;

// Always false; the game ends when the player has read it.
bool tellFault(const std::string& text) {
  constexpr int endsTheGame = -1;
  m_kelpmoor->showError(engine::host().runningScene(), POPUP_CONFIRM, text, endsTheGame);
  return false;
}

bool tellDataFault() {
  const std::string app = m_kelpmoor->getAppName();
  return tellFault(m_kelpmoor->isKorean()
                       ? "데이터 파일에 오류가 있습니다.\n" + app + "를 삭제후 다시 설치하세요."
                       : "There is an error in the data file.\nPlease delete and reinstall " + app + ".");
}

const ShopInfoManager& catalogue() {
  return *m_kelpmoor->shopInfoManager;
}

// Who reads each text, and what the player is told when it can't be read. Staff and dishes find their places
// in the layout, so it comes first.
struct Reader {
  ShopText text;
  const char* korean;
  const char* english;
  bool (*read)(MyShop* shop, const std::string& text);
};

constexpr Reader READERS[] = {
    {DECO_INFO, "매장 정보에 오류가 있습니다.", "There is an error in the shop information",
     [](MyShop* shop, const std::string& text) { return catalogue().decoInfoToObj(shop, 0, text); }},
    {FOOD_INFO, "푸드테이블 정보에 오류가 있습니다.", "There is an error in the food table information.",
     [](MyShop* shop, const std::string& text) { return catalogue().foodInfoToObj(shop, text, 0); }},
    {FOOD_BASE_INFO, "요리 정보에 오류가 있습니다.", "There is an error in the food information.",
     [](MyShop* shop, const std::string& text) { return catalogue().foodBaseInfoToObj(shop, text, 0); }},
    {SOCIAL_FOOD_INFO, "소셜 요리 정보에 오류가 있습니다.",
     "There is an error in the social food information.",
     [](MyShop*, const std::string& text) { return catalogue().socialFoodInfoToObj(text); }},
    {SOCIAL_COOKING_INFO, "소셜 요리 정보에 오류가 있습니다.",
     "There is an error in the social food information.",
     [](MyShop* shop, const std::string& text) { return catalogue().socialCookingInfoToObj(shop, text); }},
    {SERVER_INFO, "웨이터 정보에 오류가 있습니다.", "There is an error in the server information.",
     [](MyShop* shop, const std::string& text) { return catalogue().serverInfoToObj(shop, text); }},
    {CHEF_INFO, "요리사 정보에 오류가 있습니다.", "There is an error in the chef information.",
     [](MyShop* shop, const std::string& text) { return catalogue().chefInfoToObj(shop, text); }},
    {CASHIER_INFO, "캐셔 정보에 오류가 있습니다.", "There is an error in the cashier information.",
     [](MyShop* shop, const std::string& text) { return catalogue().cashierInfoToObj(shop, text); }},
    {UPGRADE_INFO, "업그레이드 정보에 오류가 있습니다.", "There is an error in the upgrade information.",
     [](MyShop* shop, const std::string& text) { return catalogue().processUpgradeInfo(shop, text); }},
    {STORAGE_INFO, "창고 정보에 오류가 있습니다.", "There is an error in the storage information.",
     [](MyShop*, const std::string& text) { return m_kelpmoor->storageManager->storageInfoToObj(text); }},
    {FOOD_STORAGE_INFO, "요리 저장고 정보에 오류가 있습니다.",
     "There is an error in the food storage information.",
     [](MyShop*, const std::string& text) {
       return m_kelpmoor->foodStorageManager->foodStorageInfoToObj(text, 0);
     }},
    {FOODSTUFF_STORAGE_INFO, "사이드디쉬 정보에 오류가 있습니다.",
     "There is an error in the side dish information.",
     [](MyShop*, const std::string& text) {
       return m_kelpmoor->foodstuffStorageManager->storageInfoToObj(text);
     }},
    {PET_INFO, "펫 정보에 오류가 있습니다.", "There is an error in the pet information.",
     [](MyShop* shop, const std::string& text) { return catalogue().processPetInfo(shop, text); }},
    {COOKING_INFO, "쿠킹 정보에 오류가 있습니다.", "There is an error in the cooking information.",
     [](MyShop* shop, const std::string& text) { return catalogue().cookingInfoToObj(shop, text, 0); }},
    {WHALE_INFO, "고래 정보에 오류가 있습니다.", "There is an error in the whale information.",
     [](MyShop* shop, const std::string& text) { return catalogue().processWhaleInfo(shop, text); }},
};

// Data files that only the restaurant needs.
struct Table {
  const char* korean;
  const char* english;
  bool (*read)();
};

constexpr Table TABLES[] = {
    {"사이드디쉬 정보에 오류가 있습니다.", "There is an error in the sidedish information.",
     [] { return m_kelpmoor->shopInfoManager->InitFoodDecoInfo(); }},
    {"재료 정보에 오류가 있습니다.", "There is an error in the ingredient information.",
     [] { return m_kelpmoor->shopInfoManager->InitIngredientInfo(); }},
    {"뽑기 정보에 오류가 있습니다.", "There is an error in the lottery information.",
     [] { return m_kelpmoor->gachaManager->Init(); }},
    {"업적 정보에 오류가 있습니다.", "There is an error in the achievement information.",
     [] { return m_kelpmoor->achievementManager->Init(); }},
    {"미션 정보에 오류가 있습니다.", "There is an error in the mission information.",
     [] { return m_kelpmoor->missionManager->Init(); }},
};

}  // namespace

engine::Scene* MyShop::scene() {
  auto* shop = engine::create<MyShop>();
  if (!shop) return nullptr;
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(shop);
  return scene;
}

bool MyShop::init() {
  if (!Shop::init()) return false;
  setName("myShop");
  m_kelpmoor->myShop = this;
  m_kelpmoor->m_bVisiting = false;
  addMap();
  if (!checkDataFiles() || !readState()) return false;
  checkFoodLevelUp();

  restaurant->charFront = engine::create<engine::Skeleton>("char_f.json", "char.atlas");
  restaurant->charBack = engine::create<engine::Skeleton>("char_b.json", "char.atlas");
  if (!restaurant->charFront || !restaurant->charBack) return tellDataFault();
  // A wardrobe that can't be read is told in the log; the restaurant opens all the same.
  m_kelpmoor->costumeManager->Init();
  listen({.mode = engine::Touches::All});
  listenToKeys(true);
  statusBar = engine::make<StatusBar>(this);
  statusBar->draw();
  drawWorld();
  getMissionList();
  return true;
}

void MyShop::addMap() {
  auto* map = engine::create<ShopLayer>();
  setShopLayer(map);
  engine::Node::addChild(map, Z_MAP);
}

bool MyShop::checkDataFiles() {
  m_kelpmoor->crcManager->Init();
  if (!m_kelpmoor->crcManager->checkCrc()) return tellDataFault();
  return std::ranges::all_of(
      TABLES, [](const Table& table) { return table.read() || tellFault(tr(table.korean, table.english)); });
}

bool MyShop::readText(ShopText which, const std::string& text) {
  for (const Reader& reader : READERS) {
    if (reader.text == which && !reader.read(this, text)) return tellFault(tr(reader.korean, reader.english));
  }
  return true;
}

bool MyShop::readState() {
  for (const Feature* feature : features())
    if (feature->open) feature->open(this);
  const auto& received = m_kelpmoor->userManager->shopTexts;
  for (const Reader& reader : READERS) {
    if (!readText(reader.text, received[reader.text])) return false;
  }
  for (const Feature* feature : features()) {
    for (const SavedText& text : feature->texts) {
      if (!text.read(this, received[text.text])) return tellFault(tr(text.korean, text.english));
    }
  }
  return m_kelpmoor->challengeManager->skinInfoToObj(this, m_kelpmoor->userManager->skinInfo);
}

void MyShop::drawWorld() {
  const UserInfo& user = *m_kelpmoor->userManager->userInfo;
  const bool playing = !m_kelpmoor->tutorialManager->isRunning();
  drawBackground();
  resetShopPos();
  resetMap();
  drawShop();
  for (const auto& thing : things) thing->draw();

  startTreasureTimer(user.treasureTime, user.treasureWait);
  if (playing) TreasureInit();
  checkPath();
  calculateSpecialPoint();
  shopLayer()->setPosition({static_cast<float>((Kelpmoor::SCREEN_WIDTH - Kelpmoor::SHOP_WIDTH) / 2),
                            playing ? MAP_Y : MAP_Y_TUTORIAL});
  playBackground();
}
