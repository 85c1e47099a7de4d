; A lid is put on a large pot, in which something thick bubbles.
i "bell"   0    0.5 E5 0.15 3
i "thud"   0    0.2 140 0.5
i "bubble" 0.25 0.14 150 260 0.50
i "bubble" 0.42 0.12 190 330 0.40
i "bubble" 0.60 0.16 130 240 0.55
i "bubble" 0.74 0.10 210 380 0.35
i "bubble" 0.90 0.15 160 300 0.50
i "bubble" 1.08 0.12 200 350 0.40
i "bubble" 1.20 0.16 140 250 0.50
