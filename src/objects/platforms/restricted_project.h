#pragma once

// Whether the current project is built for .NET, whose windows have fewer kinds of controls. False without a project.
bool bProjetRestreint();
