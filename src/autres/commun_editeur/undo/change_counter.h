#pragma once

// How many changes documents have run, undone or redone since the module started: whoever shows what they hold looks
// again when there are more.
unsigned nGetNbChangements();
