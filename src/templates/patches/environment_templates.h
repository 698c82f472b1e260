#pragma once

class CObjetFenetre;

// Those who maintain the product's own windows are warned, once, when such a window has lost its style sheet: an update
// would take its look away. They may close the program then.
void VerifieGabaritEnvironnement(const CObjetFenetre& clObjet);
