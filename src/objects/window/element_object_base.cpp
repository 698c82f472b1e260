/*
 * Looks after the names, the owned elements and the overlap levels of an object with an element
 * tree. Name functions share two steps: pChoisitDepart turns the mode bits into a starting
 * element, and pChercheNom searches from there. CalculeNomUnique builds on them through the
 * virtual bNomPris and bNomAccepte, and may skip numbers that a derived class remembers. Levels
 * are worked out container by container: the children are laid in tree order on a grid of squares,
 * which limits the comparisons to elements that share a square.
 */
#include "objects/window/element_object_base.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"

#include <algorithm>
#include <cmath>

// ---- Life ----------------------------------------------------------------------------------------------------

CObjetKXElt::CObjetKXElt(CManipObjetKX* pclManip, IProjetHote* pclProjet) : CObjetKX(pclManip, pclProjet) {}
// Defined here, where element.h gives the full type: the header only declares CElementSelection,
// and the array deletes what it holds.
CObjetKXElt::~CObjetKXElt() = default;

void CObjetKXElt::InsereElement(CElementSelection* pclElement, int nIndice)
{
    // An index out of range appends. With 3 elements, -1 and 7 both become 3.
    const int nNb = m_tabElements.nGetNb();
    m_tabElements.Insere(pclElement, nIndice < 0 || nIndice > nNb ? nNb : nIndice);
}

void CObjetKXElt::RetireElement(CElementSelection* pclElement)
{
    m_tabElements.nSupprime(m_tabElements.nCherche(pclElement));
}

// ---- Host ----------------------------------------------------------------------------------------------------

bool CObjetKXElt::bDeclareExplorateur(ICollecteurDeclaration* pclCollecteur)
{
    Declare(pclCollecteur, 0, true);
    return true;
}

bool CObjetKXElt::bEstSelectionne()
{
    IEdEditeurObjet* pclEditeur = pGetEditeurType();
    IEdDocTemplateObjet* pclDocuments = pclEditeur ? pclEditeur->pGetDocTemplateObjet() : nullptr;
    // pGetEditeurType gives null in this class, so the answer is false until a derived class names
    // its editor.
    return pclDocuments && pclDocuments->pChercheDocumentParObjet(this);
}

bool CObjetKXElt::bEnregistre(int nMode) { return bEcritFichier(nullptr, nullptr, nullptr, nMode); }

ICodeObjet* CObjetKXElt::pOuvreObjetCode(IServiceCodeHote* pclService)
{
    // The code object is made ready first, and handed out only if there is a code record. Ouvre
    // comes here with a null service.
    AssureObjetCode(pclService);
    return bAEnregistrementCode() ? pGetObjetCode() : nullptr;
}

// ---- Names ---------------------------------------------------------------------------------------------------

namespace {
CElementSelection* pChoisitDepart(CElementSelection* pclElement, int nMode)
{
    // This bit wins over NOM_DEPUIS_RACINE when both are set. With neither, the search starts at
    // the element itself, which must not be null.
    if (nMode & NOM_DEPUIS_MARQUE) return pPremierAncetreMarque(pclElement);
    while (nMode & NOM_DEPUIS_RACINE && pclElement->pGetParent()) pclElement = pclElement->pGetParent();
    return pclElement;
}

CElementSelection* pChercheNom(CElementSelection* pclDepart, const char16_t* pszNom, int nMode)
{
    // A start moved up to an ancestor makes the search recursive, whatever NOM_ENFANTS_DIRECTS
    // says: mode 2 looks at the children only, mode 10 (2 + 8) at the whole tree.
    const bool bRecursif = nMode & (NOM_DEPUIS_MARQUE | NOM_DEPUIS_RACINE) || !(nMode & NOM_ENFANTS_DIRECTS);
    return pclDepart->pChercheElementParNom(pszNom, bRecursif, nMode & NOM_RECHERCHE, !(nMode & NOM_SANS_OPTION));
}
} // namespace

CElementSelection* pPremierAncetreMarque(CElementSelection* pclElement)
{
    return pclElement ? pclElement->pElementRacine() : nullptr;
}

CElementSelection* pChercheParChemin(CElementSelection* pclDepart, const char16_t* pszChemin, int nOptions)
{
    CXYString sSuite(pszChemin);
    while (pclDepart) {
        // Moves the start only for the first part of the path, as the bits for it are dropped
        // below. A part that isn't found makes pclDepart null and ends the loop.
        pclDepart = pChoisitDepart(pclDepart, nOptions);
        const int nPoint = sSuite.nCherche(u".");
        pclDepart = pChercheNom(pclDepart, nPoint < 0 ? sSuite : sSuite.Gauche(nPoint), nOptions);
        if (nPoint < 0) return pclDepart;
        sSuite = sSuite.Milieu(nPoint + 1);
        // The next part is looked for below the element just found, not from the top again. For
        // "A.B" with options 10, A may be anywhere in the tree, but B must be a direct child of A.
        nOptions &= NOM_RECHERCHE | NOM_ENFANTS_DIRECTS;
    }
    return nullptr;
}

bool CObjetKXElt::bNomAccepte(CElementSelection* pclElement, const CXYString& sNom)
{
    // Compares with the name of the start itself, which the search below it may not cover. Case
    // and accents don't count: under a start named "Été", "ete" is refused.
    return nCompareChaine(pclElement->sGetNom(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) != 0;
}

bool CObjetKXElt::bAppliqueNomElement(CElementSelection* pclElement, const CXYString& sNom, int nMode)
{
    // The search for a taken name never starts at the top here: it starts at the marked ancestor
    // or at the element itself.
    nMode &= ~NOM_DEPUIS_RACINE;
    CElementSelection* pclDepart = pChoisitDepart(pclElement, nMode);
    return !bNomAccepte(pclDepart, sNom) || bNomPris(pclDepart, sNom, nMode);
}

// Both the check of a given name and the making of a new one come through here, so an override
// changes them together.
bool CObjetKXElt::bNomPris(CElementSelection* pclDepart, const CXYString& sNom, int nMode)
{
    return pChercheNom(pclDepart, sNom, nMode) != nullptr;
}

namespace {
// Adds the number with zeros before it, up to so many digits.
void AjouteNombre(std::u16string& sTexte, std::uintptr_t nNombre, std::size_t nChiffres)
{
    const std::string sNombre = std::to_string(nNombre);
    // The minimum keeps the unsigned subtraction from wrapping. With 3 digits, 7 gives "007", and
    // 1000 gets no zeros.
    sTexte.append(nChiffres - std::min(nChiffres, sNombre.size()), u'0');
    for (const char c : sNombre) sTexte += static_cast<char16_t>(c);
}
} // namespace

void CObjetKXElt::CalculeNomUnique(CElementSelection* pclElement, CXYString& sNom, int nMode)
{
    CElementSelection* pclDepart = pChoisitDepart(pclElement, nMode);
    const auto bLibre = [&](const CXYString& s) { return !bNomPris(pclDepart, s, nMode) && bNomAccepte(pclDepart, s); };
    int nNumero = 0;
    const int nDebut = nExtraitNumeroFinal(sNom, &nNumero);
    // Where the number starts, or the end of the name without one. "Champ09" gives base "Champ",
    // number 9 and width 2; "Champ9" gives width 0.
    const int nBase = nDebut < 0 ? sNom.nGetLongueur() : nDebut;
    // A view into sNom, not a copy: sNom must stay as it is until the loop below is done.
    const std::u16string_view sBase(sNom.sGetChaine(), nBase);
    // Without a zero in front, the numbers to come are never shorter.
    const std::size_t nChiffres = sNom.sGetChaine()[nBase] == u'0' ? sNom.nGetLongueur() - nBase : 0;
    // Names of one series are looked for in the same place, in the same way.
    std::u16string sCle(sBase);
    // The spaces keep the start's address, the mode and the width from running together in the
    // key.
    for (const std::uintptr_t n : {reinterpret_cast<std::uintptr_t>(pclDepart), std::uintptr_t(nMode), nChiffres})
        AjouteNombre(sCle += u' ', n, 0);
    const CXYString sSerie = sCle.c_str();
    // Asking from the number before tells whether this one is already known as taken; the search
    // of the tree is then spared.
    const bool bPris = nMode & NOM_TOUJOURS_NOUVEAU || nSauteNumeros(sSerie, nNumero - 1) >= nNumero;
    if (!bPris && bLibre(sNom)) return;
    const int nDepuis = nNumero;
    // Numbers known as taken are jumped over: if 9 leads to 12, the first one tried is 13.
    nNumero = nSauteNumeros(sSerie, nDepuis);
    CXYString sEssai;
    do {
        // "Champ09" is followed by "Champ10", and "Champ099" by "Champ100". The buffer of the key
        // is used again for the names.
        AjouteNombre(sCle = sBase, ++nNumero, nChiffres);
        sEssai = sCle.c_str();
    } while (!bLibre(sEssai));
    // The number just found is left out: it is free until the caller gives the name to an element.
    NoteNumeros(sSerie, nDepuis, nNumero - 1);
    sNom = sEssai;
}

// ---- Overlap levels ------------------------------------------------------------------------------------------

namespace {
// The elements placed so far, by the squares that they touch: each is compared with its neighbours only.
class CNiveauxPoses
{
public:
    // The side is the square root of the count, so there is about one square per element: 10
    // elements give 3 by 3. At least one square is made, even for none.
    CNiveauxPoses(const RECT& rcTout, int nNombre)
        : m_rcTout(rcTout), m_nCote(std::max(1, static_cast<int>(std::sqrt(nNombre)))), m_tabCases(m_nCote * m_nCote)
    {
    }

    // The level above the highest rectangle that this one covers; 0 when it covers none.
    int nPose(const RECT& rc)
    {
        // An empty rectangle covers nothing and isn't recorded. This also protects the division in
        // stGetCases: a rectangle with a width and a height lies in a whole that has them too.
        if (rc.left >= rc.right || rc.top >= rc.bottom) return 0;
        int nNiveau = 0;
        PourChaqueCase(rc, [&](stCASE& st, bool) {
            // What fills the square is under every pixel of it, so no rectangles need comparing.
            nNiveau = std::max(nNiveau, st.nPlein);
            for (const stPOSE& stPose : st.tabPoses)
                if (stPose.nDessus > nNiveau && bTouche(stPose.rc, rc)) nNiveau = stPose.nDessus;
        });
        // A second pass, because the level is final only once all squares were looked at. If A is
        // placed first and B overlaps it, A gets 0 and B gets 1; a C over B gets 2.
        PourChaqueCase(rc, [&](stCASE& st, bool bPleine) {
            // Overwriting is enough: nNiveau is at least the old nPlein after the first pass, so
            // the value never falls.
            if (bPleine)
                st.nPlein = nNiveau + 1;
            else
                st.tabPoses.push_back({rc, nNiveau + 1});
        });
        return nNiveau;
    }

private:
    struct stPOSE
    {
        RECT rc;
        int nDessus; // the level of what covers it
    };
    struct stCASE
    {
        int nPlein = 0; // of the elements that fill the square
        std::vector<stPOSE> tabPoses;
    };

    static bool bTouche(const RECT& a, const RECT& b)
    {
        // Right and bottom are exclusive: a rectangle that ends at 10 doesn't touch one that
        // starts at 10.
        return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
    }

    // The squares that a stretch touches, counted from its first to its last pixel; all but the outer two are filled.
    struct stCASES
    {
        int nPremiere, nDerniere;
        bool bRemplit(int n) const { return n > nPremiere && n < nDerniere; }
    };
    stCASES stGetCases(LONG nDebut, LONG nFin, LONG nDebutTout, LONG nFinTout) const
    {
        const auto nCase = [&](LONG n) {
            // 64 bits, since the product can exceed a LONG. From 0 to 100 with side 3, a stretch
            // from 20 to 70 has its first pixel in square 0 and its last, 69, in square 2; square
            // 1 is filled.
            return static_cast<int>((LONGLONG{n} - nDebutTout) * m_nCote / (LONGLONG{nFinTout} - nDebutTout));
        };
        // The last pixel is nFin - 1. At the far edge of the whole, nFin itself would give
        // m_nCote, one past the last square. Rectangles must lie within m_rcTout for the same
        // reason.
        return {nCase(nDebut), nCase(nFin - 1)};
    }

    template <class F>
    void PourChaqueCase(const RECT& rc, F fCase)
    {
        const stCASES stX = stGetCases(rc.left, rc.right, m_rcTout.left, m_rcTout.right);
        const stCASES stY = stGetCases(rc.top, rc.bottom, m_rcTout.top, m_rcTout.bottom);
        for (int y = stY.nPremiere; y <= stY.nDerniere; ++y)
            for (int x = stX.nPremiere; x <= stX.nDerniere; ++x)
                fCase(m_tabCases[y * m_nCote + x], stX.bRemplit(x) && stY.bRemplit(y));
    }

    RECT m_rcTout;
    // Must stay declared before m_tabCases, whose size is computed from it.
    int m_nCote;
    std::vector<stCASE> m_tabCases;
};
} // namespace

void CalculeNiveauxElement(CElementSelection* pclConteneur)
{
    std::vector<CElementSelection*> tabEnfants;
    RECT rcTout{};
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = pclConteneur->pEnfantSuivant(stPosition)) {
        // Internal children take no part: they get no level, raise nobody else's, and aren't
        // entered.
        if (pclEnfant->bTesteEtat(ETAT_INTERNE)) continue;
        tabEnfants.push_back(pclEnfant);
        const RECT rc = pclEnfant->GetRect();
        // The first child replaces the zero rectangle, which would otherwise stretch the whole to
        // the origin.
        if (tabEnfants.size() == 1) rcTout = rc;
        rcTout = {std::min(rcTout.left, rc.left), std::min(rcTout.top, rc.top), std::max(rcTout.right, rc.right),
                  std::max(rcTout.bottom, rc.bottom)};
    }
    CNiveauxPoses clPoses(rcTout, static_cast<int>(tabEnfants.size()));
    // In the order of the tree, as a later element stands above an earlier one. Each container
    // starts a grid of its own, so levels compare siblings only.
    for (CElementSelection* pclEnfant : tabEnfants) {
        pclEnfant->FixeValeurAuxiliaire(clPoses.nPose(pclEnfant->GetRect()));
        if (pclEnfant->bEstConteneur()) CalculeNiveauxElement(pclEnfant);
    }
}

void CObjetKXElt::CalculeNiveaux()
{
    if (CEBase* pclRacine = pGetElementPrincipal()) CalculeNiveauxElement(pclRacine);
}
