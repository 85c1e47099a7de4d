/*
 * Shows and sells the people and pets who can work in the restaurant. hired() and owned() find
 * whoever is there already, or give null, and the picture, the facts and the taps follow from
 * that. Chefs and cashiers are bought along with their furniture through ShopItemCell, while
 * servers go through Hiring, which adds them before the server is asked. The manager is never
 * bought here, only trained.
 */
#include "deco/StaffCell.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/CashierDeco.h"
#include "deco/DecoWindow.h"
#include "deco/NewItem.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "effect/NumberInfo.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr int TRAININGS = 7;
constexpr int MANAGER_TRAININGS = 9;

constexpr engine::Vec2 ALONE{140, 150};
constexpr engine::Vec2 BEHIND_COUNTER{92, 200};

Shop* shownFloor() {
  return ownRestaurant()->shown();
}

ServerInfo* newServer(int id) {
  auto* server = engine::make<ServerInfo>();
  server->shop = ownFloor();
  server->setId(id);
  // Even and odd ids alternate between the two genders, so the preview in the shop and the server
  // who is hired look alike.
  server->gender = id % 2;
  return server;
}

// They are there at once, since the server is sent who works here then.
class Hiring : public engine::Object {
 public:
  explicit Hiring(ItemInfo* hired) : m_entry(hired) {}

  Request* send() {
    MyShop& shop = *m_kelpmoor->myShop;
    // Starts at minus the old value, and the new one is added below, which leaves the difference:
    // 120 before and 135 after give 15. The points must be calculated anew in between, or the
    // difference would be 0.
    m_reputation = -shop.getSpecialPoint();
    shop.serverList.emplace_back(newServer(m_entry->itemId));
    shop.serverList.back()->InitPos();
    shop.calculateSpecialPoint();
    m_reputation += shop.getSpecialPoint();
    return m_kelpmoor->userManager->buyServer(m_entry->itemId, m_entry->getGold(), m_entry->values.exp);
  }

  void onBuyServerCompleted() {
    m_kelpmoor->myShop->statusBar->drawCnt();
    // The numbers appear one after another: first the price, then the experience, and the
    // reputation after twice the delay.
    give(m_kelpmoor->myShop, {{rules::EXP, m_entry->values.exp}}, {.delay = AFTER_THE_PRICE});
    NumberInfo::show(m_kelpmoor->myShop, rules::REPUTATION, m_reputation, 2 * AFTER_THE_PRICE);
    // Lets an open window draw its cells again, so that this one shows the new server as hired.
    DecoWindow::refreshOpen();
  }

 private:
  engine::Ref<ItemInfo> m_entry;
  int m_reputation = 0;  // that they bring
};

}  // namespace

CharacterInfo* StaffCell::hired() const {
  const Shop* floor = shownFloor();
  const int id = item().itemId;
  if (item().kind == OVEN) {
    // Ovens and counters are looked up on the floor that is shown, but servers, further down,
    // always on ownFloor().
    const OvenDeco* oven = ShopInfoManager::getOvenDeco(floor, id);
    return oven ? oven->chef.get() : nullptr;
  }
  if (item().kind == CASHIER) {
    const CashierDeco* counter = ShopInfoManager::getCashierDeco(floor, id);
    return counter ? counter->cashier.get() : nullptr;
  }
  const auto& servers = ownFloor()->serverList;
  // Servers are hired in order, so the id is also the place in the list. Id 2 counts as hired once
  // there are three servers.
  return id < std::ssize(servers) ? servers[id].get() : nullptr;
}

void StaffCell::drawPicture() const {
  if (const CharacterInfo* person = hired()) label("labelName")->setText(person->getName());
  // Before hiring, a server is made just for the picture and is not added to the restaurant.
  if (item().kind == SERVER)
    return drawPerson(hired() ? *hired() : *newServer(item().itemId), ALONE, "stand2");
  // A sample of the furniture, with a newcomer at it. The newcomer belongs to the sample, so it
  // has to live until the person is drawn.
  const engine::Ref<ItemInfo> place = newItem(shownFloor(), item(), 0);
  // The casts rely on the kind: whatever is neither a server nor an oven is taken for a cashier's
  // counter. Another kind of staff would need its own branch here.
  const CharacterInfo* newcomer =
      item().kind == OVEN ? static_cast<const CharacterInfo*>(static_cast<OvenDeco&>(*place).chef.get())
                          : static_cast<CashierDeco&>(*place).cashier.get();
  // The person is drawn before the furniture, since they stand behind it.
  drawPerson(hired() ? *hired() : *newcomer, BEHIND_COUNTER, "stand");
  ShopItemCell::drawPicture();
}

void StaffCell::drawFacts() {
  ShopItemCell::drawFacts();
  if (CharacterInfo* person = hired()) drawUpgradeInfo(*person, TRAININGS);
}

// Who works here is trained and dressed, as after a tap in the restaurant.
void StaffCell::tellSoldOut() {
  // The tutorial waits for the one whom the player hires there.
  if (item().kind == OVEN && m_kelpmoor->tutorialManager->checkTutorial(rules::HIRE_CHEF) &&
      item().itemId != 1)
    return TutorialSteps::tellToFinish();
  // This opens whatever a tap on the same person opens.
  if (CharacterInfo* person = hired()) person->characterClicked();
}

// One after the other.
void StaffCell::get() {
  const int id = item().itemId;
  // With three ovens on the floor, id 3 can be bought next, and id 4 is refused.
  if (item().kind == OVEN && id > std::ssize(shownFloor()->ovenList))
    return tell(tr("요리사 고용은 순서대로 해야 합니다.", "Please hire a chef step by step."));
  // Chefs and cashiers take the usual way of things from here on. The rest is for servers only.
  if (item().kind != SERVER) return ShopItemCell::get();

  if (id > std::ssize(ownFloor()->serverList))
    return tell(tr("웨이터 고용은 순서대로 해야 합니다.", "Please hire a server step by step."));
  if (ownRestaurant()->mode())
    return tell(tr(
        "매장 인테리어중에는 웨이터를 고용할 수 없습니다.\n인테리어 모드를 종료하고 고용해주세요.",
        "You cannot hire a server while decorating the restaurant.\nPlease quit the decoration mode and try "
        "again."));
  m_kelpmoor->qtUtil->playEffect("pop_out");
  auto* hiring = engine::make<Hiring>(&item());
  // The server joins the restaurant only when the request is made, not when the question is asked.
  // The function holds a Ref to the hiring, which it needs at that later time.
  buy({.price = {item().getPrice()},
       .question = tr("웨이터를 고용하는데\n{}골드가 사용됩니다.\n웨이터를 고용하시겠어요?",
                      "It costs {} Gold.\nDo you want to hire the server?", item().getPrice().count),
       .saveReason = SaveReason::CATALOGUE,
       .request = [hiring = engine::Ref(hiring)] { return hiring->send(); }},
      hiring, &Hiring::onBuyServerCompleted);
}

// --- Pets ---

PetInfo* PetCell::owned() const {
  // Pets are looked for on ownFloor(), whichever floor is shown.
  const PetHouse* house = ShopInfoManager::getPetHouse(ownFloor(), item().itemId);
  return house ? house->pet.get() : nullptr;
}

void PetCell::drawPicture() const {
  ShopItemCell::drawPicture();
  const PetInfo* pet = owned();
  if (pet) label("labelName")->setText(pet->getName());
  // A pet that isn't owned yet is pictured at level 0.
  PetInfo::drawPortrait(item().itemId, pet ? pet->getUpgradeLevel() : 0, {200, 135}, node("layerImage"));
}

void PetCell::drawFacts() {
  ShopItemCell::drawFacts();
  if (const PetInfo* pet = owned()) drawPetUpgradeInfo(*pet);
}

void PetCell::drawPetUpgradeInfo(const PetInfo& pet) const {
  const auto& levels = m_kelpmoor->shopInfoManager->petLevels();
  const int level = pet.getUpgradeLevel();
  // At the last level there is no next one, so the index stops there. With five levels, level 4
  // gives min(5, 4) = 4 and shows the count of that level itself.
  const int next = levels[std::min(level + 1, static_cast<int>(levels.size()) - 1)].cnt;
  drawReputation(levels[level].sp);
  // Levels count from 0 and stars from 1, so a new pet has one star.
  drawStars(node("layerUpgrade"), {65, 110}, level + 1, static_cast<int>(levels.size()));
  node("layerTimer")->setVisible(true);
  // 30 touches of 40 fill the gauge to 0.75. With 50 of 40 it stays full, though the text still
  // says "50/40".
  m_kelpmoor->qtGraphics->drawTimer(
      sprite("sprGauge"), std::min(static_cast<float>(pet.getTouchCnt()) / static_cast<float>(next), 1.0F),
      std::to_string(pet.getTouchCnt()) + "/" + std::to_string(next), node("layerTimerNumber"));
}

void PetCell::tellSoldOut() {
  if (PetInfo* pet = owned()) pet->upgradePetClicked();
}

// --- The manager ---

bool ManagerCell::init() {
  if (!read("ccb/decoShop/decoShopItem.ccbi")) return false;
  // The second floor and its manager must exist by now. kitchen() offers this cell only while that
  // floor is shown.
  ManagerInfo& manager = *ownFloor(1)->manager;
  label("labelName")->setText(manager.getName());
  drawPerson(manager, ALONE, "stand");
  drawUpgradeInfo(manager, MANAGER_TRAININGS);
  return true;
}

void ManagerCell::onButtonClicked() {
  if (!refusesTraining()) ownFloor(1)->manager->characterClicked();
}
