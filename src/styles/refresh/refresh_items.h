#pragma once
// The sheets whose styles a refresh gives to windows. Templates that came with the product have a copy in the project,
// which is brought up to date first; a copy that nothing uses any more goes.

#include "base/containers/reference_counting.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_folder_comparison.h"
#include "templates/model/template_name.h"

#include <map>
#include <unordered_map>

class CObjetFenetre;
class CReacAspect_OperationKVR;

constexpr int REAC_GABARITSPRODUIT = 1; // the product's templates are compared with their copies
constexpr int REAC_STYLEPROJETSEUL = 2; // only controls that follow the project's sheet

// What to refresh.
struct STReacAspectParam
{
    CObjetFenetre* pObjetFenetre = nullptr; // the only window to refresh
    bool bDocumentsOuverts = false;         // else the open ones, in place of all of the project
    const void* pDocExclu = nullptr;        // but this document
    bool bJauge = false;
    int nMode = 0;
    int nTypeFenetre = 0; // 0: all kinds
};

// What refreshes did to files, and what they couldn't do.
struct STReacAspectFichiers
{
    std::vector<CXYString> tabGabarits; // brought up to date
    std::vector<CXYString> tabSupprimes;
    std::vector<CXYString> tabEchecs; // paths
};

// Identifier and name of template files, each read once while the project is open.
class CReacAspect_GabaritFileCacheInfo
{
public:
    struct STGabaritFileInfo
    {
        CXYString sChemin;
        CNomEdition clGabarit;
        std::uint64_t qwIdentifiant = 0;
    };
    static CReacAspect_GabaritFileCacheInfo& clGet();

    bool bGetInfo(const CXYString& sChemin, STGabaritFileInfo* pstInfo);
    void Oublie(const CXYString& sChemin);
    void Vide() { m_tabInfos.clear(); }

private:
    std::unordered_map<std::u16string, STGabaritFileInfo> m_tabInfos;
};

// Puts files in the place of others, and takes some away. Those that may not be written stay as they are.
class CReacAspect_File
{
public:
    std::vector<STReacAspect_File>& tabGet() { return m_tabFichiers; }
    const std::vector<STReacAspect_File>& tabGet() const { return m_tabFichiers; }
    bool bModifie() const;                             // something is to be done
    bool bApplique(std::vector<CXYString>& tabEchecs); // true when something was; nothing is left to do then

private:
    std::vector<STReacAspect_File> m_tabFichiers;
};

class CReacAspect_GabaritItemBase : public CAddRefRelease
{
public:
    virtual const CNomEdition& GetNomGabarit() const { return m_clGabarit; }
    std::uint64_t GetIdentifiant() const { return m_qwIdentifiant; }
    virtual bool bEstStyleProjet() const = 0;
    virtual void RazUtilise() {}
    virtual void MarqueUtilise() {}
    virtual bool bEstUtilise() const { return true; }

    // ---- Files
    virtual void CompareDossiers() {}
    virtual void CompareFichiersProjet() {}
    virtual bool bEstModifie() const { return false; }
    virtual void Synchronise(STReacAspectFichiers&) {}
    virtual bool bCopieASupprimer() { return false; } // the project has a copy, with nothing of its own in it
    virtual void SupprimeCopie(STReacAspectFichiers&) {}
    virtual bool bTrouveFichier(const CXYString& /*sNom*/, CXYString& /*sChemin*/) { return false; }
    virtual void ListeFichiersModifies(std::vector<CXYString>&) const {}
    virtual void InitSansComparaison() {}

    // ---- Source control
    virtual void CollecteOperationsKVR(CReacAspect_OperationKVR&) const {}
    virtual void CollecteSuppressionKVR(CReacAspect_OperationKVR&) const {}
    virtual bool bBesoinAjoutKVR() const { return false; }

    // ---- The sheet; null when it can't be read
    CGabaritFile* pGetObjet();
    void LibereObjet() { m_clFeuille = nullptr; }

protected:
    virtual CTReference<CGabaritFile> ChargeObjet() = 0;

    std::uint64_t m_qwIdentifiant = 0;
    CNomEdition m_clGabarit;

private:
    CTReference<CGabaritFile> m_clFeuille;
};

// The project's own sheet, or another that is no template: it has no copy to keep in step.
class CReacAspect_GabaritItemStyProjet final : public CReacAspect_GabaritItemBase
{
public:
    explicit CReacAspect_GabaritItemStyProjet(const CGabaritFile& clFeuille);
    bool bEstStyleProjet() const override { return true; }

private:
    CTReference<CGabaritFile> ChargeObjet() override;
    const CXYString m_sChemin;
};

class CReacAspect_GabaritItemGabProduit final : public CReacAspect_GabaritItemBase
{
public:
    bool bInitParChemin(const CNomEdition& clGabarit); // false: there is none that can be read

    bool bEstStyleProjet() const override { return false; }
    void RazUtilise() override { m_bUtilise = false; }
    void MarqueUtilise() override { m_bUtilise = true; }
    bool bEstUtilise() const override { return m_bUtilise; }
    void CompareDossiers() override;
    void CompareFichiersProjet() override;
    bool bEstModifie() const override;
    void Synchronise(STReacAspectFichiers& stFichiers) override;
    bool bCopieASupprimer() override;
    void SupprimeCopie(STReacAspectFichiers& stFichiers) override;
    bool bTrouveFichier(const CXYString& sNom, CXYString& sChemin) override;
    void ListeFichiersModifies(std::vector<CXYString>& tabChemins) const override;
    void InitSansComparaison() override;
    void CollecteOperationsKVR(CReacAspect_OperationKVR& clOperations) const override;
    void CollecteSuppressionKVR(CReacAspect_OperationKVR& clOperations) const override;
    bool bBesoinAjoutKVR() const override;

private:
    enum eETAT
    {
        NON_EVALUE,
        DEUX_FICHIERS,
        PRODUIT_SEUL,
        DIFFERENT,
        A_JOUR
    };
    CTReference<CGabaritFile> ChargeObjet() override;
    const CXYString& sGetChemin() const { return m_bCoteProduit ? m_sProduit : m_sCopie; }
    std::vector<STReacAspect_File> tabCompare() const;
    const std::map<std::u16string, CXYString>& tabGetRessources();
    void Rafraichit() const; // whoever uses the sheet sees the new one

    CXYString m_sCopie, m_sProduit; // paths of the sheet
    bool m_bUtilise = false, m_bCoteProduit = false;
    eETAT m_eEtat = NON_EVALUE;
    CReacAspect_File m_clFichiers;
    std::map<std::u16string, CXYString> m_tabRessources; // the template's own files, by name
    bool m_bRessourcesLues = false;
};

class CReacAspect_ListeGabarit
{
public:
    explicit CReacAspect_ListeGabarit(const STReacAspectParam& stParam) : m_stParam(stParam) {}

    void Charge();

    // Asking for a sheet makes it a used one.
    CReacAspect_GabaritItemBase* pTrouveOuCharge(std::uint64_t qwIdentifiant); // null for one that there isn't
    bool bMarqueUtilise(const CNomEdition& clGabarit);
    struct STObjetEtStyle
    {
        CGabaritFile* pclFeuille = nullptr;
        const CGabaritChamp* pclStyle = nullptr;
    };
    STObjetEtStyle ObjetEtStyle(std::uint64_t qwFeuille, DWORD dwStyle);
    bool bEstStyleProjet(std::uint64_t qwIdentifiant) const;
    // Among the files of that template first, then of any other that is used.
    bool bTrouveFichier(const CXYString& sNom, CXYString& sChemin, std::uint64_t qwFeuille);

    void RazUtilisation();
    void MarqueTousUtilises();
    void CompareUtilises();
    void CompareFichiersProjet();
    void LibereObjets();

    int nNbModifies() const;
    int nNbInutilises(); // whose copies are to go
    bool bBesoinKVR() const;
    void SynchroniseUtilises(STReacAspectFichiers& stFichiers);
    void SupprimeInutilises(STReacAspectFichiers& stFichiers);
    void CollecteOperations(CReacAspect_OperationKVR& clOperations) const;
    void CollecteSuppressions(CReacAspect_OperationKVR& clOperations);

private:
    using CItem = CTReference<CReacAspect_GabaritItemBase>;
    bool bAvecProduit() const { return (m_stParam.nMode & REAC_GABARITSPRODUIT) != 0; }
    void ChargeGabaritsProduit();
    void ChargeStyleProjet();
    CReacAspect_GabaritItemBase* pAjoute(const CNomEdition& clGabarit);
    CReacAspect_GabaritItemBase* pAjoute(std::uint64_t qwIdentifiant);

    const STReacAspectParam m_stParam;
    std::vector<CItem> m_tabItems;
    std::uint64_t m_qwDernier = 0; // asked for, with the answer
    CReacAspect_GabaritItemBase* m_pclDernier = nullptr;
};
