# Two special tiles go off as one: a double blow, and a harp and bells that open far above it. The biggest sound of a board.
kind big +3
length 1400
thump       0  260    2  640  120
thump     120  300    3  520  100
swoosh      0  560    5  3200  600
marimba       G4     0  220  104
marimba       D5     0  220  104
marimba       A4   120  260  108
marimba       E5   120  260  108
harp          D5   120  500  92
harp          A5   165  500  94
harp          D6   210  500  98
harp          E6   255  600  98
celesta       A5   310  700  86
celesta       D6   370  700  90
celesta       A6   450  700  80
glockenspiel  D7   530  500  36
crackle   150  900   -5  1800  8000
