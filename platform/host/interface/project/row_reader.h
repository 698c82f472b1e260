#pragma once

#include "base/text/shared_text.h"

#include <vector>

// In front of a value that is made of bytes, such as a picture: behind it stands the path of a file that holds them.
constexpr char16_t MARQUE_OCTETS = u'\x1A';

// How many records a control shows: a few, so that the editor stays quick; while this lives, as many as people scroll
// through in a window that runs.
class CLignesExecution
{
public:
    CLignesExecution() { s_nNombre = 10'000; }
    ~CLignesExecution() { s_nNombre = EDITEES; }
    static int nGetNombre() { return s_nNombre; }

private:
    static constexpr int EDITEES = 500;
    static inline int s_nNombre = EDITEES;
};

// Which records of a source are read.
struct stPARCOURSLIGNES
{
    CXYString sOrdre{}; // an item, or a key of several; empty: as they are stored
    bool bDescendant = false;
    CXYString sFiltre{}; // a condition of SQL; one that only the project's code can tell leaves all records
    int nNombre = CLignesExecution::nGetNombre();
    // Only rows whose item has one of these values; all without any.
    CXYString sCle{};
    std::vector<CXYString> tabCles{};
};

// Of an IFichierGenerique whose rows can be read, such as a query that a window keeps.
class ILecteurLignes
{
public:
    // As texts; an item that doesn't exist leaves its place empty.
    virtual std::vector<std::vector<CXYString>> tabGetLignes(const std::vector<CXYString>& tabRubriques,
                                                             const stPARCOURSLIGNES& stParcours) = 0;

protected:
    virtual ~ILecteurLignes() = default;
};

// Of an IFournisseurDonnees: the same for each of its sources.
class IFournisseurLignes
{
public:
    virtual std::vector<std::vector<CXYString>> tabGetLignes(const CXYString& sSource,
                                                             const std::vector<CXYString>& tabRubriques,
                                                             const stPARCOURSLIGNES& stParcours) = 0;

protected:
    virtual ~IFournisseurLignes() = default;
};
