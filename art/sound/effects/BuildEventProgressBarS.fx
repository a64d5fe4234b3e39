# The event's bar fills: kalimba steps, each a little closer to the goal.
kind board
length 620
kalimba    D5    0   70  80
kalimba    E5   65   70  84
kalimba    G5  130   70  88
kalimba    A5  195   70  92
kalimba    D6  260  240  96
celesta    D6  260  260  60
swoosh      0  300  -11  500  2600
