/*
 * Fills and reads a table of devices, of which the user takes all or ticks some. Row i of the
 * table stands for entry i - 1 of m_tabPlateformes, and one column holds the address of that same
 * device, so the rows and the vector must grow and empty together. The selector CHOIX decides
 * whether the table can be used. Methods that touch controls first open a CGardeContexteChamp.
 */
#include "dialogs/layouts/platform_table.h"

#include "dialogs/platforms/platform_choice_dialog.h"
#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t *CHOIX = u"SEL_Plateforme", *TABLE = u"TABLE_PLATEFORME", *COCHE = u"COL_Int",
                         *POINTEUR = u"COL_Ptr", *LIBELLE = u"LIB_AjoutPlateformeAgencement";
constexpr int CHOIX_TOUTES = 1, CHOIX_COCHEES = 2;
} // namespace

CKXDialChamp::tACTIONS CFDCAssCreationFirstAgencement_Plateforme::pGetTableActions()
{
    using C = CFDCAssCreationFirstAgencement_Plateforme;
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {{u"OnUpdateCocheTable", &C::MajActivationTable, &CKXDialChamp::bConcerneContexte},
         {u"OnAjoutePlateforme", &C::AjoutePlateformeConfiguration, &CKXDialChamp::bConcerneContexte},
         {u"OnChangeSelPlatforme", &C::MajActivationTable, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

void CFDCAssCreationFirstAgencement_Plateforme::RemplitPlateformes(const CPlateformes& tabPlateformes)
{
    const CGardeContexteChamp clGarde(*this);
    // Emptied together with the vector: leftover rows would shift the numbering and tie ticks to
    // the wrong devices.
    nTableVide(TABLE);
    m_tabPlateformes.clear();
    for (const auto& cl : tabPlateformes) AjoutePlateforme(cl, false);
}

void CFDCAssCreationFirstAgencement_Plateforme::AjoutePlateforme(const CTReference<IPlateforme>& clPlateforme,
                                                                 bool bCochee)
{
    const CGardeContexteChamp clGarde(*this);
    const SIZE taille = clPlateforme->GetTaille();
    const CXYString tabColonnes[] = {bCochee ? u"1" : u"0", clPlateforme->sGetNom(),
                                     sChaineFormatee(u"%dx%d", taille.cx, taille.cy)};
    const int nLigne = nTableAjouteLigne(TABLE, tabColonnes);
    m_tabPlateformes.push_back(clPlateforme);
    // CochePlateforme finds the row by this address, so it must be given the very same object, not
    // an equal one.
    EcritPointeurChampInd(POINTEUR, nLigne, clPlateforme.pclGet());
}

void CFDCAssCreationFirstAgencement_Plateforme::CochePlateforme(const IPlateforme& clPlateforme)
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nTableCherche(POINTEUR, sFormatePointeur(&clPlateforme));
    if (nLigne <= 0) return;
    EcritValeurChampIndEntier(COCHE, nLigne, 1);
    MajActivationTable();
}

void CFDCAssCreationFirstAgencement_Plateforme::MajActivationTable()
{
    const CGardeContexteChamp clGarde(*this);
    ActiveDesactiveChamp(TABLE, nLitValeurChamp(CHOIX) == CHOIX_COCHEES);
}

bool CFDCAssCreationFirstAgencement_Plateforme::bChoixDefaut()
{
    const CGardeContexteChamp clGarde(*this);
    return nLitValeurChamp(CHOIX) == CHOIX_TOUTES;
}

CFDCAssCreationFirstAgencement_Plateforme::CPlateformes
CFDCAssCreationFirstAgencement_Plateforme::GetPlateformesCochees()
{
    const CGardeContexteChamp clGarde(*this);
    CPlateformes tab;
    // Rows count from 1 and the vector from 0: a tick in row 3 yields entry 2. CHOIX isn't looked
    // at here, so bChoixDefaut has to be asked as well.
    for (int i = 1; i <= std::ssize(m_tabPlateformes); ++i)
        if (nLitValeurChampInd(COCHE, i)) tab.push_back(m_tabPlateformes[static_cast<std::size_t>(i - 1)]);
    return tab;
}

void CFDCAssCreationFirstAgencement_Plateforme::AjoutePlateformeConfiguration()
{
    const CGardeContexteChamp clGarde(*this);
    std::vector<int> tabCodes;
    // The code of the first device stands for the whole page; an empty page passes no code.
    if (!m_tabPlateformes.empty()) tabCodes.push_back(m_tabPlateformes.front()->nGetCode());
    CFAjoutePlateformeConfigPrj clDialogue(std::move(tabCodes), m_tabPlateformes, pGetFenetre());
    clDialogue.FixeSourceLibelle(sLitNomChamp(LIBELLE, true));
    // Validating without a choice adds nothing. A device picked here arrives ticked, unlike those
    // of RemplitPlateformes.
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE && clDialogue.pGetChoix())
        AjoutePlateforme(clDialogue.pGetChoix(), true);
}
