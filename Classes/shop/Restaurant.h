#pragma once

#include <array>
#include <utility>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "shop/Mode.h"

class CafeManager;
class CookBookInfoManager;
class Shop;
class Upgradable;
class UserInfo;
namespace engine {
class Skeleton;
}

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

  // --- Its floors ---
  // None where it has no such floor. Both live in every frame, whichever is shown.
  Shop* floor(int number) const;
  void setFloor(int number, Shop* shop);
  // The first floor is the scene as well: there the amounts of both floors float up, and what comes in is
  // counted.
  Shop* scene() const { return floor(0); }
  int shownFloor = 0;
  Shop* shown() const { return floor(shownFloor); }
  // The player sees it: their own, or a friend's during a visit.
  bool isInFront() const;
  // A screen covers all of it, or has covered it: nobody sees it behind that.
  void show(bool on) const;

  // What the server tells of the second floor.
  CafeManager& cafeRecord() const;
  // What has levels beside the first floor, by what the server calls it; none where it isn't.
  Upgradable* findOutside(int category, int itemId = 0) const;
  // A floor's reputation, as it was reckoned last.
  int& specialPoint(int floor) const;

  // Every figure is made from these two.
  engine::Ref<engine::Skeleton> charFront, charBack;

  // --- What it is busy with ---
  // The task of that class; none at other times.
  template <class M = Mode>
  M* mode() const {
    return dynamic_cast<M*>(m_mode.get());
  }
  // False when there is nothing to do, which the player has been told then.
  template <class M, class... Args>
  bool enter(Args&&... args) {
    return enter(engine::create<M>(std::forward<Args>(args)...));
  }
  void leave(const Mode* ended);
  // Nothing that stands here can be used now: a task goes on, or it isn't the player's.
  bool isBusy() const { return m_mode || !isOwn; }
  // Its life stands still: the player is elsewhere, or what they do there needs it.
  bool isFrozen() const;
  // Nobody and nothing new comes then.
  bool isInGradeTest() const;
  // What the things on the map have to say, in balloons and with effects. What isn't a Balloon asks whether
  // it shows.
  void enableBalloons(bool on);
  bool showsBalloons() const { return m_showsBalloons; }
  // Again, unless the player has hidden them with the menus.
  void showBalloons();

  // The chapter of its album that was open last, and how far the player had leafed in each.
  struct {
    int tab = 0;
    std::array<engine::Vec2, 3> offsets{};
  } albumPlace;
  // The same for the pages of the collection shop.
  struct {
    int tab = 0;
    std::array<engine::Vec2, 8> offsets{};
  } collectionPlace;

  // --- What the player has changed ---
  // Since the last save, which then carries the layout or the decoration storage.
  bool decoChanged = false;
  bool storageChanged = false;

 private:
  bool enter(Mode* begun);

  std::array<engine::Weak<Shop>, 2> m_floors;
  engine::Ref<Mode> m_mode;
  bool m_showsBalloons = true;
};

// The one that the player sees: during a visit, the friend's.
Restaurant* shownRestaurant();
// The player's own, and its floors; none while it isn't open.
Restaurant* ownRestaurant();
Shop* ownFloor(int number = 0);
