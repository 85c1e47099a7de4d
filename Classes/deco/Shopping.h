#pragma once

#include <string>

#include "rules/Goods.h"

// --- Where other screens send the player to buy something ---

void decoShopClicked();
void eventShopClicked();
void storageClicked();
// What the player is short of: currencies, or cooking mastery coupons.
void showForSale(rules::Good good);
// For players who can't buy them.
std::string sourcesOfGiftCards();
// The shelf where room for more friends is sold.
void showRoomForFriends();
