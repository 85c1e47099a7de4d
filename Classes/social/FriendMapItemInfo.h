#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"
#include "social/FriendInfo.h"

// One restaurant on the street of friends. A tap on a friend's visits it.
class FriendMapItemInfo : public engine::ListCell, private LayoutNodes {
 public:
  static constexpr float WIDTH = 360;

  // It may have shown another one before. With the place in the list it is what the player sees on the way
  // there, and can't be pressed.
  void drawFriendInfo(FriendInfo* whose, const std::string& place = {});
  void drawMyInfo(UserInfo& player);

 private:
  void read(const char* layout);
  void drawHouse(const UserInfo& whose, const char* kind) const;
  void visitClicked(engine::Object* sender, engine::ButtonEvent event);
  void searchClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<FriendInfo> m_friend;  // whom a tap visits
  ListTap m_tap;
};
