#include "module/automation/remote_commands.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/json_text_writer.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/values/multilingual_value.h"
#include "module/automation/remote_fields.h"
#include "module/entry/execution_object.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/window/pending_input.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/project.h"
#include "view/document/window_document.h"

// ---- Targets --------------------------------------------------------------------------------------------------------

CXYString sDocumentDeCible(const CXYString& sCible)
{
    const std::u16string s = sCible.sGetChaine();
    return s.substr(0, s.find(u'.')).c_str();
}

CXYString sElementDeCible(const CXYString& sCible)
{
    const std::u16string s = sCible.sGetChaine();
    const std::size_t n = s.find(u'.');
    return n == s.npos ? CXYString() : CXYString(s.substr(n + 1).c_str());
}

DWORD CCloudCmdDocKXTemplate::nGetTypeObjet() { return m_clModele.nGetTypeDocument(); }

CDocumentObjetKX* CCloudCmdDocKXTemplate::pChercheDocument(const CXYString& sCible) const
{
    return m_clModele.pChercheDocumentParNomLogique(sDocumentDeCible(sCible));
}

// Only what the project has, and only of this kind: a name is never taken for a path.
CDocumentObjetKX* CCloudCmdDocKXTemplate::pOuvreDocument(const CXYString& sCible) const
{
    if (CDocumentObjetKX* pclDoc = pChercheDocument(sCible)) return pclDoc;
    IProjetHote* pclProjet = pGetProjetCourant();
    const CXYString sNom = sDocumentDeCible(sCible);
    const int nGenre = nGenreDeType(static_cast<int>(m_clModele.nGetTypeDocument()));
    if (!pclProjet || nGenreDeType(pclProjet->nGetTypeElement(sNom)) != nGenre) return nullptr;
    const CXYString sChemin = pclProjet->sGetCheminElement(sNom);
    return sChemin.bEstVide() ? nullptr : m_clModele.pOuvreOuCreeDocument(sChemin, 0, false, true);
}

// ---- Commands -------------------------------------------------------------------------------------------------------

namespace {
template <class T>
T* pclComposantJSON(const char16_t* pszNom)
{
    IGestionnaireComposantes* pcl = pGetFabriqueObjets() ? pGetFabriqueObjets() : g_pclComposanteObjets;
    return pcl ? pcl->pInterroge<T>(pszNom, VERSION_JSON, nullptr) : nullptr;
}
} // namespace

CTReference<INoeudJSON> CCloudCmdParamImpl::pGetContenuJSON()
{
    if (m_clContenu) return m_clContenu;
    if (auto* pclJSON = pclComposantJSON<IContenuJSON>(COMPOSANT_CONTENUJSON))
        m_clContenu = pclJSON->pAnalyse({m_sJSON.sGetChaine(), static_cast<std::size_t>(m_sJSON.nGetLongueur())});
    return m_clContenu;
}

bool CCloudCmdBase::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    auto* pclHote =
        bTransmetCommandesInconnues() ? nAppelleApplicationHote<ICommandesDistantesHote>(SERVICE_CODE) : nullptr;
    return pclHote && pclHote->bExecuteCommandeDistante(clParam, clReponse);
}

bool CCloudCmdDocKXTemplate::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    constexpr UINT TEXTE_MODIFIEE = 2527;
    if (clParam.nGetIdCommande() == DISTANTE_OUVRE)
        return EcritStatut(clReponse, pOuvreDocument(clParam.pszGetCible()) != nullptr);
    if (clParam.nGetIdCommande() != DISTANTE_FERME) return CCloudCmdBase::bExecuteCommande(clParam, clReponse);
    CDocumentObjetKX* pclDoc = pChercheDocument(clParam.pszGetCible());
    // Nobody else could save what the client changed without a view; what the user has in front is his to save.
    auto* pclFenetre = dynamic_cast<CDocFenetre*>(pclDoc);
    if (!pclDoc || (pclFenetre && !bTermineSaisiesEtDescriptions(*pclFenetre))) return EcritStatut(clReponse, false);
    const bool bChange = pclDoc->IsModified() || pclDoc->bModificationsEnAttente();
    if (bChange && (pclDoc->bAvecInterface() || !pclDoc->DoFileSave())) {
        CXYString sQuestion; // its first line says why
        bFormateRessourceXY(TEXTE_MODIFIEE, sQuestion, pclDoc->GetTitle().GetString());
        const std::u16string s = sQuestion.sGetChaine();
        return EcritStatut(clReponse, false, s.substr(0, s.find_first_of(u"\r\n")));
    }
    AvantFermeture(*pclDoc);
    pclDoc->OnCloseDocument();
    return EcritStatut(clReponse, true);
}

// ---- Answers --------------------------------------------------------------------------------------------------------

bool EcritStatut(ICloudCmdReponse& clReponse, bool bReussi, const std::u16string& sMessage)
{
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(bReussi ? ERREUR_AUCUNE : ERREUR_FATALE);
    if (!sMessage.empty()) clErreur.AjouteLigneMessage(sMessage.c_str());
    CRedacteurJSON clRedacteur;
    EcritErreurJSON(clRedacteur, clErreur);
    Repond(clReponse, clRedacteur);
    return true;
}

void Repond(ICloudCmdReponse& clReponse, CRedacteurJSON& clRedacteur)
{
    CXYStringA sJSON;
    clRedacteur.Termine(sJSON);
    clReponse.FixeReponseJSON(sJSON);
}

void EcritErreurJSON(CRedacteurJSON& clRedacteur, const CXError& clErreur)
{
    clRedacteur.AjouteCle(u"Status");
    clRedacteur.OuvreObjet();
    EcritErreur(clRedacteur, clErreur);
    clRedacteur.FermeObjet();
}

bool bEcritValeurJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const CAny& clValeur)
{
    auto* pclGenerateur = pclComposantJSON<IGenerateurJSON>(COMPOSANT_GENERATEURJSON);
    CXYStringA sJSON;
    if (!pclGenerateur || !pclGenerateur->bGenere(clValeur, sJSON)) return false;
    clRedacteur.AjouteCle(pszCle);
    clRedacteur.AjouteTexteBrut(sJSON);
    return true;
}

bool bEcritRectJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const RECT& rc)
{
    const std::pair<const char16_t*, LONG> tab[] = {
        {u"X", rc.left}, {u"Y", rc.top}, {u"Largeur", rc.nLargeur()}, {u"Hauteur", rc.nHauteur()}};
    clRedacteur.AjouteCle(pszCle);
    clRedacteur.OuvreObjet();
    for (const auto& [pszNom, n] : tab) {
        clRedacteur.AjouteCle(pszNom);
        clRedacteur.AjouteEntier(n);
    }
    clRedacteur.FermeObjet();
    return true;
}

// Generic languages, twelve and three of them, have no name but their number.
bool bEcritValeursAgencementJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const CTabAnyML& clValeurs)
{
    constexpr int GENERIQUE_PREMIERE = 19, GENERIQUE_DERNIERE = 30, GENERIQUE_SUITE = 62, NUMERO_SUITE = 13;
    clRedacteur.AjouteCle(pszCle);
    clRedacteur.OuvreObjet();
    for (int i = 0; i < clValeurs.nGetNb(); ++i) {
        const CAnyML& cl = clValeurs.clGetElement(i);
        const int n = cl.m_nLangue;
        const char16_t* pszLangue = pszCultureLangue(n);
        CXYString sNom = pszLangue ? pszLangue : u"";
        if (sNom.bEstVide())
            sNom.nFormate(u"nvx-%d", n >= GENERIQUE_PREMIERE && n <= GENERIQUE_DERNIERE
                                         ? n - GENERIQUE_PREMIERE + 1
                                         : n - GENERIQUE_SUITE + NUMERO_SUITE);
        bEcritValeurJSON(clRedacteur, sNom, cl.m_clValeur);
    }
    clRedacteur.FermeObjet();
    return true;
}

bool bLitValeurJSON(const INoeudJSON* pclNoeud, CAny& clValeur)
{
    return pclNoeud && !pclNoeud->bEstNul() && pclNoeud->LitValeur(clValeur);
}
