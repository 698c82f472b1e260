#pragma once
// Controls of a looper are repeated: while one of its rows is drawn, each shows the value that it has there.

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"

#include <string>
#include <utility>
#include <vector>

class CObjetVivant;

// While it lives, another row than the first is drawn.
class CRangeeDessinee
{
public:
    explicit CRangeeDessinee(int nRangee);
    ~CRangeeDessinee();
    CRangeeDessinee(const CRangeeDessinee&) = delete;
    CRangeeDessinee& operator=(const CRangeeDessinee&) = delete;

    int nGet() const { return m_nRangee; }
    const CRangeeDessinee* pGetAutour() const { return m_pclAutour; } // the row of the looper around this one

private:
    const int m_nRangee;
    const CRangeeDessinee* const m_pclAutour;
};
int nGetRangeeDessinee(); // 0 outside
// The drawn rows of so many loopers inside each other, without the nearest ones: "0.2", the outermost first.
std::u16string sGetRangeesDessinees(int nSans, int nNb);
// The data that a text or a picture is bound to, of the row that is being drawn; empty without any.
CXYString sDonneeReelle(const CObjetVivant& cl);
// Whether a looper shows no cell, as it has no records; while it is edited it has one to hold its controls.
bool bSansCellule(const CObjetVivant& cl);

using CValeursDonnees = std::vector<std::pair<int, CAny>>; // by property

class CValeurRangee
{
public:
    explicit CValeurRangee(const CObjetVivant& cl);
    ~CValeurRangee();
    CValeurRangee(const CValeurRangee&) = delete;
    CValeurRangee& operator=(const CValeurRangee&) = delete;

    void Donne(const CObjetVivant& cl, const CValeursDonnees& tab); // what the control has besides, in whatever row
    bool bPropre() const { return m_tab.empty(); }                  // the row gives the control no values
    // The value of the control that is being drawn; null for others, and for properties that are the same in all rows.
    static const CAny* pGet(const CObjetVivant& cl, int nId);

private:
    struct stVALEUR
    {
        const CObjetVivant* pcl;
        int nId;
        CAny clValeur;
    };
    void Prend(const CObjetVivant& cl, int nId, int nReglage);

    const CValeurRangee* const m_pclAvant;
    std::vector<stVALEUR> m_tab;
};

// What tells of the lines that a control shows, beside its items and those of its columns.
constexpr int VALEURS_CONTENU[] = {PROP_VALEUR,           REGLAGE_VALEURSSERIES,  REGLAGE_JOURDEPART,
                                   REGLAGE_PREMIERJOUR,   REGLAGE_DERNIERJOUR,    REGLAGE_NIVEAUXLIGNES,
                                   REGLAGE_GROUPESLIGNES, REGLAGE_VALEURSRANGEES, REGLAGE_SANSLIGNE,
                                   REGLAGE_DEFILEMENTH,   REGLAGE_DEFILEMENTV};

// While this lives, a control whose lines depend on the row has those of the row that is drawn.
class CContenuRangee
{
public:
    explicit CContenuRangee(const CObjetVivant& cl, bool bGarde = false); // true: the row keeps what changes meanwhile
    ~CContenuRangee();
    CContenuRangee(const CContenuRangee&) = delete;
    CContenuRangee& operator=(const CContenuRangee&) = delete;

private:
    void Echange(CObjetVivant& a, CObjetVivant& b, bool bLie) const;

    bool m_bLignes = true;                          // the lines differ, too
    CTReference<CObjetVivant> m_clChamp, m_clAutre; // null where nothing differs
    int m_nGarde = 0;                               // the setting that keeps changes
    std::u16string m_sRangees;
    const CContenuRangee* const m_pclAutour;
};
