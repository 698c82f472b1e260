// Looks, which the engine knows by their part and their attribute.

#include "conversion/engine/frame_record.h"
#include "conversion/engine/window_engine.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/dates_and_colours.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "elements/looks/style_values.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {
// Packs part and attribute into the single key that style objects are asked with: part in bits 12
// to 23, attribute in bits 0 to 11. Part 2 with attribute 9 gives 0x2009. Bits above the twelfth
// of either number are dropped, so an oversized attribute cannot spill into the part.
constexpr DWORD dwCle(int nPartie, int nAttribut)
{
    return static_cast<DWORD>(nPartie & 0xFFF) << 12 | static_cast<DWORD>(nAttribut & 0xFFF);
}

// Attributes whose values bLitAttributStyle passes through CorrigeCouleur. Keep the numbers
// ascending: they are looked up by binary search, and one out of place could be missed.
constexpr int COULEURS[] = {9, 10, 39, 40, 41, 55, 63, 65, 69, 73, 79, 80, 81, 92, 102, 104, 111, 127, 128, 129, 138};

// Markers that share the number range of real colours. A plain COLORREF has a zero top byte, so
// anything from PREMIERE_SPECIALE up is a system colour or a marker.
constexpr COLORREF SANS_COULEUR = stCadreMutation::SANS_COULEUR, COULEUR_DEFAUT = 0xFF000001,
                   ILLISIBLE = stCadreMutation::FOND_NON_FIXE, SANS_VALEUR = 0xFFFFFFFF, PREMIERE_SPECIALE = 0x1000000;

bool bLitNombre(const CAny& clValeur, int& n)
{
    // Conversion changes the value in place, so it is done on a copy and the caller's value keeps
    // its type.
    CAny cl = clValeur;
    return cl.nConvertit(TYPEANY_I4) < ANY_ERREUR && cl.nGetEntier(&n) < ANY_ERREUR;
}
COLORREF clCouleurDe(const CAny& clValeur, COLORREF clDefaut)
{
    // Only an empty value gives the default; a marker held in the value comes back as it is.
    return clValeur.bEstVide() ? clDefaut : clValeur.nVersEntierNonSigne();
}

// As the look is seen: system colours and the default one stand for others.
void CorrigeCouleur(CAny& clValeur, DWORD dw, const CEBase& clElement)
{
    // An empty value enters as ILLISIBLE, so what is written back at the end is a number even when
    // nothing was set.
    COLORREF cl = clCouleurDe(clValeur, ILLISIBLE);
    // For an option menu the default marker is replaced by what the live field object reports for
    // the same part, attribute and state. Without such an object, or when it has no answer, the
    // marker stays.
    if (cl == COULEUR_DEFAUT && clElement.nGetTypeElement() == TYPE_OPTIONMENU) {
        CAny clPropre;
        IApparence* pcl = clElement.pGetObjetChamp();
        if (pcl && pcl->bLitAttribut(nPartieStyle(dw), nAttributStyle(dw), nEtatStyle(dw), clPropre))
            cl = clCouleurDe(clPropre, cl);
    }
    // The markers lie above PREMIERE_SPECIALE too and must be left out by name, or they would be
    // resolved as if they were system colours. 0x00FF0000 is below the limit and passes unchanged,
    // as does COULEUR_DEFAUT.
    if (cl >= PREMIERE_SPECIALE && cl != SANS_COULEUR && cl != SANS_VALEUR && cl != ILLISIBLE && cl != COULEUR_DEFAUT)
        cl = nResoutCouleur(cl);
    clValeur.AffecteEntierNonSigne(cl);
}

// Builds a one-block record: header with the version, then the text if there is one, then the
// numbers in array order. Readers depend on that order, so a new field changes the layout for each
// caller.
template <std::size_t N>
CAny clRecord(DWORD nVersion, const std::array<int, N>& tab, const CXYString* psTexte = nullptr)
{
    OnStack<CKXBufferMark> clBuffer;
    clBuffer.EcritEnteteBloc(nVersion, 1);
    if (psTexte) clBuffer.EcritXYString(*psTexte);
    for (const int n : tab) clBuffer.EcritEntier(n);
    CAny clValeur;
    clValeur.FixeBuffer(clBuffer.pGetDonnees(), static_cast<int>(clBuffer.nGetTaille()));
    return clValeur;
}

// ---- Frames

enum eTYPECADRE : int
{
    // Values of ATTRIBUT_TYPECADRE that the code treats by name; the other kinds appear only as
    // numbers in stGetTraits.
    CADRE_AUCUN = 1,
    CADRE_ARRONDI = 23,
    CADRE_NEUFIMAGES = 24,
    CADRE_PROPRE = 30,
};
// Kinds for which corner radii are both read and written. RemplitCadre and bEcritCadre share this
// list, so that a radius read is also one that can be stored.
constexpr int CADRES_ARRONDIS[] = {CADRE_ARRONDI, 27, 28, 29};

// The colours of a kind's sides: those at the left and the right, and the others.
struct stTRAITSCADRE
{
    // Says which of the two frame colours a side takes. ePremiere serves the sides with index 0
    // and 2, eSeconde those with index 1 and 3.
    enum eCOULEUR
    {
        AUCUNE,
        C1,
        C2
    } ePremiere = AUCUNE,
      eSeconde = AUCUNE;
    // One thickness and one line style for all four sides; a line style of 0 means that no line is
    // drawn.
    int nEpaisseur = 0, nTrait = 0;
};
// Kind 5, for example, gives C2 to sides 0 and 2, C1 to sides 1 and 3, with thickness 2 and line
// style 1.
stTRAITSCADRE stGetTraits(int nType)
{
    using enum stTRAITSCADRE::eCOULEUR;
    switch (nType) {
    case 2:
    case 23:
    case 27:
    case 28:
    case 29:
        return {C1, C1, 1, 1};
    case 3:
        return {C1, C2, 1, 1};
    case 4:
        return {C2, C1, 1, 1};
    case 5:
    case 11:
        return {C2, C1, 2, 1};
    case 6:
    case 12:
    case 14:
    case 16:
        return {C1, C2, 2, 1};
    case 7:
        return {C1, C1, 2, 7};
    case 8:
        return {C1, C1, 2, 8};
    case 9:
        return {C1, C1, 4, 5};
    case 10:
        return {C1, C1, 2, 6};
    case 13:
    case 26:
        return {C2, C2, 1, 1};
    // The only kind with no first colour but a second one. RemplitCadre recognises it by that and
    // clears side 3, which leaves side 1 alone.
    case 15:
        return {AUCUNE, C1, 1, 1};
    // Kinds without lines of their own land here, among them CADRE_AUCUN, CADRE_NEUFIMAGES and
    // CADRE_PROPRE, whose sides then have no colour and no thickness.
    default:
        return {};
    }
}

// Estimates a kind from the first side that has a line; the other sides are not compared. Several
// line styles share one kind, so this serves as a fallback for frames whose text does not state
// the kind.
int nTypeDesTraits(const stCadreMutation& st)
{
    const auto it = std::ranges::find_if(st.tabCotes, [](const auto& stCote) { return stCote.nTrait != 0; });
    switch (it == st.tabCotes.end() ? 0 : it->nTrait) {
    case 1:
    case 2:
    case 3:
        // One positive radius is enough: 6 by 0 counts as rounded.
        return st.nArrondiLargeur > 0 || st.nArrondiHauteur > 0 ? CADRE_ARRONDI : 2;
    case 4:
    case 5:
        return 7;
    case 6:
        return 8;
    case 7:
        return 4;
    case 8:
        return 3;
    default:
        return CADRE_AUCUN;
    }
}
} // namespace

// Keeps the style object of one element at a time, so runs of reads on the same element build it
// once. Asking for another element replaces it, and a pointer obtained earlier must not be used
// after that. A null element empties the cache and returns null.
CEStyleObjBase* CMutageneFen::pGetStyleObjet(const CEBase* pcl)
{
    const std::uint64_t qw = pcl ? pcl->qwGetIdentifiantUnique() : 0;
    // Identifier 0 cannot tell elements apart, so it is not accepted as a match and the object is
    // built anew.
    if (qw == 0 || qw != m_qwElementStyle) {
        m_qwElementStyle = qw;
        // The theme answer belongs to the element whose style is cached, so both must change
        // together.
        m_bThemeStyle.reset();
        m_clStyle = pcl ? CreeStyleObjPourElement(pcl) : nullptr;
    }
    return m_clStyle.pclGet();
}

void CMutageneFen::LibereCacheStyle()
{
    // Clearing the identifier is what makes the next pGetStyleObjet build a new object.
    m_qwElementStyle = 0;
    m_bThemeStyle.reset();
    m_clStyle = nullptr;
}

bool CMutageneFen::bLitStyle(const CEBase& cl, int nPartie, int nAttribut, CAny& clValeur)
{
    // Besides reading, this leaves m_clStyle set to the element's style, which bLitAttributStyle
    // relies on right after a successful read.
    const CEStyleObjBase* pcl = pGetStyleObjet(&cl);
    return pcl && pcl->bLitPropriete(dwCle(nPartie, nAttribut), clValeur, cl);
}

// What a window keeps against its style is noted; nothing is when the look stays as it was.
bool CMutageneFen::bEcritStyle(CEBase& cl, int nPartie, int nAttribut, const CAny& clValeur)
{
    const CEStyleObjBase* pcl = pGetStyleObjet(&cl);
    const DWORD dw = dwCle(nPartie, nAttribut);
    CAny clAvant;
    // The old value has to be readable before anything is written, since it is what gets noted as
    // overridden.
    if (!pcl || !pcl->bLitPropriete(dw, clAvant, cl)) return false;
    // A null on either side or an equal value counts as success without a write, so no override is
    // recorded.
    if (clAvant.bEstNul() || clValeur.bEstNul() || clAvant.bEgal(clValeur)) return true;
    if (!pcl->bEcritPropriete(dw, clValeur, cl)) return false;
    // Noted only after the write succeeded, and with the former value rather than the new one.
    pAjouteStyleSurchargeElem(cl, dw, clAvant);
    return true;
}

// Check boxes and radio buttons without caption have their background inside.
bool CMutageneFen::bLitFond(const CEBase& cl, int nPartie, CAny& clValeur)
{
    constexpr int SANS_LIBELLE = -1;
    const int nType = cl.nGetTypeElement();
    CAny clPosition;
    int nPosition = 0;
    // The position is read only for the outer frame of these two types. If it cannot be read, the
    // part stays as asked.
    if (nPartie == PARTIE_CADREEXTERNE && (nType == TYPE_INTERRUPTEUR || nType == TYPE_SELECTEUR) &&
        bLitStyle(cl, PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, clPosition) && bLitNombre(clPosition, nPosition) &&
        nPosition == SANS_LIBELLE)
        nPartie = PARTIE_CADREINTERNE;
    return bLitStyle(cl, nPartie, ATTRIBUT_COULEURFOND, clValeur);
}

// Attributes that the engine wants as records go to their own readers; the others are read as
// single values, with a fallback to the default part and a correction for colours.
bool CMutageneFen::bLitAttributStyle(CEBase* pcl, int nPartie, int nAttribut, CAny& clValeur)
{
    if (!pcl) return false;
    // Both names are exchanged in one expression, so a swapped part is not swapped back. Other
    // parts of a table pass unchanged.
    if (pcl->pCastCEChampTableBase()) // the engine counts rows from the other one
        nPartie = nPartie == PARTIE_LIGNEPAIRE     ? PARTIE_LIGNEIMPAIRE
                  : nPartie == PARTIE_LIGNEIMPAIRE ? PARTIE_LIGNEPAIRE
                                                   : nPartie;
    switch (nAttribut) {
    case ATTRIBUT_TYPECADRE:
        return bLitCadre(*pcl, nPartie, clValeur);
    case ATTRIBUT_POSITIONLIBELLE:
        return bLitPositionLibelle(*pcl, nPartie, clValeur);
    case ATTRIBUT_IMAGEFERMER:
    case ATTRIBUT_IMAGEPRECEDENT:
    case ATTRIBUT_IMAGESUIVANT:
    case ATTRIBUT_IMAGE:
        return bLitAttributImage(*pcl, nPartie, nAttribut, clValeur);
    case ATTRIBUT_DEGRADE:
        return bLitOptionsDegrade(*pcl, nPartie, clValeur);
    case ATTRIBUT_COULEURTEXTE:
        if (pcl->nGetTypeElement() == CEChampInterrupteurABascule::TYPE &&
            (nPartie == PARTIE_INTERNENON || nPartie == PARTIE_INTERNEOUI))
        {
            // The display mode picks the colour of the inner parts: 0 reads
            // ATTRIBUT_COULEURTEXTE2, 1 reads ATTRIBUT_COULEURTEXTE3, and other modes keep the
            // general text colour.
            const int nMode = pcl->nLitProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
            if (nMode == 0 || nMode == 1) nAttribut = nMode == 1 ? ATTRIBUT_COULEURTEXTE3 : ATTRIBUT_COULEURTEXTE2;
        }
        break;
    default:
        break;
    }
    // Read into a local value, so that clValeur is untouched when these plain reads fail.
    CAny cl;
    if (!(nAttribut == ATTRIBUT_COULEURFOND ? bLitFond(*pcl, nPartie, cl) : bLitStyle(*pcl, nPartie, nAttribut, cl)))
        return false;
    // A null value means the part sets nothing itself, so the default part is read if the style
    // has this attribute there. m_clStyle cannot be null here, because the read above succeeded
    // through it. A value taken this way skips CorrigeCouleur.
    if (cl.bEstNul() && m_clStyle->nChercheIdentifiant(dwCle(PARTIE_DEFAUT, nAttribut))) {
        cl.FixeDrapeaux(0);
        if (!bLitStyle(*pcl, PARTIE_DEFAUT, nAttribut, cl)) return false;
    } else if (std::ranges::binary_search(COULEURS, nAttribut)) {
        CorrigeCouleur(cl, dwCle(nPartie, nAttribut), *pcl);
    }
    clValeur = cl;
    return true;
}

bool CMutageneFen::EcritAttributStyle(CEBase* pcl, int nPartie, int nAttribut, const CAny& clValeur)
{
    if (!pcl) return false;
    switch (nAttribut) {
    case ATTRIBUT_TYPECADRE:
        // The frame arrives as one record and is spread over several style attributes.
        return bEcritCadre(*pcl, nPartie, clValeur);
    case ATTRIBUT_POSITIONLIBELLE: // the engine only tells what other editors understand
    case ATTRIBUT_IMAGEFERMER:
    case ATTRIBUT_IMAGEPRECEDENT:
    case ATTRIBUT_IMAGESUIVANT:
    case ATTRIBUT_IMAGE:
    case ATTRIBUT_DEGRADE:
        return false;
    default:
        return bEcritStyle(*pcl, nPartie, nAttribut, clValeur);
    }
}

// ---- What an element has, and its names -----------------------------------------------------------------------------

namespace {
// Collects the distinct results of fValeur over the style's keys, in order of first appearance: 3,
// 3, 5 becomes 3, 5. A negative result means skip this key. The list is allocated here and not
// kept, so it passes to the caller; null is returned when there is no style.
template <class F>
ITTableau<int>* pListe(const CEStyleObjBase* pcl, F fValeur)
{
    if (!pcl) return nullptr;
    auto* pclListe = new CITTableauRelease<int>;
    std::vector<int> tabVues;
    for (const DWORD dw : pcl->pGetListeProprietes()) {
        const int n = fValeur(dw);
        if (n < 0 || std::ranges::count(tabVues, n)) continue;
        tabVues.push_back(n);
        pclListe->clGetTableau().Ajoute(n);
    }
    return pclListe;
}
} // namespace

ITTableau<int>* CMutageneFen::pGetListeCategoriesStyle(CEBase* pcl)
{
    // A part has one key for each of its attributes, so it turns up repeatedly and pListe reduces
    // it to one entry.
    return pListe(pGetStyleObjet(pcl), [](DWORD dw) { return nPartieEtEtatStyle(dw); });
}

ITTableau<int>* CMutageneFen::pGetListeAttributsStyle(CEBase* pcl, int nPartie)
{
    // The part must be in the combined part and state form that pGetListeCategoriesStyle returns,
    // or no key will match.
    return pListe(pGetStyleObjet(pcl),
                  [=](DWORD dw) { return nPartieEtEtatStyle(dw) == nPartie ? nAttributStyle(dw) : -1; });
}

void CMutageneFen::sGetNomCategorieStyle(CXYString& sNom, CEBase* pclElement, int nPartie)
{
    const CEStyleObjBase* pcl = pGetStyleObjet(pclElement);
    // Attribute 0 fills the unused half of the key, as only the part matters. Without a name
    // identifier sNom keeps what it held.
    if (const UINT nId = pcl ? pcl->nGetIdNomPartie(dwCle(nPartie, 0)) : 0) ChargeChaineDansXYString(nId, sNom);
}

void CMutageneFen::sGetNomAttributStyle(CXYString& sNom, CEBase* pclElement, int nPartie, int nAttribut)
{
    const CEStyleObjBase* pcl = pGetStyleObjet(pclElement);
    CXYString s;
    // Built in a separate string so that a failed attempt does not disturb sNom.
    if (pcl && pcl->bConstruitNomPropriete(s, dwCle(nPartie, nAttribut), nullptr)) sNom = s;
}

bool CMutageneFen::bGetTailleElementStyle(CEBase* pclElement, int nPartie, SIZE& taille)
{
    // Also covers a null element, for which there is no style object, before it is dereferenced
    // below.
    if (!pGetStyleObjet(pclElement)) return false;
    RECT rc = pclElement->GetRect();
    // The inner frame has a size only if the element has one; otherwise it is refused like unknown
    // parts. The label and the outer frame both report the whole element's rectangle.
    if (nPartie == PARTIE_CADREINTERNE && pclElement->bACadreInterne())
        rc = pclElement->GetRectInterne();
    else if (nPartie != PARTIE_LIBELLE && nPartie != PARTIE_CADREEXTERNE)
        return false;
    taille = rc.GetTaille();
    return true;
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

void CMutageneFen::RemplitCadre(const CEBase& cl, int nPartie, stCadreMutation& st)
{
    // A failed read is ignored on purpose: the value stays empty and the callers below turn that
    // into their default.
    const auto clLit = [&](int nAttribut) {
        CAny clValeur;
        bLitStyle(cl, nPartie, nAttribut, clValeur);
        return clValeur;
    };
    const auto nLit = [&](int nAttribut, int nDefaut) {
        int n = nDefaut;
        return bLitNombre(clLit(nAttribut), n) ? n : nDefaut;
    };
    const int nType = nLit(ATTRIBUT_TYPECADRE, CADRE_AUCUN);
    const COLORREF cl1 = clCouleurDe(clLit(ATTRIBUT_COULEUR), SANS_COULEUR),
                   cl2 = clCouleurDe(clLit(ATTRIBUT_COULEUR2), SANS_COULEUR);
    // If the background cannot be read, st.clFond keeps its initial value.
    if (CAny clFond; bLitFond(cl, nPartie, clFond)) st.clFond = clCouleurDe(clFond, ILLISIBLE);

    const stTRAITSCADRE stTraits = stGetTraits(nType);
    const auto clCote = [&](stTRAITSCADRE::eCOULEUR e) {
        return e == stTRAITSCADRE::C1 ? cl1 : e == stTRAITSCADRE::C2 ? cl2 : SANS_COULEUR;
    };
    // Kind 3 gives sides 0 and 2 the first colour and sides 1 and 3 the second. Kind 15 gives a
    // colour to sides 1 and 3, then side 3 loses it.
    for (int i = 0; i < 4; ++i) {
        auto& stCote = st.tabCotes[i];
        stCote.cl = clCote(i % 2 ? stTraits.eSeconde : stTraits.ePremiere);
        if (i == 3 && stTraits.ePremiere == stTRAITSCADRE::AUCUNE) stCote.cl = SANS_COULEUR; // only the lower line
        stCote.nEpaisseur = stTraits.nEpaisseur;
        // A side without colour gets line style 0 even though its thickness is kept, so nTrait is
        // what tells whether a line exists.
        stCote.nTrait = stCote.cl != SANS_COULEUR && stCote.nEpaisseur > 0 ? stTraits.nTrait : 0;
    }
    // The sides cannot carry everything: kinds 2 and 23 yield the same lines, and a kind may use
    // only one of the colours. bEcritCadre parses this text with the same format, so the two must
    // change together.
    st.sTexte = sChaineFormatee(u"fen %d %u %u", nType, cl1, cl2);
    if (nType == CADRE_PROPRE) {
        const CSimpleBuffer clOctets = clOctetsValeur(clLit(ATTRIBUT_CADREPERSO));
        st.tabPropre.assign(clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetTaille());
    }
    if (nType == CADRE_NEUFIMAGES) {
        auto& st9 = st.stStyle9.emplace();
        clLit(ATTRIBUT_IMAGECADRE).nLitChaineW(&st9.sImage);
        st9.nEtats = nLit(ATTRIBUT_NBETATSIMAGE, 1);
        st9.stDecor = stRecordValeur<stDECOR9IMAGE>(clLit(ATTRIBUT_DECOR9IMAGE));
        // The style has one overflow for all sides; it is repeated here, and bEcritCadre takes it
        // back from the first.
        st.tabDebordement.fill(nLit(ATTRIBUT_DEBORDEMENTIMAGE, 0));
    }
    if (std::ranges::count(CADRES_ARRONDIS, nType)) {
        // Radii are stored as reals and cut to whole numbers, so 6.8 becomes 6. One that is not
        // readable leaves its field as it was.
        double d = 0;
        if (clLit(ATTRIBUT_ARRONDILARGEUR).nLitReel(&d) == ANY_OK) st.nArrondiLargeur = static_cast<int>(d);
        if (clLit(ATTRIBUT_ARRONDIHAUTEUR).nLitReel(&d) == ANY_OK) st.nArrondiHauteur = static_cast<int>(d);
    }
}

bool CMutageneFen::bLitCadre(CEBase& cl, int nPartie, CAny& clValeur)
{
    const CEStyleObjBase* pcl = pGetStyleObjet(&cl);
    // Tests that the style knows a frame for this part, since RemplitCadre itself would fill in
    // defaults and report nothing.
    if (!pcl || !pcl->nChercheIdentifiant(dwCle(nPartie, ATTRIBUT_TYPECADRE))) return false;
    stCadreMutation st;
    RemplitCadre(cl, nPartie, st);
    clValeur = clEcritCadreMutation(st);
    return true;
}

bool CMutageneFen::bEcritCadre(CEBase& cl, int nPartie, const CAny& clValeur)
{
    stCadreMutation st;
    if (!pGetStyleObjet(&cl) || !bLitCadreMutation(clValeur, st)) return false;
    const auto it = std::ranges::find_if(st.tabCotes, [](const auto& stCote) { return stCote.cl != SANS_COULEUR; });
    // Without a usable text, the first coloured side supplies both colours.
    COLORREF cl1 = it == st.tabCotes.end() ? SANS_COULEUR : it->cl, cl2 = cl1;
    // Pictures take precedence over lines when the kind has to be derived.
    int nType = st.stStyle9 ? int{CADRE_NEUFIMAGES} : nTypeDesTraits(st);
    // Only the fields that match are overwritten. "fen 15" changes the kind alone, and a text that
    // does not begin with fen leaves all three derived values.
    swscanf(st.sTexte, u"fen %d %u %u", &nType, &cl1, &cl2); // the editor's own kind and colours, where it gave them
    const auto clCouleur = [](COLORREF clRef) {
        CAny clAny;
        clAny.AffecteEntierNonSigne(clRef);
        return clAny;
    };
    const auto clReel = [](double d) {
        CAny clAny;
        clAny.AffecteReel(d);
        return clAny;
    };
    // The kind decides whether the part has a frame that can be written, so its failure ends the
    // call. The later writes are not checked: a style may lack some of those attributes.
    if (!bEcritStyle(cl, nPartie, ATTRIBUT_TYPECADRE, CAny(nType))) return false;
    bEcritStyle(cl, nPartie, ATTRIBUT_COULEUR, clCouleur(cl1));
    bEcritStyle(cl, nPartie, ATTRIBUT_COULEUR2, clCouleur(cl2));
    if (std::ranges::count(CADRES_ARRONDIS, nType)) {
        bEcritStyle(cl, nPartie, ATTRIBUT_ARRONDILARGEUR, clReel(st.nArrondiLargeur));
        bEcritStyle(cl, nPartie, ATTRIBUT_ARRONDIHAUTEUR, clReel(st.nArrondiHauteur));
    }
    if (st.stStyle9) {
        bEcritStyle(cl, nPartie, ATTRIBUT_IMAGECADRE, CAny(st.stStyle9->sImage));
        bEcritStyle(cl, nPartie, ATTRIBUT_NBETATSIMAGE, CAny(st.stStyle9->nEtats));
        bEcritStyle(cl, nPartie, ATTRIBUT_DECOR9IMAGE, clValeurRecord(st.stStyle9->stDecor));
        bEcritStyle(cl, nPartie, ATTRIBUT_DEBORDEMENTIMAGE, CAny(st.tabDebordement[0]));
    }
    // Without bytes of its own, the record leaves the stored custom frame as it is.
    if (!st.tabPropre.empty())
        bEcritStyle(cl, nPartie, ATTRIBUT_CADREPERSO, clValeurOctets(st.tabPropre.data(), st.tabPropre.size()));
    return true;
}

// ---- Other looks that the engine has as records ---------------------------------------------------------------------

bool CMutageneFen::bLitPositionLibelle(const CEBase& cl, int nPartie, CAny& clValeur)
{
    constexpr int SANS_LIBELLE = -1, A_GAUCHE = 4;
    enum
    {
        // The values 0 to 4 are written into the record as they stand, so their order is part of
        // the format.
        MODE_COTE,
        MODE_DESSUS,
        MODE_AUTRE,
        MODE_AUCUN,
        MODE_CONSEIL
    };
    CAny clPosition, clH, clV, clConseil;
    int nPosition = 0, nV = 0, nConseil = 0;
    // All three attributes must be readable for the part to count as having a caption position,
    // although the horizontal alignment's value is not used afterwards.
    if (!bLitStyle(cl, nPartie, ATTRIBUT_POSITIONLIBELLE, clPosition) ||
        !bLitStyle(cl, nPartie, ATTRIBUT_ALIGNEMENTH, clH) || !bLitStyle(cl, nPartie, ATTRIBUT_ALIGNEMENTV, clV))
        return false;
    bLitNombre(clPosition, nPosition);
    bLitNombre(clV, nV);
    // Tested from the most special case down: -1 gives MODE_AUCUN, any position other than 4 gives
    // MODE_AUTRE, and only at 4 does the vertical alignment choose. Position 4 with alignment 1
    // yields MODE_DESSUS, with 0 MODE_COTE.
    int nMode = nPosition == SANS_LIBELLE ? MODE_AUCUN
                : nPosition != A_GAUCHE   ? MODE_AUTRE
                : nV == 1                 ? MODE_DESSUS
                                          : MODE_COTE;
    // The hint mode refines MODE_COTE alone; a caption above or elsewhere keeps its mode even if
    // the attribute is set.
    if (nMode == MODE_COTE && bLitStyle(cl, nPartie, ATTRIBUT_LIBELLEENCONSEIL, clConseil) &&
        bLitNombre(clConseil, nConseil) && nConseil)
        nMode = MODE_CONSEIL;
    clValeur = clRecord<1>(2, {nMode});
    return true;
}

// The pictures of buttons inside other controls, with the number of their states.
bool CMutageneFen::bLitAttributImage(const CEBase& cl, int nPartie, int nAttribut, CAny& clValeur)
{
    const int nType = cl.nGetTypeElement();
    // Tokens have one picture, so any image attribute asked of them reads ATTRIBUT_IMAGEFERMER.
    const bool bJetons = nType == TYPE_SAISIE && nPartie == PARTIE_JETONS;
    const bool bBoutons = nType == TYPE_SPIN &&
                          (nPartie == PARTIE_SUIVANTPRECEDENT || nPartie == PARTIE_NOUVEAUFERMER) &&
                          nAttribut != ATTRIBUT_IMAGE;
    CXYString sImage;
    int nEtats = 1;
    if (bJetons || bBoutons) {
        CAny clImage, clEtats;
        if (bLitStyle(cl, nPartie, bJetons ? int{ATTRIBUT_IMAGEFERMER} : nAttribut, clImage))
            clImage.nLitChaineW(&sImage);
        // The new and close buttons count their states in a separate attribute. If it cannot be
        // read, one state is assumed.
        if (bLitStyle(cl, nPartie, nPartie == PARTIE_NOUVEAUFERMER ? ATTRIBUT_NBETATS2 : ATTRIBUT_NBETATS, clEtats))
            bLitNombre(clEtats, nEtats);
    } else if (nType == TYPE_SAISIE || nType == TYPE_SPIN) {
        // The other parts of these two types are refused before clValeur is touched.
        return false;
    }
    // Other element types arrive here with an empty picture. They still receive a record, but the
    // result is false, so the return value has to be checked before the record is used.
    clValeur = clRecord<2>(2, {nEtats, 0}, &sImage);
    return !sImage.bEstVide();
}

bool CMutageneFen::bLitOptionsDegrade(const CEBase& cl, int nPartie, CAny& clValeur)
{
    // Index of the sixth number, which must be positive for the gradient to count as present.
    constexpr int SIXIEME = 5;
    CAny clDegrade;
    if (!bLitStyle(cl, nPartie, ATTRIBUT_DEGRADE, clDegrade)) return false;
    const auto tab = stRecordValeur<std::array<int, 9>>(clDegrade);
    // The nine numbers are handed over even when the result is false.
    clValeur.FixeBuffer(&tab, sizeof tab);
    return tab[SIXIEME] > 0;
}

// ---- What the system's theme draws ----------------------------------------------------------------------------------

bool CMutageneFen::bThemeActifPourElement(IMutConteneur* pclConteneur, CEBase* pcl, int nAttribut)
{
    // Attribute 7 depends only on the container's theme; the element's style is not consulted for
    // it.
    constexpr int TOUJOURS = 7, TEXTE = 5;
    if (!pclConteneur || !pcl || !clConteneurFen(*pclConteneur).bThemeXP()) return false;
    if (nAttribut == TOUJOURS) return true;
    // Called for its effect: when the element differs from the cached one, it clears
    // m_bThemeStyle. Without it, the test below could reuse the answer of the previous element.
    pGetStyleObjet(pcl);
    if (!m_bThemeStyle) {
        CAny clTheme;
        int nTheme = 0;
        // A missing or unreadable setting is stored as false, so it is not looked up again while
        // this element stays cached.
        m_bThemeStyle =
            bLitStyle(*pcl, PARTIE_DIVERS, ATTRIBUT_THEME, clTheme) && bLitNombre(clTheme, nTheme) && nTheme;
    }
    const bool bBouton = pcl->nGetTypeElement() == TYPE_BOUTON;
    // A background picture of its own takes a button out of the theme, whatever its style says.
    if (!*m_bThemeStyle || (bBouton && !pcl->sLitProp(PROP_IMAGEFOND).bEstVide())) return false;
    // A themed button qualifies for all attributes, other elements only for attribute 5.
    return bBouton || nAttribut == TEXTE;
}

bool CMutageneFen::bThemeActifEtDessine(IMutConteneur* pclConteneur, CEBase* pcl, int nAttribut)
{
    constexpr int TOUJOURS = 7, PREMIER_CADRE = 21, DERNIER_CADRE = 32;
    // The masked number is used for the frame ranges only; attribute 7 is compared, and the
    // attribute passed on, with all bits.
    const int n = nAttribut & 0xFFF;
    // Narrows the theme's answer to attribute 7 and frames. A themed button passes for 21 to 32,
    // both included, but not for 5, which bThemeActifPourElement alone would accept.
    return bThemeActifPourElement(pclConteneur, pcl, nAttribut) &&
           (nAttribut == TOUJOURS || (n >= PREMIER_CADRE && n <= DERNIER_CADRE) || n == ATTRIBUT_CADREPERSO);
}
