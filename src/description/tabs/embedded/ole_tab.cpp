// The description of an OLE control: its object lives in a file, which is edited or made here.

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "description/framework/control_tab_base.h"
#include "description/tabs/embedded/file_choice.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/host/interface/tools/embedded_components.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {

constexpr UINT FILTRE_OLE = 6122;
constexpr const char16_t* EXTENSION_OLE = u".OLE";

// Lets the user pick the component that will make a new object. A row shows the name and stores
// the identifier. OnNouveau reads sGetServeur after a validated end, when it can't be empty.
class CFListeServeurOLE final : public CKXDialogPilot
{
public:
    CFListeServeurOLE(std::vector<stCOMPOSANTHOTE> tabServeurs, HWND hParent)
        : CKXDialogPilot(u"SELSERVEUROLE", hParent), m_tabServeurs(std::move(tabServeurs))
    {
    }
    const CXYString& sGetServeur() const { return m_sServeur; }

    // With no row selected the value is empty and the dialog is cancelled instead, so the caller
    // needs no test of its own.
    void Valide() override
    {
        m_sServeur = sListeValeurSelectionnee(LISTE);
        m_sServeur.bEstVide() ? Annule() : CKXDialogPilot::Valide();
    }

protected:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                                   {{u"RET", &CFListeServeurOLE::Valide}, {u"ESC", &CFListeServeurOLE::Annule}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        // A component without a name is shown by its identifier, so that its row isn't blank.
        for (const auto& [sNom, sIdentifiant] : m_tabServeurs)
            AjouteElementListeTexteValeurChaine(LISTE, sNom.bEstVide() ? sIdentifiant : sNom, nullptr, sIdentifiant);
        CKXDialogPilot::nInitDialogue();
    }

private:
    static constexpr const char16_t* LISTE = u"LISTESERVEUR";
    const std::vector<stCOMPOSANTHOTE> m_tabServeurs;
    CXYString m_sServeur;
};

// Each action makes its own host object and drops it at the end. What lasts is the file, and its
// path in PROP_VALEURINITIALE.
class CFOngletOLE final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletOLE;
        static const CActions s_cl(
            CFOngletChamp::pGetTableActions(),
            {{u"OnParcoursOLE", &C::OnParcours}, {u"EDITE", &C::OnEdite}, {u"NOUVEAU", &C::OnNouveau}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) AjouteMajUI<&CFOngletOLE::MajEtatEdite>(u"BTN_EDITE");
    }
    // The state depends on the property, so OnParcours and OnNouveau refresh the window after they
    // may have changed it.
    void MajEtatEdite(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, !sGetPropriete(PROP_VALEURINITIALE).bEstVide(),
                              u"Choisissez d'abord le fichier de l'objet");
    }
    static std::unique_ptr<IObjetOLEHote> pCreeObjet()
    {
        return pCreeServiceApplicationHote<IObjetOLEHote>(FABRIQUE_OLE);
    }
    void OnParcours()
    {
        ParcourtFichierPropriete(*this, {EXTENSION_OLE, FILTRE_OLE, false});
        MetAJourUIChamp();
    }

    // The kept path is completed with the image folder before use. The file is written back only
    // if the object was made, opened and edited with success; a failure on the way leaves it
    // alone.
    void OnEdite()
    {
        const CXYString sFichier = sCheminDepuisGarde(sGetPropriete(PROP_VALEURINITIALE), sGetRepertoireImagesDefaut());
        const auto pclObjet = pCreeObjet();
        if (pclObjet && pclObjet->bOuvre(sFichier) && pclObjet->bEdite(pHandleFenetre()))
            bEnregistre(*pclObjet, sFichier);
    }

    // The component comes first, then the object, then the file. Cancelling either dialog leaves
    // the property as it was.
    void OnNouveau()
    {
        const auto pclObjet = pCreeObjet();
        if (!pclObjet) return;
        CFListeServeurOLE clListe(pclObjet->tabGetServeurs(), pHandleFenetre());
        if (clListe.nOuvreModal() != DIALOGUE_VALIDE || !pclObjet->bCree(clListe.sGetServeur())) return;
        CFileDialogSQE clFichier(FALSE, EXTENSION_OLE, nullptr, OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                                 sTexteRessource(FILTRE_OLE), CWnd::FromHandle(pHandleFenetre()));
        // The property is set after the file has been written, so a failed save doesn't leave it
        // pointing at a file that isn't there. The path is stored in its kept form, the one that
        // OnEdite expands again.
        if (clFichier.DoModal() == IDOK && bEnregistre(*pclObjet, clFichier.GetPathName().GetString()))
            SetProprieteTexte(PROP_VALEURINITIALE,
                              sCheminGarde(clFichier.GetPathName().GetString(), sGetRepertoireImagesDefaut()));
        MetAJourUIChamp();
    }

    // Tells the user about a failure itself; the result lets OnNouveau decide whether to keep the
    // path.
    static bool bEnregistre(IObjetOLEHote& clObjet, const CXYString& sFichier)
    {
        const bool bSauve = clObjet.bSauve(sFichier);
        if (!bSauve) SignaleFichierNonEcrit(sFichier);
        return bSauve;
    }
};

const CClasseOnglet<CFOngletOLE> s_clClasse{TYPE_OLE};

} // namespace
