#pragma once

class IProjetHote;

// Whether the user may only read the elements that the project shares.
bool bLecteurSeulement(IProjetHote* pclProjet);
