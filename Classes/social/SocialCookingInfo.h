#pragma once

#include "cookbook/StallDish.h"

// A dish that the stand for friends cooks or sells.
using SocialCookingInfo = StallDish;
