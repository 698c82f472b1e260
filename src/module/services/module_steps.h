#pragma once
// Where other folders join the life of the module, each from a source of its own:
//
//   const CEtapeModule s_clModeles(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) { ...; return true; });

class CEditFenetre;

// Moments of the module's life, in the order in which they come. A restricted host, which doesn't edit, has only those
// marked "every host".
enum class eETAPEMODULE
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
    CEtapeModule(eETAPEMODULE eEtape, PFN pfn);
    CEtapeModule(const CEtapeModule&) = delete;
    CEtapeModule& operator=(const CEtapeModule&) = delete;

    // Calls all that belong to the moment; of the start, until one answers false.
    static bool bLance(eETAPEMODULE eEtape, CEditFenetre& clModule);

private:
    const eETAPEMODULE m_eEtape;
    const PFN m_pfn;
    const CEtapeModule* const m_pclSuivante;
};
