#pragma once
// Keyboard shortcuts, from data/touches.tsv. A shortcut is a virtual key in its low half, and the bits below.

#include "base/text/shared_text.h"

#include <optional>
#include <string>

constexpr int RACCOURCI_TOUCHE = 0xFFFF;
constexpr int RACCOURCI_LIBELLE = 0xFFFF; // as the key: the letter behind "&" in the caption
constexpr int RACCOURCI_SHIFT = 0x10000000, RACCOURCI_CTRL = 0x20000000, RACCOURCI_ALT = 0x40000000;

// Drives a list of keys, and the three boxes of "TOUCHEAVEC" beside it.
class CListeRaccourciClavier
{
public:
    enum eOPTION : int
    {
        TOUTES_TOUCHES = 0x01, // else the list ends with the function keys
        AVEC_ALT = 0x02,       // this option and the next two add rows for the combinations
        AVEC_SHIFT = 0x04,
        AVEC_CTRL = 0x08,
        SANS_LIBELLE = 0x10,
        MOBILE = 0x20, // the buttons of devices
    };
    static constexpr int IMAGES_TOUCHES = 139;

    CListeRaccourciClavier(const CXYString& sListe, int nOptions, int nImages = IMAGES_TOUCHES)
        : m_sListe(sListe), m_nOptions(nOptions), m_nImages(nImages)
    {
    }

    void RemplitListeTouches() const;
    void RemplitListeTouchesIcones() const;
    void AfficheRaccourci(int nRaccourci) const; // -1: none
    int nLitRaccourci() const;

    // "Ctrl+Shift+F5". Empty for an unknown key and, without bSpeciaux, for none and RACCOURCI_LIBELLE.
    static CXYString sTexteRaccourci(int nRaccourci, bool bSpeciaux, int nOptions);
    static std::optional<int> nRaccourciDeTexte(std::u16string sTexte); // none for what names no key

private:
    CXYString m_sListe;
    int m_nOptions;
    int m_nImages;
};
