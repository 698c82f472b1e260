#pragma once

class CDocument;
class CEBase;
class IPiloteCommande;

// The element that a parameter of a script names. Null: there is none, and the script's error says so.
CEBase* pPrendElementNomme(IPiloteCommande& clParametres, int nParametre, CDocument& clDoc);
