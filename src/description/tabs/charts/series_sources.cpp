// Where the values of a series, or the labels of the categories, come from: what there is to choose from, and the popup
// in which it is chosen.

#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "description/tabs/charts/series_section.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/code_element.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/queries.h"

#include <functional>

namespace {

// Fills a popup with what a series or the labels can read, and carries the choice back.
// OuvreSource reads a plan number and three texts from named controls, shows the matching plan,
// fills its lists through the Liste methods and selects again what the texts describe.
// ValideSource takes the reverse path, from the selection to the same three texts. What each text
// means depends on the plan, so both methods must agree on its form. The functions ahead of them
// reach the project, its queries and the elements of the window.
constexpr const char16_t *VALEURS = u"SrcValeurs", *RUBRIQUES = u"SrcRubriques", *PARCOURS = u"SrcRubriquesParcours",
                         *COLONNES = u"SrcColonnes", *LISTES = u"SrcListes", *TABLEAU = u"SrcTableau_Saisie",
                         *MEMBRE = u"SrcTableau_Membre";
// The numbers are shared with the controls: gnSerieTypePlanPopup holds one, and it ends the name
// SourcePlan1 to SourcePlan5. Inserting a value in the middle would shift the plans that follow
// it.
enum ePLAN
{
    PLAN_VALEURS = 1,
    PLAN_RUBRIQUES,
    PLAN_COLONNES,
    PLAN_LISTES,
    PLAN_TABLEAU
};

IProjetHote* pGetProjet(CFOngletBase& clOnglet)
{
    const CObjetFenetre* pclObjet = clOnglet.pGetObjetFenetre();
    return pclObjet ? pclObjet->pGetProjet() : nullptr;
}

IAnalyseGenerique* pGetAnalyse(CFOngletBase& clOnglet)
{
    IProjetHote* pclProjet = pGetProjet(clOnglet);
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    // An analysis that isn't valid counts as none, so callers need a single null test.
    return pclAnalyse && pclAnalyse->bValide() ? pclAnalyse : nullptr;
}

CTReference<IFichierGenerique> pGetRequete(const CXYString& sNom)
{
    auto* pclRequetes = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    return pclRequetes ? pclRequetes->pGetRequete(sNom) : nullptr;
}

// A query that the window keeps for itself.
CTReference<IFichierGenerique> pGetRequeteIntegree(CFOngletBase& clOnglet, const CXYString& sNom)
{
    CObjetFenetre* pclObjet = clOnglet.pGetObjetFenetre();
    const auto pclPartie = pclObjet ? pclObjet->pGetPartieAvecReference(sNom) : nullptr;
    return pclPartie ? pclPartie->pGetFichier() : nullptr;
}

// The icon tells whether it is a key, and which. Each element of an array stands by itself.
void AjouteRubrique(const CXYString& sFichier, IRubriqueGenerique& clRubrique)
{
    constexpr int STYLE = 0x2000;
    const int nCle = clRubrique.nGetGenreCle(), nDimension = clRubrique.nGetDimension();
    // This relies on the order of the key kinds: those numbered above CLE_UNIQUEAUTRE aren't
    // offered.
    if (nCle > CLE_UNIQUEAUTRE) return;
    const char16_t* pszImage = nCle == CLE_AUCUNE     ? u"tvrub.png"
                               : nCle == CLE_DOUBLONS ? u"TvCleDbl.png"
                                                      : u"tvcleu.png";
    const CXYString sIdentifiant = sChaineFormatee(u"%d", static_cast<int>(clRubrique.nGetIdentifiant()));
    // The tab parts the file from the item; tabCoupe cuts there again when the selection is read
    // back.
    const CXYString sChemin = sChaineFormatee(u"%s\t%s", sFichier, clRubrique.sGetNom());
    if (nDimension < 2) {
        nArbreAjoute(RUBRIQUES, sChemin, pszImage, pszImage, sIdentifiant, STYLE);
        return;
    }
    // Indices count from 1: an item X of dimension 3 in file F gives X[1], X[2] and X[3] under F.
    // The index is part of the path, so it ends up in the stored item name.
    for (int i = 1; i <= nDimension; ++i)
        nArbreAjoute(RUBRIQUES, sChaineFormatee(u"%s[%d]", sChemin, i), pszImage, pszImage, sIdentifiant, STYLE);
}

void AjouteFichier(IFichierGenerique& clFichier, const char16_t* pszImage, const char16_t* pszIdentifiant)
{
    // A file without items could never give a complete choice, so it gets no branch.
    if (!clFichier.nGetNbRubriques()) return;
    const CXYString sNom = clFichier.sGetNom();
    nArbreAjoute(RUBRIQUES, sNom, pszImage, pszImage, pszIdentifiant, 0);
    for (WORD i = 0; i < clFichier.nGetNbRubriques(); ++i)
        if (const auto pclRubrique = clFichier.pGetRubrique(i); pclRubrique && !pclRubrique->bCleComposee())
            AjouteRubrique(sNom, *pclRubrique);
}

void Parcourt(const CEBase& clElement, const std::function<void(const CEBase&)>& f)
{
    // Depth first, with a parent handed to f before its children; the first null child ends a
    // level.
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i) {
        f(*pcl);
        Parcourt(*pcl, f);
    }
}

void ParcourtFenetre(CFOngletBase& clOnglet, const std::function<void(const CEBase&)>& f)
{
    // The walk starts at the window that holds the chart, not at the chart. The window itself
    // isn't passed to f.
    if (CEBase* pcl = clOnglet.pGetElement())
        if (const CEBase* pclFenetre = pcl->pGetFenetre()) Parcourt(*pclFenetre, f);
}

std::pair<CXYString, CXYString> tabCoupe(const CXYString& sChemin, char16_t cSeparateur)
{
    const std::u16string s = sChemin.sGetChaine();
    const std::size_t n = s.find(cSeparateur);
    // Cuts at the first separator: "A.B.C" gives "A" and "B.C". Without one, the whole text comes
    // first and the second part is empty, which callers read as a half choice.
    return {s.substr(0, n).c_str(), n == s.npos ? u"" : s.substr(n + 1).c_str()};
}

} // namespace

void CSectionSeriesGraphe::ListeRubriques()
{
    if (IAnalyseGenerique* pclAnalyse = pGetAnalyse(m_clOnglet)) {
        for (WORD i = 0; i < pclAnalyse->nGetNbFichiers(); ++i)
            if (const auto pclFichier = pclAnalyse->pGetFichier(i)) AjouteFichier(*pclFichier, u"tvfichier.png", u"F");
        for (WORD i = 0; i < pclAnalyse->nGetNbVues(); ++i)
            if (const auto pclVue = pclAnalyse->pGetVue(i)) AjouteFichier(*pclVue, u"tvvue.png", u"F");
    }
    IProjetHote* pclProjet = pGetProjet(m_clOnglet);
    // Past this point the window object exists too, since pGetProjet gives null without it; the
    // loop over the window's names depends on that.
    if (!pclProjet) return;
    for (const CXYString& sNom : pclProjet->tabGetElements(TYPEELEMENT_REQUETE))
        if (const auto pclRequete = pGetRequete(sNom); pclRequete && pclRequete->bRequeteProposable())
            AjouteFichier(*pclRequete, u"TvReq.png", u"R");
    CXYString sNom;
    // The window's names are tried one by one until there are no more; one that leads to no query
    // is passed over.
    for (int i = 0; m_clOnglet.pGetObjetFenetre()->bGetNomIndice(i, sNom); ++i)
        if (const auto pclRequete = pGetRequeteIntegree(m_clOnglet, sNom);
            pclRequete && pclRequete->bRequeteProposable())
            AjouteFichier(*pclRequete, u"TvReq.png", u"R");
}

void CSectionSeriesGraphe::ListeRubriquesParcours()
{
    // Emptied before any return, so that the keys of a file selected earlier don't stay.
    nListeVide(PARCOURS);
    const CXYString sFichier = tabCoupe(sArbreSelection(RUBRIQUES), u'\t').first;
    if (sFichier.bEstVide()) return;
    IAnalyseGenerique* pclAnalyse = pGetAnalyse(m_clOnglet);
    CTReference<IFichierGenerique> pclFichier;
    // A name is sought in the analysis, then among the project's queries, then among the window's
    // own; the first match wins.
    if (pclAnalyse && pclAnalyse->bFichierExiste(sFichier)) pclFichier = pclAnalyse->pGetFichier(sFichier);
    if (!pclFichier) pclFichier = pGetRequete(sFichier);
    if (!pclFichier) pclFichier = pGetRequeteIntegree(m_clOnglet, sFichier);
    if (!pclFichier) return;
    // The first row means that no key is imposed. ValideSource stores a key from row 2 on.
    nListeAjoute(PARCOURS, u"La meilleure possible");
    // Composite keys are listed here, although the tree of items leaves them out.
    for (WORD i = 0; i < pclFichier->nGetNbRubriques(); ++i)
        if (const auto pclRubrique = pclFichier->pGetRubrique(i);
            pclRubrique && pclRubrique->nGetGenreCle() != CLE_AUCUNE)
            nListeAjoute(PARCOURS, pclRubrique->sGetNom());
    nListeSelectionne(PARCOURS, 1);
}

void CSectionSeriesGraphe::ListeColonnes()
{
    // Parcourt passes a table before its columns, so the branch is there when they are added. A
    // column counts if its direct parent is a table.
    ParcourtFenetre(m_clOnglet, [](const CEBase& cl) {
        if (cl.nGetTypeElement() == TYPE_TABLE)
            nArbreAjoute(COLONNES, cl.sGetNom(), u"tvtable.png", u"tvtable.png", nullptr, 0);
        const CEBase* pclTable = cl.pGetParentBase();
        if (cl.nGetTypeElement() == TYPE_COLONNE && pclTable && pclTable->nGetTypeElement() == TYPE_TABLE)
            nArbreAjoute(COLONNES, sChaineFormatee(u"%s\t%s", pclTable->sGetNom(), cl.sGetNom()), nullptr, nullptr,
                         nullptr, 0);
    });
}

void CSectionSeriesGraphe::ListeListes()
{
    ParcourtFenetre(m_clOnglet, [](const CEBase& cl) {
        if (cl.nGetTypeElement() == TYPE_LISTE) nListeAjoute(LISTES, cl.sGetNom());
    });
}

void CSectionSeriesGraphe::ListeTableaux()
{
    IProjetHote* pclProjet = pGetProjet(m_clOnglet);
    INavigateurCode* pclNavigateur = pclProjet ? pclProjet->pGetNavigateur() : nullptr;
    if (!pclNavigateur) return;
    // Kept are arrays, and elements whose type has elements of its own.
    for (const auto& pcl : pclNavigateur->tabGetElements(m_clOnglet.pGetObjetFenetre()->sGetNomElement()))
        if (pcl && (pcl->bTableau() || pcl->pGetTypeElements())) nListeAjoute(TABLEAU, pcl->sGetNom());
}

// ---- The popup ------------------------------------------------------------------------------------------------------

void CSectionSeriesGraphe::OuvreSource()
{
    const CXYString s1 = sLitValeurChamp(u"gsSerieSource1"), s2 = sLitValeurChamp(u"gsSerieSource2"),
                    s3 = sLitValeurChamp(u"gsSerieSource3");
    const int nPlan = nLitValeurChamp(u"gnSerieTypePlanPopup");
    AfficheChamp(sChaineFormatee(u"SourcePlan%d", nPlan));
    switch (nPlan) {
    case PLAN_VALEURS:
        EcritValeurChamp(VALEURS, s1);
        break;
    case PLAN_RUBRIQUES:
        ListeRubriques();
        // With no item stored, the file's own branch is selected.
        if (!s1.bEstVide()) nArbreSelectionne(RUBRIQUES, s2.bEstVide() ? s1 : sChaineFormatee(u"%s\t%s", s1, s2));
        // Must follow the selection in the tree, from which it takes the file.
        ListeRubriquesParcours();
        // A stored key that is no longer found leaves the first row selected.
        if (const int n = s3.bEstVide() ? 0 : nListeCherche(PARCOURS, s3); n > 0) nListeSelectionne(PARCOURS, n);
        break;
    case PLAN_COLONNES:
        ListeColonnes();
        // Stored with a dot, shown with a tab: "T.C" selects C under T.
        if (const auto [sTable, sColonne] = tabCoupe(s1, u'.'); !sTable.bEstVide())
            nArbreSelectionne(COLONNES, sChaineFormatee(u"%s\t%s", sTable, sColonne));
        break;
    case PLAN_LISTES:
        ListeListes();
        if (const int n = s1.bEstVide() ? 0 : nListeCherche(LISTES, s1); n > 0) nListeSelectionne(LISTES, n);
        break;
    case PLAN_TABLEAU:
        ListeTableaux();
        EcritValeurChamp(TABLEAU, s1);
        EcritValeurChamp(MEMBRE, s2);
        break;
    default:
        break;
    }
}

// What is only half chosen, such as a file without an item, leaves the source as it was.
void CSectionSeriesGraphe::ValideSource()
{
    // A plan that doesn't use all three leaves the rest empty, and that clears what another plan
    // had stored.
    CXYString s1, s2, s3;
    switch (nLitValeurChamp(u"gnSerieTypePlanPopup")) {
    case PLAN_VALEURS:
        s1 = sLitValeurChamp(VALEURS);
        break;
    case PLAN_RUBRIQUES:
        std::tie(s1, s2) = tabCoupe(sArbreSelection(RUBRIQUES), u'\t');
        // Returns ahead of the writes below, so none of the three texts changes.
        if (s2.bEstVide()) return;
        if (nLitValeurChamp(PARCOURS) > 1) s3 = sListeValeurSelectionnee(PARCOURS);
        break;
    case PLAN_COLONNES:
        std::tie(s1, s2) = tabCoupe(sArbreSelection(COLONNES), u'\t');
        if (s2.bEstVide()) return;
        s1 = sChaineFormatee(u"%s.%s", s1, s2);
        // The column is already in s1, as in "T.C", so the second text must not repeat it.
        s2.Vide();
        break;
    case PLAN_LISTES:
        s1 = sListeValeurSelectionnee(LISTES);
        break;
    case PLAN_TABLEAU:
        s1 = sLitValeurChamp(TABLEAU);
        s2 = sLitValeurChamp(MEMBRE);
        break;
    default:
        return;
    }
    EcritValeurChamp(u"gsSerieSource1", s1);
    EcritValeurChamp(u"gsSerieSource2", s2);
    EcritValeurChamp(u"gsSerieSource3", s3);
}
