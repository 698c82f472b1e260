// The descriptions of controls that show an internal window. The ordinary one chooses it among pictures of those that
// the project has, and may have the user swipe from one record to the next.

#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/repeated_content.h"
#include "description/sections/style_section.h"
#include "dialogs/controls/internal_window_combo.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/animation_part.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>

namespace {

constexpr const char16_t *VOLETS = u"ONGINFO", *ANIMATION = u"BtnConfigureAnimationSwipe",
                         *LIBELLE_CACHE = u"LIB_ATTNBELEMENTCACHESWIPE";
constexpr int VOLET_CONTENU_CHAMP = 5, VOLET_STYLE = 8;
// Row numbers in the list, counted from 1; they must match the order in which RemplitFenetres adds
// the two fixed rows.
constexpr int LIGNE_AUCUNE = 1, LIGNE_NOUVELLE = 2; // then the windows

// Used as it is for TYPE_IFRAMEACTIONBAR, which has no list of windows to choose from.
class CFOngletIFrameBase : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;
};

class CFOngletIFrame final : public CFOngletIFrameBase
{
public:
    using CFOngletIFrameBase::CFOngletIFrameBase;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletIFrameBase::pGetTableActions(),
                                   {{u"DBLFENINTERNE", &CFOngletIFrame::Valide},
                                    {u"OnConfigureAnimationSwipe", &CFOngletIFrame::OnConfigureAnimation}});
        return s_cl;
    }
    void nInitDialogue() override;
    int nGetProprieteInitiale() override { return PROP_ATTFENETREINTERNE; }
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override
    {
        // A new window that the user asked for is created before the base class does its checks,
        // so that the property already names it.
        CreeFenetreVoulue();
        return CFOngletIFrameBase::nVerifieNomElement(clElement, psNom);
    }
    void CreeFenetreVoulue();

    // ---- The windows to choose from
    void RemplitFenetres();
    static int DessineFenetre(HDC hDC, SIZE* pTaille, int nIndice, void* pOnglet);
    bool bDessineMarqueComposant(HDC hDC);

    // ---- Swiping
    void MajEtatVoletContenu(CKXDialUICmd& clCommande);
    void MajEtatSelonBalayage(CKXDialUICmd& clCommande);
    void MajLibelleCache(CKXDialUICmd&);
    void MajEtatMemeContenu(CKXDialUICmd& clCommande);
    void OnConfigureAnimation();
    void AfficheVoletStyle() override;

    const CXYString m_sListe = pszGetNomChampPropriete(PROP_ATTFENETREINTERNE);
    CBrowseFenetreInterne m_clFenetres;
    // Filled as rows are drawn, by index in m_clFenetres. A null entry means that no preview could
    // be had, and it isn't asked for again.
    std::map<int, CTReference<IImagePeinture>> m_tabApercus; // previews that were seen
    CTReference<IImagePeinture> m_clMarqueComposant;
};

void CFOngletIFrame::nInitDialogue()
{
    constexpr int FONCTION_ANIMATION = 22;
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The list has its rows before the base class initialises the tab.
    if (!m_bModeGabaritChamp) RemplitFenetres();
    CFOngletIFrameBase::nInitDialogue();
    if (m_bModeGabaritChamp) return;
    if (IFilterFoncEd* pclFiltre = pGetFiltreFonc())
        nAppliqueEtatFiltre(ANIMATION,
                            stFiltreFoncPourElement(*pclFiltre, FONCTION_ANIMATION, pGetObjetFenetre(), m_pclElement));
    // An empty property may stand for either fixed row, as both have an empty value, so the first
    // one is chosen explicitly.
    if (sGetPropriete(PROP_ATTFENETREINTERNE).bEstVide()) nListeSelectionne(m_sListe, LIGNE_AUCUNE);

    using C = CFOngletIFrame;
    AjouteMajUIInd<&C::MajEtatVoletContenu>(VOLETS, VOLET_CONTENU_CHAMP);
    for (const int nId : {PROP_ATTNBELEMENTCACHESWIPE, PROP_ATTPOSENREGCOURANTSWIPEFI, PROP_BALAYAGEVERTICAL})
        AjouteMajUI<&C::MajEtatSelonBalayage>(pszGetNomChampPropriete(nId));
    AjouteMajUI<&C::MajEtatSelonBalayage>(ANIMATION);
    AjouteMajUI<&C::MajLibelleCache>(LIBELLE_CACHE);
    AjouteMajUI<&C::MajEtatMemeContenu>(pszGetNomChampPropriete(PROP_ATTMEMEINSTANCEPARLIGNEZR));
}

// ---- The windows to choose from -------------------------------------------------------------------------------------

void CFOngletIFrame::RemplitFenetres()
{
    constexpr UINT MSG_DESSIN = 0x741, MSG_REDESSINE = 0x745;
    const HWND hListe = pHandleChamp(m_sListe);
    // The list gets the drawing function and this tab as its argument, which comes back as
    // pOnglet; the tab has to exist as long as the list draws.
    SendMessageW(hListe, MSG_DESSIN, reinterpret_cast<WPARAM>(&DessineFenetre), reinterpret_cast<LPARAM>(this));
    SendMessageW(hListe, MSG_REDESSINE, 1, 0);

    CObjetFenetre* pclObjet = pGetObjetFenetre();
    m_clFenetres.AjouteFenetresProjet(pclObjet ? pclObjet->pGetProjet() : nullptr);
    m_clFenetres.AjouteFenetresComposants();
    // An internal window isn't offered as the content of a control that lies in it.
    if (pclObjet && pclObjet->nGetType() == FENETRE_INTERNE) m_clFenetres.RetireLibelle(pclObjet->sGetNom());
    const CXYString sChoisie = m_pclElement->sLitProp(PROP_ATTFENETREINTERNE);
    // A chosen window that is in neither the project nor the components gets a row too, so that
    // the list can still show the present value.
    if (!sChoisie.bEstVide() && m_clFenetres.nChercheValeur(sChoisie) < 0) m_clFenetres.AjouteInconnue(sChoisie);

    nListeVide(m_sListe);
    AjouteElementListeTexteValeurChaine(m_sListe, u"<Aucune>", u"AUCUNEFENINTERNE.BMP", u"");
    AjouteElementListeTexteValeurChaine(m_sListe, u"<Nouvelle fenêtre interne>", u"NEWFENINTERNE.BMP", u"");
    for (const CBrowseFenetreInterne::stENTREE& st : m_clFenetres.tabGetEntrees())
        AjouteElementListeTexteValeurChaine(m_sListe, st.sLibelle, nullptr, st.sValeur);
    nListeSelectionne(m_sListe, LIGNE_AUCUNE);
}

int CFOngletIFrame::DessineFenetre(HDC hDC, SIZE* pTaille, int nIndice, void* pOnglet)
{
    auto& clOnglet = *static_cast<CFOngletIFrame*>(pOnglet);
    // Rows count from 0 here, unlike in the selection: 0 and 1 are the fixed rows, which get no
    // preview, and row 2 is entry 0.
    nIndice -= LIGNE_NOUVELLE;
    if (nIndice < 0 || nIndice >= std::ssize(clOnglet.m_clFenetres.tabGetEntrees())) return 0;
    auto [it, bNouveau] = clOnglet.m_tabApercus.try_emplace(nIndice);
    // Previews are made when their row is first drawn, so opening the tab doesn't wait for all of
    // them.
    if (bNouveau) it->second = clOnglet.m_clFenetres.pCreeApercu(nIndice);
    const bool bComposant = !clOnglet.m_clFenetres.tabGetEntrees()[nIndice].sComposant.bEstVide();
    // Also keeps a width or height of 0 out of the divisions below.
    if (!it->second || !it->second->nGetLargeur() || !it->second->nGetHauteur())
        return bComposant && clOnglet.bDessineMarqueComposant(hDC);

    // The picture gets as large as fits, in its own proportions.
    const SIZE taille{it->second->nGetLargeur(), it->second->nGetHauteur()};
    // The 1.0 stops small pictures from being enlarged. A picture of 400 by 200 in a space of 100
    // by 100 has the scale 0.25: it becomes 100 by 50 and starts at y = 25.
    const double dEchelle = std::min({1.0, double(pTaille->cx) / taille.cx, double(pTaille->cy) / taille.cy});
    const int nLargeur = static_cast<int>(taille.cx * dEchelle), nHauteur = static_cast<int>(taille.cy * dEchelle);
    const int x = (pTaille->cx - nLargeur) / 2, y = (pTaille->cy - nHauteur) / 2;
    it->second->FixeRectangle({x, y, x + nLargeur, y + nHauteur});
    const bool bDessine = it->second->Dessine(hDC);
    // The mark is drawn after the picture, so it lies on top of it.
    return (bComposant && clOnglet.bDessineMarqueComposant(hDC)) || bDessine;
}

// In the corner of the windows that aren't the project's own.
bool CFOngletIFrame::bDessineMarqueComposant(HDC hDC)
{
    constexpr int TAILLE = 28;
    // Loaded at the first drawing that needs it and kept for the other rows; if it can't be
    // loaded, the next drawing tries again.
    if (CXYBuffer clOctets; !m_clMarqueComposant && g_pclImageMain && bLitFichierProduit(u"Composant.png", clOctets))
        m_clMarqueComposant = CTReference<IImagePeinture>::Adopte(
            g_pclImageMain->pChargeDonnees(clOctets.pGetDonnees(), clOctets.nGetLongueur(), nullptr));
    if (!m_clMarqueComposant) return false;
    m_clMarqueComposant->FixeRectangle({0, 0, TAILLE, TAILLE});
    return m_clMarqueComposant->Dessine(hDC);
}

// The new window stays open, and the control shows it.
void CFOngletIFrame::CreeFenetreVoulue()
{
    // Only an empty property together with the selected second row asks for a new window; a
    // property that already names one is left alone.
    if (m_bModeGabaritChamp || !sGetPropriete(PROP_ATTFENETREINTERNE).bEstVide() ||
        nListeSelectionN(m_sListe, 1) != LIGNE_NOUVELLE)
        return;
    const CXYString sNom = sCreeFenetreInterne();
    const CContexteElementTemporaire clContexte(this);
    // No name means that no window was created, and the property stays empty.
    if (sNom.bEstVide()) return;
    // The list was filled before this window existed, so it needs a row whose value is the name
    // that the property gets.
    AjouteElementListeTexteValeurChaine(m_sListe, sNom, u"NEWFENINTERNE.BMP", sNom);
    SetProprieteTexte(PROP_ATTFENETREINTERNE, sNom);
}

// ---- Swiping --------------------------------------------------------------------------------------------------------

constexpr UINT IDS_SANSBALAYAGE = 23620;

void CFOngletIFrame::MajEtatVoletContenu(CKXDialUICmd& clCommande)
{
    // A browsed file or item is enough to open this pane, while the options for swiping themselves
    // need PROP_ATTAVECSWIPE.
    const bool bParcourt = !sGetPropriete(PROP_FICHIERPARCOURU).bEstVide() ||
                           !sGetPropriete(PROP_RUBRIQUEPARCOURUE).bEstVide() ||
                           nGetProprieteConvertie(PROP_ATTAVECSWIPE);
    DefinitEtatActivation(clCommande, bParcourt, IDS_SANSBALAYAGE);
}

void CFOngletIFrame::MajEtatSelonBalayage(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, nGetProprieteConvertie(PROP_ATTAVECSWIPE) != 0, IDS_SANSBALAYAGE);
}

// Half of the cache lies on each side of the window that is shown.
void CFOngletIFrame::MajLibelleCache(CKXDialUICmd&)
{
    constexpr UINT IDS_FENETRES = 23462;
    constexpr int CACHE_MINIMUM = 3;
    // Values below 3 count as 3. The whole division leaves out the window that is shown: 3 gives 1
    // on each side, 5 gives 2, and an unset 0 gives 1.
    const int nDeChaqueCote = std::max(nGetPropriete(PROP_ATTNBELEMENTCACHESWIPE), CACHE_MINIMUM) / 2;
    CString sTexte;
    if (bFormateSectionRessource(nDeChaqueCote > 1, IDS_FENETRES, sTexte, nDeChaqueCote))
        EcritPropChamp(LIBELLE_CACHE, PROP_LIBELLE, sTexte.GetString());
}

void CFOngletIFrame::MajEtatMemeContenu(CKXDialUICmd& clCommande)
{
    MontreSiRepete(clCommande, *m_pclElement, bPlateformeMobile());
}

// The settings of the animation are a visual part of the control.
void CFOngletIFrame::OnConfigureAnimation()
{
    EcritValeurChampEntier(VOLETS, VOLET_STYLE);
    // The style pane is opened before the search, so that the part is selected in a pane that
    // shows. Without an animation part the pane just stays open.
    OnVoletChange(VOLET_STYLE, true);
    for (std::size_t i = 0; i < m_tabStyleElements.size(); ++i)
        if (dynamic_cast<CStyleElementAnimation*>(m_tabStyleElements[i].pclGet()))
            return clGetSectionStyle().Selectionne(static_cast<int>(i));
}

// Animations are pictured in the direction in which the user swipes.
void CFOngletIFrame::AfficheVoletStyle()
{
    for (const CTReference<CStyleElement>& pcl : m_tabStyleElements)
        if (auto* pclAnimation = dynamic_cast<CStyleElementAnimation*>(pcl.pclGet());
            pclAnimation && !m_bModeGabaritChamp)
            pclAnimation->clGetListe().FixeJeuImages(nGetPropriete(PROP_BALAYAGEVERTICAL) == 0);
    CFOngletIFrameBase::AfficheVoletStyle();
}

const CClasseOnglet<CFOngletIFrameBase> s_clClasseBase{TYPE_IFRAMEACTIONBAR};
const CClasseOnglet<CFOngletIFrame> s_clClasse{TYPE_FENETREINTERNE};

} // namespace
