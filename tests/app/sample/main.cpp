#include "app/Program.h"
#include "tests/app/sample/SampleScene.h"

// Plays the sample scene as the game itself would run, options and all.
int main(int argc, char** argv) {
  const auto make = [] { return std::make_unique<sample::SampleApplication>(); };
  return app::run({argv + 1, argv + argc}, {.make = make, .assets = sample::assets()});
}
