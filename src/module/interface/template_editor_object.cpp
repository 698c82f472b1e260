/*
 * Presents style sheets to the host through the interfaces it uses for editable objects. The
 * single editor object gets a sheet from the template manager by its path and wraps it in a
 * CEdObjetGabarit, which counts its references and deletes itself. Comparisons start from the same
 * lookup.
 */
#include "module/interface/template_editor_object.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "checks/compare/template_comparison_manager.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "templates/model/template_manager.h"
#include "view/editview/template_document_factory.h"

CEdEditeurGabarit& clGetEditeurGabarit()
{
    static CEdEditeurGabarit s_clEditeur;
    return s_clEditeur;
}

IEdModuleTarget* CEdEditeurGabarit::pGetModuleTarget() { return g_pclEditFenetre; }
IEdDocTemplateObjet* CEdEditeurGabarit::pGetDocTemplateObjet() { return CDocGabTemplate::pGet(); }
// Index 0 gives the one type there is; 0 says that there are no more.
int CEdEditeurGabarit::nGetTypeObjet(int nLequel) { return nLequel == 0 ? int{TYPE_FEUILLESTYLE} : 0; }
CTReference<IXStream> CEdEditeurGabarit::SerialiseEnMemoire(const STInfoExplorateur&) { return nullptr; }

IEdObjet* CEdEditeurGabarit::pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int)
{
    const CXYString sChemin(stInfo.pszNomPhysique);
    const auto clFeuille =
        !sChemin.bEstVide() && bFichierExiste(sChemin) ? pGetGabaritManager()->pGetFeuilleLue(sChemin) : nullptr;
    // The new object already carries one reference, which the caller has to release.
    return clFeuille ? new CEdObjetGabarit(clFeuille) : nullptr;
}

IDiffObjetManager* CEdEditeurGabarit::pCreeDiff(const CXYString&, const CXYString& sChemin, DWORD)
{
    const auto clFeuille = bFichierExiste(sChemin) ? pGetGabaritManager()->pGetFeuilleLue(sChemin) : nullptr;
    // Detached so that the object survives the temporary reference and passes to the caller.
    return clFeuille ? CTReference(new CDiffGabarit(clFeuille)).pclDetache() : nullptr;
}

bool CEdEditeurGabarit::nSauveObjet(IEdObjet& clObjet)
{
    const auto* pclGabarit = dynamic_cast<const CEdObjetGabarit*>(&clObjet);
    // Nothing is written: success means that the sheet could be loaded again. An object of another
    // class gives false.
    return pclGabarit && pclGabarit->clGetFeuille().bRecharge();
}

// The sheet must not be null. Its name is copied here and doesn't follow later changes, unlike the
// file name, which is asked of the sheet each time.
CEdObjetGabarit::CEdObjetGabarit(const CTReference<CGabaritFile>& clFeuille)
    : m_clFeuille(clFeuille), m_sNom(clFeuille->GetNomGabarit().sNom)
{
}

CEdObjetGabarit::~CEdObjetGabarit() = default;

int CEdObjetGabarit::nRelease()
{
    // Kept in a local, since the member is gone after the delete.
    const int nReste = --m_nReferences;
    if (nReste == 0) delete this;
    return nReste;
}

int CEdObjetGabarit::nGetType() { return TYPE_FEUILLESTYLE; }
CXYString CEdObjetGabarit::sGetNomFichier() { return m_clFeuille->sGetChemin(); }
