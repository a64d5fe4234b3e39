# A pack goes and uncovers a piece of the picture: a ribbon is pulled, a window opens.
kind big
length 1100
pop        0    90   -1  500  1700
rustle     0   300   -4  800  5000
harp       A4    0  260  86
harp       E5   70  260  88
harp       A5  140  300  90
celesta    B5  240  200  86
celesta    E6  330  500  92
glockenspiel  E7  420  260  34
swoosh    40  460   -7  500  3400
crackle  240  560  -17  3500  9000
