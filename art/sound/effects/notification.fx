# The phone's notification: a drop of the game's own bells, friendly among strangers.
kind jingle
mp3
length 1300
kalimba    D5    0  160  90
celesta    D5    0  200  80
celesta    A5  140  200  88
kalimba    A5  140  160  84
celesta    D6  280  700  96
glockenspiel  D6  280  500  56
harp       D5  280  600  64
