#pragma once

// Gives Java the functions through which it reports results, and a play script with it. Once, at launch.
void exportToJava();
