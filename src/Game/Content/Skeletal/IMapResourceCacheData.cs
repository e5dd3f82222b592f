using System.Collections;

namespace Lanelight.Content;

/// <summary>Something of the map that is loaded once and then used many times: first its bundle, then what is in it.</summary>
public interface IMapResourceCacheData
{
    void Init(uint id);

    void Init(string id);

    /// <summary>Lets go of all that was loaded; it can be loaded again.</summary>
    void Destroy();

    /// <returns>False after a logged error.</returns>
    bool LoadBundle();

    IEnumerator LoadBundleAsync(Component parent, Action onError);

    /// <summary>Needs the bundle.</summary>
    /// <returns>False after a logged error.</returns>
    bool LoadResource();

    IEnumerator LoadResourceAsync(Component parent, Action onError);
}
