#pragma once

#include <optional>
#include <string>
#include <vector>

#include "bridge/IInAppPurchase.h"
#include "network/QtHttpClient.h"
#include "shop/CatalogueRecords.h"

class InAppPurchase;

// What the phone's store sells, in its own words.
struct IAPProduct {
  std::string countryCode, currency, priceLocale;
  std::string cost;  // as the player reads it
  std::string itemCode;
};

// Gift cards for money. The game server names a purchase, the phone's store sells it, and the server pays for
// the store's receipt. Only then the store forgets the purchase: one that was interrupted comes back at the
// next start.
class PurchaseManager : public QtHttpClient, public IInAppPurchase {
 public:
  PurchaseManager();
  ~PurchaseManager() override;
  void openStore();

  // Whether anything is sold for money.
  bool hasStore() const { return !m_products.empty(); }
  // None for a pack that the store doesn't have.
  const IAPProduct* getIAPProduct(int packageId) const;
  // Asks the player first.
  void setPurchase(const GiftCardPack& pack);
  // Reports what the store has told before the restaurant was there.
  void startTransaction();

  void onCompleteProductInfo(bool ok, const std::string& json) override;
  void onCompleteTransaction(bool ok, const StoreTransaction& transaction) override;

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  std::string question() const;

  void preBuyCash();
  void onPreBuyCashCompleted(const Request& answered);
  void buyCash(const StoreTransaction& transaction);
  void onBuyCashCompleted(const Request& answered);
  void credit() const;
  void endWaiting() const;
  void tellFailure(float);

  engine::Ref<InAppPurchase> m_store;
  std::vector<IAPProduct> m_products;
  GiftCardPack m_pack;  // that is being bought
  // What the question has told of it, also when an event ends meanwhile.
  struct {
    int cards = 0, bonus = 0;
    bool isDoubled = false;

    int all() const { return (cards + bonus) * (isDoubled ? 2 : 1); }
  } m_terms;

  // What the store has told, until it is reported.
  std::optional<StoreTransaction> m_transaction;
  bool m_isBought = false;
  std::string m_failure;

  // The last answer.
  std::string m_transactionId;
  struct {
    int cash = 0, gold = 0, whaleId = 0, giftCard = 0, point = 0;
  } m_paid;
};
