/*
 * Turns a style identifier, made of a part, an attribute and a state, into a read or a write on an
 * element or its looks. The identifier is first sought in the list of the control's type, whose
 * entry carries the way of access; a switch on that way fetches the description of the part and
 * hands it to the matching pair of methods. Captions fall back on the text and frame methods, and
 * specific styles on those of captions. Writes to frames, texts and captions are virtual and also
 * get the whole looks, so that a type can add rules touching other parts.
 */
#include "styles/objects/style_object_base.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element.h"
#include "elements/looks/looks_images.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "styles/values/style_attribute_vocabulary.h"

namespace {
constexpr UINT IDS_COULEURBOUTONS = 76184, IDS_COULEURFOND = 76025;

// A test by range: the attributes of the font must stay consecutive, from ATTRIBUT_POLICE to
// ATTRIBUT_ANGLEPOLICE.
bool bChampPolice(int nAttribut) { return nAttribut >= ATTRIBUT_POLICE && nAttribut <= ATTRIBUT_ANGLEPOLICE; }
// Tells which attributes of a caption belong to its text; the caption methods treat the others as
// margins, position or frame.
bool bAttributTexte(int n)
{
    return (n >= ATTRIBUT_POLICE && n <= ATTRIBUT_COULEURTEXTE) || n == ATTRIBUT_ALIGNEMENTH ||
           n == ATTRIBUT_ALIGNEMENTV;
}

stPLACESTYLE stGetPlace(DWORD dw) { return {nPartieStyle(dw), nAttributStyle(dw), nEtatStyle(dw)}; }

// ---- Fonts ----------------------------------------------------------------------------------------------------------

void LitChampPolice(int nAttribut, CAny& clValeur, const LOGFONTW& st)
{
    // Callers check bChampPolice first, so the default case serves what is left of that range and
    // gives the angle, in tenths of a degree: 900 is a quarter turn.
    switch (nAttribut) {
    case ATTRIBUT_POLICE:
        return clValeur.AffecteChaine(st.lfFaceName);
    case ATTRIBUT_TAILLEPOLICE:
        return clValeur.AffecteEntier(st.lfHeight);
    case ATTRIBUT_GRAS:
        // Only the exact weight FW_BOLD, 700, counts as bold; a font of weight 600 or 800 reads as
        // false.
        return clValeur.AffecteBooleen(st.lfWeight == FW_BOLD);
    case ATTRIBUT_SOULIGNE:
        return clValeur.AffecteBooleen(st.lfUnderline);
    case ATTRIBUT_ITALIQUE:
        return clValeur.AffecteBooleen(st.lfItalic);
    case ATTRIBUT_BARRE:
        return clValeur.AffecteBooleen(st.lfStrikeOut);
    default:
        return clValeur.AffecteEntier(st.lfEscapement);
    }
}

// Changes one field and leaves the others alone, so the caller has to fill the structure from the
// current font first.
void EcritChampPolice(int nAttribut, const CAny& clValeur, LOGFONTW& st)
{
    if (nAttribut == ATTRIBUT_POLICE) { // a name that is too long is cut
        const CXYString sNom = clValeur.sVersTexte();
        // copy() adds no terminator. Clearing the whole array first ends a short name properly and
        // removes what was left of a longer one.
        std::ranges::fill(st.lfFaceName, u'\0');
        // The array holds 32 characters and the last is kept for the terminator, so a name of 40
        // is stored as its first 31.
        std::u16string_view(sNom.sGetChaine()).copy(st.lfFaceName, std::size(st.lfFaceName) - 1);
        return;
    }
    const int n = clValeur.nVersEntier();
    if (nAttribut == ATTRIBUT_TAILLEPOLICE) st.lfHeight = n;
    // Any value but 0 gives FW_BOLD and 0 gives FW_NORMAL, so weights in between do not survive a
    // write.
    if (nAttribut == ATTRIBUT_GRAS) st.lfWeight = n ? FW_BOLD : FW_NORMAL;
    if (nAttribut == ATTRIBUT_SOULIGNE) st.lfUnderline = n != 0;
    if (nAttribut == ATTRIBUT_ITALIQUE) st.lfItalic = n != 0;
    if (nAttribut == ATTRIBUT_BARRE) st.lfStrikeOut = n != 0;
    if (nAttribut == ATTRIBUT_ANGLEPOLICE) st.lfEscapement = n;
}

// Which flag tells that a part has this field of the font of its own; 0 for other attributes.
int nSurchargePolice(int nAttribut)
{
    // Indexed by the distance from ATTRIBUT_POLICE, so the order must be that of the attributes:
    // the third one of the range takes SURCHARGE_GRAS. The range ends at ATTRIBUT_BARRE, which
    // leaves the angle without a flag.
    constexpr int SURCHARGES[] = {SURCHARGE_NOMPOLICE, SURCHARGE_TAILLEPOLICE, SURCHARGE_GRAS,
                                  SURCHARGE_SOULIGNE,  SURCHARGE_ITALIQUE,     SURCHARGE_BARRE};
    return nAttribut >= ATTRIBUT_POLICE && nAttribut <= ATTRIBUT_BARRE ? SURCHARGES[nAttribut - ATTRIBUT_POLICE] : 0;
}

// ---- Properties of the element --------------------------------------------------------------------------------------

// The name of the picture where all languages agree, else the bytes of their list.
bool bLitProprieteImage(int nPropriete, CAny& clValeur, const CEBase& clElement)
{
    // Without layouts, or when this property is not among those that vary by layout, there is a
    // single value to read.
    if (!clElement.nGetNbAgencements() || clElement.nIndicePropAgencement(nPropriete) < 0)
        return clElement.LitPropElement(nPropriete, clValeur);
    CTStringPL clImages;
    if (!clElement.LitPropTousAgencementsTexte(nPropriete, clImages)) return false;
    // One name is enough when the list is empty or its texts are the same. If no text is
    // available, the value is an empty string and the read still succeeds.
    if (!clImages.nGetNb() || clImages.bEstVide() || clImages.bTextesIdentiques()) {
        const char16_t* pszImage = clImages.pszGetTexteDisponible(nullptr, clElement.nGetAgencementCourant());
        clValeur.AffecteChaine(pszImage ? pszImage : u"");
        return true;
    }
    OnStack<CKXBuffer> clBuffer;
    // Sorted before it is written, so that the bytes follow the order of the languages and not the
    // order in which the layouts gave them.
    clImages.TrieParLangue();
    clImages.bEcrit(clBuffer);
    clValeur = clValeurOctets(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
    return true;
}

bool bEcritProprieteImage(int nPropriete, const CAny& clValeur, CEBase& clElement)
{
    // The type of the value decides: bytes hold a whole list of texts, anything else is one value
    // that goes to all layouts.
    if (clValeur.nGetType() != TYPEANY_BIN) return clElement.bEcritPropTousAgencements(nPropriete, clValeur);
    const CSimpleBuffer clOctets = clOctetsValeur(clValeur);
    OnStack<CKXBufferOwnerMemory> clBuffer(clOctets.pGetDonnees(), clOctets.nGetTaille());
    CTStringPL clImages;
    // Bytes that hold no valid list show up as false or as an exception, depending on where
    // reading stops. Both end in false before the element is touched.
    try {
        if (!clImages.bLit(clBuffer)) return false;
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
    return clElement.bEcritPropTousAgencementsTexte(nPropriete, clImages);
}

// Any attribute but ATTRIBUT_IMAGEELEMENT means the background image, so callers must sort out
// ATTRIBUT_RETRAITGAUCHE beforehand.
int nGetProprieteImage(DWORD dw) { return nAttributStyle(dw) == ATTRIBUT_IMAGEELEMENT ? PROP_IMAGE : PROP_IMAGEFOND; }

// Serves the identifiers listed with ACCESSTYLE_ELEMENT, whose values are properties of the
// element and not part of its looks. Another attribute listed that way would be taken for the
// background image, so it needs a case here and in bEcritProprieteDirecte.
bool bLitProprieteDirecte(DWORD dw, CAny& clValeur, const CEBase& clElement)
{
    return nAttributStyle(dw) == ATTRIBUT_RETRAITGAUCHE
               ? clElement.LitPropElement(PROP_RETRAITGAUCHE, clValeur)
               : bLitProprieteImage(nGetProprieteImage(dw), clValeur, clElement);
}

bool bEcritProprieteDirecte(DWORD dw, const CAny& clValeur, CEBase& clElement)
{
    return nAttributStyle(dw) == ATTRIBUT_RETRAITGAUCHE
               ? clElement.bEcritProp(PROP_RETRAITGAUCHE, clValeur)
               : bEcritProprieteImage(nGetProprieteImage(dw), clValeur, clElement);
}

// A gradient travels with one more word, which only dialogs use.
struct stDEGRADETRANSMIS : stDESCDEGRADE
{
    // Stays 0 when a frame is read. It comes after the description, whose type, stDESCDEGRADE, is
    // the one that bEcritProprieteCadre asks for.
    int nPresent = 0;
};
} // namespace

// ---- Identifiers ----------------------------------------------------------------------------------------------------

DWORD CEStyleObjBase::nChercheIdentifiant(DWORD dw) const
{
    // Both sides are compared without their way of access, and the result is the entry as listed.
    // This is how an identifier given bare gets its way of access. If two entries differ only in
    // that, the first one wins.
    const auto it = std::ranges::find(m_stClasse.tabIdentifiants, dwSansAcces(dw), dwSansAcces);
    return it == m_stClasse.tabIdentifiants.end() ? 0 : *it;
}

DWORD CEStyleObjBase::dwChercheActif(DWORD dw) const
{
    dw = nChercheIdentifiant(dw);
    // The comparison is made on the listed form, so an entry of tabInertes must carry the same way
    // of access as in tabIdentifiants. Inert and unlisted identifiers both give 0, which the
    // switches below rely on to reach their default case.
    return std::ranges::count(m_stClasse.tabInertes, dw) ? 0 : dw;
}

// Goes from a property of the element to the identifier of the look behind it, without its way of
// access. Each candidate is sought in the type's list, so a look that the type lacks is not
// returned.
DWORD CEStyleObjBase::nConvertitIdentifiant(int nPropriete) const
{
    constexpr std::pair<int, DWORD> CONVERSIONS[] = {
        {PROP_COULEUR, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE)},
        {PROP_COULEURFOND, dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND)},
    };
    for (const auto& [n, dw] : CONVERSIONS) {
        if (n != nPropriete) continue;
        // A type may keep its text or background colour at a place of its own, and that place
        // comes first. If there is none, or the type does not list it, the general one is tried:
        // for PROP_COULEUR, the text colour of PARTIE_LIBELLE.
        const auto st = stPlaceCouleurPropre(m_stClasse.nType, n == PROP_COULEUR);
        const DWORD dwPropre = st ? nChercheIdentifiant(dwIdentifiantStyle(st->nPartie, st->nAttribut)) : 0;
        return dwSansAcces(dwPropre ? dwPropre : nChercheIdentifiant(dw));
    }
    constexpr std::pair<int, DWORD> AUTRES[] = {
        {PROP_IMAGEFOND, dwIdentifiantStyle(PARTIE_PROPRIETE, ATTRIBUT_IMAGEFONDELEMENT)},
        {PROP_ATTJAUGEPOURCENTAGE, dwIdentifiantStyle(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE)},
    };
    for (const auto& [n, dw] : AUTRES)
        if (n == nPropriete) return dwSansAcces(nChercheIdentifiant(dw));
    // What is left can only be an image, whose place depends on the type as well as on the
    // property.
    const std::optional<stPLACESTYLE> stImage = stGetPlaceImage(m_stClasse.nType, nPropriete);
    return stImage ? dwSansAcces(nChercheIdentifiant(dwIdentifiantStyle(stImage->nPartie, stImage->nAttribut))) : 0;
}

// ---- Names ----------------------------------------------------------------------------------------------------------

UINT CEStyleObjBase::nGetIdNomPartie(DWORD dw) const
{
    // The names that the type gives to its parts come before the general ones.
    for (const auto& [nPartie, nIdNom] : m_stClasse.tabNomsParties)
        if (nPartie == nPartieStyle(dw)) return nIdNom;
    const stNOMSTYLE* pstNom = pInfoPartieStyle(dw);
    return pstNom ? pstNom->nIdNom : 0;
}

UINT CEStyleObjBase::nGetIdNomPropriete(DWORD dw) const
{
    // A scroll bar has two backgrounds. ATTRIBUT_COULEURFOND colours its buttons and
    // ATTRIBUT_COULEURPISTE what lies behind them, so the general names of these attributes would
    // mislead here.
    if (dwSansAcces(dw) == dwIdentifiantStyle(PARTIE_ASCENSEUR, ATTRIBUT_COULEURFOND)) return IDS_COULEURBOUTONS;
    if (dwSansAcces(dw) == dwIdentifiantStyle(PARTIE_ASCENSEUR, ATTRIBUT_COULEURPISTE)) return IDS_COULEURFOND;
    const stNOMSTYLE* pstNom = pInfoAttributStyle(dw);
    return pstNom ? pstNom->nIdNom : 0;
}

// Puts the name of the part into sNom, followed by the state in brackets if the identifier has one
// with a name. A part without a name gives false and leaves sNom alone.
bool CEStyleObjBase::bPrefixeNomPropriete(CXYString& sNom, DWORD dw) const
{
    const UINT nIdPartie = nGetIdNomPartie(dw);
    if (!nIdPartie) return false;
    ChargeChaineDansXYString(nIdPartie, sNom);
    if (const stNOMSTYLE* pstEtat = pInfoEtatStyle(dw)) {
        const CXYString sEtat = sTexteRessource(pstEtat->nIdNom);
        sNom.nAjoute(sChaineFormatee(u" (%s)", sEtat.sGetChaine()));
    }
    return true;
}

bool CEStyleObjBase::bCompleteNomPropriete(CXYString& sNom, DWORD dw) const
{
    CXYString sPropriete;
    const UINT nIdNom = nGetIdNomPropriete(dw);
    // An attribute without a name and a text that cannot be loaded both give false, and nothing is
    // appended.
    if (!nIdNom || !ChargeChaineDansXYString(nIdNom, sPropriete)) return false;
    sNom.nAjoute(sPropriete);
    return true;
}

// Joins the results of bPrefixeNomPropriete and bCompleteNomPropriete. sNom is emptied first and
// counts only when the result is true: after a failure in the second half it still holds the
// first.
bool CEStyleObjBase::bConstruitNomPropriete(CXYString& sNom, DWORD dw, const char16_t* pszSeparateur) const
{
    sNom.Vide();
    dw = nChercheIdentifiant(dw);
    if (!dw) return false;
    // A null separator and an empty one mean the same: the name of the attribute alone.
    if (pszSeparateur && *pszSeparateur) {
        if (!bPrefixeNomPropriete(sNom, dw)) return false;
        sNom.nAjoute(pszSeparateur);
    }
    return bCompleteNomPropriete(sNom, dw);
}

// ---- Parts ----------------------------------------------------------------------------------------------------------

IApparence* CEStyleObjBase::pGetPartiePropriete(const CEBase& clElement) const { return clElement.pGetObjetChamp(); }

// Tells whether the type has at least one active identifier with this part, this state and this
// way of access. The attribute is not compared, so one listed colour is enough to open the whole
// frame of a part.
bool CEStyleObjBase::bAtteint(DWORD dw, eACCESSTYLE eAcces) const
{
    return std::ranges::any_of(m_stClasse.tabIdentifiants, [&](DWORD dwListe) {
        return nAccesStyle(dwListe) == eAcces && nPartieEtEtatStyle(dwListe) == nPartieEtEtatStyle(dw) &&
               !std::ranges::count(m_stClasse.tabInertes, dwListe);
    });
}

CTReference<ICadre> CEStyleObjBase::pGetCadre(DWORD dw, IApparence& clSource) const
{
    // The focus frame, when no state is given, can be reached even if the type lists nothing for
    // it. For other parts the state counts, so a frame listed only for one state is not found for
    // another.
    if (nPartieEtEtatStyle(dw) != PARTIE_CADREFOCUS && !bAtteint(dw, ACCESSTYLE_CADRE)) return nullptr;
    return clLibelleStyle(clSource, nPartieStyle(dw), nEtatStyle(dw));
}

CTReference<ILibelle> CEStyleObjBase::pGetCadreLibelle(DWORD dw, IApparence& clSource) const
{
    const int nPartie = nPartieEtEtatStyle(dw);
    // The caption and the outer frame can be reached in any type, listed this way or not, which
    // lets pGetCadrePourIdentifiant fall back on them.
    const bool bPrincipal = nPartie == PARTIE_LIBELLE || nPartie == PARTIE_CADREEXTERNE;
    return bPrincipal || bAtteint(dw, ACCESSTYLE_CADRELIBELLE) ? clLibelleStyle(clSource, nPartie) : nullptr;
}

CTReference<ITexteStyle> CEStyleObjBase::pGetPolice(DWORD dw, IApparence& clSource) const
{
    // The state takes part in the check only; the text itself is fetched by its part.
    return bAtteint(dw, ACCESSTYLE_TEXTE) ? clTexteStyle(clSource, nPartieStyle(dw)) : nullptr;
}

CTReference<IStyleAscenseur> CEStyleObjBase::pGetAscenseur(DWORD dw, IApparence& clSource) const
{
    // A part that is not reached this way gives an empty reference, without asking the looks for
    // their scroll bar.
    return CTReference<IStyleAscenseur>::Adopte(bAtteint(dw, ACCESSTYLE_ASCENSEUR) ? clSource.pGetAscenseur()
                                                                                   : nullptr);
}

CTReference<ILibelle> CEStyleObjBase::pGetStyleSpecifique(DWORD dw, IApparence& clSource) const
{
    return bAtteint(dw, ACCESSTYLE_SPECIFIQUE) ? clLibelleStyle(clSource, nPartieStyle(dw)) : nullptr;
}

CTReference<ICadre> CEStyleObjBase::pGetCadrePourIdentifiant(DWORD dw, const CEBase& clElement) const
{
    IApparence* pclSource = pGetPartiePropriete(clElement);
    if (!pclSource) return nullptr;
    // The plain frame is tried first. A caption is a frame too, so it can stand in when the part
    // is listed only by way of its caption.
    if (CTReference<ICadre> clCadre = pGetCadre(dw, *pclSource)) return clCadre;
    return pGetCadreLibelle(dw, *pclSource);
}

// ---- By way of access -----------------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitPropriete(DWORD dw, CAny& clValeur, const CEBase& clElement) const
{
    // Properties of the element are dealt with before the looks are fetched, so they can be read
    // even from an element that has no looks. For the other ways of access, missing looks give
    // false.
    if (nAccesStyle(nChercheIdentifiant(dw)) == ACCESSTYLE_ELEMENT)
        return bLitProprieteDirecte(dw, clValeur, clElement);
    IApparence* pclSource = pGetPartiePropriete(clElement);
    return pclSource && bLitProprieteSelonGenre(dw, clValeur, *pclSource);
}

bool CEStyleObjBase::bEcritPropriete(DWORD dw, const CAny& clValeur, CEBase& clElement) const
{
    // The same fork as in bLitPropriete; the two must agree, or a value would be read from one
    // place and written to another.
    if (nAccesStyle(nChercheIdentifiant(dw)) == ACCESSTYLE_ELEMENT)
        return bEcritProprieteDirecte(dw, clValeur, clElement);
    IApparence* pclCible = pGetPartiePropriete(clElement);
    return pclCible && bEcritProprieteSelonGenre(dw, clValeur, *pclCible);
}

bool CEStyleObjBase::bLitProprieteSelonGenre(DWORD dw, CAny& clValeur, IApparence& clSource) const
{
    // From here on dw is the listed form, whatever way of access the caller gave, and 0 for an
    // inert or unlisted identifier.
    dw = dwChercheActif(dw);
    switch (nAccesStyle(dw)) {
    case ACCESSTYLE_ATTRIBUT:
        return bLitProprieteChamp(dw, clValeur, clSource);
    case ACCESSTYLE_CADRE:
        // The part is used without a test for null: dw is itself an active entry with this way of
        // access, so it passes the bAtteint check in pGetCadre. The same holds for the other
        // getters here. An override of pGetCadre must not return null for such an identifier.
        return bLitProprieteCadre(dw, clValeur, *pGetCadre(dw, clSource));
    case ACCESSTYLE_TEXTE:
        return bLitProprietePolice(dw, clValeur, *pGetPolice(dw, clSource));
    case ACCESSTYLE_CADRELIBELLE:
        return bLitProprieteCadreLibelle(dw, clValeur, *pGetCadreLibelle(dw, clSource));
    case ACCESSTYLE_ASCENSEUR:
        return bLitProprieteAscenseur(dw, clValeur, *pGetAscenseur(dw, clSource));
    case ACCESSTYLE_SPECIFIQUE:
        return bLitProprieteStyleSpecifique(dw, clValeur, *pGetStyleSpecifique(dw, clSource), clSource);
    case ACCESSTYLE_SOUSELEMENT: {
        // The other style object looks dw up in its own list, so its way of access decides and not
        // this one. It works on the same looks, and an identifier that it does not list gives
        // false.
        const CTReference<CEStyleObjBase> clAutre = pGetStyleObjSousElement(dw);
        return clAutre && clAutre->bLitProprieteSelonGenre(dw, clValeur, clSource);
    }
    // ACCESSTYLE_ELEMENT ends here as well, since there is no element at hand, only looks.
    default:
        return false;
    }
}

// Mirrors bLitProprieteSelonGenre case by case. The whole looks go along with the part, because
// overrides may have to write to other parts and specific styles keep their flags there.
bool CEStyleObjBase::bEcritProprieteSelonGenre(DWORD dw, const CAny& clValeur, IApparence& clCible) const
{
    dw = dwChercheActif(dw);
    switch (nAccesStyle(dw)) {
    case ACCESSTYLE_ATTRIBUT:
        return bEcritProprieteChamp(dw, clValeur, clCible);
    case ACCESSTYLE_CADRE:
        return bEcritProprieteCadre(dw, clValeur, *pGetCadre(dw, clCible), clCible);
    case ACCESSTYLE_TEXTE:
        return bEcritProprietePolice(dw, clValeur, *pGetPolice(dw, clCible), clCible);
    case ACCESSTYLE_CADRELIBELLE:
        return bEcritProprieteCadreLibelle(dw, clValeur, *pGetCadreLibelle(dw, clCible), clCible);
    case ACCESSTYLE_ASCENSEUR:
        return bEcritProprieteAscenseur(dw, clValeur, *pGetAscenseur(dw, clCible), clCible);
    case ACCESSTYLE_SPECIFIQUE:
        return bEcritProprieteStyleSpecifique(dw, clValeur, *pGetStyleSpecifique(dw, clCible), clCible);
    case ACCESSTYLE_SOUSELEMENT: {
        const CTReference<CEStyleObjBase> clAutre = pGetStyleObjSousElement(dw);
        return clAutre && clAutre->bEcritProprieteSelonGenre(dw, clValeur, clCible);
    }
    default:
        return false;
    }
}

// ---- Attributes -----------------------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitProprieteChamp(DWORD dw, CAny& clValeur, IApparence& clSource) const
{
    // The fields of a font are not attributes with a place of their own: they are taken out of the
    // font of the part's text.
    if (bChampPolice(nAttributStyle(dw)))
        return bLitProprietePolice(dw, clValeur, *clTexteStyle(clSource, nPartieStyle(dw)));
    clValeur = clLitStyle(clSource, stGetPlace(dw));
    return true;
}

bool CEStyleObjBase::bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const
{
    // Goes through the virtual method, so that the rules a type has for its texts apply to this
    // way of access too.
    if (bChampPolice(nAttributStyle(dw)))
        return bEcritProprietePolice(dw, clValeur, *clTexteStyle(clCible, nPartieStyle(dw)), clCible);
    EcritStyle(clCible, stGetPlace(dw), clValeur);
    // Asked after the write, so only switching the custom focus on removes the background of the
    // focus frame, not switching it off. A background for that frame must therefore be written
    // after this attribute, or it is lost.
    if (nAttributStyle(dw) == ATTRIBUT_FOCUSPERSO && clCible.bFocusPersonnalise())
        EcritCouleurStyle(clCible, {PARTIE_CADREFOCUS, ATTRIBUT_COULEURFOND}, COULEUR_AUCUNE);
    return true;
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitProprieteCadre(DWORD dw, CAny& clValeur, ICadre& clCadre)
{
    // Only the attribute of dw counts here; the caller has already chosen the frame. That is why
    // the scroll bar code can pass a bare attribute.
    switch (nAttributStyle(dw)) {
    case ATTRIBUT_TYPECADRE:
        clValeur.AffecteEntier(clCadre.nGetTypeCadre());
        return true;
    case ATTRIBUT_ARRONDIHAUTEUR:
        clValeur.AffecteReel(clCadre.dGetArrondiHauteur());
        return true;
    case ATTRIBUT_ARRONDILARGEUR:
        clValeur.AffecteReel(clCadre.dGetArrondiLargeur());
        return true;
    case ATTRIBUT_IMAGECADRE:
        clValeur.AffecteChaine(clCadre.sGetImage());
        return true;
    case ATTRIBUT_DECOR9IMAGE:
        clValeur = clValeurRecord(stLitDecorCadre(clCadre));
        return true;
    case ATTRIBUT_NBETATSIMAGE:
        clValeur.AffecteEntier(clCadre.nGetNbEtatsImage());
        return true;
    case ATTRIBUT_AVECDEGRADE:
        clValeur.AffecteBooleen(clCadre.bADegrade());
        return true;
    case ATTRIBUT_DEGRADE:
        clValeur = clValeurRecord(stDEGRADETRANSMIS{stLitDegradeCadre(clCadre)});
        return true;
    // Both attributes stand for the same field of the frame, so writing one changes what the other
    // reads.
    case ATTRIBUT_DEBORDEMENTIMAGE:
    case ATTRIBUT_EPAISSEUR:
        clValeur.AffecteEntier(clCadre.nGetEpaisseur());
        return true;
    case ATTRIBUT_TYPETRAIT:
        clValeur.AffecteEntier(clCadre.nGetTypeTrait());
        return true;
    case ATTRIBUT_COULEUR:
        // Colours are passed as unsigned numbers, since a value such as 0xFFFFFFFF does not fit a
        // signed one.
        clValeur.AffecteEntierNonSigne(stLitCouleursCadre(clCadre).cl1);
        return true;
    case ATTRIBUT_COULEUR2:
        clValeur.AffecteEntierNonSigne(stLitCouleursCadre(clCadre).cl2);
        return true;
    case ATTRIBUT_COULEURFOND:
        clValeur.AffecteEntierNonSigne(stLitCouleursCadre(clCadre).clFond);
        return true;
    case ATTRIBUT_CADREPERSO: {
        const CSimpleBuffer clDonnees = clLitCadrePerso(clCadre);
        clValeur = clValeurOctets(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
        return true;
    }
    default:
        return false;
    }
}

bool CEStyleObjBase::bEcritProprieteCadre(DWORD dw, const CAny& clValeur, ICadre& clCadre, IApparence&) const
{
    double dArrondi = 0;
    switch (nAttributStyle(dw)) {
    case ATTRIBUT_TYPECADRE:
        // Has to come before the new type is set, as it looks at the old one. A round frame 8
        // thick that becomes simple gets a thickness of 1; coming from any other type, the
        // thickness is kept.
        if (clValeur.nVersEntier() == TYPECADRE_SIMPLE && clCadre.nGetTypeCadre() == TYPECADRE_ROND)
            clCadre.FixeEpaisseur(1);
        clCadre.FixeTypeCadre(clValeur.nVersEntier());
        return true;
    case ATTRIBUT_ARRONDIHAUTEUR:
        // A value that cannot be read as a number gives false before the frame is touched.
        if (clValeur.nLitReel(&dArrondi) != ANY_OK) return false;
        // FixeArrondi takes height and width together, so the one that is not being written is
        // read back and passed again. The two colours below work the same way.
        clCadre.FixeArrondi(dArrondi, clCadre.dGetArrondiLargeur());
        return true;
    case ATTRIBUT_ARRONDILARGEUR:
        if (clValeur.nLitReel(&dArrondi) != ANY_OK) return false;
        clCadre.FixeArrondi(clCadre.dGetArrondiHauteur(), dArrondi);
        return true;
    case ATTRIBUT_IMAGECADRE:
        clCadre.FixeImage(clValeur.sVersTexte());
        return true;
    case ATTRIBUT_DECOR9IMAGE:
        EcritDecorCadre(clCadre, stRecordValeur<stDECOR9IMAGE>(clValeur));
        return true;
    case ATTRIBUT_NBETATSIMAGE:
        clCadre.FixeNbEtatsImage(clValeur.nVersEntier());
        return true;
    case ATTRIBUT_AVECDEGRADE:
        clCadre.FixeAvecDegrade(clValeur.nVersEntier());
        return true;
    case ATTRIBUT_DEGRADE:
        EcritDegradeCadre(clCadre, stRecordValeur<stDESCDEGRADE>(clValeur));
        return true;
    case ATTRIBUT_DEBORDEMENTIMAGE:
    case ATTRIBUT_EPAISSEUR:
        clCadre.FixeEpaisseur(clValeur.nVersEntier());
        return true;
    case ATTRIBUT_TYPETRAIT:
        clCadre.FixeTypeTrait(clValeur.nVersEntier());
        return true;
    case ATTRIBUT_COULEUR:
        clCadre.FixeCouleursCadre(clValeur.nVersEntierNonSigne(), stLitCouleursCadre(clCadre).cl2);
        return true;
    case ATTRIBUT_COULEUR2:
        clCadre.FixeCouleursCadre(stLitCouleursCadre(clCadre).cl1, clValeur.nVersEntierNonSigne());
        return true;
    case ATTRIBUT_COULEURFOND:
        clCadre.FixeCouleurFond(clValeur.nVersEntierNonSigne());
        return true;
    case ATTRIBUT_CADREPERSO:
        EcritCadrePersoDans(clCadre, clOctetsValeur(clValeur));
        return true;
    default:
        return false;
    }
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitProprietePolice(DWORD dw, CAny& clValeur, const ITexteStyle& clTexte)
{
    const int nAttribut = nAttributStyle(dw);
    // The font is read whole and one field is picked from it; shadow, colours and alignment have
    // getters of their own.
    if (bChampPolice(nAttribut)) {
        LOGFONTW stPolice{};
        clTexte.GetPolice(stPolice);
        LitChampPolice(nAttribut, clValeur, stPolice);
    } else if (nAttribut == ATTRIBUT_TYPEOMBRE)
        clValeur.AffecteEntier(clTexte.nGetTypeOmbre());
    else if (nAttribut == ATTRIBUT_COULEUROMBRE)
        clValeur.AffecteEntierNonSigne(clTexte.nGetCouleurOmbre());
    else if (nAttribut == ATTRIBUT_COULEURTEXTE)
        clValeur.AffecteEntierNonSigne(clTexte.nGetCouleurTexte());
    else if (nAttribut == ATTRIBUT_COULEURFOND)
        clValeur.AffecteEntierNonSigne(clTexte.nGetCouleurFondTexte());
    else if (nAttribut == ATTRIBUT_ALIGNEMENTH)
        clValeur.AffecteEntier(clTexte.nGetAlignementH());
    else if (nAttribut == ATTRIBUT_ALIGNEMENTV)
        clValeur.AffecteEntier(clTexte.nGetAlignementV());
    else
        return false;
    return true;
}

// Alignment is set in pairs, the vertical one first, so writing one direction hands back the
// current value of the other.
bool CEStyleObjBase::bEcritProprietePolice(DWORD dw, const CAny& clValeur, ITexteStyle& clTexte, IApparence&) const
{
    const int nAttribut = nAttributStyle(dw);
    if (bChampPolice(nAttribut)) {
        LOGFONTW stPolice{};
        // The current font is read first because FixePolice replaces all of it: without this,
        // setting bold would wipe the name and the size.
        clTexte.GetPolice(stPolice);
        EcritChampPolice(nAttribut, clValeur, stPolice);
        clTexte.FixePolice(stPolice);
    } else if (nAttribut == ATTRIBUT_TYPEOMBRE)
        clTexte.FixeTypeOmbre(clValeur.nVersEntier());
    else if (nAttribut == ATTRIBUT_COULEUROMBRE)
        clTexte.FixeCouleurOmbre(clValeur.nVersEntierNonSigne());
    else if (nAttribut == ATTRIBUT_COULEURTEXTE)
        clTexte.FixeCouleurTexte(clValeur.nVersEntierNonSigne());
    else if (nAttribut == ATTRIBUT_COULEURFOND)
        clTexte.FixeCouleurFondTexte(clValeur.nVersEntierNonSigne());
    else if (nAttribut == ATTRIBUT_ALIGNEMENTH)
        clTexte.FixeAlignement(clTexte.nGetAlignementV(), clValeur.nVersEntier());
    else if (nAttribut == ATTRIBUT_ALIGNEMENTV)
        clTexte.FixeAlignement(clValeur.nVersEntier(), clTexte.nGetAlignementH());
    else
        return false;
    return true;
}

// ---- Captions with their frames -------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitProprieteCadreLibelle(DWORD dw, CAny& clValeur, ILibelle& clLibelle) const
{
    const int nAttribut = nAttributStyle(dw);
    // Text attributes are sorted out first, then margins and position; what remains is left to the
    // frame methods, which answer false to an attribute they do not know. A caption that is not
    // shown reads as LIBELLE_AUCUN, whatever position it holds.
    if (bAttributTexte(nAttribut)) return bLitProprietePolice(dw, clValeur, *clTexteStyle(clLibelle));
    if (nAttribut == ATTRIBUT_MARGES) {
        RECT rcMarges;
        clLibelle.GetMarges(rcMarges);
        clValeur = clValeurRecord(rcMarges);
    } else if (nAttribut == ATTRIBUT_POSITIONLIBELLE)
        clValeur.AffecteEntier(clLibelle.bLibelleAffiche() ? clLibelle.nGetPositionLibelle() : LIBELLE_AUCUN);
    else
        return bLitProprieteCadre(dw, clValeur, clLibelle);
    return true;
}

// A caption without a background of its own stands on that of its frame: writing the frame's is enough.
bool CEStyleObjBase::bEcritProprieteCadreLibelle(DWORD dw, const CAny& clValeur, ILibelle& clLibelle,
                                                 IApparence& clCible) const
{
    const int nAttribut = nAttributStyle(dw);
    // The same order as in bLitProprieteCadreLibelle. Text and frame attributes go through the
    // virtual methods, so the rules of the type apply inside captions as well.
    if (bAttributTexte(nAttribut)) return bEcritProprietePolice(dw, clValeur, *clTexteStyle(clLibelle), clCible);
    if (nAttribut == ATTRIBUT_MARGES)
        clLibelle.FixeMarges(stRecordValeur<RECT>(clValeur));
    else if (nAttribut == ATTRIBUT_POSITIONLIBELLE) {
        const int nPosition = clValeur.nVersEntier();
        clLibelle.FixeLibelleAffiche(nPosition != LIBELLE_AUCUN);
        // LIBELLE_AUCUN only hides the caption and is not stored as a position. Writing any other
        // position both shows the caption and moves it.
        if (nPosition != LIBELLE_AUCUN) clLibelle.FixePositionLibelle(nPosition);
    } else
        return bEcritProprieteCadre(dw, clValeur, clLibelle, clCible);
    return true;
}

bool CEStyleObjBase::bLitProprieteStyleSpecifique(DWORD dw, CAny& clValeur, ILibelle& clStyle,
                                                  IApparence& clSource) const
{
    if (!bLitProprieteCadreLibelle(dw, clValeur, clStyle)) return false;
    const int nSurcharge = nSurchargePolice(nAttributStyle(dw));
    // The field is read in any case, but marked null when the part has no flag for it. The caller
    // thus learns the font in force and also that it is not the part's own. Attributes without a
    // flag are not marked.
    if (nSurcharge && !(nLitStyle(clSource, {nPartieStyle(dw), ATTRIBUT_SURCHARGES}) & nSurcharge)) clValeur.FixeNul();
    return true;
}

bool CEStyleObjBase::bEcritProprieteStyleSpecifique(DWORD dw, const CAny& clValeur, ILibelle& clStyle,
                                                    IApparence& clCible) const
{
    CAny clPleine = clValeur; // a null value still has its content
    // Without its flags the copy is written as an ordinary value. clValeur itself keeps them, as
    // they decide further down whether the part counts as having this field of its own.
    clPleine.FixeDrapeaux(0);
    if (!bEcritProprieteCadreLibelle(dw, clPleine, clStyle, clCible)) return false;

    const int nAttribut = nAttributStyle(dw);
    int nSurcharge = nSurchargePolice(nAttribut);
    bool bPropre = !clValeur.bEstNul();
    // For the frame colours, the colours themselves decide and not whether the value is null, so
    // they are read after the write above. One flag covers both: with no first colour and a red
    // second one it stays set, and it goes only when the second is removed too.
    if (nAttribut == ATTRIBUT_COULEUR || nAttribut == ATTRIBUT_COULEUR2) {
        const auto bAucune = [](COLORREF cl) { return cl == COULEUR_AUCUNE || cl == 0xFFFFFFFF; };
        const stCOULEURSCADRE st = stLitCouleursCadre(clStyle);
        nSurcharge = SURCHARGE_COULEURSCADRE;
        bPropre = !bAucune(st.cl1) || !bAucune(st.cl2);
    }
    const stPLACESTYLE stPlace{nPartieStyle(dw), ATTRIBUT_SURCHARGES};
    const int nSurcharges = nLitStyle(clCible, stPlace);
    // Only the bit concerned changes: with flags 5, setting 2 gives 7 and clearing 4 gives 1. An
    // attribute without a flag has 0 here, which writes the flags back as they were.
    EcritStyle(clCible, stPlace, bPropre ? nSurcharges | nSurcharge : nSurcharges & ~nSurcharge);
    return true;
}

// ---- Scroll bars ----------------------------------------------------------------------------------------------------

bool CEStyleObjBase::bLitProprieteAscenseur(DWORD dw, CAny& clValeur, IStyleAscenseur& clAscenseur)
{
    // The colour of the track is the background colour of a separate frame. Other frame attributes
    // are read from frame 0 alone, which stands for all of them because a write gives each the
    // same value.
    const int nAttribut = nAttributStyle(dw);
    if (nAttribut == ATTRIBUT_IMAGEASCV || nAttribut == ATTRIBUT_IMAGEASCH)
        clValeur.AffecteChaine(clAscenseur.sGetImage(nAttribut == ATTRIBUT_IMAGEASCH));
    else if (nAttribut == ATTRIBUT_AVECFLECHES)
        clValeur.AffecteBooleen(clAscenseur.bAvecFleches());
    else if (nAttribut == ATTRIBUT_COULEURPISTE)
        return bLitProprieteCadre(ATTRIBUT_COULEURFOND, clValeur,
                                  *CTReference<ICadre>::Adopte(clAscenseur.pGetCadreFond()));
    else
        return bLitProprieteCadre(dw, clValeur, *CTReference<ICadre>::Adopte(clAscenseur.pGetCadre(0)));
    return true;
}

bool CEStyleObjBase::bEcritProprieteAscenseur(DWORD dw, const CAny& clValeur, IStyleAscenseur& clAscenseur,
                                              IApparence& clCible) const
{
    // The track colour is set directly on its frame, without the type's rules for frames. Other
    // frame attributes are written to frames 0, 1, 2 and so on until pGetCadre gives null, and the
    // first failure ends the loop with false.
    const int nAttribut = nAttributStyle(dw);
    if (nAttribut == ATTRIBUT_IMAGEASCV || nAttribut == ATTRIBUT_IMAGEASCH)
        clAscenseur.FixeImage(nAttribut == ATTRIBUT_IMAGEASCH, clValeur.sVersTexte());
    else if (nAttribut == ATTRIBUT_AVECFLECHES)
        clAscenseur.FixeAvecFleches(clValeur.nVersEntier());
    else if (nAttribut == ATTRIBUT_COULEURPISTE)
        CTReference<ICadre>::Adopte(clAscenseur.pGetCadreFond())->FixeCouleurFond(clValeur.nVersEntierNonSigne());
    else
        for (int i = 0; const auto clCadre = CTReference<ICadre>::Adopte(clAscenseur.pGetCadre(i)); i++)
            if (!bEcritProprieteCadre(dw, clValeur, *clCadre, clCible)) return false;
    return true;
}
