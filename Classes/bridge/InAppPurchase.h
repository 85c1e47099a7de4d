#pragma once

#include <string>

#include "bridge/Bridge.h"
#include "bridge/IInAppPurchase.h"

// The phone's store. One purchase at a time: started, reported to the game server, then finished.
class InAppPurchase : public Bridge<IInAppPurchase> {
 public:
  // The store's products are then told to the listener.
  void Init(engine::Listener<IInAppPurchase> handler);
  // `transactionId` is the game server's name for this purchase; it comes back unchanged.
  void startTransaction(const std::string& itemCode, const std::string& transactionId);
  void finishTransaction();
};
