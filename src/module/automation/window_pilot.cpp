#include "module/automation/window_pilot.h"

#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filter_base.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/files/files_by_path.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"
#include "templates/model/template_manager.h"
#include "templates/patches/internal_patches.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

#include <map>
#include <memory>

namespace {

bool bEchec(IPiloteCommande& clCommande, const char16_t* pszErreur = nullptr)
{
    clCommande.FixeErreur(pszErreur);
    return false;
}

CPilotageFenetre& clPilotage(CPiloteEditeur& clPilote) { return static_cast<CPilotageFenetre&>(clPilote); }

// ---- Making and opening ----------------------------------------------------------------------------------------

// CreeFenetre([name, or 1 to choose][, kind])
bool bCreeFenetre(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    const bool bNommee = clCommande.nGetNbParametre() > 0 && clCommande.nGetTypeParametre(0) == TYPEPARAMETRE_TEXTE;
    const int nOuverture = bNommee                                  ? OUVERTURE_NOMMEE
                           : clCommande.nGetParametreEntier(0) == 1 ? OUVERTURE_CHOIX
                                                                    : OUVERTURE_VIERGE;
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
    CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    if (sChemin.bEstVide()) sChemin = sNom;
    return clPilotage(clPilote).clGetModele(0).pOuvreDocument(OUVERTURE_EXTERNE, sChemin) || bEchec(clCommande);
}

// OuvreFenetreDico(dictionary, category, item)
bool bOuvreFenetreDico(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    const std::unique_ptr<IKXGroup> pclGroupe = pLitElementDico(clCommande);
    return pclGroupe &&
           (clPilotage(clPilote).clGetModele(0).pCreeDocumentDepuisObjetHote(*pclGroupe) || bEchec(clCommande));
}

// AspireFenetre(handle, name): a new window of the project, made from one that is on the screen.
bool bAspireFenetre(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() != 2) return bEchec(clCommande);
    stNOUVELLEFENETRE st;
    st.nOuverture = OUVERTURE_CAPTURE;
    st.sNom = clCommande.sGetParametre(1);
    st.hAspiree = reinterpret_cast<HWND>(static_cast<INT_PTR>(clCommande.nGetParametreEntier(0)));
    if (!IsWindow(st.hAspiree)) return bEchec(clCommande, u"Le handle fourni n'est pas une fenêtre valide");
    return clPilotage(clPilote).clGetModele(0).pOuvreChoix(st) || bEchec(clCommande, u"Erreur pendant l'aspiration");
}

// ---- All windows of the project --------------------------------------------------------------------------------

// Calls the function for one window after the other; windows that don't open are passed over. The function may close
// the document. What the user has open stays open, with the changes that he hasn't saved.
template <class F>
void PourChaqueFenetre(CDocFenTemplate& clModele, F&& fnTraite)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    for (const CXYString& sNom : pclProjet->tabGetElements(static_cast<int>(clModele.nGetTypeDocument()))) {
        const bool bOuverte = clModele.pChercheDocumentParNomLogique(sNom) != nullptr;
        CDocFenetre* pclDoc = clModele.pOuvreDocument(OUVERTURE_NOM, sNom);
        if (!pclDoc) continue;
        stRefDocument stDocument;
        stDocument.FixeDocument(pclDoc);
        const bool bEnregistre = fnTraite(*pclDoc);
        if (!stDocument.bDocumentOuvert() || (bEnregistre && !pclDoc->bSauveSiModifie(true, IDYES))) continue;
        if (!bOuverte) pclDoc->OnCloseDocument();
    }
}

// PatchToutFenetre(anything, command, parameters...)
template <int nModele>
bool bPatchTout(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 2) return false;
    struct stLIBERE
    {
        void operator()(IPiloteCommande* pcl) const { pcl->Release(); }
    };
    const std::unique_ptr<IPiloteCommande, stLIBERE> pclCommande(clCommande.pCreeSousCommande());
    pclCommande->Initialise(clCommande, 1);
    bool bToutes = true;
    PourChaqueFenetre(clPilotage(clPilote).clGetModele(nModele), [&](CDocFenetre&) {
        bToutes &= ExecuteCommandeHote(*pclCommande);
        return true;
    });
    return bToutes || bEchec(clCommande, pclCommande->pszGetErreur());
}

// What the maintainers of the product's windows want to know of a window.
struct stSTATISTIQUE
{
    int nEditeur = 0, nAssistant = 0, nAutres = 0, nBoutonsTexte = 0;
};

bool bStyleBoutonTexte(DWORD dwStyle)
{
    return dwStyle == 0x3643C340 || dwStyle == 0x3643C341 || dwStyle == 0x642B5711 || dwStyle == 0x642B5712 ||
           (dwStyle >= 0x6DEEC9EE && dwStyle <= 0x6DEEC9F1);
}

void CompteGabarit(CPiloteEditeur& clPilote, CObjetFenetre& clObjet, stSTATISTIQUE& st)
{
    const std::uint64_t qwGabarit = clObjet.pGetFenetre()->qwGetIdentifiantGabarit();
    ++(qwGabarit == GABARIT_EDITEUR ? st.nEditeur : qwGabarit == GABARIT_ASSISTANT ? st.nAssistant : st.nAutres);
    for (int i = 0; qwGabarit == GABARIT_EDITEUR && i < clObjet.nGetNbElements(); ++i) {
        const CEBase& clElement = *clObjet.pGetElement(i);
        if (clElement.nGetTypeElement() != TYPE_BOUTON ||
            !bStyleBoutonTexte(clElement.clGetSurchargesStyle().GetGabarit().dwA))
            continue;
        clPilote.AfficheTrace(u"Fenêtre %s : Boutons textuels", clObjet.sGetNom().sGetChaine());
        ++st.nBoutonsTexte;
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
        if (rc.left < MARGE && IntersectRect(&rcCommun, &rc, &rcFenetre))
            clPilote.AfficheTrace(u"Fenêtre %s : Champ %s trop près du bord gauche", clObjet.sGetNom().sGetChaine(),
                                  clElement.sGetNom().sGetChaine());
    }
}

void VerifieLibelles(CPiloteEditeur& clPilote, CObjetFenetre& clObjet)
{
    constexpr DWORD s_tabStyles[] = {0x74459BA1, 0xD266E48F};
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
        if (!clElement.bGetTailleAjustee(taille, rcAjuste, false)) continue;
        const RECT rc = clElement.GetRect();
        Signale(clElement, u"Fenêtre %s : Champs %s Largeur( %d ->Attendu:%d)", rc.nLargeur(), taille.cx);
        Signale(clElement, u"Fenêtre %s : Champs %s Hauteur( %d ->Attendu:%d)", rc.nHauteur(), taille.cy);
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
    const int nMode = clCommande.nGetNbParametre() > 0 ? clCommande.nGetParametreEntier(0) : int{BORDS};
    CDocFenTemplate& clModele = clPilotage(clPilote).clGetModele(0);
    stSTATISTIQUE st;
    PourChaqueFenetre(clModele, [&](const CDocFenetre& clDoc) {
        CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
        if (nMode == GABARITS) CompteGabarit(clPilote, clObjet, st);
        if (nMode == BORDS) VerifieBordGauche(clPilote, clObjet);
        if (nMode == LIBELLES) VerifieLibelles(clPilote, clObjet);
        return false;
    });
    IProjetHote* pclProjet = pGetProjetCourant();
    if (nMode == GABARITS && pclProjet) {
        clPilote.AfficheTrace(u"----------------------------------------");
        clPilote.AfficheTrace(u"Projet %s", pclProjet->sGetNom().sGetChaine());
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
    if (!nReste) return false;
    clPilote.AfficheTrace(u"Debut du scan de %s", sDossier.sGetChaine());
    for (; nReste; nReste = clDossier.nSuivant(szChemin, TAILLE_CHEMIN)) {
        const int nGenre = nTypeDeFichier(szChemin);
        if (nGenre == 0 || (nGenre >= TYPE_CODE_MIN && nGenre <= TYPE_CODE_MAX)) continue;
        CEnteteObjetKX clEntete;
        const int nEntete = nLitEnteteFichierObjet(szChemin, clEntete, nullptr);
        const CXYString& sTexte = clEntete.m_sDescription;
        if (nEntete == 0 || (bDecrits && sTexte.bEstVide()) ||
            (!sPrefixe.bEstVide() && !sTexte.bCommenceParSouple(sPrefixe)))
            continue;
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
    const bool bFichier = wcschr(sNom, u'.') != nullptr;
    const CXYString sElement = bFichier ? pclProjet->sGetElementDuFichier(sNom) : sNom,
                    sChemin = bFichier ? sNom : pclProjet->sGetCheminElement(sNom);
    if (sElement.bEstVide() || sChemin.bEstVide()) {
        clPilote.AfficheMessage(u"<%s> n'a pas été trouvé", sNom.sGetChaine());
        return false;
    }
    STInfoExplorateur stInfo;
    stInfo.pszNom = sElement;
    stInfo.dwType = static_cast<DWORD>(pclProjet->nGetTypeElement(sElement));
    stInfo.pclProjet = pclProjet;
    stInfo.pszNomPhysique = sChemin;
    const auto clFiltres = CTReference<IFilterFoncManager>::Adopte(
        static_cast<IFilterFoncManager*>(g_pclEditFenetre->pGetObjetParCode(FILTRES)));
    CFFParamEd clElement(stInfo, 0);
    CAny clMasque;
    clMasque.AffecteEntierNonSigne(clFiltres->pCreeFiltre(clElement)->nGetMasqueCible());
    clCommande.FixeResultat(clMasque, RESULTAT_VALEUR);
    return true;
}

// ---- Templates -------------------------------------------------------------------------------------------------

bool bDonneLignes(IPiloteCommande& clCommande, const std::vector<std::u16string>& tabLignes, int nOption)
{
    std::u16string sTexte;
    for (const std::u16string& sLigne : tabLignes) sTexte += sTexte.empty() ? sLigne : u"\r\n" + sLigne;
    CAny clTexte;
    clTexte.AffecteChaine(CXYString(sTexte.c_str()));
    clCommande.FixeResultat(clTexte, nOption);
    return true;
}

// For each: name, style sheet, identifier, number of styles, and the greatest identifier of those.
bool bListeGabarit(CPiloteEditeur&, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 1) return false;
    std::vector<std::u16string> tabLignes;
    for (const CNomEdition& clNom : pGetGabaritManager()->GetListeNomsGabarits()) {
        CGabaritFile clFeuille(pGetGabaritManager()->GetCheminFeuilleStyle(clNom));
        clFeuille.bCharge(); // a damaged one is empty
        DWORD dwMax = 0;
        for (const CGabaritChamp& clStyle : clFeuille.tabGetChamps()) dwMax = std::max(dwMax, clStyle.dwIdentifiant);
        tabLignes.push_back(sFormate(u"%s\t%s\t%I64u\t%d\t%u", clNom.sNom, clFeuille.sGetChemin(),
                                     clFeuille.qwGetIdentifiant(), static_cast<int>(clFeuille.tabGetChamps().size()),
                                     dwMax));
    }
    return bDonneLignes(clCommande, tabLignes, 0);
}

bool bNbStyleParGabarit(CPiloteEditeur& clPilote, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 2) return false;
    const CNomEdition clNom = CNomEdition::clDepuisTexte(clCommande.sGetParametre(0));
    if (!pGetGabaritManager()->bExisteGabarit(clNom)) {
        clPilote.AfficheMessage(u"Gabarit <%s> n'a pas été trouvé", clCommande.sGetParametre(0).sGetChaine());
        return false;
    }
    std::map<int, int> tabNombres;
    if (const auto clFeuille = pGetGabaritManager()->pChercheElementParNom(clNom))
        for (const CGabaritChamp& clStyle : clFeuille->tabGetChamps()) ++tabNombres[clStyle.nType];
    std::vector<std::u16string> tabLignes;
    for (const auto& [nType, nNombre] : tabNombres) {
        CXYString sType = sTexteRessource(static_cast<UINT>(stGetTypeElement(nType).nIdNom));
        tabLignes.push_back(sFormate(u"%d\t%s\t%d", nType, sType, nNombre));
    }
    return bDonneLignes(clCommande, tabLignes, 1);
}

// The files of that name that the style names get the other name, in their folders.
bool bRenommeFichiers(CGabaritChamp& clStyle, const CXYString& sRepertoire, const CXYString& sAncien,
                      const CXYString& sNouveau)
{
    const std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(clStyle.nType, nullptr, nullptr, false));
    CEChamp* pclChamp = pclElement ? pclElement->pCastCEChamp() : nullptr;
    if (!pclChamp || !clStyle.bDonneAChamp(*pclChamp, {}, CEChamp::LECTURE_TOUT)) return false;
    CListeDepMulti tabFichiers;
    pclChamp->nListeProprietesFichiers(0, tabFichiers);
    bool bChange = false;
    for (stDEPMULTI& st : tabFichiers) {
        CCheminLong clChemin(st.sValeur);
        if (clChemin.bEstVide() || !bMemeChemin(clChemin.pGetNomFichier(), sAncien)) continue;
        clChemin.ChangeNomFichier(sNouveau);
        st.sValeur = clChemin.pszGetTexte();
        bChange |= pclChamp->bEcritValeurPropAgencement(st);
    }
    const SIZE taille = clStyle.taille;
    if (bChange) clStyle.PrendChamp(*pclChamp, sRepertoire);
    clStyle.taille = taille;
    return bChange;
}

// PatchGabarit(style sheet, 0, name of a file, its new name)
bool bPatchGabarit(CPiloteEditeur&, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() != 4) return bEchec(clCommande);
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleLue(clCommande.sGetParametre(0));
    if (!clFeuille || clCommande.nGetParametreEntier(1) != 0) return false;
    bool bChange = false;
    for (CGabaritChamp& clStyle : clFeuille->tabGetChamps())
        bChange |= bRenommeFichiers(clStyle, clFeuille->GetRepertoireFichier(), clCommande.sGetParametre(2),
                                    clCommande.sGetParametre(3));
    _CXErrorModule355 clErreur;
    return !bChange || clFeuille->bEnregistre(clErreur) || bEchec(clCommande, clErreur.sGetMessage());
}

bool bPatchInterneEditeur(CPiloteEditeur&, IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 1) return false;
    CPatchInterneEditeur::ExecutePatchInterne(clCommande.nGetParametreEntier(0));
    return true;
}

constexpr STCommandePilote s_tabCommandes[] = {
    {u"CreeFenetre", bCreeFenetre},
    {u"OuvreFenetre", bOuvreFenetre},
    {u"CreeFenetreParCopie", bCreeFenetreParCopie},
    {u"PatchGabarit", bPatchGabarit},
    {u"PatchToutFenetre", bPatchTout<0>},
    {u"PatchToutFenetreInterne", bPatchTout<1>},
    {u"AspireFenetre", bAspireFenetre},
    {u"OuvreFenetreDico", bOuvreFenetreDico},
    {u"StatProjet", bStatProjet},
    {u"InfoEltPrjFile", bInfoEltPrjFile},
    {u"CibleFilterFoncObjet", bCibleFilterFoncObjet},
    {u"ListeGabarit", bListeGabarit},
    {u"NbStyleParGabarit", bNbStyleParGabarit},
    {u"PatchInterneEditeur", bPatchInterneEditeur},
};

// ---- Tests -----------------------------------------------------------------------------------------------------

// ChampExiste(name[, 0: any part of the whole name will do])
int nChampExiste(CPiloteEditeur&, IPiloteCommande& clTest, CDocUndoRedo* pclDoc, CView*)
{
    const int nNombre = clTest.nGetNbParametre();
    if (nNombre < 1 || nNombre > 2) return bEchec(clTest);
    const auto* pclFenetre = dynamic_cast<const CDocFenetre*>(pclDoc);
    const bool bQualifie = nNombre < 2 || clTest.nGetParametreEntier(1) != 0;
    return pclFenetre && pclFenetre->pGetObjetFenetre()->pChercheElementParNom(clTest.sGetParametre(0), bQualifie);
}

int nTypeChamp(CPiloteEditeur&, IPiloteCommande& clTest, CDocUndoRedo* pclDoc, CView* pclVue)
{
    if (clTest.nGetNbParametre() != 1) return bEchec(clTest);
    const auto* pclVueFenetre = DYNAMIC_DOWNCAST(CVueFenetre, pclVue);
    const CCalquePoigneeFenetre* pclCalque = pclDoc && pclVueFenetre ? pclVueFenetre->pGetCalquePoignee() : nullptr;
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
    for (CDocKXTemplate* pclModele : tabModeles)
        if (auto* pclFenetres = dynamic_cast<CDocFenTemplate*>(pclModele)) m_tabModelesFenetre.push_back(pclFenetres);
}

CDocFenTemplate& CPilotageFenetre::clGetModele(int nIndice) const
{
    const bool bDedans = nIndice >= 0 && nIndice < static_cast<int>(m_tabModelesFenetre.size());
    return *m_tabModelesFenetre[bDedans ? nIndice : 0];
}

CDocFenTemplate* CPilotageFenetre::pGetModeleParType(int nType) const
{
    for (CDocFenTemplate* pclModele : m_tabModelesFenetre)
        if (static_cast<int>(pclModele->nGetTypeDocument()) == nType) return pclModele;
    return nullptr;
}

std::span<const STCommandePilote> CPilotageFenetre::pGetTableCommandes() { return s_tabCommandes; }
std::span<const STTestPilote> CPilotageFenetre::pGetTableTests() { return s_tabTests; }
