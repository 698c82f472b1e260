// The dialog that asks where a window goes, and shows what goes along.

#include "platform/host/project/element_move.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "module/interface/window_editor.h"
#include "objects/project/move_context.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/project/files_return.h"
#include "platform/host/shell/project_pane.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_DEPLACE = 458, TEXTE_RESTE = 459, TEXTE_COPIE = 460, TEXTE_DEPLACER = 461, TEXTE_COPIER = 462,
               TEXTE_FAIT = 464, TEXTE_DEHORS = 542, TEXTE_PRESENT = 546, TEXTE_AUTREVERSION = 547,
               TEXTE_QUANDMEME = 548;
constexpr int COPIER = 2;
constexpr int TYPES[] = {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE};

struct stDIALOGUE
{
    CApplicationHote& clHote;
    stDEPLACEMENT st;
    std::vector<CXYString> tabFenetres{};
    bool bValide = false;
    bool bPossible = false;
    std::u16string sNomPropose{}; // until the user writes another one
};

CProjetHote& clGetProjet(const stDIALOGUE& st) { return *st.clHote.clGetEnvironnement().pGetProjetCourant(); }
CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
std::u16string sValeur(const char16_t* pszNom) { return sTexteDe(clChamp(pszNom).clLit(VALEUR_CHAMP, 0)); }
void Montre(const char16_t* pszNom, bool bVisible) { clChamp(pszNom).Ecrit(PROP_VISIBLE, 0, bVisible); }

void ProposeDossiers(const stDIALOGUE& st)
{
    CMagasinLignes& clLignes = clChamp(u"combo_dossier").clGetLignes();
    clLignes.Vide();
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(st.st.sProjet.c_str(), u"*", true, szChemin, nTAILLE_CHEMIN, true); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (bRepertoireExiste(szChemin) && std::u16string_view(szChemin).size() > st.st.sProjet.size())
            clLignes.nInsere({std::u16string(szChemin + st.st.sProjet.size() + 1)});
    clChamp(u"sai_projet").Ecrit(VALEUR_CHAMP, 0, sAvecCheminsReels(st.st.sProjet));
}

// Another project has no window of that name yet, or else says so.
void ProposeNom(stDIALOGUE& stDialogue)
{
    CXYString sNom = stDialogue.st.sElement.c_str();
    const bool bIci = stDialogue.st.sProjet == clGetProjet(stDialogue).sGetRepertoire().sGetChaine();
    if (IEditeurFenetre* pclEditeur = pGetEditeurFenetres(); pclEditeur && bIci) pclEditeur->RendNomFenetreUnique(sNom);
    stDialogue.sNomPropose = sNom.sGetChaine();
    clChamp(u"sai_nom").Ecrit(VALEUR_CHAMP, 0, stDialogue.sNomPropose);
}

// Files outside the project, also the windows of components that the element shows.
std::vector<CXYString> tabGetDehors(const stDIALOGUE& stDialogue)
{
    CProjetHote& clProjet = clGetProjet(stDialogue);
    const CXYString sChemin = clProjet.sGetCheminElement(stDialogue.st.sElement.c_str());
    std::vector<CXYString> tab = stDialogue.clHote.clGetEnvironnement().tabGetFichiersDehors(sChemin);
    IEditeurFenetre* pclEditeur = stDialogue.clHote.clGetModules().pGetEditeurFenetre(nTypeElementFichier(sChemin));
    const auto clContexte = pclEditeur->pGetEditeurObjet()->pCreeContexteDeplacement(sChemin, sChemin);
    clContexte->EnumereFichiersExternes([&](const CXYString& s, int) {
        if (nTypeElementFichier(s) == TYPEELEMENT_FENETREINTERNE &&
            !bCheminDansRepertoire(clProjet.sGetRepertoire(), s))
            tab.push_back(s);
    });
    return tab;
}

void Prevoit(stDIALOGUE& stDialogue)
{
    stDEPLACEMENT& st = stDialogue.st;
    const int nFenetre = clChamp(u"combo_fenetre").clGetLignes().nCourante();
    st.bCopie = nEntier32De(clChamp(u"sel_action").clLit(VALEUR_CHAMP, 0)) == COPIER;
    st.sElement = nFenetre > 0 ? stDialogue.tabFenetres[nFenetre - 1].sGetChaine() : u"";
    st.sDossier = sValeur(u"combo_dossier");
    if (st.bCopie && sValeur(u"sai_nom") == stDialogue.sNomPropose) ProposeNom(stDialogue);
    st.sNom = st.bCopie ? sValeur(u"sai_nom") : std::u16string();
    Montre(u"sai_nom", st.bCopie);
    clChamp(u"btn_ok").Ecrit(PROP_LIBELLE, 0, sTexteHote(st.bCopie ? TEXTE_COPIER : TEXTE_DEPLACER));

    _CXErrorModule355 clErreur;
    const std::vector<stFICHIERDEPLACE> tabFichiers = tabPrevoitDeplacement(stDialogue.clHote, st, clErreur);
    CMagasinLignes& clLignes = clChamp(u"table_fichiers").clGetLignes();
    clLignes.Vide();
    const std::size_t nProjet = clGetProjet(stDialogue).sGetRepertoire().nGetLongueur() + 1;
    const auto sDansProjet = [](std::u16string s, std::size_t nDebut) {
        std::ranges::replace(s, u'\\', u'/');
        return s.substr(nDebut);
    };
    for (const stFICHIERDEPLACE& stFichier : tabFichiers)
        clLignes.nInsere({sDansProjet(stFichier.sSource, nProjet), sDansProjet(stFichier.sCible, st.sProjet.size() + 1),
                          sTexteHote(stFichier.bAutreVersion                    ? TEXTE_AUTREVERSION
                                     : bFichierExiste(stFichier.sCible.c_str()) ? TEXTE_PRESENT
                                     : st.bCopie                                ? TEXTE_COPIE
                                     : stFichier.bReste                         ? TEXTE_RESTE
                                                                                : TEXTE_DEPLACE)});
    for (const CXYString& s : tabFichiers.empty() ? std::vector<CXYString>() : tabGetDehors(stDialogue))
        clLignes.nInsere(
            {sAvecCheminsReels(s.sGetChaine()), sAvecCheminsReels(s.sGetChaine()), sTexteHote(TEXTE_DEHORS)});
    stDialogue.bPossible = !tabFichiers.empty();
    Montre(u"lib_refus", !stDialogue.bPossible);
    clChamp(u"lib_refus").Ecrit(PROP_LIBELLE, 0, std::u16string(clErreur.sGetMessage()));
    clChamp(u"btn_ok").Ecrit(PROP_ETAT, 0, stDialogue.bPossible ? 0 : 4);
}

void Remplit(stDIALOGUE& stDialogue)
{
    CChampDialogue& clFenetres = clChamp(u"combo_fenetre");
    CProjetHote& clProjet = clGetProjet(stDialogue);
    for (const int nType : TYPES)
        for (const CXYString& sNom : clProjet.tabGetElements(nType)) stDialogue.tabFenetres.push_back(sNom);
    int nChoix = 1;
    for (const CXYString& sNom : stDialogue.tabFenetres) {
        const int n = clFenetres.clGetLignes().nInsere({std::u16string(sNom.sGetChaine())});
        if (sNom == stDialogue.st.sElement.c_str()) nChoix = n;
    }
    clFenetres.SelectionneLigne(nChoix);
    ProposeDossiers(stDialogue);
    Prevoit(stDialogue);
}

void ChoisitProjet(stDIALOGUE& stDialogue)
{
    const std::u16string sProjet = stDialogue.clHote.sDemandeProjet();
    if (sProjet.empty()) return;
    stDialogue.st.sProjet = sProjet;
    ProposeDossiers(stDialogue);
    Prevoit(stDialogue);
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& stDialogue = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(stDialogue);
    if (sEvenement == u"PREVOIT") return Prevoit(stDialogue);
    if (sEvenement == u"PROJET") return ChoisitProjet(stDialogue);
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    if (sEvenement == u"RET") {
        Prevoit(stDialogue); // as it is typed now
        if (!stDialogue.bPossible) return;
        stDialogue.bValide = true;
    }
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}
} // namespace

bool bSeDeplace(int nType) { return std::ranges::count(TYPES, nType) > 0; }

void DemandeDeplacement(CApplicationHote& clHote, const std::u16string& sElement)
{
    if (!clHote.SaveAllModified()) return;
    stDIALOGUE stDialogue{clHote, {.sElement = sElement}};
    stDialogue.st.sProjet = clGetProjet(stDialogue).sGetRepertoire().sGetChaine();
    CExecuteur& clExecuteur = CExecuteur::clGet();
    clExecuteur.FixeClient({Recoit, &stDialogue});
    clExecuteur.FixeParent(clHote.m_pMainWnd->m_hWnd);
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"DeplaceFenetre");
    if (!stDialogue.bValide) return;
    _CXErrorModule355 clErreur;
    const stDEPLACEMENT& st = stDialogue.st;
    const bool bQuitte = !st.bCopie && !bMemeChemin(st.sProjet.c_str(), clGetProjet(stDialogue).sGetRepertoire());
    if (bQuitte && !bEncoreLaPourTous(clHote, st.sElement.c_str())) return;
    if (const std::u16string s = bQuitte ? sTexteUtilisateurs(st.sElement.c_str()) : std::u16string();
        !s.empty() &&
        AfxMessageBox((s + sTexteHote(TEXTE_QUANDMEME)).c_str(), MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) != IDYES)
        return;
    if (!bDeplaceElement(clHote, st, clErreur)) return clHote.AfficheErreur(clErreur);
    const std::u16string& sArrive = st.bCopie && !st.sNom.empty() ? st.sNom : st.sElement;
    clHote.AfficheStatut(0, sTexteHote(TEXTE_FAIT, sArrive.c_str()).c_str());
}
