#include "dialogs/arrange/margins_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_modifier.h"
#include "platform/live/interface/property_ids.h"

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
    int nTaille, nBorne; // the size that it can't go beyond, and the side where it lies
} s_tabLimites[] = {{PROP_LARGEURMIN, u"LARGEURMIN_", PROP_LARGEURINITIALE, PROP_BORNEMAX},
                    {PROP_HAUTEURMIN, u"HAUTEURMIN_", PROP_HAUTEURINITIALE, PROP_BORNEMAX},
                    {PROP_LARGEURMAX, u"LARGEURMAX_", PROP_LARGEURINITIALE, PROP_BORNEMIN},
                    {PROP_HAUTEURMAX, u"HAUTEURMAX_", PROP_HAUTEURINITIALE, PROP_BORNEMIN}};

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
        CAny clTaille;
        m_clModifieur.bLitValeurPropriete(s_tabLimites[i].nTaille, TYPE_FENETRE, clTaille);
        m_tabTailles[i] = clTaille.nVersEntier();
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
        if (m_tabTailles[i] > 0) EcritPropChamp(s_tabLimites[i].pszChamp, s_tabLimites[i].nBorne, m_tabTailles[i]);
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
