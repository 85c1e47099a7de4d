/*
 * Moves the clock by a random step before each deed and checks what a new day brings while the
 * game stays open. act() calls pass() first, then follows a weighted habit. pass() notes the
 * player's day, stamps and quests before it moves the clock, since its checks compare with them.
 */
#pragma once

#include "dailyQuest/DailyQuestManager.h"
#include "event/EventManager2.h"
#include "gacha/Gacha.h"
#include "tests/play/random/RandomPlayer.h"

// Somebody who leaves the window open for days, and does something now and then.
class RandomStayer : public virtual RandomPlayer {
 protected:
  static constexpr int DAYS = 10;
  static constexpr int DAY = 86'400;

  void act() override {
    using Player = RandomStayer;
    static const Habit<Player> HABITS[] = {
        {40, &Player::pressButton}, {6, &Player::tapThing},   {3, &Player::tapAnywhere}, {14, &Player::cook},
        {14, &Player::dragDish},    {6, &Player::rearrange},  {2, &Player::raiseRecipe}, {3, &Player::pan},
        {1, &Player::zoom},         {8, &Player::waitAWhile}, {3, &Player::goBack}};
    // With 400 actions a step is at most 2 * 10 * 86'400 / 400 = 4320 s, about half of that on
    // average, so the whole run takes some ten days.
    pass(draw(2 * DAYS * DAY / setting("ACTIONS", 400)));
    if (m_pauses && draw(9) == 0) {
      can(app::fill("away {}", 10 + draw(draw(2) == 0 ? 30'000 : 100)));
      return;
    }
    follow(HABITS, *this);
  }

  // The machine is awake, and the window open.
  void pass(int seconds) {
    m_played += app::fill("# {} s pass\n", seconds);
    const double midnight = player().tomorrow;
    const int stamps = player().attendance;
    const int quests = m_kelpmoor->dailyQuestManager->getMaxQuestId();
    host->clock().set(host->clock().now() + seconds);
    if (m_pauses || m_kelpmoor->userManager->getServerTimeSecs() < midnight) return;
    can("frames 20");
    ++m_midnights;
    EXPECT_GT(player().tomorrow, midnight) << m_played;
    // After 27 stamps come 28, and after 28 the count starts again at 1.
    EXPECT_EQ(player().attendance, stamps % 28 + 1) << m_played;
    // Who has just pulled the lever draws for free.
    EXPECT_TRUE(player().freeGacha == 1 || openedPopup<Gacha>()) << m_played;
    EXPECT_EQ(player().likePress, 0) << m_played;
    EXPECT_GT(m_kelpmoor->dailyQuestManager->getMaxQuestId(), quests) << m_played;
    EXPECT_TRUE(m_kelpmoor->eventManager2->checkEvent(EVENT_DECO_DISCOUNT)) << m_played;
  }

  // While set, act() may go away instead, and pass() skips the checks.
  bool m_pauses = false;
  int m_midnights = 0;
};
