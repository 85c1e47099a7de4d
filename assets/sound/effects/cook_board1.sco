; Vegetables are cut.
i "chop" 0    0.15 900 0.6
i "chop" 0.17 0.15 960 0.55
i "chop" 0.34 0.15 880 0.6
i "chop" 0.51 0.2  940 0.7
