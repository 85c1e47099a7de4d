#include <vector>

#include "shop/Feature.h"

// Naming them here also keeps the linker from leaving them out.
#define FEATURE(name) const Feature& name();
#include "shop/Features.inc"
#undef FEATURE

std::span<const Feature* const> features() {
  static const std::vector<const Feature*> all{
#define FEATURE(name) &name(),
#include "shop/Features.inc"
#undef FEATURE
  };
  return all;
}
