# Five more moves are bought: three diamonds clink, and the life ring lets go of its rope. A rescue, no till; the moves that
# take off at the same time have a sound of their own.
kind big -2
length 720
glockenspiel  E7    0   60  66
kalimba       D5    0   90  88
glockenspiel  A6   55   60  62
glockenspiel  D7  110  120  60
celesta       A5  110  240  80
woodblock     A5  160   40  80
thump        160   90   -5  800  300
rustle       170  240   -8  900  4600
swoosh       170  440   -1  500  3600
