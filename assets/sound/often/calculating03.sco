; The other till: two keys, and its bell is lower.
i "chop" 0    0.04 1900 0.2
i "chop" 0.07 0.04 2100 0.2
i "wood" 0.13 0.22 D6 0.25
