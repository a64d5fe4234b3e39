# All goals are met: three glad steps up, a turn, home.
kind jingle
length 2400
pizzicato  G4     0  120   84
flute      D5     0  150   88
harp       B4     0  200   76
flute      G5   160  150   90
harp       D5   160  200   78
flute      B5   320  150   94
harp       G5   320  200   80
pizzicato  D4   320  120   80
flute      A5   480  230   92
harp       E5   480  200   78
flute      B5   720  110   90
flute      D6   840  900  100
harp       G3   840  900   84
harp       D4   855  900   80
harp       B4   870  900   82
harp       G5   885  900   86
celesta    D6   840  600   84
celesta    G6   960  600   70
glockenspiel  D6  840  400   50
glockenspiel  B6 1000  300   40
glockenspiel  G6 1160  600   44
crackle  860  700  -20  3500  9500
