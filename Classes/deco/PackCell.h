#pragma once

#include <functional>
#include <string>

#include "deco/DecoCell.h"
#include "user/Payment.h"

// So much of a currency, for any one of the prices.
struct Pack {
  rules::Good good = rules::NOTHING;
  int amount = 0, bonus = 0;
  int number = 0;  // its picture's
  Price prices;
  std::function<Request*(const rules::Amount& price)> request;

  rules::Amount content() const { return {good, amount + bonus}; }
};

// A pack of viroru, gold, lottery tickets or diamonds.
class PackCell : public DecoCell {
 public:
  bool init(const Pack& pack);

 protected:
  void onButtonClicked() override;

 private:
  Pack m_pack;
};

// The player's purchase of one, from the price that they chose.
void buyPack(const Pack& pack, const rules::Amount& price, const std::string& question);
