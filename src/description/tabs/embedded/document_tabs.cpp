// The descriptions of controls that show a document: word processing, PDF, image editor, HTML.

#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "description/tabs/embedded/file_choice.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/tools/embedded_components.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {

// A ribbon, whose content may be an internal window, stands above the document.
class CFOngletAvecRuban : public CFOngletChamp
{
public:
    // The combo calls Valide of this tab through the captured pointer; as a member it can't
    // outlive the tab.
    explicit CFOngletAvecRuban(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_clRuban(pszGetNomChampPropriete(PROP_ATTFISOURCERUBAN), PROP_ATTFISOURCERUBAN, &clGetChamps(),
                    [this](auto&) { Valide(); })
    {
    }

protected:
    void nInitDialogue() override
    {
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        if (!m_bModeGabaritChamp) {
            // The combo's entries and the two state handlers are in place before the base class
            // initialises the tab.
            m_clRuban.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement);
            for (const int nId : {PROP_ATTAPPLIQUEGABARITSURRUBAN, PROP_ATTFISOURCERUBAN})
                AjouteMajUI<&CFOngletAvecRuban::MajEtatRuban>(pszGetNomChampPropriete(nId));
        }
        CFOngletChamp::nInitDialogue();
    }

private:
    void MajEtatRuban(CKXDialUICmd& clCommande)
    {
        // Without a visible toolbar there is no ribbon to fill, so its window and its template
        // option can't be chosen.
        DefinitEtatActivation(clCommande, nGetPropriete(PROP_BARREOUTILSVISIBLE) != 0);
    }

    CFDCComboAttFenetreInterne m_clRuban;
};

class CFOngletDocumentTexte final : public CFOngletAvecRuban
{
public:
    using CFOngletAvecRuban::CFOngletAvecRuban;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletAvecRuban::pGetTableActions(),
                                   {{u"OnParcoursDocX", &CFOngletDocumentTexte::OnParcoursDocX}});
        return s_cl;
    }
    // bToujoursRelatif keeps its default, true: the document is stored by a relative path, and a
    // file for which none can be made isn't taken.
    void OnParcoursDocX() { ParcourtFichierPropriete(*this, {u".docx", 42024}); }
};

class CFOngletLecteurDocument final : public CFOngletAvecRuban
{
public:
    using CFOngletAvecRuban::CFOngletAvecRuban;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletAvecRuban::pGetTableActions(),
                                   {{u"OnParcoursPDF", &CFOngletLecteurDocument::OnParcoursPDF}});
        return s_cl;
    }
    void OnParcoursPDF() { ParcourtFichierPropriete(*this, {u".pdf", 42566}); }
};

// Needs nothing beyond the ribbon, so it keeps the actions of its base class.
class CFOngletEditeurImage final : public CFOngletAvecRuban
{
public:
    using CFOngletAvecRuban::CFOngletAvecRuban;
};

// This field isn't in every window, which is why nInitDialogue asks for it before use.
constexpr const char16_t* MODE_PROJET = u"LIB_MODEPRJ";

class CFOngletHtml final : public CFOngletChamp
{
public:
    explicit CFOngletHtml(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclPage(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"OnModeExecutionPRJ", &CFOngletHtml::OnModeExecution}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletChamp::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        AjouteMajUI<&CFOngletHtml::MajEtatExecute>(pszGetNomChampPropriete(PROP_ATTEXECUTEKSDEPUISJS));
        if (!bChampExiste(MODE_PROJET)) return;
        const auto pclMode = pGetMode();
        // The mode comes from the host's service and not from a property of the control. Without
        // the service the field is empty and its group is disabled.
        EcritValeurChamp(MODE_PROJET, pclMode ? pclMode->sGetMode() : CXYString());
        ActiveDesactiveChamp(u"GR_ModeExecutionProjet", pclMode && pclMode->bModifiable());
    }
    // Each call asks for a new object, which the caller owns; it may be null, and both callers
    // test for that.
    static std::unique_ptr<IModeExecutionHote> pGetMode()
    {
        return pCreeServiceApplicationHote<IModeExecutionHote>(FABRIQUE_EXECUTIONHTML);
    }
    void OnModeExecution()
    {
        const auto pclMode = pGetMode();
        if (!pclMode) return;
        pclMode->Edite(pHandleFenetre());
        // Read again since the user may have changed the mode in the host's dialog; no property of
        // the control is written.
        EcritValeurChamp(MODE_PROJET, pclMode->sGetMode());
    }
    void MajEtatExecute(CKXDialUICmd& clCommande)
    {
        // The condition is reversed: any value of PROP_SECURITEHTML other than 0 disables the
        // field.
        DefinitEtatActivation(clCommande, !nGetPropriete(PROP_SECURITEHTML));
    }

    const CPtrSaisieMultilangue m_pclPage;
};

// Each object ties a tab class to one type of control; the three document types differ in their
// tab only by the action for browsing files.
const CClasseOnglet<CFOngletDocumentTexte> s_clTexte{TYPE_DOCUMENTTEXTE};
const CClasseOnglet<CFOngletLecteurDocument> s_clLecteur{TYPE_LECTEURPDF};
const CClasseOnglet<CFOngletEditeurImage> s_clEditeur{TYPE_EDITEURIMAGE};
const CClasseOnglet<CFOngletHtml> s_clHtml{TYPE_HTML};

} // namespace
