/*
 * Shows a parent whale's gift count and a countdown to its next gift. init draws the portrait and
 * the progress once; process then keeps the countdown up to date, swapping it for a text when
 * nothing is left to wait for.
 */
#include "whale/PopupViroruWhale.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "whale/Whale.h"

bool PopupViroruWhale::init(Whale* whale) {
  m_whale = whale;
  if (!read("ccb/whale/popup_viroru_whale.ccbi")) return false;
  label("labelTitle")->setText(whale->getName());
  Whale::drawPortrait(whale->whaleId, {540, 446}, node("layerWhale"), 1.2F);
  whale->drawProgress(sprite("sprGauge"), node("layerTimerNumber"));
  process();
  return true;
}

void PopupViroruWhale::process() {
  // A whale with no gifts left counts as 0 seconds, so zero has two meanings and the text below
  // asks hasNext again to tell them apart. m_secondsLeft starts at -1, so the first call draws.
  const int left = m_whale->hasNext() ? m_whale->secondsLeft() : 0;
  if (std::exchange(m_secondsLeft, left) == left) return;
  node("layerNext")->setVisible(left > 0);
  node("labelDesc")->setVisible(left == 0);
  label("labelDesc")
      ->setText(m_whale->hasNext() ? tr("가리비와 보석이 도착했어요.", "Viroru and Diamond has just arrived.")
                                   : tr("바닷속 깊은 곳에는 가리비와 보석이 많이 있어요.",
                                        "There are a lot of Viroru and Diamond under the sea."));
  engine::Node* time = node("layerNumber");
  time->removeAllChildren();
  if (left > 0)
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 620, 252,
                                       m_kelpmoor->qtUtil->getRemainTime2(left), time, 1.2F);
}
