#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "cookbook/RecipeValues.h"
#include "engine/base/Object.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "rules/Recipes.h"
#include "rules/SeasonalRecipes.h"

namespace engine {
class Node;
}
class ChefInfo;
class CookBookInfoManager;
class CookingInfo;
class FoodTable;
class OvenDeco;
class Restaurant;

// From this category on, recipes of the first floor are seasonal: twelve sets, which are bought and need no
// oven of their own.
inline constexpr int FIRST_SEASONAL_CATEGORY = rules::FIRST_SEASONAL_BOOK;

// The recipe of each chef that opens when all before it are mastered.
inline constexpr int MASTER_RECIPE_ID = rules::MASTER_RECIPE;

// The best grade, which makes a dish a master's.
inline constexpr int MASTER_GRADE = rules::ALL_STARS;

using rules::RecipeLocks;

// What one cooking takes of an ingredient.
struct IngredientItemInfo {
  int shelf = 0;
  int id = 0;  // on that shelf
  int cnt = 0;

  friend bool operator==(const IngredientItemInfo&, const IngredientItemInfo&) = default;
};

// What a dish shares with its recipe. As many side dishes fit on its plate as it has stars.
struct DishValues : RecipeValues {
  int floor = 0;
  int category = 0;  // the cook book; on the first floor also the id of the oven and of its chef
  int idx = 0;       // its place in the cook book
  int coupon = 0;    // recipe pieces of the chef's line that it takes
  int version = 0;   // the app's, from which a seasonal recipe can be bought
  engine::Weak<CookBookInfoManager> books;  // where the recipe stands
};

// A recipe, or a dish made from it. A dish on a table is a copy of the recipe whose quantity is what is left.
class FoodInfo : public engine::Object, public DishValues {
 public:
  // --- What it is ---
  static std::string getPlate(int category, int floor);
  static std::string getPlate_s(int category, int floor);
  bool isSeasonal() const { return floor == 0 && category >= FIRST_SEASONAL_CATEGORY; }
  int getEventFoodType() const;  // the seasonal set, 0 to 11; -1 for an ordinary recipe
  bool checkIngredient(int shelf, int ingredientId) const;
  // A dish: without the recipe's level and side dishes.
  FoodInfo* clone() const;
  // Where it is cooked; none while that isn't open.
  const Restaurant* restaurant() const;

  // --- What the player has made of it ---
  int getFoodLevel() const;  // bought, or what the cooking time is worth
  int getPrevFoodLevel() const;
  // Whether the restaurant can cook it.
  bool isOpen() const;
  RecipeLocks getLocks(const ChefInfo& chef) const;

  // --- Its numbers ---
  int getQuantity() const { return quantity; }
  void setQuantity(int portions) { quantity = portions; }
  int addFood(int portions) { return quantity += portions; }
  int minusFood(int portions) { return quantity -= portions; }
  int getSec() const { return sec; }
  void setSec(int seconds) { sec = seconds; }
  void setCost(int gold) { cost = gold; }
  int getOrgPrice() const { return price; }  // without side dishes
  void setPrice(int gold) { price = gold; }
  int getDecoCnt() const { return grade; }  // side dishes that fit on its plate

  // --- Costs, portions, prices. The percentages come from the kitchen's pet and from events. ---
  int getBonus() const;
  int getAddedQuantity() const;  // portions that one cooking gives
  int getOrgCost() const { return cost * quantity; }
  int getTotalDiscount() const;
  int getTotalCost() const;  // of one cooking
  int getPrice() const;      // of one portion with what lies on its plate

  // --- Taking portions that nobody was promised ---
  int getFreeQuantity() const { return std::max(0, quantity - reserved); }  // of this dish on its table
  // On the tables and in the food storage of its floor.
  int getFoodCnt() const;
  // All `n` of them from the floor's tables and then from its food storage, or none.
  bool fetchFood(int n, bool& outOfStorage) const;
  // Up to `n` from the tables of the floor that is shown; answers how many.
  int fetchFood2(int n) const;

  // --- A cooking of this recipe is done ---
  // Reports it, and counts it once the server agrees. Finishing early is paid with viroru or a magic potion
  // (or with a video, see CookingVideo); at the end of its time none of them is given.
  void addCookingCnt(CookingInfo* cooking, const std::string& chefName, int cash = 0, int potion = 0);

  // --- Drawing (FoodInfoDrawing.cpp). The plate's lower edge stands at the point. ---
  void drawSmallFood(int x, int y, engine::Node* layer, bool withSideDishes = false, int eaten = 0) const;
  // Draws at the layer's origin, then moves and scales the layer.
  void drawFood(int x, int y, engine::Node* layer, int opacity, float scale, bool withSideDishes) const;
  void drawFood(int x, int y, engine::Node* layer, bool withSideDishes = true) const {
    drawFood(x, y, layer, 255, 0.8F, withSideDishes);
  }
  // For the editor of side dishes, which moves their pictures.
  void setFood(int x, int y, engine::Node* layer) const;

  // A recipe's own.
  int foodLevel = 0;                                      // bought for it, 0 for none
  std::vector<IngredientItemInfo> ingredients;            // second floor only
  std::vector<engine::Ref<FoodDecoItemInfo>> sideDishes;  // on its plate, the lowest first

  // A dish's own.
  int reserved = 0;               // portions promised to guests and servers on their way
  engine::Weak<FoodTable> table;  // where it stands

 private:
  // Of this dish.
  const FoodInfo& recipe() const;
  OvenDeco* oven() const;
};
