#include "title/SelectServer.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "title/Title.h"

using engine::ButtonEvent;

bool SelectServer::init(Title* title) {
  QtLayer::init();
  m_title = title;
  m_serverBefore = m_kelpmoor->option->server;
  m_kelpmoor->pushBlackObject(this);
  engine::Weak<engine::Label> labelTitle, labelServer1, labelServer2, labelDesc;
  addLayout(engine::readLayout("ccb/title/select_server.ccbi",
                               engine::Bindings()
                                   .member("labelTitle", labelTitle)
                                   .member("labelServer1", labelServer1)
                                   .member("labelServer2", labelServer2)
                                   .member("labelDesc", labelDesc)
                                   .member("sprServer1", m_sprServer1)
                                   .member("sprServer2", m_sprServer2)
                                   .selector("server1Clicked", this, &SelectServer::server1Clicked)
                                   .selector("server2Clicked", this, &SelectServer::server2Clicked)
                                   .selector("closeClicked", this, &SelectServer::closeClicked)));
  setText(labelTitle, "서버를 선택하세요.", "Choose a server");
  setText(labelServer1, "본 서버", "Original Server");
  setText(labelServer2, "카카오 서버", "Kakao Server");
  setText(
      labelDesc,
      "카카오 서버를 선택하면 카카오 서버에 있는 계정을 복구할 수 있습니다. 신규 가입은 본 서버를 "
      "선택하세요.",
      "You can restore your account in the kakao server by selecting Kakao Server. If you want to create a "
      "new account select Original Server.");
  drawChoice();
  setEventListener(true);
  return true;
}

void SelectServer::drawChoice() {
  const bool kakao = m_kelpmoor->option->server != 0;
  if (m_sprServer1) m_sprServer1->setVisible(!kakao);
  if (m_sprServer2) m_sprServer2->setVisible(kakao);
}

void SelectServer::choose(int server) {
  if (m_kelpmoor->option->server == server) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_kelpmoor->option->server = server;
  m_kelpmoor->option->saveOption();
  m_title->drawServerBtn();
  drawChoice();
}

void SelectServer::server1Clicked(engine::Object*, ButtonEvent) {
  choose(0);
}

void SelectServer::server2Clicked(engine::Object*, ButtonEvent) {
  choose(1);
}

void SelectServer::closeClicked(engine::Object*, ButtonEvent) {
  backKeyClicked();
}

void SelectServer::backKeyClicked() {
  if (m_kelpmoor->option->server != m_serverBefore) m_title->versionCheck();
  close();
}
