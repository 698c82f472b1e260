// The host converts windows with the help of the editor, which tells it so at its start.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/host/host_services.h"
#include "conversion/engine/window_engine.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object_manipulator.h"

namespace {
// Translates the kinds that the conversion works with into the editor's own objects. A negative
// answer from nGenreDeType marks a kind unknown here, which gets null or false without being
// looked up further.
class CGenresConversion final : public IGenresConversion
{
public:
    CManipObjetFenetre* pGetManip(int nGenre) override
    {
        return nGenreDeType(nGenre) < 0 ? nullptr : pGetManipParType(nGenre);
    }
    bool bGetFiltreFichiers(int nGenre, CXYString& sFiltre) override
    {
        const CDocKXTemplate* pcl = nGenreDeType(nGenre) < 0 ? nullptr : pGetDocTemplateParType(nGenre);
        CString sTexte;
        if (!pcl || !pcl->GetDocString(sTexte, CDocTemplate::filterExt)) return false;
        sFiltre = sTexte.GetString();
        return true;
    }
    // A reference can't say that there is none, so the kind must be one that has an editor.
    IEditeurFenetre& clGetEditeur(int nGenre) override { return *pGetEditeurParType(nGenre); }
};
CGenresConversion s_clGenres;

const CEtapeModule s_clConversion(eETAPEMODULE::Conversion, [](CEditFenetre&) {
    auto* pclRegistre = nAppelleApplicationHote<IRegistreMutagene>(SERVICE_CONVERSION);
    // A host without this service is no error: the step answers true all the same.
    if (!pclRegistre) return true;
    const auto clEditeur = clCreeCompte<CMutageneFen>(s_clGenres);
    // One object serves all four kinds, the same ones that EDITEURS lists for the synchronisation
    // with the analysis.
    for (const int nGenre : {2, 18, 8, 20}) pclRegistre->Enregistre(nGenre, *clEditeur);
    return true;
});
} // namespace
