# Matched tiles vanish: five steps of the ladder, so that a cascade becomes a little tune.
kind board
length 430
series 5
kalimba       @     0  160  100
marimba       @     0  160   80
marimba       @-5   0  120   44
glockenspiel  @    45  120   46
pop           0    55   -9  @-5  @+2
