// A new window for the desktop, before it is opened: its kind, its size, its picture and its name. It has no document
// yet, so that its element takes the choices at once.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/base/creation_wizard.h"

#include <algorithm>

namespace {
constexpr const char16_t* TAILLES = u"SELTAILLE";
constexpr stOPTIONAFFIMAGE OPTIONS_USUELLES{.dwAffichage = 3, .nTransparence = 1};
constexpr int PAGE_GENRE = 1, PAGE_TAILLE = 8, PAGE_IMAGE = 9, PAGE_AVANTFIN = 19;

// In the order of the list; the first one stands for what was typed, the last one for the whole screen.
constexpr struct
{
    UINT nIdTexte;
    SIZE taille;
    int nImage;
} LIGNES[] = {{2514, {}, 2},          {2515, {640, 480}, 3},   {2516, {800, 600}, 4}, {2517, {1024, 768}, 5},
              {2518, {1152, 864}, 6}, {2519, {1280, 1024}, 7}, {2512, {}, 0}};
constexpr int LIGNE_LIBRE = 1, LIGNE_MAXIMISEE = static_cast<int>(std::size(LIGNES));

// What each kind of window begins with.
constexpr struct
{
    int nId;
    int tabValeurs[3]; // standard, parent of other windows, simple
} REGLAGES[] = {{PROP_ATTGENREMDI, {0, 1, 0}},    {PROP_ATTBARREDETITRE, {1, 1, 0}},
                {PROP_ATTMENUSYSTEME, {1, 1, 0}}, {PROP_ATTICONEREDUCTION, {1, 1, 0}},
                {PROP_ATTICONEAGRAND, {1, 1, 0}}, {PROP_ATTDEPLACECLIENT, {0, 0, 1}},
                {PROP_ATTREDIMEN, {1, 1, 0}},     {PROP_ATTGRIP, {1, 1, 0}},
                {PROP_BARREDEMESSAGE, {0, 1, 1}}, {PROP_ATTTYPECADRE, {0, 0, 1}}};

class CFAssFenetre final : public CFAssCreation
{
public:
    // The kind of documents finds names that are free.
    CFAssFenetre(CDocKXTemplate& clModele, CObjetFenetre& clObjet, HWND hParent);

    const CXYString& sGetNomChoisi() const { return m_sNomChoisi; }
    CObjetFenetre* pGetObjetFenetre() override { return &m_clObjet; }

private:
    enum eGENRE
    {
        GENRE_STANDARD,
        GENRE_MERE, // of other windows
        GENRE_SIMPLE
    };

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void Valide() override;
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;

    template <eGENRE eGenre>
    void Choisit();
    void MajImagesGenre() const;
    void AppliqueGenre();
    void OnChoixTaille();
    void OnTailleEditee();
    void OnOptionImage() { m_clOptionImage.MajEtatChamps(); }

    CDocKXTemplate& m_clModele;
    CObjetFenetre& m_clObjet;
    eGENRE m_eGenre = GENRE_STANDARD, m_eGenreVu = GENRE_STANDARD; // when its page was entered
    COptionAffImage m_clOptionImage{OPTIMAGE_TOUT};
    CPtrObjetChampHote m_pclImageFond, m_pclIcone;
    CXYString m_sNomChoisi;
};

CFAssFenetre::CFAssFenetre(CDocKXTemplate& clModele, CObjetFenetre& clObjet, HWND hParent)
    : CFAssCreation(stCREATIONONGLET{nullptr, *clObjet.pGetFenetre(), hParent, u"AssFenVierge"}),
      m_clModele(clModele),
      m_clObjet(clObjet)
{
    constexpr unsigned IMAGES_FOND = 7, IMAGES_ICONE = 1;
    const auto pCree = [this](int nId, unsigned nGenre, auto&& fRegle) {
        const CTReference<CSaisieImageFDCOptionBase> pclOptions = CFAssFenetre::pCreeSaisieImage();
        pclOptions->RemplaceParValeurUnique(nGenre);
        fRegle(*pclOptions);
        return pCreeObjetChampHote(pszGetNomChampPropriete(nId), clGetChamps(), pclOptions);
    };
    m_pclImageFond = pCree(PROP_IMAGEFOND, IMAGES_FOND,
                           [](auto& cl) { cl.FixeProprietes9Images(PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES); });
    m_pclIcone = pCree(PROP_ATTICONE, IMAGES_ICONE, [](auto& cl) { cl.m_tabExtensions = {u"ico"}; });
}

CFAssFenetre::tACTIONS CFAssFenetre::pGetTableActions()
{
    using C = CFAssFenetre;
    static const CActions s_cl(CFAssCreation::pGetTableActions(), {{u"TAI", &C::OnChoixTaille},
                                                                   {u"MHL", &C::OnTailleEditee},
                                                                   {u"STD", &C::Choisit<GENRE_STANDARD>},
                                                                   {u"MDI", &C::Choisit<GENRE_MERE>},
                                                                   {u"SIMPLE", &C::Choisit<GENRE_SIMPLE>},
                                                                   {u"OPTIONIMG", &C::OnOptionImage}});
    return s_cl;
}

void CFAssFenetre::nInitDialogue()
{
    constexpr int IMAGES_TAILLES = 108;
    CFAssCreation::nInitDialogue();
    MajImagesGenre();
    const int nChoisie = nListeSelectionN(TAILLES, 1);
    nListeVide(TAILLES);
    for (const auto& st : LIGNES)
        if (st.nImage)
            AjouteElementListeResImage(TAILLES, st.nIdTexte, IMAGES_TAILLES, st.nImage);
        else
            AjouteElementListeRes(TAILLES, st.nIdTexte);
    if (nChoisie > 0) nListeSelectionne(TAILLES, nChoisie);
    OnTailleEditee();
    m_clOptionImage.Remplit(pGetFiltreFonc(), &m_clObjet);
    CAny clValeur;
    bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    const stOPTIONAFFIMAGE stOptions = stOptionAffImageDepuisAny(clValeur);
    m_clOptionImage.Selectionne(stOptions == stOPTIONAFFIMAGE() ? OPTIONS_USUELLES : stOptions);
    OnOptionImage();
}

// ---- Kind and size --------------------------------------------------------------------------------------------------

template <CFAssFenetre::eGENRE eGenre>
void CFAssFenetre::Choisit()
{
    m_eGenre = eGenre;
    MajImagesGenre();
}

void CFAssFenetre::MajImagesGenre() const
{
    constexpr int CHOISI = 0x40C0FF, SANS_FOND = static_cast<int>(0xFF000000);
    for (int i = GENRE_STANDARD; i <= GENRE_SIMPLE; ++i)
        EcritPropChamp(sChaineFormatee(u"IMAGE%d", i + 1), PROP_COULEURFOND, i == m_eGenre ? CHOISI : SANS_FOND);
}

void CFAssFenetre::AppliqueGenre()
{
    for (const auto& st : REGLAGES) SetProprieteEntier(st.nId, st.tabValeurs[m_eGenre]);
    if (m_eGenre == GENRE_MERE) nListeSelectionne(TAILLES, LIGNE_MAXIMISEE);
    OnTailleEditee();
    m_eGenreVu = m_eGenre;
}

void CFAssFenetre::OnChoixTaille()
{
    const int nLigne = nListeSelectionN(TAILLES, 1);
    if (nLigne <= LIGNE_LIBRE || nLigne >= LIGNE_MAXIMISEE) return;
    SetProprieteEntier(PROP_LARGEURINITIALE, LIGNES[nLigne - 1].taille.cx);
    SetProprieteEntier(PROP_HAUTEURINITIALE, LIGNES[nLigne - 1].taille.cy);
}

// The list follows what was typed.
void CFAssFenetre::OnTailleEditee()
{
    if (nListeSelectionN(TAILLES, 1) == LIGNE_MAXIMISEE) return;
    const SIZE taille{nGetPropriete(PROP_LARGEURINITIALE), nGetPropriete(PROP_HAUTEURINITIALE)};
    const auto* pst = std::ranges::find_if(
        LIGNES, [&](const auto& st) { return st.taille.cx == taille.cx && st.taille.cy == taille.cy; });
    nListeSelectionne(TAILLES, pst == std::end(LIGNES) ? LIGNE_LIBRE : static_cast<int>(pst - LIGNES) + 1);
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

int CFAssFenetre::MajNavigationPage(int nPage, bool bAvant)
{
    switch (nPage) {
    case PAGE_GENRE:
        if (!bAvant) break;
        if (m_eGenre != m_eGenreVu) AppliqueGenre();
        return PAGE_TAILLE;
    case PAGE_TAILLE:
        return bAvant ? PAGE_IMAGE : PAGE_GENRE;
    case PAGE_IMAGE:
        return bAvant ? int{PAGE_FIN} : PAGE_TAILLE;
    case PAGE_AVANTFIN:
        if (!bAvant) return PAGE_TAILLE;
        break;
    }
    return CFAssCreation::MajNavigationPage(nPage, bAvant);
}

void CFAssFenetre::InitPageLiaison(int nPage, bool bAvant)
{
    if (nPage == PAGE_GENRE && bAvant) {
        m_eGenreVu = m_eGenre;
        MajImagesGenre();
    }
    CFAssCreation::InitPageLiaison(nPage, bAvant);
}

// A name that another window has, or that can't be one, is kept out; the user may take a free one like it.
int CFAssFenetre::nVerifieNomElement(CEBase&, CXYString*)
{
    constexpr UINT NOM_INVALIDE = 5969;
    const CXYString sSaisi = sGetPropriete(PROP_NOM);
    if (bMemeNom(sSaisi, m_clObjet.sGetNom())) return DIALOGUE_VALIDE; // which the new window has already
    CXYString sPropose = sSaisi;
    m_clModele.sGetNomLogiqueUnique(sPropose);
    if (bMemeNom(sSaisi, sPropose)) return DIALOGUE_VALIDE;
    if (nMessageHote(pHandleFenetre(), NOM_INVALIDE, MB_YESNO | MB_ICONQUESTION, sSaisi, sPropose) != IDYES)
        return DIALOGUE_RESTE;
    SetProprieteTexte(PROP_NOM, sPropose);
    return DIALOGUE_VALIDE;
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CFAssFenetre::Valide()
{
    constexpr int OUVERTURE_CENTREE = 3, OUVERTURE_MAXIMISEE = 4;
    CAny clValeur;
    bGetValeurPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    stOPTIONAFFIMAGE stOptions = stOptionAffImageDepuisAny(clValeur);
    m_clOptionImage.Lit(stOptions);
    clValeur.FixeBuffer(&stOptions, sizeof stOptions);
    SetPropriete(PROP_ATTOPTIONIMAGE, clValeur);
    SetProprieteEntier(PROP_ATTMODEOUVREDESKTOP,
                       nListeSelectionN(TAILLES, 1) == LIGNE_MAXIMISEE ? OUVERTURE_MAXIMISEE : OUVERTURE_CENTREE);
    CFAssCreation::Valide();
}

int CFAssFenetre::nVerifieAvantApplication(bool /*bSimpleQuestion*/)
{
    m_sNomChoisi = sGetPropriete(PROP_NOM);
    bCollecteProprietes();
    return DIALOGUE_VALIDE;
}

// As the makers of new windows use wizards.
class CAssistantBureau final : public IAssistantFenetre
{
public:
    CAssistantBureau(CDocKXTemplate& clModele, CObjetFenetre& clObjet, HWND hParent)
        : m_clAssistant(clModele, clObjet, hParent), m_clFenetre(*clObjet.pGetFenetre())
    {
    }
    bool bOuvre() override { return m_clAssistant.nOuvreModal() == DIALOGUE_VALIDE; }
    bool bApplique() override
    {
        const SIZE tailleAvant = m_clFenetre.GetTaille();
        if (!m_clAssistant.bAppliqueModifications()) return false;
        const SIZE taille = m_clFenetre.GetTaille();
        m_clFenetre.ModifieTaille(tailleAvant, false);
        m_clFenetre.ModifieTaille(taille, true); // what the template anchored follows
        return true;
    }
    CXYString sGetNom() override { return m_clAssistant.sGetNomChoisi(); }

private:
    CFAssFenetre m_clAssistant;
    CEFenetre& m_clFenetre;
};

const CClasseAssistantFenetre s_clClasse(ASSISTANT_BUREAU,
                                         [](CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre&,
                                            HWND hParent) -> std::unique_ptr<IAssistantFenetre> {
                                             return std::make_unique<CAssistantBureau>(clModele, clObjet, hParent);
                                         });
} // namespace
