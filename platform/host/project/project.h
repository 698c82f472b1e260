#pragma once

#include "platform/host/interface/project/compilation.h"
#include "platform/host/interface/project/components.h"
#include "platform/host/interface/project/element_intake.h"
#include "platform/host/interface/project/length_unit.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/run_time_edition.h"
#include "platform/host/interface/project/template_updates.h"
#include "platform/host/project/configurations.h"
#include "platform/host/project/source_repository.h"
#include "platform/windows/agreed_folders.h"
#include "platform/windows/file.h"

#include "base/containers/reference_counting.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

class CAnalyseSqlite;
class CDonneesProjet;
class CNotificationsHote;
class CPolicesProjet;
class CXError;

constexpr const char16_t* NOM_TABLEPROJET = u"projet.tsv";

// Kinds of project elements.
constexpr int TYPEELEMENT_FENETRE = 2;
constexpr int TYPEELEMENT_FENETREINTERNE = 8;
constexpr int TYPEELEMENT_MODELE = 18;
constexpr int TYPEELEMENT_MODELECHAMPS = 20;
constexpr int TYPEELEMENT_FEUILLESTYLE = 0x000B0004;

// By the file's header, else by its ending; 0 for what is no element.
int nTypeElementFichier(const char16_t* pszChemin);
// A safety copy may be opened, but only joins the project under a name of its own: the next copy takes its place.
bool bCopieDeSecours(const CXYString& sChemin);
// The project's copies of templates hold windows that are no elements of it.
bool bDansGabarits(const CXYString& sProjet, const CXYString& sChemin);

// A project over a folder. The file "projet.tsv" in it says what the project is and which files are its elements; in a
// folder without one, every element file is an element that bears the name of its file.
class CProjetHote : public CImplAddRefRelease<IProjetHote>,
                    public IComposantsProjet,
                    public ICompilationProjet,
                    public IEditionAExecProjet,
                    public IUniteProjet,
                    public IAccueilElements,
                    public IMajModelesProjet
{
public:
    CProjetHote(CNotificationsHote& clNotifications, const CXYString& sRepertoire, bool bComposant = false);
    ~CProjetHote() override;

    // A new one, with nothing in it. False for a folder that holds one already, or can't be written.
    static bool bCree(const CXYString& sRepertoire, CXError& clErreur);

    bool bOuvre(CXError& clErreur); // false, and the error filled, for a folder or a table that can't be read
    bool bAEnregistrer() const { return m_bAEcrire; } // the project's table couldn't be written
    void Ferme(); // the project is the current one no more; elements that are open still hold it

    CXYString sGetFeuilleStyle() const { return m_sFeuilleStyle.c_str(); }
    void FixeFeuilleStyle(const CXYString& sChemin);
    // The template of windows for the desktop, or for mobile devices, which share it until they have their own.
    CXYString sGetGabarit(bool bMobile) const;
    void FixeGabarit(const CXYString& sGabarit); // for those of the current configuration
    bool bPourMobile();                          // the current configuration
    const CDepotSources* pGetDepot() const { return m_clDepot ? &*m_clDepot : nullptr; } // null: none
    void ChargePolices(); // the project's own fonts can be used until it is closed
    bool OuvrePolicesPerso() override;
    void PrendNouveautes(); // what others did to its shared files since
    const CDepotSources::stNOUVEAUTES& stGetNouveautes() const { return m_stNouveautes; } // of the last time
    // Elements that got another name then, the former one first. Tells each once.
    std::vector<std::pair<CXYString, CXYString>> tabPrendRenommes() { return std::exchange(m_tabRenommes, {}); }
    // Items and queries that got another name, likewise.
    std::vector<std::pair<CXYString, CXYString>> tabPrendRenommesAnalyse()
    {
        return std::exchange(m_tabRenommesAnalyse, {});
    }
    std::set<std::u16string> tabReunitReglages(); // with those of all: what others changed, by kind and name
    void SuitTable(); // somebody else may work in the same folder: his new elements are there at once

    // Folders other than its own that the table names for its files, or for sharing them: those that are left aside
    // until the user has agreed to them, or those in use. What he himself saves there needs no such answer.
    std::vector<std::u16string> tabGetLieux(bool bEnAttente) const;
    void OuvreLieux();

    // ---- IAccueilElements
    int nAccueille(const STInfoExplorateur& stElement, const CXYString& sChemin) override;
    bool bResoutNom(const STInfoExplorateur& stElement, const CXYString& sChemin, bool& bAbandon) override;
    bool bAccepteElement(const STInfoExplorateur& stElement, const CXYString& sChemin, CXError& clErreur) override;
    bool bAjouteCopie(const CXYString& sOriginal, const CXYString& sNom, const CXYString& sChemin, int nType) override;

    int nGetVersion() override { return 32; }
    CXYString sGetNom() override { return CXYString(m_sNom.c_str()); }
    CXYString sGetRepertoire() override { return m_sRepertoire; }
    CXYString sGetCheminElement(const CXYString& sNom) override;
    int nGetFormeElements() override { return m_nForme; }
    ULONGLONG nGetIdentifiant() override { return m_ullIdentifiant; }
    IEnvironnementHote* pGetEnvironnement() override { return nullptr; }
    bool bActif() override { return m_bActif; }
    bool bDroitModification() override { return true; }
    bool bPartageElements() override { return false; }

    int nGetTypeElement(const CXYString& sNom) override;
    CXYString sGetElementDuFichier(const CXYString& sChemin) override;
    std::vector<CXYString> tabGetElements(int nType) override;
    bool bAjouteElement(const CXYString& sNom, const CXYString& sChemin, int nType) override;
    // Adds the element to another configuration than the current one.
    bool bAjouteElementConfiguration(const CXYString& sNom, const CXYString& sChemin, int nType, int nConfiguration);
    // The configuration for an element of another project: the current one, unless it was made for other devices.
    int nConfigurationPour(CProjetHote& clOrigine, const CXYString& sElement);
    bool bRenommeElement(const CXYString& sAncien, const CXYString& sNouveau) override;
    bool bFixeCheminElement(const CXYString& sNom, const CXYString& sChemin) override;
    bool bRetireElement(const CXYString& sNom) override;
    bool bVerifieInscriptible(CXError& clErreur) const; // tried out: the user may lack the right
    void ElementFerme(const CXYString&) override {}     // the file may be out of reach just then: the element stays
    void DebutModifications() override { m_nModifications++; }
    void FinModifications() override;

    int nGetNbConfigurations() override { return static_cast<int>(m_tabConfigurations.size()); }
    IConfigurationProjet* pGetConfiguration(int nIndice) override;
    IConfigurationProjet* pGetConfigurationCourante() override { return pGetConfiguration(m_nConfiguration); }
    int nGetConfigurationCourante() const { return m_nConfiguration; }
    const std::u16string& sGetNomConfiguration(int nIndice) const
    {
        return m_tabConfigurations.at(static_cast<std::size_t>(nIndice)).sGetNom();
    }
    bool bFixeConfigurationCourante(int nIndice); // the open windows follow; false when it was that, or doesn't exist
    IAnalyseGenerique* pGetAnalyse() override;
    CAnalyseSqlite* pGetAnalyseSqlite();
    bool bChoisitAnalyse(const std::u16string& sBase, CXYString& sErreur); // false, and nothing changes: no database
    CDonneesProjet& clGetDonnees();
    INavigateurCode* pGetNavigateur() override;
    IRepertoireElements* pGetRepertoireElements() override;
    CTReference<IFournisseurDonnees> pCreeFournisseurDonnees() override;
    SIZE GetTailleFenetreDefaut() override { return m_tailleFenetre; }
    int nGetUniteTailles() override { return m_nUniteTailles; }
    bool bMajAutomatique() override { return m_bModelesSuivis; }
    CXYString sGetPremiereFenetre() override { return CXYString(m_sPremiere.c_str()); }
    bool bFixePremiereFenetre(const CXYString& sNom) override;
    std::vector<int> tabGetLangues() override { return m_tabLangues; }
    void AjouteLangue(int nLangue); // nothing if it has it
    std::vector<IProjetHote*> tabGetComposants() override;
    std::vector<CXYString> tabGetComposantsAbsents() const; // folders of components that aren't there
    std::vector<int> tabGetLanguesExclues() override { return m_tabLanguesFacultatives; }
    bool bVerifieAccesBase(const STInfoExplorateur&) override { return m_bAccesParCode; }
    bool bSourceExterne(const CXYString& sNom) override;
    CXYString sGetErreurCondition(const CXYString& sCondition) override;
    SIZE GetTailleEcrans() override { return m_tailleEcrans; }
    CXYString sGetRepertoireExecution() override; // "Execution" in its folder, if there is one
    DWORD dwGetEditionDefaut() override;
    DWORD dwGetEditionChoisie() const { return m_dwEdition.value_or(EDITIONAEXEC_DEFAUT); } // as it was set
    void FixeEditionDefaut(DWORD dwDroits); // EDITIONAEXEC_DEFAUT: it says nothing

private:
    struct stELEMENT
    {
        std::u16string sNom;
        std::u16string sChemin; // a full one
        int nType = 0;
    };
    using CElements = std::map<std::u16string, stELEMENT>; // by name without case and accents

    CXYString sGetTable() const;
    bool bLitLigne(const std::vector<std::u16string>& tabChamps);
    bool bDehors(const std::u16string& sChemin) const; // whether a file is neither in the project's folder nor below
    bool bAjouteComposant(const std::u16string& sDossier);
    void ChoisitConfiguration();
    void ParcourtRepertoire();
    void AjouteRecu(const CXYString& sChemin, int nType);
    void SuitRenommages();                                               // of m_stNouveautes
    bool bSuitFichier(const CXYString& sNom, const CXYString& sNouveau); // with the element's settings
    bool bAjoute(const std::u16string& sNom, const std::u16string& sChemin, int nType);
    bool bAjouteA(const CXYString& sNom, const CXYString& sChemin, int nType,
                  const std::function<bool(CConfigurationHote&)>& bSienne);
    CElements::iterator itFichier(const CXYString& sChemin);
    void Oublie(CElements::iterator it);
    bool bModifie(); // true
    template <class T>
    bool bFixeReglage(T& clReglage, T clNouveau);
    void AnnonceModification(bool bReglages);
    void Enregistre();
    using CLignes = std::vector<std::vector<std::u16string>>;
    CLignes tabGetReglages() const; // all lines of the table but those of its elements
    void SuitElements(const CLignes& tabLues);
    void SuitConfigurations(const CLignes& tabLues);

    CNotificationsHote& m_clNotifications;
    const CXYString m_sRepertoire;
    const bool m_bComposant;                             // of another project; its own components stay its affair
    std::vector<CConfigurationHote> m_tabConfigurations; // never empty once the project is open
    int m_nConfiguration = 0;
    bool m_bConfigurationsEcrites = false; // the table has some
    std::u16string m_sConfiguration;       // the current one, as the table names it

    std::u16string m_sNom;
    std::u16string m_sPremiere;
    std::u16string m_sFeuilleStyle;              // a full path
    std::u16string m_sGabarit, m_sGabaritMobile; // the templates of its windows
    std::u16string m_sAnalyse;                   // full path of the database
    std::u16string m_sDepot;                     // full path of the folder through which people share the files
    std::optional<CDepotSources> m_clDepot;
    mutable std::map<std::u16string, bool> m_tabDossiers; // whether they are outside
    CLignes m_tabDehors; // of the table, about files outside the project's folder: left aside
    bool m_bDehors;      // no more, or it is only read
    ULONGLONG m_ullIdentifiant = 0;
    SIZE m_tailleFenetre = {640, 480};
    SIZE m_tailleEcrans; // 0 x 0: any
    int m_nUniteTailles = 0;
    bool m_bModelesSuivis = false; // saving a template updates those who follow it
    int m_nForme = 1;
    std::vector<int> m_tabLangues;
    std::vector<int> m_tabLanguesFacultatives; // whose texts may be missing
    std::optional<DWORD> m_dwEdition;          // what users may change in running windows
    bool m_bAccesParCode = false;              // controls shouldn't read the database themselves
    std::vector<std::u16string> m_tabSourcesExternes;
    std::vector<CTReference<CProjetHote>> m_tabComposants;

    std::unique_ptr<CDonneesProjet> m_pclDonnees;
    std::unique_ptr<CPolicesProjet> m_pclPolices; // null until they are loaded
    CElements m_tabElements;
    std::map<std::u16string, std::u16string> m_tabFichiers; // the element of each file, by normalised path
    CLignes m_tabTable;                                     // as it was read or written last
    long long m_nHeureTable = 0;                            // when somebody wrote it last, as this program knows
    CLignes m_tabReglages;                                  // the settings of this project that went into it
    const CDossierClos m_clClos;
    std::vector<std::unique_ptr<CDossierPermis>> m_tabPermis; // where its links may lead
    bool m_bActif = false;
    bool m_bAEcrire = false;
    CDepotSources::stNOUVEAUTES m_stNouveautes;
    std::vector<std::pair<CXYString, CXYString>> m_tabRenommes, m_tabRenommesAnalyse;
    int m_nModifications = 0;
};
