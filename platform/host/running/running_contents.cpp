/*
 * Fits controls to the text and the controls they hold. Grandit goes down from the window, lets
 * the inner controls grow first and hands each one's growth to its container. Growth is counted
 * from a size stored at the first pass, so running it again doesn't add it twice and a shorter
 * text lets the control shrink back.
 */
#include "platform/host/running/running_contents.h"

#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/live_object_impl.h"

#include <algorithm>

namespace {
constexpr int REGLAGE_TAILLESEULE = 30512; // the size that it has whatever it holds

SIZE GetTailleSeule(IObjetVivant& cl, SIZE taille)
{
    // The size passed in counts only the first time; later the stored one replaces it.
    CAny clValeur;
    cl.LitReglage(REGLAGE_TAILLESEULE, clValeur);
    if (bLitOctets(clValeur, &taille, sizeof taille)) return taille;
    clValeur.FixeBuffer(&taille, sizeof taille);
    cl.FixeReglage(REGLAGE_TAILLESEULE, clValeur);
    return taille;
}

// The answer is by how much it has grown.
SIZE Grandit(CObjetVivant& cl)
{
    if (cl.nGetType() == TYPE_ZONEREPETEE) return {}; // rows of a looper are alike
    const bool bDisposition = cl.nGetType() == TYPE_LAYOUT, bColonne = cl.nProp(PROP_DISPOSITION) != 0;
    SIZE plus{};
    for (const eListeVivante eListe :
         {eListeVivante::CHAMPS, eListeVivante::VOLETS, eListeVivante::REGROUPEMENTS, eListeVivante::CELLULES})
        for (const auto& clDedans : cl.tabGet(eListe)) {
            const SIZE st = Grandit(*clDedans);
            // Growths of (10, 4) and (6, 8) make (16, 8) in a row, (10, 12) in a column and (10,
            // 8) in anything but a layout.
            plus.cx = bDisposition && !bColonne ? plus.cx + st.cx : std::max(plus.cx, st.cx);
            plus.cy = bDisposition && bColonne ? plus.cy + st.cy : std::max(plus.cy, st.cy);
        }
    if (cl.nGetType() == TYPE_CELLULELAYOUT) {
        const SIZE seule =
            GetTailleSeule(cl, {cl.nReglage(REGLAGE_LARGEURCELLULE), cl.nReglage(REGLAGE_HAUTEURCELLULE)});
        cl.FixeReglage(REGLAGE_LARGEURCELLULE, static_cast<int>(seule.cx + plus.cx));
        cl.FixeReglage(REGLAGE_HAUTEURCELLULE, static_cast<int>(seule.cy + plus.cy));
        return plus;
    }
    constexpr int EN_HAUTEUR = 1, EN_LARGEUR = 2;
    const int nSens = cl.nProp(PROP_ANCRAGEAUCONTENU);
    // The inner controls have been fitted by now, but a control that keeps its size reports no
    // growth to its container.
    if (nSens != EN_HAUTEUR && nSens != EN_LARGEUR) return {};
    SIZE taille = cl.GetTaille();
    const SIZE seule = GetTailleSeule(cl, taille), texte = GetTailleTexteEntier(cl);
    LONG SIZE::*const pn = nSens == EN_HAUTEUR ? &SIZE::cy : &SIZE::cx;
    SIZE ecart{};
    // Only the chosen axis changes. A height of 20 alone, a text of 32 and inner growth of 5 give
    // 12, so 32 in all; a text of 15 without inner growth leaves 20.
    ecart.*pn = std::max(plus.*pn, texte.*pn - seule.*pn);
    taille.*pn = seule.*pn + ecart.*pn;
    cl.FixeTaille(taille);
    return ecart;
}
} // namespace

void SuitContenus(IObjetVivant& clFenetre) { Grandit(*CObjetVivant::pDepuis(&clFenetre)); }
