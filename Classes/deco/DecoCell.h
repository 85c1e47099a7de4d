#pragma once

#include "common/LayoutNodes.h"
#include "common/NumberType.h"
#include "engine/input/ListView.h"
#include "rules/Goods.h"

class CharacterInfo;

// One entry in the list of a DecoWindow or CardScreen: a card with a picture, a name, and what it costs and
// brings. Each kind of entry has a class of its own, which draws it and knows what a tap does.
//
// A finger that moves the list doesn't mean the card below it.
class DecoCell : public engine::ListCell, protected LayoutNodes {
 public:
  static constexpr engine::Size SIZE{280, 400};

  void update(float seconds) override;
  // What can be done with it, where the window offers that (DecoWindow::choose).
  virtual void showChoice(bool visible) const { node("layerChoice")->setVisible(visible); }

 protected:
  // Its layout has a `btnBack`, a `labelName`, and where there is more to tell a `btnInfo`.
  bool read(std::string_view layout);
  virtual void onButtonClicked() {}
  virtual void infoTapped() {}
  // Any other button on it. Its handler hears all events, of which one is the tap.
  void bind(std::string_view name, const engine::ButtonCallback& handler) const;
  bool isTap(engine::Object* sender, engine::ButtonEvent event);

  // It can't be had now.
  void drawGrey() const;
  void drawNumber(std::string_view layer, int x, int y, double value, engine::Align align,
                  NumberType style = NumberType::WHITE) const;
  // The price and the experience that it brings, each where there is one.
  void drawExpCashGold(const rules::Amount& price, int exp) const;
  // Somebody who works here or can be hired, with their feet at that point.
  void drawPerson(const CharacterInfo& who, engine::Vec2 feet, std::string_view animation) const;
  // The stars and the time left of their training, and the reputation that it has brought.
  void drawUpgradeInfo(CharacterInfo& who, int places);
  // As many stars as it has reached of so many, from that point to the right.
  void drawStars(engine::Node* layer, engine::Vec2 first, int reached, int places) const;

 private:
  void btnBackClicked(engine::Object* sender, engine::ButtonEvent event);
  void infoClicked(engine::Object* sender, engine::ButtonEvent event);

  bool m_isTap = false;
  engine::Weak<CharacterInfo> m_trained;  // at this moment
};
