#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/file_dialog.h"
#include "platform/host/interface/tools/progress.h"

#include <memory>

class CXError;
class ICadresHote;
class IEnregistreurMacro;
class IInterfaceApplication;
class IObservateurDialogues;
class IOptionsHote;
class IPiloteSortie;
class IServiceCouleurHote;
class IServiceSelectionHote;
struct stLIENOBJET;

// Numbers of the shared services.
enum eSERVICEHOTE
{
    SERVICE_ENVIRONNEMENT = 2,  // IEnvironnementHote, IControleModification, IServiceLanguesHote
    SERVICE_CODE = 3,           // IRegistreElementsHote, IEdServiceCode, IEdServiceNom
    SERVICE_OBJETS = 11,        // IGestionnaireComposantes of the objects runtime
    SERVICE_AIDE = 12,          // IAideHote
    SERVICE_NOMMAGE = 13,       // IEdServiceNom
    SERVICE_NOTIFICATIONS = 17, // IServiceNotificationHote
    SERVICE_UTILISATIONS = 19,  // IUtilisationsHote, IAnalyseCodeHote
    SERVICE_GROUPES = 35,       // IServiceGroupesHote, IServiceDictionnaireHote
    SERVICE_COMPOSANTES = 42,   // IGestionnaireComposantes of images and tools
    SERVICE_COMPARATEUR = 47,   // IComparateurHote
    SERVICE_TESTS = 63,         // IServiceTestsHote
    SERVICE_RECHERCHE = 79,     // IRechercheTexteHote
    SERVICE_RUBAN = 80,         // IRubanHote
    SERVICE_STATISTIQUES = 88,  // IStatistiquesHote
};

// Posted to the host's main window, from any thread: it calls the function that the second parameter is with the first.
constexpr UINT WM_HOTE_APPELLE = 0x4FF;

// Numbers of the factory.
enum eFABRIQUEHOTE
{
    FABRIQUE_CONTEXTE = 4,             // IContexteThread
    FABRIQUE_FICHIERDONNEES = 9,       // IFichierDonneesHote
    FABRIQUE_POLICES = 10,             // IListePolicesHote
    FABRIQUE_EDITEURTEXTE = 18,        // IEditeurTexteEnPlace
    FABRIQUE_MESSAGE = 19,             // IServiceMessageHote
    FABRIQUE_CONVERTISSEURPOLICE = 26, // IConvertisseurPoliceHote
};

// The host, as its modules see it. The framework's application object implements it. What a host doesn't offer is null
// or empty.
class IApplicationHote
{
public:
    virtual ~IApplicationHote() = default;

    // Two lookups by number: the same number means different things in the two.
    virtual IObjetHote* pGetService(int nNumero) = 0;                  // shared, lives as long as the host
    virtual std::unique_ptr<IObjetHote> pCreeService(int nNumero) = 0; // a new object for the caller

    virtual IServiceCouleurHote* pGetServiceCouleurHote() = 0;

    // The title is a text, or the number of one of the module's.
    virtual std::unique_ptr<IJaugeHote> pCreeJauge(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre,
                                                   int nNbEtapes) = 0;
    virtual std::unique_ptr<IJaugeHote> pCreeJauge2(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre,
                                                    int nNbEtapes) = 0;

    virtual void AfficheErreur(const CXError& clErreur) = 0; // to the user

    virtual IEnregistreurMacro* pGetEnregistreurMacro() { return nullptr; } // null: nothing is ever recorded
    virtual bool bControleModifications() { return false; } // true: it decides which documents may be changed

    virtual int nGetCodeProduit() { return 0; }
    virtual CXYString sGetNomProduit() { return {}; }
    virtual CXYString sGetNomUtilisateur() { return {}; }
    virtual bool bSousAutomate() { return false; } // a script drives the program, nobody answers questions
    virtual int nReponseQuestion(LPCWSTR /*pszQuestion*/) { return 0; } // the script's button, from 1; 0: ask the user

    virtual ICadresHote* pGetCadres() { return nullptr; }
    virtual IInterfaceApplication* pGetInterfaceApplication() { return nullptr; }
    virtual IObservateurDialogues* pGetObservateurDialogues() { return nullptr; }
    virtual IOptionsHote* pGetOptions() { return nullptr; }
    virtual IPiloteSortie* pGetPiloteSortie() { return nullptr; }
    virtual IServiceSelectionHote* pGetServiceSelection() { return nullptr; }
    virtual void ElementSelectionne(const stLIENOBJET& /*stLien*/) {} // the user works on it now

    // The background that the host's colour theme gives; false without a theme.
    virtual bool bGetCouleurTheme(COLORREF& /*cl*/) { return false; }
    virtual bool bVoletsAncres() { return false; } // modules may dock panes around the documents

    // Is told of every text that a module loads; null when nobody wants to know.
    using PFNTRACECHAINES = void (*)(UINT nId, LPCWSTR pszModule);
    virtual PFNTRACECHAINES pfnGetTraceChaines() { return nullptr; }
    // True: modules read their texts in the framework's current resources, not in their own.
    virtual bool bRessourcesCommunes() { return false; }

    // Runs a module's file dialog when and how the host likes; gives IDOK or IDCANCEL.
    virtual INT_PTR nLanceDialogueFichier(IFileDialogSQE& clDialogue) { return clDialogue.nLance(); }
};
