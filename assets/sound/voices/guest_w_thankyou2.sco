; Another cashier: a small song.
i "syllable" 0 0.16 0.3 392 392 380 "a" "a" 1.1
i "syllable" 0.16 0.16 0.3 330 330 320 "e" "e" 1.1
i "syllable" 0.32 0.16 0.3 294 294 290 "o" "u" 1.1
i "syllable" 0.48 0.36 0.3 330 350 262 "u" "i" 1.1
