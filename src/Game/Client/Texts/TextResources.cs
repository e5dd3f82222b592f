using System.Text;
using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Client;

/// <summary>Texts as they lie in the content.</summary>
public static class TextResources
{
    /// <summary>None when it isn't there; a damaged one is reported as well.</summary>
    public static string? Load(string bundleName, string asset)
    {
        var file = ContentFolder.FileOf(bundleName);
        if (!File.Exists(file))
            return null;
        try
        {
            using var bundle = new Bundle(file);
            return bundle.Find(asset) is { } entry ? Encoding.UTF8.GetString(bundle.Read(entry)) : null;
        }
        catch (IOException e)
        {
            Log.Error($"The text '{asset}' can't be read", e);
            return null;
        }
    }
}
