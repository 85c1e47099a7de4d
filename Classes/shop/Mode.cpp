#include "shop/Mode.h"

#include "Kelpmoor.h"
#include "shop/MyShop.h"

Mode::~Mode() = default;

void Mode::hideBalloons() const {
  m_kelpmoor->myShop->enableBalloons(false);
}

void Mode::leave() {
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->leave(this);
}
