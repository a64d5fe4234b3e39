# A tile drops into the bag: a plop that sinks, cloth around it.
kind board
length 260
series 5
pop       0   110    0  @+3  @-2
kalimba   @  30   120  72
rustle   20   170   -8  500  2600
