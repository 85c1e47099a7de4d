#include <utility>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "cookbook/FoodLevelUp.h"
#include "effect/LegendRecipeOpen.h"
#include "effect/LevelUp.h"
#include "effect/SocialLevelUp.h"
#include "shop/MyShop.h"
#include "tutorial/TutorialManager.h"
#include "user/UserManager.h"

namespace {

// The last two recipes of each line.
constexpr int LEGEND_RECIPE = 7;
constexpr int MASTER_RECIPE = 8;

}  // namespace

// The main loop of the game: one call is one tick, 20 times a second.
void MyShop::update(float) {
  if (!std::exchange(m_firstTickDone, true)) getQuestList();
  if (m_kelpmoor->m_bExit) return;
  showLateError();
  checkTomorrow();
  if (m_kelpmoor->m_bVisiting) {
    processFrozen();
  } else {
    processWorld();
  }
  processScreens();
  drawChangedCounters();
}

void MyShop::showLateError() {
  if (!m_errorPopupPending || m_kelpmoor->isBlackObject() || m_kelpmoor->isSpinnerEnabled()) return;
  m_errorPopupPending = false;
  const UserManager& user = *m_kelpmoor->userManager;
  m_kelpmoor->showError(this, POPUP_CONFIRM, user.getErrMsg(), user.getResult());
}

// What is free once a day is free again. One day a frame, so a long absence catches up by itself.
void MyShop::checkTomorrow() {
  constexpr double day = 86400;
  UserInfo& user = *m_kelpmoor->userManager->userInfo;
  if (static_cast<int>(user.tomorrow - m_kelpmoor->userManager->getServerTimeSecs()) >= 1) return;
  user.videoAdCnt = user.videoAdCookingFinishCnt = 0;
  user.tomorrow += day;
  drawFreeViroru();
}

void MyShop::processWorld() {
  processShop();
  if (!m_kelpmoor->tutorialManager->isRunning()) processTreasure();
  showWaitingPopup();
}

// --- Popups that wait until nothing else is open, one a frame ---

void MyShop::showWaitingPopup() {
  if (m_kelpmoor->isBlackObject()) return;
  // Recipes that cooking brings are told while the server still answers, too.
  const bool isQuiet = !m_kelpmoor->isSpinnerEnabled();
  if (isQuiet && !m_legendRecipes.empty()) {
    showRecipeOpen(m_legendRecipes, LEGEND_RECIPE);
  } else if (isQuiet && m_levelUpPending) {
    m_levelUpPending = false;
    addChild(engine::create<LevelUp>(0), Z_POPUP);
    drawMissionCnt();
    getNewCnt();
  } else if (isQuiet && m_socialLevelUpPending) {
    m_socialLevelUpPending = false;
    addChild(engine::create<SocialLevelUp>(), Z_POPUP);
  } else if (!getShop()->foodLevelUps.empty()) {
    showFoodLevelUp();
  } else if (!m_masterRecipes.empty()) {
    showRecipeOpen(m_masterRecipes, MASTER_RECIPE);
  }
}

void MyShop::showFoodLevelUp() {
  Shop& shop = *getShop();
  const FoodLevelUpInfo news = shop.foodLevelUps.front();
  shop.foodLevelUps.erase(shop.foodLevelUps.begin());
  const FoodInfo* recipe =
      m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(news.category, news.foodId, getFloor());
  if (recipe) addChild(engine::create<FoodLevelUp>(*recipe), Z_POPUP);
}

void MyShop::showRecipeOpen(std::vector<int>& lines, int recipe) {
  const int line = lines.front();
  lines.erase(lines.begin());
  const FoodInfo* food = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfoById(line, recipe, 0);
  if (food) addChild(engine::create<LegendRecipeOpen>(food->getName(), food->getLargePicture()), Z_POPUP);
}

void MyShop::setLegendRecipeOpen(int line) {
  m_legendRecipes.push_back(line);
}

void MyShop::addMasterRecipeOpen(int line) {
  m_masterRecipes.push_back(line);
}

// Room for more friends comes with every fourth level, up to 56, and has a popup of its own.
void MyShop::showSocialLevelup() {
  const int level = m_kelpmoor->userManager->userInfo->socialLevel;
  if (level <= 56 && level % 4 == 0) {
    m_socialLevelUpPending = true;
  } else {
    Shop::showSocialLevelup();
  }
  drawMissionCnt();
  getNewCnt();
}

// --- Counters: a changed number hops for two frames ---

void MyShop::drawChangedCounters() {
  const auto draw = [this](int& frames, void (MyShop::*drawIt)()) {
    if (frames <= 0) return;
    (this->*drawIt)();
    --frames;
  };
  draw(bounce.gold, &MyShop::drawGold);
  draw(bounce.cash, &MyShop::drawCash);
  draw(bounce.diamond, &MyShop::drawDiamond);
  draw(bounce.gacha, &MyShop::drawGacha);
  draw(bounce.giftCard, &MyShop::drawGiftCard);
  draw(m_redraw.sp, &MyShop::drawSp);
  draw(m_redraw.level, &MyShop::drawLevel);
  draw(bounce.social, &MyShop::drawLevel);
}
