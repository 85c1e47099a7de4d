/*
 * Shows what the next level of a vehicle brings and starts its purchase or upgrade. `drawUpgrade`
 * compares the current level with the next, and either may lack a record: without a current one
 * there is nothing to compare with, without a next one the vehicle is complete. `drawChange` draws
 * each such pair around an arrow of the layout. `goldClicked` words the question with the price
 * and passes it to the vehicle, which carries on from there.
 */
#include "delivery/VehicleUpgrade.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "delivery/Courier.h"
#include "delivery/PackedOrder.h"
#include "shop/CatalogueRecords.h"

bool VehicleUpgrade::init(Courier* vehicle) {
  return open("ccb/order/vehicle_upgrade.ccbi", vehicle);
}

bool VehicleUpgrade::open(std::string_view layout, Courier* vehicle, engine::Bindings bindings) {
  m_vehicle = vehicle;
  return read(layout, vehicle, std::move(bindings));
}

void VehicleUpgrade::drawUpgrade() {
  const int level = m_vehicle->upgradeLevel;
  const UpgradeInfo* now = m_vehicle->getLevelInfo(level);
  const UpgradeInfo* next = m_vehicle->getLevelInfo(level + 1);
  const CourierWords& words = m_vehicle->getWords();
  // Level 0 is a purchase, even though a next level exists. After that a next level means an
  // upgrade, and none means complete.
  const Words& title = level == 0 ? words.buy : next ? words.upgrade : words.complete;
  label("labelTitle")->setText(tr(title.korean, title.english, level + 1));

  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The picture and number are those the player would get: at level 2 they show 3, at the top
  // level they stay.
  const int shown = next ? level + 1 : level;
  graphics.setSprite(sprite("sprVehicle"), m_vehicle->getPicture(shown, true));
  drawSp();
  graphics.drawNumber(NumberType::WHITE, engine::Align::Left, 550, 283, shown, node("layerNumber"));

  const auto time = [this](int of) {
    return m_kelpmoor->qtUtil->getRemainTime(static_cast<int>(m_vehicle->getDeliverySeconds(of)));
  };
  // An empty text stands for a level without a record, which tells `drawChange` to leave out the
  // arrow.
  drawChange("sprArrow", now ? time(level) : "", next ? time(level + 1) : "");
  // Vehicles that do not take packed orders have no boxes; the cast gives null for them and the
  // capacity stays hidden.
  const auto* boxes = dynamic_cast<const PackedOrder*>(m_vehicle.get());
  node("layerCapacity")->setVisible(boxes);
  if (!boxes) return;
  const auto room = [boxes](int of) { return std::to_string(boxes->getCapacity(of)); };
  // Whoever has none yet sees how many boxes there will be.
  const std::string first = now ? "" : std::to_string(boxes->getBoxes().size()) + "x";
  drawChange("sprArrow2", now ? room(level) : "", next ? first + room(level + 1) : "");
}

void VehicleUpgrade::drawChange(const char* arrow, const std::string& now, const std::string& next) const {
  constexpr int beside = 25;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int x = static_cast<int>(sprite(arrow)->x());
  const int y = static_cast<int>(sprite(arrow)->y());
  engine::Node* numbers = node("layerNumber");
  const bool changes = !now.empty() && !next.empty();
  node(arrow)->setVisible(changes);
  if (changes) {
    graphics.drawNumber(NumberType::WHITE, engine::Align::Right, x - beside, y, now, numbers);
    graphics.drawNumber(NumberType::WHITE, engine::Align::Left, x + beside, y, next, numbers);
  } else {
    // At most one of the two has text here, so joining them gives the one to show, in the arrow's
    // place.
    graphics.drawNumber(NumberType::WHITE, engine::Align::Center, x, y, now + next, numbers);
  }
}

void VehicleUpgrade::goldClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const CourierWords& words = m_vehicle->getWords();
  const int level = m_vehicle->upgradeLevel;
  const Words& question = level == 0 ? words.buyQuestion : words.upgradeQuestion;
  // The question names a single price, the first entry, so the list must not be empty.
  const int price = m_vehicle->getUpgradePrice().front().count;
  m_vehicle->startUpgrade(tr(question.korean, question.english, price, level + 1), words.saveReason);
}
