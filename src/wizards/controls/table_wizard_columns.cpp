// The page on which the user lays the columns of a new table out: a grid that shows them, and the settings of the
// current one.

#include "base/files/paths.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/names/naming_rules.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/controls/table_wizard.h"

#include <algorithm>

namespace {
// OnNombreColonnes, OnTypeColonne and the other handlers below read these controls and write into
// m_tabColonnes. MontreDansGrilles and OnSelectionColonne go the other way, from a record to the
// grids and to the settings.
constexpr const char16_t *NOMBRE = u"NombreCol", *COURANTE = u"nColCourante", *VISIBLE = u"VisibleCol",
                         *TITRE = u"TitreCol", *LARGEUR = u"LargeurCol";
constexpr int MAXIMUM = 100;

// Of a column's record.
enum eVALEURCOLONNE
{
    VALEUR_TITRE = 2,
    VALEUR_SOUSTYPE2 = 6,
    VALEUR_VISIBLE = 20,
    VALEUR_LARGEUR = 25,
    VALEUR_DEPLACABLE = 35
};
CAny clTexte(const CXYString& s) { return CAny(s.sGetChaine()); }
} // namespace

// The title goes to all layouts of the column, while width, visibility and the right to be moved
// are each written once.
void CFAssTable::EcritColonne(const CInfoColonne& clInfo, CEBase& clColonne)
{
    clColonne.bEcritPropTousAgencements(PROP_TITRE, clInfo.pGetValeur(VALEUR_TITRE));
    clColonne.bEcritProp(PROP_LARGEURINITIALE, clInfo.nGetEntier(VALEUR_LARGEUR));
    clColonne.bEcritProp(PROP_DEPLACABLE, clInfo.nGetEntier(VALEUR_DEPLACABLE));
    clColonne.bEcritProp(PROP_VISIBLEINITIAL, clInfo.nGetEntier(VALEUR_VISIBLE));
}

CXYString CFAssTable::sColonne(const char16_t* pszGrille, int nColonne) const
{
    return sChaineFormatee(u"%s.COLONNE%d", pszGrille, nColonne);
}

// Tested against the columns shown, not against m_tabColonnes, which may be longer. With 5 records
// and 3 shown, a 4 in the control gives 0. Callers test for 0 before they index with the result
// minus 1.
int CFAssTable::nColonneCourante() const
{
    const int n = nLitValeurChamp(COURANTE);
    return n >= 1 && n <= m_nColonnesMontrees ? n : 0;
}

int CFAssTable::nLargeurDefaut()
{
    constexpr int LARGEUR_BUREAU = 100, LARGEUR_MOBILE = 80, HAUTEUR = 40;
    return !bVerticale() ? HAUTEUR : bMobile() ? LARGEUR_MOBILE : LARGEUR_BUREAU;
}

// Columns that the user hasn't sized follow.
void CFAssTable::FixeOrientation(bool bVertical)
{
    // Taken before the property changes, since the default depends on the orientation. On a
    // desktop that turns from vertical to horizontal, a column of 100 becomes 40, while one of 150
    // stays.
    const int nAvant = nLargeurDefaut();
    SetProprieteEntier(PROP_VERTICAL, bVertical);
    for (int i = 0; i < std::ssize(m_tabColonnes); ++i) {
        if (m_tabColonnes[i]->nGetEntier(VALEUR_LARGEUR) != nAvant) continue;
        m_tabColonnes[i]->SetValeur(VALEUR_LARGEUR, CAny(nLargeurDefaut()));
        MontreDansGrilles(i + 1);
    }
}

void CFAssTable::AjouteColonneSaisie()
{
    constexpr UINT LIGNE = 15510;
    // Counts from 1 and includes the records that are hidden, so the number in a default title
    // isn't given twice.
    const int nColonne = static_cast<int>(m_tabColonnes.size()) + 1;
    const bool bLigne = !bVerticale();
    const CXYString sTitre = sChaineFormatee(u"%s %d", sTexteRessource(bLigne ? LIGNE : TEXTE_MOTCOLONNE), nColonne);
    CInfoColonne& clInfo = *m_tabColonnes.emplace_back(std::make_unique<CInfoColonne>());
    clInfo.SetValeur(VALEUR_TITRE, clTexte(sTitre));
    for (const auto& [nValeur, n] : {std::pair<int, int>(CInfoColonne::VALEUR_TYPEOBJET, CONTENU_SAISIE),
                                     {CInfoColonne::VALEUR_SOUSTYPE, 0},
                                     {VALEUR_SOUSTYPE2, 0},
                                     {VALEUR_LARGEUR, nLargeurDefaut()},
                                     {VALEUR_VISIBLE, 1},
                                     {VALEUR_DEPLACABLE, m_bTable}})
        clInfo.SetValeur(nValeur, CAny(n));
    // The record must be in m_tabColonnes and have its title by now: NommeColonne derives the name
    // from the title, and MontreDansGrilles finds the record by its number.
    NommeColonne(clInfo);
    MontreDansGrilles(nColonne);
}

// After its title.
void CFAssTable::NommeColonne(CInfoColonne& clInfo)
{
    char16_t szNom[256];
    // The title is first turned into a name that fits the buffer, then the naming rules for a
    // table column are applied to it. A new title therefore replaces the earlier name.
    nVerifieNom(szNom, static_cast<int>(std::size(szNom)), clInfo.sGetTexte(VALEUR_TITRE), -1, false);
    clInfo.FixeNom(sNomSelonCharte(CEColonneDeTable::TYPE, szNom));
}

// Writes to both grids, so that either one is up to date when the orientation changes. A grid that
// lacks this column is passed over.
void CFAssTable::MontreDansGrilles(int nColonne)
{
    constexpr int LISIBLE = 60; // wide enough for its title
    const CInfoColonne& clInfo = *m_tabColonnes[nColonne - 1];
    const CXYString sType = sTexteRessource(nGetLibelleTypeColonne(clInfo.nGetTypeObjet(), clInfo.nGetSousType()));
    for (const char16_t* pszGrille : {u"TABLEV", u"TABLEH"}) {
        const CXYString sChamp = sColonne(pszGrille, nColonne);
        if (!bChampExiste(sChamp)) continue;
        EcritPropChamp(sChamp, PROP_TITRE, clInfo.sGetTexte(VALEUR_TITRE));
        // The minimum concerns the display alone: a record of 40 is drawn 60 wide and still
        // creates a column of 40.
        EcritPropChamp(sChamp, PROP_LARGEURVIVANTE, std::max(clInfo.nGetEntier(VALEUR_LARGEUR), LISIBLE));
        EcritValeurChampInd(sChamp, 1, sType);
    }
}

// Columns that aren't shown any more keep their settings.
void CFAssTable::OnNombreColonnes()
{
    // A count below 1, as while the control is being emptied, leaves everything as it was. 250 is
    // cut to 100 and written back, so that the control agrees with the columns.
    const int nSaisi = nLitValeurChamp(NOMBRE), nNombre = std::min(nSaisi, MAXIMUM);
    if (nNombre < 1) return;
    if (nNombre != nSaisi) EcritValeurChampEntier(NOMBRE, nNombre);
    while (std::ssize(m_tabColonnes) < nNombre) AjouteColonneSaisie();
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    // Runs to the larger of the old and the new count: going from 5 to 3 hides columns 4 and 5,
    // going back shows them again.
    for (const char16_t* pszGrille : {u"TABLEV", u"TABLEH"})
        for (int i = 1; i <= std::max(nNombre, m_nColonnesMontrees); ++i)
            if (const CXYString s = sColonne(pszGrille, i); bChampExiste(s)) AfficheMasqueChamp(s, i <= nNombre);
    // Set after the loop, which still needs the old count, and before MontreColonne, whose
    // nColonneCourante tests against the new one.
    m_nColonnesMontrees = nNombre;
    const int nCourante = nLitValeurChamp(COURANTE); // afterwards it reads as within the bound
    EcritPropChamp(COURANTE, PROP_BORNEMAX, nNombre);
    if (nCourante > nNombre) MontreColonne(nNombre);
}

void CFAssTable::MontreColonne(int nColonne)
{
    // Written first, since OnSelectionColonne reads the number back from this control.
    EcritValeurChampEntier(COURANTE, nColonne);
    OnSelectionColonne();
}

// Fills the settings from the record of the current column. Without one they stay as they are.
void CFAssTable::OnSelectionColonne()
{
    const int nColonne = nColonneCourante();
    if (!nColonne) return;
    const CInfoColonne& clInfo = *m_tabColonnes[nColonne - 1];
    m_clTypes.SelectionneType(clInfo.nGetTypeObjet(), clInfo.nGetSousType());
    EcritValeurChampIndEntier(VISIBLE, 1, clInfo.nGetEntier(VALEUR_VISIBLE));
    EcritValeurChamp(TITRE, clInfo.sGetTexte(VALEUR_TITRE));
    EcritValeurChampEntier(LARGEUR, clInfo.nGetEntier(VALEUR_LARGEUR));
}

void CFAssTable::OnTypeColonne()
{
    int nType = 0, nSousType = 0;
    const int nColonne = nColonneCourante();
    if (!nColonne || !m_clTypes.bLitTypeSelectionne(nType, nSousType)) return;
    CInfoColonne& clInfo = *m_tabColonnes[nColonne - 1];
    clInfo.SetValeur(CInfoColonne::VALEUR_TYPEOBJET, CAny(nType));
    // Both entries take the same subtype and have to change together, as AjouteColonneSaisie also
    // starts them with the same value.
    for (const int n : {int{CInfoColonne::VALEUR_SOUSTYPE}, int{VALEUR_SOUSTYPE2}})
        clInfo.SetValeur(n, CAny(nSousType));
    MontreDansGrilles(nColonne);
}

void CFAssTable::OnVisibleColonne()
{
    // The grids need no update here, as MontreDansGrilles shows title, width and type but not
    // visibility.
    if (const int n = nColonneCourante())
        m_tabColonnes[n - 1]->SetValeur(VALEUR_VISIBLE, CAny(nLitValeurChampInd(VISIBLE, 1)));
}

void CFAssTable::OnTitreColonne()
{
    const int nColonne = nColonneCourante();
    if (!nColonne) return;
    CInfoColonne& clInfo = *m_tabColonnes[nColonne - 1];
    clInfo.SetValeur(VALEUR_TITRE, clTexte(sLitValeurChamp(TITRE)));
    NommeColonne(clInfo);
    MontreDansGrilles(nColonne);
}

void CFAssTable::OnLargeurColonne()
{
    constexpr int MAXI = 10000;
    const int nColonne = nColonneCourante(), nLargeur = nLitValeurChamp(LARGEUR);
    // A width below 1 is ignored and the record keeps its last one; a width above the maximum is
    // stored as 10000.
    if (!nColonne || nLargeur < 1) return;
    m_tabColonnes[nColonne - 1]->SetValeur(VALEUR_LARGEUR, CAny(std::min(nLargeur, MAXI)));
    MontreDansGrilles(nColonne);
}
