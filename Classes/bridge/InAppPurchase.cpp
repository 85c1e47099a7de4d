/*
 * Passes purchases on to the Java store class. Init must come first: it registers the listener
 * that hears of products and transactions alike.
 */
#include "bridge/InAppPurchase.h"

#include "bridge/JavaClass.h"

namespace {

constexpr JavaClass JAVA("InAppPurchaseController");

}  // namespace

void InAppPurchase::Init(engine::Listener<IInAppPurchase> handler) {
  registerListener(handler);
  JAVA.call("Init");
}

void InAppPurchase::startTransaction(const std::string& itemCode, const std::string& transactionId) {
  JAVA.call("startTransaction", itemCode, transactionId);
}

void InAppPurchase::finishTransaction() {
  JAVA.call("finishTransaction");
}
