; A rabbit thumps twice and squeaks.
i "thud"   0    0.12 95 0.8
i "thud"   0.16 0.14 95 0.9
i "bubble" 0.4  0.09 1500 2300 0.2
i "bubble" 0.52 0.07 1900 2600 0.2
i "bubble" 0.62 0.12 1700 2500 0.22
