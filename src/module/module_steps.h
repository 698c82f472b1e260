#pragma once
// Where other folders join the life of the module, each from a source of its own:
//
//   const CEtapeModule s_clModeles(eETAPE::ModelesDocument, [](CEditFenetre& clModule) { ...; return true; });

#include "platform/mfc/object.h"

class CEditFenetre;
class IEdInterface;

// Moments of the module's life, in the order in which they come. A restricted host, which doesn't edit, has only those
// marked "every host".
enum class eETAPE
{
    Construction,

    // Loading: false refuses it.
    GestionnaireGabarits, // every host
    ModelesDocument,      // make the document templates and hand them over; only for hosts that edit
    LiensCode,
    Vues,         // cursors, replay, command pictures, status panes; only for hosts that edit
    Executeur,    // every host
    Dialogues,    // the library of the editor's own dialog windows; only for hosts that edit
    Descriptions, // documentation, filters of features

    // Initialisation: false refuses it.
    GestionErreur,
    Caches,
    DonneesVivantes, // only for hosts that edit
    LiensEditeurCode,
    OutilsEdition,
    Declarations, // panes, search, tests of elements; only for hosts that edit
    Conversion,

    // When all modules are initialised
    Proprietes, // every host
    Evenements,
    Bibliotheques, // dictionaries, caches on disk; only for hosts that edit
    PanelVisu,     // if the option says that it was open

    // The end. Answers are of no account. A module that was refused ends too, whatever it has begun.
    FinPanneaux,
    FinProprietes,
    FinLiens,
    FinOutils,
    FinModeles,
    Destruction,
};

class CEtapeModule
{
public:
    using PFN = bool (*)(CEditFenetre& clModule);
    CEtapeModule(eETAPE eEtape, PFN pfn);
    CEtapeModule(const CEtapeModule&) = delete;
    CEtapeModule& operator=(const CEtapeModule&) = delete;

    // Calls all that belong to the moment, until one answers false.
    static bool bLance(eETAPE eEtape, CEditFenetre& clModule);

private:
    const eETAPE m_eEtape;
    const PFN m_pfn;
    const CEtapeModule* const m_pclSuivante;
};

// A frame, document or view class of this module, and the way to its interface for the host.
class CInterfaceClasse
{
public:
    using PFN = IEdInterface* (*)(CObject& clObjet, int* pnErreur); // with a reference for the caller
    // The kind is CHOSE_CADRE, CHOSE_DOCUMENT or CHOSE_VUE. A frame counts only while its active document is of the
    // class given. Views need neither that nor a function: theirs is the document's interface.
    CInterfaceClasse(int nGenre, const CRuntimeClass* pclClasse, PFN pfn = nullptr,
                     const CRuntimeClass* pclDocument = nullptr);
    CInterfaceClasse(const CInterfaceClasse&) = delete;
    CInterfaceClasse& operator=(const CInterfaceClasse&) = delete;

    static const CInterfaceClasse* pCherche(int nGenre, const CObject& clObjet); // null for a class of others

    const CRuntimeClass* pclGetDocument() const { return m_pclDocument; }
    IEdInterface* pGetInterface(CObject& clObjet, int* pnErreur) const { return m_pfn(clObjet, pnErreur); }

private:
    const int m_nGenre;
    const CRuntimeClass* const m_pclClasse;
    const PFN m_pfn;
    const CRuntimeClass* const m_pclDocument;
    const CInterfaceClasse* const m_pclSuivante;
};
