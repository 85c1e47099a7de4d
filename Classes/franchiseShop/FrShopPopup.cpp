/*
 * Shows the clubhouse's bubble, with a button for the club and one for the skins. Either one
 * closes the bubble before the next page opens. The house is kept because the skin shop needs it.
 */
#include "franchiseShop/FrShopPopup.h"

#include "franchise/OpenClub.h"
#include "franchiseShop/FrSkinShop.h"
#include "franchiseShop/FranchiseShop.h"

bool FrShopPopup::init(FranchiseShop* house) {
  m_house = house;
  return readBubble("ccb/franchise/frShopPopup.ccbi",
                    engine::Bindings()
                        .selector("detailClicked", this, &FrShopPopup::detailClicked)
                        .selector("skinClicked", this, &FrShopPopup::skinClicked),
                    house->getScreenPlace());
}

void FrShopPopup::detailClicked() {
  close();
  openClub();
}

void FrShopPopup::skinClicked() {
  close();
  openPopup<FrSkinShop>(m_house);
}
