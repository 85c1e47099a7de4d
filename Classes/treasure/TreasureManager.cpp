/*
 * Builds the signed requests by which piles appear and are cleared, and returns each for the
 * caller to await its answer. The floor's number picks the request's number from two-entry tables
 * without a check, so it has to be 0 or 1. The reward has been drawn before and is only written
 * into the fields here.
 */
#include "treasure/TreasureManager.h"

#include "Kelpmoor.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "franchise/FrInfo.h"
#include "network/RequestFields.h"
#include "shop/FoodstuffStorageManager.h"
#include "user/UserManager.h"

namespace {

// By floor.
constexpr int APPEARS[] = {910, 1201};
constexpr int CLEARED[] = {911, 1202};
constexpr int ALL_CLEARED[] = {1911, 1203};

void addClearer(RequestFields& fields) {
  const UserManager& users = *m_kelpmoor->userManager;
  fields.userWithName().add("frId", users.frInfo->frId).cdata("nickname", player().nickName);
}

}  // namespace

Request* TreasureManager::treasureAppear(int floor) {
  return sendSigned(APPEARS[floor], RequestFields().user());
}

Request* TreasureManager::treasureClear(int floor, const TreasureReward& reward) {
  RequestFields fields;
  addClearer(fields);
  addFound(fields, reward.found);
  // A single pile with a find has no gold, and then the field is left out. Otherwise the event's
  // bonus is already in the sum: 15 and 4 are sent as 19.
  if (reward.gold >= 1) fields.add("gold", reward.gold + reward.eventBonus);
  fields.add("exp", reward.exp).challenge(Action::CLEAR_TREASURE, {.floor = floor});
  return sendSigned(CLEARED[floor], fields);
}

Request* TreasureManager::treasureClearAll(int floor, const TreasureReward& reward, int piles) {
  RequestFields fields;
  addClearer(fields);
  fields.add("treasureCnt", piles);
  addFound(fields, reward.found);
  // Unlike for a single pile, the gold is sent even when it is 0.
  fields.add("gold", reward.gold + reward.eventBonus).add("exp", reward.exp);
  fields.challenge(Action::CLEAR_TREASURE, {.amount = piles, .floor = floor});
  return sendSigned(ALL_CLEARED[floor], fields);
}

void TreasureManager::addFound(RequestFields& fields, const Reward& found) {
  if (found.good == rules::NOTHING) return;
  // A side dish is named by three ids and its storage's state, in place of the kind and count that
  // other finds send.
  if (const FoodDecoItemInfo* dish = found.sideDish) {
    fields.add("id1", dish->category)
        .add("id2", dish->subCategory)
        .add("id3", dish->id)
        .state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
    return;
  }
  fields.drawn(found.good, found.count);
}
