/*
 * Opens the album in a shop, leafs through it and compares the first dish in sight with the
 * cookbook. Pages are turned by moving the list, chapters by tapping their buttons. The place
 * where reading stopped is kept with the restaurant, so it outlasts the closed popup.
 */
#include "cookbook/Album.h"

#include "cookbook/CookBookInfoManager.h"
#include "tests/game/GameFixture.h"

namespace {

class AlbumTest : public GameTest {
 protected:
  AlbumTest() { openShop(); }

  void open() {
    openPopup<Album>();
    step(2);
  }
  void leafTo(int page) {
    // A page is 534 wide and the list moves left to show later ones, so page 9 needs the offset
    // -4806; `page` divides it back.
    pages().setOffset({-534.0F * static_cast<float>(page), 0});
    step();
  }
  engine::ListView& pages() {
    return dynamic_cast<engine::ListView&>(*find("layerList")->children().front());
  }
  // The first one in sight.
  std::string page() {
    const int first = static_cast<int>(-pages().offset().x / 534);
    const engine::Node* name = engine::namedNode(pages().cellInSight(first)->children().front(), "labelName");
    return dynamic_cast<const engine::Label&>(*name).text();
  }
  const std::string& dish(int category, int id, int floor = 0) {
    return game->userManager->cookBookInfoManager->getFoodInfoById(category, id, floor)->getName();
  }
};

TEST_F(AlbumTest, EachChapterOpensAtThePageThatWasReadLast) {
  open();
  EXPECT_EQ(page(), dish(0, 0));
  leafTo(31);
  tap("btnCategory2");
  leafTo(9);
  tap("btnCategory3");
  tap("btnCategory2");
  EXPECT_EQ(page(), dish(1, 1, 1));
  tap("btnClose");
  EXPECT_FALSE(openedPopup<Album>());
  open();
  EXPECT_EQ(page(), dish(1, 1, 1));
  tap("btnCategory1");
  EXPECT_EQ(page(), dish(3, 1));
}

TEST_F(AlbumTest, TheSeasonsBeginWithThisMonth) {
  struct {
    int month, now, next;  // categories
  } const months[] = {{1, 15, 12}, {8, 22, 13}, {12, 14, 15}};
  for (const auto& [month, now, next] : months) {
    game->userManager->userInfo->month = month;
    game->myShop->restaurant->albumPlace.tab = SEASONAL_RECIPES;
    // Forgets where the round before left off, or the album would open there. The next season
    // begins five pages on, and category 15 is followed by 12 again.
    game->myShop->restaurant->albumPlace.offsets = {};
    open();
    EXPECT_EQ(page(), dish(now, 0)) << month;
    leafTo(5);
    EXPECT_EQ(page(), dish(next, 0)) << month;
    tap("btnClose");
  }
}

}  // namespace
