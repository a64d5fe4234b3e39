# A winged chest lands on the map: three wing beats and a greeting.
kind board
length 690
marimba    D5    0   60 106
swoosh     0   130    1  500  1500
swoosh   140   130    1  560  1700
swoosh   280   130    1  620  1900
celesta    A5  120  160  76
celesta    D6  260  160  84
celesta    E6  400  300  88
glockenspiel  A6  400  240  36
