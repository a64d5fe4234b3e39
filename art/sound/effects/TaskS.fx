# One goal of the level is reached: a nod, a tick, a small bow.
kind big
length 860
marimba    A4    0   90  88
kalimba    A5    0  100  84
celesta    D5   90  120  76
kalimba    D6   90  120  88
celesta    A5  180  420  84
celesta    E6  180  480  90
harp       A4  180  420  70
glockenspiel  E6  180  260  44
