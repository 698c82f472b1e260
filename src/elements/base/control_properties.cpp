// Values of a control: its settings lie in the live object, its looks in the appearance.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/control_element.h"
#include "platform/host/interface/kx_group.h"

#include <algorithm>

namespace {
constexpr int PROP_OPACITE = 135;
constexpr int PROP_TYPE_RAD = 10051, PROP_IMAGE_CADRE = 10241, PROP_IMAGE_FOCUS = 10591;

// Settings that every control has: keyboard and focus, place in the template, help window, context menu, automatic
// features, formatting, pictogram.
constexpr int REGLAGES[] = {10001, 10033, 10052, 10054, 10097, 10098, 10099, 10186, 10191,
                            10192, 10233, 10345, 10360, 10559, 10602, 10603, 10605};
// Those whose value may differ between the layouts of the window.
constexpr int PAR_AGENCEMENT[] = {30, 31, 32, 33, 47, 74, 92, 93, 94, 95, 284};

CTReference<ICadre> clGetCadre(IApparence& clApparence, int nId)
{
    if (nId == PROP_IMAGE_FOCUS) return CTReference<ICadre>::Adopte(clApparence.pGetCadreFocus());
    return CTReference<ICadre>::Adopte(clApparence.pGetCadreLibelle());
}
} // namespace

// ---- Reading and writing --------------------------------------------------------------------------------------------

bool CEChamp::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_TYPE_RAD)
        clValeur.AffecteEntier(nCodeTypeCorrespondant(false));
    else if (m_clApparence && (nId == PROP_IMAGE_CADRE || nId == PROP_IMAGE_FOCUS))
        clValeur.AffecteChaine(clGetCadre(*m_clApparence, nId)->sGetImage());
    else if (m_pclVivant && std::ranges::binary_search(REGLAGES, nId))
        m_pclVivant->LitReglage(nId, clValeur);
    else
        return CEBase::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChamp::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_TYPE_RAD)
        FixeCodeType(clValeur.nVersEntier());
    else if (m_clApparence && (nId == PROP_IMAGE_CADRE || nId == PROP_IMAGE_FOCUS)) {
        CXYString sImage;
        clValeur.nLitChaineW(&sImage);
        clGetCadre(*m_clApparence, nId)->FixeImage(sImage);
    } else if (m_pclVivant && std::ranges::binary_search(REGLAGES, nId))
        m_pclVivant->FixeReglage(nId, clValeur);
    else
        return CEBase::bEcritPropType(nId, clValeur);
    return true;
}

bool CEChamp::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEBase::bEcritPropElement(nId, clValeur)) return false;
    if (std::ranges::binary_search(PAR_AGENCEMENT, nId)) SignaleModifPropFenetre(nId, clValeur);
    return true;
}

int CEChamp::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    for (const int nId : {PROP_IMAGE_CADRE, PROP_IMAGE_FOCUS})
        nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb;
}

// ---- Properties that a change of style leaves alone -----------------------------------------------------------------

void CEChamp::SauveProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds) const
{
    for (const int nId : tabIds) {
        CAny clValeur;
        const int nTrouve = LitPropElement(nId, clValeur);
        clBuffer.EcritEntier(nId).EcritEntier(nTrouve);
        clValeur.EcritDansBuffer(clBuffer);
    }
}

void CEChamp::RestaureProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds)
{
    for ([[maybe_unused]] const int nIdAttendu : tabIds) {
        const int nId = clBuffer.LitEntier();
        const bool bTrouve = clBuffer.LitEntier();
        CAny clValeur;
        clValeur.nLitDepuisBuffer(clBuffer);
        if (bTrouve) bEcritPropBase(nId, clValeur);
    }
}

void CEChamp::SauveProprietesConservees(CKXBuffer& clBuffer) const { SauveProprietes(clBuffer, {&PROP_OPACITE, 1}); }

void CEChamp::RestaureProprietesConservees(CKXBuffer& clBuffer) { RestaureProprietes(clBuffer, {&PROP_OPACITE, 1}); }

// ---- Element buffer -------------------------------------------------------------------------------------------------

void CEChamp::EcritBlocReserve(CKXBuffer& clBuffer) { clBuffer.nFinBlocTaille(clBuffer.nDebutBlocTaille()); }

void CEChamp::SauteBlocReserve(CKXBuffer& clBuffer, WORD wVersion)
{
    constexpr BYTE VERSION_AVEC_BLOCS = 11;
    if (static_cast<BYTE>(wVersion) >= VERSION_AVEC_BLOCS) clBuffer.SePositionne(nLitBlocEntier(clBuffer));
}

bool CEChamp::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChamp::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

// ---- Looks, as templates and copies pass them on --------------------------------------------------------------------
// Type code, corresponding code, name of the template, sized block of the appearance.

void CEChamp::EcritBlocChamp(CKXBuffer& clBuffer) const
{
    clBuffer.pEcritPaireEntiers(nGetTypeElement(), nCodeTypeCorrespondant(true));
    clBuffer.EcritXYString(m_pclVivant ? m_pclVivant->sGetNomGabarit() : CXYString());
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    if (m_clApparence) m_clApparence->Ecrit(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
}

CEChamp::eLECTURE CEChamp::nLitBlocChamp(CKXBuffer& clBuffer, DWORD dwOptions)
{
    if (!bTypeCompatible(clBuffer.LitEntier())) return LECTURE_AUTRETYPE;
    const int nCode = clBuffer.LitEntier();
    if (!(dwOptions & LECTURE_BLOCSEUL)) FixeCodeType(nCode);
    clBuffer.bSauteTexte();

    const DWORD nFin = nLitBlocEntier(clBuffer);
    eLECTURE eResultat = LECTURE_OK;
    if (m_clApparence && nFin > clBuffer.nGetPosition()) {
        OnStack<CKXBufferOwnerMemory> clBloc(clBuffer.pGetDonnees() + clBuffer.nGetPosition(),
                                             nFin - clBuffer.nGetPosition());
        try {
            m_clApparence->Lit(clBloc);
        } catch (const CXError&) {
            eResultat = LECTURE_REFUSE;
        }
    }
    clBuffer.SePositionne(nFin);
    return eResultat;
}

void CEChamp::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString&) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(0); // format of the fields behind it: none
}

CEChamp::eLECTURE CEChamp::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString&, const CXYString&, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    return clBuffer.nLitOctet() == 0 ? eResultat : LECTURE_PLUSRECENT;
}

bool CEChamp::bRestaureDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                    const CXYString& sRepertoireCible, DWORD dwOptions)
{
    OnStack<CKXBuffer> clConservees;
    SauveProprietesConservees(clConservees);
    const eLECTURE eResultat = nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    clConservees.Deplace(0);
    RestaureProprietesConservees(clConservees);
    return eResultat == LECTURE_OK;
}

// ---- Entry of a group -----------------------------------------------------------------------------------------------

int CEChamp::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi, IContexteCode* pclContexte)
{
    const int nEntree = CEBase::nDeclareElement(clGroupe, bFichiers, bCode, hSuivi, pclContexte);
    if (nEntree < 0 || !m_pclVivant) return nEntree;
    OnStack<CKXBuffer> clVivant;
    m_pclVivant->Ecrit(clVivant, bEnfantsAvecElement() ? ECRITVIVANT_GROUPANT : 0);
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_VIVANT, clVivant.pGetDonnees(), clVivant.nGetTaille());
    return nEntree;
}

int CEChamp::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    CSimpleBuffer clDonnees;
    if (m_pclVivant && clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_VIVANT, clDonnees)) {
        OnStack<CKXBufferOwnerMemory> clVivant(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        try {
            m_pclVivant->Lit(clVivant);
        } catch (const CXError&) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            clErreur.AjouteLigneDebug(u"##(CEChamp)-IKXGroup, xFromBuffer Erreur inconnu ##");
            return -1;
        }
        ReconstruitSousElements();
    }
    return CEBase::nRelitElementDeclare(clGroupe, nEntree, clErreur);
}
