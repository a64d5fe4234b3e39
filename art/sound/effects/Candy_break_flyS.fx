# The key takes off from the chest: metal rings, then it is in the air.
kind board
length 560
glockenspiel  D6    0  120   70
glockenspiel  A6   45  120   60
celesta       E6   45  160   80
kalimba       A5    0  100   76
swoosh        0   440    2  600  3600
pop           0    70   -6  600  1600
