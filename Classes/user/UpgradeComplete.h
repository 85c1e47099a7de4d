#pragma once

#include <string>

#include "common/QtLayer.h"
#include "engine/input/Button.h"
#include "engine/node/Layout.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
class UpgradeManager;

// Base of the popups of timed upgrades: while the time runs, the player may finish the upgrade at once, for
// viroru or a magic book.
//
// The popup's layout includes "upgrade/finish" and adds its own things; the popup shows `m_layerFinish` and
// draws the price whenever it has changed.
class UpgradeComplete : public QtLayer {
 public:
  ~UpgradeComplete() override;

  // The upgrade (a category of the UpgradeManager), and what it is called in "Finish … with 12 Viroru?".
  void Init(int category, int itemId, const std::string& name);
  void drawCash(int price);
  // Sends what the player has agreed to.
  void upgradeComplete();

  virtual void closeClicked(engine::Object* /*sender*/, engine::ButtonEvent /*event*/) {}
  // The answer to `upgradeComplete`. What was paid is `m_payment`.
  virtual void onUpgradeCompleted(bool /*ok*/) {}
  void backKeyClicked() override;

 protected:
  // The popup's layout with everything of this class bound; the popup adds its own names.
  engine::Bindings bindings();

  // What the question named. The price on the button goes on falling meanwhile.
  struct Payment {
    int cash = 0;
    int book = 0;
  };
  Payment m_payment;
  int m_category = 0;
  int m_itemId = 0;
  std::string m_name;
  engine::Ref<UpgradeManager> m_upgradeManager;

  engine::Weak<engine::Button> m_btnBook;
  engine::Weak<engine::Sprite> m_sprCash;
  engine::Weak<engine::Sprite> m_sprBook;
  engine::Weak<engine::Label> m_labelCash;
  engine::Weak<engine::Label> m_labelBook;
  engine::Weak<engine::Layer> m_layerConfirm;
  engine::Weak<engine::Label> m_labelConfirm;
  engine::Weak<engine::Layer> m_layerFinish;
  engine::Weak<engine::Layer> m_layerFinishNumber;

 private:
  void cashClicked(engine::Object* sender, engine::ButtonEvent event);
  void bookClicked(engine::Object* sender, engine::ButtonEvent event);
  void confirmClicked(engine::Object* sender, engine::ButtonEvent event);
  void ask(const std::string& question, Payment payment);

  int m_price = 0;
};
