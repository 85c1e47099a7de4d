#pragma once

// A popup or a mode that shows prices, or what is free once a day. An event may begin or end while it is
// open, and so may a day: then it draws them anew (Today).
class IShowsOffers {
 public:
  virtual ~IShowsOffers() = default;
  virtual void offersChanged() = 0;
};
