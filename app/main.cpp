#include "Classes/AppDelegate.h"
#include "app/Program.h"

int main(int argc, char** argv) {
  return app::run({argv + 1, argv + argc}, {.make = [] { return std::make_unique<AppDelegate>(); },
                                            .assets = {PICTURE_DIR, ASSET_DIR}});
}
