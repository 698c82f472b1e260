/*
 * Reduces what a control shows to a map of coded values and scores how far two such maps lie
 * apart. The constructor creates the visual parts, has a CCollecteur read each of them from the
 * live object, and files the values by part and code. nCompare then adds up weights for the keys
 * that differ or that one side lacks. stGetEtatAvecStyle joins these looks to an element's state,
 * whose own values go in as further entries of part 0.
 */
#include "elements/looks/style_state.h"

#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"

namespace {
// A code is half of a map key: two values of one part that shared a code would replace each other.
enum eCODE
{
    NOMPOLICE = 1,
    HAUTEURPOLICE,
    // GRAISSE to BARRE, 3 to 6, must stay next to each other, as nPoidsDifference tests them as
    // one range.
    GRAISSE,
    SOULIGNE,
    ITALIQUE,
    BARRE,
    ORIENTATION,
    OMBRE,
    TYPECADRE,
    ARRONDIHAUTEUR = 11,
    ARRONDILARGEUR,
    COULEUR,
    SECONDECOULEUR,
    TROISIEMECOULEUR,
    VALEUR,
    VALEURHORIZONTALE,
    VALEURVERTICALE,
    VALEURSECONDE1,
    VALEURSECONDE2,
    DEGRADE1 = 56,
    DEGRADE2,
    DEGRADEANGLE,
    ETAPE1,
    POSITIONETAPE1,
    ETAPE2,
    POSITIONETAPE2,
    ATTRIBUTPOLICE,
    // Further values count up from here, so a new code for a part belongs below it.
    SUPPLEMENTAIRE = 79
};

// A control that differs in weight and in colour scores 10 + 1 = 11.
int nPoidsDifference(int nCode) { return nCode >= GRAISSE && nCode <= BARRE ? 10 : 1; }

// Lists the values of one visual part.
class CCollecteur
{
public:
    CCollecteur(CStyleElement& clPartie, IApparence& clLooks) : m_clPartie(clPartie), m_clLooks(clLooks)
    {
        AjoutePolice();
        // A gradient takes the place of the plain colour, which is only read when bAjouteDegrade
        // answers false.
        if (COLORREF cl; !bAjouteDegrade() && clPartie.bLitPremiereCouleur(clLooks, cl)) Ajoute(COULEUR, cl);
        AjouteCadre();
        AjouteValeur();
    }

    std::vector<STInfoStyle> m_tabValeurs;

private:
    void Ajoute(int nCode, long long nValeur) { m_tabValeurs.push_back({nCode, CAny(static_cast<int>(nValeur))}); }

    void AjoutePolice()
    {
        // The shadow and the font attribute are listed even when the font itself can't be read.
        if (int n; m_clPartie.bLitOmbre(m_clLooks, n)) Ajoute(OMBRE, n);
        if (int n; m_clPartie.bLitAttributPolice(m_clLooks, n)) Ajoute(ATTRIBUTPOLICE, n);
        LOGFONTW st{};
        if (!m_clPartie.bLitPolice(m_clLooks, st)) return;
        m_tabValeurs.push_back({NOMPOLICE, CAny(st.lfFaceName)});
        Ajoute(HAUTEURPOLICE, st.lfHeight);
        Ajoute(ORIENTATION, st.lfOrientation);
        Ajoute(GRAISSE, st.lfWeight);
        // The flags become 0 or 1, so two different non-zero bytes don't count as a difference.
        Ajoute(ITALIQUE, st.lfItalic != 0);
        Ajoute(SOULIGNE, st.lfUnderline != 0);
        Ajoute(BARRE, st.lfStrikeOut != 0);
    }

    bool bAjouteDegrade()
    {
        stVALEURDEGRADEE st;
        if (!(m_clPartie.dwGetOptions() & ELTSTYLE_DEGRADE) || !m_clPartie.bLitDegradeCouleur(m_clLooks, st) ||
            !st.bPresent)
            return false;
        Ajoute(DEGRADE1, st.cl1);
        Ajoute(DEGRADE2, st.cl2);
        Ajoute(DEGRADEANGLE, st.nAngle);
        // A genre up to 2 stops at two colours and an angle, 3 adds the first step, and anything
        // above adds the second too.
        if (st.nGenre <= 2) return true;
        Ajoute(ETAPE1, st.clEtape1);
        Ajoute(POSITIONETAPE1, st.nPositionEtape1);
        if (st.nGenre <= 3) return true;
        Ajoute(ETAPE2, st.clEtape2);
        Ajoute(POSITIONETAPE2, st.nPositionEtape2);
        return true;
    }

    void AjouteCadre()
    {
        constexpr int CADRE_ARRONDI = 23, PREMIER_ROND = 27, DERNIER_ROND = 29;
        if (COLORREF cl1, cl2; m_clPartie.bLitSecondeCouleur(m_clLooks, cl1, cl2)) {
            Ajoute(SECONDECOULEUR, cl1);
            Ajoute(TROISIEMECOULEUR, cl2);
        }
        int nType = 0;
        if (!m_clPartie.bLitTypeCadre(m_clLooks, nType)) return;
        Ajoute(TYPECADRE, nType);
        // Corner sizes are listed for types 23 and 27 to 29 alone; for other frames they can't
        // make two controls differ.
        const bool bRond = nType == CADRE_ARRONDI || (nType >= PREMIER_ROND && nType <= DERNIER_ROND);
        if (double dHauteur, dLargeur; bRond && m_clPartie.bLitArrondi(m_clLooks, dHauteur, dLargeur)) {
            // Stored as reals, because Ajoute would cut off the fraction.
            m_tabValeurs.push_back({ARRONDIHAUTEUR, {}});
            m_tabValeurs.back().clValeur.AffecteReel(dHauteur);
            m_tabValeurs.push_back({ARRONDILARGEUR, {}});
            m_tabValeurs.back().clValeur.AffecteReel(dLargeur);
        }
    }

    void AjouteValeur()
    {
        if (stENTREEVALEUR st; m_clPartie.bLitValeur(m_clLooks, st)) {
            Ajoute(VALEUR, st.nCode);
            Ajoute(VALEURHORIZONTALE, st.nHorizontal);
            Ajoute(VALEURVERTICALE, st.nVertical);
            if (st.bSecond) Ajoute(VALEURSECONDE1, st.nSecond1);
            if (st.bSecond) Ajoute(VALEURSECONDE2, st.nSecond2);
        }
        if (!(m_clPartie.dwGetOptions() & ELTSTYLE_VOLET)) return;
        // AjouteValeurs isn't given the looks, so the part has to read its state from them first.
        m_clPartie.LitEtatSource(m_clLooks, false);
        m_clPartie.AjouteValeurs(m_tabValeurs);
    }

    CStyleElement& m_clPartie;
    IApparence& m_clLooks;
};
} // namespace

CEtatStyleChamp::CEtatStyleChamp(const CEBase& clChamp)
{
    IApparence* pclLooks = clChamp.pGetObjetChamp();
    // Without a live object the map stays empty.
    if (!pclLooks) return;
    int nPartie = 0;
    for (const auto& clPartie : tabCreePartiesStyle(clChamp)) {
        // The loop's range is a member of a temporary, which lives on until the loop ends.
        for (STInfoStyle& st : CCollecteur(*clPartie, *pclLooks).m_tabValeurs)
            m_tabValeurs[{nPartie, st.nCode}] = std::move(st.clValeur);
        // Counts a part without values too, so that later parts keep the same index in both
        // controls compared.
        ++nPartie;
    }
}

void CEtatStyleChamp::AjouteValeur(int nNumero, const CAny& clValeur)
{
    // Number 2, for instance, goes under part 0 and code 81.
    m_tabValeurs[{0, SUPPLEMENTAIRE + nNumero}] = clValeur;
}

bool CEtatStyleChamp::bGetValeurSupplementaire(CAny& clValeur) const
{
    const auto it = m_tabValeurs.find({0, SUPPLEMENTAIRE});
    if (it != m_tabValeurs.end()) clValeur = it->second;
    return it != m_tabValeurs.end();
}

int CEtatStyleChamp::nCompare(const CEtatStyleChamp& clAutre) const
{
    int nTotal = 0;
    for (const auto& [stCle, clValeur] : m_tabValeurs)
        if (const auto it = clAutre.m_tabValeurs.find(stCle);
            it == clAutre.m_tabValeurs.end() || !clValeur.bEgal(it->second))
            nTotal += nPoidsDifference(stCle.second);
    // The first pass has already scored keys that both sides hold, so this one only looks for
    // those missing here; a differing value thus counts once.
    for (const auto& [stCle, clValeur] : clAutre.m_tabValeurs)
        if (!m_tabValeurs.contains(stCle)) nTotal += nPoidsDifference(stCle.second);
    return nTotal;
}

stEtatElement stGetEtatAvecStyle(const CEBase& clElement, const CEBase& clLooks)
{
    stEtatElement stEtat;
    clElement.RemplitEtatElement(stEtat);
    // The state comes from clElement and the looks from clLooks, which may be another element.
    auto pclStyle = std::make_shared<CEtatStyleChamp>(clLooks);
    for (int i = 0; i < std::ssize(stEtat.tabValeurs); ++i) pclStyle->AjouteValeur(i, stEtat.tabValeurs[i]);
    stEtat.pclStyle = std::move(pclStyle);
    return stEtat;
}

std::vector<CTReference<CStyleElement>> tabCreePartiesStyle(const CEBase& clElement)
{
    std::vector<CTReference<CStyleElement>> tabParties;
    // The number of parts so far is the next index, and the first null ends the list: a null in
    // the middle would hide the parts behind it.
    while (CStyleElement* pcl = const_cast<CEBase&>(clElement).pCreeElementStyle(static_cast<int>(tabParties.size())))
        tabParties.emplace_back(pcl);
    return tabParties;
}
