#include "platform/live/objects/drawn_row.h"

#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/storage.h"

#include <algorithm>
#include <utility>

namespace {
thread_local const CValeurRangee* t_pclValeur = nullptr; // previews are drawn beside the windows
thread_local const CContenuRangee* t_pclContenu = nullptr;
thread_local const CRangeeDessinee* t_pclRangee = nullptr;
} // namespace

CRangeeDessinee::CRangeeDessinee(int nRangee) : m_nRangee(nRangee), m_pclAutour(std::exchange(t_pclRangee, this)) {}
CRangeeDessinee::~CRangeeDessinee() { t_pclRangee = m_pclAutour; }
int nGetRangeeDessinee() { return t_pclRangee ? t_pclRangee->nGet() : 0; }

std::u16string sGetRangeesDessinees(int nSans, int nNb)
{
    std::u16string s;
    const CRangeeDessinee* pcl = t_pclRangee;
    for (int i = 0; i < nSans + nNb; i++, pcl = pcl ? pcl->pGetAutour() : nullptr)
        if (i >= nSans)
            s = std::u16string(sChaineFormatee(u"%d", pcl ? pcl->nGet() : 0)) + (s.empty() ? u"" : u".") + s;
    return s;
}

CXYString sDonneeReelle(const CObjetVivant& cl)
{
    const auto& tab = cl.tabGet(eListeVivante::ITEMS);
    return tab.empty() ? CXYString()
                       : tab[static_cast<std::size_t>(nGetRangeeDessinee()) % tab.size()]->sProp(PROP_LIBELLE);
}

bool bSansCellule(const CObjetVivant& cl)
{
    return !cl.nNb(eListeVivante::ITEMS) && (cl.nReglage(REGLAGE_ENCOURS) || nGetRangeeDessinee());
}

int CObjetVivant::nGetEtatDessin() const
{
    const std::u16string sRangees = m_nEtatDessin ? sReglage(REGLAGE_RANGEEETAT).sGetChaine() : u"";
    const int nNb = 1 + static_cast<int>(std::ranges::count(sRangees, u'.'));
    return sRangees.empty() || sRangees == sGetRangeesDessinees(0, nNb) ? m_nEtatDessin : 0;
}

bool CObjetVivant::bEtatParRangee() const { return m_nEtatDessin && !sReglage(REGLAGE_RANGEEETAT).bEstVide(); }

void CObjetVivant::FixeEtatDessin(int nEtat)
{
    if (std::exchange(m_nEtatDessin, nEtat) != nEtat) m_pstDisposition.reset(); // letters of another state may be wider
}

void CValeurRangee::Prend(const CObjetVivant& cl, int nId, int nReglage)
{
    const auto it = cl.m_tabValeurs.find(nReglage);
    CXYString sValeur;
    if (it == cl.m_tabValeurs.end() ||
        !it->second.sVersTexte().bChamp(nGetRangeeDessinee(), SEPARATEUR_RANGEES, sValeur))
        return;
    m_tab.push_back({&cl, nId, CAny(sValeur.sGetChaine())});
    t_pclValeur = this;
}

// The value of a check box is its option's. In the first row it is that of the control.
CValeurRangee::CValeurRangee(const CObjetVivant& cl) : m_pclAvant(t_pclValeur)
{
    const auto& tabOptions = cl.tabGet(eListeVivante::OPTIONS);
    const bool bCase = cl.nGetType() == TYPE_INTERRUPTEUR && !tabOptions.empty();
    if (nGetRangeeDessinee()) Prend(bCase ? *tabOptions.front() : cl, PROP_VALEUR, REGLAGE_VALEURSRANGEES);
    for (const int nId : PROPRIETES_RANGEES) Prend(cl, nId, REGLAGE_PROPRIETERANGEES + nId);
}

void CValeurRangee::Donne(const CObjetVivant& cl, const CValeursDonnees& tab)
{
    for (const auto& [nId, clValeur] : tab) m_tab.insert(m_tab.begin(), {&cl, nId, clValeur});
    if (!m_tab.empty()) t_pclValeur = this;
}

CValeurRangee::~CValeurRangee() { t_pclValeur = m_pclAvant; }

const CAny* CValeurRangee::pGet(const CObjetVivant& cl, int nId)
{
    if (!t_pclValeur) return nullptr;
    const auto& tab = t_pclValeur->m_tab;
    const auto it = std::ranges::find_if(tab, [&](const stVALEUR& st) { return st.nId == nId && st.pcl == &cl; });
    return it == tab.end() ? nullptr : &it->clValeur;
}

// Drawing leaves the control as it was.
CContenuRangee::CContenuRangee(const CObjetVivant& cl, bool bGarde) : m_pclAutour(t_pclContenu)
{
    if (!cl.m_tabValeurs.contains(REGLAGE_RANGEESCONTENU)) return;
    const std::u16string sRangees = cl.sReglage(REGLAGE_RANGEESCONTENU).sGetChaine(),
                         sPremiere = sRangees.substr(2, sRangees.find(u';', 2) - 2);
    m_bLignes = sRangees[0] != u'2';
    const std::u16string sIci =
        sGetRangeesDessinees(sRangees[0] != u'0', 1 + static_cast<int>(std::ranges::count(sPremiere, u'.')));
    if (sIci.find_first_not_of(u"0.") == sIci.npos) return;
    for (const CContenuRangee* pcl = m_pclAutour; pcl; pcl = pcl->m_pclAutour)
        if (pcl->m_clChamp.pclGet() == &cl && pcl->m_sRangees == sIci) return; // the control has these lines already
    m_sRangees = sIci;
    CXYBuffer clOctets;
    if (const std::size_t n = sRangees.find(u';' + sIci + u';'); n != sRangees.npos) {
        const auto nNumero = std::count(sRangees.begin(), sRangees.begin() + static_cast<std::ptrdiff_t>(n) + 1, u';');
        const int nReglage = REGLAGE_CONTENURANGEE + static_cast<int>(nNumero);
        cl.m_tabValeurs.find(nReglage)->second.nLitBinaire(&clOctets);
        if (bGarde) m_nGarde = nReglage;
    }
    if (clOctets.nGetLongueur()) {
        OnStack<CKXBuffer> clBuffer;
        clBuffer.AttacheMemoire(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
        CLecteurVivant clLecteur(clBuffer);
        clLecteur.VerifieEntete();
        m_clAutre = clLecteur.clLitObjet(cl.nGetType());
    } else
        m_clAutre = clCreeCompte<CObjetVivant>(cl.nGetType());
    m_clChamp = CTReference<CObjetVivant>(const_cast<CObjetVivant*>(&cl));
    t_pclContenu = this;
    Echange(*m_clChamp, *m_clAutre, !cl.sProp(PROP_LIENOB).bEstVide());
}

CContenuRangee::~CContenuRangee()
{
    if (m_clChamp) {
        t_pclContenu = m_pclAutour;
        Echange(*m_clChamp, *m_clAutre, !m_clChamp->sProp(PROP_LIENOB).bEstVide());
    }
    if (!m_nGarde) return;
    OnStack<CKXBuffer> clBuffer;
    m_clAutre->Ecrit(clBuffer, ECRITVIVANT_CONTENU | (m_bLignes ? 0 : ECRITVIVANT_SANSLIGNES));
    CAny clContenu;
    clContenu.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
    m_clChamp->FixeReglage(m_nGarde, clContenu);
}

void CContenuRangee::Echange(CObjetVivant& a, CObjetVivant& b, bool bLie) const
{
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
    if (m_bLignes) std::swap(a.tabPrend(eListeVivante::ITEMS), b.tabPrend(eListeVivante::ITEMS));
    for (CObjetVivant* pcl : {&a, &b})
        for (const auto& clItem : pcl->tabGet(eListeVivante::ITEMS)) clItem->m_pclParent = pcl;
    for (const eListeVivante eListe : {eListeVivante::COLONNES, eListeVivante::OPTIONS}) {
        while (b.nNb(eListe) < a.nNb(eListe)) b.pCreeDans(eListe, -1);
        for (std::size_t i = 0; i < a.tabGet(eListe).size(); ++i) {
            CObjetVivant& cl = *a.tabGet(eListe)[i];
            const bool bSienne = eListe == eListeVivante::OPTIONS ? bLie : !cl.sProp(PROP_LIENOB).bEstVide();
            Echange(cl, *b.tabGet(eListe)[i], bSienne);
        }
    }
    a.OublieDisposition();
}
