#include "challenge/ChallengeManager.h"

void ChallengeManager::Init() {}

int ChallengeManager::getChallengeId() const {
  return 0;
}

int ChallengeManager::getItemId(int /*type*/) const {
  return 0;
}

int ChallengeManager::getCnt(int /*type*/, int /*count*/) const {
  return 0;
}
