# A buried gift is freed and flies off: earth gives way, the ribbon sings.
kind board
length 540
pop        0    90    0  420  1500
rustle     0   240   -5  500  3000
harp       A4    0  160  84
harp       D5   50  160  86
harp       A5  100  200  90
celesta    D6  150  300  80
glockenspiel  A6  150  160  36
