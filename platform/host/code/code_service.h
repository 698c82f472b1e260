#pragma once
// The code of the project's elements, and how the project names them.

#include "platform/host/application/settings.h"
#include "platform/host/code/click_actions.h"
#include "platform/host/code/code_events.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/code_events.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/code/code_view.h"
#include "platform/host/interface/code/element_accounts.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/code/names_in_code.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/code/part_procedures.h"
#include "platform/host/interface/code/template_code.h"
#include "platform/host/interface/tools/window_tools.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

class CCompilationHote;
class CServiceCode;

// Nodes by full name, and their code by event.
struct stNOEUDCODE
{
    ULONGLONG ullIdentifiant = 0;
    std::map<int, CXYString> tabCode;   // the part's own; an empty text keeps the template's away
    std::map<int, CXYString> tabModele; // of the template that it follows
    std::set<int> tabOfferts;           // optional events; told again whenever the node is declared
    int nGenre = 0, nContenu = 0;       // as tabOfferts

    const CXYString* psGetCode(int nEvenement) const; // null without
    bool bAvecCode() const { return !tabCode.empty() || !tabModele.empty(); }
};
using CNoeudsCode = std::map<std::u16string, stNOEUDCODE, stORDRESANSCASSE>;

constexpr const char16_t* NOEUD_PROCEDURES = u"PROCEDURE"; // below a part: its procedures, a node for each

class CCodeObjet : public CImplAddRefRelease<ICodeObjet>,
                   public IEvenementsCode,
                   public ICodeModele,
                   public IVueCode,
                   public IProceduresPartie,
                   public INomsCode
{
public:
    CCodeObjet(CServiceCode& clService, int nType, const CXYString& sNom)
        : m_clService(clService), m_nType(nType), m_sNom(sNom)
    {
    }
    ~CCodeObjet() override;

    int nGetType() const { return m_nType; }
    const CXYString& sGetNom() const { return m_sNom; }

    struct stREFERENCE
    {
        std::u16string sNoeud, sLigne; // whose code it is, and the first line that names the part
        bool operator==(const stREFERENCE&) const = default;
    };
    std::vector<stREFERENCE> tabGetReferences(const CXYString& sPartie) const;

    bool bGetCode(const CXYString& sPartie, int nEvenement, CXYString& sCode) override;
    void FixeCode(const CXYString& sPartie, int nEvenement, const CXYString& sCode) override;
    bool bSupprimeCode(const CXYString& sPartie, int nEvenement) override;
    void DeclareNoeud(const CXYString& sPartie, ULONGLONG ullIdentifiant, ICodeDetache* pclCode) override;
    CTReference<ICodeDetache> RetireNoeud(const CXYString& sPartie) override;
    void RenommeNoeud(const CXYString& sAncien, const CXYString& sNouveau) override;
    bool bNoeudExiste(const CXYString& sPartie) override { return pstCherche(sPartie); }
    bool bGetIdentifiantNoeud(const CXYString& sPartie, ULONGLONG& ullIdentifiant) override;
    CXYString sChercheNoeud(ULONGLONG ullIdentifiant) override;
    void Renomme(const CXYString& sNom) override;
    void Rafraichit() override {}
    DWORD dwGetIndicateurs() override;
    void FixeModifie(bool bModifie) override;
    bool bLit(CKXBuffer& clCode) override;
    void Ecrit(CKXBuffer& clCode) override;
    void OffreEvenement(const CXYString& sPartie, int nEvenement, bool bOffert) override;
    bool bEvenementOffert(const CXYString& sPartie, int nEvenement) override;
    void FixeGenre(const CXYString& sPartie, int nGenre) override;
    void FixeContenu(const CXYString& sPartie, int nGenre, int nType) override;
    std::vector<CXYString> tabGetProcedures(const CXYString& sPartie) override;
    CXYString sCreeProcedure(const CXYString& sPartie) override;
    bool bSupprimeProcedure(const CXYString& sPartie, const CXYString& sNom) override;
    void SuitCode(const CXYString& sPartie, ICodeObjet& clModele, const CXYString& sPartieModele) override;
    void OublieCodePropre(const CXYString& sPartie) override;
    void QuitteCode(const CXYString& sPartie) override;
    void VideCode(const CXYString& sPartie) override;
    bool bRemplaceNoms(const CNouveauNom& fNouveau) override;
    bool bRenommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar = {}) override;
    bool bNommePartie(const stPARTIERENOMMEE& st, std::span<const std::u16string> tabMontrePar = {}) const override;
    void FixeAvecVue(bool bVue) override;

    int nCompteReferences(const std::u16string& sMot) const; // in its own code
    bool bNommeUnChamp(const std::u16string& sNom) const;    // a control here, or a name that begins as others do
    // Finds a part by its own name, wherever it is; or one that holds others.
    bool bAPartie(const std::u16string& sNom, bool bAvecParties = false) const;
    // Names of controls that nobody has; whose code names them, too. Other elements of the project answer for theirs.
    using CAPartie = std::function<bool(const std::u16string& sElement, const std::u16string& sPartie)>;
    std::vector<stREFERENCE> tabGetNomsPerdus(const CAPartie& fAPartie) const;
    // The node and, when asked, those below it, under names that begin at the node.
    CNoeudsCode tabExtrait(const std::u16string& sPartie, bool bDescendants) const;
    void Insere(const std::u16string& sPartie, const CNoeudsCode& tabNoeuds);

private:
    struct stTEXTECHANGE
    {
        std::u16string sNoeud;
        int nEvenement;
        std::u16string sAvant, sApres;
    };
    struct stRENOMMAGE
    {
        std::u16string sAncien, sNouveau;
        std::vector<stTEXTECHANGE> tabTextes;
    };
    std::vector<stTEXTECHANGE> tabRenomme(const stPARTIERENOMMEE& st,
                                          std::span<const std::u16string> tabMontrePar) const;
    stNOEUDCODE* pstCherche(const CXYString& sPartie);
    void SuitNoeud(const CXYString& sPartie, ICodeObjet& clModele, const CXYString& sPartieModele);
    void OublieProceduresVides(const CXYString& sPartie);

    CServiceCode& m_clService;
    const int m_nType;
    CXYString m_sNom;
    CNoeudsCode m_tabNoeuds;
    CNoeudsCode::value_type* m_pstDernier = nullptr; // callers have many questions about one node
    bool m_bModifie = false;
    std::optional<CNoeudsCode> m_tabSauves;   // as it was before; without, nothing leads back there
    bool m_bStocke = false;                   // what was read or written last holds code
    std::vector<stRENOMMAGE> m_tabRenommages; // the last one first
};

// Service 3.
class CServiceCode : public IObjetHote,
                     public IRegistreElementsHote,
                     public ILanguesElementsHote,
                     public IVerifieNomHote,
                     public IServiceCodeHote,
                     public IEdServiceCode,
                     public IEdServiceNom,
                     public ICompilateurHote,
                     public CEvenementsCode,
                     public CEditeurActions
{
public:
    std::vector<CCodeObjet::stREFERENCE> tabGetReferences(const STInfoExplorateur& stElement,
                                                          const CXYString& sPartie) const; // of an open element
    explicit CServiceCode(CCompilationHote* pclCompilation = nullptr) : m_pclCompilation(pclCompilation) {}

    // ---- IRegistreElementsHote
    int nGetVersion() override { return 18; }
    int nFermeture(int, const CXYString&, bool) override { return 0; }
    void Oublie(int nType, const CXYString& sNom) override;
    void Renomme(int nType, const CXYString& sAncien, const CXYString& sNouveau) override;
    void Enregistre(int nType, const CXYString& sNom) override;
    void FenetreActive(int nType, const CXYString& sNom, bool bActive) override;
    void ModeOuverture(const STInfoExplorateur&, bool) override {}
    void AjouteIndicateurs(const STInfoExplorateur& stElement, DWORD& dwIndicateurs) override;
    int nFixeModeEnregistrement(int nMode) override { return std::exchange(m_nModeEnregistrement, nMode); }
    bool bLangueDeclaree(int nType, const CXYString& sNom, int nLangue) override;
    void DeclareLangue(int nType, const CXYString& sNom, int nLangue) override;
    void RetireLangue(int nType, const CXYString& sNom, int nLangue) override;
    void Reouvre(int nType, const CXYString& sNom) override; // in the version that others see

    // ---- IServiceCodeHote
    CTReference<ICodeObjet> pCreeCodeObjet(const STInfoExplorateur& stElement) override;
    void CompileOptimisee(const STInfoExplorateur&) override {} // code isn't compiled here

    // ---- ICompilateurHote
    void Compile(const STInfoExplorateur& stElement) override;

    // ---- IEdServiceCode
    void DeclareCode(int nReference, const CXYString& sNom, IKXGroup& clGroupe, int nEntree, bool bGroupant) override;
    void TransmetCode(int nReference, const CXYString& sNom, const CSimpleBuffer& clCode, WORD wType,
                      bool bOption) override;
    void Actualise(int, const CXYString&) override {}

    // ---- IEdServiceNom
    void DeclarePrefixe(int nCategorie, int nType, const CXYString& sPrefixe) override;
    bool bReglesActives() override { return true; }
    CXYString sAjoutePrefixe(int nCategorie, int nType, const CXYString& sNom) override;
    CXYString sRetirePrefixe(int nCategorie, int nType, const CXYString& sNom) override;
    CXYString sGetLibelle(const CXYString& sNom) override;
    int nVerifieNom(const CXYString& sNom, int nTypeElement, int nOption) override;
    bool bDitUnChamp(const CXYString& sNom) const; // the name begins as those of controls do

private:
    friend class CCodeObjet;
    CCodeObjet* pCherche(int nType, const CXYString& sNom) const;
    void Place(CCodeObjet& clCode, bool bActif); // what tools read unseen never is the active one
    // Whose part it is: the element that the name begins with, else the one that is active. The name loses the element.
    CCodeObjet* pChercheProprietaire(std::u16string& sPartie) const;

    CCompilationHote* const m_pclCompilation; // null: nothing is compiled
    std::vector<CCodeObjet*> m_tabOuverts;    // the active one comes last
    std::map<std::pair<int, int>, std::u16string> m_tabPrefixes;
    int m_nModeEnregistrement = 0;
    // Languages that an element has no more. All others are taken for declared: files say which they have.
    std::set<std::pair<int, std::u16string>> m_tabLanguesRetirees; // behind the number, type and name
};

// Service 13: the naming alone.
class CServiceNommage : public IObjetHote, public IEdServiceNom, public IVerifieNomHote
{
public:
    explicit CServiceNommage(CServiceCode& clNoms) : m_clNoms(clNoms) {}
    void DeclarePrefixe(int nCategorie, int nType, const CXYString& sPrefixe) override
    {
        m_clNoms.DeclarePrefixe(nCategorie, nType, sPrefixe);
    }
    bool bReglesActives() override { return m_clNoms.bReglesActives(); }
    CXYString sAjoutePrefixe(int nCategorie, int nType, const CXYString& sNom) override
    {
        return m_clNoms.sAjoutePrefixe(nCategorie, nType, sNom);
    }
    CXYString sRetirePrefixe(int nCategorie, int nType, const CXYString& sNom) override
    {
        return m_clNoms.sRetirePrefixe(nCategorie, nType, sNom);
    }
    CXYString sGetLibelle(const CXYString& sNom) override { return m_clNoms.sGetLibelle(sNom); }
    int nVerifieNom(const CXYString& sNom, int nTypeElement, int nOption) override
    {
        return m_clNoms.nVerifieNom(sNom, nTypeElement, nOption);
    }

private:
    CServiceCode& m_clNoms;
};
