/*
 * Builds the popup from its layout, adds a text field and passes the dish number with the typed
 * name to the scene's cook(). init() has to succeed first, since it binds the nodes and buttons
 * that the handlers rely on. Both handlers take the popup off its parent, but only confirming with
 * a name reports to the scene.
 */
#include "tests/app/sample/NamePopup.h"

#include "engine/node/Layout.h"
#include "tests/app/sample/SampleScene.h"

namespace sample {

using namespace engine;

bool NamePopup::init(SampleScene* scene, int dish, const std::string& picture) {
  if (!Layer::init()) return false;
  m_scene = scene;
  m_dish = dish;
  Node* root =
      readLayout("ccb/sample/popup.ccbi", Bindings()
                                              .member("sprDish", m_sprDish)
                                              .member("nodeName", m_nodeName)
                                              .selector("okClicked", this, &NamePopup::okClicked)
                                              .selector("closeClicked", this, &NamePopup::closeClicked));
  if (!root) return false;
  // Centres the 1080 x 720 layout: on a layer of 1280 x 720 the root goes to (100, 0).
  root->setPosition((size().width - 1080) / 2, (size().height - 720) / 2);
  addChild(root);
  m_sprDish->setPicture(picture);

  m_editName = create<EditBox>(Size{280, 56}, "common/field.png");
  m_editName->setName("editName");
  m_editName->setAnchor(0, 0.5F);
  m_editName->setPlaceholder("Name");
  m_editName->setLimit(12);
  m_nodeName->addChild(m_editName);
  listen({.mode = Touches::Single, .swallows = true});
  return true;
}

void NamePopup::okClicked(Object*, ButtonEvent) {
  // Without a name the popup stays open and the scene hears nothing.
  if (m_editName->text().empty()) return;
  removeFromParent();
  if (m_scene) m_scene->cook(m_dish, m_editName->text());
}

void NamePopup::closeClicked(Object*, ButtonEvent) {
  removeFromParent();
}

}  // namespace sample
