#pragma once

#include <optional>

class ItemInfo;
class Shop;

// The tiles that people walk on a floor for one guest at each of its chairs, once that piece stands there,
// too; nothing where it cuts somebody or something off.
std::optional<int> waysWith(const ItemInfo& piece, Shop& floor);
