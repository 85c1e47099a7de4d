/*
 * Lets one of the staff try on clothes on a Portrait, a copy whose costume and gender change
 * freely while the real character stays as it was. Choosing a tab fills m_pieces from the wardrobe
 * for the mirror's gender; a tried piece goes into the mirror's costume, and drawTried then
 * refreshes picture, season marks and offer and tells the listener. What the mirror wears and the
 * character doesn't own makes up unpaid(), on which price, request and experience rest. The
 * character takes the look over in wearTried when nothing is unpaid, or in onBuyCostumeCompleted.
 */
#include "character/FittingRoom.h"

#include <algorithm>
#include <tuple>

#include "Kelpmoor.h"
#include "character/CostumeItemInfo.h"
#include "character/Portrait.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// By part.
constexpr int Costume::*WORN[COSTUME_PARTS] = {&Costume::bust, &Costume::face, &Costume::hair, &Costume::acc};
// In the order of CostumePart, as WORN is: the same part number picks the worn piece and the list
// of owned ones.
constexpr std::vector<int> CharacterInfo::*OWNED[COSTUME_PARTS] = {
    &CharacterInfo::ownedBust, &CharacterInfo::ownedFace, &CharacterInfo::ownedHair,
    &CharacterInfo::ownedAcc};

// How large each part is shown alone, and how far above the feet it is worn.
constexpr struct {
  float scale, height;
} PICTURES[COSTUME_PARTS] = {{2, 27}, {1.5F, 58}, {1.4F, 62}, {1.4F, 68}};

}  // namespace

bool FittingRoom::init(CharacterInfo* who, engine::Callback<> changed) {
  m_who = who;
  m_changed = changed;
  engine::Bindings bindings = scrollBindings();
  bindings.selector("boyClicked", this, &FittingRoom::boyClicked)
      .selector("girlClicked", this, &FittingRoom::girlClicked)
      .selector("costumeBuyClicked", this, &FittingRoom::costumeBuyClicked);
  if (!read("ccb/character_new/chef_upgrade_costumes.ccbi", bindings)) return false;

  // The mirror comes before the tabs and the list, because fillList asks for its gender, and a tab
  // must be chosen before fillList reads it.
  m_mirror = engine::make<Portrait>(*who, who->shop);
  node("layerCharacter")->addChild(m_mirror);
  m_mirror->pose(who->kind == KIND_SERVER ? "stand2" : "stand");

  m_tabs = engine::make<Tabs>(
      std::vector{button("btnSub1"), button("btnSub2"), button("btnSub3"), button("btnSub4")},
      engine::Callback<int>(this, &FittingRoom::tabPressed));
  m_tabs->choose(PART_BUST);
  addList();
  fillList();
  drawTried();
  return true;
}

// --- The list ---

void FittingRoom::tabPressed(int part) {
  // Kept under the old tab, so it has to happen before choose() changes what chosen() answers.
  m_places[m_tabs->chosen()] = m_list->offset();
  m_tabs->choose(part);
  fillList();
}

void FittingRoom::fillList() {
  const CostumeManager& wardrobes = *m_kelpmoor->costumeManager;
  const int part = m_tabs->chosen();
  m_pieces.clear();
  // The number of pieces so far is the next index to ask for; the first index without a piece ends
  // the list.
  while (const CostumeInfo* piece =
             wardrobes.getCostumeInfo2(m_who->kind, m_who->getId(), part, static_cast<int>(m_pieces.size()),
                                       m_mirror->gender, m_who->getFloor()))
    m_pieces.push_back(piece);
  reloadList(m_places[part]);
}

void FittingRoom::refresh() {
  reloadList(m_list->offset());
}

int FittingRoom::cellCount(engine::ListView*) {
  return static_cast<int>(m_pieces.size());
}

engine::Size FittingRoom::cellSize(engine::ListView*, int) {
  return CostumeItemInfo::SIZE;
}

engine::ListCell* FittingRoom::cellAt(engine::ListView*, int index) {
  return engine::create<CostumeItemInfo>(this, m_pieces[index]);
}

engine::Skeleton* FittingRoom::makePicture(const CostumeInfo& piece) const {
  // Built from the mirror's skeleton data, then stripped of its attachments slot by slot, so that
  // nothing but the one piece set below shows.
  auto* figure = engine::create<engine::Skeleton>(m_mirror->front.skeleton->data());
  for (const auto& slot : figure->data()->slots()) figure->clearAttachment(slot.name);
  switch (m_tabs->chosen()) {
    case PART_BUST:
      m_who->setBust(*figure, piece.id, m_mirror->gender, true);
      break;
    case PART_FACE:
      m_who->setFace(*figure, piece.id, m_mirror->gender, true);
      break;
    case PART_HAIR:
      m_who->setHair(*figure, piece.id, m_mirror->gender, true);
      break;
    default:
      m_who->setAcc(*figure, piece.id, m_mirror->gender, true);
  }
  const auto& [scale, height] = PICTURES[m_tabs->chosen()];
  figure->setScale(scale);
  // Heights are measured from the feet, so the piece is lowered by its scaled height: a face at
  // 1.5 and 58 goes down by 87, which brings its middle to 0.
  figure->setPosition({0, -scale * height});
  return figure;
}

// --- Trying things on ---

bool FittingRoom::owns(int part, int piece) const {
  return std::ranges::count(m_who->*OWNED[part], piece) > 0;
}

bool FittingRoom::isTried(const CostumeInfo& piece) const {
  return m_mirror->costume.*WORN[m_tabs->chosen()] == piece.id;
}

void FittingRoom::tryOn(const CostumeInfo& piece) {
  m_mirror->costume.*WORN[m_tabs->chosen()] = piece.id;
  // The mark has to leave the old piece as well as reach the new one, so all cells in sight are
  // redrawn; a null one fails the cast and is skipped.
  for (int i = 0; i < std::ssize(m_pieces); ++i) {
    if (auto* cell = dynamic_cast<CostumeItemInfo*>(m_list->cellInSight(i))) cell->drawTried();
  }
  drawTried();
}

void FittingRoom::drawTried() {
  m_mirror->dress(*m_mirror->front.skeleton, m_mirror->costume, m_mirror->gender, true);
  node("layerSex")->setVisible(m_who->kind != KIND_CHEF);
  button("btnBoy")->setEnabled(m_mirror->gender != MALE);
  button("btnGirl")->setEnabled(m_mirror->gender != FEMALE);
  drawSeason();
  drawOffer();
  // Last, so that the listener finds the mirror already in its new clothes. It also runs at the
  // end of init.
  m_changed();
}

bool FittingRoom::isInSeason() const {
  return m_mirror->checkThemeClothes();
}

void FittingRoom::drawSeason() const {
  sprite("sprSummerCert")->setVisible(m_mirror->checkSummerClothes());
  sprite("sprGhostCert")->setVisible(m_mirror->checkGhostClothes());
  sprite("sprXmasCert")->setVisible(m_mirror->checkXmasClothes());
  const char* gain = m_who->kind == KIND_CHEF      ? tr("요리 재료비 5% 감소", "Cooking Cost 5% Off")
                     : m_who->kind == KIND_CASHIER ? tr("친구팁 500골드 상승", "Friend Tip 500 Gold Up")
                     : m_who->kind == KIND_SERVER  ? tr("손님팁 20% 상승", "Customer Tip 20% Up")
                                                   : "";
  label("labelGhostCert")->setText(isInSeason() ? gain : "");
}

bool FittingRoom::wearTried() const {
  // While something is unpaid setCostume isn't reached, and the character keeps the old clothes.
  return unpaid().empty() && m_who->setCostume(m_mirror->costume, m_mirror->gender);
}

void FittingRoom::boyClicked() {
  m_kelpmoor->qtUtil->playEffect("helper_m_welcome");
  change(MALE);
}

void FittingRoom::girlClicked() {
  m_kelpmoor->qtUtil->playEffect("helper_w_welcome");
  change(FEMALE);
}

// What the other wardrobe doesn't have couldn't be paid there: what they came in takes its place.
void FittingRoom::change(int gender) {
  // Set first: the lookups below and fillList go by the mirror's gender.
  m_mirror->gender = gender;
  // Of the ghosts' clothes the hair is for women, and what goes on the head for men.
  constexpr int ghosts = 100;
  int& notForThem = gender == MALE ? m_mirror->costume.hair : m_mirror->costume.acc;
  if (notForThem == ghosts) notForThem = 0;
  for (int part = 0; part < COSTUME_PARTS; ++part) {
    int& piece = m_mirror->costume.*WORN[part];
    // An id that the wardrobe lacks yields its first piece, so a different id in the answer means
    // that it isn't there. Owned pieces stay on without this test.
    if (!owns(part, piece) && m_kelpmoor->costumeManager->getCostumeInfo(*m_mirror, part, piece)->id != piece)
      piece = m_who->costume.*WORN[part];
  }
  m_places[m_tabs->chosen()] = m_list->offset();
  fillList();
  drawTried();
}

// --- Buying ---

std::vector<const CostumeInfo*> FittingRoom::unpaid() const {
  std::vector<const CostumeInfo*> pieces;
  for (int part = 0; part < COSTUME_PARTS; ++part) {
    const int piece = m_mirror->costume.*WORN[part];
    if (!owns(part, piece))
      pieces.push_back(m_kelpmoor->costumeManager->getCostumeInfo(*m_mirror, part, piece));
  }
  return pieces;
}

// Sums by currency, in the order of diamonds, cash and gold, without those that come to 0. Two
// pieces, one at 10 diamonds and 500 gold and one at 5 diamonds, give 15 diamonds and 500 gold.
Price FittingRoom::price() const {
  Price price = {{rules::DIAMOND, 0}, {rules::VIRORU, 0}, {rules::GOLD, 0}};
  for (const CostumeInfo* piece : unpaid()) {
    price[0].count += piece->diamond;
    price[1].count += piece->cash;
    price[2].count += piece->gold;
  }
  std::erase_if(price, [](const rules::Amount& amount) { return amount.count == 0; });
  return price;
}

void FittingRoom::drawOffer() {
  static constexpr struct {
    rules::Good currency;
    const char* icon;
  } icons[] = {{rules::DIAMOND, "sprCostumeBuyDiamond"},
               {rules::VIRORU, "sprCostumeBuyCash"},
               {rules::GOLD, "sprCostumeBuyGold"}};
  // Gold comes last and takes the most room.
  constexpr struct {
    float scale;
    int places[std::size(icons)];
  } rows[] = {{0.7F, {146}}, {0.7F, {76, 200}}, {0.6F, {46, 110, 208}}};

  const Price asked = price();
  node("layerCostumeBuy")->setVisible(!asked.empty());
  if (asked.empty()) return;
  engine::Node* numbers = node("layerCostumeBuyNumber");
  numbers->removeAllChildren();
  // One row for each number of currencies. With diamonds and gold the second applies: place starts
  // at 76 for diamonds, and as cash is skipped without moving it on, gold gets 200.
  const auto& row = rows[asked.size() - 1];
  const int* place = row.places;
  for (const auto& [currency, icon] : icons) {
    const auto amount = std::ranges::find(asked, currency, &rules::Amount::good);
    engine::Sprite* picture = sprite(icon);
    picture->setVisible(amount != asked.end());
    if (amount == asked.end()) continue;
    m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, *place++, amount->count, numbers,
                                       {.scale = row.scale}, picture);
  }
}

void FittingRoom::costumeBuyClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const Price asked = price();
  buy({.price = asked,
       .question = tr("{}{이} 입고 있는 코스튬을\n구매하는데 {}{이} 사용됩니다.\n\n코스튬을 구매하시겠어요?",
                      "It costs {1}\nto buy all costumes\n{0} is wearing.\nDo you want to buy them?",
                      m_who->getName(), textOf(asked)),
       .saveReason = SaveReason::STAFF,
       .request = [this] { return buyCostume(); }},
      this, &FittingRoom::onBuyCostumeCompleted);
}

// The request carries how everybody will look. They look like that once the server has agreed.
Request* FittingRoom::buyCostume() {
  // Experience, version and price are taken before the pieces enter the owned lists below;
  // afterwards unpaid() would find nothing.
  int exp = 0;
  int version = 0;
  const auto pieces = unpaid();
  for (const CostumeInfo* piece : pieces) {
    exp += piece->exp;
    version = std::max(version, piece->version);
  }
  const Price asked = price();
  const auto amountOf = [&asked](rules::Good currency) {
    const auto found = std::ranges::find(asked, currency, &rules::Amount::good);
    return found == asked.end() ? 0 : found->count;
  };

  // References to what is about to change. The copy in before is taken from them, and assigning it
  // to looks at the end writes the old values back into the character.
  auto looks = std::tie(m_who->costume, m_who->gender, m_who->ownedBust, m_who->ownedFace, m_who->ownedHair,
                        m_who->ownedAcc);
  const std::tuple<Costume, int, std::vector<int>, std::vector<int>, std::vector<int>, std::vector<int>>
      before = looks;
  for (int part = 0; part < COSTUME_PARTS; ++part) {
    const int piece = m_mirror->costume.*WORN[part];
    if (!owns(part, piece)) (m_who->*OWNED[part]).push_back(piece);
  }
  m_who->costume = m_mirror->costume;
  m_who->gender = m_mirror->gender;
  Request* request = m_kelpmoor->userManager->buyCostume(m_who->kind, amountOf(rules::DIAMOND),
                                                         amountOf(rules::VIRORU), amountOf(rules::GOLD), exp,
                                                         static_cast<int>(pieces.size()), version);
  looks = before;
  return request;
}

void FittingRoom::onBuyCostumeCompleted() {
  // buyCostume put the owned lists back, so the pieces still count as unpaid here; the sum must
  // come before setCostume changes the character.
  int exp = 0;
  for (const CostumeInfo* piece : unpaid()) exp += piece->exp;
  m_who->setCostume(m_mirror->costume, m_mirror->gender);
  give(ownFloor(), {{rules::EXP, exp}});
  refresh();
  drawOffer();
}
