#pragma once

#include <array>
#include <string>

#include "common/LayoutNodes.h"
#include "common/LongList.h"
#include "common/QtLayer.h"
#include "common/Tabs.h"
#include "franchise/FrChatManager.h"
#include "tutorial/HandPlace.h"

// The club's chat, which slides in at the right edge of the restaurant: what the members say, and what
// happens in the club. New lines are asked for every five seconds; older ones when the list is pulled beyond
// its end.
class FrChat : public QtLayer, public LongList, LayoutNodes {
 public:
  bool init();
  void update(float seconds) override;
  void screenResized() override;
  int cellCount(engine::ListView* list) override;
  void scrolled(engine::ListView* list) override;
  bool wouldClaim(engine::Vec2 screen) const override;
  bool touchBegan(const engine::Touch& touch) override { return wouldClaim(touch.position); }

  void openClicked();
  void closeClicked();
  bool isOpen() const { return m_isOpen; }
  HandPlace wayOut() const { return button("btnClose"); }
  void deleteChat(FrChatInfo* line);
  // Something has happened that its lines tell of.
  void askNow() { m_wait = PERIOD; }
  // A line was tapped, at that height of the screen.
  void chatItemClicked(FrChatInfo* line, float y);
  // What the last answer has brought.
  void showAnswer();
  const engine::Ref<FrChatManager> manager = engine::make<FrChatManager>();

 private:
  static constexpr int PERIOD = 100;  // frames

  engine::Node* listPart(std::string_view name) const override { return node(name); }
  float rowHeight() const override { return 124; }
  engine::ListCell* makeRow(int index) override;
  const FrChatManager::Lines& lines() const;
  bool showsNewest() const;

  // --- The club ---
  void clubChanged();
  void languageChanged();
  void onClubNamed();
  void forgetLines();
  void drawInfo() const;
  void drawPlus() const;
  bool canAsk() const;
  void getChatList();
  void goOnAfter(const Request& answered);
  void onGetChatListCompleted(const Request& answered);
  void onCheckJoinCompleted(const Request& answered);

  // --- The panel ---
  void slide(bool open);
  void tabPressed(int tab);
  void detailClicked();
  void sendClicked();
  void onSendCompleted(const Request& answered);
  void onGetRoleCompleted(const Request& answered);
  void onDeleteChatCompleted(const Request& answered);

  engine::Ref<Tabs> m_tabs;
  std::array<bool, 2> m_hasNews{};  // by tab
  std::array<float, 2> m_places{};
  engine::Ref<FrChatInfo> m_tapped, m_deleted;
  float m_tappedY = 0;
  int m_shownClub = -1;
  bool m_isKorean = false;
  std::string m_name;        // the player's
  bool m_isCovered = false;  // by a screen, which may change what the panel tells
  int m_wait = 0;            // frames until the next question
  bool m_isOpen = false;
  bool m_isRead = false;  // it was open since the last answer, which the server doesn't know yet
  bool m_isBusy = false;
  bool m_asksForOlder = false;
  bool m_isFilled = false;
};
