#include "features/templates/template_controls.h"

#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_types.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_control.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/sample_control.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

void FixeIdentiteStyle(CEBase& clElement, std::uint64_t qwFeuille, DWORD dwStyle)
{
    CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    clLien.InitialiseDepuisGabarit({qwFeuille, dwStyle, 0}, {}, false);
    clLien.MiseAJourBlocInfo(clElement.clGetInfo());
}

// ---- A new control --------------------------------------------------------------------------------------------------

CGabaritAjouteChamp::CGabaritAjouteChamp() = default;

CGabaritAjouteChamp::CGabaritAjouteChamp(CEBase* pclParent, int nType, const RECT& rc)
    : m_pclParent(pclParent), m_nType(nType), m_rc(rc)
{
}

CGabaritAjouteChamp::~CGabaritAjouteChamp() = default;

bool CGabaritAjouteChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!m_pclParent) m_pclParent = clDoc.pGetElementRacine();
    m_pclHors.reset(CreeEChampSelonType(m_nType, m_pclParent, nullptr, true));
    CEBase* const pclElement = m_pclHors.get();
    if (!pclElement || !pclElement->pCastCEChamp() || !m_pclParent->bAccepteEnfant(*pclElement)) return false;

    RemplitChampExemple(*pclElement);
    AppliqueGabaritDefaut(*pclElement);
    FixeIdentiteStyle(*pclElement);
    CXYString sType;
    if (ChargeChaineDansXYString(static_cast<UINT>(pclElement->nGetIdNomType()), sType))
        pclElement->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sType));
    if (!m_sNom.bEstVide()) pclElement->FixeNom(m_sNom);
    if (m_rc.right <= m_rc.left || m_rc.bottom <= m_rc.top) {
        const SIZE taille = pclElement->GetTailleDefaut();
        m_rc.right = m_rc.left + taille.cx;
        m_rc.bottom = m_rc.top + taille.cy;
    }
    pclElement->CorrigeRect(m_rc);
    pclElement->ModifieRect(m_rc);
    if (!clDoc.bAjouteNouvelElement(*pclElement, false)) return false;
    m_pclElement = m_pclHors.release();

    CEChamp& clChamp = *m_pclElement->pCastCEChamp();
    if (POINT pt; clChamp.bGetPositionMaxLettreAppel(pt)) clChamp.AjusteLargeurLibelle(pt.x, true);
    m_pclElement->AppliquePosition(true);
    m_pclElement->RafraichitContenuInitial();
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CGabaritAjouteChamp::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue) || !clDoc.bRetireElement(*m_pclElement, &m_clCode, &m_nIndice))
        return false;
    m_pclHors.reset(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool CGabaritAjouteChamp::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!clDoc.bInsereElement(*m_pclElement, m_clCode.pclGet(), m_nIndice)) return false;
    m_pclHors.release();
    m_clCode = nullptr;
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    CIndicationElements clIndication(m_pclElement);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

void CGabaritAjouteChamp::OublieRefaire()
{
    CGroupeFoncUtil::OublieRefaire();
    m_pclHors.reset();
    m_clCode = nullptr;
}

void CGabaritAjouteChamp::sGetDescription(CXYString& sTexte) { DecritAjout(*m_pclElement, sTexte); }

bool CGabaritAjouteChamp::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,Rect(%d,%d,%d,%d)", m_nType, m_rc.left, m_rc.top, m_rc.right, m_rc.bottom);
    return true;
}

bool CGabaritAjouteChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 3 || !clParametres.bGetParametreRect(1, m_rc)) return false;
    m_nType = clParametres.nGetTypeParametre(0) == TYPEPARAMETRE_TEXTE
                  ? nGetTypeChampDepuisNom(clParametres.sGetParametre(0))
                  : clParametres.nGetParametreEntier(0);
    if (m_nType == -1) {
        clParametres.FixeErreur(u"Type de champ inconnu");
        return false;
    }
    if (nNb > 2) m_sNom = clParametres.sGetParametre(2);
    return true;
}

// ---- The sheet ------------------------------------------------------------------------------------------------------

CFoncModifInfoGabaritFile::CFoncModifInfoGabaritFile(CGabaritFile& clFeuille, bool bCreation, bool bProtege)
    : m_clFeuille(&clFeuille), m_bCreation(bCreation), m_bProtege(bProtege)
{
}

CFoncModifInfoGabaritFile::~CFoncModifInfoGabaritFile() = default;

bool CFoncModifInfoGabaritFile::bExecute(CDocument*, CView*)
{
    const bool bCreation = m_clFeuille->bGabaritCreation(), bProtege = m_clFeuille->bProtege();
    m_clFeuille->FixeIndicateurs(m_bCreation, m_bProtege);
    m_bCreation = bCreation;
    m_bProtege = bProtege;
    return true;
}

bool CFoncModifInfoGabaritFile::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_bCreation, m_bProtege);
    return true;
}

CFoncLooksGabarit::CFoncLooksGabarit(CGabaritFile& clFeuille, CLooks tabLooks)
    : m_clFeuille(&clFeuille), m_tabLooks(std::move(tabLooks))
{
}

CFoncLooksGabarit::~CFoncLooksGabarit() = default;

bool CFoncLooksGabarit::bExecute(CDocument*, CView*)
{
    const std::span<const int> tabProprietes = CGabaritFile::tabGetProprietes();
    for (auto& [nPropriete, clValeur] : m_tabLooks) {
        const auto it = std::ranges::find(tabProprietes, nPropriete);
        const CAny clAvant = m_clFeuille->GetPropriete(static_cast<int>(it - tabProprietes.begin()));
        m_clFeuille->FixePropriete(nPropriete, clValeur);
        clValeur = clAvant;
    }
    return true;
}
