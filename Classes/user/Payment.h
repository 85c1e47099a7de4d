#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/QtPopup.h"
#include "rules/Goods.h"
#include "user/SaveReason.h"

class Request;

using Price = std::vector<rules::Amount>;  // all of it is taken

// "3 diamonds and 500 Gold", in Korean without a particle behind it.
std::string textOf(const Price& price);

// A thing has one price: in the rarest currency that its record names.
rules::Amount firstPrice(int diamond, int cash, double gold);

// Something that is had for a price. The player is asked, the server agrees, and then the player pays what
// was shown, whatever the clock has done meanwhile.
struct Purchase {
  Price price;
  // Asked first; without one the press was enough.
  std::string question = {};
  QtPopupType questionType = POPUP_YES_NO;
  // Gold that the server hasn't heard of yet has to be reported before it can be spent.
  SaveReason saveReason = SaveReason::IN_PLAY;
  // Made when all of that is done.
  std::function<Request*()> request;
  // The amounts that float up say that it was cheaper.
  bool isSale = false;
  // Takes back what the buyer has begun to show.
  std::function<void()> refused = {};
};

// Offers what is missing where it is for sale.
bool canPay(const Price& price);

// The buyer hears when the thing is theirs and paid for. It is kept until then. Answers the question, which
// can be withdrawn.
engine::Weak<engine::Object> buy(Purchase purchase, engine::Object* buyer, engine::Callback<> done);
template <class T, class Base>
engine::Weak<engine::Object> buy(Purchase purchase, T* buyer, void (Base::*done)()) {
  return buy(std::move(purchase), buyer, engine::Callback<>(buyer, done));
}

// For what the player is given for it: its amount floats up after a single price (see Giving::delay).
inline constexpr int AFTER_THE_PRICE = 20;

// Takes it from the player, and lets the amounts float up one after the other, after so many frames.
void pay(const Price& price, bool isSale = false, int delay = 0);
