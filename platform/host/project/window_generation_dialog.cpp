// The dialog that asks for which data a window is made.

#include "platform/host/interface/application/environment.h"
#include "platform/host/project/window_generation.h"
#include "platform/language/runtime/executor.h"

#include "base/host/host_services.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_SANSRUBRIQUE = 308, TEXTE_NOMINVALIDE = 479;
// Both tables have these columns, in the order in which ChoisitFichier inserts the cells.
constexpr int COLONNE_COCHE = 0, COLONNE_NOM = 1, COLONNE_LIBELLE = 2;

// Lives on the stack of bDemandeGeneration and reaches Recoit as its cookie, so it is valid just
// while the modal dialog is open.
struct stDIALOGUE
{
    stPLANFENETRE& st;
    IAnalyseGenerique& clAnalyse;
    bool bValide = false;
    bool bNomSaisi = false, bTitreSaisi = false; // the user's own
    // Runs parallel to the rows of table_rubriques: row i, counted from 1, is entry i - 1.
    // Whatever changes one has to change the other.
    std::vector<stRUBRIQUEPLAN> tabRubriques{};
};

// Looks in the current window, so it and all that use it work only while the dialog is that
// window, and the control has to exist there.
CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
std::u16string sValeur(const char16_t* pszNom) { return sTexteDe(clChamp(pszNom).clLit(VALEUR_CHAMP, 0)); }

CTReference<IFichierGenerique> pGetFichierChoisi(const stDIALOGUE& stDialogue)
{
    const CMagasinLignes& clLignes = clChamp(u"combo_fichier").clGetLignes();
    // Null when no row is current, which callers take as no file chosen.
    const stLIGNEMAGASIN* pst = clLignes.pstLigne(clLignes.nCourante());
    return pst ? stDialogue.clAnalyse.pGetFichier(CXYString(pst->sTexte().c_str())) : nullptr;
}

template <class T>
CXYString sTitreDe(T& cl) // of a file or an item
{
    const CXYString sLibelle = cl.sGetLibelle();
    return sLibelle.bEstVide() ? cl.sGetNom() : sLibelle;
}

// Title and name are proposed separately: once the user has typed one of them, a change of file
// leaves that one alone and still renews the other.
void ProposeNom(stDIALOGUE& stDialogue, IFichierGenerique& clFichier)
{
    if (!stDialogue.bTitreSaisi)
        clChamp(u"sai_titre").Ecrit(VALEUR_CHAMP, 0, std::u16string(sTitreDe(clFichier).sGetChaine()));
    if (stDialogue.bNomSaisi) return;
    CXYString sNom = sNomPropose(*stDialogue.st.pstModele, clFichier);
    // Changes sNom in place when another window has it already.
    if (IEditeurFenetre* pclEditeur = pGetEditeurFenetres()) pclEditeur->RendNomFenetreUnique(sNom);
    clChamp(u"sai_nom").Ecrit(VALEUR_CHAMP, 0, std::u16string(sNom.sGetChaine()));
}

void ChoisitFichier(stDIALOGUE& stDialogue)
{
    const auto clFichier = pGetFichierChoisi(stDialogue);
    CMagasinLignes& clLignes = clChamp(u"table_rubriques").clGetLignes();
    // Rows and tabRubriques are emptied together, so that they still match when no file is chosen.
    clLignes.Vide();
    stDialogue.tabRubriques.clear();
    if (!clFichier) return;
    stDialogue.tabRubriques = tabGetRubriquesFiche(*clFichier);
    // Every item starts checked, and its caption is the label, or the name where there is none.
    for (const stRUBRIQUEPLAN& st : stDialogue.tabRubriques)
        clLignes.nInsere({std::int64_t{1}, std::u16string(st.clRubrique->sGetNom().sGetChaine()),
                          std::u16string(sTitreDe(*st.clRubrique).sGetChaine())});
    CMagasinLignes& clLies = clChamp(u"table_lies").clGetLignes();
    clLies.Vide();
    // Places that the model has beside the main file.
    const int nAutres = stDialogue.st.pstModele->nNbFichiers - 1;
    for (const auto& cl : tabGetFichiersLies(stDialogue.clAnalyse, *clFichier))
        clLies.nInsere({std::int64_t{clLies.nNombre() < nAutres}, std::u16string(cl->sGetNom().sGetChaine()),
                        std::u16string(sTitreDe(*cl).sGetChaine())});
    clChamp(u"gr_lies").Ecrit(PROP_VISIBLE, 0, nAutres > 0 && clLies.nNombre() > 0);
    ProposeNom(stDialogue, *clFichier);
}

void Remplit(stDIALOGUE& stDialogue)
{
    CChampDialogue& clFichiers = clChamp(u"combo_fichier");
    for (WORD i = 0; i < stDialogue.clAnalyse.nGetNbFichiers(); ++i)
        if (const auto cl = stDialogue.clAnalyse.pGetFichier(i))
            clFichiers.clGetLignes().nInsere({std::u16string(cl->sGetNom().sGetChaine())});
    clFichiers.SelectionneLigne(1);
    // Fills both tables and proposes a name for the first file, without waiting for the user to
    // choose one.
    ChoisitFichier(stDialogue);
}

void Refuse(UINT nTexte, const char16_t* pszInsert = u"")
{
    AfxMessageBox(sTexteHote(nTexte, pszInsert).c_str(), MB_OK | MB_ICONEXCLAMATION);
}

// The editor is asked to make a copy of the name unique: if the copy comes back unchanged, the
// name was free. Without an editor only the spelling counts: "FEN_1" passes, "1FEN" and an empty
// name don't.
bool bNomLibre(const std::u16string& sNom)
{
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    CXYString sUnique(sNom.c_str());
    if (pclEditeur) pclEditeur->RendNomFenetreUnique(sUnique);
    const bool bDebut = !sNom.empty() && (iswalpha(sNom[0]) || sNom[0] == u'_');
    return bDebut && sUnique == CXYString(sNom.c_str()) &&
           std::ranges::all_of(sNom, [](char16_t c) { return iswalnum(c) || c == u'_'; });
}

// Checks everything before it writes to the plan: when it refuses, the plan is as it was and the
// dialog stays open for another try.
bool bPrendChoix(stDIALOGUE& stDialogue)
{
    stPLANFENETRE& st = stDialogue.st;
    const auto clFichier = pGetFichierChoisi(stDialogue);
    const std::u16string sNom = sValeur(u"sai_nom");
    if (!clFichier) return false;
    if (!bNomLibre(sNom)) return Refuse(TEXTE_NOMINVALIDE, sNom.c_str()), false;
    stFICHIERPLAN stPremier{clFichier};
    const CMagasinLignes& clRubriques = clChamp(u"table_rubriques").clGetLignes();
    for (int i = 1; i <= clRubriques.nNombre(); ++i) {
        if (!nEntier32De(clRubriques.pstLigne(i)->clCellule(COLONNE_COCHE))) continue;
        // The item comes from tabRubriques, as the row holds only its texts.
        stRUBRIQUEPLAN& stRubrique = stPremier.tabRubriques.emplace_back(stDialogue.tabRubriques[i - 1]);
        const CXYString sSaisi = sTexteDe(clRubriques.pstLigne(i)->clCellule(COLONNE_LIBELLE)).c_str();
        // A caption is stored only when it differs from the one that ChoisitFichier proposed;
        // otherwise the item's own label goes on counting.
        if (sSaisi != sTitreDe(*stRubrique.clRubrique)) stRubrique.sLibelle = sSaisi;
    }
    if (stPremier.tabRubriques.empty()) return Refuse(TEXTE_SANSRUBRIQUE), false;
    st.tabFichiers = {std::move(stPremier)};
    const CMagasinLignes& clLies = clChamp(u"table_lies").clGetLignes();
    for (int i = 1; i <= clLies.nNombre() && st.pstModele->nNbFichiers > 1; ++i) {
        const stLIGNEMAGASIN& stLigne = *clLies.pstLigne(i);
        const std::u16string sFichier = sTexteDe(stLigne.clCellule(COLONNE_NOM));
        // An unchecked row and a file that the analysis doesn't find both give null, and are
        // passed over.
        auto cl = nEntier32De(stLigne.clCellule(COLONNE_COCHE)) ? stDialogue.clAnalyse.pGetFichier(sFichier.c_str())
                                                                : nullptr;
        if (!cl) continue;
        // Linked files bring all their items; the user picks single items only for the main file.
        st.tabFichiers.push_back({cl, tabGetRubriquesFiche(*cl), sTexteDe(stLigne.clCellule(COLONNE_LIBELLE)).c_str()});
    }
    st.sNom = sNom.c_str();
    st.sTitre = sValeur(u"sai_titre").c_str();
    return true;
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& stDialogue = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(stDialogue);
    if (sEvenement == u"FICHIER") return ChoisitFichier(stDialogue);
    // From here on ProposeNom leaves that field to the user.
    if (sEvenement == u"NOM" || sEvenement == u"TITRE") {
        (sEvenement == u"NOM" ? stDialogue.bNomSaisi : stDialogue.bTitreSaisi) = true;
        return;
    }
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    // RET closes the dialog only when the choice was accepted. ESC closes it with bValide still
    // false, also after a refused RET.
    if (sEvenement == u"RET" && !(stDialogue.bValide = bPrendChoix(stDialogue))) return;
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}
} // namespace

bool bDemandeGeneration(stPLANFENETRE& st, HWND hParent)
{
    IAnalyseGenerique* pclAnalyse = pGetAnalyseProjet();
    if (!pclAnalyse) return Refuse(TEXTEANALYSE_AUCUNE), false;
    stDIALOGUE stDialogue{st, *pclAnalyse};
    CExecuteur& clExecuteur = CExecuteur::clGet();
    // Set before the window opens, because its Creation event is what fills the dialog.
    clExecuteur.FixeClient({Recoit, &stDialogue});
    clExecuteur.FixeParent(hParent);
    // Modal: it comes back once the dialog is closed, and only then does bValide hold the answer.
    clExecuteur.clOuvre(eOUVERTURE::Modale, u"GenereFenetre");
    return stDialogue.bValide;
}
