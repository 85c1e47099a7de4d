/*
 * Draws the player's figures over the main scene: currencies, levels, grade, picture, captions,
 * offers and badges. Numbers go into layers of their own, which are emptied before they are
 * filled, so a method can be called again whenever its value changes. The hop of a number is an
 * offset read at drawing time, so it moves only if it is drawn again while the offset changes.
 */
#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestManager.h"
#include "engine/system/Log.h"
#include "event/EventManager2.h"
#include "mission/MissionManager.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

using engine::Align;

namespace {

constexpr NumberType PLAIN = 0;
constexpr NumberType BONUS = 2;
constexpr NumberType DISCOUNT = 10;

constexpr int VIP_BADGE = 1;  // of the two marks of a new VIP level; the other is its popup

const QtGraphics& graphics() {
  return *m_kelpmoor->qtGraphics;
}

const UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

// A widget that isn't there is passed over, so callers needn't check.
void show(engine::Node* node, bool visible) {
  if (node) node->setVisible(visible);
}

// The layer's number is drawn anew.
void drawNumber(engine::Node* layer, NumberType style, Align align, float x, float y, double value,
                int maxWidth = 0) {
  if (!layer) return;
  layer->removeAllChildren();
  graphics().drawNumber(style, align, static_cast<int>(x), static_cast<int>(y), value, layer,
                        {.maxWidth = maxWidth});
}

// The left part of the gauge that shows how far the next level is.
void fillGauge(engine::Sprite* gauge, int have, int need, int width, int height) {
  if (!gauge) return;
  // The float keeps a large value times 100 from overflowing an int. The percentage is cut to a
  // whole number: 333 of 1000 gives 33, which is 41 of a width of 126. A need of 0 leaves the
  // gauge empty instead of dividing by it.
  const int percent =
      need > 0 ? static_cast<int>(static_cast<float>(have) * 100 / static_cast<float>(need)) : 0;
  const engine::Rect& shown = gauge->textureRect();
  // Width and height come from the caller because after the first call the sprite's own rectangle
  // is already cut.
  gauge->setTextureRect(
      {shown.x, shown.y, static_cast<float>(percent * width / 100), static_cast<float>(height)});
}

bool isCheaperNow() {
  return m_kelpmoor->eventManager2->checkEvent(EVENT_DECO_DISCOUNT);
}

}  // namespace

// Reputation and the badges for missions, achievements, quests, friends, news and events are not
// drawn from here; they need their own calls.
void MyShop::drawHud() {
  drawLevel();
  drawGold();
  drawCash();
  drawDiamond();
  drawGacha();
  drawGiftCard();
  drawLogo();
  setGrade(m_kelpmoor->shopInfoManager->getGrade());
  setStairBtn();
  setLabel();
  showOneOffer();

  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const bool isNew = catalogue.checkNew(false) || catalogue.checkNewTheme();
  show(m_hud.sprNewMainMenu, isNew);
  show(m_hud.sprNewShop, isNew);
  show(m_hud.sprNewStorage, false);
}

// --- Currencies: the number hops when it changes ---

void MyShop::drawCounter(engine::Button* button, engine::Layer* layer, double value, int hop, int dx,
                         int width) {
  // The number has its place from the button, so without one nothing is drawn. dx leads to its
  // right edge, and hop shifts it up or down.
  if (!button) return;
  drawNumber(layer, PLAIN, Align::Right, button->x() + static_cast<float>(dx),
             button->y() + static_cast<float>(hop), value, width);
}

void MyShop::drawGold() {
  drawCounter(m_hud.btnGold, m_hud.layerGoldNumber, player().getGold(), bounce.gold, 80, 115);
}

void MyShop::drawCash() {
  drawCounter(m_hud.btnCash, m_hud.layerCashNumber, player().getCash(), bounce.cash, 65, 100);
}

void MyShop::drawDiamond() {
  drawCounter(m_hud.btnDiamond, m_hud.layerDiamondNumber, player().getDiamond(), bounce.diamond, 53, 75);
}

void MyShop::drawGacha() {
  drawCounter(m_hud.btnGacha, m_hud.layerGachaNumber, player().gacha, bounce.gacha, 53, 75);
}

void MyShop::drawGiftCard() {
  drawCounter(m_hud.btnGiftCard, m_hud.layerGiftNumber, player().giftCard, bounce.giftCard, 53, 75);
}

// --- Levels, reputation, grade ---

void MyShop::drawLevel() {
  engine::Layer* layer = m_hud.layerLevelNumber;
  if (!layer) return;
  // Both levels and both amounts of experience share this layer, so all four have to be drawn
  // again together.
  layer->removeAllChildren();
  const auto draw = [&](Align align, int x, int y, int value) {
    graphics().drawNumber(PLAIN, align, x, y, value, layer);
  };
  const int hop = m_redraw.level;
  draw(Align::Center, 162, 678 + hop, player().level);
  draw(Align::Right, 280, 679 + hop, player().exp);
  fillGauge(m_hud.sprExpGauge, player().exp, m_kelpmoor->userManager->getNextExp(), 126, 45);

  const int socialHop = bounce.social;
  draw(Align::Center, 162, 629 + socialHop, player().socialLevel);
  draw(Align::Right, 280, 629 + socialHop, player().socialExp);
  fillGauge(m_hud.sprSocialExpGauge, player().socialExp, m_kelpmoor->userManager->getNextSocialExp(), 128,
            47);
}

void MyShop::drawSp() {
  if (!m_hud.btnSp) return;
  drawNumber(m_hud.layerSpNumber, PLAIN, Align::Right, m_hud.btnSp->x() + 60, m_hud.btnSp->y() + 4,
             getSpecialPoint());
}

void MyShop::setGrade(int grade) {
  // Without a badge for the grade the button keeps its picture, but the stars below still follow
  // the grade.
  const engine::Ref<engine::Sprite> badge = graphics().getGradeSprite(grade);
  if (badge && m_hud.btnGrade) {
    m_hud.btnGrade->setPicture(engine::Button::State::Normal, badge->picture());
    // Both states get the new picture, or a press would bring back the old one.
    m_hud.btnGrade->setPicture(engine::Button::State::Pressed, badge->picture());
  }
  if (!m_hud.layerStar) return;
  m_hud.layerStar->removeAllChildren();
  if (grade < 1) return;
  // Stars run from 1 to 5 and begin again: grade 5 has five, grade 6 has one, grade 13 has three.
  const int stars = (grade - 1) % 5 + 1;
  for (int i = 0; i < stars; ++i) {
    graphics().drawImage("ui/01MD/shop_lv_star2.png", static_cast<float>(23 + 20 * i), 480, m_hud.layerStar,
                         0.5F, 0.5F);
  }
}

void MyShop::setStairBtn() {
  show(m_hud.btnStair, cafe());
}

// --- The player's picture ---

void MyShop::drawLogo() {
  show(m_hud.layerLogo, false);
  UserInfo& user = *m_kelpmoor->userManager->userInfo;
  constexpr int photo = 1;
  const bool hasPhoto = user.getProfile() == photo;
  show(m_hud.sprBlank, hasPhoto);
  if (hasPhoto) {
    // The callback is set before the photo is asked for, so that an answer that comes at once
    // finds it.
    user.setPhotoDownloadCallback({this, &MyShop::onPhotoDownloadCompleted});
    // A negative icon or background means that none is drawn.
    user.getPhoto();
  } else if (user.iconBg >= 0 && user.icon >= 0) {
    graphics().drawLogo(m_hud.layerLogo, user.iconBg, user.icon, m_hud.sprLogoBg, m_hud.sprLogo, 1);
  }
}

void MyShop::onPhotoDownloadCompleted(engine::Sprite* photo, int /*number*/) {
  if (!photo) engine::log("yoskakelpmoor2 MyShop::onPhotoDownloadCompleted. sprite is NULL.");
  // If the download fails, sprBlank keeps the picture it has.
  if (photo && m_hud.sprBlank) m_hud.sprBlank->setPicture(photo->picture());
}

// --- Captions and offers ---

void MyShop::setLabel() {
  // The layout holds the captions in both languages. Each call sets both groups, so one is hidden
  // whenever the other shows.
  const bool korean = m_kelpmoor->isKorean();
  for (engine::Node* english : std::initializer_list<engine::Node*>{
           m_hud.layerLabelLA, m_hud.layerLabelRA, m_hud.sprSocialA, m_hud.sprMainMenuA, m_hud.sprEventA,
           m_hud.sprFreeA, m_hud.sprChallengeA, m_hud.sprSalesA, m_hud.sprQuestA}) {
    show(english, !korean);
  }
  for (engine::Node* inKorean : std::initializer_list<engine::Node*>{
           m_hud.layerLabelLB, m_hud.layerLabelRB, m_hud.sprSocialB, m_hud.sprMainMenuB, m_hud.sprEventB,
           m_hud.sprFreeB, m_hud.sprChallengeB, m_hud.sprSalesB, m_hud.sprQuestB}) {
    show(inKorean, korean);
  }
}

// Only the best offer is advertised: double gift cards, then the VIP bonus, then cheaper decoration.
void MyShop::showOneOffer() {
  const bool doubled = m_kelpmoor->userManager->checkGiftCard2xEvent();
  // This one doesn't compete with the offers and is drawn whichever of them wins.
  drawFreeViroru();
  // All are hidden first, so that an offer that has ended goes away even if no other follows.
  for (engine::Node* offer : std::initializer_list<engine::Node*>{
           m_hud.layerVip, m_hud.layerVip2, m_hud.layerDiscount, m_hud.layerDiscount2}) {
    show(offer, false);
  }
  show(m_hud.sprCash2x2, doubled);
  if (doubled) return;
  if (player().vipLevelPopup[VIP_BADGE] == 1) {
    drawVipLevel();
  } else if (isCheaperNow()) {
    drawDiscount();
  }
}

void MyShop::drawFreeViroru() {
  // With 5 videos a day and 3 seen, 2 are left. At 0 or below the badge is hidden.
  const int left = player().videoAdCntPerDay - player().videoAdCnt;
  show(m_hud.sprFreeViroruNum, left >= 1);
  // Emptied even when none is left, or the last number would stay without its badge.
  if (m_hud.layerFreeViroruNumber) m_hud.layerFreeViroruNumber->removeAllChildren();
  if (left >= 1 && m_hud.sprFreeViroruNum) {
    drawNumber(m_hud.layerFreeViroruNumber, PLAIN, Align::Center, m_hud.sprFreeViroruNum->x(),
               m_hud.sprFreeViroruNum->y(), left);
  }
  if (m_hud.btnFreeViroru) {
    // It takes both a handler and videos that aren't blocked.
    m_hud.btnFreeViroru->setEnabled(m_hud.btnFreeViroru->handler() && player().videoAdBlock != 1);
  }
}

void MyShop::drawVipLevel() {
  if (m_kelpmoor->userManager->giftCard2xEvent || player().vipLevelPopup[VIP_BADGE] == 0) return;
  const int level = player().getVipLevel();
  if (level > 0) {
    // Each VIP level is worth ten percent: level 3 shows "+30%".
    const std::string bonus = "+" + itoa(level * 10) + "%";
    // The offer stands in the layout twice, and so does the discount. The second copy is 556 to
    // the right in both cases, 1014 - 458 here and 992 - 436 there, so the places have to change
    // together.
    for (const auto& [layer, x] :
         {std::pair(m_hud.layerVipNumber.get(), 458), std::pair(m_hud.layerVipNumber2.get(), 1014)}) {
      if (!layer) continue;
      layer->removeAllChildren();
      graphics().drawNumber(BONUS, Align::Center, x, 87, bonus, layer);
    }
  }
  show(m_hud.layerVip, true);
  show(m_hud.layerVip2, true);
}

void MyShop::drawDiscount() {
  // The discount gives way to both other offers, also when this is called directly.
  if (m_kelpmoor->userManager->giftCard2xEvent || player().vipLevelPopup[VIP_BADGE] == 1) return;
  const int discount = m_kelpmoor->userManager->getDiscount();
  if (discount > 0) {
    drawNumber(m_hud.layerDiscountNumber, DISCOUNT, Align::Right, 436, 100, discount);
    drawNumber(m_hud.layerDiscountNumber2, DISCOUNT, Align::Right, 992, 100, discount);
  }
  show(m_hud.layerDiscount, true);
  show(m_hud.layerDiscount2, true);
}

// --- Badges: a count beside its button, or nothing ---

void MyShop::drawBadge(engine::Layer* layer, engine::Node* badge, int count) {
  // The layer is emptied before the count is looked at, so that a count falling to 0 leaves no
  // number behind.
  if (layer) layer->removeAllChildren();
  show(badge, count >= 1);
  // The number is centred on the badge, so it can't be drawn without one.
  if (badge && count >= 1) drawNumber(layer, PLAIN, Align::Center, badge->x(), badge->y(), count);
}

void MyShop::drawMissionCnt() {
  const int open = m_kelpmoor->missionManager->getCnt();
  show(m_hud.layerMission, open >= 1);
  // The mark compares with the number kept in the options: with 3 kept, a fourth open mission
  // shows it, and fewer missions don't.
  show(m_hud.sprMissionNew, open > m_kelpmoor->option->mission);
  // The badge counts completed missions, while the layer around it depends on the open ones.
  drawBadge(m_hud.layerMissionNumber, m_hud.sprMission, m_kelpmoor->missionManager->getCompleteCnt());
}

void MyShop::drawAchievementCnt() {
  drawBadge(m_hud.layerAchievement, m_hud.sprAchievement, m_kelpmoor->achievementManager->checkCompleted());
}

void MyShop::drawQuestCnt() {
  const DailyQuestManager& quests = *m_kelpmoor->dailyQuestManager;
  // Shown while the highest quest id is above the one kept in the options.
  show(m_hud.sprQuestNew, m_kelpmoor->option->questId < quests.getMaxQuestId());
  drawBadge(m_hud.layerQuest, m_hud.sprQuest, quests.getCompleteCnt());
}

void MyShop::drawCnt() {
  const auto& counts = player().newCnt;
  // Friend requests are left out here because they have a badge of their own. They still count for
  // sprNewSocial: 2 requests and no message show that mark but not sprNewMessage.
  const int messages = counts.publicNote + counts.like + counts.privateNote;
  drawBadge(m_hud.layerSocialNumber, m_hud.sprBgNumFriends, counts.friendRequest);
  show(m_hud.sprNewMessage, messages > 0);
  show(m_hud.sprNewSocial, messages + counts.friendRequest > 0);
  drawNewsCnt();
  drawEventCnt();
}

void MyShop::drawNewsCnt() {
  const auto& counts = player().newCnt;
  // Three counts share this badge: 1, 2 and 1 show as 4. The count event2 isn't among them;
  // drawEventCnt shows it on its own badge.
  drawBadge(m_hud.layerNewsNumber, m_hud.sprBgNumNews, counts.news + counts.event + counts.present);
}

void MyShop::drawEventCnt() {
  drawBadge(m_hud.layerEventNumber, m_hud.sprEventNum, player().newCnt.event2);
}
