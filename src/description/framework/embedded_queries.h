#pragma once
// The host's editors on the queries that a window keeps. Nothing happens when the host has no query editor.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CDocFenetre;

void OuvreRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom); // stays open
void EditeRequeteIntegree(CDocFenetre& clDoc, const CXYString& sNom); // modal
// The editor that had this context has closed.
void OublieRequeteIntegree(CDocFenetre& clDoc, UINT_PTR nContexte, bool bModifiee);
void FermeRequetesIntegrees(CDocFenetre& clDoc);
