using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Files that are always whole: the new one is written beside the old one and then takes its place.</summary>
static class WholeFile
{
    /// <summary>Whenever the program ends within this call, the old or the new content is there, never a part.</summary>
    public static void Write(string path, ReadOnlySpan<byte> data)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var side = path + ".new";
        using (var file = PrivateFiles.Create(side))
        {
            file.Write(data);
            file.Flush(flushToDisk: true);
        }
        File.Move(side, path, overwrite: true);
    }
}
