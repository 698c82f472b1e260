#include "templates/update/followed_action_bar.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/properties/following_values.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/menus/action_bar.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/control_style_record.h"
#include "templates/model/part_style.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {
// What the user chooses for a bar and for its views. The looks come first, as they bring colours.
std::vector<int> tabGetChoix(const CEBase& clElement)
{
    std::vector<int> tab{PROP_STYLE,     PROP_LIBELLE,     PROP_BULLE,          PROP_COULEUR,   PROP_COULEURFOND,
                         PROP_IMAGEFOND, PROP_ETATINITIAL, PROP_VISIBLEINITIAL, PROP_IMAGE_ETAT};
    std::erase_if(tab, [&](int nId) { return !clElement.bProprieteExiste(nId); });
    std::ranges::copy(clElement.pGetListePropType(), std::back_inserter(tab));
    return tab;
}

// In a language that the element lacks it is what is shown now.
CAny clLit(const CEBase& clElement, int nPropriete, int nLangue)
{
    CAny clValeur;
    if (nPropriete == PROP_STYLE) {
        CGabaritChamp clAspect;
        PrendAspectPartie(clAspect, clElement);
        clValeur.FixeBuffer(clAspect.tabElement.data(), static_cast<int>(clAspect.tabElement.size()));
    } else if (!clElement.LitPropAgencement(nPropriete, clElement.bAgencementExiste(nLangue) ? nLangue : 0, clValeur))
        clValeur = u"";
    return clValeur;
}

void Ecrit(CEBase& clElement, int nPropriete, int nLangue, const CAny& clValeur)
{
    CXYBuffer clOctets;
    if (nPropriete != PROP_STYLE) {
        clElement.bEcritPropAgencement(nPropriete, {nLangue, clValeur});
    } else if (clValeur.nLitBinaire(&clOctets) == ANY_OK) {
        CGabaritChamp clAspect;
        clAspect.nType = clElement.nGetTypeElement();
        const auto* pOctets = static_cast<const BYTE*>(clOctets.pGetDonnees());
        clAspect.tabElement.assign(pOctets, pOctets + clOctets.nGetLongueur());
        bDonneAspectPartie(clAspect, clElement);
    }
}
} // namespace

CActionBarSuivie::CActionBarSuivie(CEBase& clRacine, const CTemplateBase* pclPrecedent)
{
    CEFenetre* pclFenetre = clRacine.pCastCEFenetre();
    if (!pclFenetre || !clRacine.pGetObjetFenetre()->bContientElement(pclFenetre->pGetActionBar())) return;
    m_bNouvelle = false;
    const CEActionBar& clBarre = *pclFenetre->pGetActionBar();
    if (pclPrecedent && bLit(*pclPrecedent, clBarre.nGetIdentifiantObjet())) return;
    m_tabDonnees.clear();
    m_nVues = 0;
    CEActionBar clNeuve(pclFenetre);
    clNeuve.CopieAgencementsDe(clBarre);
    clNeuve.InitialiseValeursAgencement(true, true);
    HabilleActionBar(clNeuve);
    for (const int nId : tabGetChoix(clNeuve)) m_tabDonnees.emplace(std::pair(0, nId), clLit(clNeuve, nId, 0));
}

// ---- What it was given ----------------------------------------------------------------------------------------------
// Identifier of the bar, number of views, and the values, each with its view and its property.

bool CActionBarSuivie::bLit(const CTemplateBase& clPrecedent, std::uint64_t qwBarre)
try {
    const CSimpleBuffer& cl = clPrecedent.m_clActionBar;
    OnStack<CKXBufferOwnerMemory> clBuffer(cl.pGetDonnees(), cl.nGetTaille());
    if (qwLitEntier64(clBuffer) != qwBarre) return false;
    clBuffer.LitEntier(m_nVues);
    while (clBuffer.nGetReste() > 0) {
        std::pair<int, int> cle;
        clBuffer.pLitPaireEntiers(cle.first, cle.second);
        m_tabDonnees.emplace(cle, CAny())->second.nLitDepuisBuffer(clBuffer);
    }
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

// ---- What it is given now -------------------------------------------------------------------------------------------

void CActionBarSuivie::Donne(CEBase& clElement, const CEBase& clModele, int nVue, CValeurs& tabNouvelles) const
{
    struct stVALEUR
    {
        int nPropriete, nLangue;
        bool bPropre;
        CAny clValeur;
    };
    std::vector<stVALEUR> tab;
    for (const int nId : tabGetChoix(clElement))
        for (const int nLangue : tabGetLangues(clElement, nId)) {
            const auto [it, fin] = m_tabDonnees.equal_range({nVue, nId});
            const CAny clIci = clLit(clElement, nId, nLangue), clLa = clLit(clModele, nId, nLangue);
            const bool bPropre = !m_bNouvelle && it != fin && std::none_of(it, fin, [&](const auto& donnee) {
                return bValeursEgales(donnee.second, clIci);
            });
            tab.push_back({nId, nLangue, bPropre, bPropre ? clIci : clLa});
            if (bPropre) tabNouvelles.emplace(std::pair(nVue, nId), clLa);
        }
    for (const stVALEUR& st : tab) Ecrit(clElement, st.nPropriete, st.nLangue, st.clValeur);
    for (const stVALEUR& st : tab) // as the bar has it: a file may have another path from here
        if (!st.bPropre)
            tabNouvelles.emplace(std::pair(nVue, st.nPropriete), clLit(clElement, st.nPropriete, st.nLangue));
}

int CActionBarSuivie::nDonneVues(CDocEdite& clDoc, const CEFenetre& clModele, CValeurs& tabNouvelles) const
{
    CEActionBar& clBarre = *clDoc.pGetElementRacine()->pGetActionBar();
    const CEActionBar& clLa = *clModele.pGetActionBar();
    const int nAvant = clBarre.nGetNbBoutons(), nVoulues = clLa.nGetNbBoutons();
    if (!m_bNouvelle && nAvant != m_nVues) return -1;
    CListeParties tabVues = tabGetParties(std::min(nAvant, nVoulues));
    for (int i = nAvant; i < nVoulues; ++i) tabVues.emplace_back(clLa.pGetBouton(i)->sLitProp(PROP_ATTFENETREINTERNE));
    if (nAvant != nVoulues)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncBoutonActionBar>(clBarre, std::move(tabVues), false),
                                           nullptr);
    for (int i = 0; i < nVoulues; ++i) Donne(*clBarre.pGetBouton(i), *clLa.pGetBouton(i), i + 1, tabNouvelles);
    return nVoulues;
}

void CActionBarSuivie::Applique(CDocEdite& clDoc, const CEFenetre& clModele) const
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!clFenetre.bAvecActionBar() || !clModele.bAvecActionBar()) return;
    CEActionBar& clBarre = *clFenetre.pGetActionBar();
    CValeurs tabNouvelles;
    const int nVues = nDonneVues(clDoc, clModele, tabNouvelles);
    Donne(clBarre, *clModele.pGetActionBar(), 0, tabNouvelles);

    OnStack<CKXBuffer> clBuffer;
    EcritEntier64(clBuffer, clBarre.nGetIdentifiantObjet());
    clBuffer.EcritEntier(nVues);
    for (const auto& [cle, clValeur] : tabNouvelles) {
        clBuffer.pEcritPaireEntiers(cle.first, cle.second);
        clValeur.EcritDansBuffer(clBuffer);
    }
    pGetTemplatePorte(clFenetre)->m_clActionBar.Copie(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
}
