# A firework bursts high up: a soft pop, then coloured stars rain down.
kind big
length 1250
thump      0   170   -2  900  240
pop        0    70    0  1400  500
swoosh     0   360    4  3200  700
marimba    D5    0  200  90
harp       A5    0  400  84
harp       E6   10  400  78
crackle   60  1000   -4  2200  9000
glockenspiel  E7   90   90  46
glockenspiel  B6  170   90  42
glockenspiel  D7  260   90  38
glockenspiel  A6  360  120  36
glockenspiel  E6  480  120  32
glockenspiel  D6  610  260  30
