#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/automation/editor_pilot.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/automation/script_output.h"
#include "platform/windows/text.h"

#include <memory>
#include <span>
#include <vector>

class CDocKXTemplate;
class CDocUndoRedo;
class CFoncUtil;
class CListeFoncUtil;
class CPiloteEditeur;
class CView;

// A command of a pilot. False means that it failed; why is on the command.
struct STCommandePilote
{
    const char16_t* pszNom;
    bool (*pfnCommande)(CPiloteEditeur& clPilote, IPiloteCommande& clCommande);
};

// A test, for the conditions of scripts, on the active document and view; both may be null.
struct STTestPilote
{
    const char16_t* pszNom;
    int (*pfnTest)(CPiloteEditeur& clPilote, IPiloteCommande& clTest, CDocUndoRedo* pclDoc, CView* pclVue);
};

// Runs the lines of automation scripts. A name is looked for among the changes that can be made by name, the commands
// of the active document, those of the pilot, and those of all pilots. Case doesn't count.
class CPiloteEditeur : public IPiloteEditeur
{
public:
    // The changes and the templates are the module's.
    CPiloteEditeur(const CListeFoncUtil& clFonctionnalites, std::vector<CDocKXTemplate*> tabModeles);
    ~CPiloteEditeur() override;
    // The pilot that scripts drive at present, or null.
    static CPiloteEditeur* pGetCourant();

    int nGetVersionPilote() override { return 11; }
    LPCWSTR pszGetNomModule() override { return u"KXFEN"; }
    LPCWSTR pszGetVersionModule() override { return u"25.0.173.102"; }

    bool bExecuteCommande(IPiloteCommande& clCommande) override;
    int nEvalueTest(IPiloteCommande& clTest) override;
    bool bActiveDocument(IPiloteCommande& clCommande) override;
    bool bListeCommandes() override;
    bool bACommandesDialogue() override;
    bool bCommandeSuivante(bool& bFin, CXYString& sCommande) override;
    void FinCommandesDialogue() override;
    void ArreteScript(const CXYString& sTexte) override;
    int nInterrogeHote(int nQuestion, LPCWSTR pszTexte, int nValeur) override;

    int EcritValeurChamp(LPCWSTR pszChamp, LPCWSTR pszValeur) override;
    int EcritValeurChampEntier(LPCWSTR pszChamp, int nValeur) override;
    int nExecuteTraitement(LPCWSTR pszChamp, int nTraitement) override;
    int nExecute(LPCWSTR pszCode) override;
    int nEmpile(const void* pValeur, int nType) override;
    int nAppelle(int nFamille, int nFonction, int nSyntaxe, int nArguments) override;
    int nGetCodeErreur() override;
    LPCWSTR pszGetMessageErreur() override;
    void Reprise() override;
    int nGetResultatEntier() override;
    bool bGetResultatTexte(CXYString& sTexte) override;
    bool bLitValeurChamp(LPCWSTR pszChamp, CXYString& sValeur) override;
    bool bLitProprieteElement(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete) override;
    bool bLitProprieteElementInd(CXYString& sValeur, LPCWSTR pszChamp, int nPropriete, int nIndice) override;
    bool bEcritProprieteElement(LPCWSTR pszChamp, int nPropriete) override;
    bool bEcritProprieteElementInd(LPCWSTR pszChamp, int nPropriete, int nIndice) override;
    void* pModifieContexteElement(void* pContexte) override;
    void RestaureContexteElement(void* pContexte) override;

    // To the host's automation service: what a command has to say, lists, traces, and what went wrong.
    template <class... A>
    void AfficheMessage(LPCWSTR pszFormat, const A&... arg)
    {
        Affiche(&IPiloteSortie::AfficheMessageListe, pszFormat, Arguments(arg...));
    }
    template <class... A>
    void AfficheInfo(LPCWSTR pszFormat, const A&... arg)
    {
        Affiche(&IPiloteSortie::AfficheInfoListe, pszFormat, Arguments(arg...));
    }
    template <class... A>
    void AfficheTrace(LPCWSTR pszFormat, const A&... arg)
    {
        Affiche(&IPiloteSortie::AfficheTraceListe, pszFormat, Arguments(arg...));
    }
    template <class... A>
    void AfficheErreur(LPCWSTR pszFormat, const A&... arg)
    {
        Affiche(&IPiloteSortie::AfficheErreurListe, pszFormat, Arguments(arg...));
    }
    void SignaleErreur(const CXYString& sTexte);

    // What a module adds.
    virtual std::span<const STCommandePilote> pGetTableCommandes() { return {}; }
    virtual std::span<const STTestPilote> pGetTableTests() { return {}; }
    virtual void GetDocumentVueActifs(CDocUndoRedo*& pclDoc, CView*& pclVue);

private:
    // What became of a name in one table.
    enum class eRESULTAT
    {
        FAIT,
        INCONNU,
        ECHEC
    };

    bool bExecuteFonctionnalite(std::unique_ptr<CFoncUtil> pclFonc, IPiloteCommande& clCommande);
    eRESULTAT eExecuteCommandeDocument(CDocUndoRedo& clDoc, CView* pclVue, IPiloteCommande& clCommande);
    eRESULTAT eExecuteDansTable(std::span<const STCommandePilote> tabCommandes, IPiloteCommande& clCommande);
    void SignaleEchec(IPiloteCommande& clCommande);
    void AfficheErreurCommande(IPiloteCommande& clCommande);

    template <class T>
    void ListeTable(LPCWSTR pszTitre, std::span<const T> tab, LPCWSTR pszLigne);

    static void Affiche(void (IPiloteSortie::*pfnCanal)(LPCWSTR, CListeArguments), LPCWSTR pszFormat,
                        CListeArguments clArguments);

    const CListeFoncUtil& m_clFonctionnalites;
    const std::vector<CDocKXTemplate*> m_tabModeles;
};

// Has the host run a command, its own or one of a module.
bool ExecuteCommandeHote(IPiloteCommande& clCommande);
