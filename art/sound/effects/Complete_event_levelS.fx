# An event level is won, the event's chest opens: a small parade that comes round the corner.
kind jingle
length 3300
flute      D5     0   130   88
flute      G5   150   130   92
flute      B5   300   280   96
flute      A5   600   130   90
flute      B5   750   130   92
flute      D6   900   430   98
flute      B5  1350   130   90
flute      E6  1500   280   98
flute      D6  1800   900  100
clarinet   B4   300   280   76
clarinet   G4   900   430   78
clarinet   G4  1500   280   78
clarinet   B4  1800   900   80
pizzicato  G3     0   150   90
pizzicato  D4   300   150   84
pizzicato  G3   600   150   88
pizzicato  D4   900   150   84
pizzicato  E3  1200   150   88
pizzicato  A3  1500   150   88
pizzicato  D4  1650   120   84
pizzicato  G3  1800   300   96
harp       G4  1800   900   86
harp       B4  1815   900   86
harp       D5  1830   900   88
harp       G5  1845   900   92
glockenspiel  G6  1950  200   44
glockenspiel  B6  2080  200   40
glockenspiel  D7  2210  600   42
crackle   1820  800  -20  3500  9500
