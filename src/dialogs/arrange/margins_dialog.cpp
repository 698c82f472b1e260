#include "dialogs/arrange/margins_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_modifier.h"

namespace {

constexpr struct
{
    const char16_t* pszChamp;
    LONG RECT::*pnMarge;
} s_tabMarges[] = {
    {u"MGAUCHE", &RECT::left}, {u"MDROITE", &RECT::right}, {u"MHAUT", &RECT::top}, {u"MBAS", &RECT::bottom}};

constexpr struct
{
    int nPropriete;
    const char16_t* pszChamp;
} s_tabLimites[] = {{69, u"LARGEURMIN_"}, {70, u"HAUTEURMIN_"}, {71, u"LARGEURMAX_"}, {72, u"HAUTEURMAX_"}};

} // namespace

void CFZoneCliente::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    for (const auto& st : s_tabMarges) EcritValeurChampEntier(st.pszChamp, m_rcMarges.*st.pnMarge);
}

void CFZoneCliente::Valide()
{
    for (const auto& st : s_tabMarges) m_rcMarges.*st.pnMarge = nLitValeurChamp(st.pszChamp);
    CKXDialogPilot::Valide();
}

void CFTailleMinMax::LitValeurs()
{
    for (std::size_t i = 0; i < m_tabValeurs.size(); ++i) {
        m_tabValeurs[i] = CAny();
        m_clModifieur.bLitValeurPropriete(s_tabLimites[i].nPropriete, TYPE_FENETRE, m_tabValeurs[i]);
    }
}

void CFTailleMinMax::EcritValeurs() const
{
    for (std::size_t i = 0; i < m_tabValeurs.size(); ++i)
        if (!m_tabValeurs[i].bEstVide())
            m_clModifieur.AfficheValeurPropriete(s_tabLimites[i].nPropriete, TYPE_FENETRE, m_tabValeurs[i]);
}

void CFTailleMinMax::nInitDialogue()
{
    for (std::size_t i = 0; i < m_tabValeurs.size(); ++i) {
        ActiveDesactiveChamp(s_tabLimites[i].pszChamp, !m_tabValeurs[i].bEstVide());
        if (!m_tabValeurs[i].bEstVide()) m_clModifieur.AfficheAidePropriete(s_tabLimites[i].nPropriete, TYPE_FENETRE);
    }
    EcritValeurs();
    CKXDialogPilot::nInitDialogue();
}

void CFTailleMinMax::Valide()
{
    bool bModifie = false;
    for (std::size_t i = 0; i < m_tabValeurs.size(); ++i) {
        const CAny clAvant = std::exchange(m_tabValeurs[i], CAny());
        CAny clValeur;
        if (clAvant.bEstVide() ||
            !m_clModifieur.bLitValeurPropriete(s_tabLimites[i].nPropriete, TYPE_FENETRE, clValeur) ||
            bValeursEgales(clValeur, clAvant))
            continue;
        m_tabValeurs[i] = clValeur;
        bModifie = true;
    }
    bModifie ? CKXDialogPilot::Valide() : Annule();
}
