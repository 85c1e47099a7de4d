; A dish slides into the bin, and the lid falls.
i "whoosh" 0    0.3  1400 400 0.7
i "thud"   0.25 0.25 110 0.7
i "bell"   0.5  0.25 C4 0.2 5
i "bell"   0.6  0.2  Bb3 0.12 5
