; A small van starts and drives off, with a toot.
i "motor" 0    2.3  18 62 95 0.5 0.5 260
i "horn"  0.35 0.14 F4 0.12
i "horn"  0.35 0.14 A4 0.12
i "horn"  0.55 0.22 F4 0.12
i "horn"  0.55 0.22 A4 0.12
