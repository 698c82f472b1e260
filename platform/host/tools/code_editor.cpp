/*
 * Lets the user edit the events of an element, or one procedure, as a single text with a title
 * line before each code. EditeCode lists the events, joins them into the text and, once it is
 * edited, cuts it at the titles and stores the codes that differ. The same list serves both ways,
 * so the place in it ties each piece to its event. Inside, lines end in a bare line feed; carriage
 * returns are put back for the text window and for stored code.
 */
#include "platform/host/tools/code_editor.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/base/code_events.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/host/shell/text_question.h"
#include "platform/host/tools/code_change.h"
#include "platform/host/tools/tool_texts.h"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

namespace {
// In the order in which they come while a window runs.
constexpr int DE_FENETRE[] = {0, EVENEMENT_INITIALISATION, 2},
              DE_CHAMP[] = {EVENEMENT_INITIALISATION, 15, 17, 16, EVENEMENT_CLIC};

// The title is also the mark by which the edited text is cut up again, and sCode stays as it was
// on opening, to tell what changed.
struct stEVENEMENT
{
    int nEvenement;
    std::u16string sTitre; // the line before its code
    std::u16string sCode;
};

// A procedure has its code, and no events.
bool bEstProcedure(const CXYString& sPartie)
{
    return std::u16string_view(sPartie.sGetChaine()).find(u".PROCEDURE.") != std::u16string_view::npos;
}

std::u16string sTitre(int nEvenement, const CXYString& sPartie)
{
    std::u16string sNom = sPartie.sGetChaine();
    // Only the last part of the name is kept: WIN.BTN gives BTN, and a name without a dot stays
    // whole.
    if (const std::size_t nPoint = sNom.rfind(u'.'); nPoint != sNom.npos) sNom.erase(0, nPoint + 1);
    const auto* pclEvenements = nAppelleApplicationHote<CEvenementsCode>(SERVICE_CODE);
    if (!bEstProcedure(sPartie) && pclEvenements) sNom = pclEvenements->sGetTitreEvenement(0, 0, nEvenement, sNom);
    return u"// ---- " + sNom + u" ----";
}

// Each event comes once, in the order of its first mention. The one asked for goes ahead: with 16
// for a field, the list starts with 16, then initialisation, 15, 17 and the click.
std::vector<stEVENEMENT> tabGetEvenements(CCodeObjet& clCode, const CXYString& sPartie, int nPremier)
{
    std::vector<int> tab;
    const auto Ajoute = [&](int n) {
        if (!std::ranges::count(tab, n)) tab.push_back(n);
    };
    if (nPremier > 0) Ajoute(nPremier);
    if (bEstProcedure(sPartie))
        Ajoute(0);
    else if (nPremier != EVENEMENT_MENU) { // an option is only chosen
        // A name without a dot is the window itself, with a dot something in it.
        const bool bFenetre = std::u16string_view(sPartie.sGetChaine()).find(u'.') == std::u16string_view::npos;
        for (const int n : bFenetre ? std::span<const int>(DE_FENETRE) : std::span<const int>(DE_CHAMP)) Ajoute(n);
    }
    // Adds the events that have code or a model, or are offered, so code outside the usual lists
    // also shows up.
    for (const auto& [sNoeud, st] : clCode.tabExtrait(sPartie.sGetChaine(), false)) {
        for (const auto& [n, sCode] : st.tabCode) Ajoute(n);
        for (const auto& [n, sCode] : st.tabModele) Ajoute(n);
        for (const int n : st.tabOfferts) Ajoute(n);
    }
    std::vector<stEVENEMENT> tabEvenements;
    for (const int n : tab) {
        CXYString sCode;
        clCode.bGetCode(sPartie, n, sCode);
        tabEvenements.push_back({n, sTitre(n, sPartie), sCode.sGetChaine()});
    }
    return tabEvenements;
}

// Brings code to one form for comparing: "a\r\n\r\n" and "a" both give "a".
std::u16string sSansRetours(std::u16string s)
{
    std::erase(s, u'\r');
    while (s.ends_with(u'\n')) s.pop_back();
    return s;
}

// Expects text without carriage returns; one already there would be doubled.
std::u16string sAvecRetours(const std::u16string& s)
{
    std::u16string sTexte;
    for (const char16_t c : s) {
        if (c == u'\n') sTexte += u'\r';
        sTexte += c;
    }
    return sTexte;
}

// A title in which somebody typed by mistake is still one, and what was typed is the code behind it.
std::u16string sTitreEntier(std::span<const std::u16string_view> tabPerdus, std::u16string_view sLigne)
{
    std::u16string sEntier(sLigne);
    std::size_t nMeilleur = 0;
    for (const std::u16string_view sTitre : tabPerdus) {
        // Counts what line and title share at the start, then at the end of what remains, so no
        // character counts twice. For the title "// ---- OK ----" and the line "// ---- OxK ----"
        // that is 9 and 6, all 15 of the title, and the result is the title followed by x.
        const auto nDebut = static_cast<std::size_t>(std::ranges::mismatch(sLigne, sTitre).in1 - sLigne.begin());
        const std::u16string_view sReste = sLigne.substr(nDebut), sResteTitre = sTitre.substr(nDebut);
        const auto itFin =
            std::mismatch(sReste.rbegin(), sReste.rend(), sResteTitre.rbegin(), sResteTitre.rend()).first;
        const auto nFin = static_cast<std::size_t>(itFin - sReste.rbegin());
        // More than half of the title must match, and more than for any title before, so the first
        // wins a tie. A line that fits none comes back unchanged.
        if (nDebut + nFin <= std::max(nMeilleur, sTitre.size() / 2)) continue;
        nMeilleur = nDebut + nFin;
        sEntier = sTitre;
        sEntier += sReste.substr(0, sReste.size() - nFin);
    }
    return sEntier;
}

// What stands behind a title is that event's, also on its line, where one types by mistake; text whose title was taken
// away joins the one above.
std::vector<std::u16string> tabPartage(const std::vector<stEVENEMENT>& tab, const std::u16string& sTexte)
{
    std::vector<std::u16string> tabCodes(tab.size());
    std::vector<std::u16string_view> tabPerdus;
    // Only titles that stand nowhere intact may be restored; otherwise a line of code that
    // resembles a title still in place would be taken for it.
    for (const stEVENEMENT& st : tab)
        if (sTexte.find(st.sTitre) == sTexte.npos) tabPerdus.push_back(st.sTitre);
    std::size_t nCourant = 0;
    // The bound includes the size, so the line behind the last line feed is handled as well, even
    // when empty.
    for (std::size_t nDebut = 0; nDebut <= sTexte.size();) {
        const std::size_t nFin = std::min(sTexte.find(u'\n', nDebut), sTexte.size());
        std::u16string_view sLigne = std::u16string_view(sTexte).substr(nDebut, nFin - nDebut);
        const auto nPlace = [&](const stEVENEMENT& st) { return sLigne.find(st.sTitre); };
        // Declared outside the condition because sLigne may become a view of it and is read until
        // the end of the pass.
        std::u16string sEntier;
        if (std::ranges::all_of(tab, [&](const stEVENEMENT& st) { return nPlace(st) == sLigne.npos; }))
            sLigne = sEntier = sTitreEntier(tabPerdus, sLigne);
        bool bTitre = false;
        const auto Ajoute = [&](std::u16string_view s) {
            // An empty rest beside a title is no line of code; elsewhere an empty line belongs to
            // the code and is kept.
            if (!s.empty() || !bTitre) tabCodes[nCourant].append(s) += u'\n';
        };
        // Takes the leftmost title each time. A missing one has the position npos, the largest
        // value, so the loop ends when none is left. In "a// ---- OK ----b" the a goes to the
        // event before and the b to OK, which is why nCourant changes only after the text in front
        // is added.
        for (auto it = std::ranges::min_element(tab, {}, nPlace); nPlace(*it) != sLigne.npos;
             it = std::ranges::min_element(tab, {}, nPlace))
        {
            bTitre = true;
            Ajoute(sLigne.substr(0, nPlace(*it)));
            sLigne.remove_prefix(nPlace(*it) + it->sTitre.size());
            nCourant = static_cast<std::size_t>(it - tab.begin());
        }
        Ajoute(sLigne);
        nDebut = nFin + 1;
    }
    return tabCodes;
}

bool bGardeCode(CCodeObjet& clCode, const CXYString& sPartie, const std::vector<stEVENEMENT>& tab,
                const std::u16string& sSaisi)
{
    const std::vector<std::u16string> tabCodes = tabPartage(tab, sSansRetours(sSaisi));
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const std::u16string sCode = sSansRetours(tabCodes[i]);
        // The blank lines that EditeCode puts between the codes are stripped on both sides, so
        // untouched code makes no command.
        if (sCode == sSansRetours(tab[i].sCode)) continue;
        const bool bVide = sCode.find_first_not_of(u" \t\n") == sCode.npos;
        // Code of nothing but blanks is removed, not stored. Each event is a change of its own, so
        // those made before a failure stay.
        if (!bChangeCode(clCode, sPartie, tab[i].nEvenement,
                         bVide ? std::nullopt : std::optional<CXYString>(sAvecRetours(sCode).c_str())))
            return false;
    }
    return true;
}

void EditeCode(CCodeObjet& clCode, const CXYString& sPartie, int nEvenement)
{
    const std::vector<stEVENEMENT> tab = tabGetEvenements(clCode, sPartie, nEvenement);
    std::u16string sTexte;
    for (const stEVENEMENT& st : tab) {
        const std::u16string sCode = sSansRetours(st.sCode);
        // A blank line closes each block; for empty code it is the line below the title, where one
        // can type.
        sTexte += st.sTitre + u"\r\n" + sAvecRetours(sCode) + (sCode.empty() ? u"\r\n" : u"\r\n\r\n");
    }
    const std::u16string sTitreFenetre = sTexteHote(TEXTEOUTILS_CODE, sPartie.sGetChaine());
    // Only an open document can forbid changes; the text is then shown without a way to store it.
    if (CDocumentObjetKX* pclDoc = pGetDocumentDuCode(clCode); pclDoc && !pclDoc->bEstModifiable())
        return MontreTexte(sTitreFenetre, sTexte);
    const std::size_t nPremierCode = tab.front().sTitre.size() + 1;
    // The callback reads sTexte by reference, so it cuts up the text as it stands when called, not
    // as it was laid out.
    bSaisitTexte(
        sTitreFenetre, sTexte, [&] { return bGardeCode(clCode, sPartie, tab, sTexte); },
        static_cast<int>(nPremierCode));
}

class CEditeurCodeHote final : public IObjetHote, public IEditeurCodeHote
{
public:
    void OuvreCode(const STInfoExplorateur& stElement, const CXYString& sPartie, int nEvenement) override
    {
        auto* pclService = nAppelleApplicationHote<IServiceCodeHote>(SERVICE_CODE);
        // Held here until EditeCode returns, as that works on a plain reference. Without the
        // service, or with a code object of another class, nothing opens.
        const CTReference<ICodeObjet> clCode = pclService ? pclService->pCreeCodeObjet(stElement) : nullptr;
        if (auto* pcl = dynamic_cast<CCodeObjet*>(clCode.pclGet())) EditeCode(*pcl, sPartie, nEvenement);
    }
};
} // namespace

IObjetHote& clGetServiceEditeurCode()
{
    // Made on the first call and kept until the program ends; callers don't own it.
    static CEditeurCodeHote s_cl;
    return s_cl;
}
