#include "conversion/capture/capture_engine.h"

#include "base/buffers/buffer_variants.h"
#include "base/drawing/image_options_record.h"
#include "base/text/dates_and_colours.h"
#include "base/values/variant_value.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {
constexpr int CADRE_AUCUN = 1, CADRE_SAISIE = 5, CADRE_GRAVE = 7;

// In all languages of the window: what was captured has one text.
void Ecrit(CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    if (clElement.nIndicePropAgencement(nPropriete) >= 0 && clElement.nGetNbAgencements() > 0)
        clElement.bEcritPropTousAgencements(nPropriete, clValeur);
    else
        clElement.bEcritProp(nPropriete, clValeur);
}
void Ecrit(CEBase& clElement, int nPropriete, int n) { Ecrit(clElement, nPropriete, CAny(n)); }
void Ecrit(CEBase& clElement, int nPropriete, const std::u16string& s)
{
    CAny cl;
    cl.AffecteChaine(s.c_str());
    Ecrit(clElement, nPropriete, cl);
}
void EcritBit(CEBase& clElement, int nPropriete, DWORD dwStyle, DWORD dwBits)
{
    clElement.bEcritPropBooleen(nPropriete, (dwStyle & dwBits) != 0);
}

// As it begins, and as it is shown here.
void FixeEtat(CEBase& clElement, bool bInactif)
{
    Ecrit(clElement, PROP_ETATINITIAL, bInactif ? 1 : 0);
    Ecrit(clElement, PROP_ETAT, bInactif ? 1 : 0);
}

CTReference<ILibelle> clGetCadre(const CEBase& clElement)
{
    IApparence* pcl = clElement.pGetObjetChamp();
    return CTReference<ILibelle>::Adopte(pcl ? pcl->pGetCadreLibelle() : nullptr);
}

// A piece of the window's picture as a file of the new window; false, and no property, when there is nothing to cut.
bool bDecoupe(CObjetFenetre& clObjet, const _stCHAMP_ASPIRE& st, const RECT& rc, const char16_t* pszPrefixe,
              CEBase& clElement, int nPropriete)
{
    const CXYString sFichier = clObjet.GetNomImageLibre(pszPrefixe);
    if (!st.clImage) return false;
    const RECT rcDedans = {std::max<LONG>(rc.left, 0), std::max<LONG>(rc.top, 0),
                           std::min<LONG>(rc.right, st.clImage->nGetLargeur()),
                           std::min<LONG>(rc.bottom, st.clImage->nGetHauteur())};
    const auto clPiece = CTReference<IImagePeinture>::Adopte(st.clImage->pCoupe(rcDedans));
    if (!clPiece || !clPiece->bSauve(sFichier, FORMATIMAGE_BMP)) return false;
    Ecrit(clElement, nPropriete, std::u16string(sFichier.sGetChaine()));
    return true;
}

// A new control begins with several options, or pages.
void RetireSurplus(CEBase& clElement, int nGardes)
{
    while (CEBase* pclSurplus = clElement.pGetEnfantBase(nGardes)) {
        clElement.RetireEnfant(pclSurplus);
        delete pclSurplus;
    }
}

// The picture is the whole face of the button, in its own size.
bool bDecoupeFace(CObjetFenetre& clObjet, const _stCHAMP_ASPIRE& st, const RECT& rc, const char16_t* pszPrefixe,
                  CEBase& clBouton)
{
    constexpr DWORD CENTREE = 2;
    if (!bDecoupe(clObjet, st, rc, pszPrefixe, clBouton, PROP_IMAGEFOND)) return false;
    const stOPTIONAFFIMAGE stOptions{.dwAffichage = CENTREE};
    CAny clOptions;
    clOptions.FixeBuffer(&stOptions, sizeof stOptions);
    clBouton.bEcritProp(PROP_ATTOPTIONIMAGEFOND, clOptions);
    Ecrit(clBouton, PROP_LIBELLE, std::u16string());
    return true;
}

void Nomme(CObjetFenetre& clObjet, CEBase& clElement)
{
    CXYString sNom;
    clObjet.RendNomElementUnique(sNom, clElement, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
}
} // namespace

void CalculeValeurSource(CAny& clValeur, const stSOURCEPROPRIETE& stSource, const _stCHAMP_ASPIRE& st)
{
    const RECT& rc = st.rcClient;
    switch (stSource.eSource) {
    case SOURCE_GAUCHE:
        return clValeur.AffecteEntier(static_cast<int>(rc.left));
    case SOURCE_HAUT:
        return clValeur.AffecteEntier(static_cast<int>(rc.top));
    case SOURCE_LARGEUR:
        return clValeur.AffecteEntier(static_cast<int>(rc.nLargeur()));
    case SOURCE_HAUTEUR:
        return clValeur.AffecteEntier(static_cast<int>(rc.nHauteur()));
    case SOURCE_TEXTE:
        return clValeur.AffecteChaine(st.sTexte.c_str());
    case SOURCE_STYLE:
        return clValeur.AffecteBooleen((st.dwStyle & stSource.dwParametre) != 0);
    case SOURCE_STYLEETENDU:
        return clValeur.AffecteBooleen((st.dwStyleEtendu & stSource.dwParametre) != 0);
    case SOURCE_PARAMETRE:
        return clValeur.AffecteEntier(static_cast<int>(stSource.dwParametre));
    }
}

std::unique_ptr<CEBase> CMoteurAspirateur::pCreeChamp(const _stCHAMP_ASPIRE& st, const _stCHAMP_ASPIRE* pstPrecedent,
                                                      CEFenetre& clFenetre, CObjetFenetre& clObjet,
                                                      bool bIgnoreInconnus)
{
    const _stMODELE_CHAMP& stModele = *st.pstModele;
    const stCONTEXTE stContexte{st, clFenetre, clObjet};
    if (stModele.bInconnue() && bIgnoreInconnus) return nullptr;
    if (stModele.nTypeChamp == 0) {
        CompleteChamp(stContexte, nullptr);
        return nullptr;
    }
    RECT rcCommun; // the edit part of a combo box is no control of its own
    if (pstPrecedent && stModele.nTypeChamp == TYPE_SAISIE && pstPrecedent->pstModele->nTypeChamp == TYPE_COMBO &&
        IntersectRect(&rcCommun, &st.rcClient, &pstPrecedent->rcClient))
        return nullptr;

    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(stModele.nTypeChamp, &clFenetre, nullptr, true));
    if (!pclElement) return nullptr;
    Nomme(clObjet, *pclElement);
    if (stModele.nTypeChamp != TYPE_LIBELLE && stModele.nTypeChamp != TYPE_BOUTON)
        if (const CTReference<ILibelle> clCadre = clGetCadre(*pclElement)) {
            AppliqueEtatObjet(*clCadre, CADRE_AUCUN);
            OteLibelle(*pclElement->pGetObjetChamp());
        }
    for (const auto& [nPropriete, stSource] : stModele.tabSources) {
        CAny clValeur;
        CalculeValeurSource(clValeur, stSource, st);
        Ecrit(*pclElement, nPropriete, clValeur);
    }
    CompleteChamp(stContexte, pclElement.get());
    return pclElement;
}

void CMoteurAspirateur::CompleteChamp(const stCONTEXTE& st, CEBase* pclElement)
{
    const _stCHAMP_ASPIRE& stChamp = st.stChamp;
    const eCOMPLETIONASPIRE eCompletion = stChamp.pstModele->eCompletion;
    if (eCompletion == COMPLETION_BARREETAT) {
        st.clFenetre.bEcritPropBooleen(PROP_BARREDEMESSAGE, true);
        return;
    }
    if (eCompletion == COMPLETION_BARRE) return DecoupeBarre(st);
    if (!pclElement) return;
    switch (eCompletion) {
    case COMPLETION_IMAGEFENETRE:
    case COMPLETION_IMAGE:
        bDecoupe(st.clObjet, stChamp, stChamp.rcImage, u"IMG", *pclElement,
                 pclElement->nGetTypeElement() == TYPE_IMAGE ? PROP_VALEURINITIALE : PROP_IMAGE);
        break;
    case COMPLETION_SAISIE:
        return CompleteSaisie(stChamp, *pclElement);
    case COMPLETION_LIBELLE:
        return CompleteLibelle(stChamp, *pclElement);
    case COMPLETION_BOUTON:
        return CompleteBouton(st, *pclElement);
    case COMPLETION_INTERRUPTEUR:
    case COMPLETION_SELECTEUR:
        return CompleteOption(*pclElement);
    case COMPLETION_LISTE:
        return CompleteListe(stChamp, *pclElement);
    case COMPLETION_TABLE:
        return CompleteTable(st, *pclElement);
    case COMPLETION_COMBO:
        return CompleteCombo(stChamp, *pclElement);
    case COMPLETION_ONGLET:
        return CompleteOnglet(stChamp, *pclElement);
    case COMPLETION_ASCENSEUR: {
        constexpr DWORD VERTICAL = 0x1;
        EcritBit(*pclElement, PROP_VERTICAL, stChamp.dwStyle, VERTICAL);
        break;
    }
    default: // other controls are complete as they are
        break;
    }
}

// ---- Each kind ------------------------------------------------------------------------------------------------------

namespace {
constexpr int MASQUE_AUCUN = 0, MASQUE_MAJUSCULES = 2, MASQUE_MINUSCULES = 3;
int nMasque(DWORD dwStyle, DWORD dwMajuscules, DWORD dwMinuscules)
{
    return dwStyle & dwMinuscules ? MASQUE_MINUSCULES : dwStyle & dwMajuscules ? MASQUE_MAJUSCULES : MASQUE_AUCUN;
}

// The side of a text: the beginning, the end, or the middle where both or none are given.
int nCadrage(DWORD dwStyle, DWORD dwDebut, DWORD dwFin)
{
    const DWORD dw = dwStyle & (dwDebut | dwFin);
    return dw == dwDebut ? 0 : dw == dwFin ? 2 : 1;
}
} // namespace

void CMoteurAspirateur::CompleteSaisie(const _stCHAMP_ASPIRE& st, CEBase& clElement)
{
    constexpr DWORD CENTRE = 0x1, DROITE = 0x2, MULTILIGNE = 0x4, MAJUSCULES = 0x8, MINUSCULES = 0x10, SECRET = 0x20,
                    DEFILEV = 0x40, DEFILEH = 0x80, LECTURESEULE = 0x800;
    EcritBit(clElement, PROP_ATTDEFILEMENTH, st.dwStyle, DEFILEH);
    EcritBit(clElement, PROP_ATTDEFILEMENTV, st.dwStyle, DEFILEV);
    Ecrit(clElement, PROP_CADRAGEH,
          st.dwStyle & DROITE   ? CADRAGE_DROITE
          : st.dwStyle & CENTRE ? CADRAGE_CENTRE
                                : CADRAGE_GAUCHE);
    EcritBit(clElement, PROP_MULTILIGNE, st.dwStyle, MULTILIGNE);
    EcritBit(clElement, PROP_MOTDEPASSE, st.dwStyle, SECRET);
    FixeEtat(clElement, (st.dwStyle & LECTURESEULE) != 0);
    Ecrit(clElement, PROP_MASQUESAISIE, nMasque(st.dwStyle, MAJUSCULES, MINUSCULES));
}

void CMoteurAspirateur::CompleteLibelle(const _stCHAMP_ASPIRE& st, CEBase& clElement)
{
    constexpr DWORD GENRE = 0x1F, CENTRE = 1, DROITE = 2, CREUX = 0x1000, BORDCLIENT = 0x200, GROUPE = 7;
    constexpr int DECALAGE = 5, SUR_CADRE = 2;
    struct stFOND
    {
        DWORD dwPlein, dwCadre;
        COLORREF clCode;
    };
    constexpr stFOND FONDS[] = {{4, 7, 0xF7800000}, {5, 8, 0xF2000000}, {6, 9, 0xF4800000}};
    const DWORD dwGenre = st.dwStyle & GENRE;
    Ecrit(clElement, PROP_CADRAGEH,
          dwGenre == CENTRE   ? CADRAGE_CENTRE
          : dwGenre == DROITE ? CADRAGE_DROITE
                              : CADRAGE_GAUCHE);
    COLORREF clFond = COULEUR_AUCUNE;
    if (_wcsicmp(st.sClasse.c_str(), u"BUTTON") != 0)
        for (const stFOND& stFond : FONDS)
            if (dwGenre == stFond.dwPlein || dwGenre == stFond.dwCadre) clFond = nResoutCouleur(stFond.clCode);
    CAny clCouleur;
    clCouleur.AffecteEntierNonSigne(clFond);
    Ecrit(clElement, PROP_COULEURFOND, clCouleur);
    if (const CTReference<ILibelle> clCadre = clGetCadre(clElement)) {
        const bool bGrave = (dwGenre >= 0x10 && dwGenre <= 0x12) || (st.dwStyle & CREUX);
        AppliqueEtatObjet(*clCadre, bGrave ? CADRE_GRAVE : CADRE_AUCUN);
        if (st.dwStyleEtendu & BORDCLIENT) AppliqueEtatObjet(*clCadre, CADRE_SAISIE);
        if ((st.dwStyle & GROUPE) == GROUPE) {
            AppliqueEtatObjet(*clCadre, CADRE_GRAVE);
            clCadre->FixePositionLibelle(SUR_CADRE);
        }
    }
    const int nY = clElement.nLitProp(PROP_YINITIAL) + DECALAGE;
    Ecrit(clElement, PROP_YINITIAL, nY);
    Ecrit(clElement, PROP_YVIVANT, nY);
}

void CMoteurAspirateur::CompleteBouton(const stCONTEXTE& st, CEBase& clElement)
{
    constexpr DWORD GAUCHE = 0x100, DROITE = 0x200, HAUT = 0x400, BAS = 0x800, DESSINE = 0xB, ICONE = 0x40,
                    BITMAP = 0x80;
    const DWORD dw = st.stChamp.dwStyle;
    Ecrit(clElement, PROP_CADRAGEH, nCadrage(dw, GAUCHE, DROITE));
    Ecrit(clElement, PROP_CADRAGEV, nCadrage(dw, HAUT, BAS));
    const bool bImage = st.stChamp.sTexte.empty() || (dw & DESSINE) == DESSINE || (dw & (ICONE | BITMAP));
    if (bImage) bDecoupeFace(st.clObjet, st.stChamp, st.stChamp.rcImage, u"BTN", clElement);
}

// The box has the text, not the control around it.
void CMoteurAspirateur::CompleteOption(CEBase& clElement)
{
    auto* pclOptions = clElement.pCastCEChampSelecteurInterrupteurBase();
    if (!pclOptions) return;
    const std::u16string sLibelle = clElement.sLitProp(PROP_LIBELLE).sGetChaine();
    if (!pclOptions->pGetOption(0)) pclOptions->pInsereOption(0);
    RetireSurplus(*pclOptions, 1);
    Ecrit(*clElement.pGetEnfantBase(0), PROP_LIBELLE, sLibelle);
}

void CMoteurAspirateur::CompleteListe(const _stCHAMP_ASPIRE& st, CEBase& clElement)
{
    constexpr DWORD TRIEE = 0x2, ETENDUE = 0x800, SANSCHOIX = 0x4000;
    EcritBit(clElement, PROP_ATTMULTISELECTION, st.dwStyle, ETENDUE);
    EcritBit(clElement, PROP_TRIEE, st.dwStyle, TRIEE);
    FixeEtat(clElement, (st.dwStyle & SANSCHOIX) != 0);
}

void CMoteurAspirateur::CompleteTable(const stCONTEXTE& st, CEBase& clElement)
{
    auto* pclTable = clElement.pCastCEChampTableBase();
    if (!pclTable) return;
    auto pclColonne = std::make_unique<CEColonneDeTable>(pclTable, nullptr, CONTENU_LIBELLE);
    CEColonneDeTable& clColonne = *pclColonne.release();
    clColonne.InitialiseNouvelElement();
    pclTable->InsereColonne(0, clColonne);
    st.clObjet.NommeElementUnique(clColonne, u"C00");
    RECT rc{};
    pclTable->bGetRectClient(rc);
    clColonne.bEcritProp(PROP_LARGEURINITIALE, std::max(1, static_cast<int>(rc.nLargeur())));
}

void CMoteurAspirateur::CompleteCombo(const _stCHAMP_ASPIRE& st, CEBase& clElement)
{
    constexpr DWORD DEFILEH = 0x40, TRIEE = 0x100, MAJUSCULES = 0x2000, MINUSCULES = 0x4000;
    EcritBit(clElement, PROP_ATTDEFILEMENTH, st.dwStyle, DEFILEH);
    EcritBit(clElement, PROP_TRIEE, st.dwStyle, TRIEE);
    Ecrit(clElement, PROP_MASQUESAISIE, nMasque(st.dwStyle, MAJUSCULES, MINUSCULES));
}

// Only the window knows how many pages it has; their captions are known where the pages are windows themselves.
void CMoteurAspirateur::CompleteOnglet(const _stCHAMP_ASPIRE& st, CEBase& clElement)
{
    constexpr UINT TCM_GETITEMCOUNT = 0x1304;
    constexpr LRESULT VOLETS_MAX = 256;
    auto* pclOnglet = clElement.pCastCEChampAvecVolet();
    const LRESULT lNombre = SendMessageW(st.hFenetre, TCM_GETITEMCOUNT, 0, 0);
    if (!pclOnglet || lNombre < 0) return;
    const int nVolets = static_cast<int>(std::clamp<LRESULT>(lNombre, 1, VOLETS_MAX));
    const bool bLibelles = lNombre > 0 && st.ptabVolets && std::ssize(*st.ptabVolets) >= lNombre;
    CXYString sMot = sTexteRessource(IDS_MOT_VOLET);
    for (int i = 0; i < nVolets; ++i) {
        CEBase* pclVolet = pclOnglet->pGetVolet(i);
        if (!pclVolet) pclVolet = pclOnglet->pInsereVolet(i);
        const CXYString sNumero = sChaineFormatee(u"%s %d", sMot.sGetChaine(), i + 1);
        Ecrit(*pclVolet, PROP_LIBELLE,
              bLibelles ? (*st.ptabVolets)[static_cast<std::size_t>(i)] : std::u16string(sNumero.sGetChaine()));
    }
    RetireSurplus(*pclOnglet, nVolets);
}

// ---- Bars: nobody can be asked for their buttons, so they are found in the picture ----------------------------------

bool bColonneContenu(int nMarques, int nHauteur)
{
    constexpr int BARRE_HAUTE = 50;
    const int nSeuil = static_cast<int>(nHauteur * (nHauteur <= BARRE_HAUTE ? 0.85 : 0.95));
    return nMarques > 0 && nMarques < nSeuil;
}

std::vector<stBOUTONBARRE> DetecteBoutonsBarre(const std::vector<bool>& tab, int nHauteur)
{
    constexpr int BARRE_HAUTE = 50, LONGUEUR_MAX = 3; // heights
    const int nEcart = nHauteur <= BARRE_HAUTE ? 3 : 10, nNombre = static_cast<int>(tab.size());
    const auto nSaute = [&](int n, bool bContenu) {
        while (n < nNombre && tab[static_cast<std::size_t>(n)] == bContenu) ++n;
        return n;
    };
    std::vector<stBOUTONBARRE> tabBoutons;
    bool bJoignable = false; // what came last was a button
    int nFinAvant = 0;
    for (int n = nSaute(0, true); (n = nSaute(n, false)) < nNombre;) { // the left edge cuts what begins there
        int nDebut = n;
        if (bJoignable && n - nFinAvant < nEcart) {
            nDebut = tabBoutons.back().nDebut;
            tabBoutons.pop_back();
            bJoignable = false;
        }
        nFinAvant = n = nSaute(n, true);
        if (n - nDebut >= LONGUEUR_MAX * nHauteur) continue;
        tabBoutons.push_back({nDebut, n});
        bJoignable = true;
    }
    return tabBoutons;
}

void CMoteurAspirateur::DecoupeBarre(const stCONTEXTE& st)
{
    constexpr int BORD = 2;
    const _stCHAMP_ASPIRE& stChamp = st.stChamp;
    const int cx = static_cast<int>(stChamp.rcClient.nLargeur()), cy = static_cast<int>(stChamp.rcClient.nHauteur());
    if (!stChamp.clImage || cx <= 0 || cy <= 0) return;
    const int nLargeur = stChamp.clImage->nGetLargeur(), nHauteur = stChamp.clImage->nGetHauteur();
    std::vector<DWORD> tabPixels(static_cast<std::size_t>(nLargeur) * static_cast<std::size_t>(nHauteur));
    if (!stChamp.clImage->bLitPixels(tabPixels.data(), static_cast<DWORD>(tabPixels.size() * sizeof(DWORD)))) return;

    const COLORREF clFace = GetSysColor(COLOR_BTNFACE);
    const DWORD dwFace = static_cast<DWORD>(GetRValue(clFace) << 16 | GetGValue(clFace) << 8 | GetBValue(clFace));
    std::vector<bool> tabColonnes(static_cast<std::size_t>(cx));
    for (int x = 0; x < cx; ++x) {
        int nMarques = 0;
        for (int y = BORD; y < cy - BORD; ++y) {
            const int nX = static_cast<int>(stChamp.rcImage.left) + x, nY = static_cast<int>(stChamp.rcImage.top) + y;
            if (nX < 0 || nY < 0 || nX >= nLargeur || nY >= nHauteur) continue;
            const std::size_t n = static_cast<std::size_t>(nY) * static_cast<std::size_t>(nLargeur);
            nMarques += (tabPixels[n + static_cast<std::size_t>(nX)] & 0xFFFFFF) != dwFace;
        }
        tabColonnes[static_cast<std::size_t>(x)] = bColonneContenu(nMarques, cy);
    }
    for (const auto& [nDebut, nFin] : DetecteBoutonsBarre(tabColonnes, cy)) CreeBoutonBarre(st, nDebut, nFin);
}

void CMoteurAspirateur::CreeBoutonBarre(const stCONTEXTE& st, int nDebut, int nFin)
{
    constexpr int MARGE = 2;
    const RECT &rc = st.stChamp.rcClient, &rcImage = st.stChamp.rcImage;
    const int nHauteur = static_cast<int>(rc.nHauteur());
    std::unique_ptr<CEBase> pclBouton(CreeEChampSelonType(TYPE_BOUTON, &st.clFenetre, nullptr, true));
    if (!pclBouton) return;
    Nomme(st.clObjet, *pclBouton);
    Ecrit(*pclBouton, PROP_YINITIAL, static_cast<int>(rc.top) + 1);
    Ecrit(*pclBouton, PROP_HAUTEURINITIALE, nHauteur - 1);
    Ecrit(*pclBouton, PROP_XINITIAL, static_cast<int>(rc.left) - MARGE + nDebut);
    Ecrit(*pclBouton, PROP_LARGEURINITIALE, nFin - nDebut + 2 * MARGE);
    bDecoupeFace(st.clObjet, st.stChamp,
                 {rcImage.left + nDebut, rcImage.top + 1, rcImage.left + nFin, rcImage.top + nHauteur + 1}, u"IMG",
                 *pclBouton);
    CEBase* pclAjoute = pclBouton.release();
    st.clFenetre.AjouteElement(pclAjoute);
    st.clObjet.AjouteElementRecursif(pclAjoute);
}
