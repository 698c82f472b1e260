#pragma once

class CObjetFenetre;

// After the window was saved, by whomever: open windows that show it as an internal one draw it anew.
void RafraichitFenetresQuiMontrent(CObjetFenetre& clSauvee);
