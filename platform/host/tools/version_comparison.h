#pragma once
// Pairs the parts of two versions of an element, finds what differs, and carries it over. An ancestor of both tells who
// changed what.

#include "base/errors/error_records.h"
#include "platform/host/interface/tools/element_comparison.h"

#include <array>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>

enum eVERSION : int
{
    VERSION_GAUCHE = 0,
    VERSION_DROITE = 1,
    VERSION_ANCETRE = 2,
    NB_VERSIONS = 3
};

enum class enDIFFERENCE
{
    Partie,  // only one of the versions has it
    Deplace, // the part lies in another container
    Valeur,
    Ordre, // of what lies in it, by the property that nPropriete tells
    Code   // of the event that nPropriete tells
};

struct stDIFFERENCE
{
    enDIFFERENCE eGenre = enDIFFERENCE::Valeur;
    std::array<IDiffObjet*, NB_VERSIONS> tabParties{}; // null where there is none
    int nPropriete = 0, nLangue = 0;
    std::u16string sProcedure{}; // of the part, whose code it is; empty for that of an event
    std::u16string sPartie{}, sRubrique{}, sPropriete{};
    std::array<std::u16string, NB_VERSIONS> tabTextes{};
    // Who changed it since the ancestor; both without one.
    bool bGauche = true, bDroite = true;
    bool bReportable = true;
    bool bConflit(bool bAncetre) const { return bAncetre && bGauche && bDroite; }
};

class CComparaisonVersions
{
public:
    // Texts of the module, by their numbers.
    using PFNTEXTE = std::u16string (*)(UINT);
    CComparaisonVersions(CTReference<IDiffObjetManager> clGauche, CTReference<IDiffObjetManager> clDroite,
                         CTReference<IDiffObjetManager> clAncetre, PFNTEXTE pfnTexte);

    IDiffObjetManager& clGetVersion(int nVersion) const { return *m_tabVersions[nVersion]; }
    bool bAncetre() const { return m_tabVersions[VERSION_ANCETRE] != nullptr; }
    bool bPerime() const;
    bool bFusionPossible(std::u16string* psRaison = nullptr) const;

    // Compares only one part of each and what lies in it, by their names below the window.
    void Restreint(const std::u16string& sGauche, const std::u16string& sDroite);
    void Compare();
    const std::vector<stDIFFERENCE>& tabGetDifferences() const { return m_tabDifferences; }

    // Carries from one of the two to the other, as one step of its history. The list is up to date then.
    bool bReporte(const std::vector<stDIFFERENCE>& tab, int nDe, CXError& clErreur);
    // With an ancestor only what that version changed, and the other one didn't. Answers how many are left.
    int nReporteTout(int nDe, CXError& clErreur);

private:
    struct stPARTIE
    {
        IDiffObjet* pcl;
        int nParent;
        std::array<int, NB_VERSIONS> tabPaires{-1, -1, -1}; // in the lists of the others
    };
    using CParties = std::vector<stPARTIE>;

    void ListeParties(int nVersion, IDiffObjet* pcl, int nParent);
    void Apparie(int nA, int nB);
    void CompareStructure(int nVersion);
    void CompareValeurs(const stPARTIE& stGauche);
    struct stPLACE
    {
        std::array<IDiffObjet*, NB_VERSIONS> tabParties{};
        std::array<int, NB_VERSIONS> tabPlaces{};
    };
    std::map<int, std::vector<stPLACE>> tabGetPlaces(int nPropriete) const;
    int nGetPlace(int nVersion, IDiffObjet* pcl, int nPropriete) const; // 0 for a part that isn't there
    void CompareOrdre(int nPropriete, UINT nTexte);
    void CompareCode(const stPARTIE& stGauche);
    void CompareProcedures(const std::array<IDiffObjet*, NB_VERSIONS>& tabParties);
    void AjouteCode(stDIFFERENCE st, const std::array<std::optional<CXYString>, NB_VERSIONS>& tabCodes);
    void CompareValeur(const stPARTIE& stGauche, const stPROPRIETECOMPAREE& st, int nLangue);
    std::u16string sLibelle(const stPROPRIETECOMPAREE& st, int nLangue) const;
    std::u16string sNomPartie(int nVersion, IDiffObjet* pcl) const;
    std::vector<int> tabGetLangues() const;
    // Null where there is none. The node is the part itself, or one of its procedures.
    std::optional<CXYString> sGetCode(int nVersion, IDiffObjet* pcl, int nEvenement,
                                      const std::u16string& sProcedure = {}) const;
    CXYString sGetNoeud(int nVersion, IDiffObjet* pcl, const std::u16string& sProcedure) const;
    IDiffObjet* pGetPaire(int nDe, IDiffObjet* pcl, int nVers) const;

    bool bRemplacee(int nVersion, IDiffObjet* pcl) const; // since the last comparison
    bool bApplique(const stDIFFERENCE& st, int nDe, CXError& clErreur);
    bool bReporteOrdre(const stDIFFERENCE& st, int nDe, CXError& clErreur);
    bool bReporteValeur(const stDIFFERENCE& st, int nDe, CXError& clErreur);
    // The file that the value names beside its window, if it does. False: it can't be written there.
    bool bPorteFichier(int nDe, const CAny& clValeur, CXError& clErreur);
    std::u16string sDescription(const std::vector<stDIFFERENCE>& tab, int nDe) const;
    bool bReporteCode(const stDIFFERENCE& st, int nDe);
    bool bReportePartie(IDiffObjet* pclSource, int nDe, CXError& clErreur);
    bool bRetirePartie(IDiffObjet* pclPartie, int nVersion, CXError& clErreur);

    std::array<CTReference<IDiffObjetManager>, NB_VERSIONS> m_tabVersions;
    const PFNTEXTE m_pfnTexte;
    std::array<IDiffObjet*, NB_VERSIONS> m_tabRacines{};
    std::array<CParties, NB_VERSIONS> m_tabParties;
    std::array<std::unordered_map<IDiffObjet*, int>, NB_VERSIONS> m_tabRangs;
    std::array<std::set<int>, NB_VERSIONS> m_tabRemplacees;                         // ranks
    std::array<std::optional<std::set<std::u16string>>, NB_VERSIONS> m_tabFichiers; // once they were asked for
    std::vector<int> m_tabLangues;
    std::vector<stDIFFERENCE> m_tabDifferences;
};
