/*
 * Carries the name and title of a new window through the dialog, and gives the derived wizards the
 * steps that size the window and put bars, tabs and menu options into it. While the name is being
 * edited, the title copies it unless the user gave it another text; on the last page a name that
 * was not typed is derived back from the title. m_bNomSaisi and m_sNomPrecedent hold the state
 * that decides between these directions. The helpers change the window element directly and also
 * register the elements that they create in the window object, so both have to be kept in step.
 */
#include "wizards/windows/mobile_wizard_base.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/menus/action_bar.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/tools/multilingual_input.h"
#include "platform/live/interface/property_ids.h"

namespace {
// Names of windows begin with a prefix that titles don't have.
CXYString sAvecPrefixe(const CXYString& sNom)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage ? pclNommage->sAjoutePrefixe(NOMMAGE_ELEMENT, FENETRE_NORMALE, sNom) : sNom;
}
} // namespace

CFAssFenetrePocketBase::CFAssFenetrePocketBase(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre,
                                               HWND hParent, const char16_t* pszFenetre, CDocFenetre* pclDoc)
    : CFAssCreation({pclDoc, clFenetre, hParent, pszFenetre}),
      m_clModele(clModele),
      m_clObjet(clObjet),
      m_clFenetre(clFenetre)
{
    // Without a document, the link to the window and its object is made here; otherwise the base
    // class has received the document in its parameters.
    if (!pclDoc) InitialiseLiaison(clFenetre, nullptr, &clObjet);
}

const CFenPlateformeMobile& CFAssFenetrePocketBase::clGetRegles() const
{
    // Both pointers are followed unchecked, so the window must belong to a platform that has
    // mobile rules.
    return *m_clFenetre.pGetPlateforme()->pGetPlateformeMobile(); // whose rules made this wizard
}

CFAssFenetrePocketBase::tACTIONS CFAssFenetrePocketBase::pGetTableActions()
{
    using C = CFAssFenetrePocketBase;
    // Built at the first call and then shared by all instances. OnRemplissage is virtual, so its
    // entry runs the override of a derived wizard.
    static const CActions s_cl(
        CFAssCreation::pGetTableActions(),
        {{u"NOM", &C::OnNom}, {u"TITRE", &C::OnTitre}, {u"OnChangeRemplissageZR", &C::OnRemplissage}});
    return s_cl;
}

// ---- Name and title -------------------------------------------------------------------------------------------------

CXYString CFAssFenetrePocketBase::sSansPrefixe(const CXYString& sNom) const
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage ? pclNommage->sRetirePrefixe(NOMMAGE_ELEMENT, FENETRE_NORMALE, sNom) : sNom;
}

void CFAssFenetrePocketBase::nInitDialogue()
{
    // Kept without its prefix, because this is the text that the title receives below and that
    // OnNom later compares with it.
    m_sNomPrecedent = sSansPrefixe(m_clObjet.sGetNom());
    SetProprieteTexte(PROP_NOM, m_clObjet.sGetNom());
    CFAssCreation::nInitDialogue();
    // Written a second time so that the name stands whatever the base initialisation left in the
    // property.
    SetProprieteTexte(PROP_NOM, m_clObjet.sGetNom());
    SetProprieteTexte(PROP_TITRE, m_sNomPrecedent);
}

CXYString CFAssFenetrePocketBase::sGetTitre()
{
    // A dialog without a title field gives an empty string, so callers only have to test for
    // emptiness.
    ISaisieMultilangue* pclTitre = pGetTexteMulti(PROP_TITRE);
    CXYString sTitre = pclTitre ? pclTitre->sGetTexte(m_clModifieur.nGetLangue()) : CXYString();
    sTitre.SupprimeEspaces();
    return sTitre;
}

// The title follows the name until the user gives it a text of its own.
void CFAssFenetrePocketBase::OnNom()
{
    const CXYString sNom = sSansPrefixe(sGetPropriete(PROP_NOM));
    m_bNomSaisi = true;
    if (ISaisieMultilangue* pclTitre = pGetTexteMulti(PROP_TITRE)) {
        const int nLangue = m_clModifieur.nGetLangue();
        const CXYString sTitre = pclTitre->sGetTexte(nLangue);
        // Case is ignored here. With a previous name Clients and a title clients, typing Orders
        // turns the title into Orders, whereas a title List of clients stays.
        if (sTitre.bEstVide() || nCompareChaine(sTitre, m_sNomPrecedent, COMPARE_SANS_CASSE) == 0) {
            // All the texts are read, one is changed and the whole set is written back, so that
            // the titles in the other languages survive.
            CTStringPL clTitres(&m_clModifieur.clGetLangues());
            pclTitre->GetTextes(clTitres);
            clTitres.ModifieTexteLangue(sNom, nLangue);
            pclTitre->FixeTextes(clTitres);
        }
    }
    // Updated even when the title was left alone, so that the next comparison is with the latest
    // name.
    m_sNomPrecedent = sNom;
}

CXYString CFAssFenetrePocketBase::sNomUnique(const CXYString& sNom) const
{
    // The own name is returned before the model is asked for a free one, so that keeping it
    // doesn't yield a variant. An empty name goes on to the model.
    if (!sNom.bEstVide() && bMemeNom(sNom, m_clObjet.sGetNom())) return sNom; // the window's own name
    CXYString sLibre = sNom;
    m_clModele.sGetNomLogiqueUnique(sLibre);
    return sLibre;
}

CXYString CFAssFenetrePocketBase::sNomDepuisTitre()
{
    constexpr int TAILLE_NOM = 246;
    char16_t szNom[TAILLE_NOM] = u"";
    if (const CXYString sTitre = sGetTitre(); !sTitre.bEstVide()) nVerifieNom(szNom, TAILLE_NOM, sTitre, -1, false);
    // The buffer is still empty when there is no title; then no prefix is added, and sNomUnique
    // has to find a name from an empty string.
    return sNomUnique(*szNom ? sAvecPrefixe(szNom) : CXYString());
}

// A name that was typed stays; otherwise the window is named after its title.
int CFAssFenetrePocketBase::nVerifieNomElement(CEBase&, CXYString* psNom)
{
    const CXYString sSaisi = sGetPropriete(PROP_NOM);
    // A name that was typed and then cleared is derived from the title as well, which is why the
    // flag alone doesn't decide.
    const CXYString sNom = m_bNomSaisi && !sSaisi.bEstVide() ? sNomUnique(sSaisi) : sNomDepuisTitre();
    SetProprieteTexte(PROP_NOM, sNom);
    if (psNom) *psNom = sNom;
    return DIALOGUE_VALIDE;
}

int CFAssFenetrePocketBase::MajNavigationPage(int nPage, bool bAvant)
{
    constexpr UINT TEXTE_NOMINVALIDE = 5969;
    if (nPage != PAGE_FIN) return CFAssCreation::MajNavigationPage(nPage, bAvant);
    const CXYString sSaisi = sGetPropriete(PROP_NOM), sPropose = sNomUnique(sSaisi);
    // A proposal that differs only by case or accents passes without a question, and the field
    // keeps what was typed. Any answer but yes holds the user on this page.
    if (nCompareChaine(sSaisi, sPropose, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0) {
        if (nMessageHote(m_hWnd, TEXTE_NOMINVALIDE, MB_YESNO | MB_ICONQUESTION, sSaisi, sPropose) != IDYES)
            return PAGE_RESTE;
        SetProprieteTexte(PROP_NOM, sPropose);
        // Accepting the proposal counts as typing it; otherwise the name would be derived from the
        // title again.
        m_bNomSaisi = true;
    }
    return CFAssCreation::MajNavigationPage(nPage, bAvant);
}

void CFAssFenetrePocketBase::InitPageLiaison(int nPage, bool bAvant)
{
    // Done each time the last page is initialised, so a title changed after going back renews the
    // name until one is typed.
    if (nPage == PAGE_FIN && !m_bNomSaisi) SetProprieteTexte(PROP_NOM, sNomDepuisTitre());
    CFAssCreation::InitPageLiaison(nPage, bAvant);
}

// ---- What the new window gets ---------------------------------------------------------------------------------------

void CFAssFenetrePocketBase::FixeOuverture(int nMode, bool bBarreTitre)
{
    m_clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, nMode);
    m_clFenetre.bEcritProp(PROP_ATTBARREDETITRE, bBarreTitre);
}

RECT CFAssFenetrePocketBase::AjusteEcran()
{
    const SIZE taille = clGetRegles().GetTailleUtile(RemplitInfoCadreFenetre(m_clFenetre), false);
    // The margins must be brought up to date before they are read, as they depend on the bars.
    m_clFenetre.MajMargesCadre();
    const RECT rc = m_clFenetre.GetMargesCadre(); // of its own bars
    // The usable size is that of the inside, so the margins are added to it: 240 by 294 with 26 at
    // the top and nothing elsewhere gives 240 by 320.
    m_clFenetre.ModifieTaille({taille.cx + rc.left + rc.right, taille.cy + rc.top + rc.bottom}, true);
    // The band of a template above has followed, and stays in sight.
    RECT rcLibre = m_clFenetre.GetRectLocal();
    for (int i = 0; i < m_clFenetre.nGetNbEnfants(); ++i) {
        const CEBase& cl = *m_clFenetre.pGetEnfantBase(i);
        const RECT rcDecor = cl.GetRect();
        // The test uses the top as moved so far, so the order of the children counts. From a top
        // of 0, a band from 0 to 40 moves it to 40 and a next one from 40 to 60 to 60, but one
        // that begins at 70 is passed over.
        if (cl.bDrapeauxEgalCinq() && rcDecor.top <= rcLibre.top && rcDecor.bottom < rcLibre.bottom)
            rcLibre.top = std::max(rcLibre.top, rcDecor.bottom);
    }
    return rcLibre;
}

RECT CFAssFenetrePocketBase::ActiveBarreAction()
{
    m_clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 1);
    m_clFenetre.bEcritProp(PROP_ATTACTIONBAR, 1);
    CEActionBar* pclBarre = m_clFenetre.pGetActionBar();
    // A bar that the object already contains is neither initialised nor added again, so a second
    // call leaves it as it is.
    if (pclBarre && !m_clObjet.bContientElement(pclBarre)) {
        InitialiseActionBar(*pclBarre);
        m_clObjet.AjouteElementRecursif(pclBarre);
    }
    // Comes last, so that the margins are computed with both bars switched on.
    return AjusteEcran();
}

CEBase& CFAssFenetrePocketBase::clAjouteOnglets(const RECT& rc)
{
    CHelperChampCreation clAide;
    clAide.Initialise(m_clObjet, nullptr, 0);
    std::unique_ptr<CEBase> pclOnglets = clAide.pCreeChamp(m_clFenetre, TYPE_ONGLET, {}, {}, rc);
    m_clObjet.NommeElementUnique(*pclOnglets, {});
    if (auto* pclVolets = pclOnglets->pCastCEChampAvecVolet())
        for (int i = 0; i < pclOnglets->nGetNbAgencements(); ++i)
            pclVolets->CreeVoletsDefaut(pclOnglets->nGetNumeroAgencement(i));
    pclOnglets->bEcritProp(PROP_VALEUR, 1);
    pclOnglets->ModifieRect({rc.left, rc.top - 1, rc.right, rc.bottom}); // the upper edge lies below the bar
    pclOnglets->bModifieEtat(ETAT_VERROUILLE, true);
    // Ownership is handed over here, so pclOnglets must not be used afterwards; the position is
    // applied to the element that the helper returns.
    CEBase& cl = *clAide.pAjouteElement(std::move(pclOnglets), m_clFenetre);
    cl.AppliquePosition(true);
    return cl;
}

CXYString CFAssFenetrePocketBase::sTexteLangueFenetre(UINT nIdTexte) const
{
    return CTStringPL::CTStringPLRessource(nIdTexte).sGetTexteLangueRepli(m_clModifieur.nGetLangue());
}

CEBase* CFAssFenetrePocketBase::pAjouteOptionMenu(const CXYString& sLibelle, int nIndice)
{
    if (!m_clFenetre.pGetElementMenu()) {
        m_clFenetre.FixeMenu(std::make_unique<CEOptionMenu>(&m_clFenetre));
        m_clObjet.NommeElementUnique(*m_clFenetre.pGetElementMenu(), {});
    }
    CEOptionMenu& clMenu = *m_clFenetre.pGetElementMenu();
    const int nNumero = m_clFenetre.nNouvelIdMenu();
    if (nNumero < 0) return nullptr;
    CEOptionMenu* pclOption =
        clMenu.pAjouteSousOption(nIndice < 0 ? clMenu.nGetNbEnfants() : nIndice, sLibelle, nNumero);
    m_clObjet.NommeElementUnique(*pclOption, sLibelle);
    m_clFenetre.MajApresModifMenu();
    // A menu that is already registered only needs the new option. A new one is added as a whole,
    // and the recursion takes the option along.
    if (m_clObjet.bContientElement(&clMenu))
        m_clObjet.AjouteElementRecursif(pclOption);
    else
        m_clObjet.AjouteElementRecursif(&clMenu);
    return pclOption;
}
