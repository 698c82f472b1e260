// The buffer of an element, as files, copies and transfers hold it. The live object, and with it the children, are
// there before it is read.
//
//   u16  version of the format, and the revision of the type in the high byte
//   u32  identifier that other elements of the same file know it by (not with TAMPON_SANSIDENTIFIANT)
//        information block, state word, date of creation, tracking record behind its size (0 without)
//   u32  number of languages, and their values
//   u32  1 and the inheritance record, or 0
//        children (containers only): size, number, and each buffer behind its size
//   u64  unique identifier
//        style overrides, link to a business control

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/element.h"
#include "templates/model/template_inheritance.h"

namespace {
constexpr BYTE VERSION_ELEMENT = 13;
constexpr BYTE VERSION_AVEC_LANGUES = 5, VERSION_AVEC_IDENTIFIANT = 9, VERSION_AVEC_SURCHARGES = 10,
               VERSION_AVEC_BLOCS = 11, VERSION_AVEC_LIEN = 13;

constexpr WORD VERSION_INFO = 3;
} // namespace

void CInfoBase::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.Ecrit16(VERSION_INFO);
    clBuffer.EcritEntier(nCodeType).EcritEntier(nMotGabarit).EcritEntier(dwDrapeaux);
    EcritEntier64(clBuffer, qwGabarit);
    clBuffer.EcritEntier(dwGabaritA).EcritEntier(dwGabaritB).EcritEntier(dwH).EcritEntier(dwD).EcritEntier(0);
}

void CInfoBase::Lit(CKXBuffer& clBuffer)
{
    const WORD wVersion = clBuffer.Lit16();
    if (wVersion > VERSION_INFO) throw CErreurLectureBuffer();
    *this = {};
    clBuffer.LitEntier(nCodeType).LitEntier(nMotGabarit).LitEntier(dwDrapeaux);
    qwGabarit = qwLitEntier64(clBuffer);
    clBuffer.LitEntier(dwGabaritA);
    if (wVersion >= 1) clBuffer.LitEntier(dwGabaritB);
    if (wVersion >= 2) clBuffer.LitEntier(dwH).LitEntier(dwD).LitEntier<int>();
}

bool CEBase::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    clBuffer.Ecrit16(static_cast<WORD>(nGetRevisionFormatType() << 8 | VERSION_ELEMENT));
    if (!(dwOptions & TAMPON_SANSIDENTIFIANT)) clBuffer.EcritEntier(m_dwIdentifiantFichier);

    m_clSurcharges.MiseAJourBlocInfo(clGetInfo());
    clGetInfo().Ecrit(clBuffer);
    clBuffer.EcritEntier(dwGetEtat() &
                         ~(ETAT_FIXE_PAR_MODELE | ETAT_SURVOL)); // passing states: being described, or pointed at
    EcritEntier64(clBuffer, static_cast<std::uint64_t>(nGetDateCreation()));
    const WORD wSuivi = dwOptions & TAMPON_SUIVI ? sizeof(stIDENTIFIANTSUIVI) : 0;
    clBuffer.Ecrit16(wSuivi).Ecrit(&stGetIdentifiantSuivi(), wSuivi);

    const int nLangues = dwOptions & TAMPON_LANGUES ? nGetNbAgencements() : 0;
    clBuffer.EcritEntier(nLangues);
    if (nLangues) bEcritAgencements(clBuffer);

    const CHeritage* pclHeritage = pGetLienModele();
    clBuffer.EcritEntier(pclHeritage ? 1 : 0);
    if (pclHeritage) pclHeritage->bEcrit(clBuffer);

    if (bEnfantsDansBuffer() && !bEcritEnfants(clBuffer, dwOptions)) return false;

    EcritEntier64(clBuffer, qwGetIdentifiantUnique());
    m_clSurcharges.bEcrit(clBuffer);
    m_clLienExterne.bEcrit(clBuffer);
    return true;
}

bool CEBase::bEcritEnfants(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    const int nNb = dwOptions & TAMPON_ENFANTS ? nGetNbEnfants() : 0;
    clBuffer.EcritEntier(nNb);
    for (int i = 0; i < nNb; ++i) {
        const DWORD nEnfant = clBuffer.nDebutBlocTaille();
        if (!pGetEnfantCommun(i)->bToBuffer(clBuffer, dwOptions)) return false;
        clBuffer.nFinBlocTaille(nEnfant);
    }
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEBase::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    const WORD wVersion = clBuffer.Lit16();
    const BYTE nVersion = static_cast<BYTE>(wVersion);
    if (nVersion == 0 || nVersion > VERSION_ELEMENT) throw CErreurLectureBuffer();
    if (pwVersion) *pwVersion = wVersion;
    if (!(dwOptions & TAMPON_SANSIDENTIFIANT)) clBuffer.LitEntier(m_dwIdentifiantFichier);

    clGetInfo().Lit(clBuffer);
    nSetEtat(clBuffer.LitEntier<DWORD>() & ETAT_MASQUE_SETETAT & ~ETAT_SURVOL); // the rest is what the element is
    FixeDateCreation(static_cast<std::int64_t>(qwLitEntier64(clBuffer)));
    if (const WORD wSuivi = clBuffer.Lit16()) {
        if (wSuivi != sizeof(stIDENTIFIANTSUIVI) || !clBuffer.nLit(&stGetIdentifiantSuivi(), wSuivi))
            throw CErreurLectureBuffer();
    }

    if (nVersion >= VERSION_AVEC_LANGUES && !bLitMultilingue(clBuffer, clBuffer.LitEntier(), clErreur)) return false;

    if (clBuffer.LitEntier()) {
        const auto clHeritage = clCreeCompte<CHeritage>(*this, 0);
        if (!clHeritage->bLit(clBuffer)) throw CErreurLectureBuffer();
        FixeLienModele(clHeritage.pclGet());
    } else
        LibereLienModele();

    if (bAccepteFils(wVersion) && !bLitEnfants(clBuffer, dwOptions, clErreur)) return false;

    if (nVersion >= VERSION_AVEC_IDENTIFIANT) FixeIdentifiantUnique(qwLitEntier64(clBuffer));
    if (nVersion >= VERSION_AVEC_SURCHARGES) m_clSurcharges.bLit(clBuffer);
    m_clSurcharges.ReprendBlocInfo(clGetInfo());
    if (nVersion >= VERSION_AVEC_LIEN) m_clLienExterne.bLit(clBuffer);
    return true;
}

void CEBase::EcritBlocReserve(CKXBuffer& clBuffer) { clBuffer.nFinBlocTaille(clBuffer.nDebutBlocTaille()); }

void CEBase::SauteBlocReserve(CKXBuffer& clBuffer, WORD wVersion)
{
    if (static_cast<BYTE>(wVersion) >= VERSION_AVEC_BLOCS) clBuffer.SePositionne(nLitBlocEntier(clBuffer));
}

bool CEBase::bLitMultilingue(CKXBuffer& clBuffer, int nNb, CXError& clErreur)
{
    if (nNb == 0) return true;
    if (bLitAgencements(clBuffer, nNb)) {
        if (nNb > 1) AppliqueAgencementCourant(); // a single one is what the live object has
        return true;
    }
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteDebugFormate(u"##(CEBase)-<%1> bFromBuffer Mutlilangue <%2>##", NomCheminComplet().sGetChaine(),
                                sChaineFormatee(u"%d", nNb).sGetChaine());
    return false;
}

bool CEBase::bLitEnfants(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    const int nNb = clBuffer.LitEntier();
    if (nNb != 0 && nNb != nGetNbEnfants()) throw CErreurLectureBuffer();
    for (int i = 0; i < nNb; ++i) {
        const DWORD nFinEnfant = nLitBlocEntier(clBuffer);
        if (!pGetEnfantCommun(i)->bFromBuffer(clBuffer, dwOptions, clErreur, nullptr)) return false;
        clBuffer.SePositionne(nFinEnfant);
    }
    clBuffer.SePositionne(nFin);
    return true;
}
