# A key appears on the map: it rings like a tiny fork.
kind board
length 620
glockenspiel  E6    0  160   76
celesta       E6    0  200   80
kalimba       A5    0  100   70
glockenspiel  A6   90  320   56
celesta       A6   90  320   56
crackle       0   260  -22  4000  9000
