#pragma once

#include <array>
#include <string>
#include <vector>

#include "deco/DecoKind.h"
#include "network/XmlWriter.h"
#include "shop/CatalogueRecords.h"

namespace pugi {
class xml_node;
}
class CashierDeco;
class FoodDecoItemInfo;
class InteriorInfo;
class ItemInfo;
class OvenDeco;
class PetHouse;
class Shop;

template <class Record>
using Records = std::vector<engine::Ref<Record>>;

// The static catalogue, read from the data files under info/, and the texts in which the server keeps a
// restaurant.
//
// A floor is 0 (the restaurant) or 1 (the cafe above it). Lookups give none when nothing fits.
class ShopInfoManager : public XmlWriter {
 public:
  ShopInfoManager();
  ~ShopInfoManager() override;

  // --- Loading (Catalogue*.cpp) ---
  // Every table but the last two; false at the first that fails, with its message in the UserManager's error
  // text.
  bool Init();
  // The main scene loads these two when it starts.
  bool InitIngredientInfo();
  bool InitFoodDecoInfo();

  // --- Items (CatalogueItems.cpp) ---
  const Records<ItemInfo>& items(int floor, DecoKind kind) const {
    return m_items[floor][kind.group][kind.category];
  }
  const ItemInfo* getItemInfoById(int floor, DecoKind kind, int id) const;
  // On the floor that such kinds are looked up on: the shown one for ovens, counters and the second floor's
  // own kinds, else the first.
  const ItemInfo* getItemInfoById(DecoKind kind, int id) const;
  // By the code that rewards name a kind with.
  const ItemInfo* getItemInfoByReward(int code, int id) const;
  // Fills a placed item with its catalogue values; false when there is no such entry.
  bool getItemInfo(int floor, ItemInfo* item) const;
  bool getItemInfo(ItemInfo* item) const;
  // What is bought from now on wears it.
  void setSkin(DecoKind kind, int id, int skin) const;
  // What one piece of that decoration brings when it is sold, and the first version of the app that knows it;
  // 0 for one that isn't in the catalogue.
  int getGoldSell(const InteriorInfo& item) const;
  int getVersion(const InteriorInfo& item) const;
  const WhaleInfo* getWhaleInfo(int position) const;
  static OvenDeco* getOvenDeco(const Shop* shop, int id);
  static PetHouse* getPetHouse(const Shop* shop, int id);
  static CashierDeco* getCashierDeco(const Shop* shop, int id);
  // What came with the latest content update.
  bool checkNewTheme() const;
  bool checkNewTheme(int theme) const;
  bool checkNew() const;
  bool checkNew(int tab, int floor) const;
  bool checkNew2(DecoKind kind, int floor) const;

  // --- Tables (CatalogueTables.cpp) ---
  // Rows past a kind's table repeat its last one.
  const DecoUpgradeInfo& getDecoUpgradeInfo(DecoKind kind, int row) const;
  const FoodUpgradeInfo* getFoodUpgradeInfo(int floor, int row) const;
  const std::vector<ExpandInfo>& expansions(int floor) const { return m_expansions[floor]; }
  const ExpandInfo* getExpandInfo(int floor, int h, int v) const;
  const ExpandInfo* getNextExpandInfo(int floor, int h, int v) const;
  // The grade that this many points reach; without an argument that of the player's restaurant, and of the
  // cafe above it.
  int getGrade(int points) const;
  int getGrade() const;
  int getGrade2() const;
  // Five grades make a band.
  int getGrade2(int points) const;
  const GradeInfo* getGradeInfo(int grade) const;
  const std::vector<CashPack>& cashPacks() const { return m_cashPacks; }
  const Records<Gold>& goldPacks() const { return m_goldPacks; }
  const Records<GachaInfo>& gachaPacks() const { return m_gachaPacks; }
  const std::vector<GiftCardPack>& giftCardPacks() const { return m_giftCardPacks; }
  const std::vector<DiamondPack>& diamondPacks() const { return m_diamondPacks; }

  // --- Levels and materials (CatalogueLevels.cpp) ---
  // Training levels of staff; the kind is a CharacterKind.
  const UpgradeInfo* getCharacterUpgradeInfo(int floor, int kind, int level) const;
  const std::vector<UpgradeInfo>& franchiseLevels() const { return m_franchiseLevels; }
  const std::vector<PetUpgradeInfo>& petLevels() const { return m_petLevels; }
  const IngredientInfo* getIngredientInfo(int category, int id) const;
  const Records<FoodDecoItemInfo>& foodDecos(int category, int subCategory) const;
  FoodDecoItemInfo* getFoodDecoInfoById(int category, int subCategory, int id) const;
  // A prize; none only while there are no side dishes.
  FoodDecoItemInfo* getRandomFoodDecoInfo() const;

  // --- The texts of a restaurant: read from Base64, written as plain XML ---
  // A text is read whole before anything of it counts. One that can't be read changes nothing, and the answer
  // is false. An empty one changes nothing either, which is well for all but the layout.
  //
  // The layout of a floor (ShopTextLayout.cpp), which comes first: the other texts find by it what they are
  // about.
  bool decoInfoToObj(Shop* shop, int floor, const std::string& text) const;
  std::string decoInfoToXml2(const Shop* shop) const;
  // The layout that a newly bought place for layouts begins with: bare, but the restaurant works.
  std::string decoInfoToXmlForStorage2(const Shop* shop) const;
  // Dishes on food tables, recipes and cookings (ShopTextFood.cpp). The stand and the truck are those of the
  // restaurant in front.
  bool foodInfoToObj(Shop* shop, const std::string& text, int floor) const;
  std::string foodInfoToXml2(const Shop* shop) const;
  bool foodBaseInfoToObj(Shop* shop, const std::string& text, int floor) const;
  bool socialFoodInfoToObj(const std::string& text) const;
  bool truckFoodInfoToObj(const std::string& text) const;
  bool cookingInfoToObj(Shop* shop, const std::string& text, int floor) const;
  bool socialCookingInfoToObj(Shop* shop, const std::string& text) const;
  bool friendSocialCookingInfoToObj(Shop* shop, const std::string& text) const;
  bool truckCookingInfoToObj(Shop* shop, const std::string& text) const;
  // Looks and names of the staff (ShopTextStaff.cpp). Only servers are made by their text.
  bool chefInfoToObj(Shop* shop, const std::string& text) const;
  bool cashierInfoToObj(Shop* shop, const std::string& text) const;
  bool serverInfoToObj(Shop* shop, const std::string& text) const;
  bool managerInfoToObj(Shop* shop, const std::string& text) const;
  std::string chefInfoToXml2(const Shop* shop) const;
  std::string cashierInfoToXml2(const Shop* shop) const;
  std::string serverInfoToXml2(const Shop* shop) const;
  std::string managerInfoToXml2() const;
  // Levels and upgrades, pets, whales (ShopTextTraining.cpp). The second floor's levels have a reader of
  // their own, which also reads a single UpgradeCategory.
  bool processUpgradeInfo(Shop* shop, const std::string& text) const;
  bool processUpgradeInfo2(Shop* shop, const std::string& text) const;
  bool processUpgradeInfo2(Shop* shop, const std::string& text, int category) const;
  bool processPetInfo(Shop* shop, const std::string& text) const;
  bool processWhaleInfo(Shop* shop, const std::string& text) const;

 private:
  // One table each, in the order in which `Init` reads them. A table whose file can't be read is empty.
  bool InitDecoInfo();
  bool InitWhaleInfo();
  bool InitDecoUpgradeInfo();
  bool InitFoodUpgradeInfo();
  bool InitExpandInfo();
  bool InitCashInfo();
  bool InitGoldInfo();
  bool InitGachaInfo();
  bool InitGiftCardInfo();
  bool InitDiamondInfo();
  bool InitGradeInfo();
  bool InitChefUpgradeInfo();
  bool InitCashierUpgradeInfo();
  bool InitServerUpgradeInfo();
  bool InitManagerUpgradeInfo();
  bool InitFranchiseUpgradeInfo();
  bool InitPetUpgradeInfo();

  // By floor, group and category.
  std::array<std::array<std::array<Records<ItemInfo>, DECO_CATEGORIES>, DECO_GROUPS>, 2> m_items;
  std::vector<WhaleInfo> m_whales;
  std::array<std::vector<DecoUpgradeInfo>, 2>
      m_decoGrades;  // everything else; chairs, tables and floor accessories
  std::array<std::vector<FoodUpgradeInfo>, 2> m_foodLevels;  // by floor
  std::array<std::vector<ExpandInfo>, 2> m_expansions;       // by floor
  std::vector<CashPack> m_cashPacks;
  Records<Gold> m_goldPacks;
  Records<GachaInfo> m_gachaPacks;
  std::vector<GiftCardPack> m_giftCardPacks;
  std::vector<DiamondPack> m_diamondPacks;
  std::vector<GradeInfo> m_grades;
  std::array<std::vector<UpgradeInfo>, 2> m_chefLevels;     // by floor
  std::array<std::vector<UpgradeInfo>, 2> m_cashierLevels;  // by floor
  std::vector<UpgradeInfo> m_serverLevels;
  std::vector<UpgradeInfo> m_managerLevels;
  std::vector<UpgradeInfo> m_franchiseLevels;
  std::vector<PetUpgradeInfo> m_petLevels;
  std::array<std::vector<IngredientInfo>, 5> m_ingredients;
  std::array<std::array<Records<FoodDecoItemInfo>, SIDE_DISH_SUB_CATEGORIES>, SIDE_DISH_CATEGORIES>
      m_foodDecos;
};
