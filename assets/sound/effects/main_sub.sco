; A drawer with shining things opens.
i "wood"   0    0.15 G4 0.3
i "wood"   0.08 0.15 C5 0.3
i "wood"   0.16 0.25 D5 0.3
i "string" 0.2  0.7  G5 0.2
