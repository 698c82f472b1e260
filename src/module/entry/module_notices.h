#pragma once
// What the host tells the module object by number (NotifieModule). Further notices are those of its translation tool
// (text_translation.h). Hosts that don't edit have no use for them.

struct STInfoExplorateur;

constexpr int NOTICEMODULE_APPAREILS = 3, // the preview of devices is to be drawn again
    NOTICEMODULE_POSITION = 5,            // with 4: a new IPositionProjet, the caller's, goes where nothing stands
    NOTICEMODULE_DONNEES = 7,             // with 1: the data that windows show samples of have changed
    NOTICEMODULE_MACRO = 12,              // a macro begins: the recorder takes an IPiloteRecordEditeur. Or with:
    MACRO_JOUEE = 1, MACRO_FINIE = 2,     // a macro is played from now on, and until then
    NOTICEMODULE_FENETRES = 22,           // open windows are to ask the project for their platforms again
    NOTICEMODULE_GABARITS = 24;           // templates have come or gone
constexpr int POSITION_PROJET = 4;

void RafraichitDocumentsFenetre(bool bPlateforme); // open windows show what they can have now
void RafraichitDocumentFenetre(const STInfoExplorateur& stElement);
