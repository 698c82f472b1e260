/*
 * Keeps the looks of a control as a block of bytes, turns them back into a control, rates how well
 * they suit another one, and stores them in a versioned form. PrendChamp has the control write
 * itself into tabElement, and bDonneAChamp has a control read it from there. The rating needs the
 * state of a control with these looks: it is built through pCreeChamp on first use and kept until
 * PrendChamp or Lit replaces the looks. Ecrit and Lit must go through the same fields in the same
 * order.
 */
#include "templates/model/control_style_record.h"

#include "base/buffers/buffer_variants.h"
#include "base/containers/crc32.h"
#include "base/files/paths.h"
#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_state.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/own_colours.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"

#include <algorithm>
#include <climits>

namespace {
constexpr DWORD VERSION = 4, NB_RESERVES = 4;

void EcritBloc(CKXBuffer& clBuffer, const std::vector<BYTE>& tabBloc)
{
    clBuffer.EcritEntier(static_cast<DWORD>(tabBloc.size())).Ecrit(tabBloc.data(), static_cast<DWORD>(tabBloc.size()));
}

void LitBloc(CKXBuffer& clBuffer, std::vector<BYTE>& tabBloc)
{
    const DWORD nTaille = clBuffer.LitEntier<DWORD>();
    // The length comes from the content itself, so it is checked before memory of that size is
    // taken.
    clBuffer.VerifieLecture(nTaille);
    tabBloc.resize(nTaille);
    if (nTaille > 0) clBuffer.nLit(tabBloc.data(), nTaille);
}

// Full marks less the squares of both differences, and never below 0. A style of 100 x 24 for a
// control of 110 x 24 gets 500000 - 100 = 499900; from a difference of 708 in one direction
// nothing is left. A negative target size leaves its direction out.
int nScoreTaille(SIZE taille, const stEtatElement& stCible)
{
    constexpr long long PLEIN = 500000;
    const long long dx = stCible.nLargeur >= 0 ? std::min(std::abs(0ll + taille.cx - stCible.nLargeur), PLEIN) : 0;
    const long long dy = stCible.nHauteur >= 0 ? std::min(std::abs(0ll + taille.cy - stCible.nHauteur), PLEIN) : 0;
    return static_cast<int>(std::max(0ll, PLEIN - dx * dx - dy * dy));
}

// Gives 30000 for the same nLibelle, and 60000 when that is 1 and both have the same known
// position. A target of -1 is unknown and gets nothing.
int nScoreLibelle(const stEtatElement& st, const stEtatElement& stCible)
{
    constexpr int PAREIL = 30000;
    if (stCible.nLibelle == -1 || stCible.nLibelle != st.nLibelle) return 0;
    const bool bMemePlace =
        st.nLibelle == 1 && stCible.nPositionLibelle != -1 && stCible.nPositionLibelle == st.nPositionLibelle;
    return bMemePlace ? 2 * PAREIL : PAREIL;
}

// A style without picture also suits a button that has its own.
int nScoreImage(const CEtatStyleChamp& clStyle, const CEtatStyleChamp& clCible)
{
    constexpr int MEME_IMAGE = 200000, SANS_IMAGE = 150000;
    CAny clSienne, clVoulue;
    if (!clStyle.bGetValeurSupplementaire(clSienne) || !clCible.bGetValeurSupplementaire(clVoulue)) return 0;
    CXYString sSienne, sVoulue;
    clSienne.nLitChaineW(&sSienne);
    clVoulue.nLitChaineW(&sVoulue);
    // A style without picture gets 200000 for a button without one and 150000 for a button with
    // one. A style with a picture gets 200000 for the same file name, whatever the folder, and
    // otherwise 0.
    if (sSienne.bEstVide()) return sVoulue.bEstVide() ? MEME_IMAGE : SANS_IMAGE;
    return !sVoulue.bEstVide() && bMemeChemin(pGetNomFichier(sSienne), pGetNomFichier(sVoulue)) ? MEME_IMAGE : 0;
}
} // namespace

// The pairs have a direction: a table's looks can go to TYPE_TABLEOLAP or TYPE_TABLEUR, but theirs
// can't go to a table. The other pairs are listed both ways.
bool bTypesChampCompatibles(int nSource, int nCible)
{
    static constexpr std::pair<int, int> s_tabPaires[] = {{TYPE_TABLE, TYPE_TABLEHIERARCHIQUE},
                                                          {TYPE_TABLE, TYPE_TABLEOLAP},
                                                          {TYPE_TABLE, TYPE_TABLEUR},
                                                          {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE},
                                                          {TYPE_FENETREINTERNE, TYPE_IFRAMEACTIONBAR},
                                                          {TYPE_IFRAMEACTIONBAR, TYPE_FENETREINTERNE},
                                                          {TYPE_ASCENSEUR, TYPE_RANGESLIDER},
                                                          {TYPE_RANGESLIDER, TYPE_ASCENSEUR}};
    return nSource == nCible || std::ranges::count(s_tabPaires, std::pair{nSource, nCible}) > 0;
}

void CGabaritChamp::PrendChamp(const CEChamp& clChamp, const CXYString& sRepertoire)
{
    OnStack<CKXBuffer> clBuffer;
    clChamp.bEcritDonneesChamp(clBuffer, sRepertoire);
    tabElement.assign(clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle());
    nType = clChamp.nGetTypeElement();
    nTypeRAD = clChamp.nCodeTypeCorrespondant(true);
    taille = clChamp.GetTaille();
    clSurcharges.Copie(clChamp.clGetSurchargesStyle());
    // The live object's block and the kept state belong to the former looks, and would be taken
    // for those of the new control.
    VideContenu();
    m_pstEtat.reset();
}

static std::unique_ptr<CEChamp> pCopie(const CEChamp& clChamp)
{
    CGabaritChamp clCopie;
    clCopie.PrendChamp(clChamp, {});
    return clCopie.pCreeChamp();
}

std::unique_ptr<CEChamp> pCreeChampColore(const CEChamp& clChamp)
{
    // The copy is made only when there are chosen colours to hand to the parts; the control given
    // stays as it is.
    std::unique_ptr<CEChamp> pclCopie = tabGetCouleursChoisies(clChamp).empty() ? nullptr : pCopie(clChamp);
    return pclCopie && bDonneCouleursAuxParties(*pclCopie, clChamp) ? std::move(pclCopie) : nullptr;
}

void CGabaritChamp::PrendStyle(const CEChamp& clChamp, const CXYString& sRepertoire)
{
    PrendChamp(clChamp, sRepertoire);
    const std::unique_ptr<CEChamp> pclCopie = pCreeChampColore(clChamp);
    if (!pclCopie) return;
    CGabaritChamp clCouleurs;
    clCouleurs.PrendChamp(*pclCopie, sRepertoire);
    // Only the looks come from the coloured copy. Type, size and overrides remain those that
    // PrendChamp took from the control itself.
    tabElement = std::move(clCouleurs.tabElement);
}

bool CGabaritChamp::bDonneAChamp(CEChamp& clChamp, const CXYString& sRepertoire, DWORD dwLecture) const
{
    OnStack<CKXBufferOwnerMemory> clBuffer(tabElement.data(), static_cast<DWORD>(tabElement.size()));
    try {
        return clChamp.bRestaureDonneesChamp(clBuffer, sRepertoire, sRepertoire, dwLecture);
    } catch (const CErreurLectureBuffer&) {
        // Only an error of reading becomes false; other exceptions pass through.
        return false;
    }
}

std::unique_ptr<CEChamp> CGabaritChamp::pCreeChamp() const
{
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, nullptr, nullptr, false));
    if (!pclElement || !pclElement->pCastCEChamp()) return nullptr;
    // Ownership moves only after the cast is known to succeed, so that an element of another sort
    // is still deleted by pclElement.
    std::unique_ptr<CEChamp> pclChamp(pclElement.release()->pCastCEChamp());
    if (!bDonneAChamp(*pclChamp, {}, CEChamp::LECTURE_TOUT)) return nullptr;
    return pclChamp;
}

const std::vector<BYTE>* CGabaritChamp::pGetBufferContenu(int nTypeChamp) const
{
    return !tabObjet.empty() && (nTypeChamp == -1 || nTypeChamp == nType) ? &tabObjet : nullptr;
}

// ---- Score ----------------------------------------------------------------------------------------------------------

const stEtatElement& CGabaritChamp::stGetEtat() const
{
    // A control that can't be made leaves a default state, which is kept too, so that the failure
    // isn't repeated at each rating. Code that changes tabElement later has to reset this.
    if (!m_pstEtat) {
        const std::unique_ptr<CEChamp> pclChamp = pCreeChamp();
        m_pstEtat = std::make_shared<stEtatElement>(pclChamp ? stGetEtatAvecStyle(*pclChamp) : stEtatElement());
    }
    return *m_pstEtat;
}

// Adds up points for caption, size, kind of value and picture, then corrects them by the distance
// between the looks. A TYPE_JAUGE of the same nValeurType and the same size has 800000 + 500000
// before caption and distance count.
int CGabaritChamp::nScore(const stEtatElement& stCible) const
{
    constexpr int MEME_SORTE = 500000, MEME_JAUGE = 800000, ECART_NEUTRE = 100, POIDS_ECART = 50;
    if (nType == TYPE_SAISIE && pChercheChaineSansCasse(sNom, u"Negatif")) return 0;
    const stEtatElement& st = stGetEtat();
    const bool bMemeSorte = st.nValeurType == stCible.nValeurType;
    // The lowest value there is, returned at once because a further subtraction would overflow.
    if (nType == TYPE_JAUGEINFINIE && !bMemeSorte) return INT_MIN;

    int nTotal = nScoreLibelle(st, stCible);
    if (nType == TYPE_BOUTON || nType == TYPE_JAUGE || nType == TYPE_POTAR) nTotal += nScoreTaille(taille, stCible);
    if (bMemeSorte && (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE || nType == TYPE_SPLITTER))
        nTotal += MEME_SORTE;
    if (bMemeSorte && (nType == TYPE_JAUGE || nType == TYPE_JAUGEINFINIE)) nTotal += MEME_JAUGE;
    if (!st.pclStyle || !stCible.pclStyle) return nTotal;
    if (nType == TYPE_BOUTON) nTotal += nScoreImage(*st.pclStyle, *stCible.pclStyle);
    // A distance of 0 adds 5000, one of 100 adds nothing, and one of 160 takes 3000 away.
    return nTotal + (ECART_NEUTRE - st.pclStyle->nCompare(*stCible.pclStyle)) * POIDS_ECART;
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CGabaritChamp::CalculeCRC()
{
    // Ecrit stores dwCRC as well: without the zero, the result would depend on the former checksum
    // and differ for an unchanged style. Name, identifier, preference and options count in it like
    // the looks.
    dwCRC = 0;
    OnStack<CKXBuffer> clBuffer;
    Ecrit(clBuffer);
    dwCRC = nCalculeCRC32(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTailleActuelle()));
}

// Writes the newest version whatever was read. A new field needs a higher VERSION and a matching
// condition in Lit.
void CGabaritChamp::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION).EcritEntier(nType).EcritEntier(nTypeRAD).pEcritPaireEntiers(taille.cx, taille.cy);
    clBuffer.EcritEntier(dwIdentifiant);
    EcritBloc(clBuffer, tabElement);
    EcritBloc(clBuffer, tabObjet);
    clBuffer.EcritXYString(sNom).EcritEntier(int{bPrefere}).EcritEntier(dwCRC).EcritEntier(dwOptions);
    for (DWORD n = 0; n < NB_RESERVES; ++n) clBuffer.EcritEntier(0);
}

void CGabaritChamp::Lit(CKXBuffer& clBuffer)
{
    constexpr int ANCIEN_COMBOTABLE = 50, COMBOTABLE = 70;
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    clBuffer.LitEntier(nType).LitEntier(nTypeRAD).pLitPaireEntiers(taille.cx, taille.cy);
    // A stored 0 leaves the identifier that the style already has.
    if (const DWORD dw = clBuffer.LitEntier<DWORD>()) dwIdentifiant = dw;
    if (nType == ANCIEN_COMBOTABLE) nType = COMBOTABLE;
    qwFeuille = 0;
    sAutreNom.Vide();
    m_pstEtat.reset();
    // Derived from the type, and so only after the former type number 50 has become 70.
    if (nTypeRAD == 0) nTypeRAD = CEBaseCommun::nCodeTypePourType(nType);
    LitBloc(clBuffer, tabElement);
    tabObjet.clear();
    dwCRC = dwOptions = 0;
    if (dwVersion >= 1) LitBloc(clBuffer, tabObjet);
    if (dwVersion < 2) return sNom.Vide();
    if (!clBuffer.bLitXYString(sNom)) throw CErreurLectureBuffer();
    bPrefere = clBuffer.LitEntier() != 0;
    // Version 2 ends here. Version 3 adds the checksum and the reserved numbers, version 4 puts
    // the options between them; what is absent stays 0 from above.
    if (dwVersion < 3) return;
    clBuffer.LitEntier(dwCRC);
    if (dwVersion >= 4) clBuffer.LitEntier(dwOptions);
    for (DWORD n = 0; n < NB_RESERVES; ++n) clBuffer.LitEntier();
}
