/*
 * Changes the order, rotation or size of one side dish on the plate, with buttons or a knob.
 * Rotation and size share a scale of steps from -20 to 20: step() works it out from the dish, and
 * setStep() writes it back. No step is stored, so the dish stays the one source for knob and
 * buttons. Each change redraws the controls and then calls m_changed.
 */
#include "fooddeco/PlateControls.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "common/QtUtil.h"

namespace {

constexpr int STEPS = 20;  // to each side
// Twenty steps of 9 make 180 degrees, so both ends of the slider are the same half turn.
constexpr int DEGREES = 9;
// Twenty steps up reach a scale of 2, and twenty of the smaller ones down reach 0.5.
constexpr float LARGER = 0.05F;
constexpr float SMALLER = 0.025F;

// The knob's way in the layout.
constexpr int MIDDLE = 370;
constexpr int STEP_HEIGHT = 6;
constexpr int TOP = MIDDLE + STEPS * STEP_HEIGHT;
constexpr int BOTTOM = MIDDLE - STEPS * STEP_HEIGHT;

constexpr float HELD_SCALE = 1.1F;

}  // namespace

bool PlateControls::init(FoodInfo* plate, engine::Callback<> changed) {
  Layer::init();
  m_plate = plate;
  m_changed = changed;
  // Turning and sizing are bound to the same two handlers, as m_mode decides what a step means.
  if (!readBelow(this, "ccb/cooking/decofood_control.ccbi",
                 engine::Bindings()
                     .selector("layerTopClicked", this, &PlateControls::layerTopClicked)
                     .selector("layerUpClicked", this, &PlateControls::layerUpClicked)
                     .selector("layerDownClicked", this, &PlateControls::layerDownClicked)
                     .selector("layerBottomClicked", this, &PlateControls::layerBottomClicked)
                     .selector("rotateLeftClicked", this, &PlateControls::downClicked)
                     .selector("rotateRightClicked", this, &PlateControls::upClicked)
                     .selector("scaleUpClicked", this, &PlateControls::upClicked)
                     .selector("scaleDownClicked", this, &PlateControls::downClicked)))
    return false;
  setSize(root()->size());
  hide();
  listen({engine::Touches::Single, true, 0});
  return true;
}

void PlateControls::show(FoodDecoItemInfo* dish, Mode mode) {
  m_dish = dish;
  m_mode = mode;
  setVisible(true);
  drawController();
}

void PlateControls::hide() {
  m_dish = nullptr;
  setVisible(false);
}

void PlateControls::drawController() const {
  node("layerLayer")->setVisible(m_mode == ORDER);
  node("layerRotation")->setVisible(m_mode == ROTATION);
  node("layerScale")->setVisible(m_mode == SIZE);
  node("sprCtrl")->setVisible(m_mode != ORDER);
  // Returns before step() is needed, since the order has no place on the slider.
  if (m_mode == ORDER) {
    for (const char* higher : {"btnLayerTop", "btnLayerUp"}) button(higher)->setEnabled(index() < last());
    for (const char* lower : {"btnLayerDown", "btnLayerBottom"}) button(lower)->setEnabled(index() > 0);
    return;
  }
  // Step 5 puts the knob at 370 + 30 = 400.
  node("sprCtrl")->setY(static_cast<float>(MIDDLE + step() * STEP_HEIGHT));
  for (const char* up : {"btnRotateRight", "btnScaleUp"}) button(up)->setEnabled(step() < STEPS);
  for (const char* down : {"btnRotateLeft", "btnScaleDown"}) button(down)->setEnabled(step() > -STEPS);
}

// --- Its place ---

int PlateControls::index() const {
  const auto& dishes = m_plate->sideDishes;
  return static_cast<int>(std::ranges::find(dishes, m_dish) - dishes.begin());
}

void PlateControls::moveTo(int index) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  auto& dishes = m_plate->sideDishes;
  std::erase(dishes, m_dish);
  // The index counts without the dish, which was just erased: of four dishes three are left, and
  // index 3 puts it at the end.
  dishes.insert(dishes.begin() + index, m_dish);
  drawController();
  m_changed();
}

// --- The slider ---

int PlateControls::step() const {
  if (m_mode == ROTATION) {
    constexpr int half = STEPS * DEGREES;
    // 180 degrees fits both ends, so m_turnedRight tells which one the knob is at; without it the
    // knob would jump across.
    if (m_dish->rotation == half) return m_turnedRight ? STEPS : -STEPS;
    // Angles past the half turn count to the left: 270 becomes -90 and so step -10.
    return (m_dish->rotation < half ? m_dish->rotation : m_dish->rotation - 2 * half) / DEGREES;
  }
  const float more = m_dish->scale - 1;
  // Rounds because the scale is a float: 1.25 gives step 5 and 0.75 gives step -10.
  return static_cast<int>(std::lround(more / (more > 0 ? LARGER : SMALLER)));
}

void PlateControls::setStep(int step) {
  if (m_mode == ROTATION) {
    constexpr int all = 2 * STEPS * DEGREES;
    // Adding a full turn keeps the angle from 0 to 359: step -10 gives -90 + 360 = 270, and step 0
    // gives 360 % 360 = 0.
    m_dish->rotation = (step * DEGREES + all) % all;
    m_turnedRight = step == STEPS;
  } else {
    m_dish->scale = 1 + static_cast<float>(step) * (step > 0 ? LARGER : SMALLER);
  }
  drawController();
  m_changed();
}

void PlateControls::go(int steps) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  setStep(std::clamp(step() + steps, -STEPS, STEPS));
}

bool PlateControls::wouldClaim(engine::Vec2 screen) const {
  const engine::Node* knob = node("sprCtrl");
  // The knob is hidden while the order is changed, so it claims no touches then.
  return knob->isShown() && knob->covers(screen);
}

bool PlateControls::touchBegan(const engine::Touch& touch) {
  if (!wouldClaim(touch.position)) return false;
  node("sprCtrl")->setScale(HELD_SCALE);
  return true;
}

void PlateControls::touchMoved(const engine::Touch& touch) {
  const int y = std::clamp(static_cast<int>(root()->fromScreen(touch.position).y), BOTTOM, TOP);
  // Counts down from TOP, so the division never gets a negative number: y 400 gives 20 - 90 / 6 =
  // 5, and BOTTOM gives 20 - 40 = -20.
  setStep(STEPS - (TOP - y) / STEP_HEIGHT);
}

void PlateControls::touchLost() {
  node("sprCtrl")->setScale(1);
}
