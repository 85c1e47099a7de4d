#include "deco/ItemHelp.h"

#include <span>

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "deco/ItemInfo.h"
#include "event/EventManager2.h"
#include "rules/Pets.h"

namespace {

constexpr int PET_LEVELS = 6;

// What a pet does, in two ways at most, and how much of it at each level.
struct Ability {
  const char *korean, *english;
  int (*amount)(int level);
  const char* unit;  // before the sign of a percentage there is none
};
struct Pet {
  Ability first, second;
  const char* sound;
};
constexpr Pet PETS[] = {
    {{"1층 요리 저장고 슬롯수 증가", "Increase food storage slot number on the 1st floor.",
      rules::storageSlotsOfPuppy, "+"},
     {"손님들로부터 받는 팁 증가", "Increase tip from customers.", rules::tipOfPuppy, "%"},
     "pet_01"},
    {{"1층 요리 양 증가", "Increase food quantity on the 1st floor.", rules::portionsOfCat, "%"},
     {"1층 진열대 용량 증가", "Increase food table capacity on the 1st floor", rules::tableRoomOfCat, "%"},
     "pet_02"},
    {{"소셜 경험치 증가", "Increase social experience.", rules::socialExpOfRabbit, "%"}, {}, "pet_05"},
};

std::string amountAt(const Ability& ability, int level) {
  const std::string amount = itoa(ability.amount(level - 1));
  return ability.unit[0] == '+' ? "+" + amount : amount + "%";
}

std::string descriptionOf(const ItemInfo& item) {
  if (item.kind == TOGO_TABLE)
    return tr("테이크아웃 판매대로 테이크아웃 손님을 쉽게 관리할 수 있습니다.",
              "You can easily manage takeout customers with the takeout stand.");
  if (item.kind == CLEANER)
    return tr("청소기로 매장 내 쓰레기를 한 번에 청소할 수 있습니다.",
              "You can clean all the trash in the store at once with a cleaner.");
  return tr("{}{은} 이벤트에서 얻을 수 있습니다.", "{} can be obtained from events.", item.getName());
}

}  // namespace

void openItemHelp(const ItemInfo& item) {
  if (item.kind == PET_HOUSE) {
    openPopup<PetHelp>(&item);
  } else if (item.kind == CLEANER || item.kind == TOGO_TABLE) {
    openPopup<ItemHelp>(&item, nullptr);
  } else if (EventInfo2* event = m_kelpmoor->eventManager2->getEventInfoByTheme(item.values.theme)) {
    openPopup<ItemHelp>(&item, event);
  } else {
    tell(tr("{}\n이벤트에서 얻을 수 있습니다.", "{}\ncan be obtained from events.", item.getName()));
  }
}

// --- Things ---

bool ItemHelp::init(const ItemInfo* item, EventInfo2* event) {
  if (!read("ccb/decoShop/itemHelp.ccbi",
            engine::Bindings().selector("detailClicked", this, &ItemHelp::detailClicked)))
    return false;
  m_event = event;
  label("labelTitle")->setText(item->getName());
  label("labelDesc")->setText(descriptionOf(*item));
  node("layerDetail")->setVisible(event);
  m_kelpmoor->qtGraphics->drawCcbi(item->values.ccbi, 440, 330, node("layerItem"));
  return true;
}

void ItemHelp::detailClicked() {
  openLink(m_event->browserType, tr(m_event->title.c_str(), m_event->title2.c_str()),
           tr(m_event->url.c_str(), m_event->url2.c_str()));
}

// --- Pets ---

bool PetHelp::init(const ItemInfo* house) {
  if (!read("ccb/decoShop/petHelp.ccbi")) return false;
  const int id = house->itemId;
  const Pet& pet = PETS[id];
  label("labelTitle")->setText(house->getName());
  label("labelDescription")->setText(tr(pet.first.korean, pet.first.english));
  if (pet.second.korean) label("labelDescription2")->setText(tr(pet.second.korean, pet.second.english));
  for (int level = 1; level <= PET_LEVELS; ++level) drawLevel(id, level);
  m_kelpmoor->qtUtil->playEffect(pet.sound);
  return true;
}

void PetHelp::drawLevel(int id, int level) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const Pet& pet = PETS[id];
  engine::Node* layer = node("layerLevels");
  const int x = 240 + 120 * (level - 1);
  PetInfo::drawPortrait(id, level - 1, {static_cast<float>(x), 450}, layer);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x, 375, amountAt(pet.first, level), layer);
  if (pet.second.korean)
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x, 285, amountAt(pet.second, level), layer);
}
