#include "features/templates/override_record_cancel.h"

#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/layouts/adding_layout.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/saved_looks.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/column_widths.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/model/template_source.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFoncAnnuleSurchargeElem> s_clDeclaration(u"AnnuleSurchargeElem");

constexpr int GENRE_PLACE = 1;

const CEChampTableBase* pGetTable(CEBase& clElement) // itself, or that of a column
{
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    return pclColonne ? pclColonne->pGetTable() : clElement.pCastCEChampTableBase();
}

// What a container has from the template lies in it as it does there, whether or not it had followed its size.
void RendContenu(CDocEdite& clDoc, CEBase& clConteneur)
{
    for (CEBase* pcl : tabGetArbre(clConteneur)) {
        const auto rcModele = pcl == &clConteneur || pcl->bHeriteDeGabarit() ? std::nullopt : rcDuModele(*pcl);
        if (!rcModele || !pcl->bEstChamp()) continue;
        const RECT rcIci = pcl->GetRect(), rcDedans = rcDansConteneur(*pcl);
        RECT rc = *rcModele;
        OffsetRect(&rc, rcIci.left - rcDedans.left, rcIci.top - rcDedans.top);
        if (rc != rcIci)
            clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(*pcl, rc, nullptr, CHANGETAILLE_CONTENU),
                                               nullptr);
    }
}

// The element has all the looks of the template's again.
class CFoncRendStyle final : public CFoncUtil
{
public:
    CFoncRendStyle(CEBase& clElement, CEBase& clOriginal)
        : m_clElement(clElement), m_clSurcharges(clOriginal.clGetSurchargesStyle())
    {
        clOriginal.bAppliqueDonneesChamp(nullptr, true, &m_clDonnees);
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        m_clGeometrie.Memorise(m_clElement, true);
        bAjouteTaille(pclDoc, m_clDonnees.nGetTaille());
        return bEchange();
    }
    bool bAnnule(CDocument*, CView*) override
    {
        bool bFait = false;
        m_clGeometrie.EchangeAutour([&] { bFait = bEchange(); });
        return bFait;
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { DecritSurcharge(m_clElement, sTexte); }

private:
    bool bEchange()
    {
        CSimpleBuffer clAvant;
        if (!m_clElement.bAppliqueDonneesChamp(&m_clDonnees, false, &clAvant)) return false;
        m_clDonnees = clAvant;
        EchangeLienStyle(m_clElement, m_clSurcharges);
        return true;
    }

    CEBase& m_clElement;
    CSimpleBuffer m_clDonnees; // the looks to apply next
    CListeSurchargeStyle m_clSurcharges;
    CGeometrieSauvee m_clGeometrie;
};
} // namespace

CFoncAnnuleSurchargeElem::CItems tabGetItems(const CHeritage& clHeritage)
{
    CFoncAnnuleSurchargeElem::CItems tab;
    for (int i = 0; i < clHeritage.nGetNb(); ++i) tab.emplace_back(clHeritage.pGetItem(i));
    return tab;
}

// The values change while the items are still there, so that no new ones come of it.
bool CFoncAnnuleSurchargeElem::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEBase& clElement = m_clHeritage->clGetElement();
    const CTemplateBase* pclTemplate = pGetTemplateSuivi(clElement);
    const auto clModele = pclTemplate ? pOuvreModele(*pclTemplate, clDoc.clGetErreur()) : nullptr;
    if (!clModele) return false;

    CEBase* pclOriginal = pGetOriginal(clElement, *clModele);
    for (const auto& clItem : m_tabItems) {
        if (clItem->nGetGenre() == CHeritageElemSurchargeStyleFen::GENRE) {
            if (pclOriginal)
                clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncRendStyle>(clElement, *pclOriginal), nullptr);
            continue;
        }
        const int nPropriete = clItem->nGetPropriete(), nLangue = clItem->nGetAgencement();
        CAny clValeur;
        const bool bPlace = clItem->nGetGenre() == GENRE_PLACE;
        if (!(bPlace && clElement.bEstChamp()) && pclOriginal &&
            pclOriginal->LitPropAgencement(nPropriete, nLangue, clValeur))
            clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clElement, nPropriete, clValeur, nLangue), nullptr);
    }
    m_tabSuivants = tabGetItems(*m_clHeritage);
    std::erase_if(m_tabSuivants, [&](const auto& cl) {
        return std::ranges::count(m_tabItems, cl.pclGet(), &CTReference<CHeritageElem>::pclGet) > 0;
    });
    if (clElement.bEstChamp()) {
        RendPlace(clDoc);
    } else if (pclOriginal && clElement.pCastCEFenetre() &&
               clElement.pGetFenetre()->clGetAgencements().nGetIndiceCourant() <= 0) // layouts have their own sizes
        RendTaille(clDoc, pclOriginal->GetTaille());
    const CEChampTableBase *pclTable = pGetTable(clElement),
                           *pclModele = pclOriginal ? pGetTable(*pclOriginal) : nullptr;
    if (pclTable && pclModele &&
        std::ranges::count(m_tabItems, GENRE_PLACE, [](const auto& cl) { return cl->nGetGenre(); }))
        clDoc.bExecuteFoncUtilSansContexte( // the anchored columns fill the table
            std::make_unique<CAjusteColonnesAncrees>(*pclTable, nGetReste(*pclModele)), nullptr);

    EchangeItems();
    MontreSurcharge(clDoc, clElement);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// Of the window, whose anchored controls follow.
void CFoncAnnuleSurchargeElem::RendTaille(CDocEdite& clDoc, SIZE modele) const
{
    const SIZE avant = m_clHeritage->clGetElement().GetTaille();
    SIZE taille = avant;
    for (const auto& clItem : m_tabItems) {
        if (clItem->nGetPropriete() == PROP_LARGEURINITIALE) taille.cx = modele.cx;
        if (clItem->nGetPropriete() == PROP_HAUTEURINITIALE) taille.cy = modele.cy;
    }
    if (taille != avant)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_ANCRE),
                                           nullptr);
}

// The record knows where the template had put the control, in the layout that was shown then.
void CFoncAnnuleSurchargeElem::RendPlace(CDocEdite& clDoc) const
{
    CEBase& clElement = m_clHeritage->clGetElement();
    const bool bAgencements = clElement.pGetFenetre()->clGetAgencements().bAAgencements();
    const RECT rcAlors = m_clHeritage->GetRectSauve();
    if (const auto rcModele = bAgencements ? rcDuModele(clElement) : std::nullopt)
        m_clHeritage->FixeRectSauve(*rcModele);
    for (const auto& clItem : m_tabItems)
        if (CAny clValeur; clItem->nGetGenre() == GENRE_PLACE && clItem->LitValeurElement(clValeur))
            clItem->EcritValeurElement(clElement, clValeur);
    m_clHeritage->FixeRectSauve(rcAlors);
    const auto [rc, rcInterne] = m_clHeritage->PrendRectsReconstruits(clElement);
    const SIZE taille = clElement.GetTaille();
    if (rc || rcInterne)
        clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(clElement, rc.value_or(clElement.GetRect()),
                                                                     rcInterne ? &*rcInterne : nullptr,
                                                                     bAgencements ? 0 : CHANGETAILLE_CONTENU),
                                           nullptr);
    if (!bAgencements) {
        if (clElement.GetTaille() != taille) RendContenu(clDoc, clElement);
        return;
    }
    const auto bRend = [&](int nGroupe) {
        return std::ranges::any_of(m_tabItems, [tab = tabGetGroupeAgencement(nGroupe)](const auto& cl) {
            return std::ranges::count(tab, cl->nGetPropriete()) > 0;
        });
    };
    const bool bPosition = bRend(PROP_XINITIAL), bTaille = bRend(PROP_LARGEURINITIALE);
    const bool bAncrage = bRend(PROP_AUTOEXTENSION) ||
                          ((bPosition || bTaille) && !m_clHeritage->bEstSurcharge(PROP_AUTOEXTENSION, AGENCEMENT_TOUS));
    for (const auto& [nGroupe, bRendu] :
         {std::pair(PROP_AUTOEXTENSION, bAncrage), {PROP_XINITIAL, bPosition}, {PROP_LARGEURINITIALE, bTaille}})
        if (bRendu)
            clDoc.bExecuteFoncUtilSansContexte(
                std::make_unique<CFoncAnnuleSurchargePropChampAgencement>(CListeElementsBase{&clElement}, nGroupe),
                nullptr);
}

void CFoncAnnuleSurchargeElem::EchangeItems()
{
    const CItems tabItems = std::exchange(m_tabSuivants, tabGetItems(*m_clHeritage));
    m_clHeritage->VideItems();
    for (const auto& clItem : tabItems) m_clHeritage->AjouteItem(*clItem);
}

bool CFoncAnnuleSurchargeElem::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    EchangeItems();
    CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    MontreSurcharge(*pclDoc, m_clHeritage->clGetElement());
    return true;
}

bool CFoncAnnuleSurchargeElem::bRefait(CDocument* pclDoc, CView* pclVue)
{
    CGroupeFoncUtil::bRefait(pclDoc, pclVue);
    EchangeItems();
    MontreSurcharge(*pclDoc, m_clHeritage->clGetElement());
    return true;
}

void CFoncAnnuleSurchargeElem::sGetDescription(CXYString& sTexte)
{
    DecritSurcharge(m_clHeritage->clGetElement(), sTexte);
}

// The element, empty for the window, and a property by its number or its name.
bool CFoncAnnuleSurchargeElem::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    if (clParametres.nGetNbParametre() != 2 || clParametres.nGetTypeParametre(0) != TYPEPARAMETRE_TEXTE) return false;
    const int nPropriete = clParametres.nGetTypeParametre(1) == TYPEPARAMETRE_TEXTE
                               ? nIdProprieteParNom(clParametres.sGetParametre(1))
                               : clParametres.nGetParametreEntier(1);
    if (nPropriete < 0) {
        clParametres.FixeErreur(u"Propriete inconnue");
        return false;
    }
    const CEBase* pclElement = pChercheChampHerite(clParametres, *pclDoc, clParametres.sGetParametre(0));
    if (!pclElement) return false;
    m_clHeritage = CTReference<CHeritage>(pclElement->pGetLienModele());
    if (!m_clHeritage) {
        clParametres.FixeErreur(u"Ce champ n'est pas surchargé");
        return false;
    }
    if (CHeritageElem* pclItem = m_clHeritage->pGetSurcharge(nPropriete, AGENCEMENT_TOUS))
        m_tabItems.emplace_back(pclItem);
    return true;
}
