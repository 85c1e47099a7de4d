#include "effect/GoldInfo.h"

#include <algorithm>
#include <array>

#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Shop.h"
#include "user/UserManager.h"

namespace {

UserManager& player() {
  return *m_kelpmoor->userManager;
}

// In the collection display: its number is the amount, or the recipe line of a piece.
enum class Collected { No, Yes };

struct Reward {
  int kind;
  const char* icon;
  float scale;
  Counter counter;
  int banner;  // CashUp's kind; NO_BANNER
  Collected collected;
  void (*credit)(Shop& shop, const GoldInfo::Start& start);
};

constexpr int NO_BANNER = -1;
constexpr int SIDE_DISH = 9;
constexpr int RECIPE_PIECE = 27;
constexpr int MAX_HOP_X = 20;
constexpr int MAX_HOP_Y = 10;

// clang-format off
constexpr Reward REWARDS[] = {
    {0,   "ui/01MD/MD_gold.png",        1.42F, Counter::Gold,     NO_BANNER, Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addGold(start.amount); }},
    {1,   "ui/08COOK/big_exp.png",      1,    Counter::Exp,       NO_BANNER, Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addExp(start.amount); }},
    {2,   "ui/08COOK/big_heart.png",    1,    Counter::SocialExp, NO_BANNER, Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addSocialExp(start.amount); }},
    {3,   "ui/08COOK/big_cash.png",     1,    Counter::Cash,      0,         Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addCash(start.amount); }},
    {6,   "ui/00COM/gacha_ticket.png",  1,    Counter::Gacha,     NO_BANNER, Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addGacha(start.amount); }},
    {7,   "ui/00COM/gift_card.png",     1,    Counter::GiftCard,  4,         Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addGiftCard(start.amount); }},
    {8,   "franchise/diamond_m.png",    1,    Counter::Diamond,   6,         Collected::No,
     [](Shop& shop, const GoldInfo::Start& start) { shop.addDiamond(start.amount); }},
    {SIDE_DISH, "",                     1,    Counter::Coupon,    NO_BANNER, Collected::Yes, nullptr},
    {20,  "ui/00COM/master_coupon.png", 1,    Counter::Coupon,    3,         Collected::Yes,
     [](Shop&, const GoldInfo::Start& start) { player().userInfo->cookingMasterCoupon += start.amount; }},
    {RECIPE_PIECE, "",                  2,    Counter::Coupon,    1,         Collected::Yes,
     [](Shop&, const GoldInfo::Start& start) { player().userInfo->addCoupon(start.coupon - 1); }},
    {201, "ui/01MD/magic_scroll.png",   1,    Counter::Coupon,    10,        Collected::Yes,
     [](Shop&, const GoldInfo::Start& start) { player().addScroll(start.amount); }},
    {202, "ui/01MD/magic_potion.png",   1,    Counter::Coupon,    11,        Collected::Yes,
     [](Shop&, const GoldInfo::Start& start) { player().addPotion(start.amount); }},
    {203, "ui/01MD/magic_book.png",     1,    Counter::Coupon,    12,        Collected::Yes,
     [](Shop&, const GoldInfo::Start& start) { player().addBook(start.amount); }},
};
// clang-format on

// A kind that isn't there looks like a coin and is worth nothing.
constexpr Reward UNKNOWN{-1, "", 1, Counter::Gold, NO_BANNER, Collected::No, nullptr};

const Reward& rewardOf(int kind) {
  const auto* found = std::ranges::find(REWARDS, kind, &Reward::kind);
  return found == std::end(REWARDS) ? UNKNOWN : *found;
}

std::string pictureOf(const Reward& reward, const GoldInfo::Start& start) {
  if (start.kind == SIDE_DISH) return start.picture;
  if (start.kind == RECIPE_PIECE) return "ui/08COOK/coupon_0" + itoa(start.coupon) + ".png";
  return reward.icon;
}

// The flight takes as many frames as there are steps: a little back first, then faster and faster to the
// counter. In eighths of the way's height.
constexpr std::array<float, 17> STEPS{-1,        -1 / 2.0F, -1 / 4.0F, -1 / 8.0F, -1 / 16.0F, -1 / 32.0F,
                                      1 / 32.0F, 1 / 16.0F, 1 / 8.0F,  1 / 4.0F,  1 / 2.0F,   1,
                                      1,         2,         2,         3,         1};
constexpr float FRAMES_ALONG_X = 15;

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

  const Reward& reward = rewardOf(start.kind);
  if (const std::string picture = pictureOf(reward, start); m_sprItem && !picture.empty()) {
    m_sprItem->setPicture(picture);
  }
  for (engine::Layer* layer : {m_layerJump.get(), m_layerStay.get(), m_layerPop.get(), m_layerItem.get()}) {
    if (layer) layer->setScale(layer->scaleX() * start.scale * reward.scale);
  }
  engine::timelines(m_root)->setCompleted(engine::Callback<>(this, &GoldInfo::callStay));
  return true;
}

void GoldInfo::drawGold() {
  if (m_delay-- > 0) return;
  if (m_delay == -1) appear();
  if (m_layerJump && m_layerJump->isVisible()) m_root->setPosition(m_root->position() + m_hop);
  if (m_flown >= 0) fly();
}

void GoldInfo::appear() {
  const Reward& reward = rewardOf(m_start.kind);
  const int number = m_start.kind == RECIPE_PIECE ? m_start.coupon : m_start.amount;
  if (reward.collected == Collected::Yes) m_shop->showCollected(m_start.kind, number, m_start.sideDish);
  if (m_start.showsBanner && reward.banner != NO_BANNER) m_shop->showCashup(reward.banner, number);
  m_root->setPosition(m_shop->getScreenPos(m_start.x, m_start.y));
  m_shop->addChild(m_root, m_start.z);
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
  m_target = m_shop->counterPosition(rewardOf(m_start.kind).counter);
  const engine::Vec2 way = m_target - m_root->position();
  m_flight = {way.x / FRAMES_ALONG_X, way.y / 8};
  m_flown = 0;
}

void GoldInfo::fly() {
  const engine::Vec2 position = m_root->position() + engine::Vec2{m_flight.x, m_flight.y * STEPS[m_flown]};
  m_root->setPosition(notBeyond(position.x, m_target.x, m_flight.x),
                      notBeyond(position.y, m_target.y, m_flight.y));
  if (++m_flown == static_cast<int>(STEPS.size())) Exit();
}

void GoldInfo::Exit() {
  unscheduleCallbacks();
  const Reward& reward = rewardOf(m_start.kind);
  if (m_start.amount >= 1) {
    if (reward.credit) reward.credit(*m_shop, m_start);
    if (reward.collected == Collected::Yes) {
      m_shop->countCollected(m_start.kind, m_start.sideDish);
    } else if (reward.credit) {
      m_shop->addPopping(reward.counter);
    }
  }
  if (m_start.sounds) m_kelpmoor->qtUtil->playEffect("star_pop01");
  std::erase(m_shop->goldList, this);
}

void GoldInfo::unscheduleCallbacks() {
  m_root->removeFromParent();
}
