# A result star lights up, each higher than the last: a grace note, the star, its glitter.
kind big
length 900
series 3
celesta       @     0   70   84
glockenspiel  @     0   70   56
glockenspiel  @+5  75  420   80
celesta       @+5  75  520   92
harp          @    75  520   84
harp          @-5  75  520   70
crackle       85  420  -17  4000  9500
