// The description of a dockable panel: where it may be docked, its title bar and its tabs.

#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/looks/style_element_base.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

// The permitted docking positions are kept as bits of one property and shown as one box per bit.
// RemplitPositions spreads the property over the boxes when the tab opens, and OnModifPositions
// gathers the boxes into the property after a change. Other fields follow the title bar and the
// permission to dock as a tab. For the preview, bChangeStyleElement alters the working copy so
// that the part being styled can be seen, and puts it back for other parts.
struct stPOSITION
{
    const char16_t* pszCase;
    int nBit;
};
// Both directions walk this table, so a further position needs no more than a row here and its box
// in the window. Each row must have a bit of its own.
constexpr stPOSITION POSITIONS[] = {{u"INT_POSDOCK_ENHAUT", DOCK_HAUT},        {u"INT_POSDOCK_ENBAS", DOCK_BAS},
                                    {u"INT_POSDOCK_ADROITE", DOCK_DROITE},     {u"INT_POSDOCK_AGAUCHE", DOCK_GAUCHE},
                                    {u"INT_POSDOCK_FLOTTANTE", DOCK_FLOTTANT}, {u"INT_POSDOCK_MULTI", DOCK_ONGLET}};

class CFOngletPanneauDockable final : public CFOngletChamp
{
public:
    explicit CFOngletPanneauDockable(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclIcone(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_ATTICONE), clGetChamps(), pCreeSaisieImage()))
    {
        constexpr unsigned GENRE_ICONE = 1;
        // The options are set when there are any; without them the field keeps its own behaviour.
        if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclIcone)) {
            pclOptions->RemplaceParValeurUnique(GENRE_ICONE);
            pclOptions->m_szTaille = TAILLE_ICONE;
            pclOptions->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_ATTIMAGEETAT));
        }
    }

private:
    static constexpr SIZE TAILLE_ICONE{16, 16};

    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"OnIntDockage2Prop", &CFOngletPanneauDockable::OnModifPositions}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        using C = CFOngletPanneauDockable;
        const CFOngletAutoAllUpdateUI clPortee(*this);
        CFOngletChamp::nInitDialogue();
        // With a control template the boxes are not filled and the update procedures below are not
        // set.
        if (m_bModeGabaritChamp) return;
        for (const int nId : {PROP_HAUTEURTITRE, PROP_ATTAVECBOUTONFERMETURE, PROP_ATTAVECBOUTONREPLIER})
            AjouteMajUI<&C::MajEtatSelonTitre>(pszGetNomChampPropriete(nId));
        AjouteMajUI<&C::MajEtatPositionVolets>(pszGetNomChampPropriete(PROP_ATTPOSVOLET));
        RemplitPositions();
    }

    void MajEtatSelonTitre(CKXDialUICmd& clCommande)
    {
        // The height of the title and its two buttons mean nothing without a title bar.
        DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTBARREDETITRE) != 0);
    }
    void MajEtatPositionVolets(CKXDialUICmd& clCommande)
    {
        // The place of the tabs matters once docking as a tab is permitted. OnModifPositions
        // rewrites the property, so this follows the boxes.
        DefinitEtatActivation(clCommande, (nGetPropriete(PROP_ATTPOSDOCKVALIDE) & DOCK_ONGLET) != 0);
    }

    // Where the panel is now it may stay.
    void RemplitPositions()
    {
        const int nCote = static_cast<CEChampPanneauDockable&>(*m_pclElement).clGetDock().nGetCote();
        // The present side is added to the permitted ones, so its box is ticked even if the
        // property does not have that bit.
        const int nPermises = nGetPropriete(PROP_ATTPOSDOCKVALIDE) | nCote;
        for (const stPOSITION& st : POSITIONS) {
            EcritValeurChampEntier(st.pszCase, (nPermises & st.nBit) != 0);
            // The box of the present side is greyed while ticked, so that it cannot be taken away.
            // Docking as a tab is the exception and stays open to change.
            if (st.nBit == nCote && nCote != DOCK_ONGLET) DesactiveChamp(st.pszCase);
        }
    }

    void OnModifPositions()
    {
        const CFOngletAutoAllUpdateUI clPortee(*this);
        // The value is built from 0, so a bit without a row in POSITIONS would be lost here.
        int nPermises = 0;
        for (const stPOSITION& st : POSITIONS)
            if (nLitValeurChamp(st.pszCase)) nPermises |= st.nBit;
        SetProprieteEntier(PROP_ATTPOSDOCKVALIDE, nPermises);
    }

    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // The base writes the label; the title is a text of its own and has to be written beside
        // it.
        EcritTexteApercu(PROP_TITRE, bReel, TEXTE_MOTLIBELLE);
    }

    // The preview shows the part that is edited: two tabs, a splitter that can be seen, the buttons of the title.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        constexpr int SEPARATEUR = 178, FLECHES = 179, VOLETS[] = {69, 70, 136};
        constexpr int EPAISSEUR = 15;
        CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
        if (!m_pclCopieTravail) return true;
        // No part counts as 0, which matches none of the numbers above, so the preview returns to
        // its ordinary state.
        const int nPartie = pclNouveau ? pclNouveau->nGetIdentifiant() : 0;
        const bool bVolets = std::ranges::count(VOLETS, nPartie) != 0;
        IObjetVivant& clVivant = *m_pclCopieTravail->pGetChampVivant();
        // Two lines in the value make two tabs; an empty value takes them away again.
        clVivant.bEcritPropriete(PROP_VALEUR, CAny(bVolets ? u"Actif\r\nInactif" : u""));
        // The splitter is given a thickness of 15 while it is styled and 0 for other parts.
        clVivant.bEcritPropriete(PROP_ATTEPAISSEUR, CAny(nPartie == SEPARATEUR ? EPAISSEUR : 0));
        // For the buttons of the title these three are forced on, as the buttons need the bar to
        // stand in. For other parts the values of the element itself come back, which undoes the
        // forcing.
        for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTAVECBOUTONFERMETURE, PROP_ATTAVECBOUTONREPLIER})
            m_pclCopieTravail->bEcritPropBase(nId, nPartie == FLECHES ? CAny(1) : m_pclElement->LitPropValeur(nId));
        return true;
    }

    const CPtrObjetChampHote m_pclIcone;
};

const CClasseOnglet<CFOngletPanneauDockable> s_clClasse{TYPE_PANNEAUDOCKABLE};

} // namespace
