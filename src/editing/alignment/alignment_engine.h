#pragma once
// Lines up, sizes, spaces and centres elements of a window, and moves or stretches them into the room that is free.

#include "elements/selection/selection_array.h"

// What to do. Several run in an order of their own, each on what the one before left.
constexpr DWORD ALIGNE_DROITE = 0x1, ALIGNE_GAUCHE = 0x2, ALIGNE_DROITEINTERNE = 0x4, ALIGNE_GAUCHEINTERNE = 0x8,
                ALIGNE_HAUT = 0x10, ALIGNE_BAS = 0x20;
constexpr DWORD ALIGNE_GAUCHES = 0x40, ALIGNE_DROITES = 0x80; // outer sides, and captions as wide as the reference's
constexpr DWORD ALIGNE_ESPACEH = 0x100, ALIGNE_ESPACEV = 0x200;
constexpr DWORD ALIGNE_LARGEUR = 0x400, ALIGNE_HAUTEUR = 0x800;
constexpr DWORD ALIGNE_CENTREH = 0x1000, ALIGNE_CENTREV = 0x2000;     // all controls together, in their container
constexpr DWORD ALIGNE_MILIEUX = 0x4000, ALIGNE_MILIEUY = 0x8000;     // on the middle of the reference
constexpr DWORD ALIGNE_ECHANGEH = 0x10000, ALIGNE_ECHANGEV = 0x20000; // each control goes where the next one is
constexpr DWORD ALIGNE_POUSSEHAUT = 0x100000, ALIGNE_POUSSEBAS = 0x200000, ALIGNE_POUSSEGAUCHE = 0x400000,
                ALIGNE_POUSSEDROITE = 0x800000;
constexpr DWORD ALIGNE_ETENDHAUT = 0x1000000, ALIGNE_ETENDBAS = 0x2000000, ALIGNE_ETENDGAUCHE = 0x4000000,
                ALIGNE_ETENDDROITE = 0x8000000;
constexpr DWORD ALIGNE_REMPLIT = 0x10000000; // the largest free room around them

// Which element the others follow.
constexpr int REFERENCE_PREMIER = 1, REFERENCE_DERNIER = 2, REFERENCE_PLUSGRAND = 3, REFERENCE_HAUTGAUCHE = 4,
              REFERENCE_GRANDLIBELLE = 5, REFERENCE_LIBELLE = 6; // the widest caption, of large ones or of all

// A command of the menus.
struct stCOMMANDEALIGNEMENT
{
    UINT nCommande;
    DWORD dwOperations;
    int nNbMin; // of selected controls
};
const stCOMMANDEALIGNEMENT* pChercheCommandeAlignement(UINT nCommande); // null for others

class CAligne
{
public:
    CAligne() = default;
    CAligne(const CAligne&) = delete;
    CAligne& operator=(const CAligne&) = delete;
    virtual ~CAligne() = default;

    // The window is what elements without a common container are centred in.
    void Aligne(const CElementSelectionArrayEx& tabElements, DWORD dwOperations, int nReference,
                CElementSelection& clFenetre);

protected:
    // How elements are read and changed. One without a caption has no inner rectangle.
    virtual bool bGetRectInterne(const CElementSelection&, RECT&) const { return false; }
    virtual void ModifieRects(CElementSelection&, const RECT& /*rc*/, const RECT& /*rcInterne*/) const {}
    virtual RECT GetRectConteneur(const CElementSelection& clConteneur) const;
    virtual void GetMargesEspacement(CElementSelection& clElement, RECT& rcMarges, SIZE& tailleEspace) const;

private:
    using COTE = LONG RECT::*;
    struct stAXE
    {
        COTE pDebut, pFin;
    };
    static constexpr stAXE AXE_X{&RECT::left, &RECT::right}, AXE_Y{&RECT::top, &RECT::bottom};
    struct stSENS // towards one side of the container
    {
        stAXE stAxe, stTravers;
        bool bVersDebut;
    };
    static constexpr stSENS VERS_HAUT{AXE_Y, AXE_X, true}, VERS_BAS{AXE_Y, AXE_X, false},
        VERS_GAUCHE{AXE_X, AXE_Y, true}, VERS_DROITE{AXE_X, AXE_Y, false};
    struct stOPERATION
    {
        DWORD dwOperation;
        void (*pfnFait)(CAligne& clAligne);
    };
    static const stOPERATION s_tabOperations[];

    CElementSelection* pChoisitReference(int nReference) const;
    int nGetLibelle(const CElementSelection& clElement) const; // width of the caption at the left, -1 without one
    static void Deplace(CElementSelection& clElement, int dx, int dy);
    static void DeplaceAxe(CElementSelection& clElement, const stAXE& stAxe, int nDelta);

    void AligneCote(const stAXE& stAxe, COTE pCote);
    void AligneCoteInterne(COTE pCote);
    void AligneLibelles(bool bGauche);
    void UnifieLargeurs();
    void UnifieHauteurs();
    void EspaceEgal(const stAXE& stAxe);
    void CentreDansConteneur(const stAXE& stAxe, bool bEmboites);
    const CElementSelection* pGetConteneurCommun(bool bEmboites) const;
    void AligneMilieux(const stAXE& stAxe);
    void Echange(const stAXE& stAxe);

    // ---- Free room, for those of the elements that have the same container
    struct stGROUPE;
    void ReduitGroupe(const stSENS* pstSens, stGROUPE& stGroupe) const;
    int nDistanceLibre(const stGROUPE& stGroupe, const stSENS& stSens) const;
    void Positionne(const stSENS& stSens);
    void Etend(const stSENS& stSens);
    void RemplitZoneLibre();
    static void Redimensionne(const stGROUPE& stGroupe, SIZE taille, POINT ptDecalage);

    CElementSelectionArrayEx m_tabElements;
    CElementSelection* m_pclReference = nullptr;
    CElementSelection* m_pclFenetre = nullptr;
};

// In the tree of an edited window.
class CAligneFen : public CAligne
{
protected:
    bool bGetRectInterne(const CElementSelection& clElement, RECT& rc) const override;
    void ModifieRects(CElementSelection& clElement, const RECT& rc, const RECT& rcInterne) const override;
};
