/*
 * Offers a whale's gift as a choice between cash and diamonds and hands the answer back to that
 * whale. Closing comes first, then getViroru gets false for cash or true for diamonds, the same
 * flag that giftOfWhale takes for the two amounts shown.
 */
#include "whale/WhaleChoosePopup.h"

#include "whale/Whale.h"

bool WhaleChoosePopup::init(Whale* whale) {
  m_whale = whale;
  if (!read("ccb/whale/popup_choose.ccbi",
            engine::Bindings()
                .selector("cashClicked", this, &WhaleChoosePopup::cashClicked)
                .selector("diamondClicked", this, &WhaleChoosePopup::diamondClicked)))
    return false;
  label("labelTitle")->setText(whale->getName());
  Whale::drawPortrait(whale->whaleId, {540, 446}, node("layerWhale"), 1.2F);
  whale->drawProgress(sprite("sprGauge"), node("layerTimerNumber"));
  drawPrice("sprCash", rules::giftOfWhale(whale->whaleId, false).count);
  drawPrice("sprDiamond", rules::giftOfWhale(whale->whaleId, true).count);
  return true;
}

void WhaleChoosePopup::cashClicked() {
  close();
  m_whale->getViroru(false);
}

void WhaleChoosePopup::diamondClicked() {
  close();
  m_whale->getViroru(true);
}
