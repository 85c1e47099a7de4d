/*
 * Shows what the helper brings and hands it over on closing. init asks for the counts, their
 * answer lets createItem turn them into m_items, and those go back to the server. Only its second
 * answer grants them and builds the list. The order matters: m_items has to be complete before it
 * is sent, and the same entries are then shown and handed over.
 */
#include "character/helper/SocialHelperItemPopup.h"

#include "Kelpmoor.h"
#include "character/helper/SocialHelper.h"
#include "character/helper/SocialHelperItem.h"
#include "character/helper/SocialHelperManager.h"
#include "common/Text.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "shop/ShopInfoManager.h"
#include "user/UserInfo.h"

namespace {

SocialHelperManager& server() {
  return *m_kelpmoor->socialHelperManager;
}

}  // namespace

bool SocialHelperItemPopup::init(SocialHelper* helper) {
  m_helper = helper;
  if (!read("ccb/character_new/social_helper_item_popup.ccbi", scrollBindings())) return false;
  helper->drawPortrait(node("layerHelper"));
  askServer(server().helperGetItem(), this, &SocialHelperItemPopup::onCompleteHelperGetItem);
  return true;
}

void SocialHelperItemPopup::closeClicked() {
  // Closed before the second answer, the popup hands over an empty list, so the player gets
  // nothing that the server hasn't confirmed.
  m_helper->getItem(m_isGranted ? m_items : std::vector<Reward>());
  close();
}

void SocialHelperItemPopup::onCompleteHelperGetItem() {
  label("labelFriend")
      ->setText(tr("방문:{}  팁:{}  청소:{}", "visiting:{}  tip:{}  cleaning:{}", player().helperCnt,
                   server().tipCnt, server().treasureCnt));
  createItem();
}

// --- What it is ---

int SocialHelperItemPopup::drawParts(rules::Good part, int count) {
  int unneeded = 0;
  // Every part is drawn for itself and gets its own entry: of 5 draws with 2 that answer NOTHING,
  // 3 entries are added and 2 is returned.
  for (int i = 0; i < count; ++i) {
    if (const rules::Good drawn = drawPart(part); drawn != rules::NOTHING) {
      m_items.push_back({.good = drawn});
    } else {
      ++unneeded;
    }
  }
  return unneeded;
}

// In place of a part that nobody needs there is one viroru.
void SocialHelperItemPopup::createItem() {
  const SocialHelperManager& brought = server();
  const int unneeded =
      drawParts(rules::BOAT_PART, brought.boatItemCnt) + drawParts(rules::RECIPE_PIECE, brought.couponCnt);
  const auto add = [this](rules::Good good, int count) {
    if (count > 0) m_items.push_back({.good = good, .count = count});
  };
  // The row shows both together, but helperSendItem is told only of the unneeded ones: with cash 2
  // and 3 unneeded parts the player sees 5 and the request says 3.
  add(rules::VIRORU, brought.cash + unneeded);
  add(rules::GOLD, brought.gold + brought.cashierGold);
  add(rules::LOTTERY_TICKET, brought.gacha);
  for (int i = 0; i < brought.foodstuffCnt; ++i) {
    FoodDecoItemInfo* dish = m_kelpmoor->shopInfoManager->getRandomFoodDecoInfo();
    if (!dish) break;
    // The reference into m_items is used at once, since the next emplace_back may move the
    // entries. This also comes before helperSendItem, which writes the state of the storage into
    // its request.
    store(m_items.emplace_back(Reward{.good = rules::SIDE_DISH, .sideDish = dish}));
  }
  add(rules::SOCIAL_EXP, brought.socialExp);
  askServer(server().helperSendItem(unneeded, m_items), this,
            &SocialHelperItemPopup::onCompleteHelperSendItem);
}

void SocialHelperItemPopup::onCompleteHelperSendItem() {
  m_isGranted = true;
  node("labelNoItem")->setVisible(m_items.empty());
  if (m_items.empty()) return;
  addList();
  reloadList({});
}

// --- The list ---

int SocialHelperItemPopup::cellCount(engine::ListView*) {
  return static_cast<int>(m_items.size());
}

engine::Size SocialHelperItemPopup::cellSize(engine::ListView*, int) {
  return SocialHelperItem::SIZE;
}

engine::ListCell* SocialHelperItemPopup::cellAt(engine::ListView* list, int index) {
  auto* cell = static_cast<SocialHelperItem*>(list->takeFreeCell());
  // A new cell is made only when none is free. The cast above holds because this list gets no
  // other kind of cell.
  if (!cell) cell = engine::make<SocialHelperItem>();
  cell->drawItemInfo(m_items[index]);
  return cell;
}
