/*
 * Lets the user set the colours, transparency and background picture of a window's system bar and
 * action bar. The constructor copies the properties into two sets of values, one for the window
 * and one for its action bar; nInitDialogue shows them and Valide stores the controls back into
 * them. The elements themselves stay unchanged: tabGetModifications compares them with the values
 * and returns the differences, which AppliqueAObjetFenetre sends to a live window. SetEtatBarres
 * must come before the dialog is initialised, since it decides which groups are shown and
 * compared.
 */
#include "styles/dialogs/mobile_bars_dialog.h"

#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_input_options.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {

constexpr const char16_t *CHOIX_SYSTEME = u"SEL_CouleurBarreSysteme", *COULEUR_SYSTEME = u"COULEURBARRESYSTEME_AB",
                         *SYSTEME_TRANSPARENT = u"INT_TransparenceBS", *BARRE_TRANSPARENTE = u"INT_TransparenceAB",
                         *ICONES = u"INT_IconesColorees", *IMAGE = u"IMAGEFOND_AB";
constexpr int COULEUR_CHOISIE = 1, COULEUR_ADAPTEE = 2;

// Over the controls: the action bar, or the system's with it.
enum
{
    SURCHAMPS_AUCUNE,
    SURCHAMPS_BARRE,
    SURCHAMPS_TOUTES
};

// The ids in these two lists are the ones read from the elements; a colour added to tabGetCouleurs
// belongs in one of them as well, or it would start without the element's value.
constexpr int PROPRIETES_FENETRE[] = {PROP_COULEURBARRESYSTEME, PROP_ATTTRANSPBARRESYSTEME};
constexpr int PROPRIETES_BARRE[] = {PROP_COULEURFOND,
                                    PROP_COULEUR,
                                    PROP_ATTICONEMENUMONOCHROME,
                                    PROP_IMAGEFOND,
                                    PROP_ATTOPTION9IMAGES,
                                    PROP_ATTACTIONBARSURCHAMPS,
                                    PROP_ATTCOULEURTEXTESYSTEME,
                                    PROP_ATTCOULEUROPTIONACTIVE,
                                    PROP_ATTCOULEUROPTIONINACTIVE};

CAny clCouleur(COLORREF cl)
{
    CAny clValeur;
    clValeur.AffecteEntierNonSigne(cl);
    return clValeur;
}

// A colour that was never set is left to the system.
COLORREF clMontree(const CAny& clValeur)
{
    const COLORREF cl = clValeur.nVersEntierNonSigne();
    return cl == COULEUR_NON_FIXEE ? COULEUR_AUTOMATIQUE : cl;
}

// The last child may be something else than an option of the navigation bar.
bool bANavigation(const CEActionBar& clBarre)
{
    const int n = clBarre.nGetNbEnfants();
    // Since only the last child can be something else, two children mean at least one option.
    return n > 1 || (n == 1 && clBarre.pGetEnfantBase(0)->nGetTypeElement() == TYPE_BOUTONACTIONBAR);
}

} // namespace

CFStyleBarresMobile::CFStyleBarresMobile(CEFenetre& clFenetre, HWND hParent)
    : CKXDialogPilot(u"StyleBarresMobile", hParent),
      m_clFenetre(clFenetre),
      m_clSysteme(COULEUR_SYSTEME, &clGetChamps(), 0x20253),
      m_clTexteSysteme(u"COULEURTEXTESYSTEME", &clGetChamps(), 0x20253),
      m_clFond(u"COULEURFOND", &clGetChamps(), 0x267),
      m_clTexte(u"COULEURPOLICE", &clGetChamps(), 0x267),
      m_clActive(u"COULEURNAVBARACTIF", &clGetChamps(), 0x267),
      m_clInactive(u"COULEURNAVBARINACTIF", &clGetChamps(), 0x67),
      m_pclImage(pCreeObjetChampHote(IMAGE, clGetChamps(), pCreeOptionsImage()))
{
    for (const int nId : PROPRIETES_FENETRE) m_tabFenetre[nId] = clFenetre.LitPropValeur(nId);
    if (const CEActionBar* pclBarre = clFenetre.pGetActionBar()) {
        for (const int nId : PROPRIETES_BARRE) m_tabBarre[nId] = pclBarre->LitPropValeur(nId);
        m_bNavigation = bANavigation(*pclBarre);
    }
}

CFStyleBarresMobile::~CFStyleBarresMobile() = default;

// Runs from the constructor's initialiser list, so it can rely on m_clFenetre but not on the
// property values, which are read later.
CTReference<CSaisieImageFDCOptionBase> CFStyleBarresMobile::pCreeOptionsImage()
{
    constexpr int FONCTION_IMAGES_BUREAU = 20;
    auto pclOptions = clCreeCompte<CSaisieImageFDCOptionBase>();
    CObjetFenetre* pclObjet = m_clFenetre.pGetObjetFenetre();
    if (!pclObjet) return pclOptions;
    pclOptions->m_sRepertoire = pclObjet->sGetRepertoireDependance();
    // The project's directory is the fallback when the window object gives none.
    if (pclOptions->m_sRepertoire.bEstVide()) pclObjet->bGetRepertoireProjet(pclOptions->m_sRepertoire);
    CEActionBar* pclBarre = m_clFenetre.pGetActionBar();
    if (const CTReference<IFilterFoncEd> clFiltre = pclBarre ? pGetFiltreFoncObjet(pclObjet) : nullptr) {
        pclOptions->FixeReference(clFiltre.pclGet(), std::make_shared<CFilterFoncGenContextFen>(pclObjet, pclBarre));
        // The filter is asked only when the bar is on a mobile platform; a verdict of DISPO_NON
        // then makes m_bMobile false.
        pclOptions->m_bMobile =
            pclBarre->bPlateformeMobile() &&
            stFiltreFoncPourElement(*clFiltre, FONCTION_IMAGES_BUREAU, pclObjet, pclBarre).dwVerdict != DISPO_NON;
    }
    pclOptions->FixeProprietes9Images(-1, PROP_ATTOPTION9IMAGES);
    pclOptions->AjouteRetourCatalogue(this, &CFStyleBarresMobile::OnRetourCatalogue);
    return pclOptions;
}

// Pictures of the catalogue know how they are parted.
void CFStyleBarresMobile::OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pclRetour)
{
    // Without a description, or with -1 for the property, the parting chosen before stays.
    if (pclRetour->tabDescription && pclRetour->nProprieteImage != -1)
        m_clDecor.FixeBuffer(pclRetour->tabDescription->data(), sizeof *pclRetour->tabDescription);
}

void CFStyleBarresMobile::SetEtatBarres(bool bSysteme, bool bActionBar)
{
    m_bSysteme = bSysteme;
    // Stays false for a window without an action bar, whatever the caller asks.
    m_bActionBar = bActionBar && m_clFenetre.pGetActionBar();
}

CFStyleBarresMobile::tACTIONS CFStyleBarresMobile::pGetTableActions()
{
    using C = CFStyleBarresMobile;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnChange_SELCouleur", &C::OnChoixCouleurSysteme},
                                                                    {u"OnChangeBSTransparente", &C::OnTransparence},
                                                                    {u"OnMode9Image", &C::OnMode9Image}});
    return s_cl;
}

std::array<CFStyleBarresMobile::stCOULEUR, 6> CFStyleBarresMobile::tabGetCouleurs()
{
    // Shared by nInitDialogue and Valide, so that each colour is shown from and stored into the
    // same place. The system's text colour belongs to the action bar's values, which is why its
    // group needs both bars.
    return {{{&m_clSysteme, &m_tabFenetre, PROP_COULEURBARRESYSTEME},
             {&m_clTexteSysteme, &m_tabBarre, PROP_ATTCOULEURTEXTESYSTEME},
             {&m_clFond, &m_tabBarre, PROP_COULEURFOND},
             {&m_clTexte, &m_tabBarre, PROP_COULEUR},
             {&m_clActive, &m_tabBarre, PROP_ATTCOULEUROPTIONACTIVE},
             {&m_clInactive, &m_tabBarre, PROP_ATTCOULEUROPTIONINACTIVE}}};
}

void CFStyleBarresMobile::nInitDialogue()
{
    AfficheMasqueChamp(u"GR_BARRESYSTEME", m_bSysteme);
    AfficheMasqueChamp(u"GR_ACTIONBAR", m_bActionBar);
    AfficheMasqueChamp(u"GR_TEXTESYSTEME", m_bSysteme && m_bActionBar);
    AfficheMasqueChamp(u"GR_NAVIGATION", m_bActionBar && m_bNavigation);
    for (const auto& [pclCombo, ptabValeurs, nId] : tabGetCouleurs())
        pclCombo->clGetOption().SelectionneCouleur(clMontree((*ptabValeurs)[nId]));
    // A colour never set counts as automatic, so it also starts on the adapted choice.
    const bool bAdaptee = clMontree(m_tabFenetre[PROP_COULEURBARRESYSTEME]) == COULEUR_AUTOMATIQUE;
    EcritValeurChampEntier(CHOIX_SYSTEME, bAdaptee ? COULEUR_ADAPTEE : COULEUR_CHOISIE);
    // Called by hand so that the colour field is enabled or disabled from the start.
    OnChoixCouleurSysteme();

    // One property holds both ticks when there is an action bar: 2 ticks both, 1 ticks the action
    // bar alone, 0 neither. Without a bar the system's tick comes from the window's own property.
    const int nSurChamps = m_tabBarre[PROP_ATTACTIONBARSURCHAMPS].nVersEntier();
    const bool bTransparente =
        m_bActionBar ? nSurChamps == SURCHAMPS_TOUTES : m_tabFenetre[PROP_ATTTRANSPBARRESYSTEME].nVersEntier() != 0;
    EcritValeurChampEntier(SYSTEME_TRANSPARENT, bTransparente);
    EcritValeurChampEntier(BARRE_TRANSPARENTE, nSurChamps == SURCHAMPS_BARRE || nSurChamps == SURCHAMPS_TOUTES);
    OnTransparence();
    EcritValeurChampEntier(ICONES, m_tabBarre[PROP_ATTICONEMENUMONOCHROME].nVersEntier() != 0);
    const CXYString sImage = m_tabBarre[PROP_IMAGEFOND].sVersTexte();
    EcritValeurChamp(IMAGE, sImage);
    // The parting has no field of its own here, so it waits in m_clDecor until Valide.
    m_clDecor = m_tabBarre[PROP_ATTOPTION9IMAGES];
    CKXDialogPilot::nInitDialogue();
}

void CFStyleBarresMobile::OnChoixCouleurSysteme()
{
    ActiveDesactiveChamp(COULEUR_SYSTEME, nLitValeurChamp(CHOIX_SYSTEME) == COULEUR_CHOISIE);
}

// Under a system bar that lies over the controls, the action bar does, too.
void CFStyleBarresMobile::OnTransparence()
{
    // The box is disabled but keeps its value; Valide asks for the system's tick first and ignores
    // this one then.
    ActiveDesactiveChamp(BARRE_TRANSPARENTE, !m_bSysteme || !nLitValeurChamp(SYSTEME_TRANSPARENT));
}

void CFStyleBarresMobile::OnMode9Image()
{
    const CEActionBar* pclBarre = m_clFenetre.pGetActionBar();
    if (!pclBarre) return;
    CFDecor9Image clDecor(sLitValeurChamp(IMAGE), pclBarre->GetRect(), stRecordValeur<stDECOR9IMAGE>(m_clDecor),
                          {.nMode = 0, .nColonnes = 1}, pHandleFenetre());
    // m_clDecor changes only when the dialog is accepted; cancelling keeps the former parting.
    if (clDecor.nOuvreModal() == DIALOGUE_VALIDE) m_clDecor.FixeBuffer(&clDecor.stGetDecor(), sizeof(stDECOR9IMAGE));
}

void CFStyleBarresMobile::Valide()
{
    // Stores a colour only when it differs from what was shown. A colour never set appears as
    // automatic, and if left so it isn't turned into a stored value.
    for (const auto& [pclCombo, ptabValeurs, nId] : tabGetCouleurs())
        if (const COptionCouleurEx& cl = pclCombo->clGetOption();
            cl.bSelectionValide() && cl.nGetCouleurSelection() != clMontree((*ptabValeurs)[nId]))
            (*ptabValeurs)[nId] = clCouleur(cl.nGetCouleurSelection());
    // Must follow the loop: the disabled colour field may still hold a colour, which the adapted
    // choice overrides.
    if (CAny& cl = m_tabFenetre[PROP_COULEURBARRESYSTEME];
        nLitValeurChamp(CHOIX_SYSTEME) == COULEUR_ADAPTEE && clMontree(cl) != COULEUR_AUTOMATIQUE)
        cl = clCouleur(COULEUR_AUTOMATIQUE);
    const bool bSysteme = nLitValeurChamp(SYSTEME_TRANSPARENT) != 0;
    if (m_bActionBar) {
        m_tabBarre[PROP_ATTACTIONBARSURCHAMPS] = CAny(bSysteme                              ? SURCHAMPS_TOUTES
                                                      : nLitValeurChamp(BARRE_TRANSPARENTE) ? SURCHAMPS_BARRE
                                                                                            : SURCHAMPS_AUCUNE);
        m_tabBarre[PROP_ATTICONEMENUMONOCHROME] = CAny(nLitValeurChamp(ICONES) != 0);
        m_tabBarre[PROP_IMAGEFOND] = CAny(sLitValeurChamp(IMAGE).sGetChaine());
        m_tabBarre[PROP_ATTOPTION9IMAGES] = m_clDecor;
    } else
        m_tabFenetre[PROP_ATTTRANSPBARRESYSTEME] = CAny(static_cast<int>(bSysteme));
    CKXDialogPilot::Valide();
}

std::vector<CFStyleBarresMobile::stMODIFICATION> CFStyleBarresMobile::tabGetModifications() const
{
    std::vector<stMODIFICATION> tab;
    const auto Compare = [&](CEBase* pclElement, const CValeurs& tabValeurs, bool bSansNavigation) {
        // The navigation colours are left out when the bar has no navigation. Values equal to the
        // element's present ones give no entry.
        for (const auto& [nId, clValeur] : tabValeurs)
            if (!(bSansNavigation && (nId == PROP_ATTCOULEUROPTIONACTIVE || nId == PROP_ATTCOULEUROPTIONINACTIVE)) &&
                !bValeursEgales(clValeur, pclElement->LitPropValeur(nId)))
                tab.push_back({pclElement, nId, clValeur});
    };
    // A bar that the dialog did not show is not compared, so its values can't appear as changes.
    if (m_bSysteme) Compare(&m_clFenetre, m_tabFenetre, false);
    if (m_bActionBar && m_clFenetre.pGetActionBar()) Compare(m_clFenetre.pGetActionBar(), m_tabBarre, !m_bNavigation);
    return tab;
}

void CFStyleBarresMobile::AppliqueAObjetFenetre(IFenetreVivante& clVivante) const
{
    for (const stMODIFICATION& st : tabGetModifications()) {
        // Changes to the window go to the live window itself, the others to its action bar; they
        // are skipped if it has none.
        IObjetVivant* pclObjet = st.pclElement == &m_clFenetre ? &clVivante : clVivante.pGetActionBar();
        if (!pclObjet) continue;
        constexpr int PREMIER_REGLAGE = 10000;
        // Ids from 10000 up go in as settings, lower ones as properties. The cast drops the
        // result, so that both branches are void.
        st.nId < PREMIER_REGLAGE ? void(pclObjet->bEcritPropriete(st.nId, st.clValeur))
                                 : pclObjet->FixeReglage(st.nId, st.clValeur);
    }
}
