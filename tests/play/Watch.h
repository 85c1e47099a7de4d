#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>
#include <span>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "Kelpmoor.h"
#include "app/FrameLoop.h"
#include "common/Popup.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/MyShop.h"

// Looks at each frame: neither news nor amounts pass beneath a popup, and no popup opens with texts that it
// replaces a frame later.
class WatchfulLoop : public app::FrameLoop {
 public:
  using FrameLoop::FrameLoop;

 private:
  void frame() override {
    FrameLoop::frame();
    expectNoPlaceholders();
    std::map<const engine::Node*, int> seen;
    // After an error all stands still, and goes with the restart.
    const bool goesOn = m_kelpmoor && !m_kelpmoor->m_bExit;
    const engine::Node* scene = goesOn ? m_kelpmoor->myShop.get() : nullptr;
    for (const engine::Node* node :
         scene ? scene->children() : std::span<const engine::Ref<engine::Node>>()) {
      if (node->z() < Z_POPUP || !node->isVisible() || dynamic_cast<const Popup*>(node)) continue;
      const bool isLine = engine::namedNode(node, "sprText");
      if (!isLine && !engine::namedNode(node, "layerNumber")) continue;
      const engine::Node* above = coverOf(*node);
      const bool isNew = !m_seen.contains(node);
      // Whatever opens does so at the end of a frame.
      const int frames = above ? (isNew ? 2 : m_seen[node] + 1) : 0;
      seen[node] = frames;
      if (frames == 2)
        ADD_FAILURE() << (isLine ? "news" : "an amount") << " beneath " << typeid(*above).name();
    }
    m_seen = std::move(seen);
  }
  void expectNoPlaceholders() {
    for (const auto& [label, text] : m_first)
      if (label && label->isShown() && label->text() != text)
        ADD_FAILURE() << label->name() << " says \"" << text << "\" for a frame, then \"" << label->text()
                      << '"';
    m_first.clear();
    std::set<const Popup*> open;
    for (const auto& popup : openPopups()) {
      open.insert(popup.get());
      if (!m_open.contains(popup.get())) readLabels(popup.get());
    }
    m_open = std::move(open);
  }
  void readLabels(engine::Node* node) {
    if (auto* label = dynamic_cast<engine::Label*>(node); label && label->isShown() && !label->text().empty())
      m_first.emplace_back(label, label->text());
    for (const auto& child : node->children()) readLabels(child.get());
  }

  static const engine::Node* coverOf(const engine::Node& node) {
    const auto scene = node.parent()->children();
    const auto above =
        std::find_if(std::ranges::find(scene, &node, &engine::Ref<engine::Node>::get), scene.end(),
                     [](const auto& other) { return dynamic_cast<const Popup*>(other.get()); });
    return above == scene.end() ? nullptr : above->get();
  }

  std::set<const Popup*> m_open;
  // Of popups that have just opened.
  std::vector<std::pair<engine::Weak<engine::Label>, std::string>> m_first;
  std::map<const engine::Node*, int> m_seen;  // and for how many frames each has been covered
};
