// The texts of a control in the languages of the project: missing ones, and those that can't be told from others.

#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/option_elements.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <unordered_map>

namespace {
// Hands fn the characters and language of each entry, empty ones included. The characters belong
// to the list, so fn must neither keep the pointer nor change the list. A return inside fn skips
// one text only, not the rest, which is why callers collect results in captured variables.
template <class F>
void PourTextes(const CTStringPL& clTextes, F&& fn)
{
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        fn(clTextes.clGetElement(i).m_clTexte.pszGetChaine(), clTextes.clGetElement(i).m_nLangue);
}

// Takes its argument by value because the lowering is done in place; the caller's text keeps its
// case for display.
std::u16string sSansCasse(std::u16string s)
{
    MinusculeChaine(s.data());
    return s;
}

// ---- Missing texts --------------------------------------------------------------------------------------------------

// Whether only some of an option's texts are there.
bool bRempliParEndroits(const CCompileChampFenBase& cl, const CEBase& clOption, int nPropriete)
{
    // One empty entry in a list that could be read is enough: "Yes" and "" give nVides = 1 and so
    // true. When the read fails the answer is false, and nothing is told.
    CTStringPL clTextes;
    if (!cl.bLitPropMultilangue(clOption, nPropriete, clTextes)) return false;
    int nVides = 0;
    PourTextes(clTextes, [&](const char16_t* psz, int) { nVides += !*psz; });
    return nVides > 0;
}

// Recognises a copied caption by the marker text at its start. The marker exists in two wordings,
// and both are tried on every language, since the wording need not be in the language of the text
// that has it.
bool bCopieDUneLangue(const CCompileChampFenBase& cl, const CEBase& clOption)
{
    CTStringPL clTextes;
    if (!cl.bLitPropMultilangue(clOption, PROP_LIBELLE, clTextes)) return false;
    bool bCopie = false;
    for (const bool bAnglais : {false, true}) {
        const CXYString sMarque = CEOptionSelecteurInterrupteurBase::sGetTexteOptionRecuperee(bAnglais);
        PourTextes(clTextes, [&](const char16_t* psz, int) {
            bCopie |= std::u16string_view(psz).starts_with(sMarque.sGetChaine());
        });
    }
    return bCopie;
}

// Tells each of the two errors at most once per control, however many options have it. Once a flag
// is set, the short circuit also spares the reads for the options that follow, while the other
// error is still looked for.
const CVerifChamp s_clOptions(enVERIFCHAMP::LibellesOptions, [](CCompileChampFenBase& cl) {
    if (cl.nGetType() != TYPE_INTERRUPTEUR && cl.nGetType() != TYPE_SELECTEUR) return;
    bool bCopie = false, bVide = false;
    for (int i = 0; const CEBase* pclOption = cl.clGetElement().pGetEnfantBase(i); ++i) {
        if (!bCopie && (bCopie = bCopieDUneLangue(cl, *pclOption))) cl.AjouteErreur(ERRIHM_OPTION_LIBELLECOPIE);
        // A caption and a secondary caption with gaps count as the same error. An option that
        // fails on the first is not read for the second.
        if (!bVide && (bVide = bRempliParEndroits(cl, *pclOption, PROP_LIBELLE) ||
                               bRempliParEndroits(cl, *pclOption, PROP_SOUSLIBELLE)))
            cl.AjouteErreur(ERRIHM_OPTION_LIBELLEVIDE);
    }
});

// A column's title matters only where it can be seen: the column is visible at first and the table
// has a header band with some width and height.
void VerifieTitreColonne(CCompileChampFenBase& cl)
{
    const CEBase& clColonne = cl.clGetElement();
    const CEColonneDeTable* pclColonne = clColonne.pCastCEColonneDeTable();
    const CEChampTableBase* pclTable = pclColonne ? pclColonne->pGetTable() : nullptr;
    RECT rc;
    // The order of these conditions matters: rc has no value until bGetRectZone has succeeded, so
    // its sides may be compared only after that call.
    if (pclTable && cl.bDansZoneFenetre() && clColonne.nLitProp(PROP_VISIBLEINITIAL) &&
        pclTable->bGetRectZone(ZONE_BANDEAU, -1, rc) && rc.bottom > rc.top && rc.right > rc.left)
        cl.VerifieTexteNonVide(PROP_TITRE, ERRIHM_TITRECOLONNE_VIDE);
}

// The menu by which people show and hide a widget needs its caption.
void VerifieLibelleWidget(CCompileChampFenBase& cl)
{
    CTStringPL clTextes;
    cl.clGetElement().LitPropTousAgencementsTexte(PROP_LIBELLE, clTextes);
    // Filtered before the loop, so that a gap in a language which the filter takes out is not
    // told.
    cl.clGetCompileIHM().clGetLangues().FiltreListe(clTextes);
    // Stops at the first empty text, so a widget gets one error, which names that language.
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        if (const CTStringML& clTexte = clTextes.clGetElement(i); clTexte.m_clTexte.bEstVide())
            return cl.AjouteErreur(ERRIHM_WIDGET_LIBELLEVIDE, clTexte.m_nLangue);
}

// Picks the property in which each type shows its text, and the error that fits. Types without a
// case of their own go through the default branch, where the caption must lie in the window's zone
// and not be hidden.
const CVerifChamp s_clLibelleVide(enVERIFCHAMP::LibelleVide, [](CCompileChampFenBase& cl) {
    const CEBase& clElement = cl.clGetElement();
    const int nType = cl.nGetType();
    switch (nType) {
    // Options are judged by s_clOptions, together with their siblings; checking them here too
    // would tell the same gap twice.
    case TYPE_OPTIONINTERRUPTEUR:
    case TYPE_OPTIONSELECTEUR:
        return;
    case TYPE_FENETRE:
        // A window without a title bar has nowhere to show its title.
        if (clElement.nLitProp(PROP_ATTBARREDETITRE))
            cl.VerifieTexteNonVide(PROP_TITRE, ERRIHM_TITREFENETRE_VIDELANGUE);
        return;
    case TYPE_COLONNE:
        return VerifieTitreColonne(cl);
    case TYPE_WIDGET:
        return VerifieLibelleWidget(cl);
    default:
        if (!cl.bDansZoneFenetre() || bLibelleCache(clElement)) return;
        if (nType == TYPE_LIBELLE && clElement.nLitProp(PROP_RICHEDIT)) return;
        // Only the error differs for these two types; the property that is read is the same.
        const bool bVolet = nType == TYPE_VOLET || nType == TYPE_VOLETBOITEAOUTILS;
        cl.VerifieTexteNonVide(PROP_LIBELLE, bVolet ? ERRIHM_TITREVOLET_VIDE : ERRIHM_LIBELLE_VIDE);
    }
});

// Asked of every type of element, with no test here of the zone or of a hidden caption: a tooltip,
// message or image can count even where the caption is not shown.
const CVerifChamp s_clTextesVides(enVERIFCHAMP::TextesVides, [](CCompileChampFenBase& cl) {
    cl.VerifieTexteNonVide(PROP_BULLE, ERRIHM_BULLE_VIDE);
    cl.VerifieTexteNonVide(PROP_MESSAGE, ERRIHM_MESSAGE_VIDE);
    cl.VerifieTexteNonVide(PROP_IMAGE, ERRIHM_IMAGE_VIDE);
    cl.VerifieTexteNonVide(PROP_IMAGEFOND, ERRIHM_IMAGEFOND_VIDE);
});

// Tells a window that has no title at all. A title that is missing in some languages only is left
// to s_clLibelleVide, which has its own error for it.
const CVerifChamp s_clTitreFenetre(enVERIFCHAMP::TitreFenetreVide, [](CCompileChampFenBase& cl) {
    constexpr int OBJET_FENETRE = 2, CADRE_SIMPLE = 1, CADRE_AUCUN = 2;
    if (!cl.bEstFenetre() || cl.clGetObjet().nGetType() != OBJET_FENETRE) return;
    // Windows that replace the system's own dialogs get their titles when they open.
    for (const char16_t* pszModele : {u"KorvexMessageBox", u"KorvexDialogBox"})
        if (pChercheChaineSansCasse(cl.clGetObjet().sGetNom(), pszModele)) return;
    const CEBase& clFenetre = cl.clGetElement();
    bool bTrouve = false;
    // A result of 0 can also mean that the property is not there. Only a 0 that was really found
    // means that the title bar is off; a window without the property goes on to the next tests.
    if (!clFenetre.nLitProp(PROP_ATTBARREDETITRE, &bTrouve) && bTrouve) return;
    if (clFenetre.nLitProp(PROP_ATTDETOURE)) return;
    const int nCadre = clFenetre.nLitProp(PROP_ATTTYPECADRE);
    // These two frames excuse a missing title on the desktop only; on mobile the frame type is not
    // considered.
    if (!cl.bEstMobile() && (nCadre == CADRE_SIMPLE || nCadre == CADRE_AUCUN)) return;
    CTStringPL clTextes;
    if (!clFenetre.LitPropTousAgencementsTexte(PROP_TITRE, clTextes)) return;
    // A list without any text goes straight to the error. Otherwise only the languages that pass
    // the filter count: if none remains, nothing is told, and one that is filled is enough to
    // pass. With "Orders" and "" the check ends here; with a text only in a language that is
    // filtered out and "" in one that is kept, the error is told.
    if (!clTextes.bEstVide()) {
        cl.clGetCompileIHM().clGetLangues().FiltreListe(clTextes);
        if (!clTextes.nGetNb() || !clTextes.bEstVide()) return;
    }
    cl.AjouteErreur(ERRIHM_TITREFENETRE_VIDE);
});

// Lists and combos with a fill source are left out, as the content typed in the editor is not what
// they are filled from.
const CVerifChamp s_clContenu(enVERIFCHAMP::ContenuInitial, [](CCompileChampFenBase& cl) {
    const CEBase& clElement = cl.clGetElement();
    if ((cl.nGetType() != TYPE_LISTE && cl.nGetType() != TYPE_COMBO) || clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE))
        return;
    CTStringPL clTextes;
    if (!cl.bLitPropMultilangue(clElement, PROP_CONTENUINITIAL, clTextes)) return;
    PourTextes(clTextes, [&](const char16_t* psz, int nLangue) {
        // Options are separated by line feeds, so one at the end opens another option with nothing
        // in it: "Red\nBlue\n" has "Red", "Blue" and an empty third. An entirely empty content
        // passes.
        if (std::u16string_view(psz).ends_with(u'\n')) cl.AjouteErreur(ERRIHM_CONTENU_OPTIONVIDE, nLangue);
    });
});

// ---- Texts that still are what a new control had --------------------------------------------------------------------

void VerifieTraduction(CCompileChampFenBase& cl, const CCompileChamp::stPropTraductionPartielle& st,
                       const CTStringPL& clTextes, int nPrincipale)
{
    // In these languages, a TYPE_LIBELLE that still reads "Caption" counts as untouched too,
    // beside the default text from the resources.
    constexpr int LANGUES_CAPTION[] = {2, 4};
    const CTStringPL clDefauts = CTStringPL::CTStringPLRessource(st.nTexteDefaut);
    bool bTraduit = false;
    std::vector<int> tabNonTraduites;
    // Sorts the texts into untouched ones and really changed ones, and errors follow only if there
    // are both. Say the defaults are "Bouton" in language 1, the main one, and "Button" in
    // language 2. With "Valider" and "&Button", the first sets bTraduit, the second is listed, and
    // language 2 gets the error. With "Bouton" and "Button" nobody has typed anything yet, and
    // nothing is told.
    PourTextes(clTextes, [&](const char16_t* psz, int nLangue) {
        CXYString sTexte(psz);
        // Call letter marks go first, so that adding one to a default text does not make it look
        // translated.
        sTexte.Remplace(u"&", u"");
        // Empty texts say nothing about translation; other checks tell them.
        if (sTexte.bEstVide()) return;
        const auto bEgal = [&](const char16_t* pszDefaut) { return nCompareChaineSansCasse(sTexte, pszDefaut) == 0; };
        const bool bDefaut =
            (clDefauts.nChercheLangueRepli(nLangue) >= 0 && bEgal(clDefauts.sGetTexteLangueRepli(nLangue))) ||
            (cl.nGetType() == TYPE_LIBELLE && std::ranges::count(LANGUES_CAPTION, nLangue) && bEgal(u"Caption"));
        bool bCopie = false; // a language that joined later shows what the first one had
        PourTextes(clDefauts, [&](const char16_t* pszDefaut, int) { bCopie |= bEgal(pszDefaut); });
        // The main language may rightly keep the default, so it is never listed. It can still set
        // bTraduit below.
        if (bDefaut && nLangue != nPrincipale) tabNonTraduites.push_back(nLangue);
        // A default text of another language proves no work either, so it neither sets the flag
        // nor is listed.
        bTraduit |= !bDefaut && !bCopie;
    });
    // Must wait for the end of the walk: a changed text may come after the untouched ones.
    if (!bTraduit) return;
    for (const int nLangue : tabNonTraduites) cl.AjouteErreur(st.nCode, nLangue);
}

const CVerifChamp s_clTraduction(enVERIFCHAMP::TraductionPartielle, [](CCompileChampFenBase& cl) {
    IProjetHote* pclProjet = cl.pGetProjet();
    const std::vector<int> tabLangues = pclProjet ? pclProjet->tabGetLangues() : std::vector<int>();
    // With one language there is nothing to compare. Without a project the languages are unknown,
    // and the check goes on with the texts that the control has.
    if (pclProjet && tabLangues.size() <= 1) return;
    for (const auto& st : cl.RemplitTraductionPartielle()) {
        CTStringPL clTextes;
        if (!cl.bLitPropMultilangue(cl.clGetElement(), st.nPropriete, clTextes) || clTextes.nGetNb() < 2) return;
        VerifieTraduction(cl, st, clTextes, tabLangues.empty() ? 0 : tabLangues.front()); // which the others come from
    }
});

// ---- Texts that can't be told from others ---------------------------------------------------------------------------

bool bLettreOuChiffre(char16_t c)
{
    // The identifier test alone is too wide, because marks such as '_' may be part of a name
    // without being letters. Digits are accepted before it.
    return bEstChiffre(c) ||
           (bEstCaractereIdentifiant(c) && std::u16string_view(u"!#$@?_").find(c) == std::u16string_view::npos);
}

// "&&" stands for the character.
bool bDeuxRaccourcis(std::u16string_view s)
{
    // The character after each '&' is consumed with it, so the second half of "&&" can't start a
    // mark of its own. "&Open && &Save" counts O, nothing for the pair, then S: 2, hence true. The
    // bound i + 1 < size() keeps s[++i] inside the text, ignores a '&' at the very end, and holds
    // for an empty text.
    int n = 0;
    for (std::size_t i = 0; i + 1 < s.size(); ++i)
        if (s[i] == u'&') n += bLettreOuChiffre(s[++i]);
    return n > 1;
}

const CVerifChamp s_clPlusieursEt(enVERIFCHAMP::PlusieursEt, [](CCompileChampFenBase& cl) {
    CTStringPL clTextes;
    // Only a letter that is derived from the caption can be unclear because of several marks. The
    // mode is in the low word, so the high word must be cut off before comparing.
    if (LOWORD(cl.clGetElement().nLitProp(PROP_ATTLETTREAPPEL)) != CHashTableKeyInt64ValuePtr::LETTRE_AUTO ||
        !cl.bLitPropMultilangue(cl.clGetElement(), PROP_LIBELLE, clTextes))
        return;
    bool bPlusieurs = false;
    // Gathered over all languages first, so that the control gets a single error.
    PourTextes(clTextes, [&](const char16_t* psz, int) { bPlusieurs |= bDeuxRaccourcis(psz); });
    if (bPlusieurs) cl.AjouteErreur(ERRIHM_PLUSIEURS_ET);
});

// Without the marks of call letters.
void RetireRaccourcis(CTStringPL& clTextes)
{
    // Drops each single '&' but keeps "&&" as the two characters it is: "&Save && E&xit" becomes
    // "Save && Exit". The ++n skips the second half of a pair, which would otherwise be taken for
    // a mark.
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        std::u16string s;
        const std::u16string_view sTexte(clTextes.clGetElement(i).m_clTexte.pszGetChaine());
        for (std::size_t n = 0; n < sTexte.size(); ++n) {
            if (sTexte[n] != u'&')
                s += sTexte[n];
            else if (n + 1 < sTexte.size() && sTexte[n + 1] == u'&')
                s += u"&&", ++n;
        }
        // Written back only once the new text is complete, because sTexte looks into the list that
        // this call changes.
        clTextes.ModifieTexteLangue(s.c_str(), clTextes.clGetElement(i).m_nLangue);
    }
}

// What people see of an element beside its tooltip: the property that it was taken from, -1 without.
int nGetTexteComparable(const CEnsembleLanguesCompil& clLangues, const CEBase& clElement, CTStringPL& clBulles,
                        CTStringPL& clTextes)
{
    // True only if something is left to read after the filter by language. The list may have been
    // filled even when the answer is false.
    const auto bLit = [&](const CEBase& cl, int nPropriete, CTStringPL& clListe) {
        return cl.LitPropTousAgencementsTexte(nPropriete, clListe) && clLangues.bFiltreEtNonVide(clListe);
    };
    const int nType = clElement.nGetTypeElement();
    // An element without a tooltip takes no part in the comparison, whatever else it shows.
    if (nType == TYPE_OPTIONMENU || !bLit(clElement, PROP_BULLE, clBulles)) return -1;
    bool bLibelle = !bLibelleCache(clElement) && bLit(clElement, PROP_LIBELLE, clTextes);
    // A button that shows no caption is known by its image. This returns before the marks are
    // removed, so a '&' in the image's name stays.
    if (!bLibelle && nType == TYPE_BOUTON && bLit(clElement, PROP_IMAGE, clTextes)) return PROP_IMAGE;
    // A switch with one option looks like that option, so the option's caption stands in for its
    // own. If the option has a tooltip itself, people see that one there, and the switch is left
    // out.
    if (!bLibelle && nType == TYPE_INTERRUPTEUR && clElement.nGetNbEnfants() == 1) {
        const CEBase& clOption = *clElement.pGetEnfantBase(0);
        CTStringPL clBullesOption;
        bLibelle = !bLit(clOption, PROP_BULLE, clBullesOption) && bLit(clOption, PROP_LIBELLE, clTextes);
    }
    if (!bLibelle) return -1;
    RetireRaccourcis(clTextes);
    return PROP_LIBELLE;
}

// The elements of the window that have tooltips, by those.
struct CBulles
{
    // nSource keeps the property that the texts came from, so that a caption is never compared
    // with the name of an image.
    struct stELEMENT
    {
        CTStringPL clBulles, clTextes;
        int nSource;
        std::vector<int> tabPlans;
    };
    std::unordered_map<int, stELEMENT> m_tabElements; // by their indices in the window
    // Each list of indices is in rising order, because the constructor walks the window in that
    // order. The binary search in s_clBulles depends on it.
    std::unordered_map<std::u16string, std::vector<int>> m_tabParBulle;

    // The language is part of the key, so equal tooltips in two languages don't meet. "Save" in
    // language 3 gives "save", a line feed and the character 4. Whoever fills or searches the
    // table must build the key here.
    static std::u16string sCle(const char16_t* pszBulle, int nLangue)
    {
        return sSansCasse(pszBulle) + u'\n' + static_cast<char16_t>(nLangue + 1);
    }
    explicit CBulles(CCompileIHMFen& clFenetre)
    {
        for (int i = 0; const CEBase* pcl = clFenetre.clGetObjet().pGetElement(i); ++i) {
            stELEMENT st;
            st.nSource = nGetTexteComparable(clFenetre.clGetLangues(), *pcl, st.clBulles, st.clTextes);
            // Left out before anything is recorded, so that each index in m_tabParBulle also has
            // its entry in m_tabElements. The lookups with at() rely on that.
            if (st.nSource < 0 || !clFenetre.bDansZoneFenetre(*pcl)) continue;
            st.tabPlans = tabLitPlans(pcl->LitPropValeur(PROP_PLAN));
            PourTextes(st.clBulles, [&](const char16_t* psz, int nLangue) {
                if (*psz) m_tabParBulle[sCle(psz, nLangue)].push_back(i);
            });
            // The element is moved only now, since the walk above still reads its tooltips.
            m_tabElements.emplace(i, std::move(st));
        }
    }
};

// Tells elements that share a tooltip although they show different things. Equal tooltips are fine
// when the texts are equal too, as with two "Save" buttons, or when the elements have no plane in
// common.
const CVerifChamp s_clBulles(enVERIFCHAMP::BullesIdentiques, [](CCompileChampFenBase& cl) {
    if (cl.bEstFenetre()) return;
    // The table is built for the whole window when the first element asks for it, and the others
    // of the same compilation reuse it.
    const CBulles& clBulles = cl.clGetCompileIHM().clGetMemo<CBulles>();
    const auto it = clBulles.m_tabElements.find(cl.nGetIndiceElement());
    if (it == clBulles.m_tabElements.end()) return;
    const CBulles::stELEMENT& st = it->second;
    PourTextes(st.clBulles, [&](const char16_t* psz, int nLangue) {
        const std::u16string sTexte = sSansCasse(st.clTextes.sGetTexteLangue(nLangue));
        // Has to come before at(): empty tooltips were never put in the table, and at() throws for
        // a key that is missing.
        if (!*psz || sTexte.empty()) return;
        const std::vector<int>& tabMemes = clBulles.m_tabParBulle.at(CBulles::sCle(psz, nLangue));
        // Starts after the element's own index, so each pair is told once, by its earlier member.
        // If 3, 7 and 9 share a tooltip, 3 is compared with 7 and 9, 7 with 9, and 9 with none.
        for (auto itAutre = std::ranges::upper_bound(tabMemes, it->first); itAutre != tabMemes.end(); ++itAutre) {
            const CBulles::stELEMENT& stAutre = clBulles.m_tabElements.at(*itAutre);
            const CEBase& clAutre = *cl.clGetObjet().pGetElement(*itAutre);
            const std::u16string sAutre = sSansCasse(stAutre.clTextes.sGetTexteLangue(nLangue));
            if (clAutre.nGetTypeElement() == cl.nGetType() && stAutre.nSource == st.nSource && !sAutre.empty() &&
                sAutre != sTexte && bPlansCommuns(st.tabPlans, stAutre.tabPlans))
                cl.AjouteErreurElement(&clAutre, ERRIHM_BULLE_DOUBLE, nLangue);
        }
    });
});
} // namespace
