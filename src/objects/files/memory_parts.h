#pragma once

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "objects/files/project_file.h"

#include <map>
#include <memory>
#include <vector>

class CObjetKX;

// The parts of an element: those written last are in memory, the others still in the file, or in another store.
//
// A part has a kind (ePARTIE) and, when it is one of several of its kind, a number from 1 on.
class CEltProjetFilePartieMemoire
{
public:
    static constexpr int nPREMIERE = 0; // the first one, whatever its number

    explicit CEltProjetFilePartieMemoire(CObjetKX* pclObjet = nullptr) : m_pclObjet(pclObjet) {}

    // Where the parts are that aren't in memory. Lent; null for none.
    void FixeFichier(CEltProjetFile* pclFichier) { m_pclFichier = pclFichier; }
    void FixeSource(CEltProjetFilePartieMemoire* pclSource) { m_pclSource = pclSource; }
    CObjetKX* pGetObjet() const { return m_pclObjet; }

    // In the order of the file, and empty for a part without number. False when there is no part of the kind.
    bool GetNumeros(int nGenre, std::vector<int>& tabNumeros);
    // The buffer takes the part with the way in which it is stored. False when there is none, or it is damaged.
    bool bLitPartie(int nGenre, int nNumero, CKXBuffer& clBuffer);
    // Takes a copy. The first one written drops what there was of its kind.
    void EcritPartie(int nGenre, const CKXBuffer& clBuffer, bool bPremiere = true, int nNumero = 0);
    int nGetTaillePartie(int nGenre); // 0 when there is none
    void nEcritPartie(int nGenre, const void* pDonnees, DWORD dwTaille);
    void Retire(int nGenre) { m_tabGenres[nGenre].clear(); }             // also what the file or the other store has
    bool bCopieGenre(CEltProjetFilePartieMemoire& clSource, int nGenre); // all its parts, if it has any
    bool bChargeTout();                                                  // into memory, so that the file may change
    void Vide() { m_tabGenres.clear(); }                                 // forgets what is in memory
    void PrendMemoire(CEltProjetFilePartieMemoire& clAutre) { m_tabGenres = std::move(clAutre.m_tabGenres); }

    // Parts that are texts; -1 when there is none.
    int nGetLongueurTexte(int nGenre);
    int nCopieTexte(int nGenre, CXYString& sTexte);
    void EcritTexte(int nGenre, const CXYString& sTexte);

    // Writes every part but the header, in order, to a file that has the header already.
    bool bEcritDans(CEltProjetFile& clFichier, int nNbGenres);

    CXError& clGetErreur() { return m_clErreur; }

private:
    struct stPARTIE
    {
        int nNumero;
        std::unique_ptr<CKXBuffer> pclBuffer;
    };

    bool bLitStockee(int nGenre, int nNumero, CKXBuffer& clBuffer);
    bool bLitDuFichier(int nGenre, int nNumero, CKXBuffer& clBuffer);
    bool bChargeGenre(int nGenre);
    bool bEcritGenre(CEltProjetFile& clFichier, int nGenre);
    bool bAbsente(int nGenre, int nNumero);

    CObjetKX* m_pclObjet;
    CEltProjetFile* m_pclFichier = nullptr;
    CEltProjetFilePartieMemoire* m_pclSource = nullptr;
    std::map<int, std::vector<stPARTIE>> m_tabGenres;
    _CXErrorModule355 m_clErreur;
};
