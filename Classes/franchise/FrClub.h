#pragma once

#include <vector>

#include "common/ListScreen.h"
#include "franchise/FrInfo.h"
#include "franchise/FrUserInfo.h"

class Request;

// A club's page: its card, and its members below. From here the player can join it.
class FrClub : public ListScreen {
 public:
  bool init(int frId);
  void show(engine::Node* over) override;
  void lookAgain() override;
  void playerReturns() override { getFrInfo(); }
  int cellCount(engine::ListView* list) override;

  // The club that the server has told of last.
  virtual void showAnswer();
  const FrInfo& club() const { return *m_club; }
  // The club has room, and the player none yet.
  bool canJoin() const;
  void joinClicked();

 protected:
  void writeTitle(const std::string& name);
  // Asks for everything anew.
  void getFrInfo();
  // The page of a layout of its own.
  bool read(std::string_view layout, int frId, const engine::Bindings& bindings = {});
  void changeMember(int userId, int role);

 private:
  engine::ListCell* makeRow(int index) override;
  bool grows(int index) const override { return index == 0; }
  void onGetFrInfoCompleted(const Request& answered);
  void onJoinCompleted();

  int m_frId = 0;
  engine::Ref<FrInfo> m_club = engine::make<FrInfo>();
  std::vector<engine::Ref<FrUserInfo>> m_members;
};
