/*
 * Sets when a cooking ends, leaving the boost's effect to rules::endOfWork.
 */
#include "cookbook/Cooking.h"

#include "rules/Cooking.h"

void Cooking::setCookingEndTime(double start, int seconds, double boostEnd) {
  endTime = rules::endOfWork(start, seconds, boostEnd);
}
