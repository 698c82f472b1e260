#pragma once

#include "base/values/variant_value.h"
#include "platform/host/analysis/shared_descriptions.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/languages.h"
#include "platform/host/interface/project/file_service.h"
#include "platform/host/interface/project/language_masks.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/path_translation.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/interface/project/source_repository.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/host/project/project.h"
#include "platform/host/running/test_runs.h"

#include <functional>
#include <utility>

class CApplicationHote;
class CEmpreinteFichier;
class CReglagesHote;

// Settings for all controls of a project, each a file beside its table.
constexpr const char16_t *REGLAGES_FONCTIONNALITES = u"fonctionnalites.dat", *REGLAGES_ANIMATIONS = u"animations.dat";

// In the settings: a project and a folder outside it that its user has agreed to.
constexpr const char16_t* SECTION_LIEUX = u"Lieux";

// Service 2: the open project, and what the environment has one of.
class CEnvironnementHote : public IEnvironnementHote,
                           public IControleModification,
                           public IDepotSourcesHote,
                           public IControleSourceHote,
                           public IMasquesProjetHote,
                           public IFonctionnalitesProjetHote,
                           public ITraductionChemins,
                           public ILangueCouranteHote,
                           public CInfosPartagees,
                           public CTestsHote
{
public:
    CEnvironnementHote(CReglagesHote& clReglages, CNotificationsHote& clNotifications);
    ~CEnvironnementHote() override { FermeProjet(); }

    // Takes the place of the project that is open, once the new one could be read.
    bool bOuvreProjet(const CXYString& sRepertoire, CXError& clErreur);
    void FermeProjet();
    // Asks whether a project may use folders outside its own, unless the user has said so before. Where he can't be
    // asked, it does without, and says so.
    void OuvreLieux(CProjetHote& clProjet);

    std::optional<stMASQUESLANGUE> stGetMasquesLangue(int nLangue) override;

    // Only the editor understands what is in REGLAGES_.
    CAny clLitReglagesProjet(const char16_t* pszFichier);
    // Asks the user first when somebody else has changed them meanwhile. False: they couldn't be written.
    bool bChangeReglagesProjet(const char16_t* pszFichier, const std::function<bool(CKXBuffer&)>& fChange,
                               CXError& clErreur);
    CAny clGetReglagesProjet() override { return clLitReglagesProjet(REGLAGES_FONCTIONNALITES); }

    bool bModeInterne() const; // the user's setting "ModeInterne"

    // ---- IEnvironnementHote
    int nGetVersion() override { return 32; }
    CProjetHote* pGetProjetCourant() override { return m_clProjet.pclGet(); }
    CXYString sGetRepertoireProgrammes() override;
    bool bGetOption(int nOption) override
    {
        return nOption == OPTIONENV_SANSSOURCE ? !pGetDepot() : nOption == OPTIONENV_COMPILE;
    }
    IProjetHote* pGetProjetDuRepertoire(const CXYString& sRepertoire) override;
    bool bNommageSansQuestion() override;
    void DebutEnregistrement() override;
    void FinEnregistrement() override;
    CTReference<IPlateforme> pGetPlateformeDefaut() override;
    CTReference<IPlateforme> pGetPlateforme(ULONGLONG nIdentifiant) override;
    ICataloguePlateformes* pGetCataloguePlateformes() override { return &m_clCatalogue; }
    bool bPlateformesMobilesInstallees() override { return true; }
    std::unique_ptr<ISelecteurPlateforme> pCreeSelecteurPlateforme() override;
    stGENERATION stGetGeneration(int nCode) override;
    CXYString sGetFeuilleStyle() override;
    void FixeFeuilleStyle(const CXYString& sChemin) override;
    CXYString sGetGabaritProjet() override;
    void FixeGabaritProjet(const CXYString& sGabarit) override;

    // ---- ITraductionChemins: as the move that is under way decides; else a file keeps its place beside the window.
    bool bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire, const CXYString& sDestination) override;
    using PFNTRADUCTION = std::function<bool(CXYString&, const CXYString&, const CXYString&)>;
    PFNTRADUCTION FixeTraduction(PFNTRADUCTION pfn) { return std::exchange(m_pfnTraduction, std::move(pfn)); }

    // ---- ILangueCouranteHote
    int nGetLangueCourante() override { return m_nLangueCourante; }
    void FixeLangueCourante(int nLangue) override { m_nLangueCourante = nLangue; }

    // ---- IControleModification
    const CDepotSources* pGetDepot() const { return m_clProjet ? m_clProjet->pGetDepot() : nullptr; } // null: none
    bool bSourceActif() override { return pGetDepot() != nullptr; }
    DWORD dwGetEtatSource(const CXYString& sChemin) override;
    bool bGetElementLie(const CXYString&, CXYString&) override { return false; }
    bool bAutoriseModification(std::span<const CXYString> tabChemins, DWORD, bool& bRecharge) override;
    bool bPeutModifier(const CXYString& sChemin, bool& bArret) override;
    // The user is asked before his version takes the place of one that somebody else has saved since he read the file.
    // That one is kept in the project's folder "Conflits".
    bool bPeutRemplacer(const CXYString& sChemin, CEmpreinteFichier& clConnu);

    bool bAfficheRefus(const CXError& clErreur) override;

    // ---- IControleSourceHote: files are checked out where they are
    bool bAvecExtractions() override { return pGetDepot() != nullptr; }
    bool bSurPlace() override { return true; }
    bool bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError& clErreur) override;
    bool bReintegre(const CXYString& sChemin, const CXYString& sCopie, CXError& clErreur) override;
    bool bExtraitAuChangement(const CXYString& sChemin) override;
    bool bPeutExtraire(const CXYString& sChemin) override;
    CXYString sGetTexteEtat(const CXYString& sChemin) override;
    CXYString sGetDetenteur(const CXYString& sChemin) override;
    bool bDesAutres(const CXYString& sChemin) override;
    int nOuverture(const CXYString& sChemin) override;
    bool bVersionPlusRecente(const CXYString& sChemin) override;
    void Notifie(const CXYString&, int) override {} // the repository looks at the files itself
    void Ajoute(const CXYString& sChemin) override;
    std::unique_ptr<ILienSourceControle> pCreeLien() override
    {
        return nullptr;
    } // new files are asked for in a plain dialog
    CXYString sGetRepertoirePartage() override;
    CXYString sGetRepertoireReference() override;
    bool bPartage(const CXYString& sNom, CXError& clErreur) override;

    // ---- IDepotSourcesHote
    bool bRepertoireDansBase(const CXYString& sRepertoire) override;
    bool bValideModifications(std::span<const CXYString> tabAjouts, std::span<const CXYString> tabFichiers,
                              std::span<const CXYString> tabRepertoires, DWORD, const CXYString& sCommentaire) override;
    void FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau) override;

    bool bEstPartage(const CXYString& sChemin); // everybody has it, not only another file of its name
    std::u16string sQuestionRetrait(const CXYString& sNom);
    // Out of the project, for everybody who shares it. False while somebody else has it.
    bool bRetireElement(const CXYString& sNom, CXError& clErreur);
    std::vector<CXYString> tabGetFichiersDe(const CXYString& sElement) const; // files that go with it, if they exist
    // Everybody gets the files that the element names; those are left that the user has now.
    std::vector<CXYString> tabDonneFichiersDe(const CXYString& sElement);
    // Hands an element in with these files.
    CDepotSources::enRETOUR eRendElement(const CXYString& sElement);
    bool bReprendElement(const CXYString& sElement); // the repository's version, with its files
    // When somebody else has handed in another version, the user chooses the one with which everybody goes on.
    CDepotSources::enRETOUR eRend(const CXYString& sChemin, const CXYString& sCommentaire);
    std::u16string sRefusDepot(const CXYString& sChemin, UINT nIdTexte); // why that failed, for the user
    std::u16string sTexteDepart(const CXYString& sChemin) const; // what others did with a file that isn't there now
    std::vector<CXYString> tabGetFichiersDehors(const CXYString& sElement) const; // files that others don't get with it
    // Documents on files that changed in the repository are read again once nobody is working in them.
    void SuitDepot(CApplicationHote& clHote);
    bool bRepris(const CXYString& sChemin) const;                    // the others' version, in place of the user's own
    bool bDonneElement(const CXYString& sChemin, CXError& clErreur); // everybody gets it, and the user keeps it

private:
    bool bLieuPermis(CProjetHote& clProjet, const std::u16string& sLieu) const;
    void RetientLieux(CProjetHote& clProjet);
    bool bRefuseDepot(const CXYString& sChemin, UINT nIdTexte, CXError& clErreur); // false
    UINT nTexteConflit(const CXYString& sChemin, UINT nIdTexte) const;
    void ExtraitFichiersDe(const CXYString& sElement) const;
    void OteFichiersEncoreExtraits(std::vector<CXYString>& tabFichiers) const;
    void SignaleDehors(const CXYString& sElement);
    std::vector<CXYString> tabGetReferences(const CXYString& sElement) const;

    CCatalogueAppareils m_clCatalogue;
    CReglagesHote& m_clReglages;
    CNotificationsHote& m_clNotifications;
    CTReference<CProjetHote> m_clProjet;
    CTReference<CProjetHote> m_clEnregistre; // whose elements are being saved
    int m_nEnregistrements = 0;
    int m_nLangueCourante = 0; // while the project is open
    PFNTRADUCTION m_pfnTraduction;
    std::vector<CXYString> m_tabARelire;
    bool m_bNouveautes = false; // the user met something that the project hasn't heard of
    bool m_bStyles = false;     // a window came in its latest version: so do the styles that it follows
};

class CServiceFichier : public IServiceFichierHote
{
public:
    IXStream* pCreeFlux() override;
    int nGetTypeElement(LPCWSTR pszChemin) override { return nTypeElementFichier(pszChemin); }
    BOOL bExigeNouveauFichier(LPCWSTR pszChemin) override
    {
        return !pszChemin || !*pszChemin || bCopieDeSecours(pszChemin);
    }
    INT_PTR nGetValeur() override { return 0; }
};
