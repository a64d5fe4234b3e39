# Something was bought: two coins on the counter, a nod of the shopkeeper's bell.
kind big
length 820
kalimba       D5    0   80   84
glockenspiel  A6    0   60   70
glockenspiel  E7   60   60   56
glockenspiel  A6  130   60   60
marimba       A4  130   80   80
glockenspiel  D7  220  260   66
celesta       A5  220  360   92
celesta       D6  230  400   90
harp          D5  220  300   70
crackle       0    90  -12  3500  9000
