/*
 * Gives the window editor its script commands and tests. Two constant tables pair each name with a
 * function; CPilotageFenetre hands them out and keeps the window templates through which the
 * functions open documents. A command reads its parameters by position, works on the current
 * project or its windows, and answers true or false, often with an error text set on the way out.
 * Commands for the whole project share one loop that opens, treats and closes each window in turn.
 * The tests look only at the document and view they are given.
 */
#include "autres/commun_editeur/window_pilot.h"

#include "autres/commun_editeur/feature_filter_base.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "editing/window_handle_layer.h"
#include "elements/base/window_element.h"
#include "module/module_object.h"
#include "module/module_state.h"
#include "objects/files_by_path.h"
#include "platform/host/interface/environnement_hote.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"
#include "view/document/window_templates.h"
#include "view/editview/window_view.h"
#include "view/window_document.h"

#include <memory>

namespace {
constexpr int TYPE_LIBELLE = 3, TYPE_BOUTON = 4;

// The result is false in every case, so callers can write "success || bEchec(...)": the error is
// set only when the left side failed.
bool bEchec(IPiloteCommande& clCommande, const char16_t* pszErreur = nullptr)
{
    clCommande.FixeErreur(pszErreur);
    return false;
}

// What needs something that this editor doesn't have.
bool bInactive(CPiloteEditeur&, IPiloteCommande& clCommande) { return bEchec(clCommande, u"Commande inactive"); }

// The cast isn't checked. It holds because CPilotageFenetre is the class that hands out these
// tables, so don't put these functions in the table of another pilot.
CPilotageFenetre& clPilotage(CPiloteEditeur& clPilote) { return static_cast<CPilotageFenetre&>(clPilote); }

// Null both without a project host and without an open project, so callers have one case to test.
IProjetHote* pGetProjetCourant() { return g_pclProjet ? g_pclProjet->pGetProjetCourant() : nullptr; }

// ---- Making and opening ----------------------------------------------------------------------------------------

// CreeFenetre([name, or 1 to choose][, kind])
bool bCreeFenetre(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    // The type of the first parameter decides, not its value: a text is a name, the number 1 lets
    // the user choose, any other number gives a blank window.
    const bool bNommee = clCommande.nGetNbParametre() > 0 && clCommande.nGetTypeParametre(0) == TYPEPARAMETRE_TEXTE;
    const int nOuverture = bNommee                                  ? OUVERTURE_NOMMEE
                           : clCommande.nGetParametreEntier(0) == 1 ? OUVERTURE_CHOIX
                                                                    : OUVERTURE_VIERGE;
    // The name is read inside the call on purpose: a temporary string lives until the end of the
    // statement, whereas a pointer kept from it in a variable could dangle.
    clPilotage(clPilote)
        .clGetModele(clCommande.nGetParametreEntier(1))
        .pOuvreDocument(nOuverture, bNommee ? clCommande.sGetParametre(0).sGetChaine() : nullptr);
    return true;
}

// OuvreFenetre(path), OuvreFenetre(name, 1)
bool bOuvreFenetre(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    const int nNombre = clCommande.nGetNbParametre();
    if (nNombre < 1 || nNombre > 2) return false;
    const CXYString sNom = clCommande.sGetParametre(0);
    const bool bParNom = clCommande.nGetParametreEntier(1) != 0;
    IProjetHote* pclProjet = pGetProjetCourant();
    // The type picks the template. A path gets it from the file, a name from the project; a name
    // without a project counts as type 0.
    const int nType = !bParNom ? nTypeDeFichier(sNom) : pclProjet ? pclProjet->nGetTypeElement(sNom) : 0;
    CDocFenTemplate* pclModele = clPilotage(clPilote).pGetModeleParType(nType);
    if (!pclModele) return bEchec(clCommande);
    return (bParNom ? pclModele->pOuvreDocument(OUVERTURE_NOM, sNom) : pclModele->OpenDocumentFile(sNom)) ||
           bEchec(clCommande);
}

// A new window that begins as the one of that name, or in that file.
bool bCreeFenetreParCopie(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() != 1) return false;
    const CXYString sNom = clCommande.sGetParametre(0);
    IProjetHote* pclProjet = pGetProjetCourant();
    // The project's elements come first: a text that is both an element's name and a file's path
    // copies the element. Only when the project gives no path is the text itself taken as one.
    CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    if (sChemin.bEstVide()) sChemin = sNom;
    return clPilotage(clPilote).clGetModele(0).pOuvreDocument(OUVERTURE_EXTERNE, sChemin) || bEchec(clCommande);
}

// Windows of other programs can't be turned into windows of the project.
bool bAspireFenetre(CPiloteEditeur&, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() != 2) return bEchec(clCommande);
    // Window handles have 32 significant bits, also in 64-bit processes, so an integer parameter
    // can carry one; going through INT_PTR widens it with its sign. The handle serves only to
    // choose the message.
    const auto hwnd = reinterpret_cast<HWND>(static_cast<INT_PTR>(clCommande.nGetParametreEntier(0)));
    return bEchec(clCommande,
                  IsWindow(hwnd) ? u"Erreur pendant l'aspiration" : u"Le handle fourni n'est pas une fenêtre valide");
}

// ---- All windows of the project --------------------------------------------------------------------------------

// One after the other; those that don't open are passed over. The function may close the document.
template <class F>
void PourChaqueFenetre(CDocFenTemplate& clModele, F&& fnTraite)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    for (const CXYString& sNom : pclProjet->tabGetElements(static_cast<int>(clModele.nGetTypeDocument()))) {
        CDocFenetre* pclDoc = clModele.pOuvreDocument(OUVERTURE_NOM, sNom);
        if (!pclDoc) continue;
        // The function may close the document, and pclDoc would then point to nothing. This
        // reference is set beforehand so that it can tell afterwards.
        stRefDocument stDocument;
        stDocument.FixeDocument(pclDoc);
        const bool bEnregistre = fnTraite(*pclDoc);
        // The order matters: pclDoc is touched only once the document is known to be open. A
        // window whose save doesn't succeed is left open rather than closed with its changes; when
        // the function returned false, it is closed without a save.
        if (!stDocument.bDocumentOuvert() || (bEnregistre && !pclDoc->bSauveSiModifie(true, IDYES))) continue;
        pclDoc->OnCloseDocument();
    }
}

// PatchToutFenetre(anything, command, parameters...)
template <int nModele>
bool bPatchTout(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 2) return false;
    struct stLIBERE
    {
        // The sub-command is given back with Release, not delete, on every way out.
        void operator()(IPiloteCommande* pcl) const { pcl->Release(); }
    };
    const std::unique_ptr<IPiloteCommande, stLIBERE> pclCommande(clCommande.pCreeSousCommande());
    // Parameter 0 is passed over, so PatchToutFenetre(x, "Cmd", 5) runs Cmd with 5 in each window.
    pclCommande->Initialise(clCommande, 1);
    bool bToutes = true;
    PourChaqueFenetre(clPilotage(clPilote).clGetModele(nModele), [&](CDocFenetre&) {
        // &= has no short circuit: a failure in one window doesn't keep the command from running
        // in the next, but the result stays false. With "bToutes = bToutes && ..." the rest would
        // be skipped.
        bToutes &= ExecuteCommandeHote(*pclCommande);
        // Asks for a save even where the command failed, since it may have changed something
        // before that.
        return true;
    });
    return bToutes || bEchec(clCommande, pclCommande->pszGetErreur());
}

// What the maintainers of the product's windows want to know of one.
struct stSTATISTIQUE
{
    // A window counts in just one of nEditeur, nAssistant and nAutres. nBoutonsTexte counts
    // windows with such a button, not the buttons.
    int nFenetres = 0, nEditeur = 0, nAssistant = 0, nAutres = 0, nBoutonsTexte = 0;
};

bool bStyleBoutonTexte(DWORD dwStyle)
{
    // The range includes both ends, which makes four styles besides the four named singly.
    return dwStyle == 0x3643C340 || dwStyle == 0x3643C341 || dwStyle == 0x642B5711 || dwStyle == 0x642B5712 ||
           (dwStyle >= 0x6DEEC9EE && dwStyle <= 0x6DEEC9F1);
}

void CompteGabarit(CPiloteEditeur& clPilote, CObjetFenetre& clObjet, stSTATISTIQUE& st)
{
    constexpr std::uint64_t GABARIT_EDITEUR = 0x3F9FF76D12D72E98, GABARIT_ASSISTANT = 0x3FA28BA63A51C4D4;
    const std::uint64_t qwGabarit = clObjet.pGetFenetre()->qwGetIdentifiantGabarit();
    // The conditional yields the member itself, not a copy, so the increment lands in st. This
    // needs all three to have the same type.
    ++(qwGabarit == GABARIT_EDITEUR ? st.nEditeur : qwGabarit == GABARIT_ASSISTANT ? st.nAssistant : st.nAutres);
    // The template test sits in the loop condition, so for windows of other templates no element
    // is looked at.
    for (int i = 0; qwGabarit == GABARIT_EDITEUR && i < clObjet.nGetNbElements(); ++i) {
        const CEBase& clElement = *clObjet.pGetElement(i);
        if (clElement.nGetTypeElement() != TYPE_BOUTON ||
            !bStyleBoutonTexte(clElement.clGetSurchargesStyle().GetGabarit().dwA))
            continue;
        clPilote.AfficheTrace(u"Fenêtre %s : Boutons textuels", clObjet.sGetNom().sGetChaine());
        ++st.nBoutonsTexte;
        // One button is enough: going on would trace and count the same window again.
        return;
    }
}

void VerifieBordGauche(CPiloteEditeur& clPilote, CObjetFenetre& clObjet)
{
    constexpr int MARGE = 6;
    const RECT rcFenetre = clObjet.pGetFenetre()->GetRectLocal();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        const CEBase& clElement = *clObjet.pGetElement(i);
        const RECT rc = clElement.GetRect();
        RECT rcCommun;
        // The intersection leaves out elements that lie wholly outside the window. If the window's
        // rectangle begins at 0, an element from 3 to 50 is reported, one from -20 to -10 isn't,
        // and one that begins at 6 is far enough. rcCommun is needed only as the place for the
        // result.
        if (rc.left < MARGE && IntersectRect(&rcCommun, &rc, &rcFenetre))
            clPilote.AfficheTrace(u"Fenêtre %s : Champ %s trop près du bord gauche", clObjet.sGetNom().sGetChaine(),
                                  clElement.sGetNom().sGetChaine());
    }
}

void VerifieLibelles(CPiloteEditeur& clPilote, CObjetFenetre& clObjet)
{
    constexpr DWORD s_tabStyles[] = {0x74459BA1, 0xD266E48F};
    // Both lines are used with the same arguments, so each must take two texts and then two
    // integers, in that order. Nothing is traced for a label that is as large as needed or larger.
    const auto Signale = [&](const CEBase& clElement, const char16_t* pszLigne, int nTaille, int nAttendue) {
        if (nTaille < nAttendue)
            clPilote.AfficheTrace(pszLigne, clObjet.sGetNom().sGetChaine(), clElement.sGetNom().sGetChaine(), nTaille,
                                  nAttendue);
    };
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = *clObjet.pGetElement(i);
        const DWORD dwStyle = clElement.clGetSurchargesStyle().GetGabarit().dwA;
        if (clElement.nGetTypeElement() != TYPE_LIBELLE || (dwStyle != s_tabStyles[0] && dwStyle != s_tabStyles[1]))
            continue;
        SIZE taille;
        RECT rcAjuste;
        // Without an adjusted size, taille can't be relied on, so the label is passed over.
        if (!clElement.bGetTailleAjustee(taille, rcAjuste, false)) continue;
        const RECT rc = clElement.GetRect();
        // A label 80 wide whose text needs 95 gives "Largeur( 80 ->Attendu:95)". Width and height
        // are checked apart, so one label can give two lines.
        Signale(clElement, u"Fenêtre %s : Champs %s Largeur( %d ->Attendu:%d)", rc.right - rc.left, taille.cx);
        Signale(clElement, u"Fenêtre %s : Champs %s Hauteur( %d ->Attendu:%d)", rc.bottom - rc.top, taille.cy);
    }
}

// StatProjet([0 templates, 1 controls too near the left edge, 2 labels that are too small])
bool bStatProjet(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    enum eMODE
    {
        GABARITS,
        BORDS,
        LIBELLES
    };
    // Without a parameter the left edge is checked. A number other than 0, 1 or 2 still opens and
    // closes the windows, but checks nothing.
    const int nMode = clCommande.nGetNbParametre() > 0 ? clCommande.nGetParametreEntier(0) : int{BORDS};
    CDocFenTemplate& clModele = clPilotage(clPilote).clGetModele(0);
    stSTATISTIQUE st;
    PourChaqueFenetre(clModele, [&](const CDocFenetre& clDoc) {
        CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
        if (nMode == GABARITS) CompteGabarit(clPilote, clObjet, st);
        if (nMode == BORDS) VerifieBordGauche(clPilote, clObjet);
        if (nMode == LIBELLES) VerifieLibelles(clPilote, clObjet);
        // The checks only read, so the windows are closed without a save.
        return false;
    });
    IProjetHote* pclProjet = pGetProjetCourant();
    if (nMode == GABARITS && pclProjet) {
        clPilote.AfficheTrace(u"----------------------------------------");
        clPilote.AfficheTrace(u"Projet %s", pclProjet->sGetNom().sGetChaine());
        // This total comes from the project's list, not from the loop. Windows that didn't open
        // are in it, so the three template counts can add up to less.
        clPilote.AfficheTrace(u"%d fenêtres dont :", static_cast<int>(pclProjet->tabGetElements(2).size()));
        clPilote.AfficheTrace(u"\t\t%d fenêtres au gab Assistant", st.nAssistant);
        clPilote.AfficheTrace(u"\t\t%d fenêtres au gab Editeur", st.nEditeur);
        clPilote.AfficheTrace(u"\t\t%d fenêtres avec un autre gab", st.nAutres);
        clPilote.AfficheTrace(u"\t\t%d fenêtres avec bouton TEXTE", st.nBoutonsTexte);
    }
    clPilote.AfficheTrace(u"--------- Merci et bonne journée -------");
    return true;
}

// ---- Files and targets -----------------------------------------------------------------------------------------

// InfoEltPrjFile(folder[, what descriptions begin with[, 1 to leave out those without]])
bool bInfoEltPrjFile(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    constexpr int TAILLE_CHEMIN = 1024, TYPE_CODE_MIN = 0x70001, TYPE_CODE_MAX = 0x70006;
    if (clCommande.nGetNbParametre() < 1) return false;
    const CXYString sDossier = clCommande.sGetParametre(0), sPrefixe = clCommande.sGetParametre(1);
    const bool bDecrits = clCommande.nGetParametreEntier(2) != 0;
    CParseDir clDossier;
    char16_t szChemin[TAILLE_CHEMIN];
    int nReste = clDossier.nPremier(sDossier, u"*.*", true, szChemin, TAILLE_CHEMIN, false);
    // When nothing is found the command ends here, before the line that announces the scan.
    if (!nReste) return false;
    clPilote.AfficheTrace(u"Debut du scan de %s", sDossier.sGetChaine());
    for (; nReste; nReste = clDossier.nSuivant(szChemin, TAILLE_CHEMIN)) {
        const int nGenre = nTypeDeFichier(szChemin);
        // Files of unknown type and the six types from 0x70001 to 0x70006 are dropped before their
        // header is read.
        if (nGenre == 0 || (nGenre >= TYPE_CODE_MIN && nGenre <= TYPE_CODE_MAX)) continue;
        CEnteteObjetKX clEntete;
        const int nEntete = nLitEnteteFichierObjet(szChemin, clEntete, nullptr);
        const CXYString& sTexte = clEntete.m_sDescription;
        // A file is listed only if its header could be read. An empty prefix lets every
        // description through, and the third parameter then decides about empty ones.
        if (nEntete == 0 || (bDecrits && sTexte.bEstVide()) ||
            (!sPrefixe.bEstVide() && !sTexte.bCommenceParSouple(sPrefixe)))
            continue;
        // Skips as many characters as the folder has, which relies on the path beginning with the
        // folder as it was given. For "C:\Proj" and "C:\Proj\a.x" the line begins with "\a.x".
        clPilote.AfficheTrace(u"%s;%08x;%s", szChemin + sDossier.nGetLongueur(), nEntete, sTexte.sGetChaine());
    }
    clPilote.AfficheTrace(u"Fin du scan de %s", sDossier.sGetChaine());
    return true;
}

// The targets of the project whose features the element may use, by its name or its file's.
bool bCibleFilterFoncObjet(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    constexpr int FILTRES = 22, RESULTAT_VALEUR = 1;
    if (clCommande.nGetNbParametre() < 1) return false;
    const CXYString sNom = clCommande.sGetParametre(0);
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) {
        clPilote.AfficheMessage(u"Pas de projet en cours");
        return false;
    }
    // A dot anywhere makes the text a file; otherwise it is an element's name. The project then
    // supplies the other half, and both are needed below.
    const bool bFichier = wcschr(sNom, u'.') != nullptr;
    const CXYString sElement = bFichier ? pclProjet->sGetElementDuFichier(sNom) : sNom,
                    sChemin = bFichier ? sNom : pclProjet->sGetCheminElement(sNom);
    if (sElement.bEstVide() || sChemin.bEstVide()) {
        clPilote.AfficheMessage(u"<%s> n'a pas été trouvé", sNom.sGetChaine());
        return false;
    }
    STInfoExplorateur stInfo;
    // stInfo holds plain pointers into sElement and sChemin, so both strings must outlive it and
    // the element built from it.
    stInfo.pszNom = sElement;
    stInfo.dwType = static_cast<DWORD>(pclProjet->nGetTypeElement(sElement));
    stInfo.pclProjet = pclProjet;
    stInfo.pszNomPhysique = sChemin;
    // The object is fetched by number and its type isn't checked: FILTRES and the cast belong
    // together and must change together.
    const auto clFiltres = CTReference<IFilterFoncManager>::Adopte(
        static_cast<IFilterFoncManager*>(g_pclEditFenetre->pGetObjetParCode(FILTRES)));
    CFFParamEd clElement(stInfo, 0);
    CAny clMasque;
    // Stored as unsigned, so that a mask with its highest bit set doesn't come out as a negative
    // number.
    clMasque.AffecteEntierNonSigne(clFiltres->pCreeFiltre(clElement)->nGetMasqueCible());
    clCommande.FixeResultat(clMasque, RESULTAT_VALEUR);
    return true;
}

// No template is ever found: there are no template files.
bool bNbStyleParGabarit(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    // The answer is false either way; the message appears only when both parameters were given.
    if (clCommande.nGetNbParametre() >= 2)
        clPilote.AfficheMessage(u"Gabarit <%s> n'a pas été trouvé", clCommande.sGetParametre(0).sGetChaine());
    return false;
}

// Names bound to bInactive are still recognized, and answer with their own error text. The number
// in bPatchTout is a position among the window templates, as clGetModele takes it.
constexpr STCommandePilote s_tabCommandes[] = {
    {u"CreeFenetre", bCreeFenetre},
    {u"OuvreFenetre", bOuvreFenetre},
    {u"CreeFenetreParCopie", bCreeFenetreParCopie},
    {u"PatchGabarit", bInactive},
    {u"PatchToutFenetre", bPatchTout<0>},
    {u"PatchToutFenetreInterne", bPatchTout<1>},
    {u"AspireFenetre", bAspireFenetre},
    {u"OuvreFenetreDico", bInactive},
    {u"StatProjet", bStatProjet},
    {u"InfoEltPrjFile", bInfoEltPrjFile},
    {u"CibleFilterFoncObjet", bCibleFilterFoncObjet},
    {u"ListeGabarit", bInactive},
    {u"NbStyleParGabarit", bNbStyleParGabarit},
    {u"PatchInterneEditeur", bInactive},
};

// ---- Tests -----------------------------------------------------------------------------------------------------

// ChampExiste(name[, 0: any part of the whole name will do])
int nChampExiste(CPiloteEditeur&, IPiloteCommande& clTest, CDocUndoRedo* pclDoc, CView*)
{
    const int nNombre = clTest.nGetNbParametre();
    // bEchec's false becomes 0, the same as the answer "no"; only the error set on the command
    // tells them apart.
    if (nNombre < 1 || nNombre > 2) return bEchec(clTest);
    const auto* pclFenetre = dynamic_cast<const CDocFenetre*>(pclDoc);
    // Left out, the second parameter counts as 1: the whole name must match.
    const bool bQualifie = nNombre < 2 || clTest.nGetParametreEntier(1) != 0;
    return pclFenetre && pclFenetre->pGetObjetFenetre()->pChercheElementParNom(clTest.sGetParametre(0), bQualifie);
}

int nTypeChamp(CPiloteEditeur&, IPiloteCommande& clTest, CDocUndoRedo* pclDoc, CView* pclVue)
{
    if (clTest.nGetNbParametre() != 1) return bEchec(clTest);
    const auto* pclVueFenetre = DYNAMIC_DOWNCAST(CVueFenetre, pclVue);
    const CCalquePoigneeFenetre* pclCalque = pclDoc && pclVueFenetre ? pclVueFenetre->pGetCalquePoignee() : nullptr;
    // Anything but exactly one selected element gives 0. With a single button selected,
    // TypeChamp(4) gives 1, since TYPE_BOUTON is 4.
    return pclCalque && pclCalque->nGetNbSelection() == 1 &&
           static_cast<const CEBase*>(pclCalque->pGetPrincipal())->nGetTypeElement() == clTest.nGetParametreEntier(0);
}

constexpr STTestPilote s_tabTests[] = {
    {u"ChampExiste", nChampExiste},
    {u"TypeChamp", nTypeChamp},
};
} // namespace

CPilotageFenetre::CPilotageFenetre(const CListeFoncUtil& clFonctionnalites,
                                   const std::vector<CDocKXTemplate*>& tabModeles)
    : CPiloteEditeur(clFonctionnalites, tabModeles)
{
    // Keeps the order of tabModeles but leaves out other templates, so positions here differ from
    // those there: in a list of one other template and two window templates, the first window
    // template is number 0.
    for (CDocKXTemplate* pclModele : tabModeles)
        if (auto* pclFenetres = dynamic_cast<CDocFenTemplate*>(pclModele)) m_tabModelesFenetre.push_back(pclFenetres);
}

// A number out of range gives the first template: with two of them, 1 gives the second, while 2
// and -1 give the first. There must be at least one window template.
CDocFenTemplate& CPilotageFenetre::clGetModele(int nIndice) const
{
    const bool bDedans = nIndice >= 0 && nIndice < static_cast<int>(m_tabModelesFenetre.size());
    return *m_tabModelesFenetre[bDedans ? nIndice : 0];
}

// The first template of that type wins; null when there is none, which callers must test, unlike
// with clGetModele.
CDocFenTemplate* CPilotageFenetre::pGetModeleParType(int nType) const
{
    for (CDocFenTemplate* pclModele : m_tabModelesFenetre)
        if (static_cast<int>(pclModele->nGetTypeDocument()) == nType) return pclModele;
    return nullptr;
}

// The span refers to the constant table itself, which lasts as long as the program, so callers may
// keep it.
std::span<const STCommandePilote> CPilotageFenetre::pGetTableCommandes() { return s_tabCommandes; }
std::span<const STTestPilote> CPilotageFenetre::pGetTableTests() { return s_tabTests; }
