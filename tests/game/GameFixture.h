#pragma once

#include <chrono>
#include <string_view>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "engine/input/Input.h"
#include "engine/system/Http.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "shop/StorageManager.h"
#include "tests/engine/Fixture.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialPointer.h"
#include "user/UserManager.h"

// The game on a host of its own: the root object with all its managers and an empty player's record, as after
// a login, but without a server. `scene` runs and is empty.
class GameTest : public engine::HostTest {
 protected:
  explicit GameTest(engine::HostOptions options = {}) : HostTest(withKey(std::move(options))) {
    scene = engine::create<engine::Scene>();
    host.runScene(scene);
    game = engine::make<Kelpmoor>();
    game->startUp();
    game->userManager = engine::make<UserManager>();
    speakEnglish();
  }

  void speakEnglish() { game->option->lang = 1; }
  void speakKorean() { game->option->lang = 0; }

  // The player's own restaurant, running and ready: an empty floor, as if the server had answered the
  // requests of the start.
  MyShop* openShop();

  // Its world alone, on the running scene: nothing is read, drawn or asked of the server.
  MyShop* openBareShop() {
    auto* shop = engine::create<BareShop>();
    scene->removeAllChildren();
    scene->addChild(shop);
    return shop;
  }

  // What the player sees under that name; none when nothing shown has it.
  engine::Node* find(std::string_view name) { return findBelow(host.runningScene(), name); }
  engine::Node* findIn(engine::Node* popup, std::string_view name) { return findBelow(popup, name); }
  template <class T>
  T* find(std::string_view name) {
    return dynamic_cast<T*>(find(name));
  }

  // Nobody will answer them.
  void forgetRequests();
  // However fast the server is, what the game has sent has no answer before `settle`.
  void holdAnswers() { host.http().hold(true); }
  // Until all that was sent has its answer.
  void settle() {
    host.http().hold(false);
    while (host.http().pending() > 0) {
      host.http().waitForAnswer(std::chrono::seconds(10));
      step();
    }
  }

  void touch(engine::Vec2 position) {
    host.input().fingerDown(0, position);
    step();
    host.input().fingerUp(0, position);
    step();
  }
  // Touches the middle of it, as a player does: what lies above gets the touch.
  void tap(std::string_view name, engine::Node* in = nullptr) {
    const engine::Node* node = in ? findIn(in, name) : find(name);
    ASSERT_TRUE(node) << name << " isn't shown";
    touch(node->toScreen({node->size().width / 2, node->size().height / 2}));
  }

  // The player is at that step of the first tutorial.
  void teach(int tutorialStep) {
    game->tutorialManager->step = tutorialStep;
    game->tutorialManager->active = true;
  }
  // What the tutorial's hand points to.
  engine::Node* hand() {
    TutorialSteps::pointHand();
    return game->tutorialPointer()->target();
  }

  engine::Ref<Kelpmoor> game;

 private:
  // The one that the data files are checked with.
  static engine::HostOptions withKey(engine::HostOptions options) {
    options.device.try_emplace("defaultKey", "Kelpmoor");
    return options;
  }

  class BareShop : public MyShop {
   public:
    bool init() {
      m_kelpmoor->myShop = this;
      listenToKeys(true);
      return Shop::init();
    }
  };

  static engine::Node* findBelow(engine::Node* node, std::string_view name) {
    if (!node || !node->isVisible()) return nullptr;
    if (node->name() == name) return node;
    for (const auto& child : node->children()) {
      if (engine::Node* found = findBelow(child, name)) return found;
    }
    return nullptr;
  }
};
