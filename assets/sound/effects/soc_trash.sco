; Two strokes of a broom, then it is clean.
i "whoosh" 0    0.3 2600 1500 0.6
i "whoosh" 0.32 0.3 2800 1500 0.6
i "bell"   0.7  0.6 D6 0.2 1
i "bell"   0.78 0.6 A6 0.2 1
