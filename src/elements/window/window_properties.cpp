// Values and stored data of the window element.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_name.h"

#include <algorithm>

namespace {
constexpr DWORD SANS_LANGUES = 0xFFFFFFFF;
} // namespace

bool CEFenetre::LitPropBase(int nId, CAny& clValeur) const
{
    const bool bLue = CEBase::LitPropBase(nId, clValeur);
    if (nId == PROP_PLAN && clValeur.nVersEntier() < 0) clValeur = CAny(0); // until a plane was chosen
    return bLue;
}

constexpr int NB_PLANS = 255;

bool CEFenetre::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_ATTNOMMENUPRINCIPAL)
        clValeur.AffecteChaine(m_pclMenu ? m_pclMenu->sGetNom() : CXYString());
    else if (m_pclVivante && nId == PROP_ATTNOMPLANS) {
        OnStack<CKXBuffer> clNoms;
        int nDernier = NB_PLANS; // planes before the last named one may have no name
        while (nDernier > 0 && sGetNomPlan(nDernier).bEstVide()) --nDernier;
        clNoms.EcritEntier(nDernier);
        for (int i = 1; i <= nDernier; ++i) clNoms.EcritXYString(sGetNomPlan(i));
        clValeur.FixeBuffer(clNoms.pGetDonnees(), static_cast<int>(clNoms.nGetTailleActuelle()));
    } else
        return CEBase::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEFenetre::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTGABARIT) { // new controls wear the one that is named
        CNomEdition clNom;
        m_qwGabarit = clNom.bLitDepuisValeur(clValeur) ? nLitIdentifiantGabarit(clNom) : 0;
    }
    if (nId == PROP_ATTNOMMENUPRINCIPAL) {
        CXYString sNom = clValeur.sVersTexte();
        if (m_pclMenu) m_pclMenu->FixeNom(sNom);
        return m_pclMenu != nullptr;
    }
    if (m_pclVivante && nId == PROP_ATTNOMPLANS) {
        CXYBuffer clOctets;
        if (clValeur.nLitBinaire(&clOctets) != ANY_OK) return false;
        OnStack<CKXBufferOwnerMemory> clNoms(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
        if (clNoms.nGetReste() < sizeof(int)) return false;
        const int nNb = clNoms.LitEntier();
        for (int i = m_pclVivante->nGetNbNomsPlan(); i > 0; --i) FixeNomPlan(i, {});
        CXYString sNom;
        for (int i = 1; i <= nNb && clNoms.bLitXYString(sNom); ++i) FixeNomPlan(i, sNom);
        for (int i = NB_PLANS; i > std::max(nNb, 0); --i) FixeNomPlan(i, {});
        return true;
    }
    return CEBase::bEcritPropType(nId, clValeur);
}

// The window shows one plane, or all for 0, whatever else was asked for.
bool CEFenetre::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (nId != PROP_PLAN) return CEBase::bEcritPropBase(nId, clValeur);
    const int nPlan = std::max(clValeur.nVersEntier(), 0);
    if (!CEBase::bEcritPropBase(nId, CAny(nPlan))) return false;
    m_nPlan = nPlan;
    return true;
}

int CEFenetre::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND, PROP_ATTICONE, PROP_ATTIMAGEGRIP, PROP_ATTIMAGEPREVIEWWIDGET})
        nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb;
}

// ---- Languages ------------------------------------------------------------------------------------------------------

void CEFenetre::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    CEBase::AjouteAgencement(nLangue, bCopieCourant);
    for (CEBase* pcl : {m_pclMenu.get(), m_pclActionBar.get()})
        if (pcl && !pcl->bAgencementExiste(nLangue)) pcl->AjouteAgencement(nLangue, bCopieCourant);
}

void CEFenetre::bEcritMultilingue(CKXBuffer& clBuffer, bool bAvec) const
{
    clBuffer.EcritEntier(bAvec ? static_cast<DWORD>(nGetNbAgencements()) : SANS_LANGUES);
    if (bAvec) bEcritAgencements(clBuffer);
}

bool CEFenetre::bLitMultilingue(CKXBuffer& clBuffer, CXError& clErreur)
{
    const DWORD nNb = clBuffer.LitEntier<DWORD>();
    return nNb == SANS_LANGUES || CEBase::bLitMultilingue(clBuffer, static_cast<int>(nNb), clErreur);
}

// ---- Buffer: that of all elements, then a sized block ---------------------------------------------------------------

bool CEFenetre::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(m_nMarqueGabarit);
    EcritEntier64(clBuffer, m_qwGabarit);
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEFenetre::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    if (!CEBase::bFromBuffer(clBuffer, dwOptions, clErreur, pwVersion)) return false;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    m_nMarqueGabarit = std::clamp(clBuffer.LitEntier(), 0, 2);
    m_qwGabarit = qwLitEntier64(clBuffer);
    clBuffer.SePositionne(nFin);
    return true;
}
