#pragma once

#include "common/Popup.h"
#include "deco/PackCell.h"

// Asks whether a pack of gold or lottery tickets is to be paid with viroru or with diamonds. Only one of the
// two has to be there; when neither is, the player is offered viroru instead.
void offerPack(const Pack& pack);

class PackPopup : public Popup {
 public:
  bool init(const Pack& pack);

 private:
  void viroruClicked() { choose(0); }
  void diamondClicked() { choose(1); }
  void choose(std::size_t price);

  Pack m_pack;
};
