/*
 * Fills one row of the news list and opens its link on a tap. The record is kept because
 * viewClicked reads the browser type and the links from it later. Drawing a row also counts as
 * seeing it: that moves the player's lastNewsId, which NewsManager sends when it asks for the new
 * counts.
 */
#include "news/NewsItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "user/UserInfo.h"

bool NewsItemInfo::init(NewsInfo* news, int index) {
  m_news = news;
  if (!read("ccb/news/newsItem.ccbi",
            engine::Bindings().selector("viewClicked", this, &NewsItemInfo::viewClicked)))
    return false;
  label("labelTop")->setText(tr(news->titleTop.c_str(), news->titleTop2.c_str()));
  label("labelBottom")->setText(tr(news->titleBottom.c_str(), news->titleBottom2.c_str()));
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 63, 68, index + 1,
                                     root());

  const bool isLimited = news->timeDisplay == 1;
  node("layerCountdown")->setVisible(isLimited);
  if (isLimited) drawTimer(static_cast<double>(news->startTime), static_cast<double>(news->endTime));

  // An event or a link in the game sets the text to "Details". A link for the phone's browser
  // without an event shows the layer too, but keeps the layout's own text.
  const bool hasDetails = news->browserType == BROWSER_IN_GAME || news->eventType != 0;
  node("layerView")->setVisible(hasDetails || news->browserType == BROWSER_OF_PHONE);
  if (hasDetails) label("labelView")->setText(tr("상세보기", "Details"));

  // The player sees it now.
  double& seen = player().lastNewsId;
  // The maximum keeps an older row from lowering the mark: with 12 seen, drawing news 9 leaves 12.
  seen = std::max(seen, static_cast<double>(news->newsId));
  return true;
}

void NewsItemInfo::viewClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openLink(m_news->browserType, tr("새소식", "news"), tr(m_news->url.c_str(), m_news->url2.c_str()));
}
