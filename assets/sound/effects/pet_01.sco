; A puppy barks twice.
i "syllable" 0    0.14 0.2 260 480 210 "u" "a" 1.5
i "whoosh"   0    0.1  900 1500 0.25
i "syllable" 0.24 0.18 0.2 280 540 220 "u" "a" 1.5
i "whoosh"   0.24 0.1  900 1500 0.3
