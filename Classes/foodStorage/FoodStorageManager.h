#pragma once

#include <array>
#include <string>
#include <vector>

#include "foodStorage/FoodStorageInfo.h"
#include "network/QtHttpClient.h"

class CookingInfo;
class FoodInfo;

// How the slots stand in a storage's list. The player's choice is an Option by this number.
enum StorageOrder { BY_QUANTITY = 0, BY_PRICE = 1, BY_DISH = 2 };

// The cooked dishes in the food storage of each floor, and the requests that tell the server of them. What is
// put in or taken out is so at once; an answer changes nothing.
//
// `floor` is 0 or 1. A floor without a food storage has no slots.
class FoodStorageManager : public QtHttpClient {
 public:
  void Init();

  // --- Levels ---
  const FoodStorageUpgradeInfo* getFoodStorageUpgradeInfo(int level, int floor) const;
  // What the floor's storage has now, with what staff, pets and whales add.
  struct Size {
    int slots = 0;
    int capacity = 0;  // of each
  };
  Size sizeOf(int floor) const;
  int getSlotNumber(const FoodStorageUpgradeInfo& level, int floor) const;
  int getCapacity(const FoodStorageUpgradeInfo& level, int floor) const;

  // --- Dishes ---
  FoodStorageInfo* getFoodStorageInfo(int index, int floor) const;
  FoodInfo* recipeOf(const FoodStorageInfo& slot, int floor) const;
  int getQuantity(int category, int foodId, int floor) const;
  // Whether all the portions fit in.
  bool checkSlot(const FoodInfo* dish, int portions, int floor) const;
  // Puts in what fits; answers how many portions that were.
  int addFood(const FoodInfo* dish, int portions, int floor);
  // Small rests go first. False, and nothing happens, when there are fewer.
  bool minusFoodStorage(int category, int foodId, int portions, int floor);
  // Out of that very slot, which goes when it is empty. Callers know that so many are in it.
  void takeOut(FoodStorageInfo* slot, int portions, int floor);
  // Rests of the same dish come together in as few slots as possible.
  void gather(int floor);
  // Slots that aren't full take more of their dish from the tables; answers how many portions that were.
  int fillFromTables(int floor);
  // As it stays until something is put in or taken out.
  void sortFoodStorage(int floor, StorageOrder order = BY_DISH);

  // --- The server's text ---
  std::string foodStorageInfoToXml2(int floor) const;
  // Replaces what is there. An empty text changes nothing; neither does one that can't be read, and the
  // answer is false.
  bool foodStorageInfoToObj(const std::string& text, int floor);

  // --- Requests. Each carries the storage as it is now. ---
  // The dish on the tables went into the storage.
  Request* fillUpStorage(int floor);
  // Portions were thrown away; without any the dishes were gathered.
  Request* updateFoodStorage(int category, int foodId, int count, int floor);
  // From an oven. `bonusExp` is in percent, `pantryItem` what the move happens to bring, 0 for nothing.
  Request* CookingMove(const CookingInfo* cooking, int foodCnt, int foodLevel, int bonusExp);
  Request* CafeCookingMove(const CookingInfo* cooking, int foodCnt, int pantryItem, int bonusExp);
  // From many ovens at once; `pantryItems` counts each kind.
  Request* CookingMoveAll(const std::vector<CookingMoveInfo>& moves, int exp,
                          const std::array<int, 3>& pantryItems, int floor, int bonusExp);

 private:
  using Slots = std::vector<engine::Ref<FoodStorageInfo>>;

  std::array<std::vector<FoodStorageUpgradeInfo>, 2> m_levels;
  std::array<Slots, 2> m_slots;
};
