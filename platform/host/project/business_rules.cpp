/*
 * Keeps the rules of window controls in a tab-separated file in the project's folder, each row
 * holding a control's whole name (window, dot, control) and the rule's text. No rule is cached:
 * queries and edits read the file again through tabLitRegles. An edit keeps the list as first read
 * beside a changed copy, and bEcritRegles carries the change between the two into the file.
 * CModele shows the rules to other components, and its subscribers are notified once an edit is
 * written. The free functions that rename or move a window's rules notify no one.
 */
#include "platform/host/project/business_rules.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/small_services.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/project/element_move.h"
#include "platform/host/project/project.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/shell/text_question.h"
#include "platform/host/tools/code_change.h"
#include "platform/language/runtime/executor.h"

#include <algorithm>
#include <functional>

namespace {
constexpr char16_t TABLE_REGLES[] = u"\\regles.tsv";

bool bEgales(std::u16string_view sA, std::u16string_view sB)
{
    return CXYString(std::u16string(sA).c_str()).bEgalSouple(CXYString(std::u16string(sB).c_str()));
}

// Rows that lack a name or a rule are dropped, so callers may use st[0] and st[1] without
// checking. An empty folder gives an empty list.
std::vector<CLigneTableau> tabLitRegles(const std::u16string& sDossier)
{
    std::vector<CLigneTableau> tab;
    if (!sDossier.empty()) bLitTableau((sDossier + TABLE_REGLES).c_str(), tab);
    std::erase_if(tab, [](const CLigneTableau& st) { return st.size() < 2 || st[0].empty() || st[1].empty(); });
    return tab;
}

// The dot takes part in the comparison, so the window FEN_A gets FEN_A.CHAMP but not FEN_AB.CHAMP.
bool bDeFenetre(const CLigneTableau& st, const std::u16string& sFenetre)
{
    return bEgales(std::u16string_view(st[0]).substr(0, sFenetre.size() + 1), sFenetre + u".");
}

// What others did to other rules meanwhile stays.
bool bEcritRegles(const std::u16string& sDossier, const std::vector<CLigneTableau>& tabAvant,
                  const std::vector<CLigneTableau>& tabApres)
{
    _CXErrorModule355 clErreur;
    // Rows are matched by control name, so tabAvant must be the list read before the edit began,
    // not one read again just before writing.
    const auto sCle = [](const CLigneTableau& st) { return st[0]; };
    if (bReporteTableau((sDossier + TABLE_REGLES).c_str(), tabAvant, tabApres, sCle, &clErreur)) return true;
    // The failure is shown here, so callers only have to stop.
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    return false;
}

// A tab or line feed within a rule would split its row in the file, so each becomes a space, while
// carriage returns are removed: "a\r\nb" becomes "a b".
std::u16string sSurUneLigne(std::u16string s)
{
    std::ranges::replace_if(
        s, [](char16_t c) { return c == u'\t' || c == u'\n'; }, u' ');
    std::erase(s, u'\r');
    return s;
}

// Answers the first line that is no rule; empty when all are.
std::u16string sAnalyseRegles(const std::u16string& sTexte, std::vector<CLigneTableau>& tab)
{
    tab.clear();
    for (std::size_t nDebut = 0; nDebut < sTexte.size();) {
        // The last line may lack a line feed: the end of the text then stands in for it, and the
        // next start falls past the end, which stops the loop.
        const std::size_t nFin = std::min(sTexte.find(u'\n', nDebut), sTexte.size());
        const std::u16string sLigne = sSurUneLigne(sTexte.substr(nDebut, nFin - nDebut));
        nDebut = nFin + 1;
        if (sLigne.find_first_not_of(u' ') == sLigne.npos) continue;
        // Only the first colon separates, so a rule may hold others. In "FEN_A.CHAMP : requis" it
        // is at 12, which leaves FEN_A.CHAMP and requis once trimmed. Without a colon the last
        // character stands in for it, the rule comes out empty and the line is refused below.
        const std::size_t nDeuxPoints = std::min(sLigne.find(u':'), sLigne.size() - 1);
        CXYString sChamp(sLigne.substr(0, nDeuxPoints).c_str()), sRegle(sLigne.substr(nDeuxPoints + 1).c_str());
        sChamp.SupprimeEspaces();
        sRegle.SupprimeEspaces();
        if (sRegle.bEstVide() || sChamp.nCherche(u".") <= 0) return sLigne;
        tab.push_back({sChamp.sGetChaine(), sRegle.sGetChaine()});
    }
    return {};
}

// Gives the controls with a new rule their whole names, as they are looked up by. Answers the first that no window has;
// empty when there is none.
std::u16string sNommeChamps(const std::vector<CLigneTableau>& tabAvant, std::vector<CLigneTableau>& tab)
{
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!pclEditeur) return {};
    for (CLigneTableau& st : tab) {
        // A control that had a rule before isn't looked up again, so an old rule whose control is
        // gone doesn't block the edit of the others.
        if (std::ranges::any_of(tabAvant, [&](const CLigneTableau& stAvant) { return bEgales(stAvant[0], st[0]); }))
            continue;
        const std::size_t nPoint = st[0].find(u'.');
        const std::u16string sFenetre = st[0].substr(0, nPoint), sChamp = st[0].substr(nPoint + 1);
        // Besides telling whether the window has the control, this writes the whole name into
        // st[0]. The window and control names are therefore copied out first.
        const auto bNomme = [&](CObjetKX& cl) {
            auto* pclFenetre = dynamic_cast<CObjetFenetre*>(&cl);
            if (!pclFenetre || !bEgales(cl.sGetNom().sGetChaine(), sFenetre)) return false;
            const CEBase* pclChamp = pclFenetre->pChercheElementParNom(sChamp.c_str(), true);
            if (!pclChamp) pclChamp = pclFenetre->pChercheElementParNom(sChamp.c_str());
            if (pclChamp) st[0] = pclEditeur->sGetNomCompletElement(*pclChamp).sGetChaine();
            return pclChamp != nullptr;
        };
        if (pChercheDocument(bNomme)) continue; // the window may never have been saved
        // The saved window is opened only when no open document has the control.
        const auto clObjet = pclEditeur->pOuvreObjet(sFenetre.c_str(), {});
        if (!clObjet || !bNomme(*clObjet)) return st[0];
    }
    return {};
}
} // namespace

// Names come back without their window: FEN_A.CHAMP gives CHAMP for FEN_A. CModele's list gives
// them whole.
std::vector<std::pair<std::u16string, std::u16string>> tabGetReglesFenetre(const std::u16string& sDossier,
                                                                           const std::u16string& sFenetre)
{
    std::vector<std::pair<std::u16string, std::u16string>> tab;
    for (const CLigneTableau& st : tabLitRegles(sDossier))
        if (bDeFenetre(st, sFenetre)) tab.emplace_back(st[0].substr(sFenetre.size() + 1), st[1]);
    return tab;
}

// Rules run nowhere here: the model only tells which controls have one.
class CReglesMetierHote::CModele final : public IModeleRegles, public IComposantModeleRegles
{
public:
    explicit CModele(CEnvironnementHote& clEnvironnement)
        : m_clEnvironnement(clEnvironnement),
          m_clListe(clCreeCompte<CListe>(*this)),
          m_clMoteur(clCreeCompte<CKXUnknown>())
    {
    }
    int nGetVersion() const override { return VERSION_MODELE; }
    void AttacheMoteur(CKXUnknown&) override {}
    CTReference<IListeRegles> clGetListe(int nGenre) override
    {
        // There is a list for controls only; other kinds get null.
        return nGenre == REGLES_CHAMPS ? CTReference<IListeRegles>(m_clListe) : nullptr;
    }
    CTReference<IModeleRegles> clGetModele(CKXUnknown&) override { return CTReference<IModeleRegles>(this); }
    CKXUnknown& clGetMoteur() { return *m_clMoteur; }

    std::u16string sGetDossier() const
    {
        IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
        return pclProjet ? pclProjet->sGetRepertoire().sGetChaine() : u"";
    }
    void Notifie()
    {
        // The tables are brought together before the subscribers are called, since those who then
        // ask the list for its controls make it read the file again.
        if (const CDepotSources* pclDepot = m_clEnvironnement.pGetDepot()) pclDepot->ReunitTables();
        nAppelleCallBacks(m_clListe->tabGetAbonnes());
    }

private:
    class CListe final : public IListeRegles
    {
    public:
        explicit CListe(const CModele& clModele) : m_clModele(clModele) {}
        std::vector<CXYString> tabGetChamps(const CXYString& sFenetre) override
        {
            std::vector<CXYString> tab;
            for (const CLigneTableau& st : tabLitRegles(m_clModele.sGetDossier()))
                if (bDeFenetre(st, sFenetre.sGetChaine())) tab.emplace_back(st[0].c_str());
            return tab;
        }
        std::vector<CTReference<ISimpleCallBackVOID>>& tabGetAbonnes() override { return m_tabAbonnes; }

    private:
        // A plain reference, as the model owns the list: a counted one would make a cycle that
        // keeps both alive.
        const CModele& m_clModele;
        std::vector<CTReference<ISimpleCallBackVOID>> m_tabAbonnes;
    };

    CEnvironnementHote& m_clEnvironnement;
    const CTReference<CListe> m_clListe;
    const CTReference<CKXUnknown> m_clMoteur;
};

CReglesMetierHote::CReglesMetierHote(CEnvironnementHote& clEnvironnement)
    : m_clModele(clCreeCompte<CModele>(clEnvironnement))
{
}

// Defined here because releasing the model needs the whole of CModele, which is declared in this
// file.
CReglesMetierHote::~CReglesMetierHote() = default;

void CReglesMetierHote::Declare(CComposantes& clComposantes)
{
    // Both functions capture this, so the components may be asked for only while this object
    // lives.
    clComposantes.Declare(COMPOSANT_MOTEUR, VERSION_MOTEUR, [this] { return &m_clModele->clGetMoteur(); });
    clComposantes.Declare(COMPOSANT_MODELE, VERSION_MODELE,
                          [this] { return static_cast<IComposantModeleRegles*>(m_clModele.pclGet()); });
}

void CReglesMetierHote::Actualise() { m_clModele->Notifie(); }

// Expects the control's whole name, and does nothing when it has no rule.
void CReglesMetierHote::AfficheRegle(const CXYString& sChamp)
{
    const std::u16string sDossier = m_clModele->sGetDossier();
    const std::vector<CLigneTableau> tabAvant = tabLitRegles(sDossier);
    std::vector<CLigneTableau> tab = tabAvant;
    const auto it =
        std::ranges::find_if(tab, [&](const CLigneTableau& st) { return bEgales(st[0], sChamp.sGetChaine()); });
    if (it == tab.end()) return;
    std::u16string sTexte = (*it)[1];
    // Keeps the row's index rather than the iterator, which the assignment to tab invalidates.
    // Each attempt starts again from tabAvant, so nothing remains of one that failed. A rule left
    // empty removes its row, and an unchanged list counts as kept without a write.
    const auto Garde = [&, n = it - tab.begin()] {
        tab = tabAvant;
        tab[static_cast<std::size_t>(n)][1] = sSurUneLigne(sTexte);
        std::erase_if(tab, [](const CLigneTableau& st) { return st[1].empty(); });
        return tab == tabAvant || bEcritRegles(sDossier, tabAvant, tab);
    };
    // An accepted but unchanged text notifies no one.
    if (bSaisitTexte(sTexteHote(TEXTESHELL_REGLE, sChamp), sTexte, Garde) && tab != tabAvant) m_clModele->Notifie();
}

void CReglesMetierHote::EditeRegles()
{
    const std::u16string sDossier = m_clModele->sGetDossier();
    const std::vector<CLigneTableau> tabAvant = tabLitRegles(sDossier);
    std::u16string sTexte;
    // The form that sAnalyseRegles reads back: one rule a line, split at the first colon.
    for (const CLigneTableau& st : tabAvant) sTexte += st[0] + u" : " + st[1] + u"\r\n";
    // Nothing is written unless every line passes: first its form, then its control. nMessage
    // follows the check that failed, and sFausse holds the line or the name to show with it.
    const auto Garde = [&] {
        std::vector<CLigneTableau> tab;
        UINT nMessage = TEXTESHELL_REGLEINVALIDE;
        std::u16string sFausse = sAnalyseRegles(sTexte, tab);
        if (sFausse.empty()) {
            nMessage = TEXTESHELL_REGLESANSCHAMP;
            sFausse = sNommeChamps(tabAvant, tab);
        }
        if (sFausse.empty()) return bEcritRegles(sDossier, tabAvant, tab);
        AfxMessageBox(sTexteHote(nMessage, sFausse.c_str()).c_str(), MB_OK | MB_ICONEXCLAMATION);
        return false;
    };
    if (bSaisitTexte(sTexteHote(TEXTESHELL_REGLES), sTexte, Garde)) m_clModele->Notifie();
}

CXYString CReglesMetierHote::sGetFenetreReferences(const STInfoExplorateur&, const CXYString& sElement)
{
    const std::vector<CLigneTableau> tab = tabLitRegles(m_clModele->sGetDossier());
    // The same comparison as in AfficheRegle, so an element reported here is one whose rule
    // MontreReferences can show.
    return std::ranges::any_of(tab, [&](const CLigneTableau& st) { return bEgales(st[0], sElement.sGetChaine()); })
               ? u"FI_Regle"
               : u"";
}

void CReglesMetierHote::MontreReferences(const STInfoExplorateur&, const CXYString& sElement)
{
    AfficheRegle(sElement);
}

namespace {
// Whether any rule is another control's now.
bool bRenommeRegles(const std::u16string& sDossier, const std::function<void(std::u16string& sChamp)>& fRenomme)
{
    const std::vector<CLigneTableau> tabAvant = tabLitRegles(sDossier);
    std::vector<CLigneTableau> tab = tabAvant;
    for (CLigneTableau& st : tab) fRenomme(st[0]);
    return tab != tabAvant && bEcritRegles(sDossier, tabAvant, tab);
}
} // namespace

void RenommeRegles(const std::u16string& sDossier, const std::u16string& sAncien, const std::u16string& sNouveau)
{
    bRenommeRegles(sDossier, [&](std::u16string& sChamp) {
        const std::size_t nPoint = sChamp.find(u'.');
        // Only the part before the first dot is replaced: from FEN_A to FEN_B, FEN_A.CHAMP becomes
        // FEN_B.CHAMP.
        if (nPoint != sChamp.npos && bEgales(sChamp.substr(0, nPoint), sAncien)) sChamp.replace(0, nPoint, sNouveau);
    });
}

// Copies or moves a window's rules to another folder, under the window's new name.
void PorteRegles(const stPORTEE& st)
{
    const std::vector<CLigneTableau> tabAvant = tabLitRegles(st.sDossier), tabLaAvant = tabLitRegles(st.sAutreDossier);
    std::vector<CLigneTableau> tab = tabAvant, tabLa = tabLaAvant;
    for (const auto& [sChamp, sRegle] : tabGetReglesFenetre(st.sDossier, st.sElement))
        tabLa.push_back({st.sNouveauNom + u"." + sChamp, sRegle});
    // The destination is written first, so a failure there leaves the source whole. A window
    // without rules stops here, and so does a copy, which keeps its source.
    if (tabLa == tabLaAvant || !bEcritRegles(st.sAutreDossier, tabLaAvant, tabLa) || st.bCopie) return;
    std::erase_if(tab, [&](const CLigneTableau& stRegle) { return bDeFenetre(stRegle, st.sElement); });
    bEcritRegles(st.sDossier, tabAvant, tab);
}

void CReglesMetierHote::RenommeChamps(const std::vector<std::pair<CXYString, CXYString>>& tabNoms)
{
    const bool bChange = bRenommeRegles(m_clModele->sGetDossier(), [&](std::u16string& sChamp) {
        // Whole names are compared, and each rule takes the first pair that fits, once. With the
        // pairs A to B and B to A, the two rules thus exchange names instead of ending up under
        // the same one.
        const auto it =
            std::ranges::find_if(tabNoms, [&](const auto& st) { return bEgales(sChamp, st.first.sGetChaine()); });
        if (it != tabNoms.end()) sChamp = it->second.sGetChaine();
    });
    if (bChange) m_clModele->Notifie();
}
