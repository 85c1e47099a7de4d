/*
 * Shows the greeting from its layout, where confirming and cancelling both just close it.
 */
#include "cafe/CafeOpening.h"

bool CafeOpening::init() {
  return read("ccb/cafe/tutorial.ccbi", engine::Bindings()
                                            .selector("confirmClicked", this, &CafeOpening::closeClicked)
                                            .selector("cancelClicked", this, &CafeOpening::closeClicked));
}
