#pragma once

class CObjetFenetre;

// People who maintain the product's own windows are warned, once, when one of these has lost its style sheet: an update
// would take its look away. They may close the program then.
void VerifieGabaritEnvironnement(const CObjetFenetre& clObjet);
