/*
 * Asks in a modal dialogue what to copy, for which configuration and under which name, then makes
 * the copies and lists the results. ConvertitCopie makes one converted copy, DupliqueAvecHeritage
 * several at once; both share a stDIALOGUE, which bDemande runs and whose events reach Recoit.
 * Remplit fills the lists, ProposeNom suggests a name and bPrend checks the input, and the callers
 * go on only if bValide was set. The vectors of elements and configurations run parallel to the
 * rows of the lists, row n being index n - 1, so they have to be filled together. Both commands
 * need a current project.
 */
#include "platform/host/tools/conversion_dialogs.h"

#include "base/files/file_system_operations.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/tools/element_conversion.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_TITRECONVERSION = 470, TEXTE_TITREDUPLICATION = 471, TEXTE_NOMINVALIDE = 479, TEXTE_DUPLIQUE = 480,
               TEXTE_NONDUPLIQUE = 481, TEXTE_SANSCHOIX = 482, TEXTE_CONFIGURATIONACTUELLE = 483,
               TEXTE_JAMAISENREGISTREE = 620;
// Remplit lists the elements type by type in this order.
constexpr int GENRES[] = {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE, TYPEELEMENT_MODELE,
                          TYPEELEMENT_MODELECHAMPS};

// Lives on the stack of the command while the dialogue is open; the events get a plain pointer to
// it.
struct stDIALOGUE
{
    CProjetHote& clProjet;
    std::u16string sActuel{}; // the element that is shown
    // Decides between a table with check marks and a common suffix, and a single choice with a
    // full name.
    bool bPlusieurs = false;
    std::vector<CXYString> tabElements{}; // as the list shows them
    std::vector<CXYString> tabChoisis{};
    std::vector<int> tabConfigurations{}; // as the list shows them
    int nConfiguration = 0;               // -1: none in particular
    std::u16string sNom{};                // or what goes behind the names
    // Once set, ProposeNom no longer overwrites the name.
    bool bNomSaisi = false;
    // Stays false unless bPrend accepts the input, so any other way out counts as cancelled.
    bool bValide = false;
};

CChampDialogue& clChamp(const char16_t* pszNom)
{
    // Searches the executor's current window, so this is only usable while the dialogue is the
    // current one.
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}
std::u16string sValeur(const char16_t* pszNom) { return sTexteDe(clChamp(pszNom).clLit(VALEUR_CHAMP, 0)); }

bool bNomPossible(const std::u16string& s, bool bSuffixe)
{
    // A suffix goes behind a name and may therefore begin with a digit: "2" is possible as a
    // suffix but not as a name, "_2" is both. An empty text is neither.
    return !s.empty() && (bSuffixe || iswalpha(s[0]) || s[0] == u'_') &&
           std::ranges::all_of(s, [](char16_t c) { return iswalnum(c) || c == u'_'; });
}

// "FEN_Client_Telephone", or with a number.
void ProposeNom(stDIALOGUE& st)
{
    const int nLigne = clChamp(u"combo_element").clGetLignes().nCourante(),
              nConfiguration = clChamp(u"combo_configuration").clGetLignes().nCourante();
    // Needs a current row in both lists, as each row number less one is used as an index.
    if (st.bNomSaisi || nLigne < 1 || nConfiguration < 1) return;
    std::u16string sSuffixe = sCleNom(st.clProjet.sGetNomConfiguration(st.tabConfigurations[nConfiguration - 1]));
    // Only the first word counts. A key "telephone android" becomes "telephone", then "Telephone",
    // and with the element FEN_Client the proposal is "FEN_Client_Telephone".
    sSuffixe = sSuffixe.substr(0, sSuffixe.find(u' '));
    std::erase_if(sSuffixe, [](char16_t c) { return !iswalnum(c); });
    if (!sSuffixe.empty()) sSuffixe[0] = towupper(sSuffixe[0]);
    const std::u16string sBase = std::u16string(st.tabElements[nLigne - 1].sGetChaine()) + u"_" + sSuffixe;
    std::u16string sNom = sBase;
    // If the name is taken, the same name with 2, 3 and so on is tried until the project knows no
    // such element.
    for (int n = 2; st.clProjet.nGetTypeElement(sNom.c_str()); ++n)
        sNom = sBase + std::u16string(sChaineFormatee(u"%d", n).sGetChaine());
    clChamp(u"sai_nom").Ecrit(VALEUR_CHAMP, 0, sNom);
}

// Copies that follow each other are not converted: they are only made for devices with the same controls.
bool bMemesChamps(CProjetHote& clProjet, int nConfiguration)
{
    const auto nCode = [&](int n) {
        // A configuration without a platform counts as desktop.
        const auto clPlateforme = clProjet.pGetConfiguration(n)->pGetPlateforme();
        return clPlateforme ? clPlateforme->nGetCode() : int{PLATEFORME_BUREAU};
    };
    const auto bTelephone = [](int n) { return n == PLATEFORME_ANDROID || n == PLATEFORME_IOS; };
    const int nDe = nCode(clProjet.nGetConfigurationCourante()), nVers = nCode(nConfiguration);
    // Android and iOS count as equal. If the current configuration is for Android, one for iOS
    // passes and one for the desktop doesn't.
    return nDe == nVers || (bTelephone(nDe) && bTelephone(nVers));
}

void Remplit(stDIALOGUE& st)
{
    for (const int nGenre : GENRES)
        for (CXYString& s : st.clProjet.tabGetElements(nGenre)) st.tabElements.push_back(std::move(s));
    // Names are compared by their keys rather than letter by letter.
    const auto it = std::ranges::find_if(
        st.tabElements, [&](const CXYString& s) { return sCleNom(s.sGetChaine()) == sCleNom(st.sActuel); });
    // Falls back on the first element when none is shown or the project doesn't know it.
    const int nActuel = it == st.tabElements.end() ? 0 : static_cast<int>(it - st.tabElements.begin());
    for (int i = 0; i < std::ssize(st.tabElements); ++i) {
        const std::u16string s = st.tabElements[i].sGetChaine();
        if (st.bPlusieurs)
            clChamp(u"table_elements").clGetLignes().nInsere({std::int64_t{i == nActuel}, s});
        else
            clChamp(u"combo_element").clGetLignes().nInsere({s});
    }
    CChampDialogue& clConfigurations = clChamp(u"combo_configuration");
    // Stands in row 1, ahead of the real configurations, and is the one selected below.
    if (st.bPlusieurs) st.tabConfigurations.push_back(-1);
    for (int i = 0; i < st.clProjet.nGetNbConfigurations(); ++i)
        if (!st.bPlusieurs || bMemesChamps(st.clProjet, i)) st.tabConfigurations.push_back(i);
    for (const int n : st.tabConfigurations)
        clConfigurations.clGetLignes().nInsere(
            {n < 0 ? sTexteHote(TEXTE_CONFIGURATIONACTUELLE) : st.clProjet.sGetNomConfiguration(n)});
    // With several elements the field takes a suffix, for which nothing is proposed.
    if (st.bPlusieurs) return clConfigurations.SelectionneLigne(1);
    clChamp(u"combo_element").SelectionneLigne(nActuel + 1);
    // The element is there for the current one already: another is proposed.
    const int nAutre = st.clProjet.nGetNbConfigurations() > 1 && st.clProjet.nGetConfigurationCourante() == 0 ? 2 : 1;
    // If the current configuration is number 0, row 2 is chosen, which is number 1; for any other
    // it is row 1, number 0. The selection has to precede ProposeNom, which reads the current
    // rows.
    clConfigurations.SelectionneLigne(nAutre);
    ProposeNom(st);
}

bool bPrend(stDIALOGUE& st)
{
    st.sNom = sValeur(u"sai_nom");
    // Without a current row the maximum leads to the first entry instead of index -1.
    st.nConfiguration =
        st.tabConfigurations[std::max(clChamp(u"combo_configuration").clGetLignes().nCourante(), 1) - 1];
    st.tabChoisis.clear();
    if (st.bPlusieurs) {
        const CMagasinLignes& clLignes = clChamp(u"table_elements").clGetLignes();
        // The first cell holds the check mark, and row i belongs to element i - 1.
        for (int i = 1; i <= clLignes.nNombre(); ++i)
            if (nEntier32De(clLignes.pstLigne(i)->clCellule(0))) st.tabChoisis.push_back(st.tabElements[i - 1]);
    } else if (const int n = clChamp(u"combo_element").clGetLignes().nCourante(); n >= 1) {
        st.tabChoisis.push_back(st.tabElements[n - 1]);
    }
    // A missing choice is reported before a bad name. A single copy also needs a name that is new
    // to the project; a suffix is checked only for its characters.
    const UINT nFaute =
        st.tabChoisis.empty() ? TEXTE_SANSCHOIX
        : !bNomPossible(st.sNom, st.bPlusieurs) || (!st.bPlusieurs && st.clProjet.nGetTypeElement(st.sNom.c_str()))
            ? TEXTE_NOMINVALIDE
            : 0;
    if (nFaute) AfxMessageBox(sTexteHote(nFaute, st.sNom.c_str()).c_str(), MB_OK | MB_ICONEXCLAMATION);
    return nFaute == 0;
}

void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(st);
    if (sEvenement == u"CHOIX") return ProposeNom(st);
    if (sEvenement == u"NOM") {
        st.bNomSaisi = true;
        return;
    }
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    // A refused input leaves the dialogue open. Each attempt sets bValide anew, so ESC after a
    // refusal still cancels.
    if (sEvenement == u"RET" && !(st.bValide = bPrend(st))) return;
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}

bool bDemande(CApplicationHote& clHote, stDIALOGUE& st, const char16_t* pszFenetre)
{
    // The active document only decides which element is preselected. Without a view the dialogue
    // opens all the same.
    if (const CView* pclVue = clHote.pGetVueActive())
        if (CDocument* pclDoc = pclVue->GetDocument()) {
            // A document without a path has to be saved first; if the user declines or saving
            // fails, the whole command ends.
            if (pclDoc->GetPathName().IsEmpty() &&
                (AfxMessageBox(sTexteHote(TEXTE_JAMAISENREGISTREE, pclDoc->GetTitle().GetString()).c_str(),
                               MB_YESNO | MB_ICONQUESTION) != IDYES ||
                 !pclDoc->DoFileSave()))
                return false;
            // Read after saving, since only then does a new document have a path.
            const CXYString sElement = st.clProjet.sGetElementDuFichier(CXYString(pclDoc->GetPathName().GetString()));
            st.sActuel = sElement.sGetChaine();
        }
    CExecuteur& clExecuteur = CExecuteur::clGet();
    clExecuteur.FixeClient({Recoit, &st});
    clExecuteur.FixeParent(clHote.m_pMainWnd->m_hWnd);
    // A modal window returns only when it is closed, so bValide is final afterwards.
    clExecuteur.clOuvre(eOUVERTURE::Modale, pszFenetre);
    return st.bValide;
}

CProjetHote& clGetProjet(CApplicationHote& clHote) { return *clHote.clGetEnvironnement().pGetProjetCourant(); }
} // namespace

void ConvertitCopie(CApplicationHote& clHote)
{
    stDIALOGUE st{clGetProjet(clHote)};
    if (!bDemande(clHote, st, u"ConvertitCopie")) return;
    std::vector<stRESULTAT> tabRemarques;
    // bPrend accepts no empty choice, so front() is valid here, and the configuration is a real
    // index, as -1 is offered only for several elements.
    const bool bFait =
        bConvertitElement(clHote, {st.tabChoisis.front(), st.sNom.c_str(), st.nConfiguration}, tabRemarques);
    // The remarks are shown whether or not the conversion succeeded; only a successful copy is
    // opened.
    clHote.MontreResultats(sTexteHote(TEXTE_TITRECONVERSION), std::move(tabRemarques));
    if (bFait) clHote.bOuvreElement(st.sNom);
}

void DupliqueAvecHeritage(CApplicationHote& clHote)
{
    stDIALOGUE st{.clProjet = clGetProjet(clHote), .bPlusieurs = true};
    if (!bDemande(clHote, st, u"DupliqueHeritage")) return;
    std::vector<CXYString> tabChemins, tabNoms;
    // The entries built below point into these strings, so tabChemins is completed first and stays
    // unchanged until the copies are made.
    for (const CXYString& s : st.tabChoisis) tabChemins.push_back(st.clProjet.sGetCheminElement(s));
    std::vector<STInfoExplorateur> tabElements;
    for (std::size_t i = 0; i < tabChemins.size(); ++i)
        tabElements.push_back({.pszNom = st.tabChoisis[i],
                               .dwType = static_cast<DWORD>(st.clProjet.nGetTypeElement(st.tabChoisis[i])),
                               .pclProjet = &st.clProjet,
                               .pszNomPhysique = tabChemins[i]});
    std::vector<IConfigurationProjet*> tabConfigurations;
    // An empty list stands for no particular configuration.
    if (st.nConfiguration >= 0) tabConfigurations.push_back(st.clProjet.pGetConfiguration(st.nConfiguration));
    IMutageneEditeur* pclEditeur = clGetRegistreConversion().pGet(TYPEELEMENT_FENETRE);
    if (!pclEditeur) return;
    // Taken before copying, so that the comparison afterwards finds the elements that were added,
    // including those that tabNoms doesn't name.
    const std::vector<CXYString> tabAvant = st.clProjet.tabGetElements(0);
    pclEditeur->DupliqueAvecHeritageNoms(tabElements, &st.clProjet, tabConfigurations, st.sNom.c_str(), tabNoms);
    for (const CXYString& s : st.clProjet.tabGetElements(0)) // what they follow is copied with them
        if (!std::ranges::count(tabAvant, s)) clHote.clGetEnvironnement().Ajoute(st.clProjet.sGetCheminElement(s));
    std::vector<stRESULTAT> tabResultats;
    for (std::size_t i = 0; i < tabNoms.size(); ++i) {
        const std::u16string sNom = tabNoms[i].sGetChaine(), sSource = st.tabChoisis[i].sGetChaine();
        // The names come back in the order of the chosen elements, and an empty one means that
        // this copy failed. For the others the action keeps its own copy of the name, as it can
        // run after this function has returned.
        if (sNom.empty())
            tabResultats.push_back({enRESULTAT::Erreur, sTexteHote(TEXTE_NONDUPLIQUE, sSource.c_str()), sSource});
        else
            tabResultats.push_back({enRESULTAT::Information, sTexteHote(TEXTE_DUPLIQUE, sSource.c_str()), sNom, 0,
                                    [&clHote, sNom] { clHote.bOuvreElement(sNom); }});
    }
    clHote.MontreResultats(sTexteHote(TEXTE_TITREDUPLICATION), std::move(tabResultats));
}
