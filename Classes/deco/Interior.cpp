#include "deco/Interior.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "deco/DecoUpgrade.h"
#include "deco/OwnedItemCell.h"
#include "deco/ThingShelves.h"
#include "shop/InteriorManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"

namespace {

class InteriorCell : public OwnedItemCell {
 public:
  bool init(const InteriorInfo& placed) {
    m_count = placed.cnt;
    return OwnedItemCell::init(itemOf(placed), m_count > 1 ? m_count : 0);
  }

 protected:
  void drawFacts() override {
    OwnedItemCell::drawFacts();
    drawTheme();
  }
  void onButtonClicked() override {
    if (m_kelpmoor->m_bVisiting) return;
    m_kelpmoor->qtUtil->playEffect("pop_out");
    openPopup<DecoUpgrade>(&item(), m_count);
  }

 private:
  int m_count = 0;
};

std::vector<DecoEntry> entriesOf(DecoKind kind) {
  const engine::Ref<InteriorManager> counts = engine::make<InteriorManager>(shownRestaurant()->shown());
  std::vector<DecoEntry> entries;
  for (int i = 0; i < counts->getCnt(kind); ++i)
    entries.emplace_back(
        [counts, kind, i] { return engine::create<InteriorCell>(*counts->getInteriorInfo(kind, i)); });
  return entries;
}

}  // namespace

bool Interior::init() {
  return openAt(&Shop::interiorPlace, ThingShelves{.entries = entriesOf, .hasScenery = false}.tabs());
}
