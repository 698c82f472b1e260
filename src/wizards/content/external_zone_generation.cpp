#include "wizards/content/external_zone_generation.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/window/window_element.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/content/looper_row_content.h"
#include "wizards/pages/zone_source_page.h"

#include <algorithm>

namespace {
constexpr UINT s_tabModeles[] = {CONTENU_ACTION, CONTENU_LIGNES, CONTENU_VIGNETTE}; // by eMODELE

class CZoneContenuGenerationExterneImpl final : public IZoneContenuGenerationExterne
{
public:
    CZoneContenuGenerationExterneImpl() { m_clConfiguration.FixeRectComplet(true); }

    void FixeModele(int nModele) override
    {
        const bool bConnu = nModele >= MODELE_LISTE && nModele <= MODELE_VIGNETTES;
        m_nTypeContenu = s_tabModeles[(bConnu ? nModele : int{MODELE_LISTE}) - 1];
        m_st = pChercheModeleZoneContenu(m_nTypeContenu)->stDescription;
        m_st.nModePuce = PUCE_AUCUNE;
    }
    int nGetModele() const override
    {
        const auto* p = std::ranges::find(s_tabModeles, m_nTypeContenu);
        return p == std::end(s_tabModeles) ? int{MODELE_LISTE} : static_cast<int>(p - s_tabModeles) + 1;
    }
    void FixeModeSousTexte(int nMode) override { m_st.nModeSousTexte = nMode; }
    int nGetModeSousTexte() const override { return m_st.nModeSousTexte; }
    void FixeVignette(int nVignette) override { m_st.nVignette = nVignette; }
    int nGetVignette() const override { return m_st.nVignette; }
    void FixeModePuce(int nMode) override { m_st.nModePuce = nMode; }
    int nGetModePuce() const override { return m_st.nModePuce; }
    void FixeModeLibelleGrille(int nMode) override { m_st.nModeLibelleGrille = nMode; }
    int nGetModeLibelleGrille() const override { return m_st.nModeLibelleGrille; }
    void FixeNbLignes(int nNb) override { m_nNbLignes = std::max(nNb, 1); }
    int nGetNbLignes() const override { return m_nNbLignes; }
    void FixeCode(const CXYString& sCode) override { m_sCode = sCode; }
    const CXYString& sGetCode() const override { return m_sCode; }

    void FixeTexte(int nTexte, const CXYString& sTexte) override
    {
        if (CXYString* ps = pGetTexte(nTexte)) *ps = sTexte;
    }
    CXYString sGetTexte(int nTexte) const override
    {
        const CXYString* ps = const_cast<CZoneContenuGenerationExterneImpl*>(this)->pGetTexte(nTexte);
        return ps ? *ps : CXYString();
    }
    void FixeValeur(int nSource) override { m_stSource.nSource = nSource; }
    int nGetValeur() const override { return m_stSource.nSource; }

    CEBase* pGenere(CObjetFenetre& clObjet, const RECT& rc) override;
    void PlaceExemple(const CXYString& sZone) override { CIZoneContenuIOSPlacement_Exemple(sZone).PlaceContenu(m_st); }

private:
    CXYString* pGetTexte(int nTexte)
    {
        CXYString* const tab[] = {&m_stSource.sSource,  &m_stSource.sParcourue,   &m_stSource.sMemorisee,
                                  &m_stSource.sLibelle, &m_stSource.sSousLibelle, &m_stSource.sImage};
        return nTexte >= TEXTE_SOURCE && nTexte <= TEXTE_IMAGE ? tab[nTexte - 1] : nullptr;
    }
    CEBase* pGenereZone(CObjetFenetre& clObjet, CDocEdite* pclDoc, const RECT& rc);

    CConfigurationZoneContenu m_clConfiguration;
    UINT m_nTypeContenu = CONTENU_ACTION;
    STDescriptionZoneContenu m_st;
    int m_nNbLignes = 1;
    CXYString m_sCode;
    CFIZoneContenuComboFichier::stCHOIX m_stSource;
};

// Below its bars a mobile window scrolls what it holds as a whole, and a multi-line zone scrolls by itself.
bool bDansSuperChamp(const CEFenetre& clFenetre)
{
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    const bool bMobile = pclRegles ? pclRegles->bEstMobile() : bEditionMobile();
    return bMobile && clFenetre.nLitProp(PROP_ATTBARREDETITRE) && clFenetre.nLitProp(PROP_ATTACTIONBAR);
}

CEBase* CZoneContenuGenerationExterneImpl::pGenereZone(CObjetFenetre& clObjet, CDocEdite* pclDoc, const RECT& rc)
{
    constexpr UINT TEXTE_CHOIX = 40202;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (pclDoc)
        pclDoc->bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_ATTASCENSEURAUTO, CAny(0), 0), nullptr);
    else
        clFenetre.bEcritProp(PROP_ATTASCENSEURAUTO, 0);
    m_clConfiguration.FixeContexte(clObjet, pclDoc);
    m_clConfiguration.FixeConfiguration(m_st);
    CPartiesZone tabParties{};
    CEBase* pclZone = m_clConfiguration.pCreeContenu(rc, m_nNbLignes, &tabParties);
    if (!pclZone) return nullptr;
    const bool bLignes = pCastCEChampZoneMultiligne(pclZone);
    if (bLignes && m_nNbLignes > 1) {
        CXYString sTexte;
        if (tabParties[PARTIEZONE_TEXTE] && bFormateRessourceXY(TEXTE_CHOIX, sTexte, 1))
            tabParties[PARTIEZONE_TEXTE]->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte));
        m_clConfiguration.AjouteLignes(*pclZone, m_nNbLignes);
    }
    if (bLignes) {
        pclZone->bEcritProp(PROP_ATTNUMLIGNEDYNAMIQUE, 0);
        if (bDansSuperChamp(clFenetre)) m_clConfiguration.pCreeSuperChampEnglobant(rc, *pclZone);
    }
    if (pChercheModeleZoneContenu(m_nTypeContenu)->bLiaison) {
        CGestionElementLiaison clGestion;
        clGestion.Initialise(stSourceLiaison(clObjet, *pclZone), clObjet.pGetProjet(), &clObjet);
        clGestion.FixeTypesRacinesDefaut();
        CFIZoneContenuComboFichier clSource(clGestion, nullptr, nullptr);
        clSource.FixeChoix(m_stSource);
        clSource.AppliqueAuxChamps(tabParties);
    }
    if (!m_sCode.bEstVide()) {
        CHelperChampCreation clAide;
        clAide.Initialise(clObjet, pclDoc, 0);
        clAide.AjouteCodeEvenement(m_sCode, *pclZone, EVENEMENT_SELECTION);
    }
    if (const HWND hwnd = clFenetre.pGetHwnd(); hwnd && !pclDoc) pclZone->bCreeFenetre(hwnd); // a window that is shown
    return pclZone;
}

CEBase* CZoneContenuGenerationExterneImpl::pGenere(CObjetFenetre& clObjet, const RECT& rc)
{
    constexpr UINT TEXTE_ZONE = 22028;
    CDocEdite* pclDoc = nullptr; // which shows the window, if any: there the change can be undone
    for (CDocument* pcl : tabGetDocumentsOuverts())
        if (auto* pclOuvert = dynamic_cast<CDocEdite*>(pcl); pclOuvert && pclOuvert->pGetObjetFenetre() == &clObjet)
            pclDoc = pclOuvert;
    CHelperChampCreation clAide;
    clAide.Initialise(clObjet, pclDoc, 0);
    const CHelperChampCreation::CModification clModification(clAide, TEXTE_ZONE);
    return clModification.bOuverte() ? pGenereZone(clObjet, pclDoc, rc) : nullptr;
}
} // namespace

std::unique_ptr<IZoneContenuGenerationExterne> pCreeZoneContenuGenerationExterne()
{
    return std::make_unique<CZoneContenuGenerationExterneImpl>();
}
