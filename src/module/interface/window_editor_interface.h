#pragma once

#include "autres/commun_editeur/editor_object_base.h"
#include "module/interface/shared_editor_functions.h"
#include "module/interface/window_editor.h"

class CDocFenetre;
class CManipObjetFenetre;

// The module's window editor of one kind of windows.
class CEditeurFenetreInterf : public IEditeurFenetre, public CEdEditeurObjetBase, public CEditeurFenPageEtatCommun
{
public:
    explicit CEditeurFenetreInterf(CManipObjetFenetre& clManip) : m_clManip(clManip) {}

    // ---- IEditeurFenetre
    int nGetVersion() override { return 24; }
    IEdEditeurObjet* pGetEditeurObjet() override { return this; }
    IEditeurFenPageEtatCommun* pGetEditeurFenPageEtatCommun() override { return this; }
    CDocFenTemplate* pGetDocTemplateFenetre() override;

    CTReference<CObjetFenetre> pCreeObjet(const CXYString& sNom) override;
    CTReference<CObjetFenetre> pOuvreObjet(const CXYString& sNom, const CXYString& sChemin) override;
    CTReference<CObjetFenetre> pChargeObjetDepuisFichier(const CXYString& sChemin) override;
    CTReference<CObjetFenetre> pOuvreOuCreeObjet(const CXYString& sNom) override;
    bool bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin = {}) override;
    void DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption) override;
    bool CreeFenetre(const CXYString& sNom, int nOuverture, bool bEcriture) override;
    bool FermeDocumentObjet(CObjetFenetre& clObjet) override;

    CEBase* pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie) override;
    CXYString sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement) override;
    bool LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur) override;
    bool LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                CAny& clValeur) override;
    bool LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                          CTStringPL& clTextes) override;
    bool EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur) override;
    bool EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CXYString& sTexte) override;
    bool EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) override;
    bool EcritProprieteTousAgencements(CEBase& clElement, int nId, const CAny& clValeur) override;

    // ---- IEdEditeurObjet
    IEdModuleTarget* pGetModuleTarget() override;
    IEdDocTemplateObjet* pGetDocTemplateObjet() override;
    bool bEnregistrementAutorise() override { return true; }
    IEdObjet* pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int nOptions) override;

private:
    CDocFenetre* pGetDocument(const CObjetFenetre& clObjet); // that shows it
    CTReference<CObjetFenetre> pCharge(CTReference<CObjetFenetre> clObjet, const CXYString& sChemin);
    void SignaleChangement(const CObjetFenetre& clObjet);

    CManipObjetFenetre& m_clManip;
};
