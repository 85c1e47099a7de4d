/*
 * Lists the skins that are sold for one station or pet house, and lets the player buy them and put
 * them on. Each cell calls back into the shop, which remembers the skin in question, asks the
 * server, and on success updates the skin record or the thing before it refreshes all cells.
 * Ownership is read from the challenge manager's record, while what is worn is read from the thing
 * itself.
 */
#include "challenge/SkinShop.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "challenge/SkinItem.h"
#include "common/Text.h"
#include "deco/ItemInfo.h"
#include "network/Request.h"
#include "rules/Skins.h"
#include "user/Payment.h"

namespace {

struct Name {
  const char* korean;
  const char* english;
};
struct Names {
  Name thing;
  // The stations below fill in only two names, so their last entry holds null pointers and must
  // not be passed to tr.
  Name skins[rules::THING_SKINS + 1];  // the last one isn't sold: a season may bring it to a pet house
};

// By their ids.
constexpr Names STATIONS[] = {
    {{"한식 아궁이", "Korean Kitchen Furnace"}, {{"아궁이", "Furnace"}, {"멋진 아궁이", "Cool Furnace"}}},
    {{"일식 도마", "Japanese Cutting Board"},
     {{"도마", "Cutting Board"}, {"멋진 도마", "Cool Cutting Board"}}},
    {{"중식 조리 도구", "Chinese Stove"}, {{"만두 찜통", "Bamboo Steamer"}, {"중식 버너", "Chinese Stove"}}},
    {{"바비큐 그릴", "Barbecue Grill"},
     {{"바비큐 그릴", "Barbecue Grill"}, {"멋진 바비큐 그릴", "Cool Barbecue Grill"}}},
    {{"오븐", "Oven"}, {{"오븐", "Oven"}, {"굴뚝 오븐", "Chimney Oven"}}},
    {{"이태리 버너", "Italian Burner"},
     {{"이태리 버너", "Italian Burner"}, {"멋진 이태리 버너", "Cool Italian Burner"}}},
    {{"카레 조리대", "Curry Plate"},
     {{"카레 조리대", "Curry Plate"}, {"멋진 카레 조리대", "Cool Curry Plate"}}},
    {{"반쎄오 조리대", "Bánh Xèo Plate"},
     {{"반쎄오 조리대", "Bánh Xèo Plate"}, {"멋진 반쎄오 조리대", "Cool Bánh Xèo Plate"}}},
    {{"돛단배 조리대", "Kelpmoor Sailer"},
     {{"돛단배 조리대", "Kelpmoor Sailer"}, {"멋진 돛단배 조리대", "Cool Kelpmoor Sailer"}}},
};
// The position in the table is the house's id, so the order of the rows must not change.
constexpr Names PET_HOUSES[] = {
    {{"왈왈이 집", "Bow-wow Kennel"},
     {{"왈왈이 집", "Bow-wow Kennel"},
      {"멋진 왈왈이 집", "Cool Bow-wow Kennel"},
      {"가을 왈왈이 집", "Fall Bow-wow Kennel"}}},
    {{"냐옹이 집", "Meow Kennel"},
     {{"냐옹이 집", "Meow Kennel"},
      {"멋진 냐옹이 집", "Cool Meow Kennel"},
      {"가을 냐옹이 집", "Fall Meow Kennel"}}},
    {{"토끼 집", "Bunny Kennel"},
     {{"토끼 집", "Bunny Kennel"},
      {"멋진 토끼 집", "Cool Bunny Kennel"},
      {"가을 토끼 집", "Fall Bunny Kennel"}}},
};

// The id is used as an index without a check, so a new station or pet house needs a row here
// first. An OVEN with id 1 gives the Japanese Cutting Board; any other kind with id 1 gives the
// Meow Kennel.
const Names& namesOf(const ItemInfo& thing) {
  return thing.kind == OVEN ? STATIONS[thing.itemId] : PET_HOUSES[thing.itemId];
}

ChallengeManager& skins() {
  return *m_kelpmoor->challengeManager;
}

}  // namespace

// Both are defined here because the header only declares SkinItem, and the list of references to
// it needs the full type to be built and destroyed.
SkinShop::SkinShop() = default;

SkinShop::~SkinShop() = default;

bool SkinShop::init(ItemInfo* thing) {
  m_thing = thing;
  if (!read("ccb/challenge/skinShop.ccbi", scrollBindings())) return false;
  const Name& name = namesOf(*thing).thing;
  label("labelTitle")->setText(tr("{} 변경", "{} Change", tr(name.korean, name.english)));
  // Skins beyond those for sale get no cell. The cells have to be there before the list is added,
  // as cellCount and cellAt answer from m_items.
  for (int skin = 0; skin < rules::THING_SKINS; ++skin)
    m_items.emplace_back(engine::create<SkinItem>(this, skin));
  addList();
  reloadList({});
  return true;
}

int SkinShop::category() const {
  return m_thing->kind == OVEN ? SKIN_STATION : SKIN_PET_HOUSE;
}

SkinInfo* SkinShop::record() const {
  return skins().getSkinInfo(category(), m_thing->itemId);
}

bool SkinShop::owns(int skin) const {
  const SkinInfo* owned = record();
  // The thing's own look is owned even without a record, which is the case until the first other
  // skin is added.
  return skin == 0 || (owned && owned->owns(skin));
}

std::string SkinShop::nameOf(int skin) const {
  const Name& name = namesOf(*m_thing).skins[skin];
  return tr(name.korean, name.english);
}

// --- The list ---

int SkinShop::cellCount(engine::ListView*) {
  return static_cast<int>(m_items.size());
}

engine::Size SkinShop::cellSize(engine::ListView*, int) {
  return DecoCell::SIZE;
}

engine::ListCell* SkinShop::cellAt(engine::ListView*, int index) {
  return m_items[index];
}

void SkinShop::refreshList() const {
  for (const auto& item : m_items) item->refreshItem();
}

// --- What the player wants ---

void SkinShop::setSkin(int skin) {
  // The completion handler takes no arguments, so the skin is kept here until the answer comes.
  m_asked = skin;
  askServer(skins().skinChange(category(), m_thing->itemId, skin), this, &SkinShop::setSkinCompleted);
}

void SkinShop::setSkinCompleted() {
  // Without a record there is nothing to update.
  if (SkinInfo* worn = record()) worn->skinId = m_asked;
  // Must come before the refresh, since the cells compare their skin with the one on the thing to
  // place the check mark.
  m_thing->changeSkin(m_asked);
  refreshList();
}

void SkinShop::buySkin(int skin) {
  m_asked = skin;
  const rules::Amount& price = rules::THING_SKIN.price;
  buy({.price = {price},
       .question = tr("{}{을} {} 보석에 구매하시겠어요?", "Do you want to buy {} with {} Diamond{s}?",
                      nameOf(skin), price.count),
       .request = [this, skin] { return skins().buySkin(category(), m_thing->itemId, skin); }},
      this, &SkinShop::buySkinCompleted);
}

void SkinShop::buySkinCompleted() {
  // The bought skin is owned but not worn: it takes another tap on the cell to put it on.
  skins().addSkin(category(), m_thing->itemId, m_asked);
  refreshList();
}
