/*
 * Fills the shop's upgrade, expansion, pack and grade tables from XML data files and answers
 * lookups in them. Each Init function reads one file, replaces its own table with the rows in file
 * order, and returns whether the file could be read. An unreadable file acts as an empty document,
 * so its table ends up empty instead of keeping earlier rows. The lookups work on the tables as
 * they stand, so loading has to come first.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "rules/Levels.h"
#include "rules/Restaurant.h"
#include "shop/DataFile.h"
#include "shop/ShopInfoManager.h"
#include "user/UserInfo.h"

namespace {

constexpr int GRADES_PER_BAND = 5;

// `floor` is 0 for the restaurant and 1 for the cafe. A section that the file lacks is a null node
// without children and gives an empty list.
std::vector<ExpandInfo> readExpansions(const pugi::xml_node& section, int floor) {
  std::vector<ExpandInfo> steps;
  for (const pugi::xml_node& deco : section.children("deco")) {
    ExpandInfo& step = steps.emplace_back();
    read(deco, step,
         {{"lv", &ExpandInfo::level},
          {"mgrLv", &ExpandInfo::mgrLevel},
          {"cash", &ExpandInfo::cash},
          {"diamond", &ExpandInfo::diamond},
          {"exp", &ExpandInfo::exp},
          {"v", &ExpandInfo::v},
          {"h", &ExpandInfo::h},
          {"dir", &ExpandInfo::dir},
          {"splock", &ExpandInfo::splock},
          {"sp", &ExpandInfo::sp},
          {"plusSp", &ExpandInfo::plusSp}});
    // Has to follow the columns, which put the file's own value into `exp` and would overwrite an
    // earlier result.
    step.exp = rules::expOfPurchase(step.exp);
    // Only the cafe takes parts, and its prices are whole numbers.
    const pugi::xml_attribute gold = deco.attribute("gold");
    // A gold attribute of 12.5 stays 12.5 on floor 0 and becomes 12 on floor 1.
    step.gold = floor == 0 ? gold.as_double() : gold.as_int();
    if (floor == 1) read(deco, step, {{"item", &ExpandInfo::item}});
  }
  return steps;
}

// Packs that buttons of the shop hold on to.
template <class Pack>
Records<Pack> readPacks(const pugi::xml_node& table, const char* element, Columns<Pack> columns) {
  Records<Pack> packs;
  for (const pugi::xml_node& row : table.children(element)) {
    read(row, *packs.emplace_back(engine::make<Pack>()), columns);
  }
  return packs;
}

}  // namespace

// --- Loading ---

bool ShopInfoManager::InitDecoUpgradeInfo() {
  const DataFile file("etc/deco_upgrade_info.xml");
  pugi::xml_node table = file.child("decoUpgradeInfo").child("upgradeInfo");
  // Tables are told apart only by their order in the file: the first fills place 0 and the next
  // place 1, between which getDecoUpgradeInfo chooses. When no further table follows, the node is
  // null and the rows become empty.
  for (auto& rows : m_decoGrades) {
    rows = readRows<DecoUpgradeInfo>(
        table, "upgrade",
        {{"grade", &DecoUpgradeInfo::grade}, {"gold", &DecoUpgradeInfo::gold}, {"sp", &DecoUpgradeInfo::sp}});
    table = table.next_sibling("upgradeInfo");
  }
  return file.isReadable();
}

bool ShopInfoManager::InitFoodUpgradeInfo() {
  const DataFile file("cook/food_upgrade_info.xml");
  const auto rows = [&](const char* table) {
    return readRows<FoodUpgradeInfo>(file.child("root").child(table), "upgrade",
                                     {{"level", &FoodUpgradeInfo::level},
                                      {"sec", &FoodUpgradeInfo::sec},
                                      {"quantity", &FoodUpgradeInfo::quantity}});
  };
  m_foodLevels = {rows("foodUpgradeInfo"), rows("foodUpgradeInfo2")};
  return file.isReadable();
}

bool ShopInfoManager::InitExpandInfo() {
  const DataFile file("deco/deco20_info.xml");
  const pugi::xml_node root = file.child("root");
  m_expansions = {readExpansions(root.child("decoInfo"), 0), readExpansions(root.child("decoInfo2"), 1)};
  return file.isReadable();
}

bool ShopInfoManager::InitCashInfo() {
  const DataFile file("deco/deco30_info.xml");
  // Rows are appended one by one, so without this a second load would list each pack twice.
  m_cashPacks.clear();
  for (const pugi::xml_node& row : file.child("cashInfo").children("cash")) {
    CashPack& pack = m_cashPacks.emplace_back();
    read(row, pack,
         {{"cash", &CashPack::cash},
          {"bonus", &CashPack::bonus},
          {"price", &CashPack::price},
          {"price3", &CashPack::price3},
          {"id", &CashPack::id},
          {"giftCard", &CashPack::giftCard}});
    // A Column can point only to an int field, so the float price is read by itself.
    pack.price2 = row.attribute("price2").as_float();
  }
  return file.isReadable();
}

bool ShopInfoManager::InitGoldInfo() {
  const DataFile file("deco/deco31_info.xml");
  m_goldPacks = readPacks<Gold>(file.child("goldInfo"), "gold",
                                {{"cash", &Gold::cash},
                                 {"diamond", &Gold::diamond},
                                 {"gold", &Gold::gold},
                                 {"bonus", &Gold::bonus},
                                 {"id", &Gold::id}});
  return file.isReadable();
}

bool ShopInfoManager::InitGachaInfo() {
  const DataFile file("deco/deco32_info.xml");
  m_gachaPacks = readPacks<GachaInfo>(file.child("gachaInfo"), "gacha",
                                      {{"cash", &GachaInfo::cash},
                                       {"diamond", &GachaInfo::diamond},
                                       {"gacha", &GachaInfo::gacha},
                                       {"bonus", &GachaInfo::bonus},
                                       {"id", &GachaInfo::id}});
  return file.isReadable();
}

bool ShopInfoManager::InitGiftCardInfo() {
  const DataFile file("deco/deco33_info.xml");
  m_giftCardPacks.clear();
  for (const pugi::xml_node& row : file.child("giftCardInfo").children("giftCard")) {
    GiftCardPack& pack = m_giftCardPacks.emplace_back();
    read(row, pack,
         {{"giftCard", &GiftCardPack::giftCard},
          {"price", &GiftCardPack::price},
          {"price3", &GiftCardPack::price3},
          {"id", &GiftCardPack::id}});
    pack.price2 = row.attribute("price2").as_float();
  }
  return file.isReadable();
}

bool ShopInfoManager::InitDiamondInfo() {
  const DataFile file("deco/deco34_info.xml");
  m_diamondPacks = readRows<DiamondPack>(file.child("diamondInfo"), "diamond",
                                         {{"diamond", &DiamondPack::diamond},
                                          {"giftCard", &DiamondPack::giftCard},
                                          {"bonus", &DiamondPack::bonus},
                                          {"id", &DiamondPack::id}});
  return file.isReadable();
}

bool ShopInfoManager::InitGradeInfo() {
  const DataFile file("etc/grade_info.xml");
  m_grades.clear();
  for (const pugi::xml_node& row : file.child("gradeInfo").children("grade")) {
    // The names are copied into strings because the attribute text belongs to `file`, which is
    // gone when this function returns. A missing name becomes an empty string.
    m_grades.push_back({row.attribute("grade").as_int(), row.attribute("score").as_int(),
                        row.attribute("name").value(), row.attribute("name2").value()});
  }
  return file.isReadable();
}

// --- Lookups ---

const DecoUpgradeInfo& ShopInfoManager::getDecoUpgradeInfo(DecoKind kind, int row) const {
  static const DecoUpgradeInfo none;
  const auto& rows = m_decoGrades[kind == CHAIR || kind == TABLE || kind == FLOOR_ACC];
  // A row outside the table moves to the nearest end: with 10 rows, -1 reads row 0 and 12 reads
  // row 9. An empty table has no end to move to, hence the record of zeros.
  return rows.empty() ? none : rows[std::clamp(row, 0, static_cast<int>(rows.size()) - 1)];
}

const FoodUpgradeInfo* ShopInfoManager::getFoodUpgradeInfo(int floor, int row) const {
  return rowAt(m_foodLevels[floor], row);
}

const ExpandInfo* ShopInfoManager::getExpandInfo(int floor, int h, int v) const {
  for (const ExpandInfo& step : m_expansions[floor]) {
    if (step.h == h && step.v == v) return &step;
  }
  return nullptr;
}

const ExpandInfo* ShopInfoManager::getNextExpandInfo(int floor, int h, int v) const {
  for (const ExpandInfo& step : m_expansions[floor]) {
    // Being larger in one direction is enough, and the first such step in file order wins, so the
    // file has to list the steps from small to large. With steps of 10x10, 12x10 and 12x12, a
    // floor of 10x10 gets 12x10, and 12x10 gets 12x12. Past the largest there is none.
    if (step.h > h || step.v > v) return &step;
  }
  return nullptr;
}

int ShopInfoManager::getGrade(int points) const {
  return rules::gradeOf(points, m_grades, &GradeInfo::score);
}

int ShopInfoManager::getGrade() const {
  return getGrade(player().bestScore);
}

// Gives a full grade for the cafe's best score, unlike the overload below, which gives a band of
// grades.
int ShopInfoManager::getGrade2() const {
  return getGrade(m_kelpmoor->cafeManager->getBestScore());
}

// Grades up to 5 are band 0, 6 to 10 are band 1, and so on: grade 6 gives (6 - 1) / 5 = 1.
int ShopInfoManager::getGrade2(int points) const {
  return std::max(getGrade(points) - 1, 0) / GRADES_PER_BAND;
}

// `grade` is used as a place in the list and isn't compared with the row's own field, so the file
// has to list the grades in order from 0.
const GradeInfo* ShopInfoManager::getGradeInfo(int grade) const {
  return rowAt(m_grades, grade);
}
