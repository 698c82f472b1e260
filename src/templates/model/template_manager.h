#pragma once
// Knows where templates are, in the project's folder of templates or in the one that all projects share, and hands out
// their style sheets and the project's.

#include "templates/model/template_cache.h"
#include "templates/model/template_enumeration.h"
#include "templates/model/template_name.h"

#include <mutex>
#include <unordered_set>

class CTravauxGabarits;
class IEnumGabaritCombo;
class IEnumGabaritFI;

constexpr const char16_t* pszGABARIT_ANCIEN = u"Classique"; // the default template of old versions

// Where a template is looked for.
enum class eLIEUGABARIT
{
    AuMieux = -1, // the project's copy if there is one
    Partage,
    Projet
};

// A picture of a template that is about to be edited: its copy, if one was made, and where it came from.
struct stEDITIONIMAGE
{
    CXYString sCopie, sSource;
};

// What the host and other modules see.
class IGabaritManager
{
public:
    virtual ~IGabaritManager() = default;

    virtual int nGetVersionInterface() const { return 10; }
    virtual std::pair<int, int> GetVersion() const { return {13, 13}; }
    virtual CXYString sGetNomImageVersion() const { return u"GABVERSION.BMP"; }

    virtual CListeGabarits GetListeGabarits() = 0;
    virtual std::vector<CNomEdition> GetListeNomsGabarits() = 0;
    virtual void FiltreDoublonsGabarits(CListeGabarits& tabGabarits, const CNomEdition* pclCourant) const = 0;
    virtual void FiltreGabaritsParEdition(CListeGabarits& tabGabarits, int nEditions,
                                          const CNomEdition* pclCourant) const = 0;
    // Lists for dialogs, new ones; null without the editor's dialogs.
    virtual CTReference<IEnumGabaritFI> pCreeEnumGabaritFI() const = 0;
    virtual CTReference<IEnumGabaritCombo> pCreeEnumGabaritCombo() const = 0;
    virtual CXYString sGetTexteNomGabarit(const CNomEdition& clNom) const = 0; // always with its edition
    virtual CNomEdition GetNomGabaritDepuisTexte(const CXYString& sTexte) const = 0;
    virtual bool bGabaritAncien(const CXYString& sNom) const = 0;
    virtual bool bNouvelleVersionDisponible(CXYString* psMessage = nullptr) const = 0;

    virtual bool bGetRepertoireGabaritsProjet(CXYString& sRepertoire) = 0; // false without a project
    virtual bool bGetRepertoireGabarits(CXYString& sRepertoire) = 0;       // the project's, else the shared one
    // Empty for what can't be the name of a template. The origin is told as Partage or Projet.
    virtual CXYString GetCheminFeuilleStyle(const CNomEdition& clNom, eLIEUGABARIT eLieu = eLIEUGABARIT::AuMieux,
                                            eLIEUGABARIT* peOrigine = nullptr) = 0;
    // Ends with a separator.
    virtual CXYString GetRepertoireGabarit(const CNomEdition& clNom, eLIEUGABARIT eLieu = eLIEUGABARIT::AuMieux) = 0;
    virtual CXYString GetImageGabarit(const CNomEdition& clNom, int nVariante, bool bFenetreVierge = false) = 0;
    virtual bool bCopieGabaritDansProjet(const CNomEdition& clNom) = 0; // other files follow in the background

    // Asks whether a template's picture is to be copied first; the path becomes the one to edit. False: don't edit.
    virtual bool bPrepareEditionImage(CXYString& sChemin, CXYString sRepertoire, stEDITIONIMAGE* pstEdition) = 0;
    virtual CXYString AnnuleEditionImage(const stEDITIONIMAGE& stEdition) = 0; // removes the copy, gives the source

    virtual CTReference<IPaletteDonneCouleur> pCreePaletteDonneCouleur(const CNomEdition& clNom, bool bDefauts) = 0;
    virtual bool bGetCouleursBoutonDefaut(const CNomEdition& clNom, COLORREF& clTexte, COLORREF& clFond) = 0;
};

class CGabaritManager final : public IGabaritManager
{
public:
    CGabaritManager();
    ~CGabaritManager() override;

    // ---- Sheets
    // Never null: one that can't be read is empty (CGabaritFile::bLue).
    CTReference<CGabaritFile> pChercheElementParCle(const CXYString& sChemin);
    // The following are null when there is no sheet that can be read.
    CTReference<CGabaritFile> pGetFeuilleLue(const CXYString& sChemin);
    CTReference<CGabaritFile> pChercheElementParNom(const CNomEdition& clNom);
    CTReference<CGabaritFile> pGetStyleParIdentifiant(std::uint64_t qwIdentifiant);
    CTReference<CGabaritFile> pGetFeuilleStyleChargee(std::uint64_t qwIdentifiant) const; // reads nothing
    // Without a path the project's own; null when it has none.
    CTReference<CGabaritFile> pGetFeuilleStyle(const CXYString& sChemin = {});
    CTReference<CGabaritFile> pGetFeuilleStyleProjetDefaut(); // the project gets one that bears its name
    bool bRechargeFeuilleStyleProjet();
    void RelitFeuillesChangees() { m_clCache.RelitChangees(); }
    void ActualiseCheminGabarit(const CNomEdition& clNom); // after one of its two copies came or went
    void FeuilleEnregistree(const CGabaritFile& clFeuille);

    // ---- Folders and files
    CXYString GetRepertoireGabaritsPartage() const;
    bool bExisteGabarit(const CNomEdition& clNom, CXYString* psChemin = nullptr);
    CXYString sGetCheminPourEcrire(const CNomEdition& clNom); // the project's copy; the shared one without a project
    // Of its window for a pattern; variants count from 1.
    CXYString GetCheminFenetreGabarit(const CNomEdition& clNom, int nModele, int nVariante,
                                      eLIEUGABARIT eLieu = eLIEUGABARIT::AuMieux);
    bool bEstDansRepertoireGabaritsProjet(const CXYString& sChemin);
    bool bEstDansRepertoireGabarits(const CXYString& sChemin);
    bool bGetAutreRepertoireGabaritsProjet(CXYString& sRepertoire); // the folder by its name in the other language
    static std::vector<CXYString> ListeRepertoiresGabaritsProjet(const CXYString& sProjet);

    // Files that keep the host's cleaning of a project away from the templates: those that are there, or all of them.
    std::vector<CXYString> tabGetMarquesNettoyage(bool bCree);

    CEnumGabarit& clGetListe() { return m_clListe; }
    void VideListeGabarits() { m_clListe.Vide(); }
    CTravauxGabarits& clGetTravaux() { return *m_pclTravaux; }

    // ---- The life of the project
    void SurEvenementProjetOuvert();
    void SurEvenementProjetFerme();
    void SurEvenementProjetModifie(bool bReverifie);

    // ---- IGabaritManager
    CListeGabarits GetListeGabarits() override { return m_clListe.GetListeGabarits(); }
    std::vector<CNomEdition> GetListeNomsGabarits() override;
    void FiltreDoublonsGabarits(CListeGabarits& tabGabarits, const CNomEdition* pclCourant) const override;
    void FiltreGabaritsParEdition(CListeGabarits& tabGabarits, int nEditions,
                                  const CNomEdition* pclCourant) const override;
    CTReference<IEnumGabaritFI> pCreeEnumGabaritFI() const override;
    CTReference<IEnumGabaritCombo> pCreeEnumGabaritCombo() const override;
    // Set by the dialogs.
    static inline CTReference<IEnumGabaritFI> (*s_pfnCreeListe)() = nullptr;
    static inline CTReference<IEnumGabaritCombo> (*s_pfnCreeCombo)() = nullptr;
    CXYString sGetTexteNomGabarit(const CNomEdition& clNom) const override;
    CNomEdition GetNomGabaritDepuisTexte(const CXYString& sTexte) const override;
    bool bGabaritAncien(const CXYString& sNom) const override;
    bool bNouvelleVersionDisponible(CXYString* psMessage = nullptr) const override;
    bool bGetRepertoireGabaritsProjet(CXYString& sRepertoire) override;
    bool bGetRepertoireGabarits(CXYString& sRepertoire) override;
    CXYString GetCheminFeuilleStyle(const CNomEdition& clNom, eLIEUGABARIT eLieu = eLIEUGABARIT::AuMieux,
                                    eLIEUGABARIT* peOrigine = nullptr) override;
    CXYString GetRepertoireGabarit(const CNomEdition& clNom, eLIEUGABARIT eLieu = eLIEUGABARIT::AuMieux) override;
    CXYString GetImageGabarit(const CNomEdition& clNom, int nVariante, bool bFenetreVierge = false) override;
    bool bCopieGabaritDansProjet(const CNomEdition& clNom) override;
    bool bPrepareEditionImage(CXYString& sChemin, CXYString sRepertoire, stEDITIONIMAGE* pstEdition) override;
    CXYString AnnuleEditionImage(const stEDITIONIMAGE& stEdition) override;
    CTReference<IPaletteDonneCouleur> pCreePaletteDonneCouleur(const CNomEdition& clNom, bool bDefauts) override;
    bool bGetCouleursBoutonDefaut(const CNomEdition& clNom, COLORREF& clTexte, COLORREF& clFond) override;

private:
    CTReference<CGabaritFile> pChercheParIndex(std::uint64_t qwIdentifiant);
    CTReference<CGabaritFile> pChercheHorsGabarits(std::uint64_t qwIdentifiant);
    CTReference<CGabaritFile> pChercheParmiTous(std::uint64_t qwIdentifiant);
    void OublieRecherches();
    void VerifieVersions();

    CEnumGabarit m_clListe;
    CManipGabaritChamp m_clCache;
    std::recursive_mutex m_clVerrou;
    CXYString m_sProjet, m_sGabaritsProjet; // the folder of templates, and the project that it was found for
    std::unordered_set<std::uint64_t> m_tabIntrouvables;
    std::unique_ptr<CTravauxGabarits> m_pclTravaux;
};

CGabaritManager* pGetGabaritManager(); // never null

CNomEdition clGetGabaritProjet(); // of the windows of the open project; no name without one

CXYString sCheminDans(const CXYString& sRepertoire, const char16_t* pszNom);
std::vector<CXYString> tabGetRepertoiresEditions(const CXYString& sRacine); // of the editions in use
char16_t cLettreVariante(int nVariante);                                    // 0 for a template without variants
