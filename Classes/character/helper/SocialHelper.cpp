/*
 * Takes the helper through her stages on the street and opens one of two popups when her balloon
 * is clicked. process() drives it: she arrives, then waits and strolls by turns until a popup ends
 * in confirm(), decline() or getItem(), and setOut() sends her off. The player's record decides
 * when she is due and which popup opens. HelperFigure draws her, while the balloon hangs on the
 * shop layer, and without it process() does nothing.
 */
#include "character/helper/SocialHelper.h"

#include "Kelpmoor.h"
#include "character/guest/GuestPortrait.h"
#include "character/helper/HelperFigure.h"
#include "character/helper/SocialHelperItemPopup.h"
#include "character/helper/SocialHelperPopup.h"
#include "common/QtUtil.h"
#include "rules/Helper.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "tutorial/TutorialManager.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// She walks up and down between two places, both on the way to the street's end. y grows downward.
constexpr engine::Vec2 STREET_END{3051.52F, 1765.65F};
// 745 to the left of STREET_END and 372.49 below it. That is the two-to-one slope of
// HelperFigure's stride, so her steps lead her here. Moving one of the points alone would take her
// off the line.
constexpr engine::Vec2 NEAR_END{2306.52F, 2138.15F};
// Only x is needed, since she keeps to the line.
constexpr float FAR_END = 1859.52F;
constexpr float OUT_OF_SIGHT = STREET_END.x + 50;

// Frames.
constexpr int STOP = 120;
constexpr int NEXT_REWARD = 20;

constexpr float BALLOON_HEIGHT = 40;
constexpr float REWARD_HEIGHT = 100;

// As directions count.
constexpr int TO_RESTAURANT = 0;
constexpr int TO_STREET_END = 2;

}  // namespace

SocialHelper::SocialHelper(Shop* firstFloor)
    : MapThing(FrameOrder::HELPER, TouchOrder::NONE),
      m_shop(firstFloor),
      m_figure(engine::make<HelperFigure>(firstFloor)) {}

SocialHelper::~SocialHelper() {
  // The layer holds the balloon, so it wouldn't go with her.
  if (m_balloon) m_balloon->removeFromParent();
}

const Feature& helperFeature() {
  static constexpr Feature feature{.open = [](Shop* shop) {
    if (shop->restaurant->isOwn) shop->add(engine::make<SocialHelper>(shop));
  }};
  return feature;
}

void SocialHelper::draw() {
  auto* balloon =
      engine::create<MapBalloon>(engine::Callback<>(this, &SocialHelper::balloonClicked), "btnHelper");
  if (!balloon || !m_shop->shopLayer()) return;
  m_balloon = balloon;
  balloon->setVisible(false);
  m_shop->shopLayer()->addChild(balloon, HelperFigure::Z + 1);
  // If she is due when the floor is drawn, she already stands at her place. Otherwise she starts
  // from the street's end.
  m_figure->place = isDue() ? NEAR_END : STREET_END;
  if (isDue()) wait();
}

// --- Her way ---

bool SocialHelper::isWanted() const {
  return !m_shop->restaurant->isInGradeTest() && m_kelpmoor->tutorialManager->isTutorialCompleted() &&
         player().socialLevel >= rules::HELPER_FROM_SOCIAL_LEVEL && player().friendCnt > 0;
}

bool SocialHelper::isDue() {
  return static_cast<std::int64_t>(m_kelpmoor->userManager->getServerTimeSecs() - player().helperTime) >= 0;
}

void SocialHelper::process() {
  if (!m_balloon) return;
  // Being due counts only while she is away, so a later helperTime doesn't take her off the street
  // in the middle of her way. If she isn't wanted she is hidden in any stage, and goes on from
  // there once she is wanted again.
  if (!isWanted() || (m_stage == AWAY && !isDue())) {
    m_figure->hide();
    return m_balloon->setVisible(false);
  }
  // m_popup is weak: when the popup is gone it is empty, and she moves again.
  if (!m_popup) walk();
  m_balloon->showIcon(player().helperCnt != 0 ? "ui/01MD/MD_gold.png" : "ui/05SOC/SOC_info_social.png");
  m_balloon->setPosition(overHead(BALLOON_HEIGHT));
  m_balloon->setVisible(m_stage == WAITING && !m_popup);
}

void SocialHelper::walk() {
  const float x = m_figure->place.x;
  switch (m_stage) {
    case AWAY:
      m_figure->direction = TO_RESTAURANT;
      m_stage = ARRIVING;
      // Only turns her round. Her first step, and the first time she is shown, come with the next
      // call.
      return;
    case ARRIVING:
      m_figure->step();
      if (m_figure->place.x < NEAR_END.x) wait();
      break;
    case WAITING:
      // She has stopped just past one of the ends, and turns back here. On arrival she is short of
      // NEAR_END and past neither, so she keeps her direction.
      if (x < FAR_END) m_figure->direction = TO_STREET_END;
      if (x > NEAR_END.x) m_figure->direction = TO_RESTAURANT;
      if (m_timer-- <= 0) m_stage = STROLLING;
      break;
    case STROLLING:
      m_figure->step();
      // Her stride doesn't change, so the first step back undoes the one that crossed the end.
      // With strides of varying length she could still be outside and stop again at once.
      if (m_figure->place.x < FAR_END || m_figure->place.x > NEAR_END.x) wait();
      break;
    case LEAVING:
      // She stands for the delay first, so that rewards can appear beside her.
      if (m_timer > 0) {
        --m_timer;
        break;
      }
      m_figure->step();
      if (m_figure->place.x < OUT_OF_SIGHT) break;
      // Put back for the next visit, which starts from here.
      m_figure->place = STREET_END;
      m_stage = AWAY;
      return m_figure->hide();
  }
  // The timer matters here for LEAVING, where she stands until it runs out. When strolling begins
  // it is already below 0.
  m_figure->show(m_stage != WAITING && m_timer <= 0);
}

void SocialHelper::wait() {
  m_stage = WAITING;
  m_timer = STOP;
}

void SocialHelper::setOut(int delay) {
  m_figure->direction = TO_STREET_END;
  m_stage = LEAVING;
  m_timer = delay;
}

engine::Vec2 SocialHelper::overHead(float height) const {
  return {m_figure->place.x, Kelpmoor::SHOP_HEIGHT - m_figure->place.y + height};
}

// --- What she has to say ---

void SocialHelper::balloonClicked() {
  // She can't be asked while the restaurant is busy or a spinner shows.
  if (m_shop->restaurant->isBusy() || m_kelpmoor->isSpinnerEnabled()) return;
  m_kelpmoor->qtUtil->playEffect("waiter_w_yessir");
  // With something to hand over she opens the item popup, otherwise her offer.
  if (player().helperCnt != 0) {
    m_popup = openPopup<SocialHelperItemPopup>(this);
  } else {
    m_popup = openPopup<SocialHelperPopup>(this);
  }
}

void SocialHelper::drawPortrait(engine::Node* layer) const {
  auto* portrait = engine::make<GuestPortrait>(*m_figure);
  layer->addChild(portrait);
  portrait->pose("stand");
}

void SocialHelper::confirm() {
  setOut(0);
}

void SocialHelper::decline(int gold) {
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  give(m_shop,
       {{.good = rules::GOLD, .count = gold},
        {.good = rules::EXP, .count = static_cast<int>(rules::expOfHelper(gold))}},
       {.place = overHead(REWARD_HEIGHT)});
  setOut(0);
}

// Sometimes the next day has begun, and she stays.
void SocialHelper::getItem(const std::vector<Reward>& brought) {
  give(m_shop, brought, {.place = overHead(REWARD_HEIGHT), .by = Giving::BOTH});
  // Three rewards hold her for 20 * 3 = 60 frames before she walks. If she is due again, her stage
  // stays as it is.
  if (!isDue()) setOut(NEXT_REWARD * static_cast<int>(brought.size()));
}
