#pragma once

#include <array>

#include "engine/base/Object.h"
#include "engine/skeleton/Skeleton.h"

class CookBookInfoManager;
class Shop;
class UserInfo;

// Whose floors these are. A thing asks its floor, the floor its restaurant, and the restaurant its owner and
// recipes: so the second floor and a friend's restaurant run the code of the first.
//
// A friend's restaurant lives, too, but earns, sends and saves nothing.
class Restaurant : public engine::Object {
 public:
  Restaurant(UserInfo* whose, CookBookInfoManager* books, bool ofThePlayer);
  ~Restaurant() override;

  const bool isOwn;  // the player's
  const engine::Ref<UserInfo> owner;
  const engine::Ref<CookBookInfoManager> recipes;

  // None where it has no such floor. Both live in every frame, whichever is shown.
  Shop* floor(int number) const;
  void setFloor(int number, Shop* shop);

  // Every figure is made from these two.
  engine::Ref<engine::Skeleton> charFront, charBack;

 private:
  std::array<engine::Weak<Shop>, 2> m_floors;
};
