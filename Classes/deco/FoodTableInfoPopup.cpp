#include "deco/FoodTableInfoPopup.h"

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "deco/FoodTable.h"
#include "engine/node/Label.h"
#include "shop/MyShop.h"

namespace {

constexpr NumberType STYLE = 0;

}  // namespace

bool FoodTableInfoPopup::init(FoodTable* table) {
  QtLayer::init();
  setName("foodTableInfoPopup");
  m_table = table;
  const FoodInfo* dish = table->food;
  engine::Weak<engine::Layer> layerItem;
  engine::Weak<engine::Label> labelName, labelMove, labelSellFirst, labelRemove;
  engine::Bindings bindings;
  bindings.member("layerItem", layerItem)
      .member("layerCnt", m_layerCnt)
      .member("labelName", labelName)
      .member("labelMove", labelMove)
      .member("labelSellFirst", labelSellFirst)
      .member("labelRemove", labelRemove)
      .selector("moveClicked", this, &FoodTableInfoPopup::moveClicked)
      .selector("sellFirstClicked", this, &FoodTableInfoPopup::sellFirstClicked)
      .selector("removeClicked", this, &FoodTableInfoPopup::removeClicked);
  if (!dish || !readBubble("ccb/effect/smallInfoPopup2.ccbi", bindings, *table)) return false;

  if (labelName) labelName->setText(dish->getName());
  setText(labelMove, "이동", "Move");
  setText(labelSellFirst, table->sellFirst ? "먼저 팔기\n취소" : "먼저 팔기",
          table->sellFirst ? "Cancel\nSell first" : "Sell first");
  setText(labelRemove, "버리기", "Throw\naway");
  if (layerItem) {
    dish->drawSmallFood(-100, 6, layerItem, true);
    m_kelpmoor->qtGraphics->drawNumber(STYLE, engine::Align::Right, 117, 5,
                                       dish->getPrice(m_kelpmoor->m_bVisiting), layerItem);
  }
  drawCnt();
  return true;
}

void FoodTableInfoPopup::process() {
  if (m_table->food) {
    drawCnt();
  } else {
    close();
  }
}

void FoodTableInfoPopup::drawCnt() {
  if (!m_layerCnt || m_portions == m_table->food->quantity) return;
  m_portions = m_table->food->quantity;
  m_layerCnt->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(STYLE, engine::Align::Center, -96, 3, m_table->getFilling(), m_layerCnt,
                                     0.9F);
}

// --- The buttons ---

void FoodTableInfoPopup::moveClicked(engine::Object*, engine::ButtonEvent) {
  close();
  m_kelpmoor->myShop->openFoodMoveFromFoodTable(m_table);
}

void FoodTableInfoPopup::sellFirstClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const bool isFirst = m_table->sellFirst;
  for (const auto& table : m_kelpmoor->myShop->getShop()->foodTableList) table->setSellFirst(false);
  m_table->setSellFirst(!isFirst);
  close();
}

// The question may outlive the popup and the dish, so it is the table that hears the answer.
void FoodTableInfoPopup::removeClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->showAlert(
      m_kelpmoor->myShop, POPUP_YES_NO,
      tr("요리를 버리시겠어요?", "Do you really want to throw away the food?"),
      engine::make<AlertAnswer>(engine::Callback<>(m_table.get(), &FoodTable::throwFoodAway)));
}
