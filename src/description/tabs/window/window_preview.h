#pragma once
// The picture of a window that its description shows: a live copy, which follows what the tab holds.

#include "base/containers/reference_counting.h"
#include "dialogs/fields/control_previews.h"

class CAny;
class CEFenetre;
class IFenetreVivante;

class CApercuFenetre : private IObjetApercu
{
public:
    explicit CApercuFenetre(const CEFenetre& clFenetre);
    ~CApercuFenetre() override;

    void Montre(HWND hZone); // once; until then the picture has no window
    void EcritPropriete(int nId, const CAny& clValeur);
    void Etire(SIZE taille); // what is anchored follows
    CStaticAcceuil& clGetStatique() { return m_clStatique; }
    IFenetreVivante& clGetVivante() const { return *m_pclVivante; }

private:
    void Detache() override {}
    HWND hGetFenetre() override;
    bool bAttache(HWND hHote, bool bHoteDonne) override;
    void Redimensionne(int nLargeur, int nHauteur) override;
    SIZE GetTaille() override;

    CTReference<IFenetreVivante> m_pclVivante;
    SIZE m_dedans; // for which its controls lie now, whatever bars have come or gone
    CStaticAcceuil m_clStatique;
};
