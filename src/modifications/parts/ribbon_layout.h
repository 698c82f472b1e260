#pragma once

class CEChampRuban;

// The controls of each group stand in a row, as large buttons. From the right, three at a time become small ones, one
// below the other, until their pane fits. The ribbon grows to the height that this takes, and shows its first pane.
void DisposeRuban(CEChampRuban& clRuban);
