/*
 * Spends its time in friends' restaurants, on the map of friends and with notes. While no friend's
 * shop is open, act() goes out about every other time; otherwise it follows a weighted habit,
 * which may also happen at home. m_kelpmoor->friendShop is what tells goOut() and act() that a
 * visit is on.
 */
#pragma once

#include "social/FriendShop.h"
#include "tests/play/Cook.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody who is at their friends' more than at home: makes friends and parts with them, looks after their
// restaurants, writes and deletes notes.
class RandomVisitor : public virtual RandomPlayer {
 protected:
  void goOut() {
    comeHome();
    can("press btnSocial\nframes 20");
    constexpr const char* ways[] = {"btnFriends", "btnFriends", "btnRecommend", "btnMessage"};
    pressAny(ways);
    if (draw(3) == 0) meetPeople();
    constexpr const char* doors[] = {"btnZipA", "btnZipB", "btnZipC", "btnVisit"};
    // Not each door can be pressed at the moment, so up to six random tries are made, ending as
    // soon as a shop is open.
    for (int i = 0; i < 6 && !m_kelpmoor->friendShop; ++i) pressAny(doors);
    can("frames 10\npinch 540 428 600 60\nframes 3");
  }
  // On the map of friends, where some wait for an answer.
  void meetPeople() {
    constexpr const char* answers[] = {"btnAccept", "btnAccept", "btnAccept", "btnDecline"};
    // Each entry is a small script: pressAny() gets the first button's name, and the lines after
    // it confirm the parting.
    constexpr const char* partings[] = {"btnZipA\npress btnConfirm",
                                        "btnZipB\npress btnCheck\npress btnConfirm"};
    if (draw(3) == 0) {
      can("press btnEdit\nframes 3");
      pressAny(partings);
      can("press btnEdit\nframes 3");
    } else if (can("press btnRequest\nframes 5")) {
      // One to five requests are answered, and about half the time the question that follows is
      // left open.
      for (int i = draw(4); i >= 0; --i)
        if (pressAny(answers) && draw(1)) answer();
      can("press btnClose\nframes 5");
    }
  }
  void lookAfterFriend() {
    constexpr const char* ways[] = {"btnBalloon", "btnBalloon",      "btnStand",      "btnStand",
                                    "btnLike",    "btnLikeWithCash", "btnNextFriend", "btnNextFriend",
                                    "btnHeart",   "btnGift",         "btnPrevFriend", "btnInvite"};
    const Shop* shop = m_kelpmoor->getShop();
    // placeOfPile() is asked only when the shown shop has a pile to tap.
    if (draw(2) == 0 && shop && !shop->treasureList.empty())
      can("tap " + Cook::placeOfPile() + "\nframes 20");
    if (pressAny(ways)) {
      // When none of the buttons could be pressed, something may cover them, so half the time it
      // is closed.
      answer();
    } else if (draw(1)) {
      can("press btnClose\nframes 3");
    }
  }
  void write() {
    if (!can("press btnMessage\nframes 5")) return;
    // The text has characters that markup must escape, so a note also tries how they are sent and
    // shown.
    for (int i = draw(2); i >= 0; --i)
      if (can("tap 264 398\ntype \"Soup & <bread>\"\npress btnWrite\nframes 5")) can("press btnConfirm");
    // Delete is pressed only once a note has been ticked.
    if (draw(1) && pressOneOf("btnCheck#", 3) && can("press btnDelete\nframes 3")) answer();
    can("press btnClose\nframes 3");
  }

  void act() override {
    using Player = RandomVisitor;
    static const Habit<Player> HABITS[] = {{45, &Player::lookAfterFriend}, {12, &Player::write},
                                           {10, &Player::pressButton},     {8, &Player::waitAWhile},
                                           {3, &Player::minimise},         {2, &Player::closeAndReopen},
                                           {10, &Player::meetPeople},      {10, &Player::tapAnywhere}};
    if (!m_kelpmoor->friendShop && draw(1)) return goOut();
    follow(HABITS, *this);
  }

  // WholeGame doesn't call this one but erases the same three names itself, so a name added here
  // may be needed there too.
  std::map<std::string, std::string> belongings() const override {
    std::map<std::string, std::string> all = RandomPlayer::belongings();
    // Friends come by meanwhile, and new ones say yes.
    for (const char* theirs : {"cashierGold1", "likeCnt", "friendCnt"}) all.erase(theirs);
    return all;
  }
};
