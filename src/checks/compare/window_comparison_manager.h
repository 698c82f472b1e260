#pragma once
// One version of a window, as the host's comparison sees it.

#include "checks/compare/element_compare_items.h"
#include "checks/compare/object_comparison.h"
#include "elements/properties/property_modifier.h"

#include <map>
#include <unordered_map>

class CDocFenetre;
class CEFenetre;
class CDiffFusionAgencement;
class CEStyleObjBase;
class CFoncUtil;
class CObjetFenetre;

constexpr int PROPCOMPAREE_MODELES = 0x10000; // the templates that a window follows

class CDiffFenetreEx final : public IDiffObjetManager, public CDiffObjetKX
{
public:
    // The window is loaded. Its documents are those of the template; null: nobody edits it.
    CDiffFenetreEx(CObjetFenetre& clObjet, CDocKXTemplate* pclModele);
    ~CDiffFenetreEx() override;

    CObjetFenetre& clGetObjet() const { return *m_clObjet; }
    CDiffChampRacineEBase& clGetRacine() const { return *m_clRacine; }
    CDocFenetre* pGetDocument() const; // the document that shows this very window; null without

    // ---- What its items ask
    bool bPresent(const CEBase* pclElement, std::uint64_t qwUnique) const; // the pointer may be stale
    struct stPROPRIETESTYPE
    {
        std::vector<stPROPRIETECOMPAREE> tabPropres, tabStyles;
    };
    const stPROPRIETESTYPE& stGetProprietesType(const CEBase& clElement);
    const CEStyleObjBase* pGetStyle(const CEBase& clElement); // null for what has no looks of its own
    CXYString sGetListeModeles() const;
    // Files are told from the folder of the version, as the same file beside another one is the same.
    void RendRelatif(CAny& clValeur) const;
    CAny clRendAbsolu(const CAny& clValeur) const;

    // ---- Changes: undoable ones of the document, if there is one
    bool bEcrit(CEBase& clElement, int nId, const CAny& clValeur, int nLangue);
    void Dissocie(CEBase& clElement, int nId); // gives each layout a value of its own
    bool bEcritPropriete(CEBase& clElement, int nId, const CAny& clValeur, int nLangue); // of no single layout
    bool bCopie(CEBase& clSource, CEBase& clParent, stELEMENTHORS& stCopie); // of any window, still to join that parent
    CEBase* pMet(stELEMENTHORS& st, CEBase& clParent); // as the window has it now; null when it didn't come
    bool bRetire(CEBase& clElement, stELEMENTHORS& st);
    void Detient(CDiffChampItemBase& clItem) { m_tabDetaches.emplace_back(&clItem); }
    void Relache(const CDiffChampItemBase& clItem);

    // ---- Layouts
    CDiffFusionAgencement* pGetFusion() const { return m_clFusion.pclGet(); }
    void FixeFusion(const CTReference<CDiffFusionAgencement>& clFusion);

    // ---- IDiffObjetManager
    CXYString GetNomObjet() override;
    bool bEtatObjet1() override;
    bool bEtatObjet2() override;
    bool bOuvert() override { return pGetDocument() != nullptr; }
    bool bPerime() override;
    IDiffObjet* pGetRacine() override { return m_clRacine.pclGet(); }
    IDiffObjet* pGetEnfant(IDiffObjet* pclPartie, int nIndice) override;
    int nGetNbEnfants(IDiffObjet* pclPartie) override;
    IDiffObjet* pGetParent(IDiffObjet* pclPartie) override;
    IDiffObjet* pChercheParIdentifiant(IDiffObjet* pclPartie, std::uint64_t qwIdentifiant) override;
    IDiffObjet* pChercheParNom(IDiffObjet* pclPartie, const CXYString& sNom) override;
    std::uint64_t nGetIdentifiant(IDiffObjet* pclPartie) override;
    void GetNom(IDiffObjet* pclPartie, CXYString& sNom) override;
    void GetNomCourt(IDiffObjet* pclPartie, CXYString& sNom) override;
    void GetNomComplet(IDiffObjet* pclPartie, CXYString& sNom) override;
    int nGetType(IDiffObjet* pclPartie) override;
    UINT nGetIdLibelleType(int nType) override;
    bool bAUnNumeroType(IDiffObjet* pclPartie) override { return nGetNumeroType(pclPartie) != -1; }
    int nGetNumeroType(IDiffObjet* pclPartie) override;
    bool bEstElement(IDiffObjet* pclPartie) override;
    bool bEtatMarque(IDiffObjet* pclPartie) override;
    void GetImage(IDiffObjet* pclPartie, stIMAGEPARTIE& stImage) override;
    void RemplitProprietes(IDiffObjet* pclPartie, std::vector<stPROPRIETECOMPAREE>& tabProprietes) override;
    void RemplitProprietesLiees(IDiffObjet* pclPartie, int nId, std::vector<int>& tabIds) override;
    UINT nGetIdCategorie(int nId) override;
    bool bGetLibelleTexte(CXYString& sLibelle, int nId) override;
    bool bTypeValeurDansListe(int nId, int nType) override;
    bool bProprieteFusionnable(IDiffObjet* pclPartie, int nId) override;
    bool bProprieteParticuliere(IDiffObjet* pclPartie, int nId) override;
    void RemplitLangues(std::vector<int>& tabLangues) override;
    bool bLitValeur(IDiffObjet* pclPartie, int nId, CAny& clValeur) override;
    bool bLitValeurAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CAny& clValeur) override;
    bool bLitTexte(IDiffObjet* pclPartie, int nId, CXYString& sTexte) override;
    bool bLitTexteAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CXYString& sTexte) override;
    ICodeObjet* pGetObjetAnnexe() override;
    int nGetEntreeCode(IDiffObjet* pclPartie) override;
    int nGetEntreeCodeEvenement(IDiffObjet* pclPartie, const CXYString& sEvenement) override;
    bool bGetFichier(int nIndice, IDiffObjet* pclPartie, CXYString& sChemin) override;
    void FusionneAgencements(IDiffObjetManager& clAutre) override;
    void FusionneAgencements3(IDiffObjetManager& clDeuxieme, IDiffObjetManager& clTroisieme) override;
    bool nGetIdMessageFusionImpossible(UINT&) override { return false; }
    bool bPeutFusionner(IDiffObjet* pclPartie, DWORD dwOperations, CXError& clErreur) override;
    bool bEcritValeur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue, CXError& clErreur) override;
    bool bEcritValeurSansErreur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue) override;
    IDiffObjet* pCopieVers(IDiffObjet* pclPartie, IDiffObjetManager& clCible, IDiffObjet* pclParent) override;
    bool bDetache(IDiffObjet* pclPartie) override;
    bool bAjouteEnfant(IDiffObjet* pclPartie, IDiffObjet* pclEnfant) override;
    bool bAbandonne(IDiffObjet* pclPartie) override;
    void DebutFusion(const CXYString& sDescription) override;
    void FinFusion() override;
    bool bSauve() override;

protected:
    bool bPrepareSauvegarde(CObjetKX& clObjet) override;
    CDocTemplate* pGetModeleDocument(CObjetKX&) override;

private:
    bool bExecute(std::unique_ptr<CFoncUtil> pclFonc); // on the document
    CEBase* pMetMenuPrincipal(stELEMENTHORS& st, CEFenetre& clFenetre);
    bool bMetSansDocument(stELEMENTHORS& st, CEBase& clParent);
    bool bRetireSansDocument(CEBase& clElement, stELEMENTHORS& st);
    void RenommeConflits(const std::vector<CEBase*>& tabConflits);
    void RemplitProprietesType(const CEBase& clElement, stPROPRIETESTYPE& st) const;
    std::uint64_t qwGetElements() const; // a number that changes as soon as an element came or went
    void NoteEtat();

    const CTReference<CObjetFenetre> m_clObjet;
    CDocKXTemplate* const m_pclModele;
    const CXYString m_sRepertoire;
    CTReference<CDiffChampRacineEBase> m_clRacine;
    CProprieteModifieur m_clModifieur;
    std::vector<CXYString> m_tabFichiers;                       // files, since the first one was asked for
    std::vector<CTReference<CDiffChampItemBase>> m_tabDetaches; // items that wait for a place
    CTReference<CDiffFusionAgencement> m_clFusion;
    std::map<std::pair<int, int>, stPROPRIETESTYPE> m_tabProprietes; // by type, and by that of a column's content
    std::unordered_map<int, CTReference<CEStyleObjBase>> m_tabStyles;
    unsigned m_nDocument = 0; // when it was last looked at; 0 without
    std::uint64_t m_qwElements = 0;
};
