#pragma once

#include <string>

// How a purchase in the phone's store ended.
struct StoreTransaction {
  std::string transactionId;  // the one that the purchase was started with
  // The store's receipt, for the game server.
  std::string json;
  std::string signature;
  std::string orderId;
  // Why it failed, in both languages.
  std::string failMsgKo;
  std::string failMsgEn;
};

// Hears what the phone's store reports.
class IInAppPurchase {
 public:
  virtual ~IInAppPurchase() = default;
  // {"products": [{"itemCode", "priceLocale", "countryCode", "currency", "cost"}, …]}, all texts.
  virtual void onCompleteProductInfo(bool ok, const std::string& json) = 0;
  virtual void onCompleteTransaction(bool ok, const StoreTransaction& transaction) = 0;
};
