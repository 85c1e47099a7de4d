/*
 * Tells whether the player's own restaurant opened at night; without one it is light.
 */
#include "shop/Light.h"

#include "Kelpmoor.h"
#include "shop/MyShop.h"

bool isDark() {
  return m_kelpmoor->myShop && m_kelpmoor->myShop->openedAtNight;
}
