#pragma once

struct Rules;

// Fills a board from its level record: ground and snow, start tiles without ready matches, placed items, gifts, goals.
void createLevel(Rules& rules);
