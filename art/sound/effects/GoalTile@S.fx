# A tile arrives at its goal: a drop of wood with a glint, one step higher for each that follows closely. Heard more than anything
# but the landing of tiles, so it is short and round; bells belong to the cascades.
kind touch -2
length 180
series 8
kalimba       @      0   80  84
marimba       @      0   50  62
glockenspiel  @     12   70  18
