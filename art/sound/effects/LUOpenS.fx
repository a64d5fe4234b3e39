# The winged chest opens and lets out a flock of bells.
kind big
length 1350
pop        0   100   -1  400  1600
marimba    G4    0  120  94
harp       D5    0  260  88
harp       A5   55  260  90
harp       D6  110  300  92
swoosh     0   520   -2  500  4000
celesta    A5  200  160  84
celesta    E6  290  160  86
celesta    B5  380  160  82
celesta    D6  470  600  92
glockenspiel  D7  300  120  36
glockenspiel  A6  420  120  38
glockenspiel  E7  540  420  34
crackle  200  800  -14  3000  9000
