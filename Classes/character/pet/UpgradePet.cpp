#include "character/pet/UpgradePet.h"

#include <span>

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "character/pet/PetManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "rules/Pets.h"
#include "shop/ShopInfoManager.h"

namespace {

// Numbers as they are, and what the next level brings.
constexpr NumberType PLAIN = 0;
constexpr NumberType MORE = 2;
constexpr int GAP = 8;
constexpr int STARS = 6;

// What a pet does for the restaurant, more of it with each level.
struct Ability {
  const char *korean, *english;
  int (*amount)(int level);
  const char* unit;

  std::string at(int level) const { return "+" + std::to_string(amount(level)) + unit; }
};
constexpr Ability OF_PUPPY[] = {
    {"손님 팁", "Customer\ntips", rules::tipOfPuppy, "%"},
    {"저장고 슬롯", "Food storage\nslot no.", rules::storageSlotsOfPuppy, ""},
};
constexpr Ability OF_CAT[] = {
    {"요리양", "Food Qty.", rules::portionsOfCat, "%"},
    {"진열대 용량", "Food table\nQty.", rules::tableRoomOfCat, "%"},
};
constexpr Ability OF_RABBIT[] = {
    {"소셜 경험치", "Social\nExps.", rules::socialExpOfRabbit, "%"},
};
// By kind.
constexpr std::span<const Ability> ABILITIES[] = {OF_PUPPY, OF_CAT, OF_RABBIT};

const std::vector<PetUpgradeInfo>& levels() {
  return m_kelpmoor->shopInfoManager->petLevels();
}

}  // namespace

bool UpgradePet::init(PetInfo* pet) {
  m_pet = pet;
  if (!read("ccb/character_new/05pet/pet_upgrade.ccbi")) return false;
  PetInfo::drawPortrait(pet->getId(), pet->getUpgradeLevel(), node("layerPet")->position(), root(), 2);
  drawAbilities();
  drawLevel();
  find<engine::EditBox>("editName")->setDelegate(this);
  return true;
}

void UpgradePet::process() {
  AnimalPopup::process();
  if (m_pet->getName() != m_name) drawName();
}

// The list of the shop shows the pet, too.
void UpgradePet::closeClicked() {
  find<engine::EditBox>("editName")->endEditing();
  close();
  DecoWindow::refreshOpen();
}

// --- Its name ---

void UpgradePet::drawName() {
  m_name = m_pet->getName();
  label("labelTitle")->setText(m_name);
  find<engine::EditBox>("editName")->setText(m_name);
}

void UpgradePet::editingEnded(engine::EditBox* name) {
  const std::string given = QtUtil::trim(name->text());
  if (given != m_name) m_pet->rename(given);
  drawName();
}

// --- Its level ---

void UpgradePet::drawAbilities() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int level = m_pet->getUpgradeLevel();
  const bool isHighest = level + 1 == std::ssize(levels());
  int row = 0;
  for (const Ability& ability : ABILITIES[m_pet->getId()]) {
    const std::string number = std::to_string(++row);
    node("layerAbility" + number)->setVisible(true);
    label("labelAbility" + number)->setText(tr(ability.korean, ability.english));
    node("sprArrow" + number)->setVisible(!isHighest);
    engine::Node* numbers = node("layerAbilityNumber" + number);
    graphics.drawNumber(PLAIN, engine::Align::Right, -30, 0, ability.at(level), numbers);
    if (!isHighest) graphics.drawNumber(MORE, engine::Align::Left, 30, 0, ability.at(level + 1), numbers);
  }
}

void UpgradePet::drawLevel() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int level = m_pet->getUpgradeLevel();
  for (int star = 1; star <= level + 1 && star <= STARS; ++star)
    graphics.setSprite(sprite("sprStar" + std::to_string(star)), "ui/08COOK/COOK_book_star.png");

  const PetUpgradeInfo& now = levels()[level];
  const bool isHighest = level + 1 == std::ssize(levels());
  const PetUpgradeInfo& next = levels()[isHighest ? level : level + 1];
  const int width =
      graphics.drawNumber(PLAIN, engine::Align::Left, 0, 0, std::to_string(now.sp), node("layerSp"));
  const int touches = m_pet->getTouchCnt();
  graphics.drawNumber(PLAIN, engine::Align::Center, 0, 0,
                      std::to_string(touches) + "/" + std::to_string(next.cnt), node("layerTouches"));
  graphics.setGauge(sprite("sprGauge"),
                    std::min(static_cast<float>(touches) / static_cast<float>(next.cnt), 1.0F));
  node("layerNext")->setVisible(!isHighest);
  if (isHighest) return label("labelNextLevel")->setText(tr("최고 레벨입니다.", "Max Level"));
  graphics.drawNumber(MORE, engine::Align::Left, width + GAP, 0, "+" + std::to_string(next.sp - now.sp),
                      node("layerSp"));
  graphics.drawNumber(PLAIN, engine::Align::Left, 0, 0, std::to_string(next.exp), node("layerExp"));
}

// --- Its food ---

double UpgradePet::secondsLeft() const {
  return m_pet->getGiftWait();
}

int UpgradePet::priceOf(int seconds) const {
  return static_cast<int>(rules::priceOfPetFood(seconds));
}

std::string UpgradePet::questionFor(int price) const {
  return tr("{} {}를 사용해서\n먹이를 바로 얻으시겠어요?", "Get food now\nwith {} {}?", price,
            m_kelpmoor->getCashName());
}

Request* UpgradePet::payFor(int price) const {
  return m_kelpmoor->petManager->getFood(*m_pet, price);
}

void UpgradePet::bringNow() {
  m_pet->feed();
}

std::string UpgradePet::arrival() const {
  return tr("먹이가 도착했어요.", "Food has just arrived.");
}
