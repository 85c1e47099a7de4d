; A waiter sings a welcome.
i "syllable" 0 0.2 0.3 120 135 140 "u" "e" 1
i "syllable" 0.2 0.25 0.33 165 180 175 "e" "u" 1
i "syllable" 0.45 0.45 0.35 150 140 110 "o" "m" 1
