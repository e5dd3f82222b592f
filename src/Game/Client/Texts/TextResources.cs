using Lanelight.Content;

namespace Lanelight.Client;

/// <summary>Texts as they lie in the content.</summary>
public static class TextResources
{
    /// <summary>None when it can't be had.</summary>
    public static string? Load(string bundleName, string asset)
    {
        var bundle = AssetBundleManager.Open(bundleName);
        var text = bundle?.Load<string>(asset);
        bundle?.Unload(false);
        return text;
    }
}
