/*
 * Shows on a control's tab how many controls and elements are bound to the same analysis item, and
 * writes the control's description to that item's shared record. Initialise decides whether the
 * indicator appears and sets both counts; until it has, MajBouton and MajFeu do nothing. MajBouton
 * then follows the synchronisation choice, while MajFeu follows whether the tab has something to
 * apply. EcritInfosPartagees works from the element and doesn't depend on the counts.
 */
#include "description/framework/impact_indicator.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *INDICATEUR = u"ATTSYNCHROINFORAD", *GROUPE = u"FI_BtnOkImpact";
constexpr UINT IDS_IMPACT = 13403, IDS_AVECPARTAGE = 13417, IDS_SANSPARTAGE = 13418;

// The images are not loaded by name: pszModele is another field of the window, whose background
// image is copied to the indicator.
void PrendImage(const char16_t* pszModele)
{
    EcritPropChamp(INDICATEUR, PROP_IMAGEFOND, sLitPropChaineChamp(pszModele, PROP_IMAGEFOND));
}

// Null for a binding that names no item of the document's analysis.
CTReference<IRubriqueGenerique> pChercheRubrique(CDocFenetre& clDoc, const CXYString& sLiaison)
{
    // The binding is cut at its dots: "CLIENT.CITY" gives the file CLIENT and the item CITY.
    CXYString sFichier, sRubrique;
    IAnalyseGenerique* pclAnalyse = clDoc.pGetDescriptionDonnees();
    if (!pclAnalyse || !sLiaison.bChamp(0, u".", sFichier) || !sLiaison.bChamp(1, u".", sRubrique)) return nullptr;
    const CTReference<IFichierGenerique> pclFichier = pclAnalyse->pGetFichier(sFichier);
    return pclFichier ? pclFichier->pGetRubrique(sRubrique) : nullptr;
}

// Counts distinct first parts, compared with bMemeNom: "WIN1.A", "WIN1.B" and "WIN2.A" give 2. An
// entry without a readable first part is skipped.
int nCompteElements(const std::vector<CXYString>& tabChamps)
{
    std::vector<CXYString> tabElements;
    for (const CXYString& sChamp : tabChamps)
        if (CXYString sElement;
            sChamp.bChamp(0, u".", sElement) &&
            std::ranges::none_of(tabElements, [&](const CXYString& s) { return bMemeNom(s, sElement); }))
            tabElements.push_back(sElement);
    return static_cast<int>(tabElements.size());
}

} // namespace

bool CIndicateurImpact::bLieALAnalyse() const
{
    // A tab that describes shared information itself counts as unbound, so it never offers to
    // share.
    CDocFenetre* pclDoc = m_clOnglet.m_bInfosPartagees ? nullptr : m_clOnglet.pGetDocument();
    return pclDoc && pChercheRubrique(*pclDoc, m_clOnglet.pGetElement()->sLitProp(PROP_LIENOB));
}

// Read through the tab, whereas EcritInfosPartagees reads the same property from the element.
bool CIndicateurImpact::bSynchronise() const { return m_clOnglet.nGetProprieteConvertie(PROP_ATTSYNCHROINFORAD); }

void CIndicateurImpact::Initialise()
{
    // Hidden first, so that the early returns below leave it hidden.
    AfficheMasqueChampSiExiste(GROUPE, false);
    if (!bChampExiste(INDICATEUR) || !bLieALAnalyse() || !m_clOnglet.pGetDocument()->bEstDansProjet()) return;
    if (!nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT)) return;
    std::vector<CXYString> tabChamps;
    if (auto* pclImpacts = nAppelleApplicationHote<IImpactsHote>(SERVICE_UTILISATIONS))
        tabChamps = pclImpacts->tabGetChampsLies(m_clOnglet.pGetElement()->sLitProp(PROP_LIENOB));
    // At least 1, even when the host has no such service or lists nothing: the other methods take
    // 0 to mean that the indicator is hidden.
    m_nNbChampsImpactes = std::max(static_cast<int>(tabChamps.size()), 1);
    m_nNbElementsImpactes = std::max(nCompteElements(tabChamps), 1);

    AfficheChamp(GROUPE);
    CXYString sBulle;
    bFormateRessourceXY(IDS_IMPACT, sBulle, m_nNbChampsImpactes, m_nNbElementsImpactes);
    EcritPropChamp(INDICATEUR, PROP_BULLE, sBulle);
    MajBouton();
}

void CIndicateurImpact::MajBouton()
{
    if (!m_nNbChampsImpactes) return;
    PrendImage(bSynchronise() ? u"BTN_ON" : u"BTN_OFF");
    // The image has just been replaced, so the state is reset; otherwise MajFeu could see no
    // change and leave the plain button while there are changes to share.
    m_bFeuImpact = false;
    EcritPropChamp(u"BTN_OK", PROP_BULLE, sTexteRessource(bSynchronise() ? IDS_AVECPARTAGE : IDS_SANSPARTAGE));
}

void CIndicateurImpact::MajFeu()
{
    constexpr int PEU_D_ELEMENTS = 5;
    if (!m_nNbChampsImpactes) return;
    const CContexteElementTemporaire clContexte(&m_clOnglet);
    const bool bFeu = bSynchronise() && m_clOnglet.nVerifieAvantApplication(true) == DIALOGUE_VALIDE;
    // Stores the new state and compares the old one, so the image is written only when the state
    // changes.
    if (bFeu == std::exchange(m_bFeuImpact, bFeu)) return;
    // The colour depends on the number of elements, not of controls: 1 is green, 2 to 5 are
    // orange, 6 or more are red.
    PrendImage(!bFeu                                     ? u"BTN_OFF"
               : m_nNbElementsImpactes == 1              ? u"_BTN_Vert"
               : m_nNbElementsImpactes <= PEU_D_ELEMENTS ? u"_BTN_ORANGE"
                                                         : u"_BTN_ROUGE");
}

void CIndicateurImpact::RemplitPopup()
{
    EcritValeurChampEntier(u"nNbImpacteElement", m_nNbElementsImpactes);
    EcritValeurChampEntier(u"nNbImpacteChamp", m_nNbChampsImpactes);
}

void CIndicateurImpact::OuvreAnalyse()
{
    const CXYString sRubrique = m_clOnglet.pGetElement()->sLitProp(PROP_LIENOB);
    auto* pclImpacts = nAppelleApplicationHote<IImpactsHote>(SERVICE_UTILISATIONS);
    if (pclImpacts && !sRubrique.bEstVide()) pclImpacts->OuvreAnalyseImpact(sRubrique);
}

void CIndicateurImpact::EcritInfosPartagees()
{
    CEBase& clElement = *m_clOnglet.pGetElement();
    const int nType = clElement.nGetTypeElement();
    if (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE || nType == TYPE_ZONEREPETEE) return;
    auto* pclBase = nAppelleApplicationHote<IInfosPartageesHote>(SERVICE_ENVIRONNEMENT);
    // bLieALAnalyse must come before the lookup below: it proves that the document, its analysis
    // and the item exist, and the results are dereferenced without another test.
    if (!pclBase || !clElement.nLitProp(PROP_ATTSYNCHROINFORAD) || !bLieALAnalyse()) return;
    CDocFenetre& clDoc = *m_clOnglet.pGetDocument();
    const auto pclFiche = pclBase->pOuvreFiche(*clDoc.pGetDescriptionDonnees(),
                                               *pChercheRubrique(clDoc, clElement.sLitProp(PROP_LIENOB)));
    if (!pclFiche) return;
    // Only the texts that the element could give are set; the others are left alone in the record.
    for (const int nCode : {CODETEXTE_LIBELLE, CODETEXTE_CONTENU, CODETEXTE_MESSAGE})
        if (IDescriptionChamp::stTEXTE st{nCode, {}}; clElement.bLitTexteTousAgencements(nCode, st.clTextes))
            pclFiche->FixeTextes(st);
    // A negative result means that the properties weren't written, and the record is then not
    // saved.
    if (clElement.nDeclareElement(pclFiche->clGetGroupe(), false, false, nullptr, nullptr) >= 0)
        pclFiche->bEnregistre();
}
