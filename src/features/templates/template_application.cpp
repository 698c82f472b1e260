#include "features/templates/template_application.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "binding/model/binding_accessors.h"
#include "elements/base/code_node.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/base/initial_content_guard.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/break_manager.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/names/name_scope.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/element_creation.h"
#include "objects/window/ruler_pair.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/core.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr int CODE_TITRE = 16;          // the control in which a template shows the title of the window
constexpr int MISES_EN_PAGE[] = {1, 0}; // page layouts that are tried in place of one that the template lacks

// What the window takes of the template's window.
constexpr int s_tabProprietes[] = {PROP_ATTMODE9IMAGES,
                                   PROP_ATTOPTION9IMAGES,
                                   PROP_ATTTYPECADRE,
                                   PROP_COULEURFOND,
                                   PROP_ATTFONDDEGARDEFEN,
                                   PROP_ATTCOULEURFONDBARRE,
                                   PROP_IMAGEFOND,
                                   PROP_ATTOPTIONIMAGE,
                                   PROP_IMAGE,
                                   PROP_ATTOPTIONIMAGEMDI,
                                   PROP_ATTDETOURE,
                                   PROP_ATTIMAGEGRIP,
                                   PROP_ATTPOSMENUX,
                                   PROP_ATTPOSMENUY,
                                   PROP_ATTTRANSPARENCEVISTA,
                                   PROP_ATTMARGEZONENCFLOUVISTA,
                                   PROP_ATTDEPLACECLIENT,
                                   PROP_ATTMARGEZONECLIENTECHP,
                                   PROP_COULEURTEXTEAUTOMATIQUE};
constexpr int s_tabProprietesMobile[] = {PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES, PROP_COULEURFOND,
                                         PROP_IMAGEFOND,      PROP_ATTOPTIONIMAGE,   PROP_ATTMARGEZONECLIENTECHP};

bool bEstInterneOuModele(const CObjetFenetre& clObjet)
{
    const int nType = const_cast<CObjetFenetre&>(clObjet).nGetType();
    return nType == FENETRE_INTERNE || nType == FENETRE_MODELECHAMPS;
}

// Elements of the window, as they are now: the changes may bring others.
std::vector<CEBase*> tabGetElements(const CObjetFenetre& clObjet)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) tab.push_back(pcl);
    return tab;
}

// What shows data is the work of one window, not the decor of all: a template may have been a window with its fields.
bool bPeutDecorer(CEBase& clElement)
{
    const int nCode = clElement.nCodeTypeCorrespondant(false);
    return clElement.bEstChamp() && (bCodeOrdinaire(nCode) || nCode == CODE_TITRE) &&
           std::ranges::all_of(tabGetArbre(clElement), [](CEBase* pcl) { return tabGetLiaisonsElement(*pcl).empty(); });
}
} // namespace

// The rectangle of what is inside the window, and of the window.
struct CFenetreAppliqueGabarit::stCADRE
{
    stCADRE(const CEFenetre& clFenetre, bool bCadreSeul) : rc(clFenetre.GetRect())
    {
        clFenetre.bGetRectClient(rcClient, bCadreSeul ? 0 : 1);
    }
    RECT rcClient{}, rc;
};

// ---- Life -----------------------------------------------------------------------------------------------------------

CFenetreAppliqueGabarit::CFenetreAppliqueGabarit(CObjetFenetre& clObjet, const CXYString& sRepertoire)
{
    FixeContexte(clObjet, sRepertoire);
}

CFenetreAppliqueGabarit::CFenetreAppliqueGabarit(const CNomEdition& clGabarit, int nModele, int nMiseEnPage)
    : m_clGabarit(clGabarit), m_nModele(nModele), m_nMiseEnPage(nMiseEnPage)
{
}

CFenetreAppliqueGabarit::~CFenetreAppliqueGabarit() = default;

void CFenetreAppliqueGabarit::FixeContexte(CObjetFenetre& clObjet, const CXYString& sRepertoire)
{
    m_pclObjet = &clObjet;
    m_sRepertoire = sRepertoire;
}

bool CFenetreAppliqueGabarit::nAppliqueGabarit(const CNomEdition& clGabarit, int nModele, DWORD dwOptions,
                                               int nMiseEnPage)
{
    FixeGabarit(clGabarit, nModele, nMiseEnPage);
    return nAppliqueOption(dwOptions);
}

void CFenetreAppliqueGabarit::FixeGabarit(const CNomEdition& clGabarit, int nModele, int nMiseEnPage)
{
    m_clGabarit = clGabarit;
    m_nModele = nModele;
    m_nMiseEnPage = nMiseEnPage;
}

bool CFenetreAppliqueGabarit::nAppliqueOption(DWORD dwOptions)
{
    m_dwOptions = dwOptions | (dwOptions & APPLIQUE_ARBRE ? APPLIQUE_SANSFICHIERS : 0);
    m_bModeleExiste = false;
    const bool bFait = nApplique();
    m_clModele = nullptr;
    m_clFeuille = nullptr;
    return bFait;
}

bool CFenetreAppliqueGabarit::nApplique()
{
    // A template that only all projects share is copied into this one, so that the project has all that it shows.
    if (!(m_dwOptions & APPLIQUE_SANSFICHIERS)) pGetGabaritManager()->bCopieGabaritDansProjet(m_clGabarit);
    m_clFeuille = pGetGabaritManager()->pGetFeuilleLue(bGetNomFichierGabarit(-1));
    if (!m_clFeuille) m_clFeuille = pGetGabaritManager()->pChercheElementParNom(m_clGabarit);
    if ((m_dwOptions & (APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR)) && !bChargeModele() &&
        !bAspectsSeuls())
        return false;

    if (m_dwOptions & APPLIQUE_RETIREDECOR) RetireDecor();
    if (m_dwOptions & APPLIQUE_CHAMPS) {
        const auto pclSansContenu = m_dwOptions & APPLIQUE_ARBRE ? std::make_unique<CSansContenuInitial>() : nullptr;
        AppliqueChamps();
    }
    if (m_dwOptions & APPLIQUE_FENETRE) AppliqueFenetre();
    if ((m_dwOptions & APPLIQUE_DECOR) && m_clModele) AjouteDecor();
    return true;
}

// ---- The template's window ------------------------------------------------------------------------------------------

CXYString CFenetreAppliqueGabarit::bGetNomFichierGabarit(int nModele) const
{
    return nModele < 0 ? pGetGabaritManager()->GetCheminFeuilleStyle(m_clGabarit)
                       : pGetGabaritManager()->GetCheminFenetreGabarit(m_clGabarit, nModele, m_nMiseEnPage);
}

// The template's window for the pattern comes first, then the blank one, in each page layout that there is.
bool CFenetreAppliqueGabarit::bChargeModele()
{
    const int nModele = std::max(m_nModele, 0);
    if (bChargeModele(m_nModele, m_nMiseEnPage) || bChargeModele(-1, m_nMiseEnPage)) return true;
    for (const int nMiseEnPage : MISES_EN_PAGE)
        for (const int n : {nModele, -1})
            if (bChargeModele(n, nMiseEnPage)) return true;
    return false;
}

// The template is a sheet without any window, as those that are made of a window's looks. One whose window is there,
// but can't be read, is damaged.
bool CFenetreAppliqueGabarit::bAspectsSeuls()
{
    if (!m_clFeuille || m_bModeleExiste) return false;
    m_clErreur.Reinitialise();
    return true;
}

bool CFenetreAppliqueGabarit::bErreurModele(const CXError& clCause)
{
    constexpr int ERREUR_GABARIT = 3550022;
    m_clErreur.Copie(clCause);
    m_clErreur.nAjouteErreurDef(gstErrorDef, ERREUR_GABARIT, m_clGabarit.sAjouteSuffixeProduit().sGetChaine());
    m_clErreur.AjouteDebugFormate(u"### <Modele %1!d!> <MiseEnPage %3!d!> <m_nOption %2!d!> ###", m_nModele,
                                  static_cast<int>(m_dwOptions), m_nMiseEnPage);
    return false;
}

bool CFenetreAppliqueGabarit::bChargeModele(int nModele, int nMiseEnPage)
{
    m_nModele = std::max(nModele, 0);
    m_nMiseEnPage = nMiseEnPage;
    const CXYString sChemin = bGetNomFichierGabarit(m_nModele);
    m_bModeleExiste = m_bModeleExiste || (!sChemin.bEstVide() && bFichierExiste(sChemin));
    CManipObjetFenetre clManip(FENETRE_NORMALE); // a reader of its own: somebody may be working on that very window
    const CTReference<CObjetKX> clOuvert =
        sChemin.bEstVide() ? nullptr : clManip.pOuvreObjetChemin(sChemin, nullptr, false);
    if (!clOuvert) return bErreurModele(clManip.GetErreur());
    const CTReference<CObjetFenetre> clModele(static_cast<CObjetFenetre*>(clOuvert.pclGet()));
    _CXErrorModule355 clErreur;
    if (!clModele->bChargeSiNecessaire(clErreur) || !clModele->pGetFenetre()) return bErreurModele(clErreur);
    m_clErreur.Reinitialise();
    m_clModele = clModele;
    PlaceModele();

    CCheminLong clRepertoire; // from which the files that it names are told
    clRepertoire.AffecteRepertoire(sChemin);
    clModele->bChangeRepertoireDependances(clRepertoire.pszGetTexte());
    if (bAvecFichiers()) clModele->CopieFichiersDependancesTous(m_sRepertoire);
    return true;
}

// The model gets as large as the window within its frame, where that may have a menu: what is anchored in it follows.
void CFenetreAppliqueGabarit::PlaceModele()
{
    if (!m_clModele) return;
    const SIZE taille = m_pclObjet->pGetFenetre()->GetTaille();
    const SIZE cadre = GetTailleCadre(*m_pclObjet->pGetFenetre()),
               cadreModele = GetTailleCadre(*m_clModele->pGetFenetre());
    m_clModele->ModifieTailleFenetre({taille.cx - cadre.cx + cadreModele.cx, taille.cy - cadre.cy + cadreModele.cy});
}

bool CFenetreAppliqueGabarit::bAvecFichiers() const
{
    return !(m_dwOptions & APPLIQUE_SANSFICHIERS) && !m_sRepertoire.bEstVide() && bRepertoireExiste(m_sRepertoire);
}

void CFenetreAppliqueGabarit::ApporteFichiers(CEBase& clElement, const CXYString& sOrigine) const
{
    if (bAvecFichiers()) clElement.CopieDependances(m_sRepertoire, sOrigine);
}

// ---- What a template brought before ---------------------------------------------------------------------------------

void CFenetreAppliqueGabarit::RetireDecor()
{
    std::vector<CEBase*> tabDecor;
    for (CEBase* pcl : tabGetElements(*m_pclObjet)) {
        if (!bApporteParGabarit(*pcl) || !bPeutDecorer(*pcl)) continue;
        if (pcl->nCodeTypeCorrespondant(false) == CODE_TITRE)
            pcl->LitPropTousAgencementsTexte(PROP_LIBELLE, m_clTitres);
        tabDecor.push_back(pcl);
    }
    const auto bDansUnAutre = [&](const CEBase* pcl) {
        return std::ranges::any_of(tabDecor, [&](const CEBase* pclAutre) { return pcl->bEstDescendantDe(pclAutre); });
    };
    std::vector<CEBase*> tabHauts;
    std::ranges::copy_if(tabDecor, std::back_inserter(tabHauts), [&](auto* pcl) { return !bDansUnAutre(pcl); });
    for (CEBase* pcl : tabHauts)
        if (!bSupprimeElement(*pcl)) return;
}

bool CFenetreAppliqueGabarit::bSupprimeElement(CEBase& clElement)
{
    m_pclObjet->RetireElementRecursif(&clElement, nullptr, m_dwOptions & APPLIQUE_ARBRE);
    if (clElement.pGetParent()) clElement.pGetParent()->RetireEnfant(&clElement);
    clElement.DetruitFenetre();
    delete &clElement;
    return true;
}

// ---- Controls -------------------------------------------------------------------------------------------------------

void CFenetreAppliqueGabarit::AppliqueChamps()
{
    std::vector<CEBase*> tabChamps = tabGetElements(*m_pclObjet);
    std::erase_if(tabChamps, [](CEBase* pcl) { return !pcl->pCastCEChamp(); });
    for (CEBase* pcl : tabChamps) {
        AppliqueChamp(*pcl, m_clFeuille.pclGet());
    }
}

const CEBase* CFenetreAppliqueGabarit::pChercheDansModele(const CEBase& clElement) const
{
    if (!m_clModele || bCodeOrdinaire(clElement.nCodeTypeCorrespondant(false))) return nullptr;
    for (int i = 0; const CEBase* pcl = m_clModele->pGetElement(i); ++i)
        if (pcl->nGetTypeElement() == clElement.nGetTypeElement() &&
            pcl->nCodeTypeCorrespondant(false) == clElement.nCodeTypeCorrespondant(false) &&
            pcl->clGetInfo().nMotGabarit == clElement.clGetInfo().nMotGabarit)
            return pcl;
    return nullptr;
}

// A style of the project's own sheet is none of a template, whatever its name.
bool CFenetreAppliqueGabarit::bSuitGabarit(const CEBase& clElement)
{
    const auto& stLien = clElement.clGetSurchargesStyle().GetGabarit();
    const auto clProjet = stLien.dwA ? pGetGabaritManager()->pGetFeuilleStyle() : nullptr;
    return stLien.dwA && !(clProjet && clProjet->qwGetIdentifiant() == stLien.qwStyle);
}

void CFenetreAppliqueGabarit::AppliqueChamp(CEBase& clElement, const CGabaritFile* pclFeuille)
{
    const bool bTous = m_dwOptions & APPLIQUE_TOUSCHAMPS;
    if (!bTous && !bSuitGabarit(clElement) && !bSuitFenetre(clElement)) return;
    Revet(clElement, pclFeuille);
    if (CEBase* pclDeroule = pGetDeroule(clElement)) Revet(*pclDeroule, pclFeuille);
}

void CFenetreAppliqueGabarit::Revet(CEBase& clElement, const CGabaritFile* pclFeuille)
{
    const CGardeElement clGarde(&clElement);
    ActualiseStyle(clElement); // what the element has of a named style stays
    if (const CEBase* pclModele = pChercheDansModele(clElement)) {
        CGabaritChamp clStyle;
        clStyle.PrendChamp(*const_cast<CEBase*>(pclModele)->pCastCEChamp(), {});
        AvantAppliqueChamp(clElement);
        bAppliqueGabaritChamp(clElement, nullptr, clStyle, GABARIT_USUEL);
    } else if (pclFeuille) {
        const DWORD dwSurcharges = m_dwOptions & APPLIQUE_SURCHARGES ? GABARIT_GARDESURCHARGES : 0;
        const DWORD dwNom = m_dwOptions & APPLIQUE_PARNOM ? GABARIT_PARNOM | dwSurcharges : 0;
        AvantAppliqueChamp(clElement);
        const CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
        const CXYString sStyle =
            clLien.sGetNomRemplace().bEstVide() ? clElement.sGetNomObjetChamp() : clLien.sGetNomRemplace();
        if (dwNom & GABARIT_GARDESURCHARGES) MarqueParticularites(clElement);
        if ((m_dwOptions & APPLIQUE_NEUFS && bAppliqueDefautProjet(clElement, 0, GABARIT_USUEL | dwSurcharges)) ||
            bReappliqueGabarit(clElement, *pclFeuille, 0, GABARIT_USUEL | dwNom))
            ApporteFichiers(clElement, pclFeuille->GetRepertoireFichier());
        else if (bSuitFenetre(clElement) &&
                 pclFeuille->qwGetIdentifiant() != m_pclObjet->pGetFenetre()->qwGetIdentifiantGabarit())
            RendAspectNeuf(clElement, *pclFeuille, dwSurcharges);
        else if (!clElement.clGetSurchargesStyle().GetGabarit().dwA)
            FixeIdentiteStyle(clElement, pclFeuille->qwGetIdentifiant());
        if (dwNom && !(clElement.sGetNomObjetChamp() == sStyle))
            clElement.clGetSurchargesStyle().RetientNomRemplace(sStyle);
    } else
        return;
    clElement.AppliquePosition(true);
    if (CGestionERuptureZone* pclZone = clElement.pCastCGestionERuptureZone()) // breaks are drawn like their table
        for (const bool bHaut : {true, false})
            for (int i = 0; CERuptureZone* pclRupture = pclZone->pGetRupture(i, bHaut); ++i)
                pclRupture->ReappliqueStyle();
}

// The window's former template dressed it, or would have, but for want of a style.
bool CFenetreAppliqueGabarit::bSuitFenetre(CEBase& clElement) const
{
    const std::uint64_t qwFenetre = m_pclObjet->pGetFenetre()->qwGetIdentifiantGabarit();
    return qwFenetre && clElement.clGetSurchargesStyle().GetGabarit().qwStyle == qwFenetre;
}

// For a control that this template has no looks for: it looks like one that is created now, until the next template.
void CFenetreAppliqueGabarit::RendAspectNeuf(CEBase& clElement, const CGabaritFile& clFeuille, DWORD dwSurcharges)
{
    const std::unique_ptr<CEBase> pclNeuf{
        CreeEChampSelonType(clElement.nGetTypeElement(), m_pclObjet->pGetFenetre(), nullptr, true)};
    if (!pclNeuf || !pclNeuf->pCastCEChamp()) return;
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*pclNeuf->pCastCEChamp(), {});
    bAppliqueGabaritChamp(clElement, nullptr, clStyle, GABARIT_USUEL | GABARIT_GARDEDISPOSITION | dwSurcharges);
    FixeIdentiteStyle(clElement, clFeuille.qwGetIdentifiant());
}

// A control that follows no template has recorded nothing: its own is what it has otherwise than a new one. That is the
// one with or without the standard looks, or with those of the window's former template, whichever it is more like.
void CFenetreAppliqueGabarit::MarqueParticularites(CEBase& clElement)
{
    CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    if (bSuitGabarit(clElement)) return;
    const int nType = clElement.nGetTypeElement();
    auto& tabNeufs = m_tabAspectsNeufs[nType];
    if (tabNeufs.empty())
        for (const bool bStandard : {true, false})
            if (const std::unique_ptr<CEBase> pclNeuf{
                    CreeEChampSelonType(nType, m_pclObjet->pGetFenetre(), nullptr, bStandard)}) {
                tabNeufs.emplace_back(*pclNeuf);
                if (!bStandard) continue;
                AppliqueGabaritDefaut(*pclNeuf);
                tabNeufs.emplace_back(*pclNeuf);
            }
    if (tabNeufs.empty()) return;
    const CCopieStyleElement clSien(clElement);
    CListeSurcharges tabPropres;
    clSien.nDifferences(
        *std::ranges::min_element(tabNeufs, {}, [&](const auto& clNeuf) { return clSien.nDifferences(clNeuf); }),
        &tabPropres);
    for (const auto& pcl : tabPropres) clLien.bAjouteSurcharge(*pcl);
}

// ---- The window -----------------------------------------------------------------------------------------------------

void CFenetreAppliqueGabarit::AppliqueFenetre()
{
    if (bEstInterneOuModele(*m_pclObjet)) return SuitFond();
    CEFenetre& clFenetre = *m_pclObjet->pGetFenetre();
    const stCADRE stAvant(clFenetre, m_dwOptions & APPLIQUE_CADRESEUL);
    AvantDeplaceElements(clFenetre);
    AppliqueProprietes(clFenetre);
    if (clFenetre.bPlateformeMobile())
        AppliqueBarreMobile(clFenetre);
    else
        AppliqueMenu(clFenetre);
    clFenetre.MajMargesCadre();
    clFenetre.AppliquePosition(true);
    GardeInterieur(clFenetre, stAvant);
    PlaceModele();
    if (m_clModele && (m_dwOptions & (APPLIQUE_MARGES | APPLIQUE_ARBRE)) == APPLIQUE_MARGES)
        AppliqueMarges(*m_clModele);
}

// What is shown in other windows has only the ground of its template, unless it got one of its own.
void CFenetreAppliqueGabarit::SuitFond()
{
    CEFenetre& clFenetre = *m_pclObjet->pGetFenetre();
    const CGabaritFile* pclAncienne = pGetGabaritFenetre(clFenetre);
    const CAny clFond = clFenetre.LitPropValeur(PROP_COULEURFOND);
    if (!m_clFeuille || (clFond.nVersEntierNonSigne() != COULEUR_NON_FIXEE &&
                         !(pclAncienne && clFond.bEgal(pclAncienne->clGetValeur(PROP_COULEURFOND)))))
        return;
    AvantModifProp(clFenetre, PROP_COULEURFOND);
    clFenetre.bEcritPropTousAgencements(PROP_COULEURFOND, m_clFeuille->clGetValeur(PROP_COULEURFOND));
}

void CFenetreAppliqueGabarit::AppliqueProprietes(CEFenetre& clFenetre)
{
    const auto Ecrit = [&](int nPropriete, const CAny& clValeur) {
        AvantModifProp(clFenetre, nPropriete);
        clFenetre.bEcritPropTousAgencements(nPropriete, clValeur);
    };
    if (!m_clModele) {
        for (int i = 0; const int nPropriete : CGabaritFile::tabGetProprietes())
            if (const CAny& clValeur = m_clFeuille->GetPropriete(i++); clValeur.nGetType() != 0)
                Ecrit(nPropriete, clValeur);
        return ApporteFichiers(clFenetre, m_clFeuille->GetRepertoireFichier());
    }
    const CEFenetre& clSource = *m_clModele->pGetFenetre();
    const std::span<const int> tabProprietes =
        clFenetre.bPlateformeMobile() ? std::span<const int>(s_tabProprietesMobile) : s_tabProprietes;
    for (const int nPropriete : tabProprietes) {
        CAny clValeur;
        if (clSource.LitPropElement(nPropriete, clValeur)) Ecrit(nPropriete, clValeur);
    }
}

// Of another type where there is nothing to do: this template has none, and the former one had none either. What the
// former one dressed is new then.
CGabaritChamp CFenetreAppliqueGabarit::clGetStylePartie(int nGenre, const CEBase& clNeuve) const
{
    const auto pDans = [&](const CGabaritFile* pcl) { return pcl ? pcl->pGetChampParDefaut(nGenre) : nullptr; };
    if (const CGabaritChamp* pclStyle = pDans(m_clFeuille.pclGet())) return *pclStyle;
    CGabaritChamp clStyle;
    if (pDans(pGetGabaritFenetre(*m_pclObjet->pGetFenetre()))) PrendAspectPartie(clStyle, clNeuve);
    return clStyle;
}

// The menu and its options have the same looks.
void CFenetreAppliqueGabarit::AppliqueMenu(CEFenetre& clFenetre)
{
    CEOptionMenu* pclMenu = clFenetre.pGetElementMenu();
    if (!pclMenu) return;
    const CGabaritChamp clStyle = clGetStylePartie(RAD_MENUPRINCIPAL, CEOptionMenu(&clFenetre));
    if (clStyle.nType != CEOptionMenu::TYPE) return;
    CSimpleBuffer clLooks;
    clLooks.Copie(clStyle.tabElement.data(), static_cast<DWORD>(clStyle.tabElement.size()));
    const auto Applique = [&](auto&& fApplique, CEOptionMenu& clOption) -> void {
        bAppliqueStyleElement(clOption, clLooks);
        for (int i = 0; i < clOption.nGetNbEnfants(); ++i) fApplique(fApplique, *clOption.pGetOption(i));
    };
    Applique(Applique, *pclMenu);
}

void CFenetreAppliqueGabarit::AppliqueBarreMobile(CEFenetre& clFenetre)
{
    if (!clFenetre.bAvecActionBar()) return;
    CEActionBar& clBarre = *clFenetre.pGetActionBar();
    const CGabaritChamp clStyle = clGetStylePartie(RAD_ACTIONBAR, CEActionBar(nullptr));
    if (clStyle.nType != CEActionBar::TYPE) return;
    CSimpleBuffer clLooks;
    clLooks.Copie(clStyle.tabElement.data(), static_cast<DWORD>(clStyle.tabElement.size()));
    bAppliqueStyleElement(clBarre, clLooks);
    for (const auto& [nPropriete, clValeur] : tabGetValeursPartie(clStyle)) {
        AvantModifProp(clBarre, nPropriete);
        clBarre.bEcritPropTousAgencements(nPropriete, clValeur);
    }
}

bool CFenetreAppliqueGabarit::bAppliqueStyleElement(CEBase& clElement, const CSimpleBuffer& clLooks)
{
    CGabaritChamp clStyle;
    clStyle.nType = clElement.nGetTypeElement();
    const auto* pOctets = static_cast<const BYTE*>(clLooks.pGetDonnees());
    clStyle.tabElement.assign(pOctets, pOctets + clLooks.nGetTaille());
    return bDonneAspectPartie(clStyle, clElement);
}

// The frame may be another: what is inside stays as large, and controls outside of it follow the frame.
void CFenetreAppliqueGabarit::GardeInterieur(CEFenetre& clFenetre, const stCADRE& stAvant)
{
    const bool bCadreSeul = m_dwOptions & APPLIQUE_CADRESEUL;
    const stCADRE stMilieu(clFenetre, bCadreSeul);
    const SIZE difference = {stAvant.rcClient.nLargeur() - stMilieu.rcClient.nLargeur(),
                             stAvant.rcClient.nHauteur() - stMilieu.rcClient.nHauteur()};
    if (difference != SIZE{}) {
        const SIZE taille = clFenetre.GetTaille();
        clFenetre.ModifieTaille({taille.cx + difference.cx, taille.cy + difference.cy}, false);
        clFenetre.AppliquePosition(true);
    }

    const stCADRE stApres(clFenetre, bCadreSeul);
    const RECT& rcAvant = stAvant.rcClient;
    const int dx = stApres.rcClient.left - rcAvant.left, dy = stApres.rcClient.top - rcAvant.top;
    if (dx == 0 && dy == 0) return;
    const int nDroite = dx + (stApres.rc.right - stApres.rcClient.right) - (stAvant.rc.right - rcAvant.right);
    const int nBas = dy + (stApres.rc.bottom - stApres.rcClient.bottom) - (stAvant.rc.bottom - rcAvant.bottom);
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clFenetre.pGetEnfantBase(i);
        const RECT rc = clEnfant.GetRect();
        RECT rcCommun;
        const bool bDedans = IntersectRect(&rcCommun, &rc, &rcAvant);
        const int x = bDedans ? dx : rc.left > rcAvant.right ? nDroite : 0;
        const int y = bDedans ? dy : rc.top > rcAvant.bottom ? nBas : 0;
        if (x || y) clEnfant.Deplace({rc.left + x, rc.top + y});
    }
}

void CFenetreAppliqueGabarit::AppliqueMarges(CObjetFenetre& clModele)
{
    for (const bool bHorizontale : {true, false}) {
        const CRegleBar::stMARGES st = clModele.clGetRegles().clGetBarre(bHorizontale).stGetMarges();
        m_pclObjet->clGetRegles().clGetBarre(bHorizontale).FixeMarges(st.nDebut, st.nFin);
    }
}

// ---- Decor ----------------------------------------------------------------------------------------------------------

void CFenetreAppliqueGabarit::AjouteDecor()
{
    constexpr int MDI_MERE = 1;
    CEFenetre& clFenetre = *m_pclObjet->pGetFenetre();
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    if (!pclGroupes || bEstInterneOuModele(*m_pclObjet) || clFenetre.nLitProp(PROP_ATTGENREMDI) == MDI_MERE) return;
    const CEFenetre& clSource = *m_clModele->pGetFenetre();
    for (int i = 0, nPlace = 0; i < clSource.nGetNbEnfants(); ++i) {
        CEBase& clOrigine = *clSource.pGetEnfantBase(i);
        const CEBase* pclDejaLa = m_pclObjet->pChercheElementParNom(sNomDistinct(clOrigine, &clSource));
        if (!bPeutDecorer(clOrigine) || (pclDejaLa && pclDejaLa->nGetTypeElement() == clOrigine.nGetTypeElement()))
            continue;
        const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes->pCreeGroupe();
        const int nEntree = clOrigine.nDeclareElement(*pclGroupe, false, true, nullptr, nullptr);
        auto pclNouveau = nEntree < 0 ? nullptr : pCreeElementDepuisBuffer(*pclGroupe, nEntree, &clFenetre, nullptr);
        if (!pclNouveau) return;
        CEBase& clNouveau = *pclNouveau;
        if (clOrigine.nCodeTypeCorrespondant(false) == CODE_TITRE) {
            if (m_clTitres.bEstVide()) clFenetre.LitPropTousAgencementsTexte(PROP_TITRE, m_clTitres);
            if (!m_clTitres.bEstVide()) clNouveau.bEcritPropTousAgencementsTexte(PROP_LIBELLE, m_clTitres);
        }
        clNouveau.nFixeDrapeaux(DRAPEAUX_INSERE);
        if (!bAjouteElement(std::move(pclNouveau), nPlace++)) return;
        CSimpleBuffer clCode;
        if (!(m_dwOptions & APPLIQUE_ARBRE) && bANoeudCode(clNouveau) &&
            pclGroupe->bLitDonnee(nEntree, DONNEEGROUPE_CODE, clCode))
            clNouveau.TransmetCodeElement(clCode, pclGroupe->wGetTypeEntree(nEntree), false, nullptr, false);
    }
    m_clTitres.Vide();
}

bool CFenetreAppliqueGabarit::bAjouteElement(std::unique_ptr<CEBase> pclElement, int nIndice)
{
    CEFenetre& clFenetre = *m_pclObjet->pGetFenetre();
    CXYString sNom = pclElement->sGetNom();
    m_pclObjet->RendNomElementUnique(sNom, *pclElement, 5);
    CEBase* pcl = pclElement.release();
    clFenetre.AjouteEnfant(pcl, nIndice);
    m_pclObjet->AjouteElementRecursif(pcl, nullptr, m_dwOptions & APPLIQUE_ARBRE);
    const HWND hParent = clFenetre.pGetHwnd(pcl);
    return !hParent || pcl->bCreeFenetre(hParent);
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

CTReference<IImagePeinture> pImageSousGabarit(CObjetFenetre& clObjet, const CNomEdition& clGabarit, int nModele,
                                              int nMiseEnPage, DWORD dwOptions)
{
    constexpr DWORD FOND_BLANC = 0x100;
    if (!clGabarit.sNom.bEstVide())
        CFenetreAppliqueGabarit(clObjet, {})
            .nAppliqueGabarit(clGabarit, nModele, dwOptions | APPLIQUE_SANSFICHIERS, nMiseEnPage);
    CWnd* pclPrincipale = AfxGetMainWnd();
    if (!pclPrincipale) return nullptr;
    clObjet.AppliqueContenuInitialTous();
    CClientDC clDC(pclPrincipale);
    return clObjet.pCreeImageFenetre(clDC, pclPrincipale->m_hWnd, FOND_BLANC);
}
