; A ribbon is pulled, the lid pops off, and it shines.
i "whoosh" 0    0.25 900 3500 0.5
i "bubble" 0.22 0.08 350 1100 0.6
i "string" 0.3  0.8  G4 0.25
i "string" 0.36 0.8  C5 0.25
i "string" 0.42 0.9  E5 0.25
i "bell"   0.48 0.8  G6 0.15 1
i "bell"   0.56 0.8  C7 0.15 1
