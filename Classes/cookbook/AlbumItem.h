#pragma once

#include "common/LayoutNodes.h"
#include "engine/input/ListView.h"

class FoodInfo;

// One recipe in the album: with its stars when the restaurant can cook it, else under a grey cover.
class AlbumItem : public engine::ListCell, private LayoutNodes {
 public:
  static constexpr engine::Size SIZE{534, 666};

  bool init();
  // The page may have shown another one before.
  void drawAlbumItem(const FoodInfo& recipe) const;

 private:
  void drawStars(int grade) const;
};
