# The next level opens: its lock rattles, trembles, springs open, and whatever held it flies off.
kind big -2
length 1150
woodblock  A5    0   40  104
xylophone  D6    0   40   78
woodblock  E5   85   40   84
xylophone  B5   85   40   60
woodblock  A5  170   40   92
xylophone  D6  170   40   66
woodblock  E5  250   40   80
xylophone  B5  250   40   58
swoosh   250  260   -4  500  3400
pop      440   90    2  500  2000
marimba    A4  440  140   96
harp       D5  440  300   86
harp       A5  475  300   88
harp       D6  510  400   92
celesta    E6  550  400   92
celesta    A6  620  450   76
glockenspiel  D7  690  300  36
rustle   440  460   -8  900  5200
