#pragma once
// Commands of a client elsewhere, as far as they are the same for all kinds of documents: which document a target
// names, opening and closing it, and the JSON of the answers.

#include "base/containers/json_nodes.h"
#include "platform/host/interface/automation/remote_commands.h"

class CAny;
class CDocKXTemplate;
class CDocumentObjetKX;
class CRedacteurJSON;
class CTabAnyML;
class CXError;

enum eCOMMANDEDISTANTE : WORD
{
    DISTANTE_OUVRE = 2010,
    DISTANTE_FERME = 2012,
    DISTANTE_LITPROPRIETES = 2013,
    DISTANTE_CLIC = 2028,
    DISTANTE_PLAN = 2030,
    DISTANTE_ECRITPROPRIETES = 2034,
    DISTANTE_DEPLACE = 2035,
    DISTANTE_LISTEPROPRIETES = 2036,
    DISTANTE_LISTECREATION = 2038,
    DISTANTE_CREE = 2039,
    DISTANTE_SUPPRIME = 2040,
    DISTANTE_COMBOS = 2041,
    DISTANTE_IMAGE = 4000,
};

// A command and what it is given. The text is read when somebody asks for it, and once.
class CCloudCmdParamImpl : public ICloudCmdParam
{
public:
    CCloudCmdParamImpl(WORD wCommande, int nTypeObjet, const CXYString& sCible, const CXYStringA& sJSON)
        : m_wCommande(wCommande), m_sCible(sCible), m_nTypeObjet(nTypeObjet), m_sJSON(sJSON)
    {
    }
    WORD nGetIdCommande() override { return m_wCommande; }
    int nGetTypeObjet() override { return m_nTypeObjet; }
    const char16_t* pszGetCible() override { return m_sCible.sGetChaine(); }
    CTReference<INoeudJSON> pGetContenuJSON() override;

private:
    WORD m_wCommande;
    CXYString m_sCible;
    int m_nTypeObjet;
    CXYStringA m_sJSON;
    CTReference<INoeudJSON> m_clContenu;
};

class CCloudCmdBase : public CAddRefRelease, public ICloudCmd
{
public:
    int Release() override { return CAddRefRelease::Release(); }
    // Passes on what nobody before knew.
    bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override;
    bool bExecuteCommandeBinaire(ICloudCmdParam&, ICloudCmdReponse&) override { return false; }

protected:
    virtual bool bTransmetCommandesInconnues() const { return false; } // to the host
};

class CCloudCmdDocKXTemplate : public CCloudCmdBase
{
public:
    explicit CCloudCmdDocKXTemplate(CDocKXTemplate& clModele) : m_clModele(clModele) {}

    DWORD nGetTypeObjet() override;
    bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override;

    // Finds the document by the part of the target before its first dot. Opening makes no frame.
    CDocumentObjetKX* pChercheDocument(const CXYString& sCible) const;
    CDocumentObjetKX* pOuvreDocument(const CXYString& sCible) const;

protected:
    virtual void AvantFermeture(CDocumentObjetKX&) {}

private:
    CDocKXTemplate& m_clModele;
};

CXYString sDocumentDeCible(const CXYString& sCible);
CXYString sElementDeCible(const CXYString& sCible); // behind the first dot; empty without one

// ---- Answers. The routines write one member of the object that is being written.

// {"Status":{...}}; always true: the command is answered.
bool EcritStatut(ICloudCmdReponse& clReponse, bool bReussi, const std::u16string& sMessage = {});
void EcritErreurJSON(CRedacteurJSON& clRedacteur, const CXError& clErreur);
bool bEcritValeurJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const CAny& clValeur);
bool bEcritRectJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const RECT& rc);
bool bEcritValeursAgencementJSON(CRedacteurJSON& clRedacteur, const char16_t* pszCle, const CTabAnyML& clValeurs);
bool bLitValeurJSON(const INoeudJSON* pclNoeud, CAny& clValeur);       // false for what is absent or null
void Repond(ICloudCmdReponse& clReponse, CRedacteurJSON& clRedacteur); // closes the object, and sends it
