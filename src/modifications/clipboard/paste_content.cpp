#include "modifications/clipboard/paste_content.h"

#include "base/text/multilingual_string_lists.h"
#include "binding/model/analysis_clipboard.h"
#include "binding/model/binding_names.h"
#include "binding/model/live_values.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

struct stTYPECOLLE
{
    int nType;
    int nPropriete;
};
constexpr stTYPECOLLE s_tabTypes[] = {{4, PROP_IMAGE},          {38, PROP_IMAGE},           {33, PROP_VALEURINITIALE},
                                      {8, PROP_VALEURINITIALE}, {113, PROP_VALEURINITIALE}, {39, PROP_VALEURINITIALE},
                                      {37, PROP_IMAGEFOND}};
} // namespace

int nGetProprieteColle(int nTypeElement)
{
    const auto* pst = std::ranges::find(s_tabTypes, nTypeElement, &stTYPECOLLE::nType);
    return pst == std::end(s_tabTypes) ? -1 : pst->nPropriete;
}

bool bAccepteContenuColle(int nTypeElement, std::span<const UINT> tabFormats)
{
    const auto bOffre = [&](UINT nFormat) { return std::ranges::count(tabFormats, nFormat) > 0; };
    const bool bImage =
        nTypeElement != TYPE_MULTIMEDIA && (bOffre(CF_BITMAP) || bOffre(CF_DIB) || bOffre(CF_ENHMETAFILE));
    return nGetProprieteColle(nTypeElement) >= 0 && (bImage || bOffre(CF_HDROP)) && !bOffre(g_cfFenetreInfoRapide);
}

// ---- The value ------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetModif::bGetValeur(CXYString& sValeur, CDocEdite& clDoc)
{
    switch (m_nGenreColle) {
    case COLLE_TEXTE:
    case COLLE_RTF:
        sValeur = sLitTexte();
        return true;
    case COLLE_BITMAP:
    case COLLE_DIB:
    case COLLE_METAFICHIER:
        if (!bSauveImage(sValeur, clDoc)) return false;
        sValeur = sCheminColle(*clDoc.pGetObjetFenetre(), sValeur);
        return true;
    case COLLE_FICHIERS:
        if (!bLitFichierDepose(sValeur, 0)) return false;
        sValeur = sCheminColle(*clDoc.pGetObjetFenetre(), sValeur);
        return m_pclElement->nGetTypeElement() == TYPE_MULTIMEDIA ? bEstFichierMedia(sValeur)
                                                                  : bEstFichierImage(sValeur);
    case COLLE_ANALYSE:
        return bGetLiaison(sValeur, clDoc);
    default:
        return false;
    }
}

// Of the first item.
bool CFoncColleDataObjetModif::bGetLiaison(CXYString& sValeur, CDocEdite& clDoc)
{
    COleAnalyseRead clAnalyse;
    IAnalyseGenerique* pclAnalyse = clDoc.pGetDescriptionDonnees();
    if (!bLitAnalyse(clAnalyse, clDoc) || clAnalyse.empty() || !pclAnalyse) return false;
    const COleAnalyse& clElement = clAnalyse.front();
    if (clElement.nGenre != ANALYSE_RUBRIQUE) return false;
    const auto clFichier = pGetSource(pclAnalyse, clElement.sFichier);
    const auto clRubrique = clFichier ? clFichier->pGetRubrique(clElement.sRubrique) : nullptr;
    if (!clRubrique) return false;
    sValeur = sLiaisonRubrique(clFichier->sGetNom(), *clRubrique);
    return true;
}

// ---- The change -----------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetModif::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CXYString sValeur;
    const bool bValeur = bGetValeur(sValeur, clDoc);
    LibereMedium();
    if (!bValeur) return false;

    // What all languages have in common stays so.
    std::vector<int> tabLangues;
    CTStringPL clValeurs;
    const bool bParLangue =
        m_pclElement->nGetNbAgencements() > 1 && m_pclElement->nIndicePropAgencement(m_nPropriete) >= 0 &&
        m_pclElement->LitPropTousAgencementsTexte(m_nPropriete, clValeurs) && clValeurs.bTextesIdentiques();
    for (int i = 0; bParLangue && i < m_pclElement->nGetNbAgencements(); ++i)
        tabLangues.push_back(m_pclElement->nGetNumeroAgencement(i));
    if (tabLangues.empty()) tabLangues.push_back(0);
    for (const int nLangue : tabLangues) {
        auto pclModif = pCreeModifPropChamp(*m_pclElement, m_nPropriete, CAny(sValeur.sGetChaine()), nLangue);
        if (clDoc.bExecuteFoncUtilSansContexte(std::move(pclModif), pclVue)) continue;
        CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        CGroupeFoncUtil::OublieRefaire();
        return false;
    }
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// ---- Scripts --------------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetModif::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s',%d", m_pclElement->NomComplet().sGetChaine(), m_nGenreColle);
    return true;
}

// The element is the one that it was made for.
bool CFoncColleDataObjetModif::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    return clParametres.nGetNbParametre() <= 3 && bPrendPressePapiers(clParametres, 1);
}
