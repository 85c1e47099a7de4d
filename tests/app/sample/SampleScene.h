#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Host.h"
#include "engine/input/Button.h"
#include "engine/input/EditBox.h"
#include "engine/input/ListView.h"
#include "engine/node/Label.h"
#include "engine/node/Scene.h"
#include "engine/node/Sprite.h"
#include "engine/skeleton/Skeleton.h"

namespace sample {

// A restaurant of one cook and one table, made of everything that the engine offers: a dish is picked from a
// list, named in a popup, appears in the cook's balloon and is dragged from there to the table.
class SampleScene : public engine::Scene, public engine::ListSource {
 public:
  bool init();
  std::map<std::string, std::string> state() const;

  int cellCount(engine::ListView*) override;
  engine::Size cellSize(engine::ListView*, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

  void touchesMoved(std::span<const engine::Touch> touches) override;
  void touchesEnded(std::span<const engine::Touch> touches) override;
  void keyReleased(int code) override;

  // Back from the popup that a row's button opened.
  void cook(int dish, const std::string& name);

 private:
  void buildMap();
  void buildHud();
  void buildList();
  void placeTile(int column, int row);
  void stand(engine::Node* node, engine::Vec2 tile, int z = 0);

  void cookClicked(engine::Object* sender, engine::ButtonEvent event);
  void balloonDragged(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<engine::Layer> m_map;
  engine::Weak<engine::Sprite> m_table;
  engine::Weak<engine::Skeleton> m_cook;
  engine::Weak<engine::Node> m_balloon;
  engine::Weak<engine::Button> m_btnBalloon;
  engine::Weak<engine::Sprite> m_sprReady;
  engine::Weak<engine::Sprite> m_carried;  // between balloon and table
  engine::Weak<engine::Label> m_labelServed;
  bool m_rowDragged = false;
  int m_served = 0;
  std::string m_lastDish;
};

class SampleApplication : public engine::Application {
 public:
  bool launched() override;
  std::map<std::string, std::string> state() const override;

 private:
  engine::Weak<SampleScene> m_scene;
};

// The folders with its layouts and pictures, and those of the game.
std::vector<std::string> assets();

}  // namespace sample
