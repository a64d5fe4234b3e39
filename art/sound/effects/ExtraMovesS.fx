# Moves are added: a breath while their picture gathers itself, then it takes off, and the harp climbs with it in two leaps.
kind jingle -1
length 1800
pop        0    80   -9  500  1400
harp       D5    0  240  46
celesta    A5  200  300  34
harp       D5  800  200  84
harp       E5  860  200  84
harp       A5  920  260  88
celesta    A5  920  260  76
harp       E5 1080  200  86
harp       A5 1140  200  88
harp       D6 1200  500  98
celesta    D6 1200  560  92
kalimba    D5 1200  260  72
glockenspiel  A6 1280  200  38
glockenspiel  D7 1360  260  32
swoosh     780  480   -8  500  3400
