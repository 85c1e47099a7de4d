#include "app/Program.h"

int main(int argc, char** argv) {
  return app::run({argv + 1, argv + argc}, {.make = nullptr, .assets = {PICTURE_DIR, ASSET_DIR}});
}
