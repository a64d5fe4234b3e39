# The level is lost: one falling step over one chord, a sigh. Its notes fit every chord of the tune that goes on below it.
kind jingle -2
length 1600
englishhorn  B4    0   420  92
englishhorn  A4  430  1000  84
harp         A4     0   900  72
harp         D5    30   900  74
harp         A5    60   900  62
celesta      A4  430   700  56
