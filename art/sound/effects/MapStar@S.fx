# A star that was just won pops onto its level on the map: the result star's little sister, quicker and with a bubble.
kind board +1
length 440
series 3
pop            0   60   -2  @-5  @+4
kalimba       @     0   90  80
celesta       @+5  45  280  92
glockenspiel  @+5  45  240  56
crackle       60   240  -19  4000  9500
