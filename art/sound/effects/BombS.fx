# A bomb clears its neighbours: a round body, a bright lid, sugar falling.
kind big -3
length 680
thump     0  240    0  620  130
swoosh    0  340    6  2600  500
marimba       G4   0  260  100
marimba       D5   0  260  100
harp          G4   0  300   70
harp          D5  12  300   90
harp          G5  24  300   84
crackle  50  430   -6  1800  7000
glockenspiel  B6  120  120  44
glockenspiel  A6  190  120  38
glockenspiel  D6  260  240  34
