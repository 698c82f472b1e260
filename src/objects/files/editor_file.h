#pragma once

#include "base/files/file_object.h"

// A new stream for a file of an element: the host's, or one over a disk file when the host has none.
IXStream* pCreeFluxEditeur();

// A file whose stream comes from the host.
class CXFileEditeur : public CXFile
{
public:
    using CXFile::CXFile;

protected:
    IXStream* pCreeFlux() override { return pCreeFluxEditeur(); }
};
