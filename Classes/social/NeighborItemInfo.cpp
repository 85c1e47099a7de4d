/*
 * A row with a player's place and, where the list is about one, a score with its picture. The two
 * init methods differ in where place and score come from, a neighbour list or a weekly contest,
 * and both end in read, which draws them.
 */
#include "social/NeighborItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "social/FriendInfo.h"

// The cafe categories read the same fields as those of the first floor, so the FriendInfo must
// come from a list asked for that floor.
NeighborItemInfo::Score NeighborItemInfo::scoreOf(const FriendInfo& one, Category category) {
  switch (category) {
    case LIKES:
      return {"social/score_likes.png", static_cast<double>(one.likeCnt)};
    case BEST_SALES:
    case CAFE_BEST_SALES:
      return {"social/score_sales.png", static_cast<double>(one.bestScore)};
    case REPUTATION:
    case CAFE_REPUTATION:
      return {"social/score_reputation.png", static_cast<double>(one.specialPoint)};
    case SOCIAL_LEVEL:
      return {"social/score_social.png", static_cast<double>(one.socialLevel)};
    case RANKING_SCORE:
    case CAFE_RANKING_SCORE:
      return {"social/score_ranking.png", static_cast<double>(one.rankingScore)};
    case DONATION_LEVEL:
      // The level counts from 0 and is shown from 1: a foodBankLevel of 4 reads 5, as in the title
      // of the hall of fame.
      return {"social/score_donations.png", one.foodBankLevel + 1.0};
    // These have no score picture. The empty Score returned below makes read stop after the place.
    case LEVEL:
    case LATEST_LOGIN:
    case SAME_LEVEL:
      break;
  }
  return {};
}

bool NeighborItemInfo::init(FriendInfo* whose, Category category) {
  return read(whose, whose->rank, scoreOf(*whose, category));
}

bool NeighborItemInfo::init(FriendInfo* whose, rules::Contest contest) {
  // Indexed by the contest, so the pictures must stay in the order of rules::Contest.
  static constexpr const char* pictures[] = {
      "social/score_grade.png",     "social/score_dishes.png", "social/score_cleaning.png",
      "social/score_takeout.png",   "social/score_pets.png",   "social/score_truck.png",
      "social/score_donations.png",
  };
  // The place is the order within the contest here, not the rank of the neighbour lists.
  return read(whose, whose->order, {pictures[contest], whose->weekly.at(contest)});
}

bool NeighborItemInfo::read(FriendInfo* whose, int place, Score score) {
  if (!PlayerRow::read("ccb/social/neighborItem.ccbi", whose, VisitFrom::NEIGHBOURS)) return false;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, engine::Align::Center, 0, 0, place,
                                     node("layerPlace"),
                                     QtGraphics::NumberFormat{.scale = 0.9F, .maxWidth = 64});
  // Without a picture the row is complete, and its score sprite stays as the layout has it.
  if (!score.picture) return true;
  m_kelpmoor->qtGraphics->setSprite(sprite("sprScore"), score.picture);
  drawPrice("sprScore", score.value);
  return true;
}

HandPlace NeighborItemInfo::placeToVisit() const {
  HandPlace place = button("btnVisit");
  // The hand comes from below, across the next row; FriendRecommend::taught raises this row for
  // that reason.
  place.fromBelow = true;
  return place;
}
