/*
 * Fills the waiting popup with the stray that comes next: its name, its picture, the time left and
 * the price to call it now. AnimalPopup does the counting and paying and asks for these through
 * the overrides.
 */
#include "character/pet/GetStreetPet.h"

#include "Kelpmoor.h"
#include "character/pet/PetManager.h"
#include "character/pet/StreetPetInfo.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "deco/ItemInfo.h"
#include "rules/Pets.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

bool GetStreetPet::init() {
  const int kind = player().petId;
  const ItemInfo* animal = m_kelpmoor->shopInfoManager->getItemInfoById(PET_HOUSE, kind);
  if (!animal) return false;
  // Set before read, whose first process may already need the name for arrival.
  m_name = animal->getName();
  if (!read("ccb/shop/get_pet_food.ccbi")) return false;
  label("labelTitle")->setText(m_name);
  const engine::Vec2 feet = node("layerPet")->position();
  m_kelpmoor->qtGraphics->drawCcbi(
      "ccb/character_new/05pet/pet0" + std::to_string(rules::PET_KINDS + kind) + "_f_stand.ccbi", feet.x,
      feet.y, root(), 2, 2);
  return true;
}

double GetStreetPet::secondsLeft() const {
  return StreetPetInfo::getWait();
}

int GetStreetPet::priceOf(int seconds) const {
  return static_cast<int>(rules::priceOfStray(seconds));
}

std::string GetStreetPet::questionFor(int price) const {
  // The price is argument 0 and the name argument 1; the English text uses them in reverse order,
  // so both need their numbers there.
  return tr("{} 가리비를 사용해서\n{}{을} 지금 부르시겠어요?", "Get {1} now\nwith {0} viroru?", price,
            m_name);
}

Request* GetStreetPet::payFor(int price) const {
  return m_kelpmoor->petManager->getStreetPet(price);
}

void GetStreetPet::bringNow() {
  const UserManager& users = *m_kelpmoor->userManager;
  // Sets the wait back as if it had begun a full STRAY_SECONDS ago: at server time 10000 and with
  // 3600 seconds it would be 6400.
  player().strayTime = users.getServerTimeSecs() - rules::STRAY_SECONDS;
}

std::string GetStreetPet::arrival() const {
  return tr("{}{이} 왔어요.", "{} has come.", m_name);
}
