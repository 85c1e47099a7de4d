#include "server/Features.h"

namespace server {
namespace {

constexpr const char* REPUTATION = "specialPoint cafe.specialPoint=specialPoint2";

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1013, Proof::Reported, "save earnings", "", "", REPUTATION},
    {11011, Proof::Reported, "sales while the app was closed", "", "cashierGold1 cashierGold2", REPUTATION},
    {1012, Proof::Reported, "sales during a visit", "", "", ""},
};

}  // namespace

const Feature features::earnings = {
    .rows = ROWS,
    .values = "specialPoint cashierGold1 cashierGold2",
    .states = {{1, "foodInfo"}},
};

}  // namespace server
