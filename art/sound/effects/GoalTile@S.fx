# A tile arrives at its goal: a small bell, one step higher for each that follows closely.
kind touch
length 230
series 8
musicbox      @      0   90  64
glockenspiel  @      0  120  40
marimba       @      0   40  50
