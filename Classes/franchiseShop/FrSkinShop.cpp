/*
 * Sells the clubhouse skins and puts them on. A chosen skin is put on if owned, refused with the
 * needed score if the player's is too low, and otherwise bought and worn at once. m_asked carries
 * the skin from the request to its callback, and both ways end in wear. Nothing changes in the
 * player's records until the server has answered.
 */
#include "franchiseShop/FrSkinShop.h"

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "achievement/AchievementManager.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "effect/NumberInfo.h"
#include "franchiseShop/FranchiseShop.h"
#include "network/Request.h"
#include "rules/Skins.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr struct {
  const char *korean, *english;
} NAMES[] = {
    {"기본", "Basic"},  {"오픈 이벤트", "Open Event"}, {"어린이집", "Kindergarten"}, {"헬리패드", "Helipad"},
    {"숲속", "Forest"}, {"네온싸인", "Neon Sign"}};
// nameOf looks names up without a check, so a skin added to the rules without a name must not
// compile.
static_assert(std::size(NAMES) == std::size(rules::CLUB_SKINS));

std::string nameOf(int skin) {
  return tr(NAMES[skin].korean, NAMES[skin].english);
}

int countOf(AchievementType done) {
  const AchievementInfo* counted = m_kelpmoor->achievementManager->getAchievementInfo(done);
  // An achievement that isn't on record counts as 0.
  return counted ? counted->cnt : 0;
}

}  // namespace

bool FrSkinShop::init(FranchiseShop* house) {
  m_house = house;
  // Worked out once, as the page opens; the locks and the refusal below both go by this value.
  m_score = rules::clubScore(countOf(ACHIEVEMENT_CLUB_MISSION), countOf(ACHIEVEMENT_SALES_MISSION));
  if (!read(tr("프랜차이즈 스킨 상점", "Franchise Skin Shop"), std::size(NAMES),
            "ccb/franchiseShop/frShop.ccbi",
            scrollBindings().selector("infoClicked", this, &FrSkinShop::infoClicked)))
    return false;
  label("labelScore")->setText(tr("프랜차이즈 미션 점수: {}", "Fr. Mission Score: {}", m_score));
  return true;
}

bool FrSkinShop::owns(int skin) {
  // The basic skin belongs to everybody and has no place in frShopBuy, so the others are shifted
  // by one: skin 3 is at index 2.
  return skin == 0 || player().frShopBuy[skin - 1] != 0;
}

LookShop::Look FrSkinShop::lookOf(int skin) const {
  const rules::ClubSkin& sold = rules::CLUB_SKINS[skin];
  Look look{.name = nameOf(skin), .reputation = sold.reputation, .isWorn = m_house->skin() == skin};
  // An owned skin goes without price, experience and lock.
  if (owns(skin)) return look;
  look.price = sold.price;
  look.exp = sold.exp;
  if (m_score < sold.score) look.lock = tr("미션 점수 {}", "Mission score {}", sold.score);
  return look;
}

void FrSkinShop::drawLook(int skin, engine::Node* layer) const {
  // Pictures are numbered one higher than skins, because number 0 is the broken house.
  m_kelpmoor->qtGraphics->drawImage("franchise/franchise_" + std::to_string(skin + 1) + ".png", 140, 212,
                                    layer, 0.5F, 0.5F);
}

void FrSkinShop::chosen(int skin) {
  if (owns(skin)) {
    // The skin already worn needs no request.
    if (skin != m_house->skin()) setSkin(skin);
  } else if (const int needed = rules::CLUB_SKINS[skin].score; m_score < needed) {
    // Reaching the needed score exactly is enough: with 10 needed, 9 is refused and 10 goes on to
    // the purchase.
    tell(tr("{}{을} 구입하려면\n프랜차이즈 미션 점수가 \n{}점 이상이어야 합니다.",
            "Your franchise mission score must be\nat least {1} to buy {0}.", nameOf(skin), needed));
  } else {
    buySkin(skin);
  }
}

void FrSkinShop::buySkin(int skin) {
  const rules::Amount& price = rules::CLUB_SKINS[skin].price;
  m_asked = skin;
  // The request holds copies of the skin and the price, so it can run after this method has
  // returned.
  buy({.price = {price},
       .question = tr("{}{을} 구매하는데\n보석 {}개가 사용됩니다.\n\n스킨을 구매하시겠어요?",
                      "It costs {1} diamond{s}\nto buy {0}.\n\nDo you want to buy the skin?", nameOf(skin),
                      price.count),
       .request = [skin, price] { return m_kelpmoor->userManager->buyFrSkin(skin, price.count); }},
      this, &FrSkinShop::buySkinCompleted);
}

void FrSkinShop::buySkinCompleted() {
  // The basic skin counts as owned and never gets here, so the index can't be negative.
  player().frShopBuy[m_asked - 1] = 1;
  give(ownFloor(), {{rules::EXP, rules::CLUB_SKINS[m_asked].exp}}, {.delay = AFTER_THE_PRICE});
  // The experience waits one step for the price, and the reputation waits two, so the numbers
  // don't cover each other.
  wear(2 * AFTER_THE_PRICE);
}

void FrSkinShop::setSkin(int skin) {
  m_asked = skin;
  askServer(m_kelpmoor->userManager->setFrSkin(skin), this, &FrSkinShop::setSkinCompleted);
}

void FrSkinShop::wear(int delay) {
  // getSp goes by the skin worn now, so the old reputation must be read before frShop changes and
  // the new one after it. Going from 10 to 25 shows -10 first and then +25.
  NumberInfo::show(ownFloor(), rules::REPUTATION, -m_house->getSp(0), delay);
  player().frShop = m_asked;
  NumberInfo::show(ownFloor(), rules::REPUTATION, m_house->getSp(0), delay + AFTER_THE_PRICE);
  // The total and the picture go by the new skin, so both follow the change of frShop. The list
  // comes last, to move the mark of the worn skin.
  ownFloor()->calculateSpecialPoint();
  m_house->changeSkin();
  refreshList();
}

void FrSkinShop::infoClicked() {
  const int missions = countOf(ACHIEVEMENT_CLUB_MISSION);
  const int sales = countOf(ACHIEVEMENT_SALES_MISSION);
  // With 4 club missions and 2 sales missions, the lines read 4 and 2 x 3 = 6.
  tell(tr(
      "{}님의 프랜차이즈 미션 점수는\n{}점 입니다.\n\n프랜차이즈 미션 횟수({2}) = {2}점\n"
      "요리 판매 미션 횟수({3}) x 3 = {4}점",
      "Franchise mission score of {} is {}.\n\nFranchise mission = {2}\nFood sales mission = {3} x 3 = {4}",
      player().nickName, m_score, missions, sales, 3 * sales));
}
