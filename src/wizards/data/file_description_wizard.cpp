/*
 * Runs a modal wizard that proposes an item for the controls of a window, lets the user rename,
 * type and key them, then has the analysis service create the file and binds the controls to it.
 * One vector of records holds the items. The pages are views of it: they are filled when entered
 * on the way forward and read back when left. Prepare makes the records first, and later steps
 * find a record by its position, so the vector must keep its order. The file is created before the
 * controls are touched, so a refusal leaves them unbound.
 */
#include "wizards/data/file_description_wizard.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/item_types.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/wizard_base.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/window/window_element.h"
#include "modifications/binding/control_synchronisation.h"
#include "modifications/properties/control_property_change.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/analysis_service.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "wizards/data/described_items.h"

#include <algorithm>
#include <array>
#include <string>

namespace {
constexpr const char16_t *CHAMPS = u"TAB_CHAMPS", *COL_UTILISER = u"bUtiliser", *COL_NOM = u"sNomRubrique",
                         *COL_LIBELLE = u"sLibChamp", *CLES = u"TAB_CLE", *COL_RUBRIQUE = u"nNumRub",
                         *COL_CLE = u"nCle", *RUBRIQUE = u"CB_RUBRIQUE", *TYPE = u"CB_TYPERUB",
                         *SOUSTYPE = u"CB_SOUSTYPE", *TAILLE = u"nTailleRub", *CLE = u"SEL_CLE";
// Same order as TEXTES_OPTIONS, as the reads in LitFichier and as the flags in sGetResume: an
// option that is added or moved here has to be added or moved there, too.
constexpr const char16_t* OPTIONS[] = {u"bIdAuto", u"bFichier2Go", u"bReplique"};
constexpr UINT TEXTES_OPTIONS[] = {25516, 25517, 25518};
// TEXTE_NONCLE is a base: sGetResume adds the kind of key to it, so kind 0 takes 25520 and kind 1
// takes 25521. The texts of the kinds have to stay consecutive.
constexpr UINT TEXTE_ENREGISTREMENT = 25487, TEXTE_RESUME = 25515, TEXTE_LISTE = 25519, TEXTE_NONCLE = 25520,
               TEXTE_GROUPE = 91950;
constexpr UINT MSG_SANSNOM = 25482, MSG_NOMPRIS = 25483, MSG_NOMINVALIDE = 25484, MSG_AUCUN = 25485, MSG_DOUBLE = 25486;
// Proposed after a change of type or sub-type; a sub-type with a fixed size takes precedence in
// MajTaille.
constexpr int TAILLE_DEFAUT = 50;

// The values that arrive as nPlan. PAGE_DETAIL isn't on the way forward: nPlanSuivant doesn't
// return it, and OnDetail leads there.
enum ePAGE
{
    PAGE_FICHIER = 1,
    PAGE_RUBRIQUES = 2,
    PAGE_DETAIL = 4,
    PAGE_CLES = 5,
    PAGE_RESUME = 20,
};

// An empty name passes, since all_of finds nothing to refuse; bFichierValide tests for that
// before. Letters and digits are those of the current C locale; blanks, dots and hyphens are
// refused.
bool bNomFichierValide(const CXYString& sNom)
{
    const std::u16string_view s = sNom.sGetChaine();
    return std::ranges::all_of(s, [](char16_t c) {
        return iswalnum(c) || std::u16string_view(u"!#$@_").find(c) != std::u16string_view::npos;
    });
}

// From now on the control takes over what changes in its item.
class CFoncSuitRubrique final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    explicit CFoncSuitRubrique(CEBase& clElement) : m_clElement(clElement) {}

    bool bExecute(CDocument*, CView*) override
    {
        constexpr DWORD LIE = 0x12;
        // Read before the change, and just the bits under the mask: undoing puts these back and
        // leaves the other flags as they are by then.
        m_dwAvant = m_clElement.clGetInfo().dwDrapeaux & DRAPEAUX_INFOSPARTAGEES;
        m_clElement.nModifieDrapeaux(LIE, DRAPEAUX_INFOSPARTAGEES);
        return true;
    }
    bool bAnnule(CDocument*, CView*) override
    {
        m_clElement.nModifieDrapeaux(m_dwAvant, DRAPEAUX_INFOSPARTAGEES);
        return true;
    }
    void sGetDescription(CXYString& sTexte) override { sTexte = m_clElement.sGetNom(); }
    const char16_t* pszGetNomCommande() override { return u"SuitRubrique"; }

private:
    // Not owned: the control has to live as long as this command can be undone.
    CEBase& m_clElement;
    DWORD m_dwAvant = 0;
};

class CFAssGenererFic final : public CKXAssist
{
public:
    CFAssGenererFic(CDocFenetre& clDoc, IAnalyseHote& clAnalyse, HWND hParent)
        : CKXAssist(u"AssGenererFic", hParent), m_clDoc(clDoc), m_clAnalyse(clAnalyse)
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFAssGenererFic;
        // The base's actions are taken over and those of these pages added. The table is static,
        // made at the first call and shared by later wizards, so nothing of one instance may go
        // into it.
        static const CActions s_cl(CKXAssist::pGetTableActions(), {{u"BT_TOUS", &C::OnTous},
                                                                   {u"BT_AUCUN", &C::OnAucun},
                                                                   {u"SelectChamp", &C::OnRubrique},
                                                                   {u"SelectType", &C::OnType},
                                                                   {u"SelectSousType", &C::OnSousType},
                                                                   {u"BT_DETAIL", &C::OnDetail},
                                                                   {u"OnChangeNomRub", &C::OnChangeNom}});
        return s_cl;
    }

    // ---- Pages ------------------------------------------------------------------------------------------------------

    void ApresEntreePlan(int nPlan, bool bEnAvant) override
    {
        // Going back fills nothing again. Prepare appends its rows, so a second run would show the
        // items twice.
        if (!bEnAvant) return;
        if (nPlan == 0) Prepare();
        if (nPlan == PAGE_DETAIL) LitTableChamps();
        if (nPlan == PAGE_CLES) RemplitCles();
        if (nPlan == PAGE_RESUME) EcritValeurChamp(u"LIB_RESUME", CXYString(sGetResume().c_str()));
    }

    // The keys page comes up when a kept item can be a key. The test reads nIndice, so
    // LitTableChamps must have seen the present ticks; bPeutQuitterPlan calls it for the items
    // page.
    int nPlanSuivant(int nPlan) override
    {
        if (nPlan == PAGE_FICHIER) return PAGE_RUBRIQUES;
        if (nPlan != PAGE_RUBRIQUES) return PAGE_RESUME;
        return std::ranges::any_of(m_tabRubriques, bCleProposee) ? PAGE_CLES : PAGE_RESUME;
    }

    // Wrong entries are reported here; bPeutQuitterPlan copies without refusing. Pages other than
    // those of the file and of the items pass at once.
    bool bPlanValide(int nPlan) override
    {
        return nPlan == PAGE_FICHIER ? bFichierValide() : nPlan != PAGE_RUBRIQUES || bRubriquesValides();
    }

    bool bPeutQuitterPlan(int nPlan) override
    {
        if (nPlan == PAGE_FICHIER) LitFichier();
        if (nPlan == PAGE_RUBRIQUES) LitTableChamps();
        if (nPlan == PAGE_DETAIL) MemoriseRubrique();
        // The table of keys can have fewer rows than there are records, so the record comes from
        // the index in COL_RUBRIQUE and not from the row. Choices count from 1 and nCle from 0:
        // choice 2 is stored as 1.
        for (int i = 1; nPlan == PAGE_CLES && i <= nTableNombre(CLES); ++i)
            m_tabRubriques.at(nLitValeurChampInd(COL_RUBRIQUE, i)).nCle = nLitValeurChampInd(COL_CLE, i) - 1;
        return true;
    }

    void Precedent() override
    {
        // Keeps the entries of the item on show, so that the table of items has them when the user
        // is back there.
        if (m_nPlan == PAGE_DETAIL) MemoriseRubrique();
        CKXAssist::Precedent();
    }

    // Derives the proposals for the file from the window's name, without its prefix if the naming
    // service is there, and makes the records together with their rows.
    void Prepare()
    {
        CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
        auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
        const CXYString sFenetre =
            pclNommage ? pclNommage->sRetirePrefixe(NOMMAGE_ELEMENT, clObjet.nGetType(), clObjet.sGetNom())
                       : clObjet.sGetNom();
        CTString sEnregistrement;
        sEnregistrement.FormateMessage(sTexteRessource(TEXTE_ENREGISTREMENT), sFenetre);
        EcritValeurChamp(u"sNomFic", sFenetre);
        EcritValeurChamp(u"sLibFic", m_clDoc.pGetElementRacine()->sLitProp(PROP_TITRE));
        EcritValeurChamp(u"sDescEnreg", sEnregistrement);
        EcritValeurChampEntier(OPTIONS[0], 1);

        std::vector<CEBase*> tabElements;
        for (int i = 0; i < clObjet.nGetNbElements(); ++i) tabElements.push_back(clObjet.pGetElement(i));
        m_tabRubriques = tabGetRubriquesFenetre(tabElements);
        // Rows are appended in the order of the records; the rest of the wizard counts on that.
        // The last cell is the record's index, from 0.
        for (int i = 0; const stRUBRIQUEGENEREE& st : m_tabRubriques)
            nTableAjouteLigne(CHAMPS, std::array<CXYString, 5>{u"1", st.pChamp->sGetNom(), st.szNom, st.szLibelle,
                                                               sChaineFormatee(u"%d", i++)});
    }

    // ---- Page of the file -------------------------------------------------------------------------------------------

    bool bRefuse(const char16_t* pszChamp, UINT nMessage, const CXYString& sNom = {})
    {
        // The result is false in every case, so a check can end in a call to this after a logical
        // or.
        nMessageHote(pHandleFenetre(), nMessage, MB_OK | MB_ICONSTOP, sNom);
        nChampReprendSaisie(pszChamp);
        return false;
    }

    // The empty name is tested first because bNomFichierValide would let it through. Without a
    // data description the test for a name in use is skipped.
    bool bFichierValide()
    {
        const CXYString sNom = sLitValeurChamp(u"sNomFic");
        IAnalyseGenerique* pclAnalyse = m_clDoc.pGetDescriptionDonnees();
        if (sNom.bEstVide()) return bRefuse(u"sNomFic", MSG_SANSNOM);
        if (pclAnalyse && pclAnalyse->bFichierExiste(sNomRubriqueValide(sNom))) return bRefuse(u"sNomFic", MSG_NOMPRIS);
        return bNomFichierValide(sNom) || bRefuse(u"sNomFic", MSG_NOMINVALIDE);
    }

    void LitFichier()
    {
        // Cleaned in the same way as for the test in bFichierValide, so the name that was looked
        // up is the one that gets created.
        m_stFichier.sNom = sNomRubriqueValide(sLitValeurChamp(u"sNomFic"));
        m_stFichier.sLibelle = sLitValeurChamp(u"sLibFic");
        m_stFichier.sEnregistrement = sLitValeurChamp(u"sDescEnreg");
        m_stFichier.bIdentifiantAuto = nLitValeurChamp(OPTIONS[0]) != 0;
        m_stFichier.bPlusDe2Go = nLitValeurChamp(OPTIONS[1]) != 0;
        m_stFichier.bReplique = nLitValeurChamp(OPTIONS[2]) != 0;
    }

    // ---- Page of the items: row i + 1 is that of record i -----------------------------------------------------------

    void Utilise(bool bUtilise)
    {
        for (int i = 1; i <= nTableNombre(CHAMPS); ++i) EcritValeurChampIndEntier(COL_UTILISER, i, bUtilise);
    }
    void OnTous() { Utilise(true); }
    void OnAucun() { Utilise(false); }

    void OnChangeNom()
    {
        // Goes through all rows, as the action doesn't say which one changed. An emptied name
        // returns to the one derived from the control, and a name that is valid as typed isn't
        // written again.
        for (int i = 1; const stRUBRIQUEGENEREE& st : m_tabRubriques) {
            const CXYString sSaisi = sLitValeurChampInd(COL_NOM, i);
            const CXYString sNom = sSaisi.bEstVide() ? sNomRubriqueChamp(*st.pChamp) : sNomRubriqueValide(sSaisi);
            if (!(sNom == sSaisi)) EcritValeurChampInd(COL_NOM, i, sNom);
            ++i;
        }
    }

    // Just the ticked rows count: if rows 1 and 3 are ticked and rows 1, 2 and 3 have the same
    // name, row 3 is reported. No ticked row at all is refused, too.
    bool bRubriquesValides()
    {
        std::vector<CXYString> tabNoms;
        for (int i = 1; i <= nTableNombre(CHAMPS); ++i) {
            if (!nLitValeurChampInd(COL_UTILISER, i)) continue;
            const CXYString sNom = sLitValeurChampInd(COL_NOM, i);
            if (std::ranges::any_of(tabNoms, [&](const CXYString& s) { return bMemeNom(s, sNom); })) {
                nMessageHote(pHandleFenetre(), MSG_DOUBLE, MB_OK | MB_ICONSTOP, sNom);
                nTableSelectionne(CHAMPS, i);
                return false;
            }
            tabNoms.push_back(sNom);
        }
        return !tabNoms.empty() || bRefuse(CHAMPS, MSG_AUCUN);
    }

    // Takes the table into the records and makes the list of kept controls anew. nIndice counts
    // the kept ones: ticks of 1, 0, 1 give 0, -1, 1.
    void LitTableChamps()
    {
        // Read before the list is emptied. The choice is found again by name, since its position
        // moves when rows above it are ticked or not; if it is gone, the first entry is taken.
        const CXYString sChoisi = sListeValeurSelectionnee(RUBRIQUE);
        nListeVide(RUBRIQUE);
        int nRang = 0;
        for (int i = 1; stRUBRIQUEGENEREE & st : m_tabRubriques) {
            const bool bUtilise = nLitValeurChampInd(COL_UTILISER, i) != 0;
            st.nIndice = bUtilise ? nRang++ : -1;
            st.szNom = sLitValeurChampInd(COL_NOM, i);
            st.szLibelle = sLitValeurChampInd(COL_LIBELLE, i++);
            // The list has the names of the controls, not of the items: AfficheRubrique finds the
            // record by them, and they don't change when the user renames an item.
            if (bUtilise) nListeAjoute(RUBRIQUE, st.pChamp->sGetNom());
        }
        nListeSelectionne(RUBRIQUE, std::max(nListeCherche(RUBRIQUE, sChoisi), 1));
        AfficheRubrique();
    }

    // ---- Page of one item -------------------------------------------------------------------------------------------

    void OnDetail() // of the row in front
    {
        if (!bPlanValide(PAGE_RUBRIQUES)) return;
        // Read before the page changes.
        const int nLigne = nTableSelection(CHAMPS, 1);
        EmpileHistorique(m_nPlan);
        AllerAuPlan(PAGE_DETAIL);
        // This entry fills the list through LitTableChamps; the search below needs it. A row that
        // isn't ticked isn't in the list, and the page then stays on the item chosen there.
        ApresEntreePlan(PAGE_DETAIL, true);
        if (nLigne < 1 || nLigne > std::ssize(m_tabRubriques)) return;
        const int nRubrique = nListeCherche(RUBRIQUE, m_tabRubriques[nLigne - 1].pChamp->sGetNom());
        if (nRubrique < 1) return;
        nListeSelectionne(RUBRIQUE, nRubrique);
        AfficheRubrique();
    }

    void OnRubrique()
    {
        // The list already has the new choice, but m_nRubriqueCourante still has the old one: the
        // fields must go into the old record before AfficheRubrique moves on.
        MemoriseRubrique();
        AfficheRubrique();
    }

    void AfficheRubrique()
    {
        const CXYString sChamp = sListeValeurSelectionnee(RUBRIQUE);
        const auto it = std::ranges::find_if(m_tabRubriques, [&](const stRUBRIQUEGENEREE& st) {
            return st.nIndice >= 0 && st.pChamp->sGetNom() == sChamp;
        });
        // With -1 there is no current item, and MemoriseRubrique then writes nothing.
        m_nRubriqueCourante = it == m_tabRubriques.end() ? -1 : static_cast<int>(it - m_tabRubriques.begin());
        if (m_nRubriqueCourante < 0) return;
        EcritValeurChamp(u"sNomRub", it->szNom);
        EcritValeurChamp(u"sLibRub", it->szLibelle);
        // The page shows a code as a number, and MemoriseRubrique stores the type that is shown.
        const int nType = it->nType == RUBRIQUE_CODE ? int{RUBRIQUE_NUMERIQUE} : it->nType;
        nListeSelectionne(TYPE, nListeCherche(TYPE, nType));
        // The type is selected above and the sub-type here before MajTaille, which reads both from
        // their lists.
        RemplitSousTypes(nType, it->nSousType);
        MajTaille(it->nTaille);
        MajCle(*it);
    }

    // The value of the chosen entry is the number of the type as text; without a number in it,
    // _wtoi gives 0, which is RUBRIQUE_AUCUNE.
    int nGetType() const { return _wtoi(sListeValeurSelectionnee(TYPE).sGetChaine()); }

    // Sub-type n is entry n of the list and element n - 1 of the span; 0 becomes the first.
    void RemplitSousTypes(int nType, int nSousType)
    {
        nListeVide(SOUSTYPE);
        for (const stSOUSTYPERUBRIQUE& st : tabGetSousTypes(nType)) AjouteElementListeRes(SOUSTYPE, st.nIdTexte);
        nListeSelectionne(SOUSTYPE, std::max(nSousType, 1));
    }

    void MajTaille(int nDefaut)
    {
        const auto tab = tabGetSousTypes(nGetType());
        const int nSousType = nListeSelectionN(SOUSTYPE, 1);
        // A sub-type outside the span counts as one without fixed size, so the field stays open
        // with nDefaut in it.
        const int nFixe = nSousType >= 1 && nSousType <= std::ssize(tab) ? tab[nSousType - 1].nTaille : 0;
        ActiveDesactiveChamp(TAILLE, nFixe == 0);
        EcritValeurChampEntier(TAILLE, nFixe ? nFixe : nDefaut);
    }

    // Drops the key from a record whose type can't have one. The field counts from 1: kind 0 is
    // shown as choice 1.
    void MajCle(stRUBRIQUEGENEREE& st)
    {
        if (!st.bPeutEtreCle()) st.nCle = CLE_AUCUNE;
        EcritValeurChampEntier(CLE, st.nCle + 1);
        ActiveDesactiveChamp(CLE, st.bPeutEtreCle());
    }

    void OnType()
    {
        RemplitSousTypes(nGetType(), 1);
        OnSousType();
    }

    // The size has to be in its field before MemoriseRubrique reads it, and the new type in the
    // record before MajCle asks whether it can be a key.
    void OnSousType()
    {
        MajTaille(TAILLE_DEFAUT);
        MemoriseRubrique();
        if (m_nRubriqueCourante >= 0) MajCle(m_tabRubriques[m_nRubriqueCourante]);
    }

    // The table of the items shows it, too.
    void MemoriseRubrique()
    {
        if (m_nRubriqueCourante < 0) return;
        stRUBRIQUEGENEREE& st = m_tabRubriques[m_nRubriqueCourante];
        const CXYString sNom = sLitValeurChamp(u"sNomRub");
        st.szNom = sNom.bEstVide() ? sNomRubriqueChamp(*st.pChamp) : sNomRubriqueValide(sNom);
        st.szLibelle = sLitValeurChamp(u"sLibRub");
        st.nType = nGetType();
        st.nSousType = nListeSelectionN(SOUSTYPE, 1);
        // The record holds a WORD: 70000 becomes 65535 and a negative size 0, instead of wrapping
        // around.
        st.nTaille = static_cast<WORD>(std::clamp(nLitValeurChamp(TAILLE), 0, 0xFFFF));
        st.nCle = std::max(nLitValeurChamp(CLE) - 1, 0);
        // LitTableChamps reads names and captions from the table into the records; without these
        // two lines it would bring the old ones back.
        EcritValeurChampInd(COL_NOM, m_nRubriqueCourante + 1, st.szNom);
        EcritValeurChampInd(COL_LIBELLE, m_nRubriqueCourante + 1, st.szLibelle);
    }

    // ---- Keys and summary -------------------------------------------------------------------------------------------

    static bool bCleProposee(const stRUBRIQUEGENEREE& st) { return st.nIndice >= 0 && st.bPeutEtreCle(); }

    void RemplitCles()
    {
        nTableVide(CLES);
        // The index counts the skipped records, too: if records 0 and 2 qualify, rows 1 and 2 hold
        // 0 and 2, where bPeutQuitterPlan finds them.
        for (int i = 0; const stRUBRIQUEGENEREE& st : m_tabRubriques) {
            if (bCleProposee(st)) {
                const int nLigne =
                    nTableAjouteLigne(CLES, std::array<CXYString, 2>{sChaineFormatee(u"%d", i), st.szNom});
                EcritValeurChampIndEntier(COL_CLE, nLigne, st.nCle + 1);
            }
            ++i;
        }
    }

    std::u16string sGetResume() const
    {
        constexpr const char16_t* FIN_LIGNE = u"\r\n";
        CTString sTexte;
        sTexte.FormateMessage(sTexteRessource(TEXTE_RESUME), m_stFichier.sNom, m_stFichier.sEnregistrement);
        std::u16string s = std::u16string(sTexte.pszGetChaine()) + FIN_LIGNE;
        const bool OPTIONS_FICHIER[] = {m_stFichier.bIdentifiantAuto, m_stFichier.bPlusDe2Go, m_stFichier.bReplique};
        for (std::size_t i = 0; i < std::size(OPTIONS_FICHIER); ++i)
            if (OPTIONS_FICHIER[i]) s += sTexteRessource(TEXTES_OPTIONS[i]).sGetChaine() + std::u16string(FIN_LIGNE);
        s += sTexteRessource(TEXTE_LISTE).sGetChaine() + std::u16string(FIN_LIGNE);
        for (const stRUBRIQUEGENEREE& st : m_tabRubriques) {
            if (st.nIndice < 0) continue;
            const CInfoType* pst = pGetInfoTypeRubrique(st.nTypeAnalyse());
            s += sChaineFormatee(u"- %s ( %s - %s )\r\n", st.szNom, sTexteRessource(pst ? pst->nIdNom : 0),
                                 sTexteRessource(TEXTE_NONCLE + st.nCle))
                     .sGetChaine();
        }
        return s;
    }

    // ---- Making it --------------------------------------------------------------------------------------------------

    bool bPeutTerminer() override
    {
        // A refused creation can be followed by another attempt, which would otherwise add the
        // items a second time.
        m_stFichier.tabRubriques.clear();
        for (const stRUBRIQUEGENEREE& st : m_tabRubriques) {
            if (st.nIndice < 0) continue;
            const stSOUSTYPERUBRIQUE* pst = st.pstSousType();
            m_stFichier.tabRubriques.push_back({st.szNom, st.szLibelle.bEstVide() ? st.szNom : st.szLibelle,
                                                st.nTypeAnalyse(), st.nTaille, st.nCle, pst ? pst->nGenreMemo : 0});
        }
        // Nothing in the window has changed up to here.
        if (!m_clAnalyse.bCreeFichier(m_stFichier)) return false;
        LieChamps();
        m_clAnalyse.MontreFichier(m_stFichier.sNom);
        return true;
    }

    // Each change goes through the document as a command, which is what lets LieChamps group them
    // for undoing.
    void Ecrit(CEBase& clElement, int nPropriete, const CAny& clValeur)
    {
        m_clDoc.bExecuteFoncUtil(pCreeModifPropChamp(clElement, nPropriete, clValeur, 0), nullptr);
    }

    // Undone in one step; the file stays.
    void LieChamps()
    {
        constexpr int SOURCE_FICHIER = 1;
        CTString sDescription;
        sDescription.FormateMessage(sTexteRessource(TEXTE_GROUPE), m_stFichier.sNom);
        const bool bGroupe =
            m_clDoc.clGetContremaitre().DebutModification(CXYString(sDescription.pszGetChaine())) == eEXECUTION::FAIT;
        for (const stRUBRIQUEGENEREE& st : m_tabRubriques) {
            if (st.nIndice < 0) continue;
            const CXYString sRubrique = sChaineFormatee(u"%s.%s", m_stFichier.sNom, st.szNom);
            CEBase* pclParent = st.pChamp->pGetParentBase();
            // A column needs its table to go through the file. The changes take effect at once, so
            // the next column of that table finds the name there and doesn't write it again.
            if (st.pChamp->pCastCEColonneDeTable() && pclParent &&
                !(pclParent->sLitProp(PROP_FICHIERPARCOURU) == m_stFichier.sNom)) {
                Ecrit(*pclParent, PROP_FICHIERPARCOURU, CAny(m_stFichier.sNom.sGetChaine()));
                Ecrit(*pclParent, PROP_ATTSOURCEREMPLISSAGE, CAny(SOURCE_FICHIER));
            }
            Ecrit(*st.pChamp, PROP_LIENOB, CAny(sRubrique.sGetChaine()));
            m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncSuitRubrique>(*st.pChamp), nullptr);
        }
        // Closed just when DebutModification did open the group.
        if (bGroupe) m_clDoc.clGetContremaitre().bFinModification();
    }

    CDocFenetre& m_clDoc;
    IAnalyseHote& m_clAnalyse;
    // Set in Prepare and not reordered after; m_nRubriqueCourante is an index into it.
    std::vector<stRUBRIQUEGENEREE> m_tabRubriques;
    IAnalyseHote::stFICHIER m_stFichier;
    int m_nRubriqueCourante = -1;
};
} // namespace

bool bPeutGenererDescriptionFichier(CDocFenetre& clDoc)
{
    auto* pclAnalyse = nAppelleApplicationHote<IAnalyseHote>(SERVICE_ANALYSE);
    return pclAnalyse && pclAnalyse->bPeutCreerFichier() && clDoc.bEstModifiable();
}

void GenereDescriptionFichier(CDocFenetre& clDoc)
{
    // Asked again here, which also makes sure that the service used below isn't null.
    if (!bPeutGenererDescriptionFichier(clDoc)) return;
    CFAssGenererFic(clDoc, *nAppelleApplicationHote<IAnalyseHote>(SERVICE_ANALYSE), hGetDernierePopupActive())
        .nOuvreModal();
}
