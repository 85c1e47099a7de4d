#include "server/Features.h"

namespace server {

const Feature features::foodBank = {
    .values = "foodBankLevel foodBankExp foodBankTime*6 foodBankCnt*6",
};

}  // namespace server
