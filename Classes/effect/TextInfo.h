#pragma once

#include "engine/base/Object.h"

class TextInfo : public engine::Object {};
