using System.Runtime.CompilerServices;
using Lanelight.Engine;

namespace Lanelight.Flows;

/// <summary>
/// The flows in this process run one after another and draw next to nothing, so most of their time would go into pictures that
/// nobody sees. The journeys load them all, as a player's game does.
/// </summary>
static class FewPictures
{
    [ModuleInitializer]
    internal static void LoadOnlyWhatIsDrawn() => TextureMemory.LoadsAhead = false;
}
