#pragma once

class CObjetFenetre;

// It was saved, by whomever: open windows that show an internal one draw it anew.
void RafraichitFenetresQuiMontrent(CObjetFenetre& clSauvee);
