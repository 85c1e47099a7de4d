/*
 * Runs a small restaurant from a table of dishes: a row's button opens the popup, whose answer
 * comes back through cook() and fills the balloon over the cook. Dragging out of the balloon
 * creates the sprite m_carried, and touchesMoved() then moves that sprite instead of the map.
 * touchesEnded() either puts it on the table and counts it or brings the balloon back. init()
 * builds map, list and HUD before the scene starts listening, as the handlers use those nodes.
 */
#include "tests/app/sample/SampleScene.h"

#include <array>

#include "engine/node/Layout.h"
#include "tests/Folders.h"
#include "tests/app/sample/NamePopup.h"

namespace sample {

using namespace engine;

namespace {

struct Dish {
  const char* name;
  const char* picture;
  int price;
};
// The position in this array is the dish number that cells, popup and cook() pass around, so it
// has to lie in 0 to 7.
constexpr std::array DISHES{
    Dish{"Soup", "sample/soup.png", 20},     Dish{"Burger", "sample/burger.png", 45},
    Dish{"Fried egg", "sample/egg.png", 15}, Dish{"Cake", "sample/cake.png", 60},
    Dish{"Big soup", "sample/soup.png", 35}, Dish{"Double", "sample/burger.png", 80},
    Dish{"Two eggs", "sample/egg.png", 25},  Dish{"Party cake", "sample/cake.png", 95},
};

constexpr Size ROW{210, 150};
// Above the tray and HUD at 11, the list at 12 and a carried dish at 100.
constexpr int POPUP_Z = 933;
constexpr int MAP_SIDE = 14;

// What a finger does on the tray isn't meant for the map behind it.
class Tray : public NineSlice {
 public:
  bool touchBegan(const Touch& touch) override { return covers(touch.position); }
};

// The middle of a tile, seen from the map's middle.
Vec2 tileMiddle(Vec2 tile) {
  // One step in x goes 70 right and 35 down, one in y 70 left and 35 down. Tile (1, -1) lands at
  // (140, 0) and tile (-1, 1) at (-140, 0), so table and cook stand level.
  return {(tile.x - tile.y) * 70, -(tile.x + tile.y) * 35};
}

bool isFloor(int column, int row) {
  return column >= -2 && column <= 2 && row >= -2 && row <= 2;
}

}  // namespace

bool SampleScene::init() {
  if (!Scene::init()) return false;
  buildMap();
  buildList();
  buildHud();
  listen({.mode = Touches::All});
  listenToKeys(true);
  return true;
}

void SampleScene::buildMap() {
  addChild(create<ColorLayer>(ColorAlpha{{124, 184, 74}, 255}, size()), 0);
  m_map = create<Layer>();
  m_map->setName("layerMap");
  m_map->setPosition(size().width / 2, size().height / 2 + 80);
  addChild(m_map, 10);
  // Runs from -7 to 7 both ways, which makes 15 x 15 tiles around the map's origin.
  for (int row = -MAP_SIDE / 2; row <= MAP_SIDE / 2; ++row) {
    for (int column = -MAP_SIDE / 2; column <= MAP_SIDE / 2; ++column) placeTile(column, row);
  }

  for (const Vec2 tile :
       {Vec2{-4, -1}, Vec2{-3.5F, 1.5F}, Vec2{3.5F, -1.5F}, Vec2{-2.5F, -3.8F}, Vec2{1.5F, 4}}) {
    auto* tree = create<Sprite>("sample/tree.png");
    tree->setAnchor(0.5F, 0.08F);
    stand(tree, tile);
  }
  m_table = create<Sprite>("sample/table.png");
  m_table->setName("sprTable");
  m_table->setAnchor(0.5F, 0.2F);
  stand(m_table, {1, -1});

  m_cook = create<Skeleton>("char_f.json", "char.atlas");
  // If the skeleton can't be made, the scene goes on without a cook; the balloon is placed by tile
  // and doesn't need one.
  if (m_cook) {
    m_cook->setName("cook");
    m_cook->setAnimation(0, "stand", true);
    stand(m_cook, {-1, 1});
  }
  m_balloon = readLayout("ccb/sample/balloon.ccbi",
                         Bindings()
                             .member("btnBalloon", m_btnBalloon)
                             .member("sprReady", m_sprReady)
                             .selector("balloonDragged", this, &SampleScene::balloonDragged));
  m_balloon->setAnchor(0.5F, 0);
  m_balloon->setVisible(false);
  // The extra 1000 gives a depth of 1500 here, well over the 692 of the nearest tree. The depth
  // comes from the tile, before the balloon is raised by 125.
  stand(m_balloon, {-1, 1}, 1000);
  m_balloon->setY(m_balloon->y() + 125);
}

void SampleScene::placeTile(int column, int row) {
  // Compared with 0 and not with 1, because the remainder of a negative odd sum is -1.
  const bool odd = (column + row) % 2 != 0;
  // A fixed formula, so the tufts lie in the same places on each run. Tile (3, -1) gives 27 + 5 -
  // 3 = 29, remainder 1, and gets a tuft.
  const bool tuft = (column * column * 3 + row * row * 5 + column * row) % 7 == 1;
  const char* picture = isFloor(column, row) ? (odd ? "sample/floor_dark.png" : "sample/floor.png")
                                             : (tuft ? "sample/grass_tuft.png" : "sample/grass.png");
  auto* tile = create<Sprite>(picture);
  tile->setPosition(tileMiddle({static_cast<float>(column), static_cast<float>(row)}));
  m_map->addChild(tile, 0);
}

// What stands further down covers what stands behind it.
void SampleScene::stand(Node* node, Vec2 tile, int z) {
  node->setPosition(tileMiddle(tile));
  // A lower y gives a higher depth: the tree at y 175 gets 325, the one at y -192.5 gets 692. Both
  // stay above the ground tiles at 0.
  m_map->addChild(node, 500 - static_cast<int>(node->y()) + z);
}

void SampleScene::buildHud() {
  Node* hud = readLayout("ccb/sample/hud.ccbi", Bindings().member("labelServed", m_labelServed));
  // The layout is 720 high and hangs from the top edge: on 1280 x 920 it goes to (100, 200).
  hud->setPosition((size().width - 1080) / 2, size().height - 720);
  addChild(hud, 11);
}

void SampleScene::buildList() {
  auto* tray = create<Tray>("common/tray.png");
  tray->listen({.mode = Touches::Single, .swallows = true});
  tray->setSize({size().width + 20, ROW.height + 30});
  tray->setAnchor(0, 0);
  // The tray sticks out by 10 at each side and 14 at the bottom. It reaches up to 166, and the
  // list lies on it from 4 to 154.
  tray->setPosition(-10, -14);
  addChild(tray, 11);

  auto* list = create<ListView>(this, Size{size().width, ROW.height});
  list->setName("listDishes");
  list->setPosition(0, 4);
  addChild(list, 12);
  list->reload();
}

int SampleScene::cellCount(ListView*) {
  return static_cast<int>(DISHES.size());
}

Size SampleScene::cellSize(ListView*, int) {
  return ROW;
}

ListCell* SampleScene::cellAt(ListView* list, int index) {
  ListCell* cell = list->takeFreeCell();
  if (!cell) cell = create<ListCell>();
  // A reused cell still carries the row of its last use, and the new row would be stacked on it.
  cell->removeAllChildren();

  const Dish& dish = DISHES[static_cast<std::size_t>(index)];
  Weak<Sprite> picture;
  Weak<Label> name;
  Weak<Label> price;
  cell->addChild(
      readLayout("ccb/sample/row.ccbi", Bindings()
                                            .member("sprDish", picture)
                                            .member("labelName", name)
                                            .member("labelPrice", price)
                                            .selector("cookClicked", this, &SampleScene::cookClicked)));
  picture->setPicture(dish.picture);
  name->setText(dish.name);
  price->setText(std::to_string(dish.price) + " gold");
  return cell;
}

// A finger that scrolls the list over a button doesn't press it.
void SampleScene::cookClicked(Object* sender, ButtonEvent event) {
  if (event == ButtonEvent::DragInside) m_rowDragged = true;
  if (event != ButtonEvent::ReleaseInside || std::exchange(m_rowDragged, false)) return;
  // One step up is the row's root, the next is the cell. This holds while the button is a direct
  // child of the root in row.ccbi; nested deeper, the cast would give null.
  const auto* cell = dynamic_cast<ListCell*>(static_cast<Button*>(sender)->parent()->parent());
  addChild(create<NamePopup>(this, cell->index(), DISHES[static_cast<std::size_t>(cell->index())].picture),
           POPUP_Z);
}

void SampleScene::cook(int dish, const std::string& name) {
  m_lastDish = name;
  m_sprReady->setPicture(DISHES[static_cast<std::size_t>(dish)].picture);
  m_balloon->setVisible(true);
  // balloonDragged() switches the button off, so each new dish has to switch it on again.
  m_btnBalloon->setTakesTouches(true);
}

// The dish leaves its balloon with the finger; from then on the scene has the touch.
void SampleScene::balloonDragged(Object*, ButtonEvent event) {
  if (event != ButtonEvent::DragOut) return;
  m_btnBalloon->setTakesTouches(false);
  m_balloon->setVisible(false);
  // The balloon's own sprite stays in place for the next dish; what travels is a new sprite with
  // the same picture.
  m_carried = create<Sprite>(m_sprReady->picture());
  m_carried->setName("sprCarried");
  addChild(m_carried, 100);
}

void SampleScene::touchesMoved(std::span<const Touch> touches) {
  const Touch& touch = touches.front();
  if (m_carried) {
    m_carried->setPosition(touch.position);
  } else {
    // The map follows the first finger by the distance it moved since the last event.
    m_map->setPosition(m_map->position() + touch.position - touch.previous);
  }
}

void SampleScene::touchesEnded(std::span<const Touch> touches) {
  if (!m_carried) return;
  // m_carried is weak, so this reference keeps the sprite alive between leaving the scene and
  // joining the table.
  const Ref<Sprite> dish = m_carried.get();
  dish->removeFromParent();
  // The finger is converted into the table's own space, so the test holds however far the map has
  // been dragged.
  if (!m_table->ownBox().contains(m_table->fromScreen(touches.front().position))) {
    // Dropped beside the table, the dish isn't counted and waits in the balloon for another try.
    m_balloon->setVisible(true);
    m_btnBalloon->setTakesTouches(true);
    return;
  }
  // The table shows one dish at a time, so the former one makes way.
  m_table->removeAllChildren();
  dish->setScale(0.75F);
  dish->setPosition(70, 90);
  m_table->addChild(dish);
  m_labelServed->setText("Served " + std::to_string(++m_served));
}

void SampleScene::keyReleased(int code) {
  if (code == KEY_BACK) host().end();
}

std::map<std::string, std::string> SampleScene::state() const {
  return {{"served", std::to_string(m_served)}, {"dish", m_lastDish}};
}

bool SampleApplication::launched() {
  m_scene = create<SampleScene>();
  host().runScene(m_scene);
  return true;
}

std::map<std::string, std::string> SampleApplication::state() const {
  // Empty before launched() and once the scene is gone, as the weak pointer doesn't keep it alive.
  return m_scene ? m_scene->state() : std::map<std::string, std::string>{};
}

std::vector<std::string> assets() {
  return {BINARY_DIR + "/tests/assets", SOURCE_DIR + "/tests/assets", BINARY_DIR + "/assets",
          SOURCE_DIR + "/assets"};
}

}  // namespace sample
