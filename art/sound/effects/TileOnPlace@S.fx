# A tile comes to rest: the driest touch of wood there is, all day long, five pitches.
kind soft
length 110
series 5
marimba    @   0   40  70
woodblock  @   0   25  34
pop        0   30  -12  900  500
