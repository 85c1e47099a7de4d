#pragma once

#include "character/chef/ChefInfo.h"

// A cooking station, with the chef who stands at it.
class OvenDeco : public engine::Object {
 public:
  engine::Ref<ChefInfo> chef = engine::make<ChefInfo>();
};
