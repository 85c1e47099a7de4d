#include "server/Features.h"

namespace server {

const Feature features::videos = {
    .values =
        "videoAdCntPerDay videoAdCookingFinishCntPerDay videoAdCnt videoAdCookingFinishCnt videoAdBlock",
};

}  // namespace server
