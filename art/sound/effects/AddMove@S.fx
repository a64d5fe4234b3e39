# One more move arrives at the counter, each a step higher than the one before.
kind board +1
length 330
series 5
kalimba       @      0  120  92
celesta       @     15  240  88
glockenspiel  @+5   15  160  40
pop            0    60   -4  @-3  @+4
