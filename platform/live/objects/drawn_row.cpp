#include "platform/live/objects/drawn_row.h"

#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"

namespace {
thread_local const CValeurRangee* t_pclValeur = nullptr; // previews are drawn beside the windows
} // namespace

// That of a check box is its option's.
CValeurRangee::CValeurRangee(const CObjetVivant& cl) : m_pclAvant(t_pclValeur)
{
    const int nRangee = nGetRangeeDessinee();
    const auto& tabOptions = cl.tabGet(eListeVivante::OPTIONS);
    const CObjetVivant& clPorteur =
        cl.nGetType() == TYPE_INTERRUPTEUR && !tabOptions.empty() ? *tabOptions.front() : cl;
    const CXYString sValeurs = nRangee ? clPorteur.sReglage(REGLAGE_VALEURSRANGEES) : CXYString();
    CXYString sValeur;
    if (sValeurs.bEstVide() || !sValeurs.bChamp(nRangee, SEPARATEUR_RANGEES, sValeur)) return;
    m_clValeur = sValeur.sGetChaine();
    m_pclPorteur = &clPorteur;
    t_pclValeur = this;
}

CValeurRangee::~CValeurRangee() { t_pclValeur = m_pclAvant; }

const CAny* CValeurRangee::pGet(const CObjetVivant& cl)
{
    return t_pclValeur && t_pclValeur->m_pclPorteur == &cl ? &t_pclValeur->m_clValeur : nullptr;
}
