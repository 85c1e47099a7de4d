/*
 * Lets the player leaf through backgrounds and signs and hands the finished pair to whoever opened
 * the popup. The arrows change m_logo through turn, which redraws the choice each time. Nothing
 * outside hears of this until confirmClicked calls m_chosen.
 */
#include "setting/ChangeLogo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"

bool ChangeLogo::init(Logo before, engine::Callback<Logo> chosen) {
  m_chosen = chosen;
  if (!read("ccb/setting/select_logo.ccbi",
            engine::Bindings()
                .selector("bgLeftClicked", this, &ChangeLogo::bgLeftClicked)
                .selector("bgRightClicked", this, &ChangeLogo::bgRightClicked)
                .selector("logoLeftClicked", this, &ChangeLogo::logoLeftClicked)
                .selector("logoRightClicked", this, &ChangeLogo::logoRightClicked)
                .selector("confirmClicked", this, &ChangeLogo::confirmClicked)))
    return false;
  // A negative background means that there is no emblem yet: the choice then starts from the first
  // of each, and no earlier one is drawn.
  if (before.background >= 0) {
    m_logo = before;
    m_kelpmoor->qtGraphics->drawLogo(node("layerLogo"), before.background, before.emblem, sprite("sprLogoBg"),
                                     sprite("sprLogo"));
  }
  drawChoice();
  return true;
}

void ChangeLogo::turn(int& part, int by, int count) {
  // The count is added first because % keeps the sign in C++: with 10 signs, going left from 0
  // gives (0 - 1 + 10) % 10 = 9, and going right from 9 gives 0.
  part = (part + by + count) % count;
  drawChoice();
}

// The parts alone, and together as others will see them.
void ChangeLogo::drawChoice() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawLogo(nullptr, m_logo.background, m_logo.emblem, sprite("sprLogoBg2"), sprite("sprLogo2"));
  graphics.drawLogo(nullptr, m_logo.background, m_logo.emblem, sprite("sprLogoBg3"), sprite("sprLogo3"));
  const auto drawPlace = [&](const char* layer, int part, int count) {
    // Without this the new number would be drawn over the last one. Parts count from 0 but are
    // shown from 1, so part 0 of 10 reads 1/10.
    node(layer)->removeAllChildren();
    graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, 0, 0, itoa(part + 1) + "/" + itoa(count),
                        node(layer));
  };
  drawPlace("layerNumberLogoBg", m_logo.background, rules::EMBLEM_BACKGROUNDS);
  drawPlace("layerNumberLogo", m_logo.emblem, rules::EMBLEM_SIGNS);
}

void ChangeLogo::confirmClicked() {
  m_chosen(m_logo);
  closeClicked();
}
