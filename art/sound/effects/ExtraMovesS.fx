# Moves are added: breath for another try, climbing in two leaps.
kind big
length 1150
pop        0    80   -3  500  1400
harp       D5    0  200  84
harp       E5   60  200  84
harp       A5  120  260  88
celesta    A5  120  260  76
harp       E5  280  200  86
harp       A5  340  200  88
harp       D6  400  500  98
celesta    D6  400  560  92
kalimba    D5  400  260  72
glockenspiel  A6  480  200  38
glockenspiel  D7  560  260  32
swoosh     0   480   -8  500  3400
