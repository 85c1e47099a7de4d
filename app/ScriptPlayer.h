#pragma once

#include <optional>
#include <ostream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace app {

class FrameLoop;

// Plays the program as a person would, from lines of text: `wait "Welcome"`, `press btnShop`, `drag 100 200
// 500 200`.
//
// Game time stands still while an answer of the server is awaited, so a script meets the same frames however
// slow the network is. What a command does to the game has happened, frame included, when the next line is
// read.
class ScriptPlayer {
 public:
  // `out` gets what a script prints.
  ScriptPlayer(FrameLoop& frames, std::ostream& out) : m_frames(frames), m_out(out) {}

  // Ends at the first line that doesn't hold and answers with its number, its command and what was there
  // instead.
  std::optional<std::string> play(std::string_view script);

  static std::string helpText();

 private:
  struct Word {
    std::string text;
    bool quoted = false;
  };
  using Words = std::vector<Word>;
  struct Command;
  static const std::vector<Command>& commands();
  static Words split(std::string_view line);

  void run(const Words& words);

  void frames(const Words& words);
  void rush(const Words& words);
  void wait(const Words& words);
  void expect(const Words& words);
  void expectNot(const Words& words);
  void tap(const Words& words);
  void drag(const Words& words);
  void pinch(const Words& words);
  void press(const Words& words);
  void type(const Words& words);
  void back(const Words& words);
  void away(const Words& words);
  void java(const Words& words);
  void state(const Words& words);
  void expectState(const Words& words);
  void expectSound(const Words& words);
  void expectMusic(const Words& words);
  void tree(const Words& words);
  void shot(const Words& words);

  void step();
  void awaitAnswers();
  void tapAt(engine::Vec2 position);
  bool isAnyListGliding() const;
  // What of `wanted` is in sight; empty when nothing is.
  std::string find(const Word& wanted) const;
  std::string sight(const Word& wanted) const;

  FrameLoop& m_frames;
  std::ostream& m_out;
};

}  // namespace app
