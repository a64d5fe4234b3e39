# Four arrows sweep to the edges of the board: one blow, then air that opens in both directions.
kind big -1
length 860
thump     0  200   -1  760  170
swoosh    0  460    8  600  4200
swoosh   40  420    4  2400  400
marimba       A4    0  180  100
marimba       E5    0  180   96
harp          A4    0  200   80
harp          D5   50  200   84
harp          E5  100  200   86
harp          A5  150  200   88
harp          D6  200  300   92
harp          E6  250  400   84
crackle  120  420  -12  2400  8000
