#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "shop/CatalogueRecords.h"

// Side dishes that the player owns and hasn't put on a plate, counted by category, sub-category and id.
//
// A place that doesn't exist holds none and takes none. A count can fall below 0, and is then no side dish.
class FoodstuffStorageManager : public engine::Object {
 public:
  void Init();

  int getCnt(int category, int subCategory, int id) const;
  void add(int category, int subCategory, int id, int count = 1);
  void subtract(int category, int subCategory, int id, int count = 1);

  // For a plate that isn't saved yet. In what the server is told of the storage they still lie there, until
  // the plate's own request tells where they are.
  void lend(int category, int subCategory, int id);
  void takeBack(int category, int subCategory, int id);
  void tellLent() { m_lent.clear(); }

  // How many different ones; and how many altogether of those that the catalogue still has.
  int getCnt(int category, int subCategory) const;
  int getCnt(int category) const;
  int getTotalCnt(int category, int subCategory) const;
  int getTotalCnt(int category) const;
  int getTotalCnt() const;

  // What the catalogue has: sub-categories up to the first empty one, side dishes of one of them, and the ids
  // of those that the player owns.
  int getSubCategoryCnt(int category) const;
  int getFoodstuffCnt(int category, int subCategory) const;
  std::vector<int> getKeys(int category, int subCategory) const;

  // The inventory as the server keeps it.
  std::string storageInfoToXml2() const;
  // Sets the counts that the text names; false when it can't be read.
  bool storageInfoToObj(const std::string& text);

 private:
  using Counts = std::array<int, 100>;  // by id

  const Counts& countsOf(int category, int subCategory) const;
  int* find(int category, int subCategory, int id);
  int countForServer(int category, int subCategory, int id) const;

  std::array<std::array<Counts, SIDE_DISH_SUB_CATEGORIES>, SIDE_DISH_CATEGORIES> m_counts{};
  std::vector<std::array<int, 3>> m_lent;  // each by its category, sub-category and id
};
