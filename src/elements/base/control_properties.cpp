// Values of a control: its settings lie in the live object, its looks in the appearance.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/looks/control_looks.h"
#include "elements/looks/looks_images.h"
#include "elements/looks/style_values.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/part_style.h"

#include <algorithm>

namespace {

// Settings that every control has: keyboard and focus, place in the template, help window, context menu, automatic
// features, formatting, pictogram.
constexpr int REGLAGES[] = {10001, 10033, 10052, 10054, 10097, 10098, 10099, 10186, 10191,
                            10192, 10233, 10345, 10360, 10559, 10602, 10603, 10605};
// Properties whose value may differ between the layouts of the window.
constexpr int PAR_AGENCEMENT[] = {PROP_XINITIAL,        PROP_YINITIAL,           PROP_LARGEURINITIALE,
                                  PROP_HAUTEURINITIALE, PROP_AUTOEXTENSION,      PROP_VISIBLEINITIAL,
                                  PROP_HAUTEURLIGNE,    PROP_TAUXANCRAGEDROITE,  PROP_TAUXANCRAGELARGEUR,
                                  PROP_TAUXANCRAGEBAS,  PROP_TAUXANCRAGEHAUTEUR, PROP_LARGEURLIBELLE,
                                  PROP_STYLE,           PROP_LARGEURUTILE,       PROP_HAUTEURUTILE};

} // namespace

// ---- Images of the looks --------------------------------------------------------------------------------------------

bool CEChamp::bImageDesLooks(int nId) const
{
    // An image belongs to the looks only while there is an appearance and the type has a place for
    // the id. Ids in IMAGES_CADRE need nothing more; the others must also be properties that this
    // control has.
    return m_clApparence && stGetPlaceImage(nGetTypeElement(), nId) &&
           (std::ranges::count(IMAGES_CADRE, nId) || bProprieteExiste(nId));
}

bool CEChamp::bLitImage(int nId, CXYString& sImage) const
{
    // This check must stay in front: it proves that the type has a place for the id, and the next
    // line dereferences that place without asking again.
    if (!bImageDesLooks(nId)) return false;
    const stPLACESTYLE st = *stGetPlaceImage(nGetTypeElement(), nId);
    // An attribute that the appearance doesn't hold leaves sImage as the caller gave it, and the
    // result is still true: the id was an image, it just has no value. LitPropEtendue passes a new
    // text, so it then answers with an empty one.
    if (CAny clImage; m_clApparence->bLitAttribut(st.nPartie, st.nAttribut, st.nEtat, clImage))
        clImage.nLitChaineW(&sImage);
    return true;
}

bool CEChamp::bEcritImage(int nId, const CAny& clValeur)
{
    if (!bImageDesLooks(nId)) return false;
    const stPLACESTYLE st = *stGetPlaceImage(nGetTypeElement(), nId);
    const CXYString sImage = clValeur.sVersTexte();
    // An empty name is written as a CAny without a value, not as an empty string.
    m_clApparence->EcritAttribut(st.nPartie, st.nAttribut, st.nEtat,
                                 sImage.bEstVide() ? CAny() : CAny(sImage.sGetChaine()));
    return true;
}

// ---- Reading and writing --------------------------------------------------------------------------------------------

bool CEChamp::LitPropEtendue(int nId, CAny& clValeur) const
{
    CXYString sImage;
    // The first branch that knows the id answers, and CEBase gets what is left. Without a live
    // object the ids in REGLAGES go to CEBase as well. REGLAGES is searched by halving, so a new
    // id must be put in by its number, not at the end.
    if (nId == PROP_ATTTYPERAD)
        clValeur.AffecteEntier(nCodeTypeCorrespondant(false));
    else if (nId == PROP_STYLEDEFAUT || nId == PROP_STYLEOPTIONS)
        clValeur.AffecteEntier(static_cast<int>(nId == PROP_STYLEDEFAUT ? clGetInfo().dwH : clGetInfo().dwD));
    else if (bLitImage(nId, sImage))
        clValeur.AffecteChaine(sImage);
    else if (m_pclVivant && std::ranges::binary_search(REGLAGES, nId))
        m_pclVivant->LitReglage(nId, clValeur);
    else
        return CEBase::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChamp::bEcritPropType(int nId, const CAny& clValeur)
{
    // bEcritImage tests the id and writes it in one go. For an id that is no image of the looks it
    // returns false without having changed anything, so the branches below can still take it.
    if (bEcritImage(nId, clValeur)) return true;
    if (nId == PROP_ATTTYPERAD)
        FixeCodeType(clValeur.nVersEntier());
    else if (nId == PROP_STYLEDEFAUT || nId == PROP_STYLEOPTIONS)
        (nId == PROP_STYLEDEFAUT ? clGetInfo().dwH : clGetInfo().dwD) = static_cast<DWORD>(clValeur.nVersEntier());
    else if (m_pclVivant && std::ranges::binary_search(REGLAGES, nId))
        m_pclVivant->FixeReglage(nId, clValeur);
    else
        return CEBase::bEcritPropType(nId, clValeur);
    return true;
}

bool CEChamp::bEcritPropElement(int nId, const CAny& clValeur)
{
    // A value that the base refuses is never reported to the layouts. PAR_AGENCEMENT is searched
    // by halving too, so its constants must stand in rising order of their numbers, whatever their
    // names suggest.
    if (!CEBase::bEcritPropElement(nId, clValeur)) return false;
    if (std::ranges::binary_search(PAR_AGENCEMENT, nId)) SignaleModifPropFenetre(nId, clValeur);
    return true;
}

int CEChamp::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    // Images with a property are listed through their id, and the helper returns how many entries
    // it added. Those without one follow in the second loop.
    for (const int nId : PROPRIETES_IMAGES)
        if (bImageDesLooks(nId)) nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    // Without an appearance the span is empty and the loop doesn't run.
    for (const DWORD dw : m_clApparence ? tabGetImagesSansPropriete(nGetTypeElement()) : std::span<const DWORD>()) {
        CAny clImage;
        CXYString sImage;
        // Only a value that reads as a text and isn't empty names a file; others are neither
        // listed nor counted.
        if (!bLitProprieteStyleChamp(*this, dw, clImage) || clImage.nLitChaineW(&sImage) != ANY_OK || sImage.bEstVide())
            continue;
        // The function captures nothing, as it is called later with another element at hand. What
        // it needs travels in the entry: nIndice is the dw stored below, cast back to the number
        // of the style property.
        const auto pfnApplique = [](CEBaseCommun& clElement, const stDEPMULTI& st) {
            return bEcritProprieteStyleChamp(*clElement.pGetElementBase(), static_cast<DWORD>(st.nIndice),
                                             CAny(st.sValeur.sGetChaine()));
        };
        tabFichiers.push_back({nLangue, PROP_ATTIMAGESTYLECADRE, sImage, pfnApplique, static_cast<int>(dw)});
        ++nNb;
    }
    return nNb;
}

// ---- Properties that a change of style leaves alone -----------------------------------------------------------------

void CEChamp::SauveProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds) const
{
    // Each property takes three parts: its id, whether it was found, and its value. The value is
    // written even if nothing was found, so that the reader can step over each entry in the same
    // way.
    for (const int nId : tabIds) {
        CAny clValeur;
        const int nTrouve = LitPropElement(nId, clValeur);
        clBuffer.EcritEntier(nId).EcritEntier(nTrouve);
        clValeur.EcritDansBuffer(clBuffer);
    }
}

void CEChamp::RestaureProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds)
{
    // The list only tells how many entries to read; the ids come from the buffer. It must
    // therefore be as long as the one given to SauveProprietes.
    for ([[maybe_unused]] const int nIdAttendu : tabIds) {
        const int nId = clBuffer.LitEntier();
        const bool bTrouve = clBuffer.LitEntier();
        CAny clValeur;
        clValeur.nLitDepuisBuffer(clBuffer);
        // A property that wasn't found on saving is read past and left alone. Writing through
        // bEcritPropBase avoids the follow-up work of bEcritPropElement, such as the report to the
        // layouts.
        if (bTrouve) bEcritPropBase(nId, clValeur);
    }
}

// A span of one id over the constant itself. The restoring method must name the same ids, or it
// reads too few or too many entries.
void CEChamp::SauveProprietesConservees(CKXBuffer& clBuffer) const { SauveProprietes(clBuffer, {&PROP_OPACITE, 1}); }

void CEChamp::RestaureProprietesConservees(CKXBuffer& clBuffer) { RestaureProprietes(clBuffer, {&PROP_OPACITE, 1}); }

// ---- Element buffer -------------------------------------------------------------------------------------------------

bool CEChamp::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChamp::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    // The version goes into a local variable because SauteBlocReserve needs it even if the caller
    // passes no pwVersion. The caller's variable is set only once the base has read its part.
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
    // The type comes first so that nLitBlocChamp can turn down a foreign one before it changes
    // anything.
    clBuffer.pEcritPaireEntiers(nGetTypeElement(), nCodeTypeCorrespondant(true));
    clBuffer.EcritXYString(m_pclVivant ? m_pclVivant->sGetNomGabarit() : CXYString());
    // The size is filled in by nFinBlocTaille, once the end is known. If the looks can't be
    // written, the block stays empty but is still there, and the reader finds its way.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    if (CSimpleBuffer clLooks; bEcritDonneesAvecPartiePerso(*this, clLooks))
        clBuffer.Ecrit(clLooks.pGetDonnees(), clLooks.nGetTaille());
    clBuffer.nFinBlocTaille(nBloc);
}

CEChamp::eLECTURE CEChamp::nLitBlocChamp(CKXBuffer& clBuffer, DWORD dwOptions)
{
    const int nType = clBuffer.LitEntier();
    // The buffer then stands just behind the type, not behind the block, so a caller must not read
    // on after LECTURE_AUTRETYPE.
    if (!bTypeCompatible(nType)) return LECTURE_AUTRETYPE;
    const int nCode = clBuffer.LitEntier();
    // The code is read in any case to keep the position, but taken over only from the same type
    // and only if more than the looks is wanted.
    if (!(dwOptions & LECTURE_BLOCSEUL) && nType == nGetTypeElement()) FixeCodeType(nCode);
    clBuffer.bSauteTexte();

    const DWORD nFin = nLitBlocEntier(clBuffer);
    eLECTURE eResultat = LECTURE_OK;
    if (m_clApparence) {
        // The looks are read in place, from the present position up to the end of the block: at
        // position 40 with nFin 100 the reader sees 60 bytes.
        const CSimpleBufferConveyorForSimpleBuffer clLooks(clBuffer.pGetDonnees() + clBuffer.nGetPosition(),
                                                           nFin - clBuffer.nGetPosition());
        const bool bLooksSeuls = (dwOptions & LECTURE_BLOCSEUL) || nType != nGetTypeElement();
        // Looks of another compatible type are first read as they are and then passed to
        // RetireApparenceEtrangere; after a refusal that step is left out.
        if (!(bLooksSeuls ? bLitDonneesElement(*this, clLooks) : bLitDonneesAvecPartiePerso(*this, clLooks)))
            eResultat = LECTURE_REFUSE;
        else if (nType != nGetTypeElement())
            RetireApparenceEtrangere(nGetTypeElement(), *m_clApparence, nType);
    }
    // The position is set to the end of the block whatever was read, also after a refusal or
    // without an appearance, so that the fields behind it are found.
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
    // In these two cases the format byte isn't read: after another type the position is of no use,
    // and a reader of the block alone wants nothing behind it.
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    // A format other than 0 outweighs the result of the block, even a refusal.
    return clBuffer.nLitOctet() == 0 ? eResultat : LECTURE_PLUSRECENT;
}

bool CEChamp::bRestaureDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                    const CXYString& sRepertoireCible, DWORD dwOptions)
{
    OnStack<CKXBuffer> clConservees;
    // The opacity is kept around the reading and written back whatever the result, unless the
    // reading throws.
    SauveProprietesConservees(clConservees);
    const eLECTURE eResultat = nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    // Back to the start, since saving left the position at the end.
    clConservees.Deplace(0);
    RestaureProprietesConservees(clConservees);
    return eResultat == LECTURE_OK;
}

bool CEChamp::bAppliqueDonneesChamp(const CSimpleBuffer* pclDonnees, bool bGardeLibelle, CSimpleBuffer* pclAvant)
{
    // The copy is taken before the test for null below, so a call without pclDonnees serves to
    // fetch the present looks alone.
    if (pclAvant) {
        OnStack<CKXBuffer> clAvant;
        EcritBlocChamp(clAvant);
        pclAvant->Copie(clAvant.pGetDonnees(), clAvant.nGetTailleActuelle());
    }
    if (!pclDonnees) return true;
    stGEOMETRIELIBELLE stLibelle;
    // The caption object is asked only if its geometry could be saved, which also makes the
    // pointer usable further down.
    const bool bLibelle = bGardeLibelle && bSauveGeometrieLibelle(stLibelle),
               bAffiche = bLibelle && pGetObjetLibelle()->bAffiche();
    OnStack<CKXBufferOwnerMemory> clDonnees(pclDonnees->pGetDonnees(), pclDonnees->nGetTaille());
    // A buffer that ends too early is reported like a refusal, with false. Other exceptions pass
    // through to the caller.
    try {
        if (nLitBlocChamp(clDonnees, LECTURE_BLOCSEUL) != LECTURE_OK) return false;
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
    if (bLibelle) {
        pGetObjetLibelle()->FixeAffiche(bAffiche);
        RestaureGeometrieLibelle(stLibelle);
    }
    // Comes last, so that the style is applied with the caption already back in its place.
    ReappliqueStyle();
    return true;
}

// ---- Entry of a group -----------------------------------------------------------------------------------------------

int CEChamp::nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi, IContexteCode* pclContexte)
{
    const int nEntree = CEBase::nDeclareElement(clGroupe, bFichiers, bCode, hSuivi, pclContexte);
    // A negative number means that there is no entry to attach the live data to; it is handed on
    // as it is.
    if (nEntree < 0 || !m_pclVivant) return nEntree;
    OnStack<CKXBuffer> clVivant;
    m_pclVivant->Ecrit(clVivant, bEnfantsAvecElement() ? ECRITVIVANT_GROUPANT : 0);
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_VIVANT, clVivant.pGetDonnees(), clVivant.nGetTaille());
    return nEntree;
}

int CEChamp::nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    CSimpleBuffer clDonnees;
    // An entry without live data is no error: the base then reads its part alone.
    if (m_pclVivant && clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_VIVANT, clDonnees)) {
        OnStack<CKXBufferOwnerMemory> clVivant(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        try {
            m_pclVivant->Lit(clVivant);
        } catch (const CXError&) {
            clErreur.nFixeErreur(ERREUR_NON_FATALE);
            clErreur.AjouteLigneDebug(u"##(CEChamp)-IKXGroup, xFromBuffer Erreur inconnu ##");
            return -1;
        }
        // Parts and children are rebuilt from the live object just read, before the base reads the
        // rest of the entry.
        ReconstruitSousElements();
        ConstruitEnfants(*this);
    }
    return CEBase::nRelitElementDeclare(clGroupe, nEntree, clErreur);
}
