#include <malloc.h>

#include "Classes/AppDelegate.h"
#include "app/Program.h"

int main(int argc, char** argv) {
  mallopt(M_ARENA_MAX, 2);  // else each core that ever read a picture keeps memory of its own
  // Else all that was once taken for a large photo is kept.
  constexpr int large = 16 << 20;
  mallopt(M_MMAP_THRESHOLD, large);
  mallopt(M_TRIM_THRESHOLD, large);
  return app::run({argv + 1, argv + argc}, {.make = [] { return std::make_unique<AppDelegate>(); },
                                            .assets = {PICTURE_DIR, ASSET_DIR}});
}
