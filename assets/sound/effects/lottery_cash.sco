; A fanfare.
i "horn" 0    0.14 G4 0.18
i "horn" 0.14 0.14 C5 0.18
i "horn" 0.28 0.14 E5 0.18
i "horn" 0.42 0.95 G5 0.2
i "horn" 0.42 0.95 E5 0.14
i "horn" 0.42 0.95 C5 0.14
i "bell" 0.42 0.9  C7 0.08 1
i "bell" 0.54 0.9  E7 0.08 1
i "bell" 0.66 0.8  G7 0.06 1
