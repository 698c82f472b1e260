#include "templates/model/style_sheet_file.h"

#include "base/host/editor_routines.h"
#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "base/files/binary_file_header.h"
#include "base/files/file_system_operations.h"
#include "base/files/replacement_file.h"
#include "templates/model/template_name.h"
#include "elements/base/element.h"
#include "elements/properties/property_ids.h"
#include "objects/window/dependency_folder.h"

#include <algorithm>

namespace {
// Both kinds of files hold the size of the body and the body. In the old one its records have no sizes.
constexpr DWORD TYPE_ANCIEN = 0x000B0001, TYPE_ACTUEL = 0x000B0004;
constexpr DWORD VERSION = 7, PREMIERES_PROPRIETES = 8;
constexpr int s_tabProprietes[] = {10102, 10103, 10049, 21,    54,    10028, 52,    10041,
                                   10166, 10165, 10257, 10258, 10259, 10263, 10283, 323};

bool bEstImage(int nPropriete)
{
    return nPropriete == PROP_IMAGE || nPropriete == PROP_IMAGEFOND || nPropriete == 10165;
}

CXYString sLitTexte(CKXBuffer& clBuffer)
{
    CXYString sTexte;
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
    return sTexte;
}

template <class F>
void EcritBloc(CKXBuffer& clBuffer, const F& fnEcrit)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    fnEcrit();
    clBuffer.nFinBlocTaille(nBloc);
}

// What later versions put at its end is passed over.
template <class F>
void LitBloc(CKXBuffer& clBuffer, const F& fnLit)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    fnLit();
    if (clBuffer.nGetPosition() > nFin) throw CErreurLectureBuffer();
    clBuffer.SePositionne(nFin);
}
} // namespace

CXYString CGabaritFile::GetRepertoireFichier() const
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(m_sChemin);
    return clRepertoire.pszGetTexte();
}

CNomEdition CGabaritFile::GetNomGabarit() const
{
    CNomEdition clNom;
    clNom.bLitDepuisChemin(m_sChemin);
    return clNom;
}

void CGabaritFile::NouvelIdentifiant() { m_qwIdentifiant = nGenereIdentifiant(); }

// ---- Styles and looks ----------------------------------------------------------------------------------------

void CGabaritFile::AjouteChamp(CGabaritChamp clChamp)
{
    for (DWORD dw = static_cast<DWORD>(nGenereIdentifiant()); clChamp.dwIdentifiant == 0; ++dw)
        if (!pGetGabaritParIdentifiant(dw)) clChamp.dwIdentifiant = dw;
    m_tabChamps.push_back(std::move(clChamp));
}

const CGabaritChamp* CGabaritFile::pGetGabaritParIdentifiant(DWORD dwIdentifiant) const
{
    const auto it = std::ranges::find(m_tabChamps, dwIdentifiant, &CGabaritChamp::dwIdentifiant);
    return it == m_tabChamps.end() ? nullptr : &*it;
}

void CGabaritFile::LitProprietesElement(const CEBase& clFenetre)
{
    for (std::size_t i = 0; i < m_tabProprietes.size(); ++i)
        if (!clFenetre.LitPropElement(s_tabProprietes[i], m_tabProprietes[i])) m_tabProprietes[i] = CAny();
}

void CGabaritFile::EcritProprietesElement(CEBase& clFenetre) const
{
    for (std::size_t i = 0; i < m_tabProprietes.size(); ++i)
        if (m_tabProprietes[i].nGetType() != 0)
            clFenetre.bEcritPropTousAgencements(s_tabProprietes[i], m_tabProprietes[i]);
}

// ---- Writing -------------------------------------------------------------------------------------------------

void CGabaritFile::EcritCorps(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION);
    EcritEntier64(clBuffer, m_qwIdentifiant);
    clBuffer.EcritXYString(m_sRepertoireEnregistre).EcritEntier(static_cast<DWORD>(m_tabChamps.size()));
    clBuffer.pEcritOctet(m_bDrapeauA).pEcritOctet(m_bDrapeauB).Ecrit16(WORD{0});
    for (const CGabaritChamp& clChamp : m_tabChamps) EcritBloc(clBuffer, [&] { clChamp.Ecrit(clBuffer); });
    EcritBloc(clBuffer, [&] {
        const std::span<const CAny> tabValeurs(m_tabProprietes);
        for (const CAny& cl : tabValeurs.first(PREMIERES_PROPRIETES)) cl.EcritDansBuffer(clBuffer);
        EcritBloc(clBuffer, [&] {
            for (const CGabaritChamp& clChamp : m_tabChamps) clBuffer.EcritXYString(clChamp.sAutreNom);
        });
        clBuffer.EcritEntier(static_cast<DWORD>(tabValeurs.size()) - PREMIERES_PROPRIETES);
        for (const CAny& cl : tabValeurs.subspan(PREMIERES_PROPRIETES)) cl.EcritDansBuffer(clBuffer);
        EcritBloc(clBuffer, [&] {
            clBuffer.EcritEntier(1); // list of colours
            EcritBloc(clBuffer, [&] {
                clBuffer.EcritEntier(1).EcritEntier(static_cast<DWORD>(m_tabCouleursSerie.size()));
                for (const COLORREF cl : m_tabCouleursSerie) clBuffer.EcritEntier(cl);
            });
        });
    });
}

bool CGabaritFile::bEnregistre(CXError& clErreur)
{
    if (m_qwIdentifiant == 0) NouvelIdentifiant();
    for (CGabaritChamp& clChamp : m_tabChamps) clChamp.CalculeCRC();
    m_sRepertoireEnregistre = GetRepertoireFichier();
    RetireAntislashFinal(m_sRepertoireEnregistre);

    BYTE tabEntete[stENTETEBINAIRE::dwTAILLE];
    stENTETEBINAIRE{.dwType = TYPE_ACTUEL}.Ecrit(tabEntete);
    OnStack<CKXBuffer> clCorps, clTout;
    EcritCorps(clCorps);
    const DWORD nCorps = clCorps.nGetTaille();
    clTout.Ecrit(tabEntete, sizeof tabEntete).EcritEntier(nCorps).Ecrit(clCorps.pGetDonnees(), nCorps);

    CFichierRemplacant clFichier;
    if (!bCreeRepertoire(m_sRepertoireEnregistre, &clErreur)) return false;
    if (clFichier.bCree(m_sChemin) && clFichier.pGetFlux()->nEcrit(clTout.pGetDonnees(), clTout.nGetTailleActuelle()))
        return clFichier.bTermine(&clErreur);
    bRapporteErreurSysteme(&clErreur);
    return false;
}

// ---- Reading -------------------------------------------------------------------------------------------------

void CGabaritFile::LitCorps(CKXBuffer& clBuffer, bool bAncien)
{
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    m_qwIdentifiant = qwLitEntier64(clBuffer);
    m_sRepertoireEnregistre = sLitTexte(clBuffer);
    const DWORD nChamps = clBuffer.LitEntier<DWORD>();
    const DWORD dwDrapeaux = dwVersion >= 2 ? clBuffer.LitEntier<DWORD>() : 0;
    m_bDrapeauA = (dwVersion >= 3 ? dwDrapeaux & 0xFF : dwDrapeaux) != 0;
    m_bDrapeauB = dwVersion < 3 || (dwDrapeaux & 0xFF00);
    for (DWORD n = 0; n < nChamps; ++n) {
        CGabaritChamp clChamp;
        if (bAncien)
            clChamp.Lit(clBuffer);
        else
            LitBloc(clBuffer, [&] { clChamp.Lit(clBuffer); });
        AjouteChamp(std::move(clChamp));
    }
    if (dwVersion >= 4) LitBloc(clBuffer, [&] { LitSuite(clBuffer, dwVersion, bAncien); });
}

void CGabaritFile::LitSuite(CKXBuffer& clBuffer, DWORD dwVersion, bool bAncien)
{
    for (DWORD n = 0; n < PREMIERES_PROPRIETES; ++n) m_tabProprietes[n].nLitDepuisBuffer(clBuffer);
    if (dwVersion < 5) return;
    LitBloc(clBuffer, [&] {
        for (CGabaritChamp& clChamp : m_tabChamps) clChamp.sAutreNom = sLitTexte(clBuffer);
    });
    if (dwVersion < 6 || bAncien) return;
    for (std::size_t n = PREMIERES_PROPRIETES, nFin = n + clBuffer.LitEntier<DWORD>(); n < nFin; ++n) {
        CAny clInconnue;
        (n < m_tabProprietes.size() ? m_tabProprietes[n] : clInconnue).nLitDepuisBuffer(clBuffer);
    }
    if (dwVersion < 7) return;
    LitBloc(clBuffer, [&] {
        for (DWORD nListes = clBuffer.LitEntier<DWORD>(); nListes > 0; --nListes)
            LitBloc(clBuffer, [&] {
                clBuffer.LitEntier(); // its kind
                for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n)
                    m_tabCouleursSerie.push_back(clBuffer.LitEntier<COLORREF>());
            });
    });
}

bool CGabaritFile::bCharge()
{
    CCheminLong clChemin(m_sChemin);
    if (!bCheminExiste(clChemin)) clChemin.ChangeExtension(u".gab");
    CKXFileBinary clFichier;
    BYTE tabTaille[4];
    if (!clFichier.nOuvre(clChemin, 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0) ||
        (clFichier.nGetType() != TYPE_ANCIEN && clFichier.nGetType() != TYPE_ACTUEL) ||
        !clFichier.nLit(tabTaille, sizeof tabTaille))
        return false;
    std::vector<BYTE> tabCorps;
    const DWORD nCorps = OnStack<CKXBufferOwnerMemory>(tabTaille, DWORD{sizeof tabTaille}).LitEntier<DWORD>();
    if (nCorps == 0 || nCorps > clFichier.nGetTaille()) return false;
    tabCorps.resize(nCorps);
    if (!clFichier.nLit(tabCorps.data(), nCorps)) return false;
    try {
        OnStack<CKXBufferOwnerMemory> clCorps(tabCorps.data(), nCorps);
        LitCorps(clCorps, clFichier.nGetType() == TYPE_ANCIEN);
    } catch (const CErreurLectureBuffer&) {
        m_qwIdentifiant = 0;
        m_tabChamps.clear();
        m_tabProprietes = {};
        m_tabCouleursSerie.clear();
        return false;
    }
    // Its pictures have moved with it.
    for (std::size_t i = 0; i < m_tabProprietes.size(); ++i) {
        CXYString sImage;
        if (bEstImage(s_tabProprietes[i])) m_tabProprietes[i].nLitChaineW(&sImage);
        if (sImage.bEstVide()) continue;
        AjouteSousChemin(sImage, m_sRepertoireEnregistre, GetRepertoireFichier());
        m_tabProprietes[i].AffecteChaine(sImage);
    }
    return true;
}
