#pragma once
// Pictures and texts that move from the moment on when their window runs.

#include "dialogs/fields/control_animation_preview.h"
#include "platform/live/interface/live_window.h"

#include <map>
#include <memory>

class CDC;
class CObjetFenetre;

class CAnimationsExecution
{
public:
    // What moves as a whole isn't drawn at rest any more.
    CAnimationsExecution(IFenetreVivante& clFenetre, const CObjetFenetre& clSource);

    bool bVide() const { return m_tab.empty() && !m_bSeuls; }
    void Avance() const;           // before the window is drawn: the pictures show the image that is due
    void Dessine(CDC& clDC) const; // what moves as a whole, as it is now

private:
    struct stANIMATION
    {
        CTReference<IObjetVivant> clChamp;
        std::unique_ptr<CApercuAnimation> pcl;
        SIZE tailleTexte; // of one that stays in its place; else it moves through the whole control
    };
    void Prepare(IObjetVivant& cl, const CObjetFenetre& clSource);

    const IFenetreVivante& m_clFenetre;
    bool m_bSeuls = false;                      // infinite gauges and animated files, which tell the time
    std::map<std::uint64_t, stANIMATION> m_tab; // by the controls' identifiers
};
