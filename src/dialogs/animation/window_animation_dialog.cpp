/*
 * Edits the opening and closing animations of a window through one set of controls, and describes
 * an animation in words. A table ties the bits of an animation number to lines of the lists and to
 * words of a resource text, and serves both directions. Each change of a control is read into the
 * side shown, cleaned of combinations that don't go together, and told again in the two summaries.
 * When the user changes sides, the controls are read for the side that is left before they are
 * filled for the other one.
 */
#include "dialogs/animation/window_animation_dialog.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"

#include <algorithm>

namespace {

constexpr const char16_t *COTE = u"ONG_TYPE", *ACTIVE = u"INT_ACTIVEANIMATION", *GENRE = u"SEL_TYPEANIMATION",
                         *ZOOM = u"INT_ZOOMIN", *DUREE = u"SAI_DUREE", *DESCRIPTIONS = u"INT_ANIMFENDESC",
                         *APERCU = u"LIB_APERCU", *DANGER = u"IMG_DANGER", *OPTION = u"AnimFenDesc";
constexpr const char16_t* s_tabResumes[] = {u"SAI_ANIMOUVERTURE", u"SAI_ANIMFERMETURE"};
enum eGENRE : int
{
    PERSONNALISEE = 1,
    ALEATOIRE
};
// Zoom, all axes, a transparency that varies and a cylinder: what is proposed at first.
constexpr int PROPOSEE = 0x1111;

// Fields of the text that holds the words of animations.
constexpr UINT TEXTE_MOTS = 12278;
enum eMOT : int
{
    MOT_AUCUN = 0,
    MOT_AUCUNE,
    MOT_ALEATOIRE,
    MOT_PERSONNALISEE,
    MOT_DUREE,
    MOT_EFFET,
    MOT_ROTATION = 16,
    MOT_TRANSPARENCE = 20,
    MOT_ZOOM = 24
};

// One value of one group of bits. nMasque isolates the group within an animation number and nBits
// is the value it then has; nLigne counts from 1 in the list, while nTitre and nChoix are word
// numbers for sMot.
struct stEFFETANIMFEN
{
    int nBits, nMasque;
    const char16_t* pszListe;
    int nLigne, nTitre, nChoix;
};
constexpr const char16_t *ROTATIONS = u"CBX_ROTATION", *TRANSPARENCES = u"CBX_TRANSPARENCE", *EFFETS = u"CBX_EFFET";
constexpr stEFFETANIMFEN s_tabEffets[] = {{0x0, ANIMATION_ROTATION, ROTATIONS, 1, MOT_ROTATION, MOT_AUCUNE},
                                          {0x10, ANIMATION_ROTATION, ROTATIONS, 2, MOT_ROTATION, 17},
                                          {0x20, ANIMATION_ROTATION, ROTATIONS, 3, MOT_ROTATION, 18},
                                          {0x30, ANIMATION_ROTATION, ROTATIONS, 4, MOT_ROTATION, 19},
                                          {0x0, ANIMATION_TRANSPARENCE, TRANSPARENCES, 1, MOT_TRANSPARENCE, MOT_AUCUNE},
                                          {0x100, ANIMATION_TRANSPARENCE, TRANSPARENCES, 2, MOT_TRANSPARENCE, 21},
                                          {0x200, ANIMATION_TRANSPARENCE, TRANSPARENCES, 3, MOT_TRANSPARENCE, 22},
                                          {0x300, ANIMATION_TRANSPARENCE, TRANSPARENCES, 4, MOT_TRANSPARENCE, 23},
                                          {0x0, ANIMATION_EFFET, EFFETS, 1, MOT_EFFET, MOT_AUCUN},
                                          {0x1000, ANIMATION_EFFET, EFFETS, 2, MOT_EFFET, 6},
                                          {0x3000, ANIMATION_EFFET, EFFETS, 3, MOT_EFFET, 7},
                                          {0x2000, ANIMATION_EFFET, EFFETS, 4, MOT_EFFET, 8},
                                          {0x4000, ANIMATION_EFFET, EFFETS, 5, MOT_EFFET, 9},
                                          {0x5000, ANIMATION_EFFET, EFFETS, 6, MOT_EFFET, 10},
                                          {0x6000, ANIMATION_EFFET, EFFETS, 7, MOT_EFFET, 11},
                                          {0x7000, ANIMATION_EFFET, EFFETS, 8, MOT_EFFET, 12},
                                          {0x8000, ANIMATION_EFFET, EFFETS, 9, MOT_EFFET, 13},
                                          {0x9000, ANIMATION_EFFET, EFFETS, 10, MOT_EFFET, 14},
                                          {EFFET_OUVERTURESYSTEME, ANIMATION_EFFET, EFFETS, 11, MOT_EFFET, 15}};

std::u16string sMot(int nMot)
{
    // Kept in a variable because the view below points into its characters.
    const CXYString sTous = sTexteRessource(TEXTE_MOTS);
    std::u16string_view sReste = sTous.sGetChaine();
    // Drops one line per turn, so words count from 0. In "a\nb", word 1 removes two characters and
    // leaves "b". Without a further line feed, find returns npos, min limits it to the last
    // character, and the rest becomes empty: a number past the end gives an empty word.
    for (; nMot > 0 && !sReste.empty(); --nMot)
        sReste.remove_prefix(std::min(sReste.find(u'\n'), sReste.size() - 1) + 1);
    return std::u16string(sReste.substr(0, sReste.find(u'\n')));
}

} // namespace

CXYString sDecritAnimationFenetre(int nType, int nDuree)
{
    if (nType == ANIMATION_AUCUNE) return sMot(MOT_AUCUNE).c_str();
    const bool bAleatoire = nType & ANIMATION_ALEATOIRE;
    std::u16string s = sMot(bAleatoire ? MOT_ALEATOIRE : MOT_PERSONNALISEE);
    s += u"\r\n";
    // The word is itself the format string, so every translation must keep a place for the integer
    // duration.
    s += sChaineFormatee(sMot(MOT_DUREE).c_str(), nDuree).sGetChaine();
    // The effects of a random animation aren't known beforehand, so the text ends after the
    // duration.
    if (bAleatoire) return s.c_str();
    if (nType & ANIMATION_ZOOM) s += u"\r\n" + sMot(MOT_ZOOM);
    // The bits within one mask differ from row to row, so a group adds at most one line. An effect
    // value of 0x2000, for example, adds the title MOT_EFFET and word 8.
    for (const stEFFETANIMFEN& st : s_tabEffets)
        if ((nType & st.nMasque) == st.nBits) s += u"\r\n" + sMot(st.nTitre) + u" : " + sMot(st.nChoix);
    return s.c_str();
}

CFParamAnimationFenetre::CFParamAnimationFenetre(CObjetFenetre& clObjet, const CAnimations& tabAnimations, HWND hParent,
                                                 bool bOuverture)
    : CKXDialogPilot(u"PARAMANIMATIONFenetre", hParent),
      m_tabAnimations(tabAnimations),
      m_bOuverture(bOuverture),
      m_clImage(clObjet, hParent)
{
    // A side without an animation starts from the proposal, so that switching it on gives
    // something to see. Both arrays have two entries, so this also gives every remembered entry
    // its first value.
    std::ranges::transform(tabAnimations, m_tabMemorises.begin(),
                           [](const stANIMATIONFENETRE& st) { return st.nType ? st.nType : PROPOSEE; });
}

CKXDialog::tACTIONS CFParamAnimationFenetre::pGetTableActions()
{
    using C = CFParamAnimationFenetre;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"OnMAJ", &C::OnMaj},
                                                                    {u"OnMAJEffet", &C::OnMaj},
                                                                    {u"OPENCLOSE", &C::OnChangeCote},
                                                                    {u"OnAPERCU", &C::OnApercu},
                                                                    {u"OnDanger", &C::OnDanger},
                                                                    {u"AVANCE", &C::OnAvance}});
    return s_cl;
}

void CFParamAnimationFenetre::nInitDialogue()
{
    m_bAnimeDescriptions = nLitOptionCommune(OPTION, 1) != 0;
    EcritValeurChampEntier(DESCRIPTIONS, m_bAnimeDescriptions);
    // Anime tests the option, which therefore has to be read first.
    Anime(m_tabAnimations[0]);
    for (const stEFFETANIMFEN& st : s_tabEffets) nListeAjoute(st.pszListe, sMot(st.nChoix).c_str());
    const int nCote = m_bOuverture ? 0 : 1;
    // The control counts the sides from 1, the arrays from 0: 1 is the opening, 2 the closing.
    EcritValeurChampEntier(COTE, nCote + 1);
    AfficheCote(nCote);
    // OnMaj reads the controls back into the side shown, so the lists must be filled and their
    // lines selected before it runs.
    OnMaj();
    CKXDialogPilot::nInitDialogue();
    m_clImage.Montre(pHandleChamp(APERCU));
}

// At most five seconds, whatever the window takes.
void CFParamAnimationFenetre::Anime(const stANIMATIONFENETRE& st) const
{
    constexpr int DUREE_MAX = 500;
    if (m_bAnimeDescriptions && st.nType) nAppelleKSE(1, 262, 0, st.nType, std::min(st.nDuree, DUREE_MAX));
}

// ---- One set of controls for both sides -----------------------------------------------------------------------------

int CFParamAnimationFenetre::nCoteAffiche() { return nLitValeurChamp(COTE) == 2; }

void CFParamAnimationFenetre::AfficheCote(int nCote)
{
    const bool bAnime = m_tabAnimations[nCote].nType != ANIMATION_AUCUNE;
    // While a side is off, its number is ANIMATION_AUCUNE and says nothing about the lists; the
    // remembered choice fills them instead. The duration has no such copy, since it stays in
    // m_tabAnimations even then.
    const int nType = bAnime ? m_tabAnimations[nCote].nType : m_tabMemorises[nCote];
    EcritValeurChampEntier(ACTIVE, bAnime);
    EcritValeurChampEntier(GENRE, nType & ANIMATION_ALEATOIRE ? ALEATOIRE : PERSONNALISEE);
    for (const stEFFETANIMFEN& st : s_tabEffets)
        if ((nType & st.nMasque) == st.nBits) nListeSelectionne(st.pszListe, st.nLigne);
    EcritValeurChampEntier(ZOOM, (nType & ANIMATION_ZOOM) != 0);
    EcritValeurChampEntier(DUREE, m_tabAnimations[nCote].nDuree);
}

int CFParamAnimationFenetre::nLitChoix() const
{
    int nType = nLitValeurChamp(ZOOM) ? ANIMATION_ZOOM : 0;
    for (const stEFFETANIMFEN& st : s_tabEffets)
        if (nListeSelectionN(st.pszListe, 1) == st.nLigne) nType = (nType & ~st.nMasque) | st.nBits;
    return nType;
}

// The lists are remembered behind a random animation, too.
void CFParamAnimationFenetre::LitCote(int nCote)
{
    const bool bAleatoire = nLitValeurChamp(GENRE) == ALEATOIRE;
    const int nChoix = nLitChoix();
    constexpr int DUREE_USUELLE = 30; // a window that was never animated has none
    // Written into the control rather than into the array, so that the user sees the duration and
    // the read at the end of this method finds it.
    if (nLitValeurChamp(ACTIVE) && nLitValeurChamp(DUREE) <= 0) EcritValeurChampEntier(DUREE, DUREE_USUELLE);
    m_tabMemorises[nCote] = nChoix | (bAleatoire ? ANIMATION_ALEATOIRE : 0);
    // A side that is switched off loses its type but keeps its duration; its choices live on in
    // m_tabMemorises.
    m_tabAnimations[nCote] = {!nLitValeurChamp(ACTIVE) ? ANIMATION_AUCUNE
                              : bAleatoire             ? ANIMATION_ALEATOIRE
                                                       : nChoix,
                              nLitValeurChamp(DUREE)};
}

void CFParamAnimationFenetre::Actualise()
{
    constexpr int FOND_COTE = 0xBFFFFF, FOND_USUEL = static_cast<int>(0xFF000000);
    ActiveDesactiveChamp(u"GP_ANIMATION", nLitValeurChamp(ACTIVE) != 0);
    AfficheMasqueChamp(u"GP_ANIMPERSO", nLitValeurChamp(GENRE) == PERSONNALISEE);
    for (int i = 0; i < 2; ++i) {
        EcritValeurChamp(s_tabResumes[i], sDecritAnimationFenetre(m_tabAnimations[i].nType, m_tabAnimations[i].nDuree));
        EcritPropChamp(s_tabResumes[i], PROP_COULEURFOND, i == nCoteAffiche() ? FOND_COTE : FOND_USUEL);
    }
}

// The system's own effect goes with nothing else.
void CFParamAnimationFenetre::OnMaj()
{
    constexpr int AUTRES = ANIMATION_ZOOM | ANIMATION_ROTATION | ANIMATION_TRANSPARENCE;
    const int nCote = nCoteAffiche();
    LitCote(nCote);
    // After the other bits are cleared, the controls are filled from the cleaned number and read
    // once more. Without that second reading the remembered choice would still hold the bits just
    // removed.
    if (int& nType = m_tabAnimations[nCote].nType;
        (nType & ANIMATION_EFFET) == EFFET_OUVERTURESYSTEME && (nType & AUTRES)) {
        nType &= ~AUTRES;
        AfficheCote(nCote);
        LitCote(nCote);
    }
    Actualise();
}

void CFParamAnimationFenetre::OnChangeCote()
{
    // The tab has already moved, but the other controls still show the side that was left. Going
    // from opening to closing, nCoteAffiche gives 1, so side 0 is read before side 1 is shown.
    LitCote(1 - nCoteAffiche());
    AfficheCote(nCoteAffiche());
    Actualise();
}

// ---- Preview --------------------------------------------------------------------------------------------------------

void CFParamAnimationFenetre::OnApercu()
{
    const int nCote = nCoteAffiche();
    // The mark of an earlier failure goes away before the new attempt. On failure the error stays
    // in m_clErreur, from which OnDanger shows it when the mark is clicked.
    MasqueChamp(DANGER);
    m_clImage.Joue(m_tabAnimations[nCote].nType, m_tabAnimations[nCote].nDuree, nCote == 0, m_clErreur);
    if (!m_clErreur.bErreur()) return;
    AfficheChamp(DANGER);
    EcritPropChamp(DANGER, PROP_BULLE, m_clErreur.sGetMessage());
}

void CFParamAnimationFenetre::OnDanger()
{
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(m_clErreur);
}

// ---- End ------------------------------------------------------------------------------------------------------------

// Kept even when the rest is given up.
void CFParamAnimationFenetre::MemoriseOption()
{
    // Read before Anime, so that the closing of this dialog already obeys the new setting.
    m_bAnimeDescriptions = nLitValeurChamp(DESCRIPTIONS) != 0;
    EcritOptionCommune(OPTION, m_bAnimeDescriptions);
    Anime(m_tabAnimations[1]);
}

void CFParamAnimationFenetre::Valide()
{
    MemoriseOption();
    CKXDialogPilot::Valide();
}

void CFParamAnimationFenetre::Annule()
{
    // The edits were written to m_tabAnimations as they were made and aren't undone here, so a
    // caller must look at the dialog's result before it takes the animations.
    MemoriseOption();
    CKXDialogPilot::Annule();
}
