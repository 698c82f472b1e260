#pragma once
// The control below the mouse and the one that was clicked last have looks of their own, and the message bar shows what
// they say.

#include "platform/live/interface/live_window.h"

#include <optional>
#include <string>

class CObjetVivant;

// The control's tip or message: that of a conditional format, unless the text was left empty there, or its own.
CXYString sGetTexteVu(const CObjetVivant& cl, int nTexte);

// Points count from the window's client area.
class CEtatsExecution
{
public:
    IObjetVivant* pGetFocus() const { return m_stFocus.clChamp.pclGet(); } // null without
    bool bSurvole(const IObjetVivant& cl) const { return m_stSurvole.clChamp.pclGet() == &cl; }
    // A control that was clicked keeps its looks for the focus until another one is clicked.
    void Appuie(IFenetreVivante& clFenetre, POINT pt);
    void DonneFocus(IFenetreVivante& clFenetre, IObjetVivant& cl);
    void Survole(IFenetreVivante& clFenetre, POINT pt, bool bAppuye);
    // Shows the message of that control, else of the one that has the focus, in the first cell of the message bar.
    void MontreMessage(IFenetreVivante& clFenetre, const CObjetVivant* pcl);

private:
    struct stETAT // of a control, in a row of the loopers around it
    {
        CTReference<IObjetVivant> clChamp;
        std::u16string sRangees;
        int nEtat = 0;

        explicit operator bool() const { return clChamp.pclGet() != nullptr; }
        bool operator==(const stETAT& st) const
        {
            return clChamp.pclGet() == st.clChamp.pclGet() && sRangees == st.sRangees && nEtat == st.nEtat;
        }
        void Montre() const;
    };
    static stETAT stGetEtat(const IFenetreVivante& clFenetre, POINT pt, int nEtat); // of the control there
    void PrendFocus(IFenetreVivante& clFenetre, stETAT st);

    stETAT m_stSurvole, m_stFocus;
    std::optional<CXYString> m_sTexteCase; // of the message bar, while no control has a message
};
