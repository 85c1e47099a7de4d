#pragma once

#include "engine/base/Object.h"

class NumberInfo : public engine::Object {};
