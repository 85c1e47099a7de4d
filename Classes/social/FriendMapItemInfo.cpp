/*
 * Draws one tile of the street, either a friend's restaurant or the player's own, and handles the
 * taps on it. Each drawing first sets m_friend, then loads its layout anew and fills it. A tap
 * goes by m_friend: none means there is nobody to visit, and otherwise the friend's editMode
 * decides between a visit and the popup that ends the friendship.
 */
#include "social/FriendMapItemInfo.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/Host.h"
#include "shop/ShopInfoManager.h"
#include "social/FriendDelete.h"
#include "social/FriendMap.h"
#include "social/FriendSearch.h"
#include "social/PlayerPicture.h"
#include "social/Visit.h"

using engine::Align;

namespace {

std::string lastLogin(int minutes) {
  constexpr int day = 24 * 60;
  // Whole days only: 1439 minutes give 0 and count as within 24 hours, 1500 give 1 day.
  const int days = minutes / day;
  if (days < 1) return tr("24시간 이내 접속", "Login within 24 hours");
  return tr("{}일전 접속", "Login {} day{s} ago", days);
}

}  // namespace

void FriendMapItemInfo::read(const char* layout) {
  // Tiles are reused, so whatever the last friend left behind has to go before the layout is read.
  removeAllChildren();
  setSize({WIDTH, engine::host().visibleSize().height});
  if (!readBelow(this, layout,
                 engine::Bindings()
                     .selector("visitClicked", this, &FriendMapItemInfo::visitClicked)
                     .selector("searchClicked", this, &FriendMapItemInfo::searchClicked)))
    return;
  engine::layOut(root());
}

// One for each band of grades.
void FriendMapItemInfo::drawHouse(const UserInfo& whose, const char* kind) const {
  // The band picks a letter: band 2 with "btnZip" shows the node "btnZipC". From band 5 on no
  // house is shown.
  const int band = m_kelpmoor->shopInfoManager->getGrade2(whose.bestScore);
  constexpr std::string_view houses = "ABCDE";
  if (band < std::ssize(houses)) node(std::string(kind) + houses[band])->setVisible(true);
}

void FriendMapItemInfo::drawFriendInfo(FriendInfo* whose, const std::string& place) {
  // A tile with a place is for looking at only: without m_friend a tap on it does nothing.
  m_friend = place.empty() ? whose : nullptr;
  read("ccb/social/friendItem.ccbi");
  drawHouse(*whose, "btnZip");
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  // The shop's name is captured by value, so the text can be made again without the friend's
  // record.
  tellAge(label("labelShop"), whose->moment, [shop = whose->getShopName2()](const QtUtil&, int minutes) {
    return shop + "\n" + lastLogin(minutes);
  });
  label("labelNickname")->setText(whose->nickName);
  graphics.drawNumber(NumberType::WHITE, Align::Left, 73, 122, whose->level, node("layerLevel"));
  node("layerPicture")->addChild(engine::create<PlayerPicture>(*whose));

  node("layerHeart")->setVisible(whose->socialActLeft != 0);
  graphics.drawNumber(NumberType::LARGE_WHITE, Align::Center, 0, 0, whose->socialActLeft,
                      node("layerSocialCnt"));
  // Grey tells that the player's acts are used up and this friend is still untouched, even though
  // hearts are left.
  if (!whose->isSocialActAvailable()) graphics.setSprite(sprite("sprHeart"), FriendInfo::GREY_HEART);
  graphics.setSprite(sprite("sprLight"), whose->getTipLamp());
  node("layerDelete")->setVisible(whose->editMode);
  if (!place.empty())
    graphics.drawNumber(NumberType::LARGE_WHITE, Align::Center, 0, 0, place, node("layerPlace"));
}

void FriendMapItemInfo::drawMyInfo(UserInfo& player) {
  m_friend = nullptr;
  read("ccb/social/myItem.ccbi");
  drawHouse(player, "sprZip");
  label("labelNickname")->setText(player.nickName);
  node("layerPicture")->addChild(engine::create<PlayerPicture>(player));
}

void FriendMapItemInfo::visitClicked(engine::Object* sender, engine::ButtonEvent event) {
  // The tap is heard first, even on a tile without a friend.
  if (!m_tap.hear(sender, event) || !m_friend) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The index goes along so that the map can find this tile again when the player returns.
  if (!m_friend->editMode) return Visit::to(m_friend->userId, VisitFrom::FRIEND_MAP, m_friend->index);
  openPopup<FriendDelete>(m_friend, FriendDelete::FRIENDSHIP,
                          engine::Callback<FriendInfo*>(openedPopup<FriendMap>(), &FriendMap::remove));
}

void FriendMapItemInfo::searchClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<FriendSearch>();
}
