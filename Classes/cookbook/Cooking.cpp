#include "cookbook/Cooking.h"

#include "rules/Cooking.h"

void Cooking::setCookingEndTime(double start, int sec, double boostEnd) {
  endTime = rules::endOfWork(start, sec, boostEnd);
}
