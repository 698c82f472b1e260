#include "view/document/template_renaming.h"

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "features/templates/template_update_feature.h"
#include "platform/host/interface/project/project.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
bool bSuitNouveauChemin(CDocFenetre& clDoc, const CObjetFenetre& clModele, const CXYString& sAncienChemin)
{
    bool bChange = false;
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre())) {
        if (!bMemeChemin(cl->sGetCheminStocke(), sAncienChemin)) continue;
        cl->SuitCopie(clModele.sGetNom(), clModele.sGetCheminFichier(), cl->dwGetVersion(),
                      [](std::uint64_t qwIdentifiant) { return qwIdentifiant; });
        bChange = true;
    }
    return bChange;
}

void FaitSuivre(const CXYString& sElement, CDocFenTemplate& clEditeur, const CObjetFenetre& clModele,
                const CXYString& sAncienChemin)
{
    const bool bOuvert = clEditeur.pChercheDocumentParNomLogique(sElement);
    CDocFenetre* pclDoc = clEditeur.pOuvreDocument(OUVERTURE_NOM, sElement, 0, false);
    if (!pclDoc) return;
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    const bool bModifie = pclDoc->IsModified();
    if (pclDoc->bEstModifiable() && bSuitNouveauChemin(*pclDoc, clModele, sAncienChemin)) {
        pclDoc->SetModifiedFlag(TRUE);
        pclDoc->clGetContremaitre().OublieEtatSauve();
        if (!bModifie) pclDoc->DoFileSave();
    }
    if (bOuvert || !clGarde->bVivant()) return;
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
}
} // namespace

// Only those are opened that follow something which the project doesn't know any more.
void PropageCheminModele(const CObjetFenetre& clModele, const CXYString& sAncienChemin)
{
    const CTReference<IProjetHote> clProjet(pGetProjetModeles());
    if (!clProjet) return;
    const CWaitCursor clAttente;
    for (const int nType : {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS}) {
        CDocFenTemplate* pclEditeur = pGetModeleFenetres(nType);
        if (!pclEditeur) continue;
        for (const CXYString& sElement : clProjet->tabGetElements(nType))
            if (nCompareNomLogique(sElement, clModele.sGetNom()) != 0 &&
                std::ranges::any_of(tabGetModelesSuivis(sElement, nType),
                                    [&](const stMODELESUIVI& st) { return !clProjet->nGetTypeElement(st.sModele); }))
                FaitSuivre(sElement, *pclEditeur, clModele, sAncienChemin);
    }
}
