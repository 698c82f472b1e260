#include "features/templates/template_update_feature.h"

#include "templates/update/control_replacement.h"
#include "elements/properties/property_ids.h"
#include "elements/base/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/template_control_updates.h"
#include "templates/model/template_inheritance.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// Everything that keeps the template from being applied is told at once.
bool bVerifieApplication(CDocFenetre& clDoc, CObjetFenetre& clModele, const CMajChampListe& clListe)
{
    constexpr int ERREUR_CONFLITS = 3550031;
    std::vector<CXYString> tabLignes;
    if (clModele.nGetType() == FENETRE_MODELECHAMPS &&
        clModele.pGetFenetre()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME) !=
            clDoc.pGetElementRacine()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME))
        tabLignes.emplace_back(
            u"- Ce modèle de champ n'utilise pas les mêmes unités de tailles et positions que la fenêtre.");
    for (const CEBase* pcl : clListe.tabGetConflits())
        tabLignes.push_back(sChaineFormatee(u"- Conflit de nom avec le champ '%s'", pcl->sGetNom().sGetChaine()));
    if (tabLignes.empty()) return true;

    clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_CONFLITS, clDoc.pGetObjetFenetre()->sGetNom().sGetChaine(),
                                       clModele.sGetNom().sGetChaine());
    for (const CXYString& sLigne : tabLignes) clDoc.clGetErreur().AjouteLigneMessage(sLigne);
    return false;
}

// The root takes the template's properties, but for those that tell where it is, and those that the window keeps.
void MajElementRacine(CEBase& clRacine, CEBase& clModele)
{
    constexpr int DE_PLACE[] = {PROP_PLAN,           PROP_AUTOEXTENSION,      PROP_TAUXANCRAGEDROITE,
                                PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR};
    const CTReference<CHeritage> clSurcharges = clRacine.pDetacheLienModele();
    if (clSurcharges) clSurcharges->MemoriseValeurs();
    const POINT pt = clRacine.GetPosition();
    std::vector<CAny> tabPlace;
    for (const int nId : DE_PLACE) tabPlace.push_back(clRacine.LitPropValeur(nId));

    clRacine.CopieProprietesDe(clModele);
    clRacine.CopiePropAgencementDe(clModele, PROP_COULEURFOND, PROP_COULEURFOND);
    for (std::size_t i = 0; i < tabPlace.size(); ++i) clRacine.bEcritProp(DE_PLACE[i], tabPlace[i]);
    clRacine.ModifieTaille(clModele.GetTaille(), false);
    if (clRacine.bEstChamp())
        clRacine.Deplace(pt);
    else if (clRacine.bFenetreExiste()) // the view draws it; shown by itself, it would cover the handles
        ShowWindow(clRacine.pGetHwnd(), SW_HIDE);

    clRacine.pGetHeritage(true);
    if (clSurcharges) clSurcharges->AppliqueSurcharges(clRacine);
}

// A group that is open would go on naming elements that are gone.
void TermineHistorique(CDocFenetre& clDoc)
{
    clDoc.clGetContremaitre().bFinModification();
    clDoc.clGetContremaitre().VideHistorique();
    clDoc.clGetContremaitre().OublieEtatSauve();
}
} // namespace

bool CFoncMajIrreversible::bAnnule(CDocument* pclDoc, CView*)
{
    pclDoc->UpdateAllViews(nullptr);
    return false;
}

// ---- One layer ------------------------------------------------------------------------------------------------------

CFoncTemplateMaj::CFoncTemplateMaj(const CXYString& sModele, CTemplateBase* pclPrecedent, DWORD dwOptions)
    : m_clPrecedent(pclPrecedent), m_sModele(sModele), m_dwOptions(dwOptions)
{
}

CFoncTemplateMaj::~CFoncTemplateMaj() = default;

CTReference<CTemplateBase> CFoncTemplateMaj::pCreeNouveauTemplate() const { return clCreeCompte<CTemplateFenetre>(); }

CEBase& CFoncTemplateMaj::pGetElementCible(CObjetFenetre& clObjet) const { return *clObjet.pGetElementPrincipal(); }

bool CFoncTemplateMaj::bPeutMettreAJour(CObjetFenetre& clObjet) const
{
    return m_clPrecedent || bAccepteModeleFenetre(clObjet);
}

// One template at most gives the window its properties.
bool CFoncTemplateMaj::bTemplatePrincipal(CObjetFenetre& clObjet) const
{
    const CEBase& clRacine = pGetElementCible(clObjet);
    if (m_clPrecedent && m_clPrecedent->bPrincipal()) return true;
    return (m_dwOptions & MAJMODELE_PRINCIPAL) && clRacine.pCastCEFenetre() && !clRacine.pGetModele();
}

bool CFoncTemplateMaj::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (!bPeutMettreAJour(clObjet)) return false;
    const CTReference<CTemplateBase> clNouveau = pCreeNouveauTemplate();
    const int nType = (m_clPrecedent ? m_clPrecedent : clNouveau)->nGetTypeObjet();
    const CTReference<CObjetFenetre> clModele = pOuvreModele(m_sModele, nType, clDoc.clGetErreur());
    if (!clModele || clModele.pclGet() == &clObjet) return false;
    clNouveau->InitDepuisObjet(*clModele);
    clNouveau->FixePrincipal(bTemplatePrincipal(clObjet));
    m_sNom = (m_clPrecedent ? m_clPrecedent : clNouveau)->sGetNom();

    const bool bAJour = m_clPrecedent && m_clPrecedent->dwGetVersion() == clNouveau->dwGetVersion();
    if (bAJour && !(m_dwOptions & MAJMODELE_FORCE))
        TermineHistorique(clDoc);
    else if (!bReconstruit(clDoc, *clModele, *clNouveau))
        return false;
    if (!(m_dwOptions & MAJMODELE_SANSNOTIFICATION)) clDoc.NotifieElementProjet(false);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncTemplateMaj::bReconstruit(CDocFenetre& clDoc, CObjetFenetre& clModele, CTemplateBase& clNouveau)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEBase& clRacine = pGetElementCible(clObjet);
    CMajChampListe clListe(clDoc, clRacine, clModele, m_clPrecedent.pclGet());
    if (!bVerifieApplication(clDoc, clModele, clListe) || !clListe.bCreeElements()) return false;

    if (bVideHistorique()) TermineHistorique(clDoc);
    clListe.PrepareMaj();
    const int nPlace = clObjet.nIndiceTemplate(m_clPrecedent.pclGet());
    clObjet.RetireTemplate(m_clPrecedent.pclGet());
    clObjet.AjouteTemplate(&clNouveau, nPlace);
    if (clNouveau.bPrincipal()) {
        clRacine.FixeModele(&clNouveau);
        MajElementRacine(clRacine, *clModele.pGetElementPrincipal());
    }
    // From then on the root's code is the window's own.
    if (!m_clPrecedent && clNouveau.bEstTemplateChamp())
        CCodeElement(*clModele.pGetElementPrincipal()).DonneA(clRacine);
    clListe.TermineMaj(clNouveau);
    clRacine.AppliquePosition(false);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS); // while the elements that they may have selected still exist
    return true;
}

void CFoncTemplateMaj::sGetDescription(CXYString& sTexte) { bFormateRessourceXY(9433, sTexte, m_sNom.sGetChaine()); }

// ---- Several --------------------------------------------------------------------------------------------------------

std::vector<CTReference<CTemplateBase>> tabGetTemplates(const CObjetFenetre& clObjet)
{
    std::vector<CTReference<CTemplateBase>> tab;
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) tab.emplace_back(clObjet.pGetTemplate(i));
    return tab;
}

bool bAccepteModeleFenetre(const CObjetFenetre& clObjet)
{
    return !clObjet.bEstModele() || g_bModeInterne ||
           std::ranges::all_of(tabGetTemplates(clObjet), [](const auto& cl) { return cl->bEstTemplateChamp(); });
}

std::unique_ptr<CFoncUtil> pCreeFoncMaj(CTemplateBase& clTemplate, DWORD dwOptions)
{
    if (clTemplate.bEstTemplateChamp()) return std::make_unique<CFoncTemplateChampMajAll>(clTemplate, dwOptions);
    return std::make_unique<CFoncTemplateMaj>(clTemplate.sGetCheminTemplate(), &clTemplate, dwOptions);
}

// The one that gives the window its size comes first. Instances of one template are done together, and have other
// layers then.
bool bMajModeles(CDocFenetre& clDoc, std::vector<CTReference<CTemplateBase>> tabTemplates, DWORD dwOptions)
{
    std::ranges::stable_partition(tabTemplates,
                                  [](const auto& cl) { return !cl->bEstTemplateChamp() && cl->bPrincipal(); });
    bool bTous = true;
    for (const CTReference<CTemplateBase>& clTemplate : tabTemplates) {
        if (!clTemplate->pGetObjetFenetre()) continue;
        const DWORD dwVersion = nVersionFichierModele(clTemplate->sGetCheminTemplate(), clTemplate->nGetTypeObjet());
        if (dwVersion && dwVersion == clTemplate->dwGetVersion() && !(dwOptions & MAJMODELE_FORCE)) continue;
        const eEXECUTION eResultat = clDoc.bExecuteFoncUtil(pCreeFoncMaj(*clTemplate, dwOptions), nullptr);
        if (eResultat == eEXECUTION::PERDU || eResultat == eEXECUTION::REFUS) return false;
        bTous = bTous && eResultat == eEXECUTION::FAIT;
    }
    return bTous;
}
