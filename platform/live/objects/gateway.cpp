#include "platform/live/objects/gateway_impl.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/objects/exchange_rates.h"
#include "platform/live/objects/live_panel.h"
#include "platform/live/objects/live_table.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/scaling.h"
#include "platform/live/objects/type_tables.h"

#include "base/text/text_helpers.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/settings.h"

namespace {
constexpr const char16_t* pszVERSION = u"25.0.173.102";
constexpr const char16_t* pszVERSIONMIN = u"14.00Aa"; // oldest module that can use these objects
} // namespace

CPasserelle& CPasserelle::clGet()
{
    static CPasserelle& s_cl = *new CPasserelle; // live objects may outlive the statics
    return s_cl;
}

std::uintptr_t CPasserelle::nEnregistre(CObjetVivant* pclObjet)
{
    const std::lock_guard clGarde(m_clVerrou);
    m_tabObjets.emplace(++m_nDernierePoignee, pclObjet);
    return m_nDernierePoignee;
}

void CPasserelle::Oublie(std::uintptr_t nPoignee)
{
    const std::lock_guard clGarde(m_clVerrou);
    m_tabObjets.erase(nPoignee);
}

std::size_t CPasserelle::nGetNbObjets() const
{
    const std::lock_guard clGarde(m_clVerrou);
    return m_tabObjets.size();
}

CObjetVivant* CPasserelle::pCree(int nType)
{
    if (nType == CPanneauVivant::TYPE) return new CPanneauVivant;
    if (CTableVivante::bEstTable(nType)) return new CTableVivante(nType);
    return nType == GENREVIVANT_FENETRE ? new CFenetreVivante : new CObjetVivant(nType);
}

namespace {
// Pictures of a project that is closed needn't stay in memory, and each has its own currency.
class CContexteVivant final : public CObjetVivant
{
public:
    CContexteVivant() : CObjetVivant(GENREVIVANT_ITEM) {}
    ~CContexteVivant() override
    {
        OublieImagesFichiers(sGetNom());
        if (qwGetSuivi() == EVENEMENT_PROJETOUVERT) FixeProjetTauxDeChange(sGetNom());
        if (qwGetSuivi() == EVENEMENT_PROJETFERME) FixeProjetTauxDeChange({});
    }
};
} // namespace

// ---- Objects --------------------------------------------------------------------------------------------------------

IObjetVivant* CPasserelle::pDonneObjet(int nGenre)
{
    constexpr int TYPECASE = 62; // a message-bar cell has a type and, for the gateway, a kind
    if (nGenre == GENREVIVANT_CASEBARRE) nGenre = TYPECASE;
    if (nGenre == GENREVIVANT_CONTEXTE) return new CContexteVivant;
    return pstGetTypeVivant(nGenre) ? pCree(nGenre) : nullptr;
}

IFenetreVivante* CPasserelle::pDonneFenetre() { return new CFenetreVivante; }

void CPasserelle::ReprendObjet(IObjetVivant* pclObjet) { dwReleaseObjet(pclObjet); }

IObjetVivant* CPasserelle::pGetObjet(std::uintptr_t nPoignee)
{
    const std::lock_guard clGarde(m_clVerrou);
    const auto it = m_tabObjets.find(nPoignee);
    return it == m_tabObjets.end() ? nullptr : it->second;
}

bool CPasserelle::bLitPropriete(std::uintptr_t nPoignee, int nId, CAny& clValeur)
{
    const IObjetVivant* pclObjet = pGetObjet(nPoignee);
    return pclObjet && pclObjet->bLitPropriete(nId, clValeur);
}

bool CPasserelle::bEcritPropriete(std::uintptr_t nPoignee, int nId, const CAny& clValeur)
{
    IObjetVivant* pclObjet = pGetObjet(nPoignee);
    return pclObjet && pclObjet->bEcritPropriete(nId, clValeur);
}

// Mobile windows know all properties of the others.
bool CPasserelle::bProprieteExiste(int nType, int nId, bool) const
{
    const stPROPRIETEVIVANTE* pst = pstGetTypeVivant(nType) ? pstGetProprieteVivante(nId) : nullptr;
    return pst && pst->bExistePour(nType);
}

// The editor's own tables say which events a class has; the objects run them all.
bool CPasserelle::bEvenementExiste(int nType, int nEvenement) const
{
    return pstGetTypeVivant(nType) && nEvenement >= 0;
}

void CPasserelle::MetAEchelle(IObjetVivant& clObjet, int nDe, int nVers) const
{
    CObjetVivant::pDepuis(&clObjet)->MetAEchelle({nDe, nVers});
    clObjet.FixeReglage(REGLAGE_DENSITE, nVers);
}

// ---- Versions and services ------------------------------------------------------------------------------------------

CXYString CPasserelle::sGetVersion() const { return pszVERSION; }

bool CPasserelle::bAccepteModule(const char16_t*, const char16_t* pszVersion) const
{
    const CXYString sVersion(pszVersion), sMinimum(pszVERSIONMIN);
    return nCompareNaturel(sVersion, sVersion.nGetLongueur(), sMinimum, sMinimum.nGetLongueur()) >= 0;
}

void CPasserelle::GetVersionModule(const char16_t*, stVERSIONVIVANTE& stVersion) const
{
    stVersion = {pszVERSION, pszVERSIONMIN};
}

CXYString CPasserelle::sGetExtensions(bool bMedias) const
{
    return bMedias ? u".AVI\t.MP3\t.MP4\t.MPG\t.OGG\t.WAV\t.WMA\t.WMV\t"
                   : u".BMP\t.GIF\t.ICO\t.JPEG\t.JPG\t.PNG\t.SVG\t.TIF\t.TIFF\t.WEBP\t";
}

void CPasserelle::GetSeparateurs(char16_t& cDecimal, char16_t& cMilliers) const
{
    cDecimal = u',';
    cMilliers = u' ';
}

CXYString CPasserelle::sGetTexteBrut(const CXYString& sRTF) const { return sTexteSansRTF(sRTF); }

SIZE CPasserelle::GetTailleRTF(const LOGFONTW& stPolice, const CXYString& sRTF, int nLargeur) const
{
    return TailleTexteRiche(stPolice, sRTF, CToile::RTF, nLargeur);
}

void CPasserelle::VisiteTextes(IObjetVivant& clObjet, IVisiteurTexteDessine& clVisiteur) const
{
    if (CObjetVivant* pclObjet = CObjetVivant::pDepuis(&clObjet)) VisiteTextesDessines(*pclObjet, clVisiteur);
}
