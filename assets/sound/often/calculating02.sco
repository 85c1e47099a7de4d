; A key of the till, and its small bell.
i "chop" 0    0.05 2300 0.2
i "wood" 0.06 0.2  G6 0.25
