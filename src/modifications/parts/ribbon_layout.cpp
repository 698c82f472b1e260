#include "modifications/parts/ribbon_layout.h"

#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/looks/style_values.h"
#include "modifications/common/selected_elements.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"

#include <algorithm>

namespace {
constexpr int MARGE_HAUT = 3, MARGE_GAUCHE = 5, ECART_LIGNES = 3, ECART_COLONNES = 5, PAR_COLONNE = 3;

void FixeStyle(CEBase& clBouton, DWORD dwAttribut, int nValeur)
{
    CAny clAvant;
    if (bLitProprieteStyleChamp(clBouton, dwAttribut, clAvant) && clAvant.nVersEntier() == nValeur) return;
    bEcritProprieteStyleChamp(clBouton, dwAttribut, CAny(nValeur));
    pAjouteStyleSurchargeElem(clBouton, dwAttribut, clAvant);
}

// A large button has its caption under its picture, a small one beside it; in each of its states.
void FormateBouton(CEBase& clBouton, bool bPetit)
{
    constexpr DWORD LIBELLE_AFFICHE = 0x3072, IMAGE_JUXTAPOSEE = 0x304B, ETATS[] = {0x1000, 0x22000, 0x23000, 0x48000};
    constexpr DWORD TEXTE_H = 0x2C, TEXTE_V = 0x2D, IMAGE_H = 0x2E, IMAGE_V = 0x2F;
    const CGardeElement clGarde(&clBouton);
    AppliqueGabaritDefaut(clBouton);
    FixeStyle(clBouton, LIBELLE_AFFICHE, 1);
    FixeStyle(clBouton, IMAGE_JUXTAPOSEE, bPetit);
    for (const DWORD dwEtat : ETATS) {
        FixeStyle(clBouton, dwEtat | TEXTE_H, CADRAGE_CENTRE);
        FixeStyle(clBouton, dwEtat | TEXTE_V, bPetit ? CADRAGE_CENTRE : CADRAGE_BAS);
        if (!bPetit) continue;
        FixeStyle(clBouton, dwEtat | IMAGE_H, CADRAGE_GAUCHE);
        FixeStyle(clBouton, dwEtat | IMAGE_V, CADRAGE_CENTRE);
    }
}

// The controls of a group, of which the first ones are large.
class CRangee
{
public:
    CRangee(CEBase& clGroupe, SIZE taillePetit) : m_clGroupe(clGroupe), m_taillePetit(taillePetit)
    {
        for (int i = 0; CEBase* pcl = clGroupe.pGetEnfantBase(i); ++i)
            if (pcl->nGetTypeElement() == TYPE_FENETREINTERNE)
                pcl->Deplace({clGroupe.GetPosition().x, clGroupe.GetPosition().y + MARGE_HAUT});
            else
                m_tabChamps.push_back(pcl);
        Place(std::ssize(m_tabChamps));
    }

    // How many would stay large after the next reduction; -1 when there is none to make.
    int nGetIndiceReduction() const
    {
        return m_nGrands == 0 || m_tabChamps.size() < 2 ? -1 : std::max(0, m_nGrands - PAR_COLONNE);
    }

    void Place(int nGrands)
    {
        const LONG nPas = m_taillePetit.cy + ECART_LIGNES;
        const POINT pt = m_clGroupe.GetPosition();
        m_nGrands = nGrands;
        for (int i = 0; i < std::ssize(m_tabChamps); ++i) {
            const int nPetit = std::max(0, i - nGrands), nColonne = i - nPetit + nPetit / PAR_COLONNE;
            const LONG x = pt.x + MARGE_GAUCHE + nColonne * (m_taillePetit.cx + ECART_COLONNES);
            const LONG y = pt.y + MARGE_HAUT + nPetit % PAR_COLONNE * nPas;
            const LONG nHauteur = i < nGrands ? PAR_COLONNE * nPas - ECART_LIGNES : m_taillePetit.cy;
            m_tabChamps[i]->ModifieRect({x, y, x + m_taillePetit.cx, y + nHauteur});
        }
    }

    void Formate() const
    {
        for (int i = 0; i < std::ssize(m_tabChamps); ++i)
            if (m_tabChamps[i]->nGetTypeElement() == TYPE_BOUTON) FormateBouton(*m_tabChamps[i], i >= m_nGrands);
    }

private:
    CEBase& m_clGroupe;
    const SIZE m_taillePetit;
    CListeElementsBase m_tabChamps;
    int m_nGrands = 0;
};

// Of the groups that would keep the most large buttons, the last one gives way.
void ReduitVolet(const CEVoletBase& clVolet, SIZE taillePetit)
{
    std::vector<CRangee> tabRangees;
    for (int i = 0; CEBase* pclGroupe = clVolet.pGetFils(i); ++i) tabRangees.emplace_back(*pclGroupe, taillePetit);
    const CEBase* pclDernier = clVolet.pGetFils(clVolet.nGetNbFils() - 1);
    while (pclDernier && pclDernier->GetRect().right >= clVolet.GetRect().right) {
        CRangee& clRangee =
            *std::ranges::max_element(tabRangees.rbegin(), tabRangees.rend(), {}, &CRangee::nGetIndiceReduction);
        if (clRangee.nGetIndiceReduction() < 0) break;
        clRangee.Place(clRangee.nGetIndiceReduction());
    }
    for (const CRangee& clRangee : tabRangees) clRangee.Formate();
}

// The size of a new button in the window's style.
SIZE TailleBouton(CEBase& clParent)
{
    const std::unique_ptr<CEBase> pclModele(CreeEChampSelonType(TYPE_BOUTON, &clParent, nullptr, true));
    AppliqueGabaritDefaut(*pclModele);
    return pclModele->GetTaille();
}

void AjusteHauteur(CEChampRuban& clRuban, SIZE taillePetit)
{
    for (int i = 0; const CEVoletBase* pclVolet = clRuban.pGetVolet(i); ++i) {
        RECT rcGroupe, rc = clRuban.GetRect();
        if (pclVolet->nGetNbFils() == 0 || !pclVolet->pGetFils(0)->bGetRectClient(rcGroupe)) continue;
        const LONG nBesoin = PAR_COLONNE * taillePetit.cy + 2 * (MARGE_HAUT + ECART_LIGNES);
        rc.bottom += std::max<LONG>(0, nBesoin - rcGroupe.nHauteur());
        return clRuban.ModifieRect(rc);
    }
}
} // namespace

void DisposeRuban(CEChampRuban& clRuban)
{
    const SIZE taillePetit = TailleBouton(*clRuban.pGetParentBase());
    AjusteHauteur(clRuban, taillePetit);
    for (int i = 0; const CEVoletBase* pclVolet = clRuban.pGetVolet(i); ++i) ReduitVolet(*pclVolet, taillePetit);
    clRuban.SelectionneVolet(1);
    clRuban.RafraichitVolets();
}
