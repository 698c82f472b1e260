#pragma once
// Brings the compile errors of an editor into the host's list, element by element.

#include "checks/compile/compile_error_complement.h"

// The place that an entry of the list concerns.
struct stPositionErreur
{
    CXYString sElement;           // the full name of the element that is compiled
    IEdObjet* pclObjet = nullptr; // what contains it; null: the host's current one
};

// Errors of one compilation of an element: OuvreEntree, errors through pCreeErreur and AttacheErreur, SoldeContexte.
class CGestionErreurBase : public IGestionErreur
{
public:
    void OuvreEntree(const stPositionErreur& stPosition, ULONGLONG ullElement);
    // What the list has already, or a new error, which isn't listed yet.
    CTReference<ICplErreur> pCreeErreur(const stCLEERREURCPL& stCle);
    void PlaceErreur(CCplErreurBase& clErreur);   // gives the error the element and the place of the entry
    void AttacheErreur(CCplErreurBase& clErreur); // also lists the error; nothing without a project element
    void SoldeContexte();                         // what the list had and nobody found again goes
    void Reinitialise();

    int nGetNature() override { return 3; }
    bool bFixeActif(bool bActif) override { return std::exchange(m_bActif, bActif); }
    void CompleteErreur(ICplErreur& clErreur) override { clErreur.FixeContexte(m_ullElement); }

protected:
    CGestionErreurBase() = default;
    // The kind of the element.
    virtual CXYString sDecritElement(IEdObjet& /*clObjet*/, const CXYString& /*sElement*/) { return {}; }

private:
    static constexpr DWORD GENRE_ENTREE = 0xFFFF0002, SOUSGENRE_ENTREE = 4;
    static constexpr int CLE_TOUTES = -1;

    stPositionErreur m_stPosition;
    int m_nEntree = 0; // 0: none is open
    bool m_bActif = true;
    ULONGLONG m_ullElement = ~0ull;
    int m_nCle = CLE_TOUTES;
    DWORD m_dwMarques = 0;
    bool m_bDecrit = false;
    CXYString m_sGenreElement;
};

// Tells the host's list of the manager; nothing without a list.
void DeclareGestionErreur(IGestionErreur& clGestion);
