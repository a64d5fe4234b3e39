# A match that came by falling, over the sound of the match: each in a row a step higher, two bells and a little glitter.
kind board
length 520
series 8
celesta       @      0  150  92
harp          @      0  200  60
celesta       @+2   70  260  88
glockenspiel  @+2   70  220  44
crackle      80  240  -24  4000  9000
