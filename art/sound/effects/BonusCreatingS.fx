# A match makes a special tile: three magic steps, the last one sparkles.
kind board
length 640
kalimba       E5    0  120  84
celesta       E5    0  160  84
celesta       A5   65  160  88
celesta       D6  130  360  96
glockenspiel  D7  135  200  34
harp          D5  130  300  64
swoosh        0   280  -12  700  3600
