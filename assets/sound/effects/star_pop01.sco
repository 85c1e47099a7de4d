; A coin lands on its pile.
i "bubble" 0    0.06 900 1500 0.3
i "bell"   0.04 0.3  A6 0.3 2
i "bell"   0.04 0.2  E7 0.1 1
