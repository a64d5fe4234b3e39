# Every button. The most heard sound: short, round, low in the ear.
kind touch
length 130
marimba    D5   0   60  90
woodblock  A5   0   30  36
pop        0   40  -10  500  900
