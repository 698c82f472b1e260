/*
 * Lets the user pick a file for a property and stores its path. The property is found through the
 * window's variable, its kept path is made whole for the dialog, and the new path is shortened
 * again.
 */
#include "description/tabs/embedded/file_choice.h"

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/files/whole_files.h"
#include "base/host/kept_paths.h"
#include "description/framework/tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"

void ParcourtFichierPropriete(CFOngletBase& clOnglet, const stCHOIXFICHIER& stChoix)
{
    const int nId = nIdProprieteParNomControle(sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp")));
    // No property goes by that name, so there is nothing to choose for.
    if (nId < 0) return;
    const CXYString sDossier = clOnglet.sGetRepertoireImagesDefaut();
    CXYString sActuel = clOnglet.sGetPropriete(nId);
    if (!sActuel.bEstVide()) sActuel = sCheminDepuisGarde(sActuel, sDossier);
    CFileDialogSQE clFichier(TRUE, stChoix.pszExtension, sActuel, OFN_HIDEREADONLY, sTexteRessource(stChoix.nIdFiltre),
                             CWnd::FromHandle(clOnglet.pHandleFenetre()));
    if (clFichier.DoModal() != IDOK) return;
    CString sChemin = clFichier.GetPathName();
    if (!stChoix.bToujoursRelatif) return clOnglet.SetProprieteTexte(nId, sCheminGarde(sChemin.GetString(), sDossier));
    // A path that can't be made relative leaves the property unchanged.
    if (bRendCheminRelatif(sChemin, sDossier)) clOnglet.SetProprieteTexte(nId, sChemin.GetString());
}
