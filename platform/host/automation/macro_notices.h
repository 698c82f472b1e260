#pragma once

// What the modules are told: a macro is recorded or played from now on, or has been played.
enum class eMACRO
{
    ENREGISTREE,
    JOUEE,
    FINIE
};
void AnnonceMacro(eMACRO eEtape);
