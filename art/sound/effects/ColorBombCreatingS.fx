# A match makes a colour bomb, the best that a match can make: seven notes for seven colours, and a shimmer that stays.
kind big
length 1150
kalimba       E5    0  120  84
celesta       D5    0  140  80
celesta       E5   55  140  82
celesta       G5  110  140  84
celesta       A5  165  140  88
celesta       B5  220  140  90
celesta       D6  275  160  94
celesta       E6  330  600  100
harp          D5    0  240  78
harp          G5  110  240  80
harp          B5  220  240  84
harp          E6  330  600  92
harp          A5  340  600  82
harp          D5  350  600  76
glockenspiel  A6  410  240  42
glockenspiel  D7  490  240  38
glockenspiel  E7  570  400  34
swoosh         0  480   -9  600  4200
crackle      330  700  -16  3500  9500
