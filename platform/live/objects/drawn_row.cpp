#include "platform/live/objects/drawn_row.h"

#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/storage.h"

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

// Drawing leaves the control as it was.
CContenuRangee::CContenuRangee(const CObjetVivant& cl)
{
    const int nRangee = nGetRangeeDessinee();
    if (!nRangee || !cl.m_tabValeurs.contains(REGLAGE_CONTENURANGEE + 1)) return;
    CXYBuffer clOctets;
    if (const auto it = cl.m_tabValeurs.find(REGLAGE_CONTENURANGEE + nRangee); it != cl.m_tabValeurs.end())
        it->second.nLitBinaire(&clOctets);
    if (clOctets.nGetLongueur()) {
        OnStack<CKXBuffer> clBuffer;
        clBuffer.AttacheMemoire(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
        CLecteurVivant clLecteur(clBuffer);
        clLecteur.VerifieEntete();
        m_clAutre = clLecteur.clLitObjet(cl.nGetType());
    } else
        m_clAutre = clCreeCompte<CObjetVivant>(cl.nGetType());
    m_clChamp = CTReference<CObjetVivant>(const_cast<CObjetVivant*>(&cl));
    Echange(*m_clChamp, *m_clAutre);
}

CContenuRangee::~CContenuRangee()
{
    if (m_clChamp) Echange(*m_clChamp, *m_clAutre);
}

void CContenuRangee::Echange(CObjetVivant& a, CObjetVivant& b)
{
    const bool bLie = !a.sProp(PROP_LIENOB).bEstVide();
    for (const int nId : VALEURS_CONTENU) {
        if (nId == PROP_VALEUR && !bLie) continue;                   // no row has another one
        const auto clPose = [nId](CObjetVivant& cl, CAny clValeur) { // answers the one before
            const auto it = cl.m_tabValeurs.find(nId);
            const CAny clAvant = it == cl.m_tabValeurs.end() ? CAny() : CAny(it->second);
            cl.m_tabValeurs.erase(nId);
            if (!clValeur.bEstVide()) cl.m_tabValeurs.emplace(nId, std::move(clValeur));
            return clAvant;
        };
        clPose(a, clPose(b, clPose(a, CAny())));
    }
    std::swap(a.tabPrend(eListeVivante::ITEMS), b.tabPrend(eListeVivante::ITEMS));
    for (CObjetVivant* pcl : {&a, &b})
        for (const auto& clItem : pcl->tabGet(eListeVivante::ITEMS)) clItem->m_pclParent = pcl;
    while (b.nNb(eListeVivante::COLONNES) < a.nNb(eListeVivante::COLONNES)) b.pCreeDans(eListeVivante::COLONNES, -1);
    for (std::size_t i = 0; i < a.tabGet(eListeVivante::COLONNES).size(); ++i)
        Echange(*a.tabGet(eListeVivante::COLONNES)[i], *b.tabGet(eListeVivante::COLONNES)[i]);
    a.OublieDisposition();
}
