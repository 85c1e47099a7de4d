; A guest is amazed.
i "syllable" 0 0.75 0.35 110 190 115 "u" "a" 1
i "syllable" 0.6 0.3 0.2 130 120 110 "o" "u" 1
