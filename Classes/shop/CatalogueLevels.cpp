/*
 * Loads the tables of upgrades for staff, franchise and pets, and the lists of ingredients and
 * side dishes, and looks rows up in them. Each Init method reads one XML file and answers whether
 * it was readable. Chefs and cashiers have a table for each of two floors, servers and managers
 * one for both. Ingredients and side dishes are sorted into lists by category while they are read,
 * and rows that fit no list are dropped.
 */
#include "character/CharacterInfo.h"
#include "common/QtUtil.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "rules/Levels.h"
#include "rules/SideDishes.h"
#include "shop/DataFile.h"
#include "shop/ShopInfoManager.h"

namespace {

// Guards the indexing of m_foodDecos, when a row is stored as well as when a list is asked for.
// Both numbers count from 0.
bool isSideDishList(int category, int subCategory) {
  return category >= 0 && category < SIDE_DISH_CATEGORIES && subCategory >= 0 &&
         subCategory < SIDE_DISH_SUB_CATEGORIES;
}

// Each kind of staff names some of the columns in its own way, or hasn't got them.
std::vector<UpgradeInfo> readLevels(const pugi::xml_node& table, const char* level = "level",
                                    const char* capacity = "") {
  // The caller names two of the columns: the second floor's chefs have their level in "mgrLv", and
  // cashiers are the ones who pass a name for the capacity.
  auto levels = readRows<UpgradeInfo>(table, "upgrade",
                                      {{level, &UpgradeInfo::level},
                                       {"cash", &UpgradeInfo::cash},
                                       {"gold", &UpgradeInfo::gold},
                                       {"diamond", &UpgradeInfo::diamond},
                                       {"upgradeTime", &UpgradeInfo::upgradeTime},
                                       {"exp", &UpgradeInfo::exp},
                                       {"sp", &UpgradeInfo::sp},
                                       {capacity, &UpgradeInfo::capacity}});
  // Converted once, here, so that the tables hold what the player really gets; later code mustn't
  // convert again.
  for (UpgradeInfo& info : levels) info.exp = rules::expOfPurchase(info.exp);
  return levels;
}

}  // namespace

// --- Loading ---

bool ShopInfoManager::InitChefUpgradeInfo() {
  const DataFile file("etc/chef_upgrade_info.xml");
  const pugi::xml_node root = file.child("root");
  // On the second floor the manager's level counts.
  m_chefLevels = {readLevels(root.child("chefUpgradeInfo")),
                  readLevels(root.child("chefUpgradeInfo2"), "mgrLv")};
  return file.isReadable();
}

bool ShopInfoManager::InitCashierUpgradeInfo() {
  const DataFile file("etc/cashier_upgrade_info.xml");
  const pugi::xml_node root = file.child("root");
  // Same order of floors as for the chefs. Unlike there, both floors name their level column
  // alike.
  m_cashierLevels = {readLevels(root.child("cashierUpgradeInfo"), "level", "capacity"),
                     readLevels(root.child("cashierUpgradeInfo2"), "level", "capacity")};
  return file.isReadable();
}

bool ShopInfoManager::InitServerUpgradeInfo() {
  const DataFile file("etc/server_upgrade_info.xml");
  // A single list, so the floor makes no difference to a server's upgrades.
  m_serverLevels = readLevels(file.child("serverUpgradeInfo"));
  return file.isReadable();
}

bool ShopInfoManager::InitManagerUpgradeInfo() {
  const DataFile file("etc/manager_upgrade_info.xml");
  m_managerLevels = readLevels(file.child("managerUpgradeInfo"));
  return file.isReadable();
}

bool ShopInfoManager::InitFranchiseUpgradeInfo() {
  const DataFile file("etc/franchise_upgrade_info.xml");
  m_franchiseLevels = readLevels(file.child("frUpgradeInfo"));
  return file.isReadable();
}

bool ShopInfoManager::InitPetUpgradeInfo() {
  const DataFile file("etc/pet_upgrade_info.xml");
  // Pets have rows of another type, so readLevels() can't serve them, and their exp has to be
  // converted here.
  m_petLevels = readRows<PetUpgradeInfo>(file.child("petUpgradeInfo"), "upgrade",
                                         {{"level", &PetUpgradeInfo::level},
                                          {"cnt", &PetUpgradeInfo::cnt},
                                          {"exp", &PetUpgradeInfo::exp},
                                          {"sp", &PetUpgradeInfo::sp}});
  for (PetUpgradeInfo& info : m_petLevels) info.exp = rules::expOfPurchase(info.exp);
  return file.isReadable();
}

bool ShopInfoManager::InitIngredientInfo() {
  const DataFile file("cook/ingredient_info.xml");
  // Checked before anything is cleared, so a file that can't be read leaves the earlier
  // ingredients in place.
  if (!file.isReadable()) return false;
  m_ingredients = {};
  for (const pugi::xml_node& row : file.child("ingredientList").children("ingredient")) {
    IngredientInfo info;
    read(row, info,
         {{"category", &IngredientInfo::category},
          {"id", &IngredientInfo::id},
          {"price", &IngredientInfo::price},
          {"cooldown", &IngredientInfo::cooldown}});
    info.name = row.attribute("name").value();
    info.name2 = row.attribute("name2").value();
    info.file = row.attribute("file").value();
    // Comes before the indexing below: a row whose category has no list is left out, and the
    // loading goes on.
    if (info.category < 0 || info.category >= static_cast<int>(m_ingredients.size())) continue;
    m_ingredients[info.category].push_back(info);
  }
  return true;
}

bool ShopInfoManager::InitFoodDecoInfo() {
  const DataFile file("fooddeco/bdeco_info.xml");
  if (!file.isReadable()) return false;
  // Empties each list first, because the rows are appended and would be there twice after another
  // loading.
  m_foodDecos = {};
  for (const pugi::xml_node& row : file.child("category").children("bdeco")) {
    engine::Ref<FoodDecoItemInfo> dish = engine::make<FoodDecoItemInfo>();
    dish->category = row.attribute("id1").as_int();
    dish->subCategory = row.attribute("id2").as_int();
    // The two numbers choose the list, so they are checked before the rest of the row is read.
    if (!isSideDishList(dish->category, dish->subCategory)) continue;
    dish->id = row.attribute("id3").as_int();
    dish->grade = row.attribute("grade").as_int();
    dish->next = row.attribute("next").as_int();
    dish->name = row.attribute("name").value();
    dish->name2 = row.attribute("name2").value();
    // The file column holds just the beginning of the name: "cake" gives "cakel.png" and
    // "cakes.png". Without it neither picture is set.
    if (const std::string picture = row.attribute("file").value(); !picture.empty()) {
      dish->largePicture = picture + "l.png";
      dish->smallPicture = picture + "s.png";
    }
    m_foodDecos[dish->category][dish->subCategory].push_back(dish);
  }
  return true;
}

// --- Lookups ---

const UpgradeInfo* ShopInfoManager::getCharacterUpgradeInfo(int floor, int kind, int level) const {
  // The level goes to rowAt() as it is and isn't compared with the level column, so the order of
  // rows in the file matters. Kinds not listed here have no upgrades and give null.
  switch (kind) {
    case KIND_CHEF:
      return rowAt(m_chefLevels[floor], level);
    case KIND_CASHIER:
      return rowAt(m_cashierLevels[floor], level);
    case KIND_SERVER:
      return rowAt(m_serverLevels, level);
    case KIND_MANAGER:
      return rowAt(m_managerLevels, level);
    default:
      return nullptr;
  }
}

const IngredientInfo* ShopInfoManager::getIngredientInfo(int category, int id) const {
  // A category out of range gives null instead of reaching outside the lists.
  const bool isKnown = category >= 0 && category < static_cast<int>(m_ingredients.size());
  return isKnown ? rowAt(m_ingredients[category], id) : nullptr;
}

const Records<FoodDecoItemInfo>& ShopInfoManager::foodDecos(int category, int subCategory) const {
  // Static, because a reference to it is returned and must stay valid after the call.
  static const Records<FoodDecoItemInfo> none;
  return isSideDishList(category, subCategory) ? m_foodDecos[category][subCategory] : none;
}

FoodDecoItemInfo* ShopInfoManager::getFoodDecoInfoById(int category, int subCategory, int id) const {
  // Compares ids, so the order in the list doesn't matter. A category that doesn't exist gives an
  // empty list, and so null.
  for (const auto& dish : foodDecos(category, subCategory)) {
    if (dish->id == id) return dish;
  }
  return nullptr;
}

FoodDecoItemInfo* ShopInfoManager::getRandomFoodDecoInfo() const {
  std::vector<FoodDecoItemInfo*> prizes;
  for (const auto& category : m_foodDecos) {
    for (const auto& dishes : category) {
      // Takes dishes from the front of each list, as many as the rules allow for its length; that
      // number mustn't exceed the length. The order in the file thus decides which dishes can be
      // won.
      for (std::size_t i = 0; i < rules::prizesOf(dishes.size()); ++i) prizes.push_back(dishes[i]);
    }
  }
  // Each collected dish has one place in the draw: with 5 of them the index runs from 0 to 4.
  // Without any the upper end would be -1, hence the check before.
  return prizes.empty() ? nullptr : prizes[QtUtil::MakeRand(0, static_cast<int>(prizes.size()) - 1)];
}
