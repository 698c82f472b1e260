#pragma once

// Makes the objects runtime known to whoever loads it, as "DIZOR.dll" or "kx250obj.dll". Once, at the start of a
// program; again changes nothing.
void InstalleObjetsVivants();
