#pragma once

#include "base/containers/reference_counting.h"
#include "base/files/file_stamp.h"
#include "base/values/variant_value.h"
#include "templates/model/control_style_record.h"
#include "templates/model/template_palette.h"

#include <array>
#include <list>
#include <ranges>
#include <unordered_map>

class CEBase;
class CManipGabaritChamp;
class CXError;
struct CNomEdition;

// A style sheet, of a template or of the project: the looks of its windows, and styles for their controls. A style
// keeps its address until it is removed, also when the sheet is read again.
class CGabaritFile : public CImplAddRefRelease<IPaletteManager>
{
public:
    explicit CGabaritFile(const CXYString& sChemin);
    ~CGabaritFile() override;
    int Release() override; // a cache lets go of a sheet that only it still holds

    // ---- The file. A reading that fails changes nothing.
    bool bCharge() { return bChargeFichier(false); }
    bool bChargeFichier(bool bEnteteSeule);
    bool bRecharge() { return bCharge(); }
    bool bChangeChemin(const CXYString& sChemin);
    bool bLitCorps(std::span<const BYTE> tabCorps, bool bAncien, bool bEnteteSeule = false); // what the file holds
    void EcritCorps(CKXBuffer& clBuffer) const;
    // With its sample window. The file stays as it was when it fails; one that couldn't be read is never replaced.
    bool bEnregistre(CXError& clErreur, const CXYString& sNouveauChemin = {});
    bool bEcritFenetreExemple();
    const CEmpreinteFichier& clGetConnu() const { return m_clConnu; } // of its file, as it was read or written last
    static inline bool s_bCopiesSecours = true; // developers get a copy of the former file at each save

    const CXYString& sGetChemin() const { return m_sChemin; }
    CXYString GetRepertoireFichier() const; // ends with a separator
    const CXYString& sGetRepertoireEnregistre() const
    {
        return m_sRepertoireEnregistre;
    } // where its styles' files were
    CNomEdition GetNomGabarit() const;
    std::uint64_t qwGetIdentifiant() const { return m_qwIdentifiant; }
    void NouvelIdentifiant();
    // Path and identifier as they were before a save that failed, or that only made a copy. Nothing is read.
    void ReprendIdentite(const CXYString& sChemin, std::uint64_t qwIdentifiant);
    bool bLue() const { return m_bLue; }               // the sheet came from its file, or went there
    bool bEndommagee() const { return m_bEndommagee; } // there is a file, which couldn't be read
    bool bModifiee() const { return m_bModifiee; }     // reading gave identifiers that the file doesn't have
    bool bLivree() const;                              // with the product, and so protected
    // What the sheet says of itself: new templates begin as it is; it is not for the user to change.
    bool bGabaritCreation() const { return m_bDrapeauA; }
    bool bProtege() const { return m_bProduit; }
    void FixeIndicateurs(bool bCreation, bool bProtege);

    // ---- Styles, in the order of the file
    auto tabGetChamps() { return std::views::all(m_tabChamps); }
    auto tabGetChamps() const { return std::views::all(m_tabChamps); }
    CGabaritChamp& AjouteChamp(CGabaritChamp clChamp); // a style without an identifier gets one
    CGabaritChamp& pDupliqueChamp(const CGabaritChamp& clChamp);
    void RemplaceAspect(CGabaritChamp& clStyle, const CEChamp& clChamp); // the style takes the control's looks
    void SupprimeChamp(const CGabaritChamp& clChamp);
    void Vide();

    // Null when there is none.
    CGabaritChamp* pGetGabaritParIdentifiant(DWORD dwIdentifiant);
    const CGabaritChamp* pGetGabaritParIdentifiant(DWORD dwIdentifiant) const;
    const CGabaritChamp* pGetGabaritParNom(const CXYString& sNom) const; // or by its other name; case doesn't count
    const CGabaritChamp* pGetChampParDefaut(int nTypeRAD) const;
    const CGabaritChamp* pChercheMeilleurChamp(int nType, int nTypeRAD, SIZE taille = {-1, -1}) const;
    const CGabaritChamp* pChercheMeilleurChampPourDemande(int nType, int nTypeRAD, const stEtatElement& stEtat) const;
    // The styles of a kind; unless exact, else those of the first kind that may replace it.
    std::span<const CGabaritChamp* const> pGetListe(int nTypeRAD, bool bExact) const;

    // ---- The looks of a window
    static std::span<const int> tabGetProprietes();
    const CAny& GetPropriete(int nIndice) const;   // throws outside the sixteen
    const CAny& clGetValeur(int nPropriete) const; // of one of those
    void FixePropriete(int nPropriete, const CAny& clValeur);
    void LitProprietesElement(const CEBase& clFenetre);
    void EcritProprietesElement(CEBase& clFenetre) const;
    std::vector<std::pair<int, CAny>> tabGetValeursBarre() const; // of its action bar; empty without one
    // Whether the sheet had that value before: a window that has it still follows, and the user chose none of his own.
    // Those of the window are told by their index, those of its action bar by the property.
    bool bAncienneValeur(int nCle, const CAny& clValeur) const;
    // Compares with the sheet that this one replaces, if there is one; else each save does so with the former file.
    void Remplace(const CXYString& sAncienne);

    // ---- Colours
    std::span<const COLORREF> tabGetCouleursSerie() const { return m_tabCouleursSerie; }
    void FixeCouleursSerie(std::vector<COLORREF> tabCouleurs);
    void AppliqueCouleursSerie(CEBase& clElement) const;
    CTReference<IPaletteDonneCouleur> pCreePaletteDonneCouleur(bool bDefautsPermis) const;
    CTReference<CPaletteCouleur> pGetPalette(int nSelecteur = 0) override;
    CXYString sGetNomPalette() override;
    void InvalidePalette();

private:
    friend class CManipGabaritChamp;
    struct stCONTENU;
    static constexpr int NB_PROPRIETES = 16;

    void Adopte(stCONTENU& stContenu);
    void FusionneChamps(std::vector<CGabaritChamp>& tabLus);
    void Reclasse();
    void AjusteIdentifiantLivre();
    void DeplaceImagesFenetre();
    void DeplaceImagesStyles();
    void FaitCopieSecours() const;
    DWORD nNouvelIdentifiantChamp(const CXYString& sNom) const;
    void CalculePalette();

    CXYString m_sChemin;
    CEmpreinteFichier m_clConnu;
    std::uint64_t m_qwIdentifiant = 0;
    CXYString m_sRepertoireEnregistre;
    bool m_bDrapeauA = false, m_bProduit = false;
    std::list<CGabaritChamp> m_tabChamps;
    std::unordered_map<int, std::vector<const CGabaritChamp*>> m_tabParTypeRAD;
    std::array<CAny, NB_PROPRIETES> m_tabProprietes;
    std::vector<std::pair<int, CAny>> m_tabAnciennes; // by their key
    std::vector<COLORREF> m_tabCouleursSerie;
    bool m_bLue = false, m_bEndommagee = false, m_bModifiee = false, m_bAncien = false, m_bRemplace = false;
    CManipGabaritChamp* m_pclCache = nullptr;
    CTReference<CPaletteCouleur> m_clPalette;
    bool m_bPalettePerimee = true;
};

// The identifier in the header of a template's sheet; 0 when there is none that can be read.
std::uint64_t nLitIdentifiantGabarit(const CNomEdition& clNom);
