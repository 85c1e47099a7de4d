/*
 * Asks the server for the help pages and turns each help node of the answer into a HelpInfo, in
 * the answer's order.
 */
#include "setting/HelpManager.h"

#include <pugixml.hpp>

#include "network/RequestFields.h"
#include "network/XmlReader.h"

Request* HelpManager::getHelpList() {
  return sendPlain(1045, RequestFields(2).user());
}

bool HelpManager::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  // Cleared only after a good result: a failed answer keeps the earlier list, and a repeated one
  // does not double it.
  pages.clear();
  for (const pugi::xml_node& node : body.child("helpList").children("help")) {
    const auto& page = pages.emplace_back(engine::make<HelpInfo>());
    xml::read(node, "title", page->title);
    xml::read(node, "title2", page->title2);
    xml::read(node, "browserType", page->browserType);
    xml::read(node, "url", page->url);
    xml::read(node, "url2", page->url2);
  }
  return true;
}
