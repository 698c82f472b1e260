// Properties that the engine has in another form than the elements.

#include "conversion/engine/window_engine.h"

#include "base/buffers/buffer_variants.h"
#include "base/drawing/image_options_record.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "conversion/engine/animation_record.h"
#include "conversion/engine/frame_record.h"
#include "elements/controls/input/selector_base.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_pane.h"
#include "elements/window/window_element.h"
#include "objects/platforms/filter_context.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <climits>
#include <cstring>

namespace {
constexpr int LIBELLES_OPTIONS = 10018;                       // of check boxes and radio buttons: a line each
constexpr int NOM_UTILISE = -1001, ANIMATION_LIBELLE = -1002; // known to the engine alone
constexpr const char16_t* NOM_COPIE = u"$$COPIEMUT$$";

// Keeps a property that the element lacks apart from one whose value is 0, which nLitProp alone
// doesn't show in its result.
std::optional<int> nLit(const CEBase& cl, int nPropriete)
{
    bool bTrouve = false;
    const int n = cl.nLitProp(nPropriete, &bTrouve);
    return bTrouve ? std::optional(n) : std::nullopt;
}
bool bVrai(const CEBase& cl, int nPropriete) { return nLit(cl, nPropriete).value_or(0) != 0; }

// Works on a copy, because the conversion to an integer changes the value in place and the
// caller's is const. The default comes back when either step fails.
int nEntierDe(const CAny& clValeur, int nDefaut)
{
    CAny cl = clValeur;
    int n = 0;
    return cl.nConvertit(TYPEANY_I4) < ANY_ERREUR && cl.nGetEntier(&n) < ANY_ERREUR ? n : nDefaut;
}

// Numbers behind a header, as the bytes of a value.
template <std::size_t N>
CAny clEcritRecord(DWORD nVersion, const std::array<int, N>& tab)
{
    OnStack<CKXBufferMark> clBuffer;
    clBuffer.EcritEnteteBloc(nVersion, nVersion);
    for (const int n : tab) clBuffer.EcritEntier(n);
    CAny clValeur;
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTaille()));
    return clValeur;
}
// Reads into tabLu first and copies only when all N numbers are there. A buffer that is too short
// throws, the function's own handler turns that into false, and the caller's array keeps what it
// held.
template <std::size_t N>
bool bLitRecord(DWORD nVersion, const CAny& clValeur, std::array<int, N>& tab)
try {
    OnStack<CKXBufferMark> clBuffer;
    if (!bEcritValeurBinaireDansBuffer(clValeur, clBuffer)) return false;
    if (clBuffer.nLitEnteteBloc(nVersion, nVersion) != 0) return false;
    std::array<int, N> tabLu;
    for (int& n : tabLu) clBuffer.LitEntier(n);
    tab = tabLu;
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

CXYString sRemplace(const CXYString& sTexte, std::u16string_view sDe, const char16_t* pszPar)
{
    std::u16string s = sTexte.sGetChaine();
    // Going on one place after each replacement passes the blank just put in: "a\r\nb" becomes "a
    // b" and the search resumes at b.
    for (std::size_t n = 0; (n = s.find(sDe, n)) != s.npos; ++n) s.replace(n, sDe.size(), pszPar);
    return s.c_str();
}

// Captions that are rich texts come as plain ones, unless the host's other editors know them.
CXYString sLibellesOptions(const CXYString& sTexte)
{
    constexpr BYTE BUREAU = 0, MOBILE = 6;
    constexpr const char16_t* FIN = u"\r\n";
    CXYString sLibelles = sTexte;
    // A plain text keeps its line breaks, since they divide the options. In a rich text the
    // options are split first, then joined with FIN, and a break inside one option becomes a blank
    // so that it can't be taken for a further option.
    if (bEstTexteRTF(sTexte)) {
        sLibelles.Vide();
        for (const CXYString& s : CEChampSelecteurInterrupteurBase::DecoupeTexteOptions(sTexte)) {
            if (!sLibelles.bEstVide()) sLibelles += FIN;
            sLibelles +=
                sRemplace(CodeProduitHote == BUREAU || CodeProduitHote == MOBILE ? sTexteBrut(s) : s, FIN, u" ");
        }
    }
    // Done for plain and rich texts alike: a vertical tab within a caption becomes a blank.
    return sRemplace(sLibelles, u"\v", u" ");
}

bool bLitLibellesOptions(const CEBase* pcl, std::vector<stANYMULTI>& tabValeurs)
{
    const auto* pclChamp = pcl ? pcl->pCastCEChampSelecteurInterrupteurBase() : nullptr;
    CTStringPL clTextes;
    if (!pclChamp || !pclChamp->bLitTexteTousAgencements(CODETEXTE_CONTENU, clTextes)) return false;
    // Cleared only once the texts have been read, so a failure leaves the caller's list alone.
    tabValeurs.clear();
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const CTStringML& cl = clTextes.clGetElement(i);
        tabValeurs.push_back({cl.m_nLangue, CAny(sLibellesOptions(cl.m_clTexte.pszGetChaine()))});
    }
    return true;
}

// Options come and go with the first language; the window knows those that are left.
bool bEcritLibellesOptions(CObjetFenetre& clObjet, CEBase* pcl, const std::vector<stANYMULTI>& tabValeurs)
{
    auto* pclChamp = pcl ? pcl->pCastCEChampSelecteurInterrupteurBase() : nullptr;
    if (!pclChamp) return false;
    // Asked once, before anything changes: the options of a field that the window doesn't know are
    // neither taken out nor entered.
    const bool bConnu = clObjet.bContientElement(pcl);
    for (int i = 0; i < pclChamp->nGetNbEnfants(); ++i) {
        // The old options lose their windows and leave the window's list before the texts are set,
        // because setting them may change which options exist. The last loop enters those that
        // exist afterwards.
        pclChamp->pGetEnfantBase(i)->DetruitFenetre();
        if (bConnu) clObjet.RetireElementRecursif(pclChamp->pGetEnfantBase(i));
    }
    bool bPremiere = true;
    for (const stANYMULTI& st : tabValeurs) {
        CXYString sTexte = st.clValeur.sVersTexte();
        // std::exchange passes true for the first language and false for the later ones.
        pclChamp->RemplitOptionsDepuisTexte(sTexte, st.nLangue, std::exchange(bPremiere, false));
    }
    for (int i = 0; i < pclChamp->nGetNbEnfants(); ++i) {
        CEBase* pclOption = pclChamp->pGetEnfantBase(i);
        if (bConnu) clObjet.AjouteElementRecursif(pclOption);
        // A field that isn't on screen has no parent handle to give, and its options then get no
        // window either.
        if (const HWND hwnd = pclChamp->pGetHwnd(pclOption)) pclOption->bCreeFenetre(hwnd);
    }
    return true;
}

// Whether another element of the project has the name that the window had before it was copied.
bool bNomUtilise(const CEBase& cl, CAny& clValeur)
{
    const CObjetFenetre* pclObjet = cl.pGetObjetFenetre();
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    // A result of 0 means that the project has no element of that name. A window called
    // "A$$COPIEMUT$$" is looked up as "A". The value is written only when the name is found.
    if (!pclProjet || !pclProjet->nGetTypeElement(sRemplace(pclObjet->sGetNom(), NOM_COPIE, u""))) return false;
    clValeur.AffecteBooleen(true);
    return true;
}

// How the text of a label moves: 1 it changes its colour; 2 to 5 it runs to the left, the right, downwards, upwards.
bool bLitAnimationLibelle(const CEBase& cl, CAny& clValeur)
{
    constexpr int DEFILEMENT = 1, COULEUR = 2, SENS = 1;
    // Only a label whose animation is switched on has a mode; a record alone isn't enough.
    if (cl.nGetTypeElement() != TYPE_LIBELLE || !bVrai(cl, PROP_ANIMATIONINITIAL)) return false;
    const CEnregistrementAnimation clAnimation(cl);
    int nMode = 0;
    if (clAnimation.nGetType() == COULEUR)
        nMode = 1;
    else if (clAnimation.nGetType() == DEFILEMENT)
        switch (clAnimation.nGet(SENS).value_or(0)) {
        // Maps the stored direction to the mode: 1 gives 2, 4 gives 5 and 8 gives 4. Anything else
        // gives 3, a missing direction included, as it is read as 0.
        case 1:
            nMode = 2;
            break;
        case 4:
            nMode = 5;
            break;
        case 8:
            nMode = 4;
            break;
        default:
            nMode = 3;
        }
    // Goes out as the raw bytes of an int and not as an integer value. Mode 0 means that no
    // animation was recognised, and the value is then left alone.
    if (nMode) clValeur.FixeBuffer(&nMode, sizeof nMode);
    return nMode != 0;
}

// Where the element stands, in its container.
bool bLitPosition(const CEBase& cl, bool bHorizontale, CAny& clValeur)
{
    // The property only tells whether the element has a position at all; the numbers come from
    // GetPosition.
    if (!cl.bProprieteExiste(bHorizontale ? PROP_XINITIAL : PROP_YINITIAL)) return false;
    const POINT pt = cl.GetPosition();
    clValeur.AffecteEntier(bHorizontale ? pt.x : pt.y);
    return true;
}
bool bEcritPosition(CEBase& cl, bool bHorizontale, const CAny& clValeur)
{
    // Marks a value that can't be read, so that 0 and negative positions stay valid. INT_MIN
    // itself is refused as a position.
    constexpr int ILLISIBLE = INT_MIN;
    const int n = nEntierDe(clValeur, ILLISIBLE);
    if (n == ILLISIBLE || !cl.bProprieteExiste(bHorizontale ? PROP_XINITIAL : PROP_YINITIAL)) return false;
    // Both coordinates are read and one is replaced, so that the move leaves the other axis where
    // it was.
    POINT pt = cl.GetPosition();
    (bHorizontale ? pt.x : pt.y) = n;
    cl.Deplace(pt);
    return true;
}
} // namespace

// ---- Animations of pictures and texts -------------------------------------------------------------------------------

CEnregistrementAnimation::CEnregistrementAnimation(const CEBase& cl)
{
    CAny clValeur;
    CXYBuffer clOctets;
    // Without a readable record m_tab stays empty, and nGet then answers nothing for any
    // parameter, which lets callers apply their defaults.
    if (!cl.LitPropElement(PROP_ATTANIMPARAM, clValeur) || clValeur.nLitBinaire(&clOctets) != ANY_OK) return;
    // Only whole ints are kept: 10 bytes give 2 ints, and the last 2 bytes are dropped.
    m_tab.resize(clOctets.nGetLongueur() / sizeof(int));
    if (!m_tab.empty()) std::memcpy(m_tab.data(), clOctets.pGetDonnees(), m_tab.size() * sizeof(int));
}

std::optional<int> CEnregistrementAnimation::nGet(int nParametre) const
{
    // Parameters start behind the first int, so parameter 0 is m_tab[1]. nParametre must not be
    // negative.
    const std::size_t n = static_cast<std::size_t>(nParametre) + 1;
    return n < m_tab.size() ? std::optional(m_tab[n]) : std::nullopt;
}

void CEnregistrementAnimation::Fixe(int nParametre, int nValeur)
{
    const std::size_t n = static_cast<std::size_t>(nParametre) + 1;
    // Grows the record just far enough and fills the gap with 0: parameter 4 set in an empty
    // record makes six ints. The filled slots count as present from then on, so nGet returns 0 for
    // them and not an empty optional.
    if (n >= m_tab.size()) m_tab.resize(n + 1);
    m_tab[n] = nValeur;
}

void CEnregistrementAnimation::EcritDans(CEBase& cl) const
{
    CAny clValeur;
    clValeur.FixeBuffer(m_tab.data(), static_cast<int>(m_tab.size() * sizeof(int)));
    cl.bEcritProp(PROP_ATTANIMPARAM, clValeur);
}

// ---- What the engine has as one value -------------------------------------------------------------------------------

bool CMutageneFen::bLitTypeSaisie(const CEBase& cl, CAny& clValeur)
{
    const auto n = nLit(cl, PROP_TYPESAISIE);
    // The input type decides whether there is a value at all; the flags that go with it count as 0
    // when the element lacks them.
    if (!n) return false;
    // Eight ints whose order bEcritTypeSaisie relies on. Positions 4 and 7 are written as 0 and
    // aren't used when the record is read back.
    clValeur =
        clEcritRecord<8>(2, {*n, bVrai(cl, PROP_ATTEURO), bVrai(cl, PROP_MULTILIGNE), bVrai(cl, PROP_MOTDEPASSE), 0,
                             !cl.bPlateformeMobile() && bVrai(cl, PROP_FORMATHTML), bVrai(cl, PROP_RICHEDIT), 0});
    return true;
}

bool CMutageneFen::bEcritTypeSaisie(CEBase& cl, const CAny& clValeur)
{
    std::array<int, 8> tab{};
    // A value that isn't a complete record of version 2 is refused before any property is written.
    if (!bLitRecord(2, clValeur, tab)) return false;
    // Only this write decides the answer; the results of the flags below are dropped.
    const bool bEcrit = cl.bEcritProp(PROP_TYPESAISIE, tab[0]);
    cl.bEcritProp(PROP_ATTEURO, tab[1]);
    cl.bEcritProp(PROP_MULTILIGNE, tab[2]);
    cl.bEcritProp(PROP_MOTDEPASSE, tab[3]);
    // Position 5 is written as 0 for a mobile platform and so is not applied to one either.
    if (!cl.bPlateformeMobile()) cl.bEcritProp(PROP_FORMATHTML, tab[5]);
    cl.bEcritProp(PROP_RICHEDIT, tab[6]);
    return bEcrit;
}

namespace {
constexpr int CODEBARRE_90 = 0x100000, CODEBARRE_180 = 0x80000;
constexpr int CODEBARRE_GAUCHE = 0x4000000, CODEBARRE_CENTREH = 0x2000000, CODEBARRE_DROITE = 0x8000000;
constexpr int CODEBARRE_HAUT = 0x1000000, CODEBARRE_CENTREV = 0x400000, CODEBARRE_BAS = 0x800000;
} // namespace

bool CMutageneFen::bLitOptionCodeBarre(const CEBase& cl, CAny& clValeur)
{
    const auto nOptions = nLit(cl, PROP_ATTOPTIONCODEBARRE);
    if (!nOptions) return false;
    int n = *nOptions;
    const int nAngle = nLit(cl, PROP_ATTORIENTATION).value_or(0);
    // 270 degrees has no bit of its own: it sets both, and bEcritOptionCodeBarre adds them up
    // again as 90 + 180. Any other angle adds no bit.
    if (nAngle == 90 || nAngle == 270) n |= CODEBARRE_90;
    if (nAngle == 180 || nAngle == 270) n |= CODEBARRE_180;
    // 0 is left, 2 is right and any other value is centred; an element without the property gets
    // no alignment bit. The vertical axis works the same way.
    if (const auto nH = nLit(cl, PROP_CADRAGEH))
        n |= *nH == 0 ? CODEBARRE_GAUCHE : *nH == 2 ? CODEBARRE_DROITE : CODEBARRE_CENTREH;
    if (const auto nV = nLit(cl, PROP_CADRAGEV))
        n |= *nV == 0 ? CODEBARRE_HAUT : *nV == 2 ? CODEBARRE_BAS : CODEBARRE_CENTREV;
    clValeur.AffecteEntier(n);
    return true;
}

bool CMutageneFen::bEcritOptionCodeBarre(CEBase& cl, const CAny& clValeur)
{
    // An unreadable value counts as 0, which gives no rotation and centres the code both ways.
    const int n = nEntierDe(clValeur, 0);
    cl.bEcritProp(PROP_ATTOPTIONCODEBARRE, n);
    cl.bEcritProp(PROP_ATTORIENTATION, (n & CODEBARRE_90 ? 90 : 0) + (n & CODEBARRE_180 ? 180 : 0));
    // Right is tested before left and wins if both bits are set. The bit for centred is never
    // tested: it is what remains when neither of the others is there.
    cl.bEcritProp(PROP_CADRAGEH, n & CODEBARRE_DROITE   ? CADRAGE_DROITE
                                 : n & CODEBARRE_GAUCHE ? CADRAGE_GAUCHE
                                                        : CADRAGE_CENTRE);
    // The answer is that of this last write alone.
    return cl.bEcritProp(PROP_CADRAGEV, n & CODEBARRE_BAS    ? CADRAGE_BAS
                                        : n & CODEBARRE_HAUT ? CADRAGE_HAUT
                                                             : CADRAGE_CENTRE);
}

bool CMutageneFen::bLitModeAscenseur(const CEBase& cl, CAny& clValeur, bool bHorizontal)
{
    // MODES is indexed by the element's mode: 0 becomes 1, 1 becomes 2 and 2 becomes 0; a mode out
    // of range becomes 2. Scrolling adds 0x1000, so mode 0 with scrolling gives 0x1001.
    constexpr int DEFILE = 0x1000, MODES[] = {1, 2, 0};
    const auto nMode = nLit(cl, bHorizontal ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT);
    if (!nMode) return false;
    const bool bDefile = bVrai(cl, bHorizontal ? PROP_ATTDEFILEMENTH : PROP_ATTDEFILEMENTV);
    clValeur.AffecteEntier((*nMode >= 0 && *nMode <= 2 ? MODES[*nMode] : 2) + (bDefile ? DEFILE : 0));
    return true;
}

bool CMutageneFen::bEcritModeAscenseur(CEBase& cl, const CAny& clValeur, bool bHorizontal)
{
    constexpr int DEFAUT = 0x1002;
    // The mask drops the scrolling flag and leaves the mode, which is then mapped back: 0 to 2, 1
    // to 0, the rest to 1. An unreadable value falls back on 0x1002, thus on mode 1 with
    // scrolling.
    const int n = nEntierDe(clValeur, DEFAUT) & 0xFF;
    const bool bMode = cl.bEcritProp(bHorizontal ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT, n == 0   ? 2
                                                                                               : n == 1 ? 0
                                                                                                        : 1);
    // Scrolling follows from the mode, not from the 0x1000 flag. Both writes are done before their
    // results are joined, since || on the calls would skip the second one after a success.
    const bool bDefile = cl.bEcritProp(bHorizontal ? PROP_ATTDEFILEMENTH : PROP_ATTDEFILEMENTV, n != 0);
    return bMode || bDefile;
}

bool CMutageneFen::bLitBarreOutilsRTF(const CEBase& cl, CAny& clValeur)
{
    const auto n = nLit(cl, PROP_ATTBARREOUTILSRTF);
    // 1 becomes 0, 2 becomes 1 and the rest 2. bEcritBarreOutilsRTF maps back the same way and
    // stores 0 for everything but 0 and 1, an unreadable value included.
    if (n) clValeur.AffecteEntier(*n == 1 ? 0 : *n == 2 ? 1 : 2);
    return n.has_value();
}

bool CMutageneFen::bEcritBarreOutilsRTF(CEBase& cl, const CAny& clValeur)
{
    const int n = nEntierDe(clValeur, 2);
    return cl.bEcritProp(PROP_ATTBARREOUTILSRTF, n == 0 ? 1 : n == 1 ? 2 : 0);
}

bool CMutageneFen::bLitOptionImage(const CEBase& cl, CAny& clValeur)
{
    CAny clOptions;
    if (!cl.LitPropElement(PROP_ATTOPTIONIMAGE, clOptions)) return false;
    const stOPTIONAFFIMAGE st = stOptionAffImageDepuisAny(clOptions);
    // The five numbers follow each other in the order in which bEcritOptionImage takes them out;
    // the two must change together.
    clValeur = clEcritRecord<5>(1, {static_cast<int>(st.dwAffichage), st.nTransparence, st.nRotation,
                                    st.nSymetrieHorizontale, st.nSymetrieVerticale});
    return true;
}

bool CMutageneFen::bEcritOptionImage(CEBase& cl, const CAny& clValeur)
{
    std::array<int, 5> tab{1, 1, 0, 0, 0};
    if (!bLitRecord(1, clValeur, tab)) return false;
    stOPTIONAFFIMAGE st;
    st.dwAffichage = static_cast<DWORD>(tab[0]);
    st.nTransparence = tab[1];
    st.nRotation = tab[2];
    st.nSymetrieHorizontale = tab[3];
    st.nSymetrieVerticale = tab[4];
    CAny clOptions;
    // The property holds the bytes of the structure as they lie in memory, so a change to its
    // layout changes what is stored.
    clOptions.FixeBuffer(&st, sizeof st);
    return cl.bEcritProp(PROP_ATTOPTIONIMAGE, clOptions);
}

// ---- Any property ---------------------------------------------------------------------------------------------------

bool CMutageneFen::bLitPropriete(IMutConteneur* pclConteneur, CEBase* pcl, int nPropriete, CAny& clValeur)
{
    constexpr int VERSION55 = 5, SAISIE_COMPATIBLE = 3;
    if (!pcl) return false;
    const int nType = pcl->nGetTypeElement();
    // A case that returns has a form of its own for the engine; one that breaks leaves the element
    // to the base class, which reads the property as it is.
    switch (nPropriete) {
    case PROP_ATTMODEASCHORIZ:
    case PROP_ATTMODEASCVERT:
        return bLitModeAscenseur(*pcl, clValeur, nPropriete == PROP_ATTMODEASCHORIZ);
    case PROP_ATTMODESAISIE: {
        const auto n = nLit(*pcl, PROP_ATTMODESAISIE);
        // Only a table in mode 5 with the compatibility flag set is reported as 3. An empty
        // optional never equals 5, so a missing mode falls through to the false answer below.
        const bool bCompatible = nType == TYPE_TABLE && n == VERSION55 && bVrai(*pcl, PROP_ATTTABLECOMPAT55);
        if (n) clValeur.AffecteEntier(bCompatible ? SAISIE_COMPATIBLE : *n);
        return n.has_value();
    }
    case PROP_ATTOPTIONIMAGE:
        return bLitOptionImage(*pcl, clValeur);
    case PROP_ATTOPTIONCODEBARRE:
        return bLitOptionCodeBarre(*pcl, clValeur);
    case PROP_ATTBARREOUTILSRTF:
        return bLitBarreOutilsRTF(*pcl, clValeur);
    case PROP_TYPESAISIE:
        return bLitTypeSaisie(*pcl, clValeur);
    case PROP_ETATINITIAL: {
        constexpr int COLONNE = 56, COLONNE_AUTRE = 68;
        if (nType != COLONNE && nType != COLONNE_AUTRE) break;
        const auto n = nLit(*pcl, PROP_ETATINITIAL);
        // For these two column types the state 0 is reported as 1; other states pass unchanged.
        if (n) clValeur.AffecteEntier(*n ? *n : 1);
        return n.has_value();
    }
    case PROP_XINITIAL:
    case PROP_YINITIAL: {
        constexpr int WIDGET = 112, REGROUPEMENT = 88;
        // For these types the base class hands out the stored property instead of what GetPosition
        // says.
        if (nType == WIDGET || nType == REGROUPEMENT) break;
        return bLitPosition(*pcl, nPropriete == PROP_XINITIAL, clValeur);
    }
    case NOM_UTILISE:
        // Only the window itself can answer this; every other element says that it has no such
        // value.
        return pcl->pCastCEFenetre() && bNomUtilise(*pcl, clValeur);
    case ANIMATION_LIBELLE:
        return bLitAnimationLibelle(*pcl, clValeur);
    default:
        break;
    }
    return CMutageneEditeurBase::bLitPropriete(pclConteneur, pcl, nPropriete, clValeur);
}

bool CMutageneFen::bEcritPropriete(IMutConteneur* pclConteneur, CEBase* pcl, int nPropriete, const CAny& clValeur)
{
    if (!pcl) return false;
    switch (nPropriete) {
    case PROP_ATTMODEASCHORIZ:
    case PROP_ATTMODEASCVERT:
        return bEcritModeAscenseur(*pcl, clValeur, nPropriete == PROP_ATTMODEASCHORIZ);
    case PROP_ATTOPTIONIMAGE:
        return bEcritOptionImage(*pcl, clValeur);
    case PROP_ATTOPTIONCODEBARRE:
        return bEcritOptionCodeBarre(*pcl, clValeur);
    case PROP_ATTBARREOUTILSRTF:
        return bEcritBarreOutilsRTF(*pcl, clValeur);
    case PROP_TYPESAISIE:
        return bEcritTypeSaisie(*pcl, clValeur);
    case PROP_XINITIAL:
    case PROP_YINITIAL: {
        constexpr int WIDGET = 112;
        if (pcl->nGetTypeElement() == WIDGET) break;
        return bEcritPosition(*pcl, nPropriete == PROP_XINITIAL, clValeur);
    }
    // The host finds a free name when the window joins the project: there is nothing to keep.
    case NOM_UTILISE:
    case ANIMATION_LIBELLE:
        return false;
    default:
        break;
    }
    return CMutageneEditeurBase::bEcritPropriete(pclConteneur, pcl, nPropriete, clValeur);
}

bool CMutageneFen::bProprieteParAgencement(CEBase* pcl, int nPropriete)
{
    // Answered without asking the element, because the option captions are read and written by
    // functions of their own here, a text per language.
    return nPropriete == LIBELLES_OPTIONS || CMutageneEditeurBase::bProprieteParAgencement(pcl, nPropriete);
}

bool CMutageneFen::bLitValeursAgencements(IMutConteneur& clConteneur, CEBase* pcl, int nPropriete,
                                          std::vector<stANYMULTI>& tabValeurs)
{
    if (nPropriete == LIBELLES_OPTIONS) return bLitLibellesOptions(pcl, tabValeurs);
    const bool bLu = CMutageneEditeurBase::bLitValeursAgencements(clConteneur, pcl, nPropriete, tabValeurs);
    // Tooltips and captions that hold rich text are turned into plain text, language by language.
    // Values that can't be read as a string stay as they are.
    if (nPropriete == PROP_BULLE || nPropriete == PROP_LIBELLE)
        for (stANYMULTI& st : tabValeurs)
            if (CXYString s; st.clValeur.nLitChaineW(&s) < ANY_ERREUR && bEstTexteRTF(s))
                st.clValeur = CAny(sTexteBrut(s));
    return bLu;
}

bool CMutageneFen::bEcritValeursAgencements(IMutConteneur& clConteneur, CEBase* pcl, int nPropriete,
                                            const std::vector<stANYMULTI>& tabValeurs)
{
    if (nPropriete == LIBELLES_OPTIONS) return bEcritLibellesOptions(*clConteneur.pGetObjetFenetre(), pcl, tabValeurs);
    // No turning back into rich text: what the conversion hands over is written as it comes.
    return CMutageneEditeurBase::bEcritValeursAgencements(clConteneur, pcl, nPropriete, tabValeurs);
}

// ---- The catalogue --------------------------------------------------------------------------------------------------

int CMutageneFen::nEnumereProprietes(IMutEnumeration& clMoteur)
{
    constexpr int DERNIER_TYPE = 133;
    // Both bounds are included, so a usable type is offered 380 + 615 = 995 properties.
    constexpr std::pair<int, int> PASSES[] = {{0, 379}, {10000, 10614}}; // of the language, and the editor's own
    IMutConteneur* pclConteneur = clMoteur.pGetConteneur();
    CObjetFenetre* pclObjet = pclConteneur ? pclConteneur->pGetObjetFenetre() : nullptr;
    // Without a window there is neither a platform nor a context to judge by, so it ends before
    // any type is announced.
    if (!pclObjet || !pclObjet->pGetFenetre()) return MUT_ENUMERATIONARRETEE;
    // Lives only as long as this call, yet the engine gets it by reference and by address: it must
    // not be kept beyond the enumeration.
    CFilterFoncGenContextFen clContexte(pclObjet);
    CProprieteModifieur clModifieur;
    // Set before the loops because availability is asked by property number alone; the platform is
    // the same for all types.
    clModifieur.FixePlateformeMobile(pclObjet->pGetFenetre()->bPlateformeMobile());
    for (int nType = 0; nType <= DERNIER_TYPE; ++nType) {
        if (!nInfoTypeChamp(nType, INFOTYPE_UTILISABLE)) continue;
        // Comes before the first property of its type, and only for types that can be used.
        clMoteur.AnnonceType(nType, clContexte);
        // A single refusal by bAccepte ends the whole enumeration, not just the current type or
        // pass.
        for (const auto& [nPremiere, nDerniere] : PASSES)
            for (int n = nPremiere; n <= nDerniere; ++n)
                if (!clMoteur.bAccepte(nType, n,
                                       {n, nType, clModifieur.pGetProprieteDisponible(n) != nullptr, &clContexte}))
                    return MUT_ENUMERATIONARRETEE;
    }
    return MUT_ENUMERATIONFINIE;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

// A button may stand for a click that the element has no event for.
void CMutageneFen::GenereCodeEvenement(CEBase* pcl, int nEvenement, CXYString& sCode)
{
    // For any other event sCode stays as the caller passed it.
    if (!pcl || (nEvenement != MUT_CLICDROIT && nEvenement != MUT_DOUBLECLIC)) return;
    CAny clBouton;
    // The missing container does no harm: bLitPropriete merely hands it on to the base class,
    // which doesn't use it.
    if (!bLitPropriete(nullptr, pcl, nEvenement == MUT_CLICDROIT ? PROP_CLICDROIT : PROP_DOUBLECLIC, clBouton)) return;
    clBouton.nLitChaineW(&sCode);
    // The property holds the button's name: "OK" becomes "ExecuteTraitement(OK,trtClic)". An empty
    // name must stay empty, or a call without a target would be generated.
    if (!sCode.bEstVide()) sCode = sChaineFormatee(u"ExecuteTraitement(%s,trtClic)", sCode.sGetChaine());
}

bool CMutageneFen::bCodeAttributGere(int nCode)
{
    // Must stay in ascending order: binary_search may miss a code that is added out of place.
    constexpr int CODES[] = {51,  95,  100, 107, 115, 124, 125, 133, 135, 137, 140,
                             157, 159, 168, 179, 182, 201, 203, 205, 210, 211};
    return std::ranges::binary_search(CODES, nCode);
}
