/*
 * Sends the requests about pets, whales and strays, each with a number of its own, and returns
 * them for the caller to wait on. How animals grow is read from the table in ShopInfoManager. The
 * answer to feeding a stray gets special treatment: it names the next kind, which is kept in
 * m_nextStreetPet, so nextStreetPet is of use only after that request was granted.
 */
#include "character/pet/PetManager.h"

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestInfo.h"
#include "dailyQuest/DailyQuestManager.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Pets.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

namespace {

// Shared by touchStreetPet, which sends it, and readAnswer, which has to recognise the answer.
constexpr int FEED_STRAY = 915;

void addGift(RequestFields& fields, const Reward& gift) {
  if (gift.sideDish) {
    fields.add("id1", gift.sideDish->category)
        .add("id2", gift.sideDish->subCategory)
        .add("id3", gift.sideDish->id)
        .state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
  } else if (const int line = gift.good - rules::RECIPE_PIECE;
             rules::namesOf(gift.good).good == rules::RECIPE_PIECE) {
    fields.add("coupon", line + 1);
  } else if (gift.good != rules::SIDE_DISH) {
    // A SIDE_DISH that carries no dish adds no field at all.
    fields.add(rules::balanceOf(gift.good), gift.count);
  }
}

}  // namespace

const PetUpgradeInfo* PetManager::getPetUpgradeInfo(int level) {
  const std::vector<PetUpgradeInfo>& levels = m_kelpmoor->shopInfoManager->petLevels();
  // With six levels, 5 gives the last row and 6 gives nullptr, by which the upgrade screen knows
  // the highest level.
  return level >= 0 && level < std::ssize(levels) ? &levels[level] : nullptr;
}

Request* PetManager::touchPet(const PetInfo& pet, const Reward& gift) {
  RequestFields fields;
  fields.user().add("petId", pet.getId()).add("exp", rules::expOfPetGift(pet.getUpgradeLevel()));
  addGift(fields, gift);
  return sendSigned(1087, fields);
}

Request* PetManager::getFood(const PetInfo& pet, int cash) {
  return sendSigned(1043, RequestFields().user().add("petId", pet.getId()).add("cash", cash));
}

Request* PetManager::updatePet(const PetInfo& pet) {
  return sendSigned(1042, RequestFields().user().add("petId", pet.getId()).cdata("petName", pet.getName()));
}

Request* PetManager::getWhaleFood(const Whale& whale, int cash) {
  return sendSigned(1081, RequestFields().user().add("whaleId", whale.whaleId).add("cash", cash));
}

Request* PetManager::updateWhale(const Whale& whale) {
  return sendSigned(1080,
                    RequestFields().user().add("whaleId", whale.whaleId).cdata("whaleName", whale.getName()));
}

// The next kind is drawn here and sent along, but the one that counts is the kind named in the
// answer.
Request* PetManager::touchStreetPet(int kind, int gold) {
  const UserManager& users = *m_kelpmoor->userManager;
  return sendSigned(FEED_STRAY,
                    RequestFields()
                        .user()
                        .add("petId", kind)
                        .add("nextPetId", QtUtil::MakeRand(0, rules::PET_KINDS - 1))
                        .add("questId", m_kelpmoor->dailyQuestManager->getQuestId(QUEST_STREET_PET, kind))
                        .add("gold", gold)
                        .add("exp", rules::STRAY_EXP)
                        .add("frId", users.frInfo->frId)
                        .cdata("nickname", player().nickName)
                        .challenge(Action::PET_STREET_PET));
}

Request* PetManager::getStreetPet(int cash) {
  return sendSigned(1016, RequestFields().user().add("cash", cash).cdata("nickname", player().nickName));
}

bool PetManager::readAnswer(int opCode, const pugi::xml_node& body) {
  const bool isGranted = QtHttpClient::readAnswer(opCode, body);
  // A refused answer leaves the former kind in place.
  if (isGranted && opCode == FEED_STRAY) m_nextStreetPet = body.child("petId").text().as_int();
  return isGranted;
}
