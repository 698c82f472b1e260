#pragma once
// One drag over an edited window, from its coming in to its end.

#include "base/containers/reference_counting.h"
#include "base/drawing/double_buffered_painting.h"
#include "editing/transfer/view_drop_target.h"
#include "editing/transfer/data_sources.h"
#include "editing/layers/layers.h"
#include "editing/guides/magnetism_positioner.h"

#include <optional>

struct CFenetreDropTarget::stGLISSER
{
    explicit stGLISSER(COleDataObject& clDonnees) : clInfo(clDonnees) {}

    CInfoRapide clInfo; // around the point by which it is held; never empty
    std::optional<stENREGISTREMENTCREATION> stCreation;
    bool bChamps = true;                         // false: a text, a picture or files, of which controls are made
    int nTypeGabarit = -1;                       // of the controls whose looks it offers
    bool bBoutonDroit = false;                   // it is held by that one
    DROPEFFECT dwOfferts = 0, dwChoisi = 0;      // in the menu of the right button
    bool bInterne = false;                       // begun in this document
    std::vector<CEBase*> tabElements;            // then, those of this window
    const CElementSelection* pclExclu = nullptr; // hit tests look through a single one

    POINT ptSouris{}, pt{}; // where it is held, and where it would land: window points
    bool bAttire = true;    // Shift isn't down
    CElementSelection* pclCible = nullptr;
    RECT rcSplitter{}; // where a splitter would lie across that one; empty when it stays as it is held
    std::unique_ptr<CMagnetisme_Positionneur> pclPositionneur; // when the user wants it
    std::unique_ptr<CMagnetisme_Resultat> pclGuides;           // what attracts it there, if anything does

    CTReference<CCalque::IDessin> clDessin; // while it is shown
    RECT rcMontre{};                        // all that was drawn last, zoomed
    DWORD dwAspectMontre = 0;               // and how
    STDCMemoire stApercu;                   // the controls, inverted, at the view's zoom
    int nAccroche = 0;                      // 0 where it was taken, 1 to 4 the corners, 5 the middle
    POINT ptPremiereAccroche{};             // from the upper left corner

    CEBase* pclSurvol = nullptr; // whose inner part the mouse rests on
    POINT ptSurvol{};
};
