#pragma once

#include <functional>
#include <vector>

#include "common/Popup.h"
#include "parts/PartTrade.h"

// What a next level takes, and how the parts that are missing are bought.
struct MissingParts {
  int needed = 0;  // of each kind
  // "트럭 부품이 필요합니다." "You need more truck parts."
  std::string title;
  // "Buy the missing parts \nfor {} Viroru?"
  Words forViroru;
  Words forDiamonds = {};
  // With how many of each kind are missing.
  std::function<Request*(const std::vector<int>& missing, rules::Good currency)> request = {};
};

// How some trades ask.
inline constexpr Words PARTS_FOR_VIRORU{"필요한 부품을 구입하는데\n{} 가리비가 사용됩니다.",
                                        "Buy the missing parts \nwith {} Viroru?"};
inline constexpr Words PARTS_FOR_DIAMONDS{"필요한 부품을 구입하는데\n보석 {} 개가 사용됩니다.",
                                          "Buy the missing parts \nwith {} Diamond{s}?"};

// Sells all parts at once that a next level still lacks, over the popup of that upgrade.
class PartsPopup : public Popup {
 public:
  // The upgrade's popup hears when the player has them.
  bool init(const PartTrade& trade, MissingParts parts, engine::Callback<> bought);

 private:
  void cashClicked() { ask(rules::VIRORU); }
  void diamondClicked() { ask(rules::DIAMOND); }
  void ask(rules::Good currency);
  void finish();
  void drawKind(int kind);
  int price(rules::Good currency) const;

  const PartTrade* m_trade = nullptr;
  MissingParts m_parts;
  std::vector<int> m_missing;  // of each kind
  engine::Callback<> m_bought;
};
