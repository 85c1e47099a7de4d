; A whisk goes round in a bowl, and a spoon rings at its rim.
i "whoosh" 0    0.2 1800 3000 0.45
i "whoosh" 0.16 0.2 2000 3300 0.45
i "whoosh" 0.32 0.2 1800 3000 0.45
i "whoosh" 0.48 0.2 2000 3300 0.45
i "bell"   0.7  0.5 C7 0.25 1
i "bell"   0.82 0.6 E7 0.25 1
