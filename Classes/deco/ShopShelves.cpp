/*
 * Builds the tabs of the decoration shop as plain data. A tab holds shelves, and a shelf has a
 * picture, a function that lists its entries and extras such as a mark or a page. The entries are
 * functions too, so a cell is created only when its entry is called. The goods come from the shop
 * catalogue, while counts, discounts and offers come from the player's own state. Marks for new
 * things and offers are worked out when the tabs are built, but the lists are read when a shelf
 * asks for them.
 */
#include "deco/ShopShelves.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "cookbook/CookBookInfoManager.h"
#include "cookbook/FoodInfo.h"
#include "deco/ExpansionCell.h"
#include "deco/FoodTable.h"
#include "deco/FriendRoomCell.h"
#include "deco/GiftCardCell.h"
#include "deco/PackCell.h"
#include "deco/SeasonalRecipeCell.h"
#include "deco/StaffCell.h"
#include "deco/WhaleCell.h"
#include "rules/SeasonalRecipes.h"
#include "setting/PurchaseManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

// Themes are numbered from 1 to this. EVENT_THEME is one higher, so themes() gives it no shelf.
constexpr int THEMES = 16;
constexpr int WHALES = 3;

const ShopInfoManager& catalogue() {
  return *m_kelpmoor->shopInfoManager;
}

Shop* shownFloor() {
  return ownRestaurant()->shown();
}

// "01_02" becomes ui/02DECO/DECO_icon01_02.png.
std::string icon(const std::string& number) {
  return "ui/02DECO/DECO_icon" + number + ".png";
}

// Picture names need the leading zero: 7 becomes "07", while 12 stays "12".
std::string twoDigits(int number) {
  return (number < 10 ? "0" : "") + std::to_string(number);
}

// --- Things ---

DecoEntry entryOf(ItemInfo* item) {
  const DecoKind kind = item->kind;
  // The first match wins, so the order counts: an oven with a special value still gets a
  // StaffCell, not an EventItemCell.
  if (kind == OVEN || kind == CASHIER || kind == SERVER)
    return [item] { return engine::create<StaffCell>(item); };
  if (kind == PET_HOUSE) return [item] { return engine::create<PetCell>(item); };
  // Only doors of floor 0 sell room for friends. Other doors go on to the checks below, like
  // ordinary things.
  if (kind == DOOR && item->floor == 0) return [item] { return engine::create<FriendRoomCell>(item); };
  if (item->values.special != 0) return [item] { return engine::create<EventItemCell>(item); };
  return [item] { return engine::create<ShopItemCell>(item); };
}

// Most things suit both floors, and stand in the first one's list.
int listOf(DecoKind kind) {
  // Ovens, cashiers and group 2 except the fence have a list for each floor. Other kinds are read
  // from list 0, even while the cafe is shown.
  const bool isOwn = kind == OVEN || kind == CASHIER || (kind.group == 2 && kind != FENCE);
  return isOwn ? shownFloor()->number() : 0;
}

// What belongs to the house comes first in its list.
int housesOwn(DecoKind kind) {
  // The number of things to skip at the front of the list. With five floor tiles, entriesOf()
  // shows those at 1 to 4.
  return kind == FLOOR_ACC ? 3 : kind == FLOOR_TILE ? 1 : 0;
}

// Things with a theme are left out here, as entriesOfTheme() lists them on the shelf of their
// theme.
std::vector<DecoEntry> entriesOf(DecoKind kind) {
  std::vector<DecoEntry> entries;
  const auto& items = catalogue().items(listOf(kind), kind);
  // The size is signed here, so a list shorter than the skipped part simply gives no entries.
  for (int i = housesOwn(kind); i < std::ssize(items); ++i)
    if (items[i]->values.theme == 0) entries.push_back(entryOf(items[i]));
  return entries;
}

// The picture's name is copied at once, so the caller may pass a temporary. The entries are read
// later, for the floor that is shown at that moment, whereas isNew is fixed now.
DecoShelf shelfOf(DecoKind kind, const char* picture) {
  return {.picture = icon(picture),
          .entries = [kind] { return entriesOf(kind); },
          .isNew = catalogue().checkNew2(kind, 0)};
}

// --- Kitchen and staff ---

// There can be as many as there are open recipes.
void drawFoodTableCount(engine::Node* button) {
  const UserManager& user = *m_kelpmoor->userManager;
  const Shop& floor = *shownFloor();
  // The cafe counts its own recipes only, the first floor those of the kitchen and the seasons
  // together. With 12 and 3 of them open, 14 tables give a yellow "14/15", and the 15th table
  // turns the number red.
  const int open = floor.number() == 1
                       ? user.getOpenRecipe(CAFE_RECIPES)
                       : user.getOpenRecipe(KITCHEN_RECIPES) + user.getOpenRecipe(SEASONAL_RECIPES);
  const int tables = static_cast<int>(floor.foodTableList.size());
  m_kelpmoor->qtGraphics->drawNumber(tables < open ? NumberType::YELLOW : NumberType::RED,
                                     engine::Align::Center, 53, 20,
                                     std::to_string(tables) + "/" + std::to_string(open), button);
}

// Each entry keeps its own copy of the index, because the loop is long over when the cell is
// created.
std::vector<DecoEntry> whales() {
  std::vector<DecoEntry> entries;
  for (int i = 0; i < WHALES; ++i)
    entries.emplace_back([i] { return engine::create<WhaleCell>(catalogue().getWhaleInfo(i)); });
  return entries;
}

DecoTab kitchen(bool isCafe) {
  DecoTab tab{.caption = tr("주방 / 캐릭터\n청소기 / 판매대", "Kitchen / Character\nCleaner / Takeout Stand"),
              .shelves = {shelfOf(FOOD_TABLE, "01_02"), shelfOf(OVEN, "01_03"), shelfOf(CASHIER, "01_04")},
              .isNew = catalogue().checkNew(0, 0)};
  // The count belongs to the food tables, so their shelf has to stay the first one. Further
  // shelves are added behind it.
  tab.shelves.front().mark = drawFoodTableCount;
  if (isCafe) {
    // The manager is not in the catalogue's lists, so this shelf makes its single entry by itself.
    tab.shelves.push_back({.picture = icon("01_09"), .entries = [] {
                             return std::vector<DecoEntry>{[] { return engine::create<ManagerCell>(); }};
                           }});
  } else {
    tab.shelves.push_back(shelfOf(SERVER, "01_05"));
    tab.shelves.push_back(shelfOf(PET_HOUSE, "01_06"));
    tab.shelves.push_back({.picture = icon("01_07"), .entries = whales});
  }
  tab.shelves.push_back(shelfOf(CLEANER, "01_01"));
  tab.shelves.push_back(shelfOf(TOGO_TABLE, "01_10"));
  return tab;
}

// --- The room, and what lies around it ---

DecoTab room() {
  DecoTab tab{.caption = tr("인테리어", "Interior"), .shelves = {}, .isNew = catalogue().checkNew(1, 0)};
  // One shelf for each category of group 1 from chairs to walls. The category is also the last
  // digit of the picture, so category 4 shows 02_04.
  for (int category = CHAIR.category; category <= WALL.category; ++category)
    tab.shelves.push_back(shelfOf({1, category}, ("02_0" + std::to_string(category)).c_str()));
  return tab;
}

std::vector<DecoEntry> expansions() {
  std::vector<DecoEntry> entries;
  // The entries refer to the catalogue's own steps instead of copying them. The catalogue must
  // therefore keep that list in place as long as the entries are used.
  for (const ExpandInfo& step : catalogue().expansions(shownFloor()->number()))
    entries.emplace_back([&step] { return engine::create<ExpansionCell>(&step); });
  return entries;
}

DecoTab surroundings(bool isCafe) {
  DecoTab tab{.caption = isCafe ? tr("확장 / 펜스\n익스테리어", "Expansion / Fence\nExterior")
                                : tr("확장 / 펜스\n배경 / 소셜", "Expansion / Fence\nScenery / Social"),
              .shelves = {{.picture = icon("03_00"), .entries = expansions}, shelfOf(FENCE, "03_01")},
              .isNew = catalogue().checkNew(2, 0)};
  // Both floors sell backgrounds and doors, but with different pictures. Outer walls and what
  // hangs on them are for the cafe only, the social oven for the first floor only.
  if (isCafe) {
    tab.shelves.push_back(shelfOf(BACKGROUND, "03_06"));
    tab.shelves.push_back(shelfOf(DOOR, "03_07"));
    tab.shelves.push_back(shelfOf(OUTER_WALL, "02_06"));
    tab.shelves.push_back(shelfOf(OUTER_WALL_ACC, "03_05"));
  } else {
    tab.shelves.push_back(shelfOf(BACKGROUND, "03_02"));
    tab.shelves.push_back(shelfOf(DOOR, "03_03"));
    tab.shelves.push_back(shelfOf(SOCIAL_OVEN, "03_04"));
  }
  return tab;
}

// --- Currencies ---

template <class Packs, class ToPack>
DecoShelf packs(const char* picture, const Packs& list, ToPack toPack) {
  // The list is held by reference and must outlive the shelf. Each pack is converted when the
  // shelf is listed, and its entry then owns the result, so a cell can be created later without
  // the list.
  return {.picture = icon(picture), .entries = [&list, toPack] {
            std::vector<DecoEntry> entries;
            for (const auto& pack : list)
              entries.emplace_back([pack = toPack(pack)] { return engine::create<PackCell>(pack); });
            return entries;
          }};
}

// The values go by position: the good, its amount, the bonus, the id, the prices and the way to
// buy. There are two prices, and the last function gets the one that was chosen. Its flag is true
// for Viroru, so false means that diamonds are paid.
Pack ofGold(const engine::Ref<Gold>& pack) {
  return {rules::GOLD,
          pack->gold,
          pack->bonus,
          pack->id,
          {{rules::VIRORU, pack->cash}, {rules::DIAMOND, pack->diamond}},
          [pack](const rules::Amount& price) {
            return m_kelpmoor->userManager->buyGold(pack, price.good == rules::VIRORU);
          }};
}

// Works like ofGold(), with the same two prices and the same flag, but buys lottery tickets.
Pack ofTickets(const engine::Ref<GachaInfo>& pack) {
  return {rules::LOTTERY_TICKET,
          pack->gacha,
          pack->bonus,
          pack->id,
          {{rules::VIRORU, pack->cash}, {rules::DIAMOND, pack->diamond}},
          [pack](const rules::Amount& price) {
            return m_kelpmoor->userManager->buyGacha(pack, price.good == rules::VIRORU);
          }};
}

// Paid with gift cards only. The server call takes one total, so the bonus is added beforehand:
// 100 with a bonus of 20 is sent as 120. The sum is copied into the function, which then no longer
// needs the pack.
Pack ofViroru(const CashPack& pack) {
  return {rules::VIRORU,
          pack.cash,
          pack.bonus,
          pack.id,
          {{rules::GIFT_CARD, pack.giftCard}},
          [content = pack.cash + pack.bonus](const rules::Amount& price) {
            return m_kelpmoor->userManager->buyWithGiftCard(price.count, content, 0, 0, 0, 0);
          }};
}

// Like ofViroru(), but the total goes into the fourth argument, the one for diamonds. Mixing up
// the positions would credit another good. The id is raised by one, so a pack with id 0 is shown
// with id 1.
Pack ofDiamonds(const DiamondPack& pack) {
  return {rules::DIAMOND,
          pack.diamond,
          pack.bonus,
          pack.id + 1,
          {{rules::GIFT_CARD, pack.giftCard}},
          [content = pack.diamond + pack.bonus](const rules::Amount& price) {
            return m_kelpmoor->userManager->buyWithGiftCard(price.count, 0, 0, content, 0, 0);
          }};
}

// Only what the phone's store has.
std::vector<DecoEntry> giftCards() {
  std::vector<DecoEntry> entries;
  // The store is asked anew each time the shelf is listed. A pack without a product there is
  // skipped, and the order of the others stays as in the catalogue.
  for (const GiftCardPack& pack : catalogue().giftCardPacks())
    if (m_kelpmoor->purchaseManager->getIAPProduct(pack.id))
      entries.emplace_back([&pack] { return engine::create<GiftCardCell>(pack); });
  return entries;
}

DecoTab currencies() {
  UserManager& user = *m_kelpmoor->userManager;
  // The event goes before the VIP bonus, so only "x2" is shown while it runs. Otherwise level 3
  // gives "+30%", and level 0 leaves the offer empty.
  const int vip = player().getVipLevel();
  return {.caption = tr("가리비 / 골드\n뽑기 / 상품권 / 보석", "Viroru / Gold\nLottery / Gift Card\nDiamond"),
          .shelves = {packs("04_00", catalogue().cashPacks(), ofViroru),
                      packs("04_01", catalogue().goldPacks(), ofGold),
                      packs("04_02", catalogue().gachaPacks(), ofTickets),
                      {.picture = icon("04_03"), .entries = giftCards},
                      packs("04_04", catalogue().diamondPacks(), ofDiamonds)},
          .offer = user.checkGiftCard2xEvent() ? "x2"
                   : vip > 0                   ? "+" + std::to_string(10 * vip) + "%"
                                               : ""};
}

// --- Themes, the latest first ---

DecoTab themes() {
  // The places in the list where the pages begin. Places 0 to 5 hold themes 16 to 11, places 6 to
  // 10 hold themes 10 to 6, and the rest hold 5 to 1. A higher THEMES pushes older themes towards
  // the last page, so these bounds need another look then.
  constexpr int firstOfPage[] = {0, 6, 11};
  // This discount is written on the tab itself, 20 as "-20%". The discounts of single themes are
  // marked on their shelves below.
  const int sale = m_kelpmoor->userManager->getDiscount();
  DecoTab tab{.caption = tr("테마", "Theme"),
              .shelves = {},
              .isNew = catalogue().checkNewTheme(),
              .offer = sale > 0 ? "-" + std::to_string(sale) + "%" : ""};
  for (int i = 0; i < THEMES; ++i) {
    const int theme = THEMES - i;
    // The index is the theme's number, not its place, so the array needs THEMES + 1 elements. The
    // mark keeps a copy of the value from when the tabs were built.
    const int discount = player().itemDiscount[theme];
    tab.shelves.push_back({.picture = icon("05_" + twoDigits(theme)),
                           .entries = [theme] { return entriesOfTheme(theme); },
                           .isNew = catalogue().checkNewTheme(theme),
                           .mark =
                               [discount](engine::Node* button) {
                                 if (discount < 1) return;
                                 m_kelpmoor->qtGraphics->drawNumber(
                                     NumberType::RED, engine::Align::Center, 53, 16,
                                     "-" + std::to_string(discount) + "%", button);
                               },
                           .page = i < firstOfPage[1]   ? 0
                                   : i < firstOfPage[2] ? 1
                                                        : 2});
  }
  return tab;
}

// --- Recipes of the seasons: this month's first ---

std::vector<DecoEntry> recipesOf(int set) {
  std::vector<DecoEntry> entries;
  for (int place = 0; place < rules::RECIPES_OF_SET; ++place) {
    // The set is added to the first seasonal category, and the place picks the recipe within it.
    FoodInfo* recipe =
        m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(FIRST_SEASONAL_CATEGORY + set, place, 0);
    // A place without a recipe is passed over, and the places after it are still listed.
    if (recipe) entries.emplace_back([recipe] { return engine::create<SeasonalRecipeCell>(recipe); });
  }
  return entries;
}

DecoTab recipes() {
  // Places 0 to 5 go on the first page, 6 to 11 on the next.
  constexpr int onPage = 6;
  DecoTab tab{.caption = tr("이벤트 레시피", "Event Recipe"), .shelves = {}};
  for (int i = 0; i < rules::SEASONAL_SETS; ++i) {
    // Months count from 1, so one is taken off before the remainder and added again after it. With
    // twelve sets and the player in month 11, the shelves run 11, 12, 1, 2 and so on.
    const int month = (player().month - 1 + i) % rules::SEASONAL_SETS + 1;
    // Where the month stands in SEASONAL_MONTHS is the number of its set. Every month from 1 to
    // SEASONAL_SETS has to be there, otherwise the set would lie past the last one.
    const auto* found = std::ranges::find(rules::SEASONAL_MONTHS, month);
    tab.shelves.push_back(
        {.picture = icon("06_" + twoDigits(month)),
         .entries =
             [set = static_cast<int>(found - std::begin(rules::SEASONAL_MONTHS))] { return recipesOf(set); },
         .page = i / onPage});
  }
  return tab;
}

}  // namespace

std::vector<DecoEntry> entriesOfTheme(int theme) {
  std::vector<DecoEntry> entries;
  // Searches all groups of list 0, whichever floor is shown, and stops before the category of
  // TOGO_TABLE. Nothing is skipped at the front of a list, unlike in entriesOf().
  for (int group = 0; group < DECO_GROUPS; ++group) {
    for (int category = 0; category < TOGO_TABLE.category; ++category) {
      for (const auto& item : catalogue().items(0, {group, category}))
        if (item->values.theme == theme) entries.push_back(entryOf(item));
    }
  }
  return entries;
}

std::vector<DecoTab> shopTabs() {
  // Asked once, so that the kitchen and the surroundings agree on the floor. When the other floor
  // is shown, the tabs have to be built again.
  const bool isCafe = shownFloor()->number() == 1;
  return {kitchen(isCafe), room(), surroundings(isCafe), currencies(), themes(), recipes()};
}
