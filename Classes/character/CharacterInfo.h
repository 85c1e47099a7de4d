#pragma once

#include <string>
#include <vector>

#include "engine/node/Scene.h"
#include "engine/skeleton/Skeleton.h"
#include "user/Upgradable.h"

class Shop;

// Selects costumes and training tables.
enum CharacterKind { KIND_CHEF = 0, KIND_CASHIER = 1, KIND_SERVER = 2, KIND_PET = 3, KIND_MANAGER = 4 };

enum Gender { MALE = 0, FEMALE = 1 };

// The four parts that a character wears, by id; 0 is each part's default.
struct Costume {
  int bust = 0;
  int face = 0;
  int hair = 0;
  int acc = 0;

  friend bool operator==(const Costume& a, const Costume& b) = default;
};

// Base of everybody who stands or walks on the map: who they are, what they wear, how well they are trained.
class CharacterInfo : public engine::Layer, public Upgradable {
 public:
  explicit CharacterInfo(CharacterKind kindOfCharacter);
  ~CharacterInfo() override;

  virtual void process() {}
  virtual int getFloor() const { return floor; }
  int getId() const { return id; }
  void setId(int number) { id = number; }
  int getUpgradeLevel() const { return upgradeLevel; }
  // The player's own name for them, or the catalogue's.
  virtual std::string getName() const;
  // The special costume set that they wear, 1 to 5; 0 while there are none to be had.
  int checkSpecialCostume() const { return 0; }

  const CharacterKind kind;
  engine::Weak<Shop> shop;
  int floor = 0;
  int id = 0;  // within the kind and the floor
  std::string name;
  int gender = MALE;
  Costume costume;
  // What they own, by part.
  std::vector<int> ownedBust{0}, ownedFace{0}, ownedHair{0}, ownedAcc{0};

  int tileX = 0;
  int tileY = 0;
  int direction = 0;
  int status = 0;
};
