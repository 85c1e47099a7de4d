/*
 * Draws one recipe on a page of the album. The list uses pages again, so each drawing clears the
 * old dish and stars and sets every cover one way or the other.
 */
#include "cookbook/AlbumItem.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "cookbook/FoodInfo.h"

bool AlbumItem::init() {
  setSize(SIZE);
  return readBelow(this, "ccb/album/albumItem.ccbi", {});
}

void AlbumItem::drawAlbumItem(const FoodInfo& recipe) const {
  engine::Node* dish = node("layerFood");
  dish->removeAllChildren();
  recipe.drawFood(267, 200, dish, 255, 0.6F, true);
  label("labelName")->setText(recipe.getName());

  const bool isOpen = recipe.isOpen();
  node("layerGreen")->setVisible(isOpen);
  node("layerBlue")->setVisible(!isOpen);
  node("layerGray")->setVisible(!isOpen);
  drawStars(isOpen ? recipe.grade : 0);
}

void AlbumItem::drawStars(int grade) const {
  engine::Node* stars = node("layerNumber");
  stars->removeAllChildren();
  // Grade 2 gives full stars at 192 and 222 and empty ones from 252 on; grade 0, also used for a
  // locked recipe, gives none.
  for (int star = 0; grade > 0 && star < MASTER_GRADE; ++star) {
    m_kelpmoor->qtGraphics->drawImage(
        star < grade ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
        static_cast<float>(192 + 30 * star), 484, stars);
  }
  node("sprMaster")->setVisible(grade == MASTER_GRADE);
}
