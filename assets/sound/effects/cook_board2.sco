; Herbs are chopped fast, and swept off the board.
i "chop"   0    0.09 1500 0.35
i "chop"   0.08 0.09 1620 0.4
i "chop"   0.16 0.09 1480 0.45
i "chop"   0.24 0.09 1660 0.4
i "chop"   0.32 0.09 1520 0.45
i "chop"   0.4  0.09 1640 0.4
i "chop"   0.48 0.12 1500 0.55
i "whoosh" 0.62 0.4  2500 5000 0.35
