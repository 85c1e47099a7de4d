#pragma once

#include <string>

class Shop;

// A sentence for a floor that has so many chairs too few for its guests: some may only lack a table.
std::string tellMissingChairs(const Shop& floor, int missing);
