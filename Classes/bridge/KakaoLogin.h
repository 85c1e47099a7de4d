#pragma once

#include "engine/base/Object.h"

class KakaoLogin : public engine::Object {};
