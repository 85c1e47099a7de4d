#pragma once

#include <array>
#include <vector>

#include "common/IShowsOffers.h"
#include "common/ListScreen.h"
#include "common/Tabs.h"
#include "social/NoteInfo.h"
#include "social/NoteManager.h"

class Request;

// A guest book: public notes, secret ones and, in the player's own, who has liked the restaurant. Each tab is
// asked for when it is looked at first, and goes on when its list is pulled beyond the end.
class Note : public ListScreen, public IShowsOffers {
 public:
  bool init(UserInfo* owner);
  void show(engine::Node* over) override;
  void closeClicked() override;
  void lookAgain() override;
  // Others may have written meanwhile.
  void offersChanged() override;
  int cellCount(engine::ListView* list) override;
  void scrolled(engine::ListView* list) override;

  bool isOwn() const;
  int noteKind() const;  // of the notes that are shown
  // The notes that the server has listed last follow those that are shown.
  void showAnswer();
  // In the own book all, elsewhere what the player has written.
  bool mayDelete(const NoteInfo& note) const;

 private:
  static constexpr int TABS = 3;
  struct Page {
    std::vector<engine::Ref<NoteInfo>> notes;
    bool isListed = false;
    bool isWhole = false;
    float place = 0;
  };

  engine::ListCell* makeRow(int index) override;
  // A club's notes may be long.
  bool grows(int /*index*/) const override { return noteKind() == NoteManager::PRIVATE; }
  Page& page() { return m_pages.at(m_tabs->chosen()); }
  void drawCnt() const;
  void categoryClicked(int tab);
  void InitList(float place);

  void forgetOtherTabs();
  void getNoteList();
  void onGetNoteListCompleted(const Request& answered);
  void seen(double noteId) const;

  void writeClicked();
  void onWriteNoteCompleted();

  void checkDelete();  // whether there is something that the player may delete
  void checkClicked();
  void tickAll(bool on);
  bool hasTicked();
  void deleteClicked();
  void deleteTicked();
  void onDeleteNoteCompleted();

  engine::Ref<UserInfo> m_owner;
  engine::Ref<Tabs> m_tabs;
  std::array<Page, TABS> m_pages;
  std::string m_written;  // on its way
  bool m_isAsking = false;
  bool m_comesAnew = false;  // the page that shows, from its beginning
  bool m_selectsAll = false;
};
