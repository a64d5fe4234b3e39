# The key lands in its counter: the same metal, home.
kind board
length 500
kalimba       D5    0  100   90
woodblock     A5    0   30   56
glockenspiel  A6    0   80   60
glockenspiel  D6   70  260   66
celesta       D6   70  300   84
