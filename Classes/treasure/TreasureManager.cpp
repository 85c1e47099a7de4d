#include "treasure/TreasureManager.h"

#include "network/RequestFields.h"

void TreasureManager::treasureAppear() {
  sendSigned(910, RequestFields().user());
}
