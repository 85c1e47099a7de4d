#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "character/Figure.h"
#include "common/Press.h"
#include "path/PathAlgorithm.h"
#include "shop/IMapTouch.h"
#include "user/Upgradable.h"

class Shop;
namespace engine {
class TrackEntry;
}

// Selects costumes and training tables; guests have neither.
enum CharacterKind {
  KIND_CHEF = 0,
  KIND_CASHIER = 1,
  KIND_SERVER = 2,
  KIND_PET = 3,
  KIND_MANAGER = 4,
  KIND_GUEST = 5
};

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
//
// Directions 0 and 3 show the face, 1 and 2 the back; 1 and 3 are mirrored.
class CharacterInfo : public engine::Layer, public Upgradable, public IMapTouch {
 public:
  explicit CharacterInfo(CharacterKind kindOfCharacter);
  ~CharacterInfo() override;

  // --- Who they are ---
  const CharacterKind kind;
  engine::Weak<Shop> shop;
  int floor = 0;
  int id = 0;  // within the kind and the floor
  std::string name;
  int gender = MALE;

  virtual int getFloor() const { return floor; }
  int getId() const { return id; }
  virtual void setId(int number) { id = number; }
  // The player's own name for them, or the catalogue's.
  virtual std::string getName() const;

  // --- Where they are ---
  int tileX = 0;
  int tileY = 0;
  int direction = 0;
  int status = 0;

  virtual void process() {}
  bool isSeenFromBehind() const { return direction == 1 || direction == 2; }
  bool isMirrored() const { return direction == 1 || direction == 3; }

  // --- What they wear (CharacterCostume.cpp) ---
  Costume costume;
  // What they own, by part; at first the default ones.
  std::vector<int> ownedBust, ownedFace, ownedHair, ownedAcc;

  // Puts it on, and it is theirs. False when they wear it already.
  virtual bool setCostume(const Costume& worn, int wearer);
  // The special set that they wear, 1 to 5; 0 for none.
  int checkSpecialCostume() const;
  // A season's set, while that season's theme runs: they do better then.
  bool checkGhostClothes() const;
  bool checkXmasClothes() const;
  bool checkSummerClothes() const;
  bool checkThemeClothes() const { return checkGhostClothes() || checkXmasClothes() || checkSummerClothes(); }

  // Any figure in this character's clothes: all of them, or a single part. What isn't in the wardrobe leaves
  // the figure as it is. The accessory comes last, as some hide the hair.
  void dress(engine::Skeleton& figure, const Costume& worn, int wearer, bool isFront) const;
  void setBust(engine::Skeleton& figure, int bust, int wearer, bool isFront) const;
  void setLeg(engine::Skeleton& figure, int bust, int wearer) const;
  void setHair(engine::Skeleton& figure, int hair, int wearer, bool isFront) const;
  void setFace(engine::Skeleton& figure, int face, int wearer, bool isFront) const;
  void setAcc(engine::Skeleton& figure, int acc, int wearer, bool isFront) const;

  // --- How well they are trained (CharacterTraining.cpp) ---
  int getUpgradeLevel() const { return upgradeLevel; }
  void setUpgradeLevel(int level) { upgradeLevel = level; }
  UpgradeItem getUpgradeItem() const override;
  const UpgradeInfo* getLevelInfo(int level) const override;
  // Each kind has an order of its own in which it looks for the level's price.
  std::vector<rules::Amount> getUpgradePrice() const override;
  std::string getFinishQuestion(const rules::Amount& price) const override;
  void setUpgrade(int delay) override;

  // --- How they are seen (CharacterInfo.cpp) ---
  // With the training's timer, while that runs.
  Figure front, back;

  void setOpacity(std::uint8_t opacity) override;
  virtual void setCharacterScale(float scale);
  // Name and stars, during a visit.
  virtual void showCharacterInfo(bool show);
  void drawCharacterInfo(const engine::Node* root) const;

  // --- Touches on the map. Whether anybody but the chefs takes them is the player's choice. ---
  virtual bool touches() const;
  bool shopTouchBegan(const engine::Touch& touch) override;
  bool shopTouchMoved(const engine::Touch& touch) override;
  bool shopTouchEnded(const engine::Touch& touch) override;
  virtual void characterClicked() {}

 protected:
  // Makes what isn't there yet, dressed and hidden, on the map layer of their floor.
  void makeFigures();
  void makeFigure(Figure& figure, bool isFront, engine::Node* layer) const;
  void showFigure(bool isFront);
  Figure& shownFigure() { return front.isVisible() || !back.node ? front : back; }
  // Behind a counter or at an oven, which faces that way.
  void standOn(Tile tile, int facing);
  // In a loop. Whoever is seen from the front blinks.
  engine::TrackEntry* play(const Figure& figure, std::string_view animation);
  // The shown figure does it once, then the other in a loop, which comes back.
  engine::TrackEntry* playOnce(std::string_view animation, std::string_view after);
  void setTrackEventListener(engine::TrackEntry* entry);
  void openEyes();
  // What they look like: everything of a new figure, and the eyes of the one seen from the front.
  virtual void wear(engine::Skeleton& figure, bool isFront) const { dress(figure, costume, gender, isFront); }
  virtual void showFace(bool closed);

  // A frame of the training.
  void processTraining();

  // Their floor is what the player sees, in their own restaurant: only then work goes on there.
  bool isFloorShown() const;
  // A sound that belongs to the floor, heard while that is in view.
  void playOnMap(const std::string& sound) const;

  static constexpr float PRESSED_SCALE = 1.1F;
  void dropPress();
  Press m_press;

 private:
  void onAnimationEvent(const std::string& event);

  bool m_eyesClosed = false;
};
