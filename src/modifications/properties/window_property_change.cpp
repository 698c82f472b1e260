#include "modifications/properties/window_property_change.h"

#include "base/text/dates_and_colours.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/kept_inside.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/menus/action_bar.h"
#include "modifications/menus/message_bar_cells.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CModifPropFenetre> s_clDeclaration(u"ProprieteFenetre");

template <std::size_t N>
bool bParmi(const int (&tabIds)[N], int nId)
{
    return std::ranges::find(tabIds, nId) != std::end(tabIds);
}

constexpr int s_tabTailles[] = {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PROP_LARGEURVIVANTE, PROP_HAUTEURVIVANTE};
constexpr int s_tabActionBar[] = {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR};
constexpr int s_tabLimites[] = {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX};
// Frame and bars, which take room from what is inside.
constexpr int s_tabCadre[] = {PROP_ATTTYPECADRE, PROP_ATTBARREDETITRE, PROP_BARREDEMESSAGE, PROP_ATTDETOURE};
constexpr int s_tabCadreMobile[] = {PROP_ATTTYPECADRE,        PROP_BARREDEMESSAGE,  PROP_ATTDETOURE,
                                    PROP_ATTMODEOUVREMOBILE,  PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR,
                                    PROP_ATTMODEWIDGETANDROID};
// What the host's explorer shows of a window.
constexpr int s_tabDeclarees[] = {PROP_ATTMODEWIDGETANDROID, PROP_ATTFISWIPEMENUGAUCHE, PROP_ATTFISWIPEMENUDROITE,
                                  PROP_ATTNORMEPROGRAMMATION};

// Nothing without a template.
CAny clDuGabarit(const CEFenetre& clFenetre, int nPropriete)
{
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(clFenetre);
    return pclFeuille ? pclFeuille->clGetValeur(nPropriete) : CAny();
}

bool bEstNom(int nPropriete) { return nPropriete == PROP_NOM || nPropriete == PROP_ATTNOMMENUPRINCIPAL; }
} // namespace

// ---- The change -----------------------------------------------------------------------------------------------------

CModifPropFenetre::CModifPropFenetre(int nPropriete, const CAny& clValeur, int nLangue)
    : m_nPropriete(nPropriete), m_stValeur{nLangue, clValeur}
{
}

void CModifPropFenetre::Memorise(CDocFenetre& clDoc)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    m_clCadre.Memorise(clFenetre);
    if (bParmi(s_tabTailles, m_nPropriete)) // first, and so given back last
        for (const int nId : s_tabLimites) m_clValeurs.Memorise(clFenetre, nId);
    if (m_nPropriete == PROP_NOM)
        m_sAncienNom = clDoc.pGetObjetFenetre()->sGetNom();
    else if (m_nPropriete == PROP_ATTNOMMENUPRINCIPAL)
        m_sAncienNom = clFenetre.sLitProp(m_nPropriete);
    else
        m_clValeurs.Memorise(clFenetre, m_nPropriete);
    if (m_nPropriete == PROP_COULEURFOND) m_clValeurs.Memorise(clFenetre, PROP_ATTFONDDEGARDEFEN);
    if (m_nPropriete != PROP_TITRE) return;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; !m_pclTitre && i < clObjet.nGetNbElements(); ++i)
        if (clObjet.pGetElement(i)->bEstTitreFenetre()) m_pclTitre = clObjet.pGetElement(i);
    if (m_pclTitre) m_clValeurs.Memorise(*m_pclTitre, PROP_LIBELLE);
}

void CModifPropFenetre::Renomme(CDocFenetre& clDoc, const CXYString& sNom) const
{
    if (m_nPropriete == PROP_NOM)
        clDoc.RenommeElement(sNom);
    else if (CEBase* pclMenu = clDoc.pGetElementRacine()->pGetElementMenuPrincipal())
        clDoc.RenommeElement(*pclMenu, sNom);
}

// The value alone, and what stands for it elsewhere.
bool CModifPropFenetre::bEcrit(CDocFenetre& clDoc)
{
    if (bEstNom(m_nPropriete)) {
        const CXYString sNom = m_stValeur.clValeur.sVersTexte();
        Renomme(clDoc, sNom);
        return m_nPropriete != PROP_NOM || clDoc.pGetObjetFenetre()->sGetNom() == sNom; // the project may refuse it
    }
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const bool bFond = m_nPropriete == PROP_COULEURFOND,
               bFondVide = bFond && m_stValeur.clValeur.nVersEntierNonSigne() == COULEUR_INVALIDE;
    stANYMULTI stValeur = m_stValeur;
    if (const CAny cl = bFondVide ? clDuGabarit(clFenetre, PROP_COULEURFOND) : CAny(); !cl.bEstVide())
        stValeur.clValeur = cl;
    const auto Ecrit = [&](CEBase& clElement, int nPropriete) {
        return stValeur.nLangue == 0 ? clElement.bEcritPropTousAgencements(nPropriete, stValeur.clValeur)
                                     : clElement.bEcritPropAgencement(nPropriete, stValeur);
    };
    if (!Ecrit(clFenetre, m_nPropriete)) return false;
    if (bFond) // a gradient covers the colour
        clFenetre.bEcritProp(PROP_ATTFONDDEGARDEFEN,
                             bFondVide ? clDuGabarit(clFenetre, PROP_ATTFONDDEGARDEFEN) : CAny());
    if (m_pclTitre) Ecrit(*m_pclTitre, PROP_LIBELLE);
    if (bParmi(s_tabTailles, m_nPropriete)) clFenetre.ModifieTaille(clFenetre.GetTaille(), false); // moves its limits
    return true;
}

bool CModifPropFenetre::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CAny clAvant;
    if (!bEstNom(m_nPropriete) && !clFenetre.LitPropAgencement(m_nPropriete, m_stValeur.nLangue, clAvant)) return false;

    const CGardeInterieur clInterieur(clDoc);
    Memorise(clDoc);
    if (m_nPropriete == PROP_BARREDEMESSAGE) MajCasesBarre(clDoc);
    if (m_pclTitre) SurchargeSiHerite(clDoc, *m_pclTitre);
    if (!bEcrit(clDoc)) return false;
    if (bParmi(s_tabActionBar, m_nPropriete)) SynchroniseActionBar(clDoc);
    if (clDoc.bPlateformeMobileDocument() ? bParmi(s_tabCadreMobile, m_nPropriete) : bParmi(s_tabCadre, m_nPropriete))
        clInterieur.Retablit();

    const auto Surcharge = [&](CEBase& clElement, int nPropriete) {
        if (m_stValeur.nLangue == 0)
            AjoutePropTousAgencements(clElement, nPropriete);
        else
            AjouteProp(clElement, nPropriete, m_stValeur.nLangue);
    };
    Surcharge(clFenetre, m_nPropriete);
    if (m_pclTitre) Surcharge(*m_pclTitre, PROP_LIBELLE);
    if (bParmi(s_tabTailles, m_nPropriete)) AjouteTaillePos(clFenetre);

    bAjouteTaille(pclDoc, m_clValeurs.nGetPoids());
    clDoc.SignaleModification(clFenetre, bParmi(s_tabTailles, m_nPropriete) ? SUIVI_TAILLE : SUIVI_AUTRE);
    if (m_nPropriete == PROP_ATTORDREAUTO) m_clOrdre.Calcule(clDoc);
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// The bar has cells while it is shown.
void CModifPropFenetre::MajCasesBarre(CDocFenetre& clDoc)
{
    CEBarreMessage* pclBarre = clDoc.pGetElementRacine()->pGetBarreMessage();
    if (!pclBarre) return;
    CListeElementsBase tabCases;
    for (int i = 0; i < pclBarre->nGetNbEnfants(); ++i) tabCases.push_back(pclBarre->pGetEnfantBase(i));
    std::unique_ptr<CFoncUtil> pclFonc;
    const bool bAffiche = m_stValeur.clValeur.nVersEntier() != 0;
    if (bAffiche && tabCases.empty())
        pclFonc = std::make_unique<CFoncBarreMessage>(std::vector{CFoncBarreMessage::NOUVELLE});
    else if (!bAffiche && !tabCases.empty())
        pclFonc = std::make_unique<CSuppChamp>(tabCases, SUPPRESSION_INTERNE);
    if (pclFonc && clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr))
        AjusteCaseUnique(*clDoc.pGetObjetFenetre());
}

bool CModifPropFenetre::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(false);
    if (bEstNom(m_nPropriete))
        Renomme(clDoc, m_sAncienNom);
    else
        m_clValeurs.Restaure();
    if (bParmi(s_tabTailles, m_nPropriete)) {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        clFenetre.ModifieTaille(clFenetre.GetTaille(), false);
        m_clValeurs.Restaure(); // resizing has moved the limits
        SuitCadre(clFenetre);
    }
    Annule();
    Montre(clDoc);
    return true;
}

bool CModifPropFenetre::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (!bEcrit(clDoc) || !CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    SuitCadre(*clDoc.pGetElementRacine());
    Refait();
    m_clOrdre.Applique(true);
    Montre(clDoc);
    return true;
}

void CModifPropFenetre::SuitCadre(CEFenetre& clFenetre) const
{
    const SIZE ecart = m_clCadre.GetEcart(clFenetre);
    if (ecart == SIZE{} || !bParmi(s_tabTailles, m_nPropriete)) return;
    SIZE taille = clFenetre.GetTaille();
    if (m_nPropriete == PROP_LARGEURINITIALE || m_nPropriete == PROP_LARGEURVIVANTE)
        taille.cx += ecart.cx;
    else
        taille.cy += ecart.cy;
    clFenetre.ModifieTaille(taille, false);
}

void CModifPropFenetre::Montre(CDocFenetre& clDoc) const
{
    if (m_nPropriete == PROP_ATTNOMPLANS) SynchronisePlansHote(*clDoc.pGetElementRacine());
    if (ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur();
        pclExplorateur && bParmi(s_tabDeclarees, m_nPropriete))
        clDoc.pGetObjetFenetre()->Declare(pclExplorateur, 0, false);
    if (m_nPropriete == PROP_ATTNORMEPROGRAMMATION) clDoc.bMajInfoExplorateur();
    clDoc.pGetElementRacine()->MajMargesCadre(); // a caption may have come or gone
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | (m_nPropriete == PROP_ATTMENUOFFICEXP   ? MAJ_MENU
                                                  : bParmi(s_tabActionBar, m_nPropriete) ? MAJ_ACTIONBAR
                                                                                         : 0));
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CModifPropFenetre::sGetDescription(CXYString& sTexte)
{
    std::u16string sLibelle = sNomPropriete(m_nPropriete, false).sGetChaine();
    MinusculeChaine(sLibelle.data());
    bFormateRessourceXY(2661, sTexte, sLibelle.c_str());
}

bool CModifPropFenetre::bGetParametres(CXYString& sTexte)
{
    if (!bParametresPropriete(m_nPropriete, m_stValeur.clValeur, sTexte)) return false;
    if (m_stValeur.nLangue) sTexte += sChaineFormatee(u",%d", nNationLangue(m_stValeur.nLangue));
    return true;
}

// (property, value[, language]); without one, a text is written in the language that is shown.
bool CModifPropFenetre::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if ((nNb != 2 && nNb != 3) || !bPrendPropriete(clParametres, m_nPropriete, m_stValeur.clValeur)) return false;
    if (nNb == 3)
        m_stValeur.nLangue = nLangueDepuisNation(clParametres.nGetParametreEntier(2));
    else if (m_stValeur.clValeur.nGetType() >= TYPEANY_DSTRW)
        m_stValeur.nLangue = static_cast<CDocFenetre*>(pclDoc)->nGetLangueCourante();
    return true;
}

std::unique_ptr<CFoncUtil> CModifPropFenetre::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CModifPropFenetre>(m_nPropriete, m_stValeur.clValeur, m_stValeur.nLangue);
}

eREJEU CModifPropFenetre::nPrepareRejeu(CDocument*, CView* pclVue, CReplayFoncUtil&)
{
    return m_nPropriete != PROP_NOM && tabGetSelection(pclVue).empty() ? REJEU_GARDE : REJEU_RETIRE;
}

bool CModifPropFenetre::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView*,
                                       CReplayFoncUtil&)
{
    CEBase* pclFenetre = static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    return bConcerneElements(clSelection, {&pclFenetre, 1});
}

namespace {
// Null for everything but the size of the window or of a container: what is anchored in it follows, as when its frame
// is dragged.
std::unique_ptr<CFoncUtil> pCreeTaille(CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    const bool bFenetre = clElement.nGetTypeElement() == TYPE_FENETRE,
               bLargeur = nPropriete == PROP_LARGEURINITIALE || (bFenetre && nPropriete == PROP_LARGEURVIVANTE),
               bHauteur = nPropriete == PROP_HAUTEURINITIALE || (bFenetre && nPropriete == PROP_HAUTEURVIVANTE);
    if (!bLargeur && !bHauteur) return nullptr;
    if (bFenetre) {
        SIZE taille = clElement.GetTaille();
        (bLargeur ? taille.cx : taille.cy) = clValeur.nVersEntier();
        return std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_ANCRE);
    }
    if (!clElement.bEstChamp() || !clElement.bEstConteneur()) return nullptr;
    RECT rc = clElement.GetRect();
    // The size of a closed drawer isn't what is seen.
    if (clElement.nLitProp(nPropriete) != (bLargeur ? rc.nLargeur() : rc.nHauteur())) return nullptr;
    (bLargeur ? rc.right : rc.bottom) = (bLargeur ? rc.left : rc.top) + clValeur.nVersEntier();
    return clElement.pCreeModifPosTaille(rc, true);
}
} // namespace

std::unique_ptr<CFoncUtil> pCreeModifProp(CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue)
{
    auto pclTaille = pCreeTaille(clElement, nPropriete, clValeur);
    return pclTaille ? std::move(pclTaille) : pCreeModifPropSeule(clElement, nPropriete, clValeur, nLangue);
}

std::unique_ptr<CFoncUtil> pCreeModifPropSeule(CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue)
{
    // What stands for an internal window or a template has the name of that.
    const bool bSupport = clElement.pCastCESupportFenetreInterne() || clElement.pCastCESupportModeleChamps();
    if (clElement.nGetTypeElement() == TYPE_FENETRE || (nPropriete == PROP_NOM && bSupport))
        return std::make_unique<CModifPropFenetre>(nPropriete, clValeur, nLangue);
    return pCreeModifPropChamp(clElement, nPropriete, clValeur, nLangue);
}
