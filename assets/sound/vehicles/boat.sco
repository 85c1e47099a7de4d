; An old boat chugs past and sounds its horn; water laps.
i "thud" 0.00 0.18 75 0.6
i "thud" 0.22 0.18 83 0.6
i "thud" 0.44 0.18 75 0.6
i "thud" 0.66 0.18 83 0.6
i "thud" 0.88 0.18 75 0.6
i "thud" 1.10 0.18 83 0.6
i "thud" 1.32 0.18 75 0.6
i "thud" 1.54 0.18 83 0.6
i "thud" 1.76 0.18 75 0.6
i "thud" 1.98 0.18 83 0.6
i "horn"   0.3 1.1 Bb2 0.3
i "horn"   0.3 1.1 F3 0.2
i "whoosh" 0.2 1   700 400 0.4
i "whoosh" 1.2 1.2 800 350 0.4
