; A cat says what it wants.
i "syllable" 0   0.3 0.2 480 620 660 "m" "i" 1.5
i "syllable" 0.2 0.6 0.2 660 760 430 "a" "u" 1.5
