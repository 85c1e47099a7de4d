#pragma once

#include <array>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"

namespace pugi {
class xml_node;
}
class CharacterInfo;
class Shop;

enum CostumePart { PART_BUST = 0, PART_FACE = 1, PART_HAIR = 2, PART_ACC = 3 };
inline constexpr int COSTUME_PARTS = 4;

// Something to wear.
class CostumeInfo : public engine::Object {
 public:
  const std::string& getName() const;

  int id = 0;                           // within its list; staff remember what they wear by it
  int diamond = 0, cash = 0, gold = 0;  // price
  int exp = 0;                          // for buying it
  int lv = 0;                           // the lists' order
  int version = 0;                      // of the app that knows it first
  std::string name, name2;              // Korean, English
  std::string png;                      // its picture from the front
  std::string arm1, arm2;               // both halves of the arms, where they don't go by the picture's name
};

// What staff can wear.
//
// Chefs have a wardrobe each; cashiers, servers and managers one for men and one for women. The second
// floor's chefs have theirs in common, too.
class CostumeManager : public QtHttpClient {
 public:
  // Reads every wardrobe anew. A broken file leaves its own wardrobe empty and ends the reading of that kind;
  // the answer is false then, and everybody else has something to wear.
  bool Init();

  // What a piece costs and how it looks. An id that isn't in the wardrobe gives its first piece; none without
  // a wardrobe: pets have none.
  const CostumeInfo* getCostumeInfo(int kind, int characterId, int part, int costumeId, int gender,
                                    int floor) const;
  const CostumeInfo* getCostumeInfo(const CharacterInfo& who, int part, int costumeId) const;
  // By its place in the wardrobe, where the lowest level comes first.
  const CostumeInfo* getCostumeInfo2(int kind, int characterId, int part, int index, int gender,
                                     int floor) const;
  // On the floor that is shown; 0 for nothing.
  int getPriceDiamond(int kind, int characterId, int part, int costumeId, int gender) const;
  int getPriceCash(int kind, int characterId, int part, int costumeId, int gender) const;
  int getPriceGold(int kind, int characterId, int part, int costumeId, int gender) const;
  int getExp(int kind, int characterId, int part, int costumeId, int gender) const;
  int getVersion(int kind, int characterId, int part, int costumeId, int gender) const;

  // Somebody on the first floor owns a Christmas costume.
  bool checkXmasCostume() const;

  // Saves how the staff of that kind look on the floor that is shown.
  Request* updateCostume(int kind);
  // The same as a text of the catalogue; pets have none.
  static std::string looksOf(int kind, const Shop* shop);

 private:
  using Clothes = std::vector<engine::Ref<CostumeInfo>>;  // by level
  using Wardrobe = std::array<Clothes, COSTUME_PARTS>;
  using Wardrobes = std::array<Wardrobe, 2>;  // by gender

  static bool read(const std::string& file, Wardrobe& wardrobe);
  static bool readBoth(const std::string& staff, const std::string& ending, Wardrobes& wardrobes);
  bool readChefs();
  const Clothes* clothes(int kind, int characterId, int part, int gender, int floor) const;
  int valueOf(int CostumeInfo::*value, int kind, int characterId, int part, int costumeId, int gender) const;

  std::array<Wardrobe, 9> m_chefs;
  Wardrobes m_cafeChefs, m_cashiers, m_servers, m_managers;
};
