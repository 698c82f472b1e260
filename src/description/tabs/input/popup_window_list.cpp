/*
 * Refills a dialog list with the names of the current project's elements, those of kind
 * FENETRE_NORMALE before those of kind FENETRE_INTERNE, passing over the window given as second
 * argument.
 */
#include "description/tabs/input/popup_window_list.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"

void RemplitListeFenetresPopup(const char16_t* pszListe, const CObjetFenetre* pclSauf)
{
    constexpr UINT IDS_SANSFENETRE = 10061;
    IProjetHote* pclProjet = pGetProjetCourant();
    nListeVide(pszListe);
    for (const int nGenre : {FENETRE_NORMALE, FENETRE_INTERNE})
        for (const CXYString& sFenetre : pclProjet ? pclProjet->tabGetElements(nGenre) : std::vector<CXYString>())
            if (!pclSauf || !bMemeNom(sFenetre, pclSauf->sGetNom())) nListeAjoute(pszListe, sFenetre);
    // With no current project both loops run over an empty vector, so the placeholder row appears
    // then too.
    if (nListeNombre(pszListe) > 0) return;
    AjouteElementListeResValeurChaine(pszListe, IDS_SANSFENETRE, u"");
    DesactiveChamp(pszListe);
}
