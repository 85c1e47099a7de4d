/*
 * Makes a text field, gives it the shared looks and hands it back already added to the layout.
 */
#include "common/EditField.h"

#include "engine/input/EditBox.h"

engine::EditBox* addEditField(engine::Node* layout, engine::Vec2 left, engine::Size size, int limit) {
  constexpr float fontSize = 24;
  auto* field = engine::create<engine::EditBox>(size, "ui/00COM/blank01.png");
  // Of the box's own picture nothing shows.
  field->setOpacity(0);
  field->setAnchor(0, 0.5F);
  field->setPosition(left);
  field->setFontSize(fontSize);
  field->setPlaceholderFontSize(fontSize);
  field->setTextColor(engine::BLACK);
  field->setLimit(limit);
  layout->addChild(field);
  return field;
}
