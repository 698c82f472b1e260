#include "module/interface/window_editor_interface.h"

#include "base/files/paths.h"
#include "base/ui/host_services.h"
#include "elements/base/property_ids.h"
#include "elements/base/window_element.h"
#include "module/module_object.h"
#include "module/module_state.h"
#include "platform/host/interface/registre_elements_hote.h"
#include "view/document/window_templates.h"
#include "view/window_document.h"
#include "wizards/support/window_object_manipulator.h"

#include <algorithm>

namespace {
// What people read: other languages keep their own.
constexpr int s_tabTextesLangue[] = {PROP_LIBELLE,         PROP_BULLE,          PROP_NOTE,
                                     PROP_MESSAGE,         PROP_TITRENOTE,      PROP_ATTTITREFENAIDE,
                                     PROP_ATTTEXTEFENAIDE, PROP_CONTENUINITIAL, PROP_TITRE};

CTReference<CObjetFenetre> clFenetre(const CTReference<CObjetKX>& clObjet)
{
    return CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()));
}

CEBase* pElement(CObjetFenetre* pclObjet, CEBase* pclElement)
{
    return pclElement || !pclObjet ? pclElement : pclObjet->pGetFenetre();
}

// Whoever had the place gets the element's.
bool bEchangeOrdre(CObjetFenetre& clObjet, CEBase& clElement, int nOrdre)
{
    const int nActuel = clElement.nLitProp(PROP_ORDRE);
    if (nActuel <= 0) return false;
    if (nActuel == nOrdre) return true;
    auto* pclConteneur = static_cast<CEBase*>(clElement.pGetParent());
    CEBase* pclAutre = clObjet.pChercheEnfantOrdre(pclConteneur, nOrdre, &clElement);
    if (pclAutre) pclAutre->bEcritProp(PROP_ORDRE, nActuel);
    return clElement.bEcritProp(PROP_ORDRE, nOrdre);
}

bool bChangeAltitude(CObjetFenetre& clObjet, CEBase& clElement, int nAltitude)
{
    CElementSelection* pclConteneur = clElement.pGetParent();
    if (!pclConteneur) pclConteneur = clObjet.pGetFenetre();
    if (pclConteneur->nIndiceEnfant(&clElement) < 0) return false;
    pclConteneur->DeplaceEnfant(&clElement, std::clamp(nAltitude, 0, pclConteneur->nGetNbEnfants() - 1));
    return true;
}
} // namespace

// ---- Windows ---------------------------------------------------------------------------------------------------

CDocFenTemplate* CEditeurFenetreInterf::pGetDocTemplateFenetre()
{
    return dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(m_clManip.nGetType()));
}

CDocFenetre* CEditeurFenetreInterf::pGetDocument(const CObjetFenetre& clObjet)
{
    const CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    return pclModele ? static_cast<CDocFenetre*>(pclModele->pChercheDocumentParNomLogique(clObjet.sGetNom())) : nullptr;
}

void CEditeurFenetreInterf::SignaleChangement(const CObjetFenetre& clObjet)
{
    if (auto* pclElements = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE))
        pclElements->Enregistre(m_clManip.nGetType(), clObjet.sGetNom());
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pCreeObjet(const CXYString& sNom)
{
    CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pCreeObjetDepuisBuffer(sNom));
    if (!clObjet) return nullptr;
    CListeLangue clLangues;
    if (IProjetHote* pclProjet = clObjet->pGetProjet())
        for (const int nLangue : pclProjet->tabGetLangues()) clLangues.nAjouteLangue(nLangue);
    clObjet->InitialiseNouvelleFenetre(clLangues);
    clObjet->FinaliseNouvelleFenetre();
    return clObjet;
}

// The files that it names are told from its own folder.
CTReference<CObjetFenetre> CEditeurFenetreInterf::pCharge(CTReference<CObjetFenetre> clObjet, const CXYString& sChemin)
{
    if (!clObjet || clObjet->bAElementFenetre()) return clObjet;
    _CXErrorModule355 clErreur;
    if (clObjet->nCharge(0, clErreur) != CHARGE_OK) return nullptr;
    if (!sChemin.bEstVide()) {
        CCheminLong clRepertoire;
        clRepertoire.AffecteRepertoire(sChemin);
        clObjet->bChangeRepertoireDependances(clRepertoire.pszGetTexte());
    }
    return clObjet;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pOuvreObjet(const CXYString& sNom, const CXYString& sChemin)
{
    if (sNom.bEstVide() && sChemin.bEstVide()) return nullptr;
    return pCharge(clFenetre(m_clManip.pOuvreObjetParNom(sNom, sChemin, false)), sChemin);
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pChargeObjetDepuisFichier(const CXYString& sChemin)
{
    CTReference<CObjetFenetre> clObjet = pCharge(clFenetre(m_clManip.pOuvreObjetLectureEcriture(sChemin)), sChemin);
    if (clObjet) clObjet->FixeModifie(false);
    return clObjet;
}

CTReference<CObjetFenetre> CEditeurFenetreInterf::pOuvreOuCreeObjet(const CXYString& sNom)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    const CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, sNom) : nullptr;
    return pclDoc ? CTReference<CObjetFenetre>(pclDoc->pGetObjetFenetre()) : pCreeObjet(sNom);
}

bool CEditeurFenetreInterf::bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin)
{
    if (CDocFenetre* pclDoc = pGetDocument(clObjet)) return pclDoc->DoFileSave();
    if (!sChemin.bEstVide()) {
        CCheminLong clRepertoire;
        clRepertoire.AffecteRepertoire(sChemin);
        clObjet.bChangeRepertoireDependances(clRepertoire.pszGetTexte(), false);
    }
    _CXErrorModule355 clErreur;
    if (!clObjet.bEcritFichier(sChemin.bEstVide() ? nullptr : sChemin.sGetChaine(), nullptr, &clErreur)) return false;
    SignaleChangement(clObjet);
    return true;
}

void CEditeurFenetreInterf::DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption)
{
    clObjet.Declare(pclCollecteur, nOption, true);
    if (!pGetDocument(clObjet)) SignaleChangement(clObjet);
}

bool CEditeurFenetreInterf::CreeFenetre(const CXYString& sNom, int nOuverture, bool bEcriture)
{
    CDocFenTemplate* pclModele = pGetDocTemplateFenetre();
    if (!pclModele) return false;
    return sNom.bEstVide() ? pclModele->pOuvreDocument(nOuverture, nullptr, 0, true, bEcriture) != nullptr
                           : pclModele->pOuvreDocument(OUVERTURE_NOM, sNom, 0, true, bEcriture) != nullptr;
}

bool CEditeurFenetreInterf::FermeDocumentObjet(CObjetFenetre& clObjet)
{
    CDocFenetre* pclDoc = pGetDocument(clObjet);
    if (!pclDoc) return false;
    if (clObjet.bEstNouveau()) pclDoc->SetModifiedFlag(TRUE);
    if (!pclDoc->SaveModified()) return false;
    pclDoc->OnCloseDocument();
    return true;
}

// ---- Elements --------------------------------------------------------------------------------------------------

CEBase* CEditeurFenetreInterf::pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie)
{
    return clObjet.pChercheElementParNom(sNom, bQualifie);
}

CXYString CEditeurFenetreInterf::sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement)
{
    return pclElement ? pclElement->NomComplet() : clObjet.sGetNom();
}

bool CEditeurFenetreInterf::LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur)
{
    const CEBase* pcl = pElement(pclObjet, pclElement);
    return pcl && pcl->LitPropElement(nId, clValeur);
}

bool CEditeurFenetreInterf::LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                                   CAny& clValeur)
{
    const CEBase* pcl = pElement(pclObjet, pclElement);
    return pcl && pcl->LitPropAgencement(nId, nLangue, clValeur);
}

bool CEditeurFenetreInterf::LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                                             CTStringPL& clTextes)
{
    const CEBase* pcl = pElement(pclObjet, pclElement);
    return pcl && pcl->LitPropTousAgencementsTexte(nId, clTextes);
}

bool CEditeurFenetreInterf::EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur)
{
    if (!pclElement) return clObjet.pGetFenetre()->bEcritProp(nId, nValeur);
    if (nId == PROP_ZORDER) return bChangeAltitude(clObjet, *pclElement, nValeur);
    if (nId == PROP_ORDRE) return bEchangeOrdre(clObjet, *pclElement, nValeur);
    if (!pclElement->bEcritProp(nId, nValeur)) return false;
    pclElement->AppliquePosition(true);
    return true;
}

bool CEditeurFenetreInterf::EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                const CXYString& sTexte)
{
    if (pclElement && nId == PROP_NOM) {
        const CXYString sAncien = pclElement->NomComplet();
        pclElement->FixeNom(sTexte);
        if (ICodeObjet* pclCode = clObjet.pGetObjetCode(); pclCode && pclCode->bNoeudExiste(sAncien))
            pclCode->RenommeNoeud(sAncien, pclElement->NomComplet());
        return true;
    }
    if (pclElement) return pclElement->bEcritProp(nId, sTexte);
    if (nId == PROP_NOM) {
        if (CDocFenetre* pclDoc = pGetDocument(clObjet))
            pclDoc->RenommeElement(sTexte);
        else
            clObjet.Renomme(sTexte);
        return true;
    }
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (nId == PROP_IMAGE || nId == PROP_IMAGEFOND) return clFenetre.bEcritPropTousAgencements(nId, CAny(sTexte));
    return clFenetre.bEcritProp(nId, sTexte);
}

bool CEditeurFenetreInterf::EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId,
                                                  const CAny& clValeur)
{
    return pElement(&clObjet, pclElement)->bEcritProp(nId, clValeur);
}

bool CEditeurFenetreInterf::EcritProprieteTousAgencements(CEBase& clElement, int nId, const CAny& clValeur)
{
    return std::ranges::count(s_tabTextesLangue, nId) ? clElement.bEcritProp(nId, clValeur)
                                                      : clElement.bEcritPropTousAgencements(nId, clValeur);
}

// ---- As the host sees every editor -----------------------------------------------------------------------------

IEdModuleTarget* CEditeurFenetreInterf::pGetModuleTarget() { return g_pclEditFenetre; }
IEdDocTemplateObjet* CEditeurFenetreInterf::pGetDocTemplateObjet() { return pGetDocTemplateFenetre(); }

IEdObjet* CEditeurFenetreInterf::pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions)
{
    constexpr int AVEC_CONTENU = 1;
    if (nGenreDeType(static_cast<int>(stInfo.dwType)) != nGenreDeType(m_clManip.nGetType())) return nullptr;
    CTReference<CObjetFenetre> clObjet = clFenetre(m_clManip.pOuvreObjetParNom(
        stInfo.pszNom, stInfo.pszNomPhysique, false, 0, nullptr, nullptr, stInfo.pclProjet));
    if (nOptions & AVEC_CONTENU) clObjet = pCharge(std::move(clObjet), stInfo.pszNomPhysique);
    return clObjet ? clObjet.pclDetache() : nullptr;
}
