// Serialisation buffers of their own types, and two transfers built on them: named parameters for another process, and
// the custom part behind a table's binary value.
#pragma once

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "base/text/simple_heap_text.h"

#include <memory>
#include <vector>

class ICadre;

// The buffer of the object files.
class CKXBufferMark : public CKXBuffer
{
public:
    using CKXBuffer::CKXBuffer;
};

// Reads memory that stays its owner's. What is written goes into a copy.
class CKXBufferOwnerMemory : public CKXBuffer
{
public:
    CKXBufferOwnerMemory(const void* pBloc, DWORD nTaille) : CKXBuffer(0, 0) { AttacheMemoire(pBloc, nTaille); }
};
class CKXBufferMarkOwnerMemory : public CKXBufferMark
{
public:
    CKXBufferMarkOwnerMemory(const void* pBloc, DWORD nTaille) : CKXBufferMark(0, 0) { AttacheMemoire(pBloc, nTaille); }
};

// ---- Parameters for another process --------------------------------------------------------------------------------

// Two paths and a list of named parameters, in a block of shared memory that the other process opens by its name. The
// block lives as long as this object.
class CBlocParametresPartage
{
public:
    CCheminLong m_clChemin1;
    CCheminLong m_clChemin2;

    // A new parameter without bytes: the caller writes them.
    CKXBufferMark& pAjouteParametre(const char16_t* pszNom, DWORD nNumero);
    bool bPublie(const char16_t* pszNom);

private:
    struct stPARAMETRE
    {
        CTString sNom;
        DWORD nNumero;
        CKXBufferMark clOctets;
    };
    static void EcritParametre(stPARAMETRE& stParametre, CKXBuffer& clTampon);

    std::vector<std::unique_ptr<stPARAMETRE>> m_tabParametres;
    CMemoirePartagee m_clMemoire;
};

// ---- Custom part of a table ----------------------------------------------------------------------------------------

// What a table gives and takes back. Its own value doesn't hold the custom part.
class IDonneesTable
{
public:
    virtual ~IDonneesTable() = default;

    virtual bool bDonneValeur(CSimpleBuffer& clValeur) = 0;
    virtual bool bReprendValeur(const CSimpleBuffer& clValeur) = 0;
    virtual bool bDonnePartiePerso(CSimpleBuffer& clPartie) = 0; // false without a custom part
    virtual void ReprendPartiePerso(const CSimpleBuffer& clPartie) = 0;
};

// The table's value, followed by its custom part when it has one. False when the table gives no value.
bool SauvePartiePersoTable(IDonneesTable& clTable, CSimpleBuffer& clValeur);
// Takes a value with or without a custom part. False when the table refuses its own value; a custom part that can't be
// read is left out.
bool RestaurePartiePersoTable(IDonneesTable& clTable, const CSimpleBuffer& clValeur);

// Length of the table's own value in one that a custom part follows; -1 when none does.
int nTrouveFinPartiePerso(const CSimpleBuffer& clValeur);

// ---- Frames
// ----------------------------------------------------------------------------------------------------------

// Gives a frame its kind. A simple frame that takes the place of a round one (31) starts with one pixel.
void AppliqueEtatObjet(ICadre& clCadre, int nCode);
