# A chest opens: the lid creaks, light comes out. The creak slides between the notes, as hinges do.
free
kind big
length 1300
woodblock  D5    0   40   96
thump      0    90   -3  700  260
chirp     40  300  -10  230  330
harp       D5  260  300  88
harp       A5  310  300  90
harp       D6  360  400  94
celesta    E6  420  400  90
celesta    A6  500  500  76
glockenspiel  D7  620  300  36
swoosh   180  500   -5  500  3800
crackle  330  750  -13  3000  9000
