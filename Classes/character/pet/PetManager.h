#pragma once

#include "network/QtHttpClient.h"

class PetInfo;
class Whale;
struct PetUpgradeInfo;
struct Reward;

// Pets and strays.
class PetManager : public QtHttpClient {
 public:
  // --- Pets ---
  // How they grow, and whales with them; none outside the table.
  static const PetUpgradeInfo* getPetUpgradeInfo(int level);
  // Takes a gift. A side dish already lies in its storage, whose new state goes along.
  Request* touchPet(const PetInfo& pet, const Reward& gift);
  // Food for the next one, for so much viroru.
  Request* getFood(const PetInfo& pet, int cash);
  // Its new name.
  Request* updatePet(const PetInfo& pet);

  // --- The baby whale, which eats as pets do ---
  Request* getWhaleFood(const Whale& whale, int cash);
  Request* updateWhale(const Whale& whale);

  // --- Strays ---
  Request* touchStreetPet(int kind, int gold);
  // Calls the next one, for so much viroru.
  Request* getStreetPet(int cash);
  // The kind that comes next, after one was fed.
  int nextStreetPet() const { return m_nextStreetPet; }

 private:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

  int m_nextStreetPet = 0;
};
