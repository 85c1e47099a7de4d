#pragma once

#include "common/Popup.h"
#include "parts/PartTrade.h"
#include "user/SaveReason.h"

// Sells one part after the other of one kind, until nobody needs more of them.
class BuyParts : public Popup {
 public:
  // Whoever opened it hears of each part that was bought.
  bool init(const PartTrade& trade, int kind, engine::Callback<> bought);

 protected:
  // For a trade with one more way to pay.
  bool read(std::string_view layout, const PartTrade& trade, int kind, engine::Callback<> bought,
            engine::Bindings bindings = {});
  int partKind() const { return m_kind; }
  std::string name() const;
  // Sells one, when it is of use.
  void sell(const rules::Amount& price, const std::string& question,
            SaveReason saveReason = SaveReason::IN_PLAY);
  virtual Request* request(rules::Good currency) { return m_trade->buyOne(m_kind, currency); }
  virtual void paid(rules::Good /*currency*/) {}
  // Also after one was bought.
  virtual void drawNumber();

 private:
  void cashClicked();
  void diamondClicked();
  void scrollClicked();
  void finish();

  const PartTrade* m_trade = nullptr;
  int m_kind = 0;
  rules::Good m_currency = rules::VIRORU;  // of the last question
  engine::Callback<> m_bought;
};

// All that can be used of a kind are there.
class BuyPartsCompleted : public Popup {
 public:
  bool init(const PartTrade& trade, int kind);
};
