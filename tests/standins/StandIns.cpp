// What the game library calls and doesn't hold yet, so that its tests link. The library's own definition wins
// as soon as it is there; then the line here can go.
#include "user/UserManager.h"

#define NOT_YET [[gnu::weak]]

NOT_YET void UserManager::updateShop(int) {}
NOT_YET void UserManager::restoreAccount(const std::string&) {}
