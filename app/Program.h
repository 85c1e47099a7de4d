#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Application;
}

namespace app {

// What there is to run.
struct Game {
  std::function<std::unique_ptr<engine::Application>()> make;
  std::vector<std::string> assets;  // folders, the first that has a file wins
};

// The whole program around a game: reads the options, sets up the machine, runs the game in a window or
// without one until it ends. Answers with the exit code: 0, 1 for a failure while it ran, 2 for options that
// make no sense.
int run(const std::vector<std::string>& arguments, const Game& game);

}  // namespace app
