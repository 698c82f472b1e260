/*
 * Turns a YAML document into a string and back by way of a stream in memory, which is opened like
 * a file.
 */
#pragma once
// Text documents in memory.

#include "base/files/memory_streams.h"
#include "objects/yaml/yaml_reader.h"

#include <string>

inline std::string sEcritYAML(const CEdSerializerYAML& cl, const char* pszNote = nullptr)
{
    OnStack<CMemoryStream> clFlux;
    _CXErrorModule355 clErreur;
    clFlux.nOuvre(u"essai", GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0);
    // A failure gives "?", and its error is dropped.
    if (!cl.bEcritDocument(clFlux, pszNote, clErreur)) return "?";
    return {reinterpret_cast<const char*>(clFlux.pGetDonnees()), static_cast<std::size_t>(clFlux.nGetTaille())};
}

// The text comes by value, so its bytes stay in place while the stream is attached to them.
inline bool bLitYAML(CEdDeserializerYAML& cl, std::string sTexte, CXError& clErreur)
{
    OnStack<CMemoryStream> clFlux;
    clFlux.bAttache(sTexte.data(), static_cast<DWORD>(sTexte.size()));
    clFlux.nOuvre(u"essai", GENERIC_READ, 0, OPEN_EXISTING, 0);
    return cl.bLitDocument(clFlux, clErreur);
}
