# A lily opens its petals: a soft chord that unfolds.
kind board
length 690
harp       A4    0  300  84
harp       D5   60  300  84
harp       E5  120  300  86
celesta    A5  180  300  76
celesta    D6  250  360  66
swoosh     0   340  -11  500  2200
