/*
 * Stretches a ground picture over the whole screen and lays a logo in its middle.
 */
#include "title/KakaoLogo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "engine/node/Sprite.h"

engine::Scene* KakaoLogo::scene() {
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(engine::create<KakaoLogo>());
  return scene;
}

bool KakaoLogo::init() {
  Layer::init();
  const engine::Size screen = size();
  const engine::Vec2 middle{screen.width / 2, screen.height / 2};
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  if (auto* ground = graphics.drawImage("title/yellow.png", middle.x, middle.y, this)) {
    ground->setScale(screen.width / ground->size().width, screen.height / ground->size().height);
  }
  if (auto* logo = graphics.drawImage("title/kakaogame.png", middle.x, middle.y, this)) {
    // Beyond 16:9 the height sets the logo's scale, otherwise the width does. 2400 by 1080 is
    // 2.22, so the height decides there.
    const bool isWide = screen.width / screen.height > 16.0F / 9.0F;
    logo->setScale(isWide ? screen.height / logo->size().height : screen.width / logo->size().width);
  }
  return true;
}
