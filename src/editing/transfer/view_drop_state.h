#pragma once
// A drag over an edited window, from its coming in to its end.

#include "base/containers/reference_counting.h"
#include "base/drawing/double_buffered_painting.h"
#include "editing/guides/automatic_positioning.h"
#include "editing/guides/magnetism_positioner.h"
#include "editing/layers/layers.h"
#include "editing/transfer/data_sources.h"
#include "editing/transfer/mandatory_container.h"
#include "editing/transfer/view_drop_target.h"

#include <optional>

class CToolTipCtrl;

// What is dragged; several may be true.
constexpr DWORD GLISSE_CHAMPS = 0x1;    // controls, whose outlines are known
constexpr DWORD GLISSE_ASSISTANT = 0x8; // ready-made controls
constexpr DWORD GLISSE_TEXTE = 0x10;
constexpr DWORD GLISSE_IMAGE = 0x20;
constexpr DWORD GLISSE_FICHIERS = 0x40;
constexpr DWORD GLISSE_CREATION = 0x80; // a control that is about to be made
constexpr DWORD GLISSE_OLE = 0x100;     // an object of another program
constexpr DWORD GLISSE_GROUPEEXP = 0x800;
constexpr DWORD GLISSE_ANALYSE = 0x1000; // items of the project's data
constexpr DWORD GLISSE_FENETREETCHAMP = 0x2000;
constexpr DWORD GLISSE_PAGEAIDE = 0x8000;
constexpr DWORD GLISSE_SELECTEUR = 0x10000; // from the control picker

// What has outlines, and what becomes a new control.
constexpr DWORD GLISSE_CONTOURS = GLISSE_CHAMPS | GLISSE_CREATION | GLISSE_OLE;
constexpr DWORD GLISSE_CREE = GLISSE_TEXTE | GLISSE_IMAGE | GLISSE_FICHIERS | GLISSE_CREATION | GLISSE_GROUPEEXP |
                              GLISSE_ANALYSE | GLISSE_PAGEAIDE | GLISSE_SELECTEUR;

// How it is placed.
enum eINSERTION
{
    INSERTION_AUCUNE,
    INSERTION_CIBLE,      // into a container, or as the content of a control
    INSERTION_BARREOUTIL, // between two buttons
    INSERTION_SPLITTER,   // from side to side of the container
    INSERTION_ALIGNEMENT, // as large as the room there
};

struct CFenetreDropTarget::stGLISSER
{
    explicit stGLISSER(COleDataObject& clDonnees) : clInfo(clDonnees) {}
    bool bUnNouveau() const { return stCreation && clInfo.tabGetTypes().size() == 1; }
    bool bNouveaux() const { return stCreation ? bUnNouveau() : !bInterne; } // also ready-made and pasted controls

    CInfoRapide clInfo; // around the point by which the dragged content is held; never empty
    DWORD dwGenres = 0;
    std::vector<UINT> tabFormats; // by which controls decide whether they take it
    std::optional<stENREGISTREMENTCREATION> stCreation;
    int nTypeGabarit = -1;                       // the type of the controls whose looks are dragged
    bool bBoutonDroit = false;                   // the right button holds what is dragged
    DROPEFFECT dwOfferts = 0, dwChoisi = 0;      // in the menu of the right button
    bool bInterne = false;                       // the drag began in this document
    std::vector<CEBase*> tabElements;            // the dragged elements of this window, if it did
    const CElementSelection* pclExclu = nullptr; // hit tests look through a single one

    POINT ptSouris{}, pt{};  // where the content is held, and where it would land: window points
    bool bAttire = true;     // Shift isn't down
    bool bMagnetise = false; // something did attract it
    CElementSelection* pclCible = nullptr;
    bool bCibleModifiee = false; // the dragged element becomes the content of pclCible
    eINSERTION eInsertion = INSERTION_AUCUNE;
    RECT rcInsertion{};                    // where the last three put it
    POINT ptAligne{};                      // held there, it takes the room of the last one
    std::unique_ptr<CEBase> pclTemporaire; // stands for a new control while its room is looked for
    std::optional<CConteneurObligatoire> clConteneur;
    std::unique_ptr<CMagnetisme_Positionneur> pclPositionneur; // when the user wants it
    std::unique_ptr<CMagnetisme_Resultat> pclGuides;           // what attracts it there, if anything does
    std::unique_ptr<CPositionAuto> pclTextes;                  // the captions around a single control
    const CGuide* pclGuideTexte = nullptr;                     // the line of one of them, while it attracts

    CTReference<CCalque::IDessin> clDessin; // while it is shown
    RECT rcMontre{};                        // all that was drawn last, zoomed
    DWORD dwAspectMontre = 0;               // and how
    STDCMemoire stApercu;                   // the controls, inverted, at the view's zoom
    bool bApercuAuCentre = false;           // a small picture around the pointer
    int nAccroche = 0;                      // 0 where it was taken, 1 to 4 the corners, 5 the middle
    POINT ptPremiereAccroche{};             // from the upper left corner

    std::unique_ptr<CToolTipCtrl> pclBulle; // says what the drop will do
    CXYString sBulle;                       // as it shows
    POINT ptBulle{-1, -1};

    CEBase* pclSurvol = nullptr; // the element whose inner part the mouse rests on
    POINT ptSurvol{};
};
