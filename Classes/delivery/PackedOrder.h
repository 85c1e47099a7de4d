#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "achievement/Actions.h"
#include "delivery/FoodChoice.h"
#include "network/RequestFields.h"
#include "user/Rewards.h"

class Request;

// The order of a courier that takes whatever the player packs: the electric car and the drone. Each box has
// room for so many portions of one dish. The next customer comes when the last one has paid.
class PackedOrder {
 public:
  // In the player's record.
  struct Box {
    int& category;  // -1: it is empty
    int& foodId;
    int& portions;
    int& gold;  // what the customer will pay for it
    bool isFull() const { return category >= 0; }
  };
  // What the courier brings before it leaves, besides the experience.
  struct Find {
    Reward thing;
    int exp = 0;
  };

  explicit PackedOrder(FoodChoice* foods) : m_foods(foods) {}
  virtual ~PackedOrder() = default;

  // --- What the kind of courier says ---
  virtual std::vector<Box> getBoxes() const = 0;
  virtual int getCapacity(int level) const = 0;  // portions in each box
  virtual int getRoom() const = 0;               // now
  virtual std::span<const Words> getCustomers() const = 0;
  virtual int getBonus() const { return 0; }  // percent, while an event runs
  virtual Find drawFind() const = 0;
  virtual Action getAction() const = 0;  // that it leaves
  virtual Request* requestBox(int box, bool usedStorage) const = 0;
  virtual Request* requestStart(const Find& find, int bonus, std::int64_t end) const = 0;

  // What each request about a full box begins with.
  static RequestFields fieldsOf(int number, const Box& box);

  // Among which dishes the player chooses.
  FoodChoice* getFoods() const { return m_foods; }
  const Words& getCustomer() const;
  int getGold() const;  // for all boxes

 protected:
  virtual int& getCustomerNumber() const = 0;  // in the player's record
  // A record has a list of each.
  template <std::size_t N>
  static std::vector<Box> boxesOf(std::array<int, N>& categories, std::array<int, N>& foods,
                                  std::array<int, N>& portions, std::array<int, N>& gold) {
    std::vector<Box> boxes;
    for (std::size_t i = 0; i < N; ++i) boxes.push_back({categories[i], foods[i], portions[i], gold[i]});
    return boxes;
  }
  // Empties the boxes for the next customer.
  void beginNext();

 private:
  engine::Ref<FoodChoice> m_foods;
};
