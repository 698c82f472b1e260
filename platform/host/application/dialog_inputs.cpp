/*
 * Lets modules work on dialog controls by name: texts in several languages, image paths, moving to
 * a control, and asking for a programming standard. An input object holds a link that finds its
 * control through the executor's current context, and the state lives in a complement owned by
 * that control, so several inputs naming one control share it. Texts go from the caller into the
 * complement's list and on to the control; they come back when the list is refreshed from the
 * control, which must happen before the list is read or shown again. Image inputs add buttons, a
 * file chooser and the module's callbacks, which run in the context of the dialog's window.
 * Lookups give nothing when the control is absent or closed, and most calls then do nothing.
 */
#include "platform/host/application/dialog_inputs.h"

#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/host/interface/tools/image_chooser.h"
#include "platform/host/interface/tools/image_input_choice.h"
#include "platform/host/tools/image_catalogue.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/property_controls.h"
#include "platform/language/runtime/executor.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <bit>

namespace {
// TEXTE_PREMIER_BOUTON is the first of three consecutive texts, 63 to 65, one for each optional
// image button; 66 already belongs to something else.
constexpr UINT TEXTE_LANGUE_MONTREE = 60, TEXTE_TOUTES_LANGUES = 61, TEXTE_PARCOURIR = 62, TEXTE_PREMIER_BOUTON = 63;
constexpr UINT TEXTE_NORME = 66, TEXTE_EDITER_LANGUES = 67, TEXTE_CATALOGUE = 68;
constexpr int COLONNE_TEXTE = 1;

std::u16string sNomLangue(int nLangue)
{
    CTString clNom;
    ConstruitLibelleParentheses(clNom, nLangue, nullptr, NOMLANGUE_COMPLET);
    return clNom.pszGetChaine();
}

std::u16string sDrapeau(int nLangue) { return sFormate(u"\033B11[%d]", nDrapeauLangue(nLangue)); }

// ---- Texts of a control ---------------------------------------------------------------------------------------------

// What is shown is in the control; the other languages are kept here.
class CTextesChamp : public CComplementChamp
{
public:
    explicit CTextesChamp(CChampDialogue& cl) : m_pcl(&cl) {}

    CChampDialogue* pclGetChamp() const // null once its window is closed
    {
        // Liveness is tested first because m_pcl may dangle. The second test fails once another
        // complement has replaced this one, so a link still holding the old one looks the control
        // up again.
        return CElementDialogue::bVivant(m_pcl) && m_pcl->m_pclComplement.get() == this ? m_pcl : nullptr;
    }
    bool bSansLangue() const { return m_clTextes.nGetNb() == 0; }

    // Keeps the language already shown if the new list has it, else takes the list's current one,
    // else its first. Showing 3 and given {5, 7} with 7 current, it shows 7; if the current one
    // isn't in the list either, it shows 5. An empty list leaves the control as it is.
    void FixeTextes(const CTStringPL& clTextes)
    {
        m_clTextes = clTextes;
        if (bSansLangue()) return;
        if (m_clTextes.nChercheLangue(m_nLangue) < 0) m_nLangue = clTextes.nGetLangueCourante();
        if (m_clTextes.nChercheLangue(m_nLangue) < 0) m_nLangue = m_clTextes.clGetElement(0).m_nLangue;
        m_bCommun = bCommunPermis() && m_clTextes.bTextesIdentiques();
        Affiche();
    }
    // Without languages of its own, the control's text is given to all the languages of the
    // caller's list. Otherwise each language held here is written into that list, after what was
    // typed has been collected.
    void GetTextes(CTStringPL& clTextes)
    {
        Releve();
        if (bSansLangue()) clTextes.FixeTousTextes(sTexteDe(m_pcl->clLit(VALEUR_CHAMP, 0)).c_str());
        for (int i = 0; i < m_clTextes.nGetNb(); ++i)
            clTextes.ModifieTexteLangue(m_clTextes.clGetElement(i).m_clTexte, m_clTextes.clGetElement(i).m_nLangue);
    }

    // The edit itself, or that of each row.
    void EcritPourSaisie(int nPropriete, bool bValeur)
    {
        // In a table or looper the last child is taken as the column of texts, so that column must
        // stay last.
        const auto& tab = m_pcl->tabGetFils();
        (tab.empty() ? m_pcl : tab.back())->Ecrit(nPropriete, 0, bValeur);
    }
    void FixeRiche(bool bRiche)
    {
        // The exchange stores the new mode and tests the old one, so texts are converted only on
        // going from rich to plain. Typed text is collected first, or the conversion would work on
        // old text and Affiche would then overwrite what the user typed.
        if (std::exchange(m_bRiche, bRiche) && !bRiche) {
            Releve();
            for (int i = 0; i < m_clTextes.nGetNb(); ++i) {
                CTString& clTexte = m_clTextes.clGetElement(i).m_clTexte;
                clTexte = sTexteSimple(clTexte.pszGetChaine()).c_str();
            }
            Affiche();
        }
        EcritPourSaisie(PROP_RICHEDIT, bRiche);
    }

    std::vector<stBOUTON> tabGetBoutons() override
    {
        // With fewer than two languages there is nothing to switch to, so no button is given.
        if (m_clTextes.nGetNb() < 2) return {};
        return {{.clImage = m_bCommun ? u"web" : sDrapeau(m_nLangue),
                 .sBulle = m_bCommun ? sTexteHote(TEXTE_TOUTES_LANGUES)
                                     : sTexteHote(TEXTE_LANGUE_MONTREE, sNomLangue(m_nLangue).c_str()),
                 .bDevant = true,
                 .pfnClic = [this] { ChoisitLangue(); }}};
    }

protected:
    virtual bool bCommunPermis() const { return false; } // equal texts are then changed all at once

    CChampDialogue* const m_pcl;

private:
    // Null means a plain edit, which holds one text at a time; otherwise each language has its
    // row. Affiche and Releve both branch on this.
    CMagasinLignes* pclLignes() const { return m_pcl->tabGetFils().empty() ? nullptr : m_pcl->pclGetLignes(); }

    void Affiche()
    {
        if (bSansLangue()) return;
        if (!pclLignes()) return m_pcl->Ecrit(VALEUR_CHAMP, 0, std::u16string(m_clTextes.sGetTexteLangue(m_nLangue)));
        pclLignes()->Vide();
        for (int i = 0; i < m_clTextes.nGetNb(); ++i) {
            const CTStringML& cl = m_clTextes.clGetElement(i);
            pclLignes()->nInsere({sDrapeau(cl.m_nLangue) + sNomLangue(cl.m_nLangue), std::u16string(cl.m_clTexte)});
        }
        // Rows count from 1 and the list from 0: the language at index 0 is on row 1. Releve
        // relies on the same shift and on rows being in list order.
        pclLignes()->bSelectionne(m_clTextes.nChercheLangue(m_nLangue) + 1);
    }
    // Brings the control's content back into the list. A table gives each language its own row,
    // and a row that isn't found leaves its text unchanged. An edit gives its text to the shown
    // language alone, or to all of them in common mode: with languages 3 and 5 and 5 shown, typing
    // changes 5, but in common mode both.
    void Releve()
    {
        for (int i = 0; i < m_clTextes.nGetNb(); ++i) {
            CTStringML& cl = m_clTextes.clGetElement(i);
            if (const stLIGNEMAGASIN* pst = pclLignes() ? pclLignes()->pstLigne(i + 1) : nullptr)
                cl.m_clTexte = sTexteDe(pst->clCellule(COLONNE_TEXTE)).c_str();
            else if (!pclLignes() && (m_bCommun || cl.m_nLangue == m_nLangue))
                cl.m_clTexte = sTexteDe(m_pcl->clLit(VALEUR_CHAMP, 0)).c_str();
        }
    }

    // A description edits the texts of a property side by side, when this variable names it and it hears "EDITEMULTI".
    CElementDialogue* pclGetProprieteAEditer() const
    {
        const bool bTexteDePropriete = !bCommunPermis() && pstProprieteDecrite(m_pcl->sNom());
        return bTexteDePropriete ? m_pcl->clGetFenetre().pclChercheIci(u"gszprop") : nullptr;
    }
    void EditeLangues()
    {
        const std::u16string sNom = m_pcl->sNom();
        // The variable's name goes in without its last character, and before the action runs,
        // since the action can then read it there. The control is known to exist because
        // ChoisitLangue adds the menu entry leading here only when it finds one.
        pclGetProprieteAEditer()->Ecrit(VALEUR_CHAMP, 0, sNom.substr(0, sNom.size() - 1));
        CExecuteur::clGet().bAction(*m_pcl, u"EDITEMULTI");
    }

    // A language's command is its number; each shows the beginning of its text.
    void ChoisitLangue()
    {
        // These share the menu's command numbers with the languages, so a language number must
        // never equal either of them, nor 0, which stands for a menu closed without a choice.
        constexpr UINT TOUTES = 1000, EDITE = 1001;
        constexpr std::size_t LONGUEUR_APERCU = 40;
        constexpr LONG HAUTEUR_BOUTON = 26; // the button stands on the first line
        // Collected first so that the previews show what was just typed, and so that Affiche,
        // after the choice, doesn't replace it with older text.
        Releve();
        const HMENU hMenu = CreatePopupMenu();
        if (bCommunPermis())
            AppendMenuW(hMenu, m_bCommun ? MF_CHECKED : 0, TOUTES, sTexteHote(TEXTE_TOUTES_LANGUES).c_str());
        for (int i = 0; i < m_clTextes.nGetNb(); ++i) {
            const CTStringML& cl = m_clTextes.clGetElement(i);
            const std::u16string sTexte = sTexteSimple(cl.m_clTexte.pszGetChaine());
            // The preview stops at the first line break or tab, or after 40 characters:
            // "Hello\r\nWorld" gives "Hello". A tab left in would clash with the one that
            // separates the language's name from the preview. When none is found, the search gives
            // npos and the minimum is 40.
            const std::u16string sApercu = sTexte.substr(0, std::min(sTexte.find_first_of(u"\r\n\t"), LONGUEUR_APERCU));
            AppendMenuW(hMenu, !m_bCommun && cl.m_nLangue == m_nLangue ? MF_CHECKED : 0, cl.m_nLangue,
                        (sNomLangue(cl.m_nLangue) + u"\t" + sApercu).c_str());
        }
        if (pclGetProprieteAEditer()) {
            AppendMenuW(hMenu, MF_SEPARATOR, 0, nullptr);
            AppendMenuW(hMenu, 0, EDITE, sTexteHote(TEXTE_EDITER_LANGUES).c_str());
        }
        const HWND hChamp = m_pcl->clGetFenetre().clGetVue().hGetChamp(*m_pcl);
        RECT rc{};
        GetWindowRect(hChamp, &rc);
        // A control 20 high opens the menu at its bottom edge; one 200 high opens it 26 below its
        // top, under the button. TPM_RETURNCMD makes the call return the chosen number.
        const UINT uChoix = TrackPopupMenu(hMenu, TPM_RETURNCMD, rc.left, std::min(rc.bottom, rc.top + HAUTEUR_BOUTON),
                                           0, GetParent(hChamp), nullptr);
        DestroyMenu(hMenu);
        // The menu runs its own message loop, in which the dialog can close, so the control is
        // checked again before use.
        if (!uChoix || !pclGetChamp()) return;
        if (uChoix == EDITE) return EditeLangues();
        // Choosing all languages doesn't touch the other texts yet: the shown one is copied over
        // them at the next Releve, when the menu is opened again or the texts are asked for.
        m_bCommun = uChoix == TOUTES;
        if (!m_bCommun) m_nLangue = static_cast<int>(uChoix);
        Affiche();
    }

    // The entry for what is on screen may be out of date until Releve runs.
    CTStringPL m_clTextes;
    int m_nLangue = 0;
    bool m_bCommun = false, m_bRiche = false;
};

// The way of an object to its control, which it has from the first time that the context shows one of its name.
template <class T>
class CTLienChamp
{
public:
    explicit CTLienChamp(const char16_t* pszChamp) : m_sChamp(pszChamp) {}

    // Returns the complement already held while its control lives, else searches again by name, so
    // the same object can serve a dialog that is reopened. The search depends on the executor's
    // context at the time of the call.
    std::shared_ptr<T> pclGet()
    {
        if (m_pcl && m_pcl->pclGetChamp()) return m_pcl;
        auto* pclChamp = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(m_sChamp).pcl);
        // Accepts an edit, or a control with rows and at least two columns, since the texts are
        // read from column 1.
        const bool bTextes = pclChamp && (pclChamp->stGetGenre().eChamp == enCHAMP::Saisie ||
                                          (pclChamp->pclGetLignes() && pclChamp->tabGetFils().size() > COLONNE_TEXTE));
        if (!bTextes) return nullptr;
        // A complement of the right type is shared with the other inputs of this control. One of
        // another type is replaced: a text link accepts the image complement, which derives from
        // its own, but an image link replaces a plain text complement, and with it the texts held
        // there.
        m_pcl = std::dynamic_pointer_cast<T>(pclChamp->m_pclComplement);
        if (!m_pcl) pclChamp->m_pclComplement = m_pcl = std::make_shared<T>(*pclChamp);
        return m_pcl;
    }
    // Makes no search and doesn't check that the control is still there, which suits a destructor.
    T* pclGetConnu() const { return m_pcl.get(); }
    void FixeLibelle(const char16_t* pszLibelle)
    {
        if (const auto pcl = pclGet()) pcl->pclGetChamp()->Ecrit(PROP_LIBELLE, 0, std::u16string(pszLibelle));
    }

private:
    const std::u16string m_sChamp;
    std::shared_ptr<T> m_pcl;
};

class CSaisieMultilangueHote : public CImplAddRefRelease<ISaisieMultilangue>
{
public:
    explicit CSaisieMultilangueHote(const char16_t* pszChamp) : m_clLien(pszChamp) {}

    void Initialise() override { m_clLien.pclGet(); }
    void FixeTextes(const CTStringPL& clTextes) override
    {
        if (const auto pcl = m_clLien.pclGet()) pcl->FixeTextes(clTextes);
    }
    void GetTextes(CTStringPL& clTextes) override
    {
        if (const auto pcl = m_clLien.pclGet()) pcl->GetTextes(clTextes);
    }
    // Also true when the control can't be found, not just when no texts were set.
    bool bIndetermine() override { return !m_clLien.pclGet() || m_clLien.pclGet()->bSansLangue(); }
    CXYString sGetTexte(int nLangue) override
    {
        // A list holding just the wanted language is filled through GetTextes, so this also
        // collects what was typed.
        CTStringPL clTextes;
        clTextes.AjouteLangue(nLangue);
        GetTextes(clTextes);
        return clTextes.sGetTexteLangue(nLangue);
    }
    void FixeFormat(eFORMATSAISIE eFormat) override // HTML is typed as its source
    {
        if (const auto pcl = m_clLien.pclGet()) pcl->FixeRiche(eFormat == FORMATSAISIE_RTF);
    }
    void FixeLibelle(const char16_t* pszLibelle) override { m_clLien.FixeLibelle(pszLibelle); }
    void FixeTextesLongs() override
    {
        if (const auto pcl = m_clLien.pclGet()) pcl->EcritPourSaisie(PROP_MULTILIGNE, true);
    }

    CTLienChamp<CTextesChamp> m_clLien;
};

// ---- Images ---------------------------------------------------------------------------------------------------------

class CCheminsChamp : public CTextesChamp
{
public:
    using CTextesChamp::CTextesChamp;

    std::u16string sChemin() const { return sTexteDe(m_pcl->clLit(VALEUR_CHAMP, 0)); }
    bool bNommeFichier() const override { return true; }
    // Puts the language button first, then the picture itself and the folder, which both browse,
    // then the catalogue if the options have a callback for it, then up to three buttons of the
    // module's own. Without options the first three kinds remain.
    std::vector<stBOUTON> tabGetBoutons() override
    {
        constexpr const char16_t* ICONES[] = {u"tune", u"grid", u"filmstrip"};
        const bool bActif = m_pcl->bActif() && (!pclOptions() || pclOptions()->bGetActif());
        const auto pfnParcourt = [this] { Parcourt(); };
        std::vector<stBOUTON> tab = CTextesChamp::tabGetBoutons();
        tab.push_back({sCheminAbsolu(), sAvecCheminsReels(sCheminAbsolu()), true, true, bActif, pfnParcourt});
        tab.push_back({u"folder-outline", sTexteHote(TEXTE_PARCOURIR), false, false, bActif, pfnParcourt});
        if (pclOptions() && !pclOptions()->pGetCbParamCatalogue()->bEstVide())
            tab.push_back({u"image-multiple", sTexteHote(TEXTE_CATALOGUE), false, false, bActif,
                           [this] { ChoisitAuCatalogue(); }});
        for (int i = 0; pclOptions() && i < std::ssize(ICONES); ++i) {
            auto& st = pclOptions()->stGetBouton(static_cast<ISaisieImageFDCOption::eBOUTON>(i));
            if (st.cbAction.bEstVide()) continue;
            tab.push_back({ICONES[i],
                           st.sLibelle.bEstVide() ? sTexteHote(TEXTE_PREMIER_BOUTON + i) : st.sLibelle.sGetChaine(),
                           false, false, st.cbActif.Appelle(m_pclSaisie, true), [this, &st] {
                               const CDansDialogue clDedans(*this);
                               st.cbAction.Appelle(m_pclSaisie);
                           }});
        }
        return tab;
    }

    void OnSaisie() override
    {
        // The exchange returns the path last reported and stores the new one. From "a.png" to
        // "b.png" this is true; called again without typing, it is false, yet the callbacks still
        // run and can tell the difference by bChange.
        const bool bChange = std::exchange(m_sDernier, sChemin()) != sChemin();
        if (!pclOptions()) return;
        const CDansDialogue clDedans(*this);
        const ISaisieImageFDCOption::STUserChangeChemin st{m_pclSaisie, sChemin().c_str(), bChange};
        ISaisieImageFDCOption& clOptions = *pclOptions();
        nAppelleCallBacks(*clOptions.pGetLstChangeChemin(), &st);
        nAppelleCallBacks(*clOptions.pGetLstChangeChemin2(), &st);
    }

    // Chooses a file, lets the module refuse it, lets it act on the choice, then enters the path
    // as a typed one. If the options ask for a number of states in a control, that number is
    // worked out again from the new image.
    void Parcourt()
    {
        const CDansDialogue clDedans(*this);
        const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurImageHote>(FABRIQUE_IMAGE);
        const CXYString tabRepertoires[] = {sRepertoire()};
        const stCHOIXIMAGE stChoix{m_pcl->clGetFenetre().clGetRacine().clGetVue().hGetFenetre(), tabRepertoires,
                                   pclOptions() ? pclOptions()->pGetContexteFiltre() : nullptr};
        ISaisieImageFDCOption::STTraitementApresParcourir st{m_pclSaisie, sCheminAbsolu().c_str()};
        // The chooser can outlive the dialog, so the control is checked again before anything is
        // written.
        if (!pclSelecteur || !pclSelecteur->bChoisit(stChoix, st.sChemin) || !pclGetChamp()) return;
        if (pclOptions() && !pclOptions()->pGetCbValideChemin()->Appelle(st.sChemin, 1)) return;
        // The callback gets the address of st, and st.sChemin is read again afterwards, so a path
        // that it changes is the one entered.
        if (pclOptions()) pclOptions()->pGetCbApresParcourir()->Appelle(&st);
        gestes::Saisit(*m_pcl, sCheminGarde(st.sChemin, sRepertoire()).sGetChaine());
        if (!pclOptions() || pclOptions()->pGetCbParamCatalogue()->bEstVide() ||
            pclOptions()->pGetNbEtats()->eGenre != stNBETATSIMAGE::CHAMP)
            return;
        const CTReference<ISaisieImageFDCOption> pclGardees(pclOptions());
        ISaisieImageFDCRetourCatalogue stEtats;
        // Copies the part that the request and the answer share: the control names and their
        // values.
        static_cast<stCHAMPSIMAGE&>(stEtats) = stDemandeEtats(*pclGardees);
        const int nAvant = stEtats.tabValeurs[0];
        stEtats.tabValeurs[0] = nEtatsImage(sCheminAbsolu().c_str(), nAvant);
        // The module hears of it only if the number of states differs from the one it gave.
        if (stEtats.tabValeurs[0] != nAvant) nAppelleCallBacks(*pclGardees->pGetLstRetourCatalogue(), &stEtats);
    }

    // A picture of the catalogue brings its number of states, and the edges that don't stretch.
    void ChoisitAuCatalogue()
    {
        const CDansDialogue clDedans(*this);
        const CTReference<ISaisieImageFDCOption> pclGardees(pclOptions());
        const stNBETATSIMAGE& stEtats = *pclGardees->pGetNbEtats();
        const ISaisieImageFDCParamCatalogue stDemande = stDemandeEtats(*pclGardees);
        SIZE taille{};
        pclGardees->GetTaille(taille);
        // An input without states limits the catalogue to 1. A negative height becomes 0, while 48
        // stays 48.
        ICatalogueImagesHote::stCHOIX stChoix{.sRepertoire = sRepertoire(),
                                              .sImage = {},
                                              .nEtatsMax =
                                                  stEtats.eGenre == stNBETATSIMAGE::AUCUN ? 1 : stEtats.nNombre,
                                              .nNbEtats = stDemande.tabValeurs[0],
                                              .nTaille = std::max<int>(taille.cy, 0)};
        const HWND hDialogue = m_pcl->clGetFenetre().clGetRacine().clGetVue().hGetFenetre();
        if (!CCatalogueImagesHote().bChoisit(hDialogue, stChoix) || !pclGetChamp()) return;
        gestes::Saisit(*m_pcl, stChoix.sImage.sGetChaine());

        ISaisieImageFDCRetourCatalogue stReponse;
        stReponse.tabChamps = stDemande.tabChamps;
        // The number of states comes from the choice; the steps go back as the module gave them.
        stReponse.tabValeurs = {stChoix.nNbEtats, stDemande.tabValeurs[1]};
        if (const auto pstDecor = pGetDecorCatalogue(stChoix.sImage)) {
            // The bit cast compiles only while the decoration is exactly as large as 16 integers
            // of 32 bits, 64 bytes. A picture without a decoration leaves this and the two
            // properties at their defaults.
            stReponse.tabDescription = std::bit_cast<std::array<std::int32_t, 16>>(*pstDecor);
            stReponse.nProprieteMode = stEtats.nProprieteMode9;
            stReponse.nProprieteImage = stEtats.nProprieteOptions9;
        }
        nAppelleCallBacks(*pclGardees->pGetLstRetourCatalogue(), &stReponse);
    }

    IFDCSaisieImage* m_pclSaisie = nullptr; // the one that the dialog made, while it keeps it
    std::u16string m_sDernier;              // path that the dialog knows

private:
    // What the dialog has in the controls for states and steps.
    static ISaisieImageFDCParamCatalogue stDemandeEtats(ISaisieImageFDCOption& clOptions)
    {
        const stNBETATSIMAGE& stEtats = *clOptions.pGetNbEtats();
        ISaisieImageFDCParamCatalogue st;
        st.tabChamps = {stEtats.sChamp, stEtats.sChampEtapes};
        clOptions.pGetCbParamCatalogue()->Appelle(&st);
        return st;
    }

    // Callbacks find the dialog's controls by their names, as its actions do.
    class CDansDialogue
    {
    public:
        // The guard is a member declared first, so it is in place before this body changes the
        // context and is destroyed last. The reference keeps the input, and through it the
        // options, in existence if a callback drops its own.
        explicit CDansDialogue(CCheminsChamp& cl) : m_pclSaisie(cl.m_pclSaisie)
        {
            CExecuteur::clGet().pclChangeContexte(&cl.m_pcl->clGetFenetre());
        }

    private:
        const CExecuteur::CGarde m_clGarde{CExecuteur::clGet(), true};
        const CTReference<IFDCSaisieImage> m_pclSaisie;
    };

    bool bCommunPermis() const override { return true; }
    // Null until an input has attached itself through Initialise, and again once that input is
    // destroyed; callers test it each time.
    ISaisieImageFDCOption* pclOptions() const { return m_pclSaisie ? m_pclSaisie->pGetOptions() : nullptr; }
    CXYString sRepertoire() const { return pclOptions() ? pclOptions()->pszGetRepertoire() : u""; }

    // A bare name is that of a file beside the window, where its control finds it too.
    std::u16string sCheminAbsolu() const
    {
        char16_t szAbsolu[MAX_PATH] = {};
        const std::u16string s = sChemin();
        if (s.empty() || sRepertoire().bEstVide()) return s;
        const CXYString sVoisin = sChaineFormatee(u"%s\\%s", sRepertoire().sGetChaine(), s.c_str());
        if (bFichierExiste(sVoisin)) return sVoisin.sGetChaine();
        return bCheminAbsolu(szAbsolu, s.c_str(), sRepertoire()) ? szAbsolu : s;
    }
};

class CSaisieImageHote : public CImplAddRefRelease<IFDCSaisieImage>, public IChoixImageSaisie
{
public:
    CSaisieImageHote(const char16_t* pszChamp, ISaisieImageFDCOption* pclOptions)
        : m_clLien(pszChamp), m_pclOptions(pclOptions)
    {
    }
    ~CSaisieImageHote() override
    {
        // A later input may have attached itself to the same control, so the pointer is cleared
        // only if it is still this one.
        if (CCheminsChamp* pcl = m_clLien.pclGetConnu(); pcl && pcl->m_pclSaisie == this) pcl->m_pclSaisie = nullptr;
    }

    // The last input to do this on a control becomes the one whose options and callbacks are used.
    // The view is then notified, because the options change which buttons tabGetBoutons gives.
    void Initialise() override
    {
        const auto pcl = m_clLien.pclGet();
        if (!pcl) return;
        pcl->m_pclSaisie = this;
        pcl->pclGetChamp()->clGetFenetre().clGetVue().SignaleChamp(*pcl->pclGetChamp());
    }
    void FixeTextes(const CTStringPL& clChemins) override
    {
        const auto pcl = m_clLien.pclGet();
        if (!pcl) return;
        m_clAvant = clChemins;
        pcl->FixeTextes(clChemins);
        // Recorded so that a path set by the program isn't reported by OnSaisie as a change made
        // by the user.
        pcl->m_sDernier = pcl->sChemin();
    }
    // A path that was typed is kept as those that are chosen.
    void GetTextes(CTStringPL& clChemins) override
    {
        const auto pcl = m_clLien.pclGet();
        if (!pcl) return;
        pcl->GetTextes(clChemins);
        for (int i = 0; i < clChemins.nGetNb(); ++i) {
            CTStringML& cl = clChemins.clGetElement(i);
            const CXYString sChemin = cl.m_clTexte.pszGetChaine();
            // A path equal to the one given for its language goes back exactly as it came; the
            // others are first put into the form that is kept, relative to the options' directory.
            if (!(sChemin == m_clAvant.sGetTexteLangue(cl.m_nLangue)))
                cl.m_clTexte =
                    sCheminGarde(sChemin, m_pclOptions ? m_pclOptions->pszGetRepertoire() : u"").sGetChaine();
        }
    }
    CXYString sGetChemin() override { return m_clLien.pclGet() ? m_clLien.pclGet()->sChemin().c_str() : u""; }
    void FixeLibelle(const char16_t* pszLibelle) override { m_clLien.FixeLibelle(pszLibelle); }
    ISaisieImageFDCOption* pGetOptions() override { return m_pclOptions.pclGet(); }
    void Parcourt() override
    {
        if (const auto pcl = m_clLien.pclGet()) pcl->Parcourt();
    }

    CTLienChamp<CCheminsChamp> m_clLien;

private:
    const CTReference<ISaisieImageFDCOption> m_pclOptions;
    // Paths as the module last set them, against which GetTextes tells what has changed.
    CTStringPL m_clAvant;
};

// ---- Services -------------------------------------------------------------------------------------------------------

class CServiceSaisieMultilangue : public IServiceSaisieMultilangue
{
public:
    // Makes no search, so the control need not exist yet; pCherche instead returns null when it
    // can't be found now.
    CTReference<ISaisieMultilangue> pCree(const char16_t* pszChamp) override
    {
        return clCreeCompte<CSaisieMultilangueHote>(pszChamp);
    }
    CTReference<ISaisieMultilangue> pCherche(const char16_t* pszChamp) override
    {
        const auto pcl = clCreeCompte<CSaisieMultilangueHote>(pszChamp);
        return pcl->m_clLien.pclGet() ? pcl : nullptr;
    }
};

class CServiceSaisieImage : public IServiceSaisieImage
{
public:
    CTReference<IFDCSaisieImage> pCree(const char16_t* pszChamp, ISaisieImageFDCOption* pclOptions) override
    {
        return clCreeCompte<CSaisieImageHote>(pszChamp, pclOptions);
    }
    // Prefers the input already attached to the control, with its options. Failing that, it
    // returns the new one, which has no options and isn't attached, so it adds no buttons of its
    // own.
    CTReference<IFDCSaisieImage> pCherche(const char16_t* pszChamp) override
    {
        const auto pcl = clCreeCompte<CSaisieImageHote>(pszChamp, nullptr);
        const auto pclChemins = pcl->m_clLien.pclGet();
        if (!pclChemins) return nullptr;
        return CTReference<IFDCSaisieImage>(pclChemins->m_pclSaisie ? pclChemins->m_pclSaisie : pcl.pclGet());
    }
};

// In the window whose program asks.
class CServiceLocalisation : public IObjetHote, public ILocalisateurChampHote
{
public:
    bool bMontreChamp(HWND, const CXYString& sChamp, const CXYString& sGroupe) override
    {
        // Tries the control, then its group, and stops at the first that ends up displayed and can
        // take the focus.
        for (const CXYString& s : {sChamp, sGroupe}) {
            auto* pcl = s.bEstVide() ? nullptr
                                     : dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(s.sGetChaine()).pcl);
            if (!pcl) continue;
            gestes::Montre(*pcl);
            // Showing a control may run code of the dialog that closes it, so it must be found
            // alive before it is asked anything.
            if (!CElementDialogue::bVivant(pcl) || !pcl->bAffiche()) continue;
            pcl->clGetFenetre().clGetVue().FixeFocus(*pcl);
            return true;
        }
        return false;
    }
};

class CServiceNormeProgrammation : public IServiceNormeProgrammation
{
public:
    bool bEdite(const CXYString& sElement, CXYBuffer& clNorme, HWND hParent) override
    {
        constexpr std::u16string_view ABANDON = u"\x04";
        // The length is passed because the buffer holds bytes with a count, not necessarily a
        // terminated string.
        const CXYString sAvant =
            sXYStringDepuisUTF8Longueur(reinterpret_cast<const char*>(clNorme.pGetDonnees()), clNorme.nGetLongueur());
        CExecuteur::clGet().FixeParent(hParent);
        const std::u16string s = sTexteDe(
            CExecuteur::clGet().clAppelleProcedure({0,
                                                    {u"SQ_pszSaisieTexte", std::int64_t{EVT_PROCEDURE},
                                                     sTexteHote(TEXTE_NORME, sElement), sAvant.sGetChaine()}}));
        // This exact one-character answer means that the user gave up, and the buffer stays
        // untouched. An empty answer isn't the same: it is stored as the new name.
        if (s == ABANDON) return false;
        const CXYStringA sOctets = sUTF8DepuisXYString(s.c_str());
        return clNorme.nAffecte(sOctets.sGetChaine(), sOctets.nGetLongueur()) == TEXTE_OK;
    }
};
} // namespace

// Made at the first call and kept until the program ends; callers get a reference and don't own
// it. The three functions below work alike.
IObjetHote& clGetServiceLocalisation()
{
    static CServiceLocalisation s_cl;
    return s_cl;
}

IServiceNormeProgrammation& clGetServiceNormeProgrammation()
{
    static CServiceNormeProgrammation s_cl;
    return s_cl;
}

IServiceSaisieMultilangue& clGetServiceSaisieMultilangue()
{
    static CServiceSaisieMultilangue s_cl;
    return s_cl;
}

IServiceSaisieImage& clGetServiceSaisieImage()
{
    static CServiceSaisieImage s_cl;
    return s_cl;
}
