#pragma once
// The documentation of one window: pictures, general information, controls, menus.

#include "base/containers/reference_counting.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/property_documentation.h"
#include "platform/host/interface/tools/documentation.h"

#include <memory>
#include <optional>

class CEBase;
class CEOptionMenu;
class CManipObjetFenetre;
class CObjetFenetre;

// The documentation of one kind of windows, which has one of them open at a time.
class CDossierFenetre final : public IDossierFenetre
{
public:
    explicit CDossierFenetre(CManipObjetFenetre& clManip);
    ~CDossierFenetre() override;
    CDossierFenetre(const CDossierFenetre&) = delete;
    CDossierFenetre& operator=(const CDossierFenetre&) = delete;

    int nGetVersion() override { return 1; }
    bool bOuvre(const CXYString& sNom) override;
    void Ferme() override;
    bool bGetObjet(CXYString& sNom, int& nType) const; // false while none is open
    bool bAInfoGenerales() const override { return m_clObjet.pclGet() != nullptr; }
    void ImprimeInfoGenerales(IEcritureDossier& clEcriture) override;
    bool bAMenus() const override;
    void ImprimeMenus(IEcritureDossier& clEcriture) override;
    std::vector<stPLAN> ListePlans() const override;
    bool bAChamps() const override;
    void ImprimeListeChamps(IEcritureDossier& clEcriture) override;
    void ImprimeImage(IEcritureDossier& clEcriture, const stPLAN& stPlan) override;
    void ImprimeDetailChamps(IEcritureDossier& clEcriture) override;
    void FixeOptionProprietes(bool bSansValeur) override { s_bSansValeur = bSansValeur; }

private:
    using CElements = std::vector<const CEBase*>;
    void ImprimeIdentite(IEcritureDossier& clEcriture);
    void ImprimeNote(IEcritureDossier& clEcriture, const CEBase& clElement);
    void ImprimeGroupes(IEcritureDossier& clEcriture, const CEBase& clElement, std::span<const int> tabIds,
                        int nGroupes);
    void ImprimeStatistiques(IEcritureDossier& clEcriture) const;
    void ImprimeMenu(IEcritureDossier& clEcriture, const CEOptionMenu& clMenu, const CXYString& sTitre) const;
    void ImprimeSectionChamps(IEcritureDossier& clEcriture, const CEBase& clConteneur);
    void ImprimeTypeChamps(IEcritureDossier& clEcriture, const CElements& tabElements, int nType) const;
    void ImprimeSectionDetails(IEcritureDossier& clEcriture, const CEBase& clConteneur);
    void ImprimeDetail(IEcritureDossier& clEcriture, const CEBase& clElement);
    CXYString sTitreConteneur(const CEBase& clConteneur) const;
    static DWORD dwOptions() { return s_bSansValeur ? 0 : DOCPROP_SANSVIDE; }

    CManipObjetFenetre& m_clManip;
    CTReference<CObjetFenetre> m_clObjet;
    CListeLangue m_clLangues;
    std::optional<CProprieteModifieur> m_clModifieur;
    std::optional<CDocumentationProprietes> m_clProprietes;
    CProprietesEcrites m_tabEcrites;          // of the current element
    static inline bool s_bSansValeur = false; // whatever the kind of windows
};
