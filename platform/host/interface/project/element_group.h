#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CSimpleBuffer;

// Kinds of entries.
constexpr int ENTREEGROUPE_ELEMENT = 3;
constexpr int ENTREEGROUPE_FENETRE = 7;
constexpr int ENTREEGROUPE_FICHIER = 13;

// Data that an entry may hold, by number.
constexpr int DONNEEGROUPE_SUIVI = 1;    // the tracking record
constexpr int DONNEEGROUPE_CODE = 2;     // in the form of the host's code editor
constexpr int DONNEEGROUPE_VIVANT = 3;   // the live object
constexpr int DONNEEGROUPE_MENU = 10;    // the live menu
constexpr int DONNEEGROUPE_TEXTE = 11;   // a file's name
constexpr int DONNEEGROUPE_FICHIER = 13; // a file's content
constexpr int DONNEEGROUPE_NOMBRE = 16;  // 32 bits: a language, or a position among the parent's children
constexpr int DONNEEGROUPE_ELEMENT = 19; // the element's buffer
constexpr int DONNEEGROUPE_PARENT = 31;  // the parent's identifier, 64 bits
constexpr int DONNEEGROUPE_MODELE = 34;
constexpr int DONNEEGROUPE_REGROUPEMENTS = 35; // pairs of 64 bits: an element, and the one that names its group
constexpr int DONNEEGROUPE_AGENCEMENTS = 36;   // element and layout, 64 bits each, property and value, again and again
constexpr int DONNEEGROUPE_FEUILLE = 38;       // 64 bits: the sheet with the styles of the project that it comes from
constexpr int DONNEEGROUPE_CALQUE = 39;        // the path of the template that brought it to its window, as it is

// The numbered entries in which elements travel: clipboard, drag and drop, comparison. Data are copied both ways.
class IKXGroup
{
public:
    virtual ~IKXGroup() = default;

    virtual int nGetNbEntrees() const = 0;
    virtual void Vide() = 0; // no entries
    // The new entry's number, -1 when the group refuses it. The tracking record may be null; it stays the caller's.
    virtual int nAjouteEntree(int nGenre, const CXYString& sNom, HGLOBAL hSuivi) = 0;
    virtual int nGetGenreEntree(int nEntree) const = 0;
    virtual CXYString sGetNomEntree(int nEntree) const = 0;
    virtual WORD wGetTypeEntree(int nEntree) const = 0;
    virtual void FixeTypeEntree(int nEntree, WORD wType) = 0;
    virtual int nGetParentEntree(int nEntree) const = 0; // -1 without
    virtual void FixeParentEntree(int nEntree, int nParent) = 0;

    virtual void FixeDonnee(int nEntree, int nNumero, const void* pDonnees, DWORD nTaille) = 0;
    // False, and the buffer untouched, when the entry has no such data.
    virtual bool bLitDonnee(int nEntree, int nNumero, CSimpleBuffer& clDonnees) const = 0;
};
