# The magic hat opens: out comes everything, upwards.
kind board
length 680
pop        0   100    1  400  2000
marimba    A4    0  100  90
harp       D5   30  160  86
harp       E5   65  160  88
harp       A5  100  200  92
celesta    D6  140  340  90
glockenspiel  E7  170  160  30
glockenspiel  D7  260  200  28
rustle     0   260   -8  900  5000
crackle  130   420  -14  3000  9000
