#include "franchise/OpenClub.h"

void openClub() {}
