/*
 * Builds a helpList from help.xml, one entry for each page, and copies it into the answer. The
 * request needs a session, and the list is the same for whoever asks.
 */
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Game.h"
#include "server/Records.h"

namespace server {
namespace {

// Each page stands at its address once for each language.
void listPages(Exchange& exchange) {
  constexpr int inGame = 1;
  const pugi::xml_document& file = dataFile(exchange.game.settings(), "help.xml");
  const std::string web = file.document_element().attribute("web").value();
  pugi::xml_document document;
  pugi::xml_node list = document.append_child("helpList");
  for (const pugi::xml_node page : file.document_element()) {
    pugi::xml_node help = list.append_child("help");
    for (const char* title : {"title", "title2"})
      setValue(help, title, std::string(page.attribute(title).value()));
    setValue(help, "browserType", inGame);
    // The two parts are joined as they stand, so a slash between them has to come from help.xml:
    // "w/" and "a" give "w/a.html" and "w/a_en.html".
    const std::string address = web + page.attribute("page").value();
    setValue(help, "url", address + ".html");
    setValue(help, "url2", address + "_en.html");
  }
  exchange.answer.copy(list);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {1045, Proof::Session, "help pages", "", "", "", listPages},
};

}  // namespace

const Feature features::help = {.rows = ROWS};

}  // namespace server
