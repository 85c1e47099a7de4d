/*
 * Lets a reward pop out on the map, hop, rest and then fly to its counter, where it is credited.
 * popOut puts it in the shop's goldList, and drawGold counts down the delay, then moves it a step
 * at each call. The layout's timeline leads from one stage to the next through callStay and
 * callPop; from then on m_flown is 0 or more and counts the steps of the flight. Exit pays out and
 * takes the reward off the list.
 */
#include "effect/GoldInfo.h"

#include <algorithm>
#include <array>

#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Report.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr int MAX_HOP_X = 20;
constexpr int MAX_HOP_Y = 10;

// Something unknown looks like a coin and is worth nothing.
Counter counterOf(rules::Good good) {
  const Counter counter = infoOf(good).counter;
  return counter == Counter::None ? Counter::Gold : counter;
}

// In the collection display.
bool isCollected(rules::Good good) {
  return infoOf(good).counter == Counter::Coupon;
}

// The flight takes as many frames as there are steps: a little back first, then faster and faster to the
// counter. In eighths of the way's height.
constexpr std::array<float, 17> STEPS{-1,        -1 / 2.0F, -1 / 4.0F, -1 / 8.0F, -1 / 16.0F, -1 / 32.0F,
                                      1 / 32.0F, 1 / 16.0F, 1 / 8.0F,  1 / 4.0F,  1 / 2.0F,   1,
                                      1,         2,         2,         3,         1};
constexpr float FRAMES_ALONG_X = 15;

// The steps add up to 17/15 of the width and 9/8 of the height, so the flight has to be stopped at
// the target, from whichever side it comes.
float notBeyond(float value, float target, float direction) {
  return direction < 0 ? std::max(value, target) : std::min(value, target);
}

}  // namespace

void GoldInfo::popOut(Shop* shop, const Start& start) {
  if (!shop) return;
  if (auto* gold = engine::create<GoldInfo>(shop, start)) shop->goldList.emplace_back(gold);
}

bool GoldInfo::init(Shop* shop, const Start& start) {
  m_shop = shop;
  m_start = start;
  if (start.good == rules::EXP && start.amount > 0) {
    // Experience is added at once, not on landing. Marking it as theirs keeps Exit from adding it
    // again; a new level is told there.
    m_isNewLevel = m_kelpmoor->userManager->addExpAndCheckLevleUp(start.amount) > 0;
    m_start.isTheirs = true;
  }
  m_delay = std::max(0, start.delay);
  m_hop = {static_cast<float>(QtUtil::MakeRand(-MAX_HOP_X, MAX_HOP_X)),
           static_cast<float>(QtUtil::MakeRand(-MAX_HOP_Y, MAX_HOP_Y))};
  m_root = engine::readLayout("ccb/effect/popout.ccbi", engine::Bindings()
                                                            .member("layerJump", m_layerJump)
                                                            .member("layerStay", m_layerStay)
                                                            .member("layerPop", m_layerPop)
                                                            .member("layerItem", m_layerItem)
                                                            .member("sprItem", m_sprItem));
  if (!m_root) return false;

  const std::string picture = start.picture.empty() ? pictureOf(start.good) : start.picture;
  if (m_sprItem && !picture.empty()) m_sprItem->setPicture(picture);
  for (engine::Layer* layer : {m_layerJump.get(), m_layerStay.get(), m_layerPop.get(), m_layerItem.get()}) {
    if (layer) layer->setScale(layer->scaleX() * start.scale * infoOf(start.good).scale);
  }
  engine::timelines(m_root)->setCompleted(engine::Callback<>(this, &GoldInfo::callStay));
  return true;
}

void GoldInfo::drawGold() {
  // Report can hold back what has not appeared yet, but not what is already out.
  if (m_delay >= 0 && Report::holdsBack(m_start.z)) return;
  // A delay of 2 returns twice and appears on the third call; from then on the count stays below
  // 0, so appear runs once.
  if (m_delay-- > 0) return;
  if (m_delay == -1) appear();
  if (m_layerJump && m_layerJump->isVisible()) m_root->setPosition(m_root->position() + m_hop);
  if (m_flown >= 0) fly();
}

void GoldInfo::appear() {
  // The amount is passed on only if the player has it already; otherwise it is 0, as Exit is still
  // to credit it.
  if (isCollected(m_start.good) && m_start.amount > 0)
    m_shop->showCollected(m_start.good, m_start.isTheirs ? m_start.amount : 0, m_start.sideDish);
  if (m_start.showsBanner) m_shop->showCashup(m_start.good, m_start.amount);
  screenResized();
  m_shop->addChild(m_root, m_start.z);
}

void GoldInfo::screenResized() {
  // The target was worked out for the old screen, so a flight ends here and pays out at once.
  if (m_flown >= 0) return Exit();
  m_root->setPosition(m_shop->getScreenPos(m_start.x, m_start.y));
}

void GoldInfo::callStay() {
  if (m_layerJump) m_layerJump->setVisible(false);
  if (m_layerPop) m_layerPop->setVisible(false);
  if (m_layerStay) m_layerStay->setVisible(true);
  engine::timelines(m_root)->setCompleted(engine::Callback<>(this, &GoldInfo::callPop));
}

void GoldInfo::callPop() {
  if (m_flown >= 0) return;
  if (m_layerJump) m_layerJump->setVisible(false);
  if (m_layerStay) m_layerStay->setVisible(false);
  if (m_layerPop) m_layerPop->setVisible(true);
  m_target = m_shop->flightTarget(counterOf(m_start.good));
  const engine::Vec2 way = m_target - m_root->position();
  // A way of 150 by 80 gives 10 and 10: x is there after 15 frames, while y first backs off by
  // 19.7, is level again after 12 and reaches 80 after 16.
  m_flight = {way.x / FRAMES_ALONG_X, way.y / 8};
  m_flown = 0;
}

void GoldInfo::fly() {
  const engine::Vec2 position = m_root->position() + engine::Vec2{m_flight.x, m_flight.y * STEPS[m_flown]};
  m_root->setPosition(notBeyond(position.x, m_target.x, m_flight.x),
                      notBeyond(position.y, m_target.y, m_flight.y));
  // Ends in the frame of the last step, so STEPS is not read past its end.
  if (++m_flown == static_cast<int>(STEPS.size())) Exit();
}

void GoldInfo::Exit() {
  unscheduleCallbacks();
  if (m_start.amount >= 1) {
    credit(m_shop, m_start.good, m_start.isTheirs ? 0 : m_start.amount);
    if (m_start.good == rules::EXP) m_shop->tellLevel(m_isNewLevel);
    if (isCollected(m_start.good)) {
      m_shop->countCollected(m_start.good, m_start.sideDish);
    } else {
      m_shop->addPopping(counterOf(m_start.good));
    }
  }
  if (m_start.sounds) m_kelpmoor->qtUtil->playEffect("star_pop01");
  // Comes last, as the list may hold the final reference to this object.
  std::erase(m_shop->goldList, this);
}

void GoldInfo::unscheduleCallbacks() {
  m_root->removeFromParent();
}
