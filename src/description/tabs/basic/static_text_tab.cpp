// The description of a static text, which may be rich, or show a formatted value.

#include "description/tabs/input/formatted_tab.h"
#include "dialogs/animation/control_animation_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/module_state.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

// A text always takes several lines. On phones it is plain: nothing would keep another format.
class CChampSousTypeSaisieLibelleFormate final : public CChampSousTypeSaisieBase
{
protected:
    bool bSousTypeDisponible(int nSousType) const override
    {
        constexpr int SOUSTYPES[] = {SOUSTYPE_MULTILIGNE, SOUSTYPE_NUMERIQUE, SOUSTYPE_MONETAIRE,
                                     SOUSTYPE_DATE,       SOUSTYPE_HEURE,     SOUSTYPE_DUREE};
        return std::ranges::count(SOUSTYPES, nSousType) != 0 || (nSousType == SOUSTYPE_RTF && !g_bModeMobile);
    }
};

constexpr const char16_t* REDUIT_POLICE = u"INT_REDUITPOLICE";

class CFOngletLibelle final : public CFOngletFormat
{
public:
    // The object that decides which subtypes are offered is handed over through a unique_ptr, so
    // this class keeps no pointer to it.
    explicit CFOngletLibelle(const stCREATIONONGLET& stCreation)
        : CFOngletFormat(stCreation, std::make_unique<CChampSousTypeSaisieLibelleFormate>())
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletFormat::pGetTableActions(),
                                   {{u"RTF", &CFOngletLibelle::OnRTF},
                                    {u"OnReduitPolice", &CFOngletLibelle::OnReduitPolice},
                                    {u"ANIM", &CFOngletLibelle::OnAnimation}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletFormat::nInitDialogue();
        // Where the element lacks the property, its field is hidden and the reads with a default
        // of 0 treat the text as plain.
        if (!m_pclElement->bProprieteExiste(PROP_RICHEDIT))
            AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_RICHEDIT), false);
        // Stands before the test of m_bModeGabaritChamp so that it runs in both cases; the
        // shrinking option, the animation text and the update handlers are set up only when that
        // flag is off.
        MajTexteRiche();
        if (m_bModeGabaritChamp) return;
        AfficheReduction();
        AfficheTypeAnimation(sGetLibelleAnimation(*this, true));
        AjouteMajUI<&CFOngletLibelle::MajEtatMiseABlanc>(pszGetNomChampPropriete(PROP_ATTMISEABLANC));
        AjouteMajUI<&CFOngletLibelle::MajEtatMasque>(u"GR_FF_MASQUESAISIE");
        MetAJourUIChamp();
    }

    bool ApresApplication(bool bApplique) override
    {
        // The fields derived from properties are filled again after an application. The result of
        // the base class is returned unchanged, whatever is refreshed here.
        const bool bSucces = CFOngletFormat::ApresApplication(bApplique);
        if (bApplique) MajTexteRiche();
        if (bApplique && !m_bModeGabaritChamp) AfficheReduction();
        return bSucces;
    }

    stInfoTypeSaisie stGetInfo() override
    {
        stInfoTypeSaisie st = CFOngletFormat::stGetInfo();
        // Added before the early return, so this exclusion holds for every input type, while the
        // multiline and rich flags below are set for SAISIE_TEXTE alone.
        st.nExclusions |= MASQUE_ROULEAU;
        if (st.nTypeSaisie != SAISIE_TEXTE) return st;
        st.bMultiligne = true;
        st.bRTF = nGetProprieteDefaut(PROP_RICHEDIT, 0) != 0;
        return st;
    }

    // The counterpart of stGetInfo: the flag read there from PROP_RICHEDIT is stored again here.
    // MajTexteRiche must follow the write, because it reads the property and not st.
    void EcritInfo(const stInfoTypeSaisie& st) override
    {
        CFOngletFormat::EcritInfo(st);
        SetProprieteEntier(PROP_RICHEDIT, st.bRTF);
        MajTexteRiche();
    }

    // Only a text can be rich.
    void OnRTF()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        // The property is put right first, since MajTexteRiche then reads it to choose the format
        // and the enabled fields.
        if (nGetPropriete(PROP_TYPESAISIE) != SAISIE_TEXTE) SetProprieteEntier(PROP_RICHEDIT, 0);
        AfficheSousType();
        MajTexteRiche();
    }

    void MajTexteRiche()
    {
        const bool bRTF = nGetProprieteDefaut(PROP_RICHEDIT, 0) != 0;
        // The label editor may be absent, and then only the fields below are updated.
        if (ISaisieMultilangue* pclLibelle = pGetTexteMulti(PROP_LIBELLE))
            pclLibelle->FixeFormat(bRTF ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
        // Rich text disables these three and plain text enables them, where the window has them.
        // The cast to void gives both branches of the conditional expression the same type.
        for (const char16_t* pszChamp : {u"GR_RTF", pszGetNomChampPropriete(PROP_ELLIPSE), u"GR_ANIMATION"})
            if (bElementExiste(pszChamp)) bRTF ? static_cast<void>(DesactiveChamp(pszChamp)) : ActiveChamp(pszChamp);
    }

    // A text that shrinks until it fits has a smallest size; without one it keeps its own.
    void AfficheReduction()
    {
        // The box is derived from the size: any value above 0 ticks it. A stored size of 8
        // therefore shows as ticked and stays 8 until OnReduitPolice runs, which writes 6 for a
        // ticked box and 0 for a cleared one.
        if (!m_bVarianteMobile) EcritValeurChampEntier(REDUIT_POLICE, nGetPropriete(PROP_POLICETAILLEMIN) > 0);
    }
    void OnReduitPolice()
    {
        constexpr int TAILLE_MINI = 6;
        const CFOngletAutoAllUpdateUI clMaj(*this);
        SetProprieteEntier(PROP_POLICETAILLEMIN, nLitValeurChamp(REDUIT_POLICE) ? TAILLE_MINI : 0);
    }

    void OnAnimation()
    {
        // The displayed animation text is read again only when the editor returns true.
        if (bEditeAnimation(*this, true)) AfficheTypeAnimation(sGetLibelleAnimation(*this, true));
    }

    void MajEtatMiseABlanc(CKXDialUICmd& clCommande)
    {
        using enum CKXDialUICmd::eCHOIX;
        // Goes through stGetInfo at each update, so the field appears or disappears with the
        // current input type.
        clCommande.m_eVisible = stGetInfo().bTypeNumerique() ? OUI : NON;
    }

    void MajEtatMasque(CKXDialUICmd& clCommande)
    {
        constexpr UINT IDS_TYPETEXTE = 40552;
        DefinitEtatActivation(clCommande, nGetPropriete(PROP_TYPESAISIE) != SAISIE_TEXTE, IDS_TYPETEXTE);
    }
};

const CClasseOnglet<CFOngletLibelle> s_clClasse{TYPE_LIBELLE};

} // namespace
