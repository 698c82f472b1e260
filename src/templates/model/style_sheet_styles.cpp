// The styles of a sheet: adding, removing and finding them.

#include "base/buffers/buffer_variants.h"
#include "base/containers/crc32.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_state.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_cache.h"

#include <algorithm>

// Rebuilds the index by kind, which holds pointers into m_tabChamps. Call it after any change that
// removes styles, alters their kind or gives the sheet another identifier. Within a kind the order
// of the list is kept, and the searches below rely on it to choose between equals.
void CGabaritFile::Reclasse()
{
    m_tabParTypeRAD.clear();
    for (CGabaritChamp& clChamp : m_tabChamps) {
        clChamp.qwFeuille = m_qwIdentifiant;
        m_tabParTypeRAD[clChamp.nTypeRAD].push_back(&clChamp);
    }
}

// The same name gives the same identifier: windows still know their styles when a template is made anew.
DWORD CGabaritFile::nNouvelIdentifiantChamp(const CXYString& sNom) const
{
    // The checksum runs over the UTF-16 bytes, so a name of 6 characters counts 12. Zero means no
    // identifier and is skipped, also when the increment wraps round. If 0x80 is taken, the style
    // gets 0x81, so among styles of the same name the order of adding matters.
    DWORD dw = nCalculeCRC32(sNom.sGetChaine(), sNom.nGetLongueur() * static_cast<int>(sizeof(char16_t)));
    while (dw == 0 || pGetGabaritParIdentifiant(dw)) ++dw;
    return dw;
}

// An identifier other than 0 is kept without looking for a duplicate. The returned reference
// survives later additions, because a list doesn't move its elements.
CGabaritChamp& CGabaritFile::AjouteChamp(CGabaritChamp clChamp)
{
    if (clChamp.dwIdentifiant == 0) clChamp.dwIdentifiant = nNouvelIdentifiantChamp(clChamp.sNom);
    clChamp.qwFeuille = m_qwIdentifiant;
    CGabaritChamp& clAjoute = m_tabChamps.emplace_back(std::move(clChamp));
    m_tabParTypeRAD[clAjoute.nTypeRAD].push_back(&clAjoute);
    return clAjoute;
}

CGabaritChamp& CGabaritFile::pDupliqueChamp(const CGabaritChamp& clChamp)
{
    // The copy is made by writing the style and reading it back, hence the return to position 0 in
    // between. With its identifier at 0, AjouteChamp derives a new one from the name; in the same
    // sheet the original usually holds that number, and the copy gets the next free one.
    OnStack<CKXBuffer> clBuffer;
    clChamp.Ecrit(clBuffer);
    clBuffer.Deplace(0);
    CGabaritChamp clCopie;
    clCopie.Lit(clBuffer);
    clCopie.dwIdentifiant = clCopie.dwCRC = 0;
    return AjouteChamp(std::move(clCopie));
}

void CGabaritFile::RemplaceAspect(CGabaritChamp& clStyle, const CEChamp& clChamp)
{
    clStyle.PrendChamp(clChamp, GetRepertoireFichier());
    clStyle.clSurcharges.Vide();
    // The style may have changed kind with its new looks, and the index would still list it under
    // the former one.
    Reclasse();
}

void CGabaritFile::SupprimeChamp(const CGabaritChamp& clChamp)
{
    // Compared by address, so a style with equal contents stays. The caller's reference is dead
    // after this line.
    m_tabChamps.remove_if([&](const CGabaritChamp& cl) { return &cl == &clChamp; });
    Reclasse();
}

void CGabaritFile::Vide()
{
    m_tabChamps.clear();
    m_tabParTypeRAD.clear();
}

// A style that is read again goes into the object that it had.
void CGabaritFile::FusionneChamps(std::vector<CGabaritChamp>& tabLus)
{
    // With styles 1, 2 and 3 in the sheet and 3, 1 and 4 in the file, the objects of 3 and 1 are
    // filled again and moved, 4 is added, and 2 is destroyed on return. The result has the order
    // of the file.
    std::list<CGabaritChamp> tabAnciens = std::exchange(m_tabChamps, {});
    for (CGabaritChamp& clLu : tabLus) {
        const auto it = std::ranges::find(tabAnciens, clLu.dwIdentifiant, &CGabaritChamp::dwIdentifiant);
        if (it == tabAnciens.end()) {
            AjouteChamp(std::move(clLu));
            continue;
        }
        *it = std::move(clLu);
        // Splicing moves the list node itself, so the address stays. The style also leaves
        // tabAnciens and can't be matched a second time.
        m_tabChamps.splice(m_tabChamps.end(), tabAnciens, it);
    }
    // The index still has pointers to the former styles, and the spliced ones were not entered
    // again.
    Reclasse();
}

// ---- Finding --------------------------------------------------------------------------------------------------------

CGabaritChamp* CGabaritFile::pGetGabaritParIdentifiant(DWORD dwIdentifiant)
{
    const auto it = std::ranges::find(m_tabChamps, dwIdentifiant, &CGabaritChamp::dwIdentifiant);
    return it == m_tabChamps.end() ? nullptr : &*it;
}

const CGabaritChamp* CGabaritFile::pGetGabaritParIdentifiant(DWORD dwIdentifiant) const
{
    return const_cast<CGabaritFile*>(this)->pGetGabaritParIdentifiant(dwIdentifiant);
}

const CGabaritChamp* CGabaritFile::pGetGabaritParNom(const CXYString& sNom) const
{
    // Without this, an empty name would find the first style that has no other name.
    if (sNom.bEstVide()) return nullptr;
    const auto it = std::ranges::find_if(m_tabChamps, [&](const CGabaritChamp& cl) {
        return nCompareChaine(cl.sNom, sNom, COMPARE_SANS_CASSE) == 0 ||
               nCompareChaine(cl.sAutreNom, sNom, COMPARE_SANS_CASSE) == 0;
    });
    return it == m_tabChamps.end() ? nullptr : &*it;
}

std::span<const CGabaritChamp* const> CGabaritFile::pGetListe(int nTypeRAD, bool bExact) const
{
    // The span looks straight into the index; don't keep it across a change to the styles.
    if (const auto it = m_tabParTypeRAD.find(nTypeRAD); it != m_tabParTypeRAD.end()) return it->second;
    // The replacements are looked up exactly, so the search goes one step and can't run in
    // circles.
    if (!bExact)
        for (const int nAutre : tabGetTypesRADCompatibles(nTypeRAD))
            if (const auto tabStyles = pGetListe(nAutre, true); !tabStyles.empty()) return tabStyles;
    return {};
}

const CGabaritChamp* CGabaritFile::pGetChampParDefaut(int nTypeRAD) const
{
    const auto tabStyles = pGetListe(nTypeRAD, false);
    // If the list found has no preferred style the answer is null; the kinds that could replace it
    // are not tried further.
    const auto it = std::ranges::find_if(tabStyles, &CGabaritChamp::bPrefere);
    return it == tabStyles.end() ? nullptr : *it;
}

const CGabaritChamp* CGabaritFile::pChercheMeilleurChamp(int nType, int nTypeRAD, SIZE taille) const
{
    stEtatElement stEtat;
    stEtat.nLargeur = taille.cx;
    stEtat.nHauteur = taille.cy;
    return pChercheMeilleurChampPourDemande(nType, nTypeRAD, stEtat);
}

const CGabaritChamp* CGabaritFile::pChercheMeilleurChampPourDemande(int nType, int nTypeRAD,
                                                                    const stEtatElement& stEtat) const
{
    // Outweighs ordinary scores: a style of the very type with 10 points totals 1000010 and beats
    // a merely compatible one with 40.
    constexpr int MEME_TYPE = 1000000;
    auto tabStyles = pGetListe(nTypeRAD, false);
    if (tabStyles.empty()) tabStyles = pGetListe(CEBaseCommun::nCodeTypePourType(nType), false);
    const CGabaritChamp* pclMeilleur = nullptr;
    // One below zero, so that a style with a score of 0 can still be chosen.
    int nMeilleur = -1;
    for (const CGabaritChamp* pcl : tabStyles) {
        if (!bTypesChampCompatibles(pcl->nType, nType)) continue;
        const int nScore = pcl->nScore(stEtat) + (pcl->nType == nType ? MEME_TYPE : 0);
        // On equal scores the earlier style stays, unless the later one is preferred and the
        // earlier isn't.
        const bool bPasseDevant = nScore == nMeilleur && pclMeilleur && pcl->bPrefere && !pclMeilleur->bPrefere;
        if (nScore <= nMeilleur && !bPasseDevant) continue;
        pclMeilleur = pcl;
        nMeilleur = nScore;
    }
    return pclMeilleur;
}
