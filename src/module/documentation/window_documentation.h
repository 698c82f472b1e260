#pragma once
// The documentation of one window: pictures, general information, controls, menus.

#include "base/containers/reference_counting.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/property_documentation.h"

#include <memory>
#include <optional>

class CEBase;
class CEOptionMenu;
class CManipObjetFenetre;
class CObjetFenetre;
class IEcritureDossier;

// There is one for each kind of windows; it has one of them open at a time.
class CDossierFenetre
{
public:
    explicit CDossierFenetre(CManipObjetFenetre& clManip);
    ~CDossierFenetre();
    CDossierFenetre(const CDossierFenetre&) = delete;
    CDossierFenetre& operator=(const CDossierFenetre&) = delete;

    bool bOuvre(const CXYString& sNom);
    void Ferme();
    bool bGetObjet(CXYString& sNom, int& nType) const; // false while none is open
    void FixeOptionProprietes(bool bRemplies) { m_bRempliesSeules = bRemplies; } // only properties with a value

    void ImprimeInfoGenerales(IEcritureDossier& clEcriture);
    bool bAMenus() const;
    void ImprimeMenus(IEcritureDossier& clEcriture);

    struct stPLAN
    {
        int nNumero = -1; // -1: the window has no planes
        CXYString sNom;
    };
    std::vector<stPLAN> ListePlans() const;
    void ImprimeImage(IEcritureDossier& clEcriture, const stPLAN& stPlan); // one for each pane of its tabs
    bool bAChamps() const;
    void ImprimeListeChamps(IEcritureDossier& clEcriture); // a table for each kind, container by container
    void ImprimeDetailChamps(IEcritureDossier& clEcriture);

private:
    using CElements = std::vector<const CEBase*>;
    void ImprimeIdentite(IEcritureDossier& clEcriture);
    void ImprimeNote(IEcritureDossier& clEcriture, const CEBase& clElement);
    void ImprimeGroupes(IEcritureDossier& clEcriture, const CEBase& clElement, std::span<const int> tabIds, int nGroupes);
    void ImprimeStatistiques(IEcritureDossier& clEcriture) const;
    void ImprimeMenu(IEcritureDossier& clEcriture, const CEOptionMenu& clMenu, const CXYString& sTitre) const;
    void ImprimeSectionChamps(IEcritureDossier& clEcriture, const CEBase& clConteneur);
    void ImprimeTypeChamps(IEcritureDossier& clEcriture, const CElements& tabElements, int nType) const;
    void ImprimeSectionDetails(IEcritureDossier& clEcriture, const CEBase& clConteneur);
    void ImprimeDetail(IEcritureDossier& clEcriture, const CEBase& clElement);
    CXYString sTitreConteneur(const CEBase& clConteneur) const;
    DWORD dwOptions() const { return m_bRempliesSeules ? DOCPROP_SANSVIDE : 0; }

    CManipObjetFenetre& m_clManip;
    CTReference<CObjetFenetre> m_clObjet;
    CListeLangue m_clLangues;
    std::optional<CProprieteModifieur> m_clModifieur;
    std::optional<CDocumentationProprietes> m_clProprietes;
    CProprietesEcrites m_tabEcrites; // of the current element
    bool m_bRempliesSeules = false;
};
