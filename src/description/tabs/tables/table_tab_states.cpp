// Which options of the table can be changed, as others are set: each row of the table below is a control that follows a
// rule, with the reason that its tip tells.

#include "base/containers/name_tables.h"
#include "binding/model/row_sources.h"
#include "description/framework/repeated_content.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// Decides, for controls on the pages of a table's description, whether they can be used, and why
// not. DeclareMajEtats pairs property ids with rules, and each pair becomes its own instance of
// MajEtatPage. That handler runs the rule and hands its answer to DefinitEtatActivation, with the
// id of a text that a refusal may have left in nIdRaison. The rules read the values of the table
// or of its columns and change nothing. Some call others, so the first one that refuses supplies
// the reason. The last three handlers work without a reason.
constexpr UINT RAISON_HORIZONTALE = 21097, RAISON_DOIGT = 24417, RAISON_SAISIE = 24915, RAISON_MULTIPLE = 24916,
               RAISON_RUPTURES = 22802, RAISON_FENETREPERSO = 42665, RAISON_SOURCE = 43744;

// The comma stores the id and then yields false, so a rule can end in "condition || bRaison(...)":
// the id is written only when the condition fails, and the whole is then a refusal.
bool bRaison(UINT& nIdRaison, UINT nId) { return nIdRaison = nId, false; }
} // namespace

bool CFOngletTable::bSelonRemplissage(UINT& nIdRaison)
{
    return nValeurTable(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_FICHIERDIRECT || bRaison(nIdRaison, TEXTE_SANSACCESDIRECT);
}

bool CFOngletTable::bSelonOrientation(UINT& nIdRaison) { return bVertical() || bRaison(nIdRaison, RAISON_HORIZONTALE); }

bool CFOngletTable::bSelonRafraichissement(UINT& nIdRaison)
{
    // The orientation comes first because it has a text to give. When it is the refresh option
    // that is off, the refusal leaves nIdRaison as it was.
    return bSelonOrientation(nIdRaison) && nValeurTable(PROP_ATTPULLTOREFRESH);
}

bool CFOngletTable::bSelonFenetreRafraichissement(UINT& nIdRaison)
{
    const CXYString sFenetre = clValeurTable(PROP_ATTFIPULLTOREFRESH).sVersTexte();
    // A window chosen for the refresh rules this control out, but that reason is given only once
    // orientation and refresh option allow it.
    return bSelonRafraichissement(nIdRaison) && (sFenetre.bEstVide() || bRaison(nIdRaison, RAISON_FENETREPERSO));
}

bool CFOngletTable::bSelonAjout(UINT& nIdRaison)
{
    return bSelonOrientation(nIdRaison) && nValeurTable(PROP_ATTAJOUTELEMSUPPL);
}

bool CFOngletTable::bSelonScrollRapide(UINT& nIdRaison)
{
    // When both refuse, the reason is that of the filling, as && stops there.
    return bSelonRemplissage(nIdRaison) && bSelonOrientation(nIdRaison);
}

bool CFOngletTable::bSelonIndexation(UINT& nIdRaison)
{
    // The option may still be set although its own rule refuses it by now, so both are asked. With
    // the option off, there is no reason to tell.
    return nValeurTable(PROP_ATTSCROLLRAPIDE) && bSelonScrollRapide(nIdRaison);
}

bool CFOngletTable::bSelonScrollAuDoigt(UINT& nIdRaison)
{
    return !nValeurTable(PROP_ATTSCROLLAUDOIGT) || bRaison(nIdRaison, RAISON_DOIGT);
}

bool CFOngletTable::bSelonBandeau(UINT& nIdRaison)
{
    constexpr int EN_SAISIE = 0, SELECTION_SIMPLE = 3;
    // The initial state is asked before the selection mode: state 0 refuses with RAISON_SAISIE
    // whatever the mode. State 1 with mode 3 is allowed, with mode 2 it gives RAISON_MULTIPLE.
    if (nValeurTable(PROP_ETATINITIAL) == EN_SAISIE) return bRaison(nIdRaison, RAISON_SAISIE);
    return nValeurTable(PROP_ATTMODESAISIE) == SELECTION_SIMPLE || bRaison(nIdRaison, RAISON_MULTIPLE);
}

bool CFOngletTable::bSelonBalayage(UINT& nIdRaison)
{
    return bSelonOrientation(nIdRaison) && (!bAvecRuptures() || bRaison(nIdRaison, RAISON_RUPTURES));
}

// Rows are added to the array variable that fills the table.
bool CFOngletTable::bSelonSourceVariable(UINT& nIdRaison)
{
    const CXYString sSource = clValeurTable(PROP_FICHIERPARCOURU).sVersTexte();
    return bEstTableauVariable(pGetGestionElementLiaison(), sSource) || bRaison(nIdRaison, RAISON_SOURCE);
}

// Time runs along the rows of a Gantt chart. Breaks need rows, too.
bool CFOngletTable::bSelonGantt(UINT& nIdRaison)
{
    // Breaks are asked first and have a text. A Gantt column refuses too, but without one.
    if (bAvecRuptures()) return bRaison(nIdRaison, RAISON_RUPTURES);
    return std::ranges::none_of(m_tabColonnes,
                                [](const CPtrColonne& p) { return p->nGetTypeObjet() == CONTENU_GANTT; });
}

bool CFOngletTable::bSelonEtatChargement(UINT&) { return nValeurTable(PROP_ATTETATCHARGEMENT) != 0; }

bool CFOngletTable::bSelonRemplissageDiffere(UINT&)
{
    // Holds only while the table itself is selected, not one of its columns. The parameter has no
    // name because this refusal never gives a reason.
    return m_nColonne == TABLE && bTableHierarchique() && nValeurTable(PROP_ATTSOURCEREMPLISSAGE) == 0;
}

// A calendar chooses days: not for a value that has a time.
bool CFOngletTable::bSelonFormatDate(UINT&)
{
    const CInfoColonne* pst = pGetCourante();
    // Without a current column, or for one that isn't a date, nothing is refused. The search minds
    // upper and lower case: a format such as DD/MM/YYYY passes, as a capital M isn't in the set,
    // but one with HH:mm is refused.
    return !pst || nGetGenreColonne(*pst) != PAGE_DATE ||
           std::u16string_view(sLitFormatMemorise(pst->nGetSousType()).sGetChaine()).find_first_of(u"HmSC") ==
               std::u16string_view::npos;
}

// A control that its page doesn't have is nobody else's business.
template <int nId, bool (CFOngletTable::*pfnPermis)(UINT& nIdRaison)>
void CFOngletTable::MajEtatPage(CKXDialUICmd& clCommande)
{
    const int nRang = nRangPropriete(nId);
    const eETATPAGE eEtat = eGetEtat(nRang, nGetGenrePage());
    // The command is left untouched when the page hides the control or greys it anyway, or when
    // what is shown has no value at this rank. A rule can thus never enable what the page has
    // greyed.
    if (!bEtatVisible(eEtat) || eEtat == ETATPAGE_GRISE || !clGetInfoCourante().bAValeur(nRang)) return;
    UINT nIdRaison = 0;
    const bool bPermis = (this->*pfnPermis)(nIdRaison);
    // A refusal whose rule wrote no id passes 0, the value that nIdRaison begins with.
    DefinitEtatActivation(clCommande, bPermis, bPermis ? 0 : nIdRaison);
}

template <int nId, bool (CFOngletTable::*pfnPermis)(UINT& nIdRaison)>
void CFOngletTable::DeclareEtat()
{
    // Rank and rule are fixed at compile time, as the handler has to be a plain member that takes
    // nothing but the command. The control is found by the name that belongs to the property.
    AjouteMajUI<&CFOngletTable::MajEtatPage<nId, pfnPermis>>(pszGetNomChampPropriete(nId));
}

void CFOngletTable::DeclareMajEtats()
{
    using C = CFOngletTable;
    DeclareEtat<PROP_MODELOUPE, &C::bSelonRemplissage>();
    DeclareEtat<PROP_ATTMODESELCELLULE, &C::bSelonRemplissage>();
    DeclareEtat<PROP_ATTMODEAFFCALCUL, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTTYPECALCUL, &C::bSelonOrientation>();
    DeclareEtat<PROP_ANGLETITRE, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTPULLTOREFRESH, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTFIPULLTOREFRESH, &C::bSelonRafraichissement>();
    // This control is declared by a name of its own, COULEUR_TIRER, instead of the one that
    // DeclareEtat would look up.
    AjouteMajUI<&C::MajEtatPage<PROP_ATTCOULEURPULLTOREFRESH, &C::bSelonFenetreRafraichissement>>(COULEUR_TIRER);
    DeclareEtat<PROP_ATTAJOUTELEMSUPPL, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTFIAJOUTELEMSUPPL, &C::bSelonAjout>();
    DeclareEtat<PROP_ATTAJOUTELEMSUPPLMAX, &C::bSelonAjout>();
    DeclareEtat<PROP_FENETREDETAILLIGNE, &C::bSelonOrientation>();
    DeclareEtat<PROP_RETRAITDETAILLIGNE, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTDETAILLIGNESURVOL, &C::bSelonOrientation>();
    DeclareEtat<PROP_ATTSCROLLRAPIDE, &C::bSelonScrollRapide>();
    DeclareEtat<PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR, &C::bSelonIndexation>();
    DeclareEtat<PROP_DNDSOURCE, &C::bSelonScrollAuDoigt>();
    DeclareEtat<PROP_DNDCIBLE, &C::bSelonScrollAuDoigt>();
    DeclareEtat<PROP_ATTSANSBANDEAUSELECTION, &C::bSelonBandeau>();
    DeclareEtat<PROP_ATTMODEBALAYAGELIGNE, &C::bSelonBalayage>();
    DeclareEtat<PROP_ATTADDSUPPDANSTABBINDING, &C::bSelonSourceVariable>();
    DeclareEtat<PROP_VERTICAL, &C::bSelonGantt>();
    DeclareEtat<PROP_ATTFIETATCHARGEMENT, &C::bSelonEtatChargement>();
    DeclareEtat<PROP_ATTREMPLISSAGEFICDIFFERE, &C::bSelonRemplissageDiffere>();
    DeclareEtat<PROP_BOUTONCALENDRIER, &C::bSelonFormatDate>();
    AjouteMajUI<&C::MajEtatStyleGantt>(u"BTN_EDITSTYLECOLONNEGANTT");
    // Declared only where the window has this button, unlike the others here.
    if (::bChampExiste(u"BTN_CALENDRIER")) AjouteMajUI<&C::MajEtatCalendrier>(u"BTN_CALENDRIER");
    AjouteMajUI<&C::MajEtatDansZone>(pszGetNomChampPropriete(PROP_ATTMEMEINSTANCEPARLIGNEZR));
}

// A style has no columns, but serves tables that have.
void CFOngletTable::MajEtatStyleGantt(CKXDialUICmd& clCommande)
{
    // The columns are searched for a Gantt chart only outside the mode for styles. The answer
    // shows or hides the button and doesn't grey it.
    const bool bGantt = m_bModeGabaritChamp || std::ranges::any_of(m_tabColonnes, [](const CPtrColonne& p) {
                            return p->nGetTypeObjet() == CONTENU_GANTT;
                        });
    clCommande.m_eVisible = bGantt ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
}

void CFOngletTable::MajEtatCalendrier(CKXDialUICmd& clCommande)
{
    UINT nIdRaison = 0;
    const CInfoColonne* pst = pGetCourante();
    // Needs both a format without a time and the calendar option switched on. For a column that
    // isn't a date the command stays as it was, and the reason is dropped.
    if (pst && nGetGenreColonne(*pst) == PAGE_DATE)
        DefinitEtatActivation(clCommande, bSelonFormatDate(nIdRaison) && nGetPropriete(PROP_BOUTONCALENDRIER));
}

// Only a table that a looper or another table repeats has an instance for each row.
void CFOngletTable::MajEtatDansZone(CKXDialUICmd& clCommande)
{
    if (m_nColonne == TABLE) MontreSiRepete(clCommande, m_clTable, bPlateformeMobile());
}
