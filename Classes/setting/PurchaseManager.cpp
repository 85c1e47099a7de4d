/*
 * Sells packs of gift cards through the platform's store, with the server asked before and after.
 * The store's products arrive as JSON; setPurchase() puts the question to the player, preBuyCash()
 * gets a transaction id from the server, and the store then takes over. Its answer waits in
 * m_transaction until the restaurant is ready; buyCash() sends the receipt to the server, and only
 * a granted answer is credited. After that the purchase is finished at the store, as is an earlier
 * one that the server calls settled; other failures leave it open.
 */
#include "setting/PurchaseManager.h"

#include <rapidjson/document.h>

#include <algorithm>
#include <array>
#include <utility>

#include "Kelpmoor.h"
#include "bridge/InAppPurchase.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoShop.h"
#include "engine/Host.h"
#include "engine/system/Log.h"
#include "engine/system/Scheduler.h"
#include "network/Constants.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/GiftCards.h"
#include "rules/Results.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"
#include "user/UserManager.h"
#include "whale/Whale.h"

using engine::trace;

namespace {

// Used for both halves of a purchase; transaction_start and transaction_end tell them apart.
constexpr int BUY_CASH = 904;

// The server will never pay for this purchase, or has done so before: the store can forget it.
constexpr std::array SETTLED{rules::ALREADY_PAID, rules::NEVER_PAID};

// A missing member or one that is not a string gives an empty text, which for cost or itemCode
// makes the caller drop the product.
std::string textOf(const rapidjson::Value& product, const char* name) {
  const auto found = product.FindMember(name);
  return found != product.MemberEnd() && found->value.IsString() ? found->value.GetString() : "";
}

}  // namespace

PurchaseManager::PurchaseManager() = default;
PurchaseManager::~PurchaseManager() = default;

// --- What it sells ---

void PurchaseManager::openStore() {
  m_store = engine::make<InAppPurchase>();
  m_store->Init(this);
}

void PurchaseManager::onCompleteProductInfo(bool ok, const std::string& json) {
  if (!ok) return trace("yoskakelpmoor2: 4. onCompleteProductInfo:%s", json.c_str());
  rapidjson::Document document;
  document.Parse(json.c_str());
  // The order matters: HasMember and the index need an object, and the index needs the member to
  // be there.
  if (document.HasParseError() || !document.IsObject() || !document.HasMember("products") ||
      !document["products"].IsArray())
    return trace("yoskakelpmoor2: 3. onCompleteProductInfo:json parse error.%s", json.c_str());
  for (const rapidjson::Value& one : document["products"].GetArray()) {
    if (!one.IsObject()) {
      trace("yoskakelpmoor2: 2. onCompleteProductInfo:json parse error.%s", json.c_str());
      continue;
    }
    IAPProduct product{textOf(one, "countryCode"), textOf(one, "currency"), textOf(one, "priceLocale"),
                       textOf(one, "cost"), textOf(one, "itemCode")};
    if (product.cost.empty() || product.itemCode.empty()) {
      trace("yoskakelpmoor2: 1. onCompleteProductInfo:json parse error.%s", json.c_str());
    } else {
      trace("yoskakelpmoor2: countryCode:%s", product.countryCode.c_str());
      trace("yoskakelpmoor2: currency:%s", product.currency.c_str());
      trace("yoskakelpmoor2: priceLocale:%s", product.priceLocale.c_str());
      trace("yoskakelpmoor2: cost:%s", product.cost.c_str());
      trace("yoskakelpmoor2: itemCode:%s", product.itemCode.c_str());
      m_products.push_back(std::move(product));
    }
  }
}

const IAPProduct* PurchaseManager::getIAPProduct(int packageId) const {
  // The id of a pack is its index in GIFT_CARD_PRODUCTS, so anything outside is answered with null
  // before at() can throw.
  if (packageId < 0 || packageId >= std::ssize(rules::GIFT_CARD_PRODUCTS)) return nullptr;
  const auto found =
      std::ranges::find(m_products, rules::GIFT_CARD_PRODUCTS.at(packageId), &IAPProduct::itemCode);
  // Points into m_products, so it is good only until the next product is added.
  return found == m_products.end() ? nullptr : &*found;
}

// --- The player buys a pack ---

std::string PurchaseManager::question() const {
  const IAPProduct* product = getIAPProduct(m_pack.id);
  std::array<char, 32> dollars{};
  std::snprintf(dollars.data(), dollars.size(), "%.2f USD", m_pack.price2);
  // The store's own price if it has told one, otherwise the pack's price2 in dollars, so 4.99
  // becomes 4.99 USD.
  const std::string price = product ? product->cost : dollars.data();
  const auto [cards, bonus, isDoubled] = m_terms;
  const int all = m_terms.all();
  // Four wordings, for doubled or not and with or without a bonus. Doubling takes in the bonus:
  // 100 cards with a bonus of 10 read (100 + VIP bonus 10)x2, followed by the sum from all().
  if (isDoubled && bonus == 0)
    return tr("상품권 {0}x2={1} 장을\n{2}에 구매합니다.", "{2} will be charged for\n{0}x2={1} gift card{s}.",
              cards, all, price);
  if (isDoubled)
    return tr("(상품권 {0} + VIP 보너스 {1})x2={2}장을\n{3}에 구매합니다.",
              "{3} will be charged for\n({0} + VIP bonus {1})x2={2} gift card{s}.", cards, bonus, all, price);
  if (bonus == 0)
    return tr("상품권 {0} 장을\n{1}에 구매합니다.", "{1} will be charged\nfor {0} gift card{s}.", cards,
              price);
  return tr("상품권 {0}장 + VIP 보너스 {1}장을\n{2}에 구매합니다.",
            "{2} will be charged\nfor {0} gift card{s} + VIP bonus {1}.", cards, bonus, price);
}

void PurchaseManager::setPurchase(const GiftCardPack& pack) {
  UserManager& user = *m_kelpmoor->userManager;
  m_pack = pack;
  // Fixed before the question and used again in preBuyCash(), so that the request carries the
  // terms the player agreed to even if the event ends meanwhile.
  m_terms = {.cards = pack.giftCard,
             .bonus = rules::vipBonus(pack.giftCard, player().getVipLevel()),
             .isDoubled = user.checkGiftCard2xEvent()};
  askPlayer(question(), this, &PurchaseManager::preBuyCash);
}

void PurchaseManager::preBuyCash() {
  const UserInfo& user = player();
  const QtUtil& util = *m_kelpmoor->qtUtil;
  RequestFields fields;
  fields.user().add("transaction_start", 1).cdata("nickName", user.nickName).add("level", user.level);
  fields.add("sdk", util.getSdk()).add("model", util.getModel()).add("cash", 0);
  fields.add("giftcard2x", m_terms.isDoubled ? 1 : 0).add("bonus", m_terms.bonus).add("whaleId", 0);
  fields.add("giftCard", m_terms.all()).add("price", m_pack.price);
  fields.add("itemCode", rules::GIFT_CARD_PRODUCTS.at(m_pack.id));
  if (const IAPProduct* product = getIAPProduct(m_pack.id))
    fields.indent(2)
        .add("priceLocale", product->priceLocale)
        .add("countryCode", product->countryCode)
        .add("currency", product->currency);
  askServer(sendSigned(BUY_CASH, fields), this, &PurchaseManager::onPreBuyCashCompleted);
}

void PurchaseManager::onPreBuyCashCompleted(const Request& answered) {
  if (answered.result() == rules::SERVER_ERROR)
    return tell(
        tr("데이터 오류입니다.\n다시 시도해주세요.", "There is an error in the data.\nPlease try again."));
  // A granted answer without a transaction id stops here too, since the store is to be given one.
  if (!answered.isGranted() || m_transactionId.empty()) return tell(answered.message());
  // Until the store has an answer, which may take the player out of the game.
  m_kelpmoor->m_bPurchasing = true;
  m_kelpmoor->showSpinner(m_kelpmoor->front(), true);
  m_store->startTransaction(rules::GIFT_CARD_PRODUCTS.at(m_pack.id), m_transactionId);
}

// --- The store has an answer ---

void PurchaseManager::onCompleteTransaction(bool ok, const StoreTransaction& transaction) {
  m_transaction = transaction;
  m_isBought = ok;
  // The answer can come before there is a restaurant, for instance for a purchase from an earlier
  // run; it then stays in m_transaction until startTransaction() is called.
  const bool isReady = m_kelpmoor->myShop && m_kelpmoor->myShop->isReady();
  trace("yoskakelpmoor2: PurchaseManager::onCompleteTransaction. myShop %s.",
        isReady ? "ready" : "not ready");
  if (isReady) startTransaction();
}

void PurchaseManager::startTransaction() {
  trace("yoskakelpmoor2: PurchaseManager::startTransaction starts. m_bTransaction:%d",
        m_transaction.has_value());
  // Taken out as it is read, so that a second call finds nothing and the same answer is not
  // handled twice.
  const std::optional<StoreTransaction> told = std::exchange(m_transaction, std::nullopt);
  if (!told) return;
  if (m_isBought) return buyCash(*told);
  m_kelpmoor->m_bPurchasing = false;
  endWaiting();
  // Kept in a member because tellFailure() runs after this call has ended and told is gone.
  m_failure = tr(told->failMsgKo.c_str(), told->failMsgEn.c_str());
  // The game may not have come back from the store's screen yet.
  engine::host().scheduler().after(0.01F, engine::Callback<float>(this, &PurchaseManager::tellFailure));
}

void PurchaseManager::tellFailure(float) {
  tell(m_failure);
}

void PurchaseManager::endWaiting() const {
  m_kelpmoor->showSpinner(nullptr, false);
}

void PurchaseManager::buyCash(const StoreTransaction& transaction) {
  const RequestFields receipt = RequestFields(2)
                                    .add("json", transaction.json)
                                    .add("signature", transaction.signature)
                                    .add("orderId", transaction.orderId);
  const RequestFields fields =
      RequestFields().user().add("transaction_end", 1).add("transaction_id", transaction.transactionId);
  askServer(sendSigned(BUY_CASH, receipt, fields), this, &PurchaseManager::onBuyCashCompleted,
            Wait::GOING_ON);
}

// Reads the answers to both halves: onPreBuyCashCompleted() needs the transaction id, credit()
// what went into m_paid.
bool PurchaseManager::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  xml::read(body, "transaction_id", m_transactionId);
  xml::read(body, "cash", m_paid.cash);
  xml::read(body, "gold", m_paid.gold);
  xml::read(body, "whaleId", m_paid.whaleId);
  xml::read(body, "giftCard", m_paid.giftCard);
  xml::read(body, "point", m_paid.point);
  return m_result == 0;
}

void PurchaseManager::onBuyCashCompleted(const Request& answered) {
  // Set in this run before the store was called, so it tells this run's purchase from one that the
  // store brings back after a restart. For the latter, failures other than SERVER_ERROR are not
  // shown to the player.
  const bool isOfThisRun = std::exchange(m_kelpmoor->m_bPurchasing, false);
  endWaiting();
  if (answered.isGranted()) {
    tell(answered.message());
    credit();
    ++player().buyCnt;
    // Last, after the credit: once the purchase is finished, the store has no reason to report it
    // again.
    m_store->finishTransaction();
  } else if (answered.result() == rules::SERVER_ERROR) {
    tell(tr("데이터 오류입니다.\n게임을 재실행해보시고\n문제가 계속 될 경우\n{}{으로} 연락주시기 바랍니다.",
            "There is an error in the data.\nPlease try again.\nIf problem cannot be solved, please contact "
            "{}.",
            m_kelpmoor->constants->supportAddress));
  } else if (isOfThisRun) {
    // The store tells of it again when the game has started anew.
    answered.tellFailure();
  } else if (std::ranges::find(SETTLED, answered.result()) != SETTLED.end()) {
    m_store->finishTransaction();
  }
}

void PurchaseManager::credit() const {
  Shop* shop = ownFloor();
  // Only the first kind with an amount above 0 is credited, in the order cash, whale, gift cards;
  // gold counts only along with cash.
  if (m_paid.cash > 0) {
    ::credit(shop, rules::VIRORU, m_paid.cash);
    if (m_paid.gold > 0) ::credit(shop, rules::GOLD, m_paid.gold);
  } else if (m_paid.whaleId > 0) {
    if (const WhaleInfo* whale = m_kelpmoor->shopInfoManager->getWhaleInfo(m_paid.whaleId))
      addWhale(*whale, 0);
  } else if (m_paid.giftCard > 0) {
    ::credit(shop, rules::GIFT_CARD, m_paid.giftCard);
    UserInfo& user = player();
    // Read before the experience is added, since the popup and the status bar need to follow only
    // when the level changes.
    const int before = user.getVipLevel();
    user.addVipExp(m_paid.point);
    if (user.getVipLevel() == before) return;
    if (auto* deco = openedPopup<DecoShop>()) deco->offersChanged();
    if (StatusBar* bar = statusBar()) bar->drawCnt();  // where it takes the place of another offer
  }
}
