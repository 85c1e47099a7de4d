; Two coins.
i "bell" 0    0.2  E6 0.2 1.5
i "bell" 0.07 0.35 B6 0.25 1.5
