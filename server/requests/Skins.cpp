/*
 * Sells skins, lets the player wear them and gives them away as prizes. A request's numbers pass
 * through requested(), which builds a Skins object around the player's decoded "skinInfo"; its
 * methods change that document and write it back as a whole. Buying pays and then goes through
 * own(), the same way that giveSkin takes without a payment.
 */
#include "server/requests/Skins.h"

#include <iterator>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Skins.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/requests/Premises.h"

namespace server {
namespace {

constexpr std::int64_t STORE = 2;  // the ingredient store; chefs' ovens and pet houses come before it
// The number of items by category, counted from 0: category 0 has items 0 to 8, and the store has
// item 0 alone.
constexpr std::int64_t THINGS[] = {9, 3, 1};  // that can have skins, by category

// Skin 0 has no price, because everybody has it. For the store the number is an index into
// STORE_SKINS, so it must stay below that table's size; the other things share one price.
const rules::SkinPrice& priceOf(std::int64_t category, std::int64_t skin) {
  if (skin < 1 || skin >= (category == STORE ? std::ssize(rules::STORE_SKINS) : rules::THING_SKINS))
    refuseDamaged("skinId");
  return category == STORE ? rules::STORE_SKINS[skin] : rules::THING_SKIN;
}

// The player's skins as the login tells them:
//   <skinInfo><skin category="1" itemId="2" skinId="0" storage="0,1"/></skinInfo>
// `skinId` is worn, `storage` are the ones owned.
class Skins {
 public:
  // A text without the root element gets a new one, so the methods can rely on m_root. m_record
  // stays empty until the item has an entry, and whoever writes to it calls add() first.
  Skins(Player& player, std::int64_t category, std::int64_t item, std::int64_t skin)
      : m_player(player), m_category(category), m_item(item), m_skin(skin) {
    m_document.load_string(cipher::base64_decode(m_player.text("skinInfo")).c_str());
    m_root = m_document.child("skinInfo");
    if (!m_root) m_root = m_document.append_child("skinInfo");
    m_record = m_root.find_child([&](pugi::xml_node record) {
      return record.attribute("category").as_int() == m_category &&
             record.attribute("itemId").as_int() == m_item;
    });
  }

  // Skin 0 is refused here as owned already, before priceOf sees it.
  void buy() {
    if (isOwned()) throw Refusal{REPEATED, {"이미 구매한 스킨입니다.", "You already own this skin."}};
    const rules::SkinPrice& skin = priceOf(m_category, m_skin);
    m_player.pay(skin.price);
    m_player.earn("exp", skin.exp);
    own();
  }

  // Giving a skin twice changes nothing. Otherwise the number goes to the end of the list: "0" and
  // skin 2 make "0,2".
  void own() {
    if (isOwned()) return;
    if (!m_record) add();
    pugi::xml_attribute owned = m_record.attribute("storage");
    owned.set_value((owned.value() + ("," + std::to_string(m_skin))).c_str());
    keep();
  }

  // Skin 0 may be worn without an entry, which is then added.
  void wear() {
    if (!isOwned()) throw Refusal{NOT_POSSIBLE, {"구매하지 않은 스킨입니다.", "You don't own this skin."}};
    if (!m_record) add();
    m_record.attribute("skinId").set_value(static_cast<long long>(m_skin));
    keep();
  }

 private:
  // The commas on both sides keep skin 1 from being found in "0,12". Without an entry the list is
  // empty and just skin 0 is owned.
  bool isOwned() const {
    const std::string owned = std::string(",") + m_record.attribute("storage").value() + ",";
    return m_skin == 0 || owned.find("," + std::to_string(m_skin) + ",") != owned.npos;
  }
  void add() {
    m_record = m_root.append_child("skin");
    m_record.append_attribute("category").set_value(static_cast<long long>(m_category));
    m_record.append_attribute("itemId").set_value(static_cast<long long>(m_item));
    m_record.append_attribute("skinId").set_value(0);
    m_record.append_attribute("storage").set_value("0");
  }
  void keep() { m_player.set("skinInfo", encodeState(m_document)); }

  Player& m_player;
  std::int64_t m_category, m_item, m_skin;
  // m_root and m_record are handles into this document and are valid only as long as it lives.
  pugi::xml_document m_document;
  pugi::xml_node m_root, m_record;
};

Skins requested(Exchange& exchange) {
  const std::int64_t category = exchange.fields.amount("category");
  const std::int64_t item = exchange.fields.amount("itemId");
  // The category is tested first because it is the index into THINGS. The skin's number is left to
  // priceOf when buying and to isOwned when wearing.
  if (category > STORE || item >= THINGS[category]) refuseDamaged("itemId");
  return {exchange.player, category, item, exchange.fields.amount("skinId")};
}

// Skins of the store take a trained manager.
bool isOffered(const Player& player, std::int64_t skin) {
  // An untrained manager counts as level 1, and a player without the cafe as 0. That is why the
  // cafe is looked for before its Premises are read.
  const bool hasCafe = !player.text("cafe.decoInfo").empty();
  const std::int64_t level = hasCafe ? Premises(player, 1).level(rules::UPGRADE_MANAGER, 0) + 1 : 0;
  return level >= rules::managerLevelOfSkin(static_cast<int>(skin));
}

void buySkin(Exchange& exchange) {
  if (exchange.fields.amount("category") == STORE &&
      !isOffered(exchange.player, exchange.fields.amount("skinId")))
    throw Refusal{NOT_POSSIBLE, {"매니저의 레벨이 부족합니다.", "Your manager has to be trained for it."}};
  requested(exchange).buy();
}

void wearSkin(Exchange& exchange) {
  requested(exchange).wear();
}

// The columns for money and state are empty because Skins pays, earns and writes "skinInfo"
// itself.
constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {10016, Proof::Signed, "buy a skin", "", "", "", buySkin},
    {10015, Proof::Signed, "wear a skin", "", "", "", wearSkin},
};

}  // namespace

// Takes no payment and doesn't test the numbers against THINGS, so the caller has to pass ones
// that exist.
void giveSkin(Player& player, std::int64_t category, std::int64_t item, std::int64_t skin) {
  Skins(player, category, item, skin).own();
}

const Feature features::skins = {
    .rows = ROWS,
    .dayValues = "skinInfo",  // a season may leave one behind
};

}  // namespace server
