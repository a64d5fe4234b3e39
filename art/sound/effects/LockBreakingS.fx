# Ice cracks: one dry snap, glassy splinters that fall.
kind board
length 430
woodblock     B5    0   30  84
xylophone     A6    0   50  70
crackle       0   280   -1  2200  9000
thump         0    70   -9  1400  500
glockenspiel  B6   30   70  54
glockenspiel  E7   70   60  40
glockenspiel  A6  125   90  46
glockenspiel  D6  190  140  36
