// The descriptions of what annotates a window: notes, and links between two controls.

#include "base/containers/name_tables.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/update_scopes.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

namespace {

// Describes the two controls that annotate a window, on top of the common control tab. The note
// tab changes what the preview shows when the text is empty. The link tab fills two lists with the
// link's neighbours and keeps the two ends different: a change in one list may clear the other,
// then both lists are marked again and the position and size fields are enabled or greyed. Both
// tabs let the base class initialise first where they need its property values, and skip their own
// work in m_bModeGabaritChamp.
class CFOngletPostIt final : public CFOngletChamp
{
public:
    explicit CFOngletPostIt(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclTexte(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps()))
    {
    }

private:
    int nGetProprieteInitiale() override { return PROP_VALEURINITIALE; }

    void nInitDialogue() override
    {
        // The preview is refreshed after the base class has initialised, so that it starts from
        // the tab's values.
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) MajProprietesApercu();
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        // Static, as the returned span only points to the array and would dangle over a local one.
        static constexpr int s_tab[] = {PROP_VALEURINITIALE};
        return s_tab;
    }

    // A note without text is seen with the name of its type.
    void EcritProprieteTousAgencements(int nId) override
    {
        // The base class writes the real value first. The type name then goes to the working copy
        // alone, so the element itself keeps its empty text.
        CFOngletChamp::EcritProprieteTousAgencements(nId);
        if (nId == PROP_VALEURINITIALE && m_pclCopieTravail && sGetPropriete(nId).bEstVide())
            m_pclCopieTravail->bEcritProp(nId, sTexteRessource(m_pclElement->nGetIdNomType()));
    }

    const CPtrSaisieMultilangue m_pclTexte;
};

class CFOngletLienGraphique final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletLienGraphique;
        // One template serves both lists, with the changed end first and the opposite end second.
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"OnChangeChampDepart", &C::OnChange<PROP_CHAMPDEPART, PROP_CHAMPARRIVEE>},
                                    {u"OnChangeChampArrivee", &C::OnChange<PROP_CHAMPARRIVEE, PROP_CHAMPDEPART>}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        // The rows are put in before the base class initialises the dialogue. The marks come after
        // it, as they read the property values.
        if (!m_bModeGabaritChamp)
            for (const int nId : {PROP_CHAMPDEPART, PROP_CHAMPARRIVEE}) RemplitChamps(pszGetNomChampPropriete(nId));
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        MarqueAutre(PROP_CHAMPDEPART, PROP_CHAMPARRIVEE);
        MarqueAutre(PROP_CHAMPARRIVEE, PROP_CHAMPDEPART);
        for (const int nId : {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE})
            AjouteMajUI<&CFOngletLienGraphique::MajEtatGeometrie>(pszGetNomChampPropriete(nId));
        MetAJourUIChamp();
    }

    void RemplitChamps(const char16_t* pszListe)
    {
        // Emptied first, so that filling again gives no duplicates. Row 1 is the empty choice,
        // whose value is an empty string: choosing it unties that end.
        nListeVide(pszListe);
        AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNCHOIX, u"");
        const CEBase* pclParent = m_pclElement->pGetParentBase();
        // Walks the children of the link's own parent until the first null one. A link without a
        // parent gets the empty choice alone, and the link never offers itself.
        for (int i = 0; const CEBase* pcl = pclParent ? pclParent->pGetEnfantBase(i) : nullptr; ++i)
            if (pcl != m_pclElement && CEChampLienGraphique::bPeutEtreRelie(*pcl))
                AjouteElementListeTexteValeurChaine(pszListe, pcl->sGetNom(), nullptr, pcl->sGetNom());
    }

    // The control at the other end is marked in the list of this one.
    void MarqueAutre(int nListe, int nAutre)
    {
        constexpr int FOND_USUEL = -3, FOND_AUTRE = 0xE6E6F0;
        const char16_t* pszListe = pszGetNomChampPropriete(nListe);
        const CXYString sAutre = sGetPropriete(nAutre);
        // An empty name gives 0, which is no row's number, so all rows take the usual background.
        // A name found in row 4 marks row 4 and resets the others.
        const int nLigne = sAutre.bEstVide() ? 0 : nListeCherche(pszListe, sAutre);
        for (int i = 1; i <= nListeNombre(pszListe); ++i)
            EcritPropChampInd(pszListe, i, PROP_COULEURFOND, i == nLigne ? FOND_AUTRE : FOND_USUEL);
    }

    // A link joins two controls: the last choice holds.
    template <int nChange, int nAutre>
    void OnChange()
    {
        // If the first end is changed to the control already chosen at the second, the second is
        // cleared. This comes before the marks, which read both values.
        if (bMemeNom(sGetPropriete(nChange), sGetPropriete(nAutre))) SetProprieteTexte(nAutre, {});
        MarqueAutre(nAutre, nChange);
        MarqueAutre(nChange, nAutre);
        MetAJourUIChamp();
    }

    // The controls that it joins place it.
    void MajEtatGeometrie(CKXDialUICmd& cl)
    {
        // Position and size can be typed only while an end is missing; with both chosen, the
        // fields are greyed.
        DefinitEtatActivation(cl, sGetPropriete(PROP_CHAMPDEPART).bEstVide() ||
                                      sGetPropriete(PROP_CHAMPARRIVEE).bEstVide());
    }
};

const CClasseOnglet<CFOngletPostIt> s_clPostIt{TYPE_POSTIT};
const CClasseOnglet<CFOngletLienGraphique> s_clLien{TYPE_LIENGRAPHIQUE};

} // namespace
