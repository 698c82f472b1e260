/*
 * Runs the dialog that edits a list of conditional formatting rules, and writes their summary on
 * the button that opens it. The dialog works on m_tabMontrees, a copy of the caller's rules, and
 * each table row keeps in ColIndex the index of its rule there. Rows can therefore be moved or
 * deleted without touching the copy: the order of the rows alone decides the result. Valide
 * refuses two rules with the same condition, then rebuilds the caller's list from the rows.
 */
#include "dialogs/tables/formatting_rule_list.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/formatting_rule_editor.h"
#include "module/services/resource_strings.h"

namespace {
constexpr const char16_t *TABLE = u"TableItem", *RESUME = u"ColResume", *INDICE = u"ColIndex";
constexpr int FOND_NORMAL = static_cast<int>(0xFF000000), FOND_CONFLIT = RGB(255, 153, 153);

void EffaceCouleurs()
{
    for (int nLigne = 1; nLigne <= nTableNombre(TABLE); ++nLigne)
        EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, FOND_NORMAL);
}

std::u16string sSurUneLigne(const CXYString& sResume)
{
    std::u16string s = sResume.sGetChaine();
    // The search can restart from the beginning each time because the replacement holds no line
    // break, so the loop ends. A blank line between two summaries becomes two spaces.
    for (std::size_t n; (n = s.find(u"\r\n")) != s.npos;) s.replace(n, 2, u" ");
    return s;
}
} // namespace

int nEditeMisesEnForme(CListeMiseEnForme& tabRegles, int nType, HWND hParent, bool bNombre)
{
    if (!tabRegles.empty()) return CFMiseEnFormeTable(tabRegles, nType, hParent, bNombre).nOuvreModal();
    CMiseEnForme clRegle;
    // The rule joins the list only after its editor is accepted, so cancelling leaves the list
    // empty.
    if (CFMiseEnFormeFiche(clRegle, nType, hParent, bNombre).nOuvreModal() != DIALOGUE_VALIDE) return DIALOGUE_ANNULE;
    tabRegles.push_back(std::move(clRegle));
    return DIALOGUE_VALIDE;
}

void AfficheBoutonMiseEnForme(const CListeMiseEnForme& tabRegles, int nType)
{
    constexpr UINT TEXTE_AUCUNE = 18667, BULLE_AUCUNE = 18893;
    constexpr const char16_t* BOUTON = u"BTN_MiseEnForme";
    constexpr std::size_t MAX_LIBELLE = 60;
    std::u16string sBulle;
    // The inner += yields sBulle itself, so the separator and then the summary land on the same
    // string; the first summary gets no separator.
    for (const CMiseEnForme& clRegle : tabRegles)
        (sBulle += sBulle.empty() ? u"" : u"\r\n\r\n") += sResumeMiseEnForme(clRegle, nType, false).sGetChaine();
    std::u16string sLibelle = sSurUneLigne(sBulle.c_str());
    // A text of 61 characters or more keeps its first 60 and gains the dots, 63 in all; the tip
    // keeps the full text.
    if (sLibelle.size() > MAX_LIBELLE) sLibelle.replace(MAX_LIBELLE, sLibelle.npos, u"...");
    EcritPropChamp(BOUTON, PROP_LIBELLE,
                   tabRegles.empty() ? sTexteRessource(TEXTE_AUCUNE).sGetChaine() : sLibelle.c_str());
    EcritPropChamp(BOUTON, PROP_BULLE, tabRegles.empty() ? sTexteRessource(BULLE_AUCUNE).sGetChaine() : sBulle.c_str());
}

CFMiseEnFormeTable::tACTIONS CFMiseEnFormeTable::pGetTableActions()
{
    using C = CFMiseEnFormeTable;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnEditer", &C::OnEditer},
                                {u"OnAjouter", &C::OnAjouter},
                                {u"OnSupprimer", &C::OnLignes<&CBtnUpDownHelper::Supprime>},
                                {u"OnMonter", &C::OnLignes<&CBtnUpDownHelper::Monte>},
                                {u"OnDescendre", &C::OnLignes<&CBtnUpDownHelper::Descend>},
                                {u"OnSelection", &C::MajBoutons}});
    return s_cl;
}

void CFMiseEnFormeTable::nInitDialogue()
{
    for (int i = 0; i < std::ssize(m_tabMontrees); ++i) AjouteLigne(i);
    if (!m_tabMontrees.empty()) nTableSelectionne(TABLE, 1);
    MajBoutons();
    CKXDialogPilot::nInitDialogue();
}

CMiseEnForme& CFMiseEnFormeTable::clGetRegle(int nLigne)
{
    // Rows count from 1 and rules from 0, and after a move they no longer match at all, so the
    // index is read from the row.
    return m_tabMontrees.at(nLitValeurChampInd(INDICE, nLigne));
}

void CFMiseEnFormeTable::AjouteLigne(int nIndice)
{
    nTableAjoute(TABLE, u"");
    EcritValeurChampIndEntier(INDICE, nTableNombre(TABLE), nIndice);
    RemplitLigne(nTableNombre(TABLE));
}

void CFMiseEnFormeTable::RemplitLigne(int nLigne)
{
    EcritValeurChampInd(RESUME, nLigne, sSurUneLigne(sResumeMiseEnForme(clGetRegle(nLigne), m_nType, true)).c_str());
}

void CFMiseEnFormeTable::OnAjouter()
{
    CMiseEnForme clRegle;
    if (CFMiseEnFormeFiche(clRegle, m_nType, pHandleFenetre(), m_bNombre).nOuvreModal() != DIALOGUE_VALIDE) return;
    EffaceCouleurs();
    // Rules are only ever appended to the copy, even when rows are deleted, so the indexes held by
    // the other rows stay valid.
    m_tabMontrees.push_back(std::move(clRegle));
    AjouteLigne(static_cast<int>(m_tabMontrees.size()) - 1);
    m_clLignes.Selectionne(nTableNombre(TABLE), false);
    MajBoutons();
}

void CFMiseEnFormeTable::OnEditer()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne < 1 ||
        CFMiseEnFormeFiche(clGetRegle(nLigne), m_nType, pHandleFenetre(), m_bNombre).nOuvreModal() != DIALOGUE_VALIDE)
        return;
    EffaceCouleurs();
    RemplitLigne(nLigne);
}

// The member pointer is a template argument, so one handler serves the delete, up and down
// buttons. The colours go because a conflict marked earlier may no longer exist.
template <void (CBtnUpDownHelper::*pfn)()>
void CFMiseEnFormeTable::OnLignes()
{
    (m_clDeplaceur.*pfn)();
    EffaceCouleurs();
    MajBoutons();
}

void CFMiseEnFormeTable::MajBoutons()
{
    ActiveDesactiveChamp(u"BTN_Editer", m_clLignes.nNombreSelection() == 1);
    ActiveDesactiveChamp(u"BTN_Supprimer", m_clDeplaceur.bPeutSupprimer());
    ActiveDesactiveChamp(u"BTN_Monter", m_clDeplaceur.bPeutMonter());
    ActiveDesactiveChamp(u"BTN_Descendre", m_clDeplaceur.bPeutDescendre());
}

bool CFMiseEnFormeTable::bVerifieConditions()
{
    constexpr UINT TEXTE_MEMECONDITION = 18781;
    EffaceCouleurs();
    const int nNb = nTableNombre(TABLE);
    // Each pair is compared once, (1,2), (1,3), (2,3) for three rows, and the first conflict ends
    // the check with both its rows coloured.
    for (int i = 1; i <= nNb; ++i)
        for (int j = i + 1; j <= nNb; ++j) {
            if (!clGetRegle(i).bMemeCondition(clGetRegle(j))) continue;
            for (const int nLigne : {i, j}) EcritPropChampInd(TABLE, nLigne, PROP_COULEURFOND, FOND_CONFLIT);
            nMessageHote(pHandleFenetre(), TEXTE_MEMECONDITION, MB_OK, i, j);
            return false;
        }
    return true;
}

void CFMiseEnFormeTable::Valide()
{
    if (!bVerifieConditions()) return;
    // Clearing is possible here because clGetRegle reads from the copy. Rules whose row was
    // deleted are simply not taken over.
    m_tabRegles.clear();
    for (int nLigne = 1; nLigne <= nTableNombre(TABLE); ++nLigne) m_tabRegles.push_back(clGetRegle(nLigne));
    CKXDialogPilot::Valide();
}
