# A sun is collected and flies up: five warm bells of one family.
kind board
length 360
series 5
celesta       @     0  120   90
glockenspiel  @+5  30  140   46
kalimba       @     0   90   60
pop           0    60  -10  @  @+3
crackle      40   200  -22  4000  9000
