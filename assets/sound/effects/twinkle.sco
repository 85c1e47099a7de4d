; A small star rises.
i "bell" 0    0.5 C6 0.2 1
i "bell" 0.07 0.5 E6 0.2 1
i "bell" 0.14 0.5 G6 0.2 1
i "bell" 0.21 0.5 B6 0.2 1
i "bell" 0.28 0.9 D7 0.25 1
