#pragma once

#include "rules/Grades.h"

// Some things ask for a tier of grades.
bool hasGrade(rules::Tier tier);

// When the restaurant isn't there yet, the player is told why it should be, and can go on to the test.
// Answers whether that happened. {} is the name of the present grade.
//
//   if (needsGrade(rules::TIER_FOR_BIKE,
//                  "배달 오토바이를 사려면\n실버 등급을 획득해야 합니다.\n\n현재 등급은 {} 입니다.",
//                  "You need to get the silver grade\nto buy the delivery bike.\n\nYour current grade is
//                  {}."))
//     return;
bool needsGrade(rules::Tier tier, const char* korean, const char* english);
