# A match makes a cross bomb: the magic steps of a bomb, which now spread to both sides at once.
kind big -2
length 820
kalimba       E5    0  120  84
celesta       E5    0  160  84
celesta       A5   65  160  90
harp          A5   65  160  70
celesta       D6  130  160  94
harp          A4  130  300  80
celesta       E6  195  420  98
harp          E5  195  300  84
harp          D5  260  300  80
glockenspiel  A6  195  240  40
glockenspiel  D7  270  240  34
swoosh         0  300  -10  700  3600
swoosh       130  400  -12  3400  900
