#include <array>

#include "Classes/cipher/Base64.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Records.h"
#include "server/Refusal.h"

namespace server {
namespace {

struct Price {
  std::int64_t diamonds;
  std::int64_t exp;
};

constexpr std::int64_t STORE = 2;  // the ingredient store; chefs' ovens and pet houses come before it

Price priceOf(std::int64_t category, std::int64_t skin) {
  constexpr std::array<Price, 5> STORE_PRICES = {{{0, 0}, {100, 448}, {200, 548}, {300, 632}, {400, 708}}};
  if (category > STORE || skin < 1 || skin >= (category == STORE ? std::ssize(STORE_PRICES) : 2))
    refuseDamaged("skinId");
  return category == STORE ? STORE_PRICES.at(skin) : Price{150, 0};
}

// The player's skins as the login tells them:
//   <skinInfo><skin category="1" itemId="2" skinId="0" storage="0,1"/></skinInfo>
// `skinId` is worn, `storage` are the ones owned.
class Skins {
 public:
  explicit Skins(Exchange& exchange)
      : m_player(exchange.player),
        m_category(exchange.fields.amount("category")),
        m_item(exchange.fields.amount("itemId")),
        m_skin(exchange.fields.amount("skinId")) {
    m_document.load_string(cipher::base64_decode(m_player.text("skinInfo")).c_str());
    m_root = m_document.child("skinInfo");
    if (!m_root) m_root = m_document.append_child("skinInfo");
    m_record = m_root.find_child([&](pugi::xml_node record) {
      return record.attribute("category").as_int() == m_category &&
             record.attribute("itemId").as_int() == m_item;
    });
  }

  void buy() {
    if (isOwned()) throw Refusal{REPEATED, {"이미 구매한 스킨입니다.", "You already own this skin."}};
    const Price price = priceOf(m_category, m_skin);
    m_player.pay("diamond", price.diamonds);
    m_player.earn("exp", price.exp);
    if (!m_record) add();
    pugi::xml_attribute owned = m_record.attribute("storage");
    owned.set_value((owned.value() + ("," + std::to_string(m_skin))).c_str());
    keep();
  }

  void wear() {
    if (!isOwned()) throw Refusal{NOT_POSSIBLE, {"구매하지 않은 스킨입니다.", "You don't own this skin."}};
    if (!m_record) add();
    m_record.attribute("skinId").set_value(static_cast<long long>(m_skin));
    keep();
  }

 private:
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
  pugi::xml_document m_document;
  pugi::xml_node m_root, m_record;
};

void buySkin(Exchange& exchange) {
  Skins(exchange).buy();
}

void wearSkin(Exchange& exchange) {
  Skins(exchange).wear();
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {10016, Proof::Signed, "buy a skin", "", "", "", buySkin},
    {10015, Proof::Signed, "wear a skin", "", "", "", wearSkin},
};

}  // namespace

const Feature features::skins = {
    .rows = ROWS,
    .values = "skinInfo",
};

}  // namespace server
