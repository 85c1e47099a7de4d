; A wok is tossed twice over a high flame.
i "whoosh" 0    0.45 300 900 0.9
i "fry"    0.3  0.5  0.5 2200 140
i "whoosh" 0.6  0.45 350 1000 0.9
i "fry"    0.85 0.6  0.6 2200 160
i "bell"   0.3  0.15 G5 0.05 4
i "bell"   0.85 0.15 A5 0.05 4
