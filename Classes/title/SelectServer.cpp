/*
 * Switches the stored server at once with each choice, but leaves the new version check to the
 * moment of closing. The server found at opening is remembered for that.
 */
#include "title/SelectServer.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "title/Title.h"

bool SelectServer::init(Title* title) {
  m_title = title;
  m_serverBefore = m_kelpmoor->option->server;
  if (!read("ccb/title/select_server.ccbi",
            engine::Bindings()
                .selector("server1Clicked", this, &SelectServer::server1Clicked)
                .selector("server2Clicked", this, &SelectServer::server2Clicked)))
    return false;
  drawChoice();
  return true;
}

void SelectServer::drawChoice() const {
  const bool isKakao = m_kelpmoor->option->server != 0;
  node("sprServer1")->setVisible(!isKakao);
  node("sprServer2")->setVisible(isKakao);
}

void SelectServer::choose(int server) {
  // Choosing the current server again makes no sound and saves nothing.
  if (m_kelpmoor->option->server == server) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->option->server = server;
  m_kelpmoor->option->saveOption();
  m_title->drawServerBtn();
  drawChoice();
}

void SelectServer::closeClicked() {
  // Compares only the ends: going from 0 to 1 and back to 0 starts no new check.
  if (m_kelpmoor->option->server != m_serverBefore) m_title->versionCheck();
  close();
}
