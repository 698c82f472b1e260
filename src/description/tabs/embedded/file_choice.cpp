#include "description/tabs/embedded/file_choice.h"

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/files/whole_files.h"
#include "description/framework/tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"

void ParcourtFichierPropriete(CFOngletBase& clOnglet, const stCHOIXFICHIER& stChoix)
{
    const int nId = nIdProprieteParNomControle(sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp")));
    if (nId < 0) return;
    CFileDialogSQE clFichier(TRUE, stChoix.pszExtension, clOnglet.sGetPropriete(nId), OFN_HIDEREADONLY,
                             sTexteRessource(stChoix.nIdFiltre), CWnd::FromHandle(clOnglet.pHandleFenetre()));
    if (clFichier.DoModal() != IDOK) return;
    CString sChemin = clFichier.GetPathName();
    if (!stChoix.bRelatif) return clOnglet.SetProprieteTexte(nId, sChemin.GetString());
    if (bRendCheminRelatif(sChemin, clOnglet.sGetRepertoireImagesDefaut()))
        clOnglet.SetProprieteTexte(nId, sChemin.GetString());
}
