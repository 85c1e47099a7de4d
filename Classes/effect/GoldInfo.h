#pragma once

#include "engine/base/Object.h"

class GoldInfo : public engine::Object {};
