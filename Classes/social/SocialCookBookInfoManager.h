#pragma once

#include "engine/base/Object.h"

// The recipes of the stand for friends.
class SocialCookBookInfoManager : public engine::Object {};
