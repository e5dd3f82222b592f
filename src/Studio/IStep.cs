using Lanelight.Engine.Formats;

namespace Lanelight.Studio;

/// <summary>
/// Makes one asset of one bundle. Steps run at the same time and know nothing of each other.
/// A step runs when its inputs, its settings or the code in its own folder have changed.
/// </summary>
public interface IStep
{
    /// <summary>The bundle's name as the game asks for it, such as "thumb/common".</summary>
    string Bundle { get; }

    string Asset { get; }

    AssetType Type { get; }

    /// <summary>Files, as paths from the repository's root.</summary>
    IReadOnlyList<string> Inputs { get; }

    /// <summary>What else decides the result.</summary>
    string Settings => "";

    /// <summary>Classes of other Studio folders that shape the result: a change in their folders builds it again, too.</summary>
    IEnumerable<Type> Tools => [];

    /// <exception cref="BadAssetException">An input can't be used.</exception>
    byte[] Build();
}
